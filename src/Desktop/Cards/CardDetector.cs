using System.Numerics;
using Engine;
using Game;
using OpenCvSharp;

namespace Desktop.Cards;

/// <summary>
/// Finds cards by the keypoints (corners) of their stained-glass pattern. Pairs of similar keypoints give a rough
/// position; that area is rectified, and the card only counts if it is found there once more.
/// </summary>
sealed class CardDetector : ICardDetector
{
    const int FewKeypoints = 300, ManyKeypoints = 2000, MinPairs = 9, MinRoughPairs = 5;
    /// <summary>Sigma of the blur, in pixels. Each card is known sharp, blurred, and tilted four ways.</summary>
    const double BlurSigma = 2.2;
    const int Sharp = 0, Blurred = 1, FirstTilt = 2, TiltCount = 4;

    readonly ORB fastOrb = ORB.Create(FewKeypoints);
    readonly ORB thoroughOrb = ORB.Create(ManyKeypoints);
    readonly Mat gray = new(), half = new(), rectified = new();
    readonly List<(MARMarker Card, Size Size, Keypoints[] Variants)> knownCards = [];

    public CardDetector(IReadOnlyList<MARMarker> cards)
    {
        foreach (var card in cards)
        {
            using var picture = Cv2.ImRead(Path.Combine(Play.ContentFolder, card.MarkerResource),
                ImreadModes.Grayscale);
            if (picture.Empty()) Logger.Warning($"{card.MarkerResource} cannot be read");
            else
            {
                using var blurred = picture.GaussianBlur(default, BlurSigma);
                knownCards.Add((card, picture.Size(),
                    [new(fastOrb, picture), new(fastOrb, blurred),
                        .. Enumerable.Range(0, TiltCount).Select(tilt => Tilt(picture, tilt))]));
            }
        }
    }

    /// <summary>Returns the keypoints of a card seen at an angle of 45°, from one of four directions.</summary>
    Keypoints Tilt(Mat picture, int direction)
    {
        float angle = MathF.PI * direction / TiltCount;
        var centre = new Vector2(picture.Width, picture.Height) / 2;
        var squeeze = Matrix3x2.CreateTranslation(-centre)
            * Matrix3x2.CreateRotation(-angle)
            * Matrix3x2.CreateScale(MathF.Sqrt(0.5f), 1)
            * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(centre);
        using var matrix = Mat.FromPixelData(2, 3, MatType.CV_64FC1,
            new double[] { squeeze.M11, squeeze.M21, squeeze.M31, squeeze.M12, squeeze.M22, squeeze.M32 });
        using var tilted = picture.WarpAffine(matrix, picture.Size(), InterpolationFlags.Area, BorderTypes.Replicate);
        Matrix3x2.Invert(squeeze, out var inverse);
        return new(fastOrb, tilted, inverse);
    }

    public List<CardDetection> Search(Bitmap picture, bool thorough)
    {
        const int MinSide = 64;
        if (Math.Min(picture.Width, picture.Height) < MinSide) return [];
        Frames.ToGray(picture, gray);
        Keypoints strongest = new(fastOrb, gray);
        if (Search(strongest, Sharp) is [_, ..] found) return found;
        // at half the size a blurred card is sharp again, and text around it no longer takes up all keypoints
        Cv2.PyrDown(gray, half);
        Keypoints coarse = new(fastOrb, half, Matrix3x2.CreateScale(2));
        if (Search(coarse, Sharp) is [_, ..] small) return small;
        if (Search(coarse, Blurred) is [_, ..] blurred) return blurred;
        if (!thorough) return [];
        if (Search(new(thoroughOrb, gray), Sharp) is [_, ..] among) return among;
        return Enumerable.Range(FirstTilt, TiltCount)
            .Select(variant => Search(strongest, variant))
            .FirstOrDefault(static cards => cards.Count > 0, []);
    }

    List<CardDetection> Search(Keypoints keypoints, int variant)
    {
        List<CardDetection> found = [];
        var paired = knownCards.ConvertAll(card => keypoints.Match(card.Variants[variant]));
        int maxPairs = paired.Select(static pairs => pairs.Here.Count).DefaultIfEmpty().Max();
        int likeliestCard = maxPairs < MinRoughPairs ? -1 : paired.FindIndex(pairs => pairs.Here.Count == maxPairs);
        foreach (var (i, (card, size, variants)) in knownCards.Index())
        {
            // for the most likely card, doubtful pairs may also help to find the rough position
            var pairs = i == likeliestCard ? keypoints.Match(variants[variant], maxRatio: 0.78f) : paired[i];
            using var rough = FindHomography(pairs, MinRoughPairs);
            if (rough is null) continue;
            Cv2.WarpPerspective(gray, rectified, rough, size,
                InterpolationFlags.Cubic | InterpolationFlags.WarpInverseMap);
            Keypoints closeUp = new(fastOrb, rectified);
            using var fine = FindHomography(closeUp.Match(variants[Sharp]), MinPairs)
                ?? FindHomography(closeUp.Match(variants[Blurred]), MinPairs);
            if (fine is null) continue;
            Point2d[] outline = [new(0, 0), new(size.Width, 0), new(size.Width, size.Height), new(0, size.Height)];
            var corners = Array.ConvertAll(Cv2.PerspectiveTransform(Cv2.PerspectiveTransform(outline, fine), rough),
                static p => new Vector2((float)p.X, (float)p.Y));
            if (IsPlausible(corners)) found.Add(new(card, corners));
        }
        return found;
    }

    /// <summary>Returns the homography from the card to the image, or null if too few pairs agree on one.</summary>
    static Mat? FindHomography((List<Point2d> OnCard, List<Point2d> Here) pairs, int minInliers)
    {
        var (onCard, here) = pairs;
        if (here.Count < MinPairs) return null;
        using var inliers = new Mat();
        var homography = Cv2.FindHomography(onCard, here, HomographyMethods.Ransac, 3, inliers,
            maxIters: 2000, confidence: 0.955);
        if (!homography.Empty() && inliers.CountNonZero() >= minInliers) return homography;
        homography.Dispose();
        return null;
    }

    /// <summary>
    /// True if the last searched image shows something like a card: paper with many dark panes that take up much of
    /// it. Text leaves more of the paper free, and patterns continue beyond the image.
    /// </summary>
    public bool SeesPossibleCard()
    {
        const int MinPanes = 12, MinArea = 3000, MinPaneArea = 8, BlockSize = 15, MinContrast = 6;
        const double MinPaneFraction = 0.3, MinSolidity = 0.8;
        using var light = gray.AdaptiveThreshold(255, AdaptiveThresholdTypes.MeanC, ThresholdTypes.Binary,
            BlockSize, -MinContrast);
        Cv2.FindContours(light, out var outlines, out var hierarchy,
            RetrievalModes.CComp, ContourApproximationModes.ApproxSimple);
        var inside = new Rect(2, 2, gray.Width - 4, gray.Height - 4);
        return outlines.Index().Any(paper =>
        {
            if (hierarchy[paper.Index].Child < 0 || Cv2.ContourArea(paper.Item) is var size && size < MinArea)
                return false;
            var panes = 0;
            var paneArea = 0.0;
            for (int pane = hierarchy[paper.Index].Child; pane >= 0; pane = hierarchy[pane].Next)
                if (Cv2.ContourArea(outlines[pane]) is >= MinPaneArea and var area)
                {
                    panes++;
                    paneArea += area;
                }
            return panes >= MinPanes && paneArea > size * MinPaneFraction
                && size > MinSolidity * Cv2.ContourArea(Cv2.ConvexHull(paper.Item))
                && inside.Contains(Cv2.BoundingRect(paper.Item));
        });
    }

    /// <summary>True if the outline turns clockwise at every corner, and is not too small.</summary>
    static bool IsPlausible(Vector2[] corners) =>
        Enumerable.Range(0, 4).All(i =>
            Vector2.Cross(corners[(i + 1) % 4] - corners[i], corners[(i + 2) % 4] - corners[(i + 1) % 4]) > 100);

    public void Dispose()
    {
        foreach (var resource in (IDisposable[])[fastOrb, thoroughOrb, gray, half, rectified]) resource.Dispose();
    }
}
