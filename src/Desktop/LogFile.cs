using System.Runtime.InteropServices;
using System.Text;
using Engine;

namespace Desktop;

/// <summary>
/// Writes what the journal says into the player's folder too, for a player's window has no console. Each run of the game
/// has a file: the newest is log.txt, those before it are log-1.txt to log-4.txt.
/// </summary>
sealed class LogFile : IDisposable
{
    const int Kept = 5;
    const int MostBytes = 1_000_000;

    readonly Action<string> console = Journal.Write;
    readonly FileStream file;
    readonly Dictionary<string, int> timesSaid = [];

    /// <summary>That of this run, while it is written.</summary>
    public static LogFile? Current { get; private set; }

    public string Path => file.Name;

    LogFile(string folder)
    {
        string Name(int age) => System.IO.Path.Combine(folder, age == 0 ? "log.txt" : $"log-{age}.txt");
        for (int age = Kept - 1; age > 0; age--)
            if (File.Exists(Name(age - 1))) File.Move(Name(age - 1), Name(age), overwrite: true);
        file = new(Name(0), FileMode.Create, FileAccess.Write, FileShare.Read);
        string system = $"{RuntimeInformation.OSDescription}, {RuntimeInformation.FrameworkDescription}";
        Write($"{DateTime.Now:yyyy-MM-dd}, {system}");
        Journal.Write = line =>
        {
            console(line);
            Write(line);
        };
    }

    /// <summary>Null when the folder takes no file, which is no reason not to play.</summary>
    public static LogFile? Begin(string folder)
    {
        try
        {
            Current = new(folder);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Journal.Warning($"no log is written: {fault.Message}");
        }
        return Current;
    }

    /// <summary>
    /// A fault may come back with every frame: what was said before is written again only the 10th, 100th, 1000th time.
    /// </summary>
    public void Write(string line)
    {
        lock (timesSaid)
        {
            if (!file.CanWrite || file.Length == MostBytes) return;
            int times = timesSaid[line] = timesSaid.GetValueOrDefault(line) + 1;
            if ($"{times}".TrimEnd('0') != "1") return;
            string count = times == 1 ? "" : $"{times} times ";
            var bytes = Encoding.UTF8.GetBytes($"{DateTime.Now:HH:mm:ss} {count}{line}{Environment.NewLine}");
            file.Write(bytes, 0, Math.Min(bytes.Length, MostBytes - (int)file.Length));
            file.Flush();
        }
    }

    public void Dispose()
    {
        Journal.Write = console;
        Current = null;
        lock (timesSaid) file.Dispose();
    }
}
