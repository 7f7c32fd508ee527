using System.Collections.Concurrent;

namespace Engine;

/// <summary>The log. The program sends it to a file or the console; tests may listen to it.</summary>
public static class Logger
{
    static readonly ConcurrentDictionary<string, bool> loggedOnce = new();
    public static Action<string> Write = static line => Console.Error.WriteLine(line);

    public static void Info(string text) => Log(text);
    public static void Warning(string text) => Log("warning: " + text);
    public static void Error(string text) => Log("error: " + text);

    static void Log(string line)
    {
        try { Write(line); }
        catch (IOException) { } // a full disk must not stop the game
    }

    /// <summary>Logs a warning only the first time, for faults that would repeat every frame.</summary>
    public static void WarnOnce(string text) { if (loggedOnce.TryAdd(text, true)) Warning(text); }

    /// <summary>Runs code that reads a content file. A failure is logged once, and the game continues.</summary>
    public static void TryRead(string file, Action read)
    {
        try { read(); }
        catch (Exception error) { if (loggedOnce.TryAdd(file, true)) Warning($"{file}: {error.Message}"); }
    }
}
