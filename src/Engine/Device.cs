namespace Engine;

public enum Language { Korean, English }

/// <summary>Who sees the frames: nobody, a player, or the gallery's hidden window, which would rather wait than miss what is made in the background.</summary>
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

    /// <summary>The path of a file in a folder or below it. Names that lead out of the folder are refused.</summary>
    public static string PathBelow(string folder, string name)
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Join(root, name));
        return path.StartsWith(root, StringComparison.Ordinal) ? path : throw new UnauthorizedAccessException($"\"{name}\" leads out of its folder");
    }

    /// <summary>Writes a whole file or nothing: a crash leaves the old one.</summary>
    public static void WriteFile(string path, ReadOnlySpan<byte> bytes, bool secret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporary = $"{path}.{Guid.NewGuid():N}.new";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        try
        {
            using (var file = new FileStream(temporary, options))
            {
                file.Write(bytes);
                file.Flush(true);
            }
            File.Move(temporary, path, true);
        }
        finally { if (File.Exists(temporary)) File.Delete(temporary); }
    }

    /// <summary>Moves a damaged file out of the way, and tells where to.</summary>
    public static string SetAside(string path)
    {
        string aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged-{number}").First(name => !File.Exists(name));
        File.Move(path, aside);
        return aside;
    }

    /// <summary>Keeps other runs of the game out of a folder until it is disposed or this run ends. Null when another run is in it.</summary>
    public static IDisposable? Claim(string folder)
    {
        const int LockedOnLinux = 11, LockedOnMac = 35, LockedOnWindows = unchecked((int)0x80070020);
        Directory.CreateDirectory(folder);
        try { return new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None); }
        catch (IOException error) when (error.HResult is LockedOnLinux or LockedOnMac or LockedOnWindows) { return null; }
    }
}
