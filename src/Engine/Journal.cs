using System.Collections.Concurrent;

namespace Engine;

/// <summary>Where log lines go. The program points it to a file or the console; tests may listen.</summary>
public static class Journal
{
    static readonly ConcurrentDictionary<string, bool> said = new();
    public static Action<string> Write = static line => Console.Error.WriteLine(line);

    public static void Info(string text) => Say(text);
    public static void Warning(string text) => Say("warning: " + text);
    public static void Error(string text) => Say("error: " + text);

    static void Say(string line)
    {
        try { Write(line); }
        catch (IOException) { } // a full disk takes no lines, which is no reason to stop
    }

    /// <summary>Warns of a fault the first time only, for those that would repeat every frame.</summary>
    public static void Once(string text) { if (said.TryAdd(text, true)) Warning(text); }

    /// <summary>Reads content. A missing or broken file is named once, and the game goes on without it.</summary>
    public static void Try(string file, Action read)
    {
        try { read(); }
        catch (Exception error) { if (said.TryAdd(file, true)) Warning($"{file}: {error.Message}"); }
    }
}
