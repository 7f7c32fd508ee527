using Engine;

namespace Game;

/// <summary>Diagnostic texts for developers, silent unless switched on.</summary>
public static class Log
{
    /// <summary>Switched on by the environment variable RORAZ_DEBUG.</summary>
    public static bool isDebug = Environment.GetEnvironmentVariable("RORAZ_DEBUG") is { Length: > 0 };

    public static void Info(string message) { if (isDebug) Journal.Info(message); }
    public static void Warning(string message) { if (isDebug) Journal.Warning(message); }
    public static void Error(string message) { if (isDebug) Journal.Error(message); }
    public static void Exception(Exception e) { if (isDebug) Journal.Error(e.ToString()); }
}
