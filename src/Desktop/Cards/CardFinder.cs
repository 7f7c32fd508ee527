using System.Numerics;
using Engine;
using Game;
using OpenCvSharp;

namespace Desktop.Cards;

/// <summary>
/// Finds cards by the corners of their glass. Pairs of like corners tell how a card may lie; that place of the picture is
/// straightened, and the card is found only if it is seen there once more.
/// </summary>
sealed class CardFinder : ICardFinder
{
    const int MostCorners = 300, LeastPairs = 9, HintingPairs = 5;
    /// <summary>Each card is also known as it looks out of focus, by so many of its pixels.</summary>
    const double Blur = 2.2;

    readonly ORB detector = ORB.Create(MostCorners);
    readonly Mat gray = new(), half = new(), straight = new();
    readonly List<(MARMarker Card, Size Size, Corners Sharp, Corners Soft)> known = [];

    public CardFinder(IReadOnlyList<MARMarker> cards)
    {
        foreach (var card in cards)
        {
            using var picture = Cv2.ImRead(Path.Combine(Play.ContentFolder, card.MarkerResource), ImreadModes.Grayscale);
            if (picture.Empty()) Journal.Warning($"{card.MarkerResource} cannot be read");
            else
            {
                using var blurred = picture.GaussianBlur(default, Blur);
                known.Add((card, picture.Size(), new(detector, picture), new(detector, blurred)));
            }
        }
    }

    public List<Sighting> Search(Bitmap picture)
    {
        const int Smallest = 64;
        if (Math.Min(picture.Width, picture.Height) < Smallest) return [];
        Frames.ToGray(picture, gray);
        if (Search(new(detector, gray), soft: false) is [_, ..] found) return found;
        // at half the size a blurred card is sharp again, and letters around it no longer take all the corners
        Cv2.PyrDown(gray, half);
        Corners coarse = new(detector, half, scale: 2);
        return Search(coarse, soft: false) is [_, ..] small ? small : Search(coarse, soft: true);
    }

    List<Sighting> Search(Corners seen, bool soft)
    {
        List<Sighting> found = [];
        var paired = known.ConvertAll(card => seen.Pair(soft ? card.Soft : card.Sharp));
        int most = paired.Select(static pairs => pairs.Here.Count).DefaultIfEmpty().Max();
        int likeliest = most < HintingPairs ? -1 : paired.FindIndex(pairs => pairs.Here.Count == most);
        foreach (var (i, (card, size, sharp, blurred)) in known.Index())
        {
            // the likeliest card may also use doubtful pairs to tell where to look again
            using var rough = Fit(i == likeliest ? seen.Pair(soft ? blurred : sharp, share: 0.78f) : paired[i], agreeing: HintingPairs);
            if (rough is null) continue;
            Cv2.WarpPerspective(gray, straight, rough, size, InterpolationFlags.Cubic | InterpolationFlags.WarpInverseMap);
            Corners again = new(detector, straight);
            using var fine = Fit(again.Pair(sharp), agreeing: LeastPairs) ?? Fit(again.Pair(blurred), agreeing: LeastPairs);
            if (fine is null) continue;
            Point2d[] outline = [new(0, 0), new(size.Width, 0), new(size.Width, size.Height), new(0, size.Height)];
            var lies = Array.ConvertAll(Cv2.PerspectiveTransform(Cv2.PerspectiveTransform(outline, fine), rough), static p => new Vector2((float)p.X, (float)p.Y));
            if (CouldBeACard(lies)) found.Add(new(card, lies));
        }
        return found;
    }

    /// <summary>What carries a point of the card into the picture, if enough pairs agree on it.</summary>
    static Mat? Fit((List<Point2d> OnCard, List<Point2d> Here) pairs, int agreeing)
    {
        var (onCard, here) = pairs;
        if (here.Count < LeastPairs) return null;
        using var agree = new Mat();
        var way = Cv2.FindHomography(onCard, here, HomographyMethods.Ransac, 3, agree, maxIters: 2000, confidence: 0.955);
        if (!way.Empty() && agree.CountNonZero() >= agreeing) return way;
        way.Dispose();
        return null;
    }

    /// <summary>Its outline turns to the right at every corner.</summary>
    static bool CouldBeACard(Vector2[] corners) =>
        Enumerable.Range(0, 4).All(i => Vector2.Cross(corners[(i + 1) % 4] - corners[i], corners[(i + 2) % 4] - corners[(i + 1) % 4]) > 100);

    public void Dispose()
    {
        foreach (var held in (IDisposable[])[detector, gray, half, straight]) held.Dispose();
    }
}
