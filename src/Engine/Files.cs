namespace Engine;

/// <summary>Files that outlive a crash, damage and a second run of the game.</summary>
public static class Files
{
    /// <summary>The path of a file in a folder or below it. Names that lead out of the folder are refused.</summary>
    public static string PathBelow(string folder, string name)
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Join(root, name));
        return path.StartsWith(root, StringComparison.Ordinal)
            ? path
            : throw new UnauthorizedAccessException($"\"{name}\" leads out of its folder");
    }

    /// <summary>Writes a whole file or nothing: a crash leaves the old one.</summary>
    public static void Write(string path, ReadOnlySpan<byte> bytes, bool secret = false)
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
            Replace(path, temporary);
        }
        finally { if (File.Exists(temporary)) File.Delete(temporary); }
    }

    /// <summary>
    /// Puts a finished file in the place of an older one. Windows refuses that while a virus scanner or a backup reads the
    /// older one, which soon ends.
    /// </summary>
    public static void Replace(string path, string finished)
    {
        for (int refused = 0; ; refused++)
            try
            {
                File.Move(finished, path, true);
                return;
            }
            catch (Exception fault) when (refused < 20 && fault is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
    }

    /// <summary>Moves a damaged file out of the way, and tells where to.</summary>
    public static string SetAside(string path)
    {
        string aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{path}.damaged-{number}").First(name => !File.Exists(name));
        File.Move(path, aside);
        return aside;
    }

    /// <summary>
    /// Keeps other runs of the game out of a folder until it is disposed or this run ends. Null when another run is in
    /// it.
    /// </summary>
    public static IDisposable? Claim(string folder)
    {
        const int LockedOnLinux = 11;
        const int LockedOnMac = 35;
        const int LockedOnWindows = unchecked((int)0x80070020);
        Directory.CreateDirectory(folder);
        try { return new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None); }
        catch (IOException error) when (error.HResult is LockedOnLinux or LockedOnMac or LockedOnWindows) { return null; }
    }
}
