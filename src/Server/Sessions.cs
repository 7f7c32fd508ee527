using System.IO.Compression;
using System.Security.Cryptography;

namespace Server;

/// <summary>Who is logged in. Sessions live in memory only: after a restart everybody logs in again.</summary>
sealed class Sessions
{
    public static readonly TimeSpan Patience = TimeSpan.FromHours(12);

    readonly Dictionary<string, Session> sessions = [];

    public string Begin(long account, DateTime now)
    {
        foreach (var (old, session) in sessions)
            if (session.Account == account && session.IsReplaced) sessions.Remove(old);
            else if (session.Account == account) session.IsReplaced = true;
        var text = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        sessions[text] = new(account) { Used = now };
        return text;
    }

    public Session? Find(string text, DateTime now)
    {
        if (!sessions.TryGetValue(text, out var session) || session.IsOver(now)) return null;
        session.Used = now;
        return session;
    }

    public void End(long account)
    {
        foreach (var (text, session) in sessions)
            if (session.Account == account) sessions.Remove(text);
    }

    public void EndAll() => sessions.Clear();

    /// <summary>Lets go of the sessions that are over.</summary>
    public void Sweep(DateTime now)
    {
        foreach (var (text, session) in sessions)
            if (session.IsOver(now)) sessions.Remove(text);
    }
}

sealed class Session(long account)
{
    public long Account => account;
    public DateTime Used;

    /// <summary>Somebody has logged in to the account since.</summary>
    public bool IsReplaced;

    public bool IsOver(DateTime now) => now - Used > Sessions.Patience;

    /// <summary>The latest answers, for a client that did not get one and asks again.</summary>
    public readonly Queue<Answered> Answers = [];
}

/// <summary>An answer with the digest of the request that it belongs to. It is kept packed, as it may be long.</summary>
sealed class Answered(string request, string answer, DateTime time)
{
    readonly byte[] packed = Pack(answer);

    public string Request => request;
    public DateTime Time => time;

    public string Answer
    {
        get
        {
            using var reader = new StreamReader(new BrotliStream(new MemoryStream(packed), CompressionMode.Decompress));
            return reader.ReadToEnd();
        }
    }

    static byte[] Pack(string text)
    {
        using var packed = new MemoryStream();
        using (var writer = new StreamWriter(new BrotliStream(packed, CompressionLevel.Fastest))) writer.Write(text);
        return packed.ToArray();
    }
}
