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
    const int FewCorners = 300, ManyCorners = 2000, LeastPairs = 9, HintingPairs = 5;
    /// <summary>Each card is also known as it looks out of focus, by so many of its pixels, and from aside.</summary>
    const double Blur = 2.2;
    const int Sharp = 0, Soft = 1, FirstTilt = 2, Tilts = 4;

    readonly ORB few = ORB.Create(FewCorners);
    readonly ORB many = ORB.Create(ManyCorners);
    readonly Mat gray = new(), half = new(), straight = new();
    readonly List<(MARMarker Card, Size Size, Corners[] Looks)> known = [];

    public CardFinder(IReadOnlyList<MARMarker> cards)
    {
        foreach (var card in cards)
        {
            using var picture = Cv2.ImRead(Path.Combine(Play.ContentFolder, card.MarkerResource), ImreadModes.Grayscale);
            if (picture.Empty()) Journal.Warning($"{card.MarkerResource} cannot be read");
            else
            {
                using var blurred = picture.GaussianBlur(default, Blur);
                known.Add((card, picture.Size(),
                    [new(few, picture), new(few, blurred),
                        .. Enumerable.Range(0, Tilts).Select(tilt => Tilt(picture, tilt))]));
            }
        }
    }

    /// <summary>As it is seen at 45°, turned in another direction each time.</summary>
    Corners Tilt(Mat picture, int direction)
    {
        float angle = MathF.PI * direction / Tilts;
        var middle = new Vector2(picture.Width, picture.Height) / 2;
        var squeeze = Matrix3x2.CreateTranslation(-middle) * Matrix3x2.CreateRotation(-angle) * Matrix3x2.CreateScale(MathF.Sqrt(0.5f), 1)
            * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(middle);
        using var way = Mat.FromPixelData(2, 3, MatType.CV_64FC1,
            new double[] { squeeze.M11, squeeze.M21, squeeze.M31, squeeze.M12, squeeze.M22, squeeze.M32 });
        using var aside = picture.WarpAffine(way, picture.Size(), InterpolationFlags.Area, BorderTypes.Replicate);
        Matrix3x2.Invert(squeeze, out var back);
        return new(few, aside, back);
    }

    public List<Sighting> Search(Bitmap picture, bool thorough)
    {
        const int Smallest = 64;
        if (Math.Min(picture.Width, picture.Height) < Smallest) return [];
        Frames.ToGray(picture, gray);
        Corners strongest = new(few, gray);
        if (Search(strongest, Sharp) is [_, ..] found) return found;
        // at half the size a blurred card is sharp again, and letters around it no longer take all the corners
        Cv2.PyrDown(gray, half);
        Corners coarse = new(few, half, Matrix3x2.CreateScale(2));
        if (Search(coarse, Sharp) is [_, ..] small) return small;
        if (Search(coarse, Soft) is [_, ..] blurred) return blurred;
        if (!thorough) return [];
        if (Search(new(many, gray), Sharp) is [_, ..] among) return among;
        return Enumerable.Range(FirstTilt, Tilts).Select(look => Search(strongest, look)).FirstOrDefault(static seen => seen.Count > 0, []);
    }

    List<Sighting> Search(Corners seen, int look)
    {
        List<Sighting> found = [];
        var paired = known.ConvertAll(card => seen.Pair(card.Looks[look]));
        int most = paired.Select(static pairs => pairs.Here.Count).DefaultIfEmpty().Max();
        int likeliest = most < HintingPairs ? -1 : paired.FindIndex(pairs => pairs.Here.Count == most);
        foreach (var (i, (card, size, looks)) in known.Index())
        {
            // the likeliest card may also use doubtful pairs to tell where to look again
            using var rough = Fit(i == likeliest ? seen.Pair(looks[look], share: 0.78f) : paired[i], agreeing: HintingPairs);
            if (rough is null) continue;
            Cv2.WarpPerspective(gray, straight, rough, size, InterpolationFlags.Cubic | InterpolationFlags.WarpInverseMap);
            Corners again = new(few, straight);
            using var fine = Fit(again.Pair(looks[Sharp]), agreeing: LeastPairs) ?? Fit(again.Pair(looks[Soft]), agreeing: LeastPairs);
            if (fine is null) continue;
            Point2d[] outline = [new(0, 0), new(size.Width, 0), new(size.Width, size.Height), new(0, size.Height)];
            var lies = Array.ConvertAll(Cv2.PerspectiveTransform(Cv2.PerspectiveTransform(outline, fine), rough),
                static p => new Vector2((float)p.X, (float)p.Y));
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

    /// <summary>
    /// Paper with many dark panes that take up much of it. Letters leave more of theirs free, and patterns go on beyond
    /// the picture.
    /// </summary>
    public bool SeesGlass()
    {
        const int LeastPanes = 12, LeastSize = 3000, LeastPane = 8, Around = 15, Brighter = 6;
        const double Open = 0.3, Bulging = 0.8;
        using var light = gray.AdaptiveThreshold(255, AdaptiveThresholdTypes.MeanC, ThresholdTypes.Binary, Around, -Brighter);
        Cv2.FindContours(light, out var outlines, out var places, RetrievalModes.CComp, ContourApproximationModes.ApproxSimple);
        var inside = new Rect(2, 2, gray.Width - 4, gray.Height - 4);
        return outlines.Index().Any(paper =>
        {
            if (places[paper.Index].Child < 0 || Cv2.ContourArea(paper.Item) is var size && size < LeastSize) return false;
            var panes = 0;
            var open = 0.0;
            for (int pane = places[paper.Index].Child; pane >= 0; pane = places[pane].Next)
                if (Cv2.ContourArea(outlines[pane]) is >= LeastPane and var area)
                {
                    panes++;
                    open += area;
                }
            return panes >= LeastPanes && open > size * Open && size > Bulging * Cv2.ContourArea(Cv2.ConvexHull(paper.Item))
                && inside.Contains(Cv2.BoundingRect(paper.Item));
        });
    }

    /// <summary>Its outline turns to the right at every corner.</summary>
    static bool CouldBeACard(Vector2[] corners) =>
        Enumerable.Range(0, 4).All(i =>
            Vector2.Cross(corners[(i + 1) % 4] - corners[i], corners[(i + 2) % 4] - corners[(i + 1) % 4]) > 100);

    public void Dispose()
    {
        foreach (var held in (IDisposable[])[few, many, gray, half, straight]) held.Dispose();
    }
}
