using Engine;

namespace Game;

/// <summary>The debug log, off by default. Errors belong in <see cref="Logger"/>, which always writes.</summary>
public static class Log
{
    /// <summary>True if the environment variable RORAZ_DEBUG is set.</summary>
    public static bool isDebug = Environment.GetEnvironmentVariable("RORAZ_DEBUG") is { Length: > 0 };

    public static void Info(string message) { if (isDebug) Logger.Info(message); }
}
