using System.Globalization;
using System.Runtime.CompilerServices;
using Engine;

// what a test prints to the console is shown only if it fails
[assembly: CaptureConsole]

namespace Tests;

static class TestSetup
{
    /// <summary>
    /// Runs before all tests. Turns off the game's log, which would bury their results, and gives them a data folder
    /// and a number format that depend neither on the machine nor on earlier runs.
    /// </summary>
    [ModuleInitializer]
    internal static void Initialize()
    {
        Logger.Write = static _ => { };
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        string folder = Directory.CreateTempSubdirectory("roraz").FullName;
        Device.DataFolder = folder;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, true);
    }
}
