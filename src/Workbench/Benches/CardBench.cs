using System.Numerics;
using Desktop.Cards;
using Engine;
using Game;

namespace Workbench.Benches;

/// <summary>
/// Measures how many cards are found under each <see cref="PhotoCondition"/>. Every picture is searched for all 60
/// cards, as a photograph is. SHARE=0.1 takes a tenth of the pictures.
/// </summary>
static class CardBench
{
    static readonly double sampleFraction =
        double.TryParse(Environment.GetEnvironmentVariable("SHARE"), out double given) ? given : 1;

    public static void Run(Options options, Report report)
    {
        Play.Prepare(options);
        using (var detector = MARCam.Vision.CreateDetector(MARData.All))
        {
            report("card-search-ms", SearchTime(detector, withCard: true));
            report("card-search-in-vain-ms", SearchTime(detector, withCard: false)); // as for a camera
        }

        int wrong = 0;
        foreach (var condition in Enum.GetValues<PhotoCondition>())
        {
            int pictures = condition == PhotoCondition.Ordinary ? 900 : 300;
            double rate = CountAll(pictures, (number, detector) =>
            {
                var card = MARData.All[number % MARData.All.Count];
                using var picture = new TestPicture((int)condition * 10_000 + number, condition).DrawBackground();
                var corners = picture.AddCard(card);
                var found = detector.Search(picture.Take(), thorough: true);
                Interlocked.Add(ref wrong, found.Count(other => other.Card != card));
                // the position counts too: no corner may be off by more than a tenth of the card's diagonal
                return found.Any(seen => seen.Card == card
                    && seen.Corners.Zip(corners, Vector2.Distance).Max() < Vector2.Distance(corners[0], corners[2]) / 10) ? 1 : 0;
            }).Average();
            report($"cards-found-{condition}-%".ToLowerInvariant(), 100 * rate);
        }
        report("cards-taken-for-another", wrong);
        report("cards-seen-where-none-is",
            CountAll(2000, static (number, detector) => detector.Search(TakeWithoutCard(number), thorough: true).Count)
                .Sum());
    }

    static Bitmap TakeWithoutCard(int number)
    {
        using var picture = new TestPicture(1_000_000 + number,
            number % 5 == 0 ? PhotoCondition.Print : PhotoCondition.Ordinary).DrawBackground();
        if (number % 4 == 0) picture.AddCard(MARData.All[number / 4 % MARData.All.Count], foreign: true);
        return picture.Take();
    }

    /// <summary>Returns a search's average processor time in ms, so that other programs do not count.</summary>
    static double SearchTime(ICardDetector detector, bool withCard) => MARData.All.Select((card, index) =>
    {
        using var picture = new TestPicture(card.Number).DrawBackground();
        if (withCard) picture.AddCard(card);
        var taken = picture.Take();
        var before = Environment.CpuUsage.TotalTime;
        bool thorough = !withCard && index % CardScanner.ThoroughSearchInterval == 0;
        detector.Search(taken, thorough);
        if (thorough) detector.SeesPossibleCard();
        return (Environment.CpuUsage.TotalTime - before).TotalMilliseconds;
    }).Skip(CardScanner.ThoroughSearchInterval).Average(); // the first ones warm up

    static int[] CountAll(int pictures, Func<int, ICardDetector, int> count)
    {
        var counts = new int[(int)Math.Ceiling(pictures * sampleFraction)];
        int workers = Environment.ProcessorCount;
        Parallel.For(0, workers, worker =>
        {
            using var detector = MARCam.Vision.CreateDetector(MARData.All);
            for (int number = worker; number < counts.Length; number += workers)
                counts[number] = count(number, detector);
        });
        return counts;
    }
}
