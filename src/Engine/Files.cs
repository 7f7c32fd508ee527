namespace Engine;

/// <summary>File access that survives a crash, damaged files and a second running copy of the game.</summary>
public static class Files
{
    /// <summary>The path of a file below a folder. Throws if the name leads out of it (path traversal).</summary>
    public static string PathBelow(string folder, string name)
    {
        string root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(Path.Join(root, name));
        return path.StartsWith(root, StringComparison.Ordinal)
            ? path
            : throw new UnauthorizedAccessException($"\"{name}\" leads out of its folder");
    }

    /// <summary>Writes a file atomically: a crash leaves either the old or the new one.</summary>
    public static void WriteAtomic(string path, ReadOnlySpan<byte> bytes, bool secret = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporary = $"{path}.{Guid.NewGuid():N}.new";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (secret && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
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
    /// Replaces a file with a finished new one. Windows refuses this while a virus scanner or a backup reads the old
    /// one, so it retries for a moment.
    /// </summary>
    public static void Replace(string path, string newFile)
    {
        for (int attempts = 0; ; attempts++)
            try
            {
                File.Move(newFile, path, true);
                return;
            }
            catch (Exception error) when (attempts < 20 && error is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(10);
            }
    }

    /// <summary>Renames a damaged file, so that it is kept, and returns its new path.</summary>
    public static string Quarantine(string path)
    {
        string newPath = Enumerable.Range(1, int.MaxValue)
            .Select(number => $"{path}.damaged-{number}")
            .First(name => !File.Exists(name));
        File.Move(path, newPath);
        return newPath;
    }

    /// <summary>
    /// Locks a folder against other running copies of the game, until the result is disposed or the process ends.
    /// Returns null if another copy has the lock.
    /// </summary>
    public static IDisposable? LockFolder(string folder)
    {
        const int LockedOnLinux = 11;
        const int LockedOnMac = 35;
        const int LockedOnWindows = unchecked((int)0x80070020);
        Directory.CreateDirectory(folder);
        try { return new FileStream(Path.Combine(folder, "running.lock"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None); }
        catch (IOException error) when (error.HResult is LockedOnLinux or LockedOnMac or LockedOnWindows) { return null; }
    }
}
