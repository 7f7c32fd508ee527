using System.Runtime.InteropServices;
using Game;

namespace Desktop;

/// <summary>What the program has to say beside its own window: on Windows, where it has no console, in a box.</summary>
static partial class Notice
{
    public static void Tell(string message)
    {
        if (OperatingSystem.IsWindows()) MessageBox(0, message, "Roraz", 0);
        else Console.Error.WriteLine(message);
    }

    /// <summary>Of a fault that ends the program. Outside Windows the runtime itself writes it to the console.</summary>
    public static void TellOfFaults() => AppDomain.CurrentDomain.UnhandledException += static (_, end) =>
    {
        string fault = $"{end.ExceptionObject}";
        if (LogFile.Current is { } log)
        {
            log.Write("the game ends: " + fault);
            string where = CommonUtil.ByLanguage("이 오류는 다음 파일에도 적혀 있어요: ", "This fault is also written in ");
            fault = $"{where}{log.Path}\n\n{fault}";
        }
        if (OperatingSystem.IsWindows()) Tell(fault);
    };

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
