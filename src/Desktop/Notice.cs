using System.Runtime.InteropServices;
using Game;

namespace Desktop;

/// <summary>
/// Messages outside the game's window: in a message box on Windows, where the program has no console, otherwise on the
/// console.
/// </summary>
static partial class Notice
{
    public static void Show(string message)
    {
        if (OperatingSystem.IsWindows()) MessageBox(0, message, "Roraz", 0);
        else Console.Error.WriteLine(message);
    }

    /// <summary>
    /// Reports exceptions that end the program: to the log file, and on Windows in a message box. On other systems the
    /// runtime itself writes them to the console.
    /// </summary>
    public static void ReportUnhandledExceptions() => AppDomain.CurrentDomain.UnhandledException += static (_, end) =>
    {
        string error = $"{end.ExceptionObject}";
        if (LogFile.Current is { } log)
        {
            log.Write("unhandled exception: " + error);
            string where = CommonUtil.ByLanguage("이 오류는 다음 파일에도 남아 있어요: ", "This error was also saved in ");
            error = $"{where}{log.Path}\n\n{error}";
        }
        if (OperatingSystem.IsWindows()) Show(error);
    };

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
