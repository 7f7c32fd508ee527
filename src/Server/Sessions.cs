using System.IO.Compression;
using System.Security.Cryptography;

namespace Server;

/// <summary>Who is logged in. Sessions live in memory only: after a restart everybody logs in again.</summary>
sealed class Sessions
{
    public static readonly TimeSpan Timeout = TimeSpan.FromHours(12);

    readonly Dictionary<string, Session> sessions = [];

    public string Begin(long account, DateTime now)
    {
        foreach (var (id, session) in sessions)
            if (session.Account == account && session.IsReplaced) sessions.Remove(id);
            else if (session.Account == account) session.IsReplaced = true;
        var newId = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        sessions[newId] = new(account) { LastUsed = now };
        return newId;
    }

    public Session? Find(string id, DateTime now)
    {
        if (!sessions.TryGetValue(id, out var session) || session.IsExpired(now)) return null;
        session.LastUsed = now;
        return session;
    }

    public void End(long account)
    {
        foreach (var (id, session) in sessions)
            if (session.Account == account) sessions.Remove(id);
    }

    public void EndAll() => sessions.Clear();

    /// <summary>Removes expired sessions.</summary>
    public void Sweep(DateTime now)
    {
        foreach (var (id, session) in sessions)
            if (session.IsExpired(now)) sessions.Remove(id);
    }
}

sealed class Session(long account)
{
    public long Account => account;
    public DateTime LastUsed;

    /// <summary>True once the account has logged in again: requests of this session are then refused.</summary>
    public bool IsReplaced;

    public bool IsExpired(DateTime now) => now - LastUsed > Sessions.Timeout;

    /// <summary>The latest replies, for a client that did not receive one and sends its request again.</summary>
    public readonly Queue<CachedReply> CachedReplies = [];
}

/// <summary>A cached reply with the hash of its request. It is compressed, because it may be long.</summary>
sealed class CachedReply(string requestHash, string reply, DateTime time)
{
    readonly byte[] compressed = Compress(reply);

    public string RequestHash => requestHash;
    public DateTime Time => time;

    public string Reply
    {
        get
        {
            using var reader =
                new StreamReader(new BrotliStream(new MemoryStream(compressed), CompressionMode.Decompress));
            return reader.ReadToEnd();
        }
    }

    static byte[] Compress(string text)
    {
        using var compressed = new MemoryStream();
        using (var writer = new StreamWriter(new BrotliStream(compressed, CompressionLevel.Fastest)))
            writer.Write(text);
        return compressed.ToArray();
    }
}
