using System.Runtime.CompilerServices;
using Engine;

namespace Tests;

static class Quiet
{
    /// <summary>
    /// The game's own log lines would bury what the tests say, and what another run has left in the common folder would
    /// change what they see.
    /// </summary>
    [ModuleInitializer]
    internal static void Begin()
    {
        Journal.Write = static _ => { };
        string folder = Device.DataFolder = Directory.CreateTempSubdirectory("roraz").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
    }
}
