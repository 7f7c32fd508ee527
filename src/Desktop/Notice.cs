using System.Runtime.InteropServices;

namespace Desktop;

/// <summary>What the program has to say beside its own window: on Windows, where it has no console, in a box.</summary>
static partial class Notice
{
    public static void Tell(string message)
    {
        if (OperatingSystem.IsWindows()) MessageBox(0, message, "Roraz", 0);
        else Console.Error.WriteLine(message);
    }

    /// <summary>Elsewhere the runtime itself tells of a fault that ends the program.</summary>
    public static void TellOfFaults()
    {
        if (OperatingSystem.IsWindows())
            AppDomain.CurrentDomain.UnhandledException += static (_, fault) => Tell($"{fault.ExceptionObject}");
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
