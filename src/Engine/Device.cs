namespace Engine;

public enum Language { Korean, English }

/// <summary>
/// Who sees the frames: nobody, a player, or the gallery's hidden window, which would rather wait than miss what is
/// made in the background.
/// </summary>
public enum Audience { None, Player, Gallery }

/// <summary>What the machine under the game offers. The program fills it in before the first frame.</summary>
public static class Device
{
    public static Language Language = Language.English;
    public static Audience Audience;
    /// <summary>The game's own folder for what it keeps between runs.</summary>
    public static string DataFolder = Path.Combine(Path.GetTempPath(), "roraz");
    /// <summary>Opens a web page outside the game.</summary>
    public static Action<Uri> Browse = static _ => { };
    /// <summary>Signs the player in; answers the same id at every run, or nothing.</summary>
    public static Func<string?> SignIn = static () => null;
    /// <summary>Gives memory that nobody uses back to the system. It takes a moment: for when the player waits anyway.</summary>
    public static Action Reclaim = static () => { };
    /// <summary>The clock on the player's wall.</summary>
    public static TimeProvider WallClock = TimeProvider.System;
    /// <summary>Where on earth the machine is, in degrees, if it knows.</summary>
    public static (double Latitude, double Longitude)? Location;

    /// <summary>Opens only plain web addresses: texts from outside must not start programs or open files.</summary>
    public static bool OpenWebPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https")) return false;
        Browse(uri);
        return true;
    }

    /// <summary>Shows one of the game's own folders.</summary>
    public static void OpenFolder(string path) => Browse(new Uri(Path.GetFullPath(path)));
}
