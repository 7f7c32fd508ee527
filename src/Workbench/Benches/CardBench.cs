using System.Numerics;
using Desktop.Cards;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// How many cards are found under each hardship, with all 60 searched in every picture, as in a photograph. SHARE=0.1
/// takes a tenth of the pictures.
/// </summary>
static class CardBench
{
    static readonly double share = double.TryParse(Environment.GetEnvironmentVariable("SHARE"), out double given) ? given : 1;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using (var finder = MARCam.Sight.CreateFinder(MARData.All))
        {
            report("card-search-ms", SearchTime(finder, withCard: true));
            report("card-search-in-vain-ms", SearchTime(finder, withCard: false)); // of a camera, which seldom looks twice
        }

        int wrong = 0;
        foreach (var hardship in Enum.GetValues<Hardship>())
            report($"cards-found-{hardship}-%".ToLowerInvariant(), 100 * Each(hardship == Hardship.Ordinary ? 900 : 300, (number, finder) =>
            {
                var card = MARData.All[number % MARData.All.Count];
                using var picture = new TestPicture((int)hardship * 10_000 + number, hardship).Ground();
                var corners = picture.Lay(card);
                var found = finder.Search(picture.Take(), thorough: true);
                Interlocked.Add(ref wrong, found.Count(other => other.Card != card));
                // and where it lies: no corner is off by more than a tenth of the card's diagonal
                return found.Any(seen => seen.Card == card
                    && seen.Corners.Zip(corners, Vector2.Distance).Max() < Vector2.Distance(corners[0], corners[2]) / 10) ? 1 : 0;
            }).Average());
        report("cards-taken-for-another", wrong);
        report("cards-seen-where-none-is",
            Each(2000, static (number, finder) => finder.Search(WithoutCard(number), thorough: true).Count).Sum());
    }

    static Bitmap WithoutCard(int number)
    {
        using var picture = new TestPicture(1_000_000 + number, number % 5 == 0 ? Hardship.Print : Hardship.Ordinary).Ground();
        if (number % 4 == 0) picture.Lay(MARData.All[number / 4 % MARData.All.Count], foreign: true);
        return picture.Take();
    }

    /// <summary>Of the processor, so that other programs do not count.</summary>
    static double SearchTime(ICardFinder finder, bool withCard) => MARData.All.Select((card, turn) =>
    {
        using var picture = new TestPicture(card.Number).Ground();
        if (withCard) picture.Lay(card);
        var taken = picture.Take();
        var before = Environment.CpuUsage.TotalTime;
        bool thorough = !withCard && turn % CardWatch.ThoroughEach == 0;
        finder.Search(taken, thorough);
        if (thorough) finder.SeesGlass();
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
    }).Skip(CardWatch.ThoroughEach).Average();

    static int[] Each(int pictures, Func<int, ICardFinder, int> count)
    {
        var counts = new int[(int)Math.Ceiling(pictures * share)];
        int workers = Environment.ProcessorCount;
        Parallel.For(0, workers, worker =>
        {
            using var finder = MARCam.Sight.CreateFinder(MARData.All);
            for (int number = worker; number < counts.Length; number += workers) counts[number] = count(number, finder);
        });
        return counts;
    }
}
