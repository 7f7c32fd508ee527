using System.Diagnostics;
using System.Globalization;
using Workbench.Benches;
using Engine;

namespace Workbench;

/// <summary>Measures what should be fast and prints one "name: value" line a figure.</summary>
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

    /// <param name="name">The one to run; all of them when it is empty.</param>
    public static int Run(Options options, string name)
    {
        if (name == "") return all.Max(static bench => RunApart(bench.Name));
        if (Array.Find(all, bench => bench.Name == name).Measure is not { } measure)
        {
            Console.Error.WriteLine(
                $"There is no bench \"{name}\", only {string.Join(", ", all.Select(static bench => bench.Name))}.");
            return 2;
        }
        Device.Audience = Audience.Player; // though the window is hidden, no frame may wait for the background
        measure(options, Print);
        return 0;
    }

    /// <summary>In a process of its own, so that the memory and the compiled code of one bench do not count for the next.</summary>
    static int RunApart(string name)
    {
        using var process = Process.Start(Cores.Again(["bench", name, .. Environment.GetCommandLineArgs()[2..]]))!;
        process.WaitForExit();
        return process.ExitCode;
    }

    static void Print(string name, double value) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###}"));
}

delegate void Report(string name, double value);
