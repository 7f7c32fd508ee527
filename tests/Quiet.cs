using System.Globalization;
using System.Runtime.CompilerServices;
using Engine;

// what a test provokes on the console is told only when it fails
[assembly: CaptureConsole]

namespace Tests;

static class Quiet
{
    /// <summary>
    /// The game's own log lines would bury what the tests say, and what another run has left in the common folder, or the
    /// machine's way to write numbers, would change what they see.
    /// </summary>
    [ModuleInitializer]
    internal static void Begin()
    {
        Logger.Write = static _ => { };
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        string folder = Device.DataFolder = Directory.CreateTempSubdirectory("roraz").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
    }
}
