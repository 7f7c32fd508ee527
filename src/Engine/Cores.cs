using System.Diagnostics;

namespace Engine;

/// <summary>
/// Spreads work over all processor cores. A process has only one stage, so each core gets a process of its own.
/// DOTNET_PROCESSOR_COUNT makes them fewer.
/// </summary>
public static class Cores
{
    const string Variable = "RORAZ_CORE";

    /// <summary>In a process that <see cref="Run(string[])"/> has started: which one it is, from 0.</summary>
    public static int? Mine => int.TryParse(Environment.GetEnvironmentVariable(Variable), out int core) ? core : null;

    /// <summary>
    /// The part of some work that falls to this process: of four processes each does every fourth piece.
    /// </summary>
    public static IEnumerable<T> Share<T>(IEnumerable<T> work) =>
        work.Where(static (_, i) => Mine is not { } core || i % Environment.ProcessorCount == core);

    /// <summary>Starts this program once for each core, and gives the lines that they have printed.</summary>
    public static List<string> Run(params string[] arguments)
    {
        var cores = Enumerable.Range(0, Environment.ProcessorCount).Select(core => Run(core, arguments)).ToList();
        return [.. cores.SelectMany(static printed => printed.Result.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries))];
    }

    /// <summary>How to start this program once more.</summary>
    public static ProcessStartInfo Again(params string[] arguments)
    {
        var program = Environment.ProcessPath!;
        var assembly = Environment.GetCommandLineArgs()[0];
        return new(program, Path.GetFileNameWithoutExtension(program) == "dotnet" ? [assembly, .. arguments] : arguments);
    }

    static async Task<string> Run(int core, string[] arguments)
    {
        var start = Again(arguments);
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
