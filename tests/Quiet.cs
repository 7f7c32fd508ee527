using System.Runtime.CompilerServices;
using Engine;

namespace Tests;

static class Quiet
{
    /// <summary>The game's own log lines would bury what the tests say.</summary>
    [ModuleInitializer]
    internal static void Silence() => Journal.Write = static _ => { };
}
