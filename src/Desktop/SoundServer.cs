namespace Desktop;

/// <summary>
/// The connection to the sound server on Linux. When the server ends, the audio device waits for it forever, and
/// can't even be closed.
/// </summary>
sealed class SoundServer
{
    HashSet<string> serverSockets = [];

    public bool HasEnded => !serverSockets.IsSubsetOf(Sockets());

    /// <summary>Opens a device, and records the sockets that connect it to its server.</summary>
    public void Connect(Action open)
    {
        var others = Sockets();
        open();
        serverSockets = Sockets();
        serverSockets.ExceptWith(others);
    }

    /// <summary>Returns the Unix domain sockets that connect this process to others on the same machine.</summary>
    static HashSet<string> Sockets()
    {
        const int InodeColumn = 6; // the column with the socket's number
        if (!OperatingSystem.IsLinux()) return [];
        var local = File.ReadLines("/proc/net/unix")
            .Skip(1)
            .Select(static one => $"socket:[{one.Split(' ', StringSplitOptions.RemoveEmptyEntries)[InodeColumn]}]");
        var own = Directory.GetFiles("/proc/self/fd")
            .Select(static file => new FileInfo(file).LinkTarget)
            .OfType<string>()
            .ToHashSet();
        own.IntersectWith(local);
        return own;
    }
}
