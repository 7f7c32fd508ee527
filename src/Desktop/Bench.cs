using System.Globalization;
using Desktop.Benches;
using Engine;

namespace Desktop;

/// <summary>Measures what should be fast and prints one "name: value" line a figure.</summary>
static class Bench
{
    static readonly (string Name, Action<Options, Report> Measure)[] all =
    [
        ("lobby", LobbyBench.Run), // first: it tells how much memory the game takes
        ("map", MapBench.Run),
        ("view", BattleViewBench.Run),
        ("field", FieldBench.Run),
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

    public static int Run(Options options)
    {
        foreach (var (name, measure) in all)
        {
            Device.Audience = Audience.Player; // though the window is hidden, no frame may wait for the background
            if (options.Name == "" || options.Name == name) measure(options, Print);
        }
        return 0;
    }

    static void Print(string name, double value) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###}"));
}

delegate void Report(string name, double value);
