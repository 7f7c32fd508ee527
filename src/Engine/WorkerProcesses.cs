using System.Diagnostics;

namespace Engine;

/// <summary>
/// Runs work on all processor cores, in one process per core, because a process can have only one stage.
/// DOTNET_PROCESSOR_COUNT limits how many.
/// </summary>
public static class WorkerProcesses
{
    const string Variable = "RORAZ_CORE";

    /// <summary>Index of this process among those of <see cref="Run(string[])"/>, from 0; null in others.</summary>
    public static int? Index => int.TryParse(Environment.GetEnvironmentVariable(Variable), out int core) ? core : null;

    /// <summary>The part of the work that this process has to do: with four processes, every fourth item.</summary>
    public static IEnumerable<T> Share<T>(IEnumerable<T> work) =>
        work.Where(static (_, i) => Index is not { } core || i % Environment.ProcessorCount == core);

    /// <summary>Starts this program once per core and returns all lines that they printed.</summary>
    public static List<string> Run(params string[] arguments)
    {
        var cores = Enumerable.Range(0, Environment.ProcessorCount).Select(core => Run(core, arguments)).ToList();
        return [.. cores.SelectMany(static printed => printed.Result.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries))];
    }

    /// <summary>The command that starts another process of this program.</summary>
    public static ProcessStartInfo StartInfo(params string[] arguments)
    {
        var program = Environment.ProcessPath!;
        var assembly = Environment.GetCommandLineArgs()[0];
        return new(program,
            Path.GetFileNameWithoutExtension(program) == "dotnet" ? [assembly, .. arguments] : arguments);
    }

    static async Task<string> Run(int core, string[] arguments)
    {
        var start = StartInfo(arguments);
        start.RedirectStandardOutput = true;
        start.Environment[Variable] = $"{core}";
        using var process = Process.Start(start)!;
        string printed = await process.StandardOutput.ReadToEndAsync();
        await process.WaitForExitAsync();
        return process.ExitCode == 0
            ? printed
            : throw new InvalidOperationException($"the process of core {core} ended with {process.ExitCode}");
    }
}
