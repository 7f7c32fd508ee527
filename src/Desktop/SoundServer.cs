namespace Desktop;

/// <summary>
/// The line to the sound server of a Linux. When the server ends, the device waits for it for ever and cannot even be
/// closed.
/// </summary>
sealed class SoundServer
{
    HashSet<string> line = [];

    public bool HasGone => !line.IsSubsetOf(Sockets());

    /// <summary>Opens a device, and remembers by which sockets it reaches its server.</summary>
    public void Connect(Action open)
    {
        var others = Sockets();
        open();
        line = Sockets();
        line.ExceptWith(others);
    }

    /// <summary>The sockets of this program that lead to another program on the same machine.</summary>
    static HashSet<string> Sockets()
    {
        const int Number = 6; // its column
        if (!OperatingSystem.IsLinux()) return [];
        var local = File.ReadLines("/proc/net/unix")
            .Skip(1)
            .Select(static one => $"socket:[{one.Split(' ', StringSplitOptions.RemoveEmptyEntries)[Number]}]");
        var own = Directory.GetFiles("/proc/self/fd").Select(static file => new FileInfo(file).LinkTarget).OfType<string>().ToHashSet();
        own.IntersectWith(local);
        return own;
    }
}
