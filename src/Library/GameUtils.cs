using System.Globalization;
using System.Numerics;
using Engine;

namespace QizoUtilities;

public static partial class GameUtils
{
    // ---- identity and time

    public static bool HasUniqueID() => Prefs.Has("UUID");

    /// <summary>Returns the id of this installation, which stays the same unless a new one is forced.</summary>
    public static string GetUniqueID(bool force_regen = false)
    {
        if (HasUniqueID() && !force_regen) return Prefs.GetText("UUID");
        string id = $"{Device.Language}-{GetPlatformName()}-{GetCurrentTimestamp() - 3600:X}"
            + $"-{(int)(Clock.Time * 1e6):X}-{Dice.Roll(0, 1_000_000_000):X}";
        Prefs.Set("UUID", id);
        return id;
    }

    public static int GetCurrentTimestamp() => ToTimestamp(DateTime.UtcNow);

    /// <summary>Converts to Unix time, rounded to whole seconds (a half to the even one).</summary>
    public static int ToTimestamp(DateTime value) =>
        (int)Math.Round((value.ToUniversalTime() - DateTime.UnixEpoch).TotalSeconds);
    public static DateTime ToDateTime(int seconds) => DateTime.UnixEpoch.AddSeconds(seconds).ToLocalTime();

    public static string GetStoreName() =>
        OperatingSystem.IsAndroid() ? "google" : OperatingSystem.IsIOS() ? "apple" : "undefined";

    public static string GetPlatformName() =>
        OperatingSystem.IsAndroid() ? "Android" : OperatingSystem.IsIOS() ? "IPhonePlayer" :
        OperatingSystem.IsMacOS() ? "OSXPlayer" : OperatingSystem.IsWindows() ? "WindowsPlayer" : "undefined";

    // ---- numbers and characters

    public static float ConvertMeterToYard(float meter) => meter * 1.0936133f;
    public static float ConvertYardToMeter(float yard) => yard * 0.9144f;

    /// <summary>Returns "-" for 0, otherwise a text such as "1st" or "13th"; from 100 on always with "th".</summary>
    public static string GetShortNumberString(int number)
    {
        if (number == 0) return "-";
        int last = number is > 0 and < 100 && number / 10 != 1 ? number % 10 : 0;
        return number.ToString(CultureInfo.InvariantCulture) + last switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" };
    }

    public static bool isUpper(int code) => code is >= 'A' and <= 'Z';
    public static bool isLower(int code) => code is >= 'a' and <= 'z';
    public static bool isNumeic(int code) => code is >= '0' and <= '9';

    // ---- geometry

    /// <summary>Returns 1 if the target is to the right of the forward direction, -1 if to the left, or 0.</summary>
    public static float AngleDir(Vector3 fwd, Vector3 targetDir, Vector3 up) =>
        MathF.Sign(Vector3.Dot(Vector3.Cross(fwd, targetDir), up));

    public static double GetDeterminant(double a, double y1, double b, double y2) => a * y2 - y1 * b;

    /// <summary>Returns the area of a polygon on the ground: positive if counterclockwise, seen from above.</summary>
    public static double GetArea(IReadOnlyList<Vector3> vertices)
    {
        double sum = 0;
        for (int i = 0; i < vertices.Count; i++)
        {
            var from = vertices[i == 0 ? ^1 : i - 1];
            var to = vertices[i];
            sum += GetDeterminant(from.X, from.Z, to.X, to.Z);
        }
        return sum / 2;
    }
}
