using Engine;

namespace Game;

/// <summary>What developers want to follow now and then. A fault belongs into <see cref="Journal"/>, which always writes.</summary>
public static class Log
{
    /// <summary>Switched on by the environment variable RORAZ_DEBUG.</summary>
    public static bool isDebug = Environment.GetEnvironmentVariable("RORAZ_DEBUG") is { Length: > 0 };

    public static void Info(string message) { if (isDebug) Journal.Info(message); }
}
