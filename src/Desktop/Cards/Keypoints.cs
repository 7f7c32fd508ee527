using System.Numerics;
using System.Runtime.InteropServices;
using OpenCvSharp;

namespace Desktop.Cards;

/// <summary>The strongest keypoints of an image: their positions, and descriptors of 256 bits each.</summary>
sealed class Keypoints
{
    const int WordsPerDescriptor = 4;

    readonly Point2d[] positions;
    readonly ulong[] descriptors;

    /// <param name="toOriginal">Converts positions to the original image; null if this is the original.</param>
    public Keypoints(ORB detector, Mat gray, Matrix3x2? toOriginal = null)
    {
        using var bits = new Mat();
        detector.DetectAndCompute(gray, null, out var points, bits);
        positions = Array.ConvertAll(points, point =>
        {
            var position = Vector2.Transform(new(point.Pt.X, point.Pt.Y), toOriginal ?? Matrix3x2.Identity);
            return new Point2d(position.X, position.Y);
        });
        descriptors = points.Length == 0 ? [] : MemoryMarshal.Cast<byte, ulong>(bits.AsSpan<byte>()).ToArray();
    }

    /// <summary>
    /// Pairs each keypoint with the most similar one of the card, if its distance is less than this fraction of the
    /// distance to the second most similar one.
    /// </summary>
    /// <remarks>The library's matcher finds the same pairs, but takes four times as long.</remarks>
    public (List<Point2d> OnCard, List<Point2d> Here) Match(Keypoints card, float maxRatio = 2 / 3f)
    {
        List<Point2d> onCard = [], here = [];
        var cardDescriptors = MemoryMarshal.Cast<ulong, (ulong A, ulong B, ulong C, ulong D)>(card.descriptors);
        for (int i = 0; i < positions.Length && cardDescriptors.Length > 1; i++)
        {
            var a = descriptors[i * WordsPerDescriptor];
            var b = descriptors[i * WordsPerDescriptor + 1];
            var c = descriptors[i * WordsPerDescriptor + 2];
            var d = descriptors[i * WordsPerDescriptor + 3];
            int nearest = 0, nearestDistance = 256, secondDistance = 256;
            for (int k = 0; k < cardDescriptors.Length; k++)
            {
                ref readonly var other = ref cardDescriptors[k];
                int distance = BitOperations.PopCount(a ^ other.A) + BitOperations.PopCount(b ^ other.B)
                    + BitOperations.PopCount(c ^ other.C) + BitOperations.PopCount(d ^ other.D);
                if (distance >= secondDistance) continue;
                if (distance < nearestDistance)
                {
                    secondDistance = nearestDistance;
                    nearestDistance = distance;
                    nearest = k;
                }
                else
                {
                    secondDistance = distance;
                }
            }
            if (nearestDistance >= secondDistance * maxRatio) continue;
            onCard.Add(card.positions[nearest]);
            here.Add(positions[i]);
        }
        return (onCard, here);
    }
}
