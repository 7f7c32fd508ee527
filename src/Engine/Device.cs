namespace Engine;

public enum Language { Korean, English }

/// <summary>
/// What the frames are drawn for. None: they are not drawn, and work that only serves the picture is skipped. Capture:
/// a hidden window takes screenshots, so frames wait for work that otherwise runs in the background.
/// </summary>
public enum RenderMode { None, Interactive, Capture }

/// <summary>What the computer and its system provide. The program sets it up before the first frame.</summary>
public static class Device
{
    public static Language Language = Language.English;
    public static RenderMode RenderMode;
    /// <summary>The folder for everything that the game keeps between runs.</summary>
    public static string DataFolder = Path.Combine(Path.GetTempPath(), "roraz");
    /// <summary>Opens a web page or folder outside the game.</summary>
    public static Action<Uri> OpenUri = static _ => { };
    /// <summary>Signs the player in. Returns the same id on every run, or null if that fails.</summary>
    public static Func<string?> SignIn = static () => null;
    /// <summary>Drops caches and returns unused memory to the system. Slow: call it while the player waits.</summary>
    public static Action TrimMemory = static () => { };
    /// <summary>The player's local date and time.</summary>
    public static TimeProvider WallClock = TimeProvider.System;
    /// <summary>The computer's geographic position in degrees; null if it is unknown. Only tests set it.</summary>
    public static (double Latitude, double Longitude)? Location;

    /// <summary>Opens only http and https: text from outside must not start programs or open files.</summary>
    public static bool OpenWebPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            return false;
        OpenUri(uri);
        return true;
    }

    /// <summary>Shows one of the game's own folders.</summary>
    public static void OpenFolder(string path) => OpenUri(new Uri(Path.GetFullPath(path)));
}
