using System.Diagnostics;
using System.Globalization;
using Workbench.Benches;
using Engine;

namespace Workbench;

/// <summary>Runs benchmarks. Each prints its results as lines of the form "name: value".</summary>
static class Bench
{
    static readonly (string Name, Action<Options, Report> Measure)[] all =
    [
        ("lobby", LobbyBench.Run),
        ("wide", WideBench.Run),
        ("rest", RestBench.Run),
        ("tales", TaleBench.Run),
        ("tour", TourBench.Run),
        ("map", MapBench.Run),
        ("view", BattleViewBench.Run),
        ("field", FieldBench.Run),
        ("catch", CatchBench.Run),
        ("signs", SignBench.Run),
        ("frame", FrameBench.Run),
        ("title", TitleBench.Run),
        ("tables", TablesBench.Run),
        ("exchange", ExchangeBench.Run),
        ("inventory", InventoryBench.Run),
        ("bag", BagBench.Run),
        ("pages", PagesBench.Run),
        ("creature", CreatureBench.Run),
        ("cards", CardBench.Run),
        ("server", ServerBench.Run),
        (BattleBench.OneCore, BattleBench.RunOnOneCore),
        ("battle", BattleBench.Run),
    ];

    /// <param name="name">The benchmark to run; empty for all.</param>
    public static int Run(Options options, string name)
    {
        if (name == "") return all.Max(static bench => RunInOwnProcess(bench.Name));
        if (Array.Find(all, bench => bench.Name == name).Measure is not { } measure)
        {
            Console.Error.WriteLine(
                $"There is no bench \"{name}\", only {string.Join(", ", all.Select(static bench => bench.Name))}.");
            return 2;
        }
        // for a hidden window, frames would otherwise wait for background work
        Device.RenderMode = RenderMode.Interactive;
        measure(options, Print);
        return 0;
    }

    /// <summary>Runs a benchmark in its own process: memory and compiled code must not affect the next one.</summary>
    static int RunInOwnProcess(string name)
    {
        using var process =
            Process.Start(WorkerProcesses.StartInfo(["bench", name, .. Environment.GetCommandLineArgs()[2..]]))!;
        process.WaitForExit();
        return process.ExitCode;
    }

    static void Print(string name, double value) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###}"));
}

delegate void Report(string name, double value);
