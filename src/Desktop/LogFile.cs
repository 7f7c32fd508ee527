using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace Desktop;

/// <summary>
/// Copies the log to a file in the player's folder, because a player's window has no console. Each run has its own
/// file: the newest is log.txt, earlier ones are log-1.txt to log-4.txt.
/// </summary>
sealed class LogFile : IDisposable
{
    const int MaxFiles = 5;
    const int MaxBytes = 1_000_000;

    readonly Action<string> previousWrite = Logger.Write;
    readonly FileStream file;
    readonly Dictionary<string, int> occurrences = [];

    /// <summary>The log file of this run; null if none is being written.</summary>
    public static LogFile? Current { get; private set; }

    public string Path => file.Name;

    LogFile(string folder)
    {
        string PathOf(int age) => System.IO.Path.Combine(folder, age == 0 ? "log.txt" : $"log-{age}.txt");
        for (int age = MaxFiles - 1; age > 0; age--)
            if (File.Exists(PathOf(age - 1))) File.Move(PathOf(age - 1), PathOf(age), overwrite: true);
        file = new(PathOf(0), FileMode.Create, FileAccess.Write, FileShare.Read);
        string system = $"{RuntimeInformation.OSDescription}, {RuntimeInformation.FrameworkDescription}";
        Write($"{DateTime.Now:yyyy-MM-dd}, {system}");
        Logger.Write = line =>
        {
            previousWrite(line);
            Write(line);
        };
    }

    /// <summary>Starts a log file. Returns null if it can't be created: the game can run without it.</summary>
    public static LogFile? Begin(string folder)
    {
        try
        {
            Current = new(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Logger.Warning($"cannot create the log file: {error.Message}");
        }
        return Current;
    }

    /// <summary>
    /// Writes a line. A line that was written before is only repeated the 10th, 100th, 1000th time and so on, because
    /// an error may occur in every frame.
    /// </summary>
    public void Write(string line)
    {
        lock (occurrences)
        {
            if (!file.CanWrite || file.Length == MaxBytes) return; // closed, or full
            int times = occurrences.GetValueOrDefault(line) + 1;
            occurrences[line] = times;
            bool isPowerOfTen = $"{times}".TrimEnd('0') == "1";
            if (!isPowerOfTen) return;
            string count = times == 1 ? "" : $"{times} times ";
            var bytes = Encoding.UTF8.GetBytes($"{DateTime.Now:HH:mm:ss} {count}{line}{Environment.NewLine}");
            file.Write(bytes, 0, Math.Min(bytes.Length, MaxBytes - (int)file.Length));
            file.Flush();
        }
    }

    public void Dispose()
    {
        Logger.Write = previousWrite;
        Current = null;
        lock (occurrences) file.Dispose();
    }
}
