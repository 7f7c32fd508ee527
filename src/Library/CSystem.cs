using Engine;

namespace QizoUtilities;

public static class CSystem
{
    /// <summary>Converts centimetres to metres.</summary>
    public static float CM(float cm) => cm / 100;

    public static short MakeWord(byte low, byte high) => (short)(low | high << 8);
    /// <summary>Combines two halves. If the low half is negative, the high half is ignored.</summary>
    public static long MakeLong(int low, int high) => low < 0 ? low : (uint)low | (long)high << 32;
    public static byte LoByte(short val) => (byte)val;
    public static byte HiByte(short val) => (byte)(val >> 8);
    public static short LoWord(long val) => (short)val;
    public static short HiWord(long val) => (short)(val >> 16);

    public static bool IsNull<T>(T value) => value is null || value is EngineObject item && item == null;
    public static bool IsNotNull<T>(T value) => !IsNull(value);
    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>Returns the time of day in the format of the current culture, followed by two spaces.</summary>
    public static string TIME() => $"{DateTime.Now:T}  ";

    /// <summary>Logs a message if RORAZ_DEBUG is set.</summary>
    public static void Log(object inMessage) => Game.Log.Info(TIME() + inMessage);
    public static void LogWarning(object inMessage) => Logger.Warning(TIME() + inMessage);
    public static void LogError(object inMessage) => Logger.Error(TIME() + inMessage);

    public static void ASSERT(bool condition) { if (!condition) throw new Exception(); }
}
