using System.Numerics;
using System.Runtime.InteropServices;
using OpenCvSharp;

namespace Desktop.Cards;

/// <summary>The strongest corners of a picture: where each is, and 256 bits that tell how it looks.</summary>
sealed class Corners
{
    const int Words = 4;

    readonly Point2d[] places;
    readonly ulong[] looks;

    /// <param name="back">Leads from this picture to the one in which their places count.</param>
    public Corners(ORB detector, Mat gray, Matrix3x2? back = null)
    {
        using var bits = new Mat();
        detector.DetectAndCompute(gray, null, out var points, bits);
        places = Array.ConvertAll(points, point =>
        {
            var place = Vector2.Transform(new(point.Pt.X, point.Pt.Y), back ?? Matrix3x2.Identity);
            return new Point2d(place.X, place.Y);
        });
        looks = points.Length == 0 ? [] : MemoryMarshal.Cast<byte, ulong>(bits.AsSpan<byte>()).ToArray();
    }

    /// <summary>
    /// Gives each corner the one of the card that is most like it, if its distance is below that share of the next
    /// one's.
    /// </summary>
    /// <remarks>The library's matcher finds the same pairs, and takes four times as long.</remarks>
    public (List<Point2d> OnCard, List<Point2d> Here) Pair(Corners card, float share = 2 / 3f)
    {
        List<Point2d> onCard = [], here = [];
        var theirs = MemoryMarshal.Cast<ulong, (ulong A, ulong B, ulong C, ulong D)>(card.looks);
        for (int i = 0; i < places.Length && theirs.Length > 1; i++)
        {
            var a = looks[i * Words];
            var b = looks[i * Words + 1];
            var c = looks[i * Words + 2];
            var d = looks[i * Words + 3];
            int nearest = 0, least = 256, second = 256;
            for (int k = 0; k < theirs.Length; k++)
            {
                ref readonly var other = ref theirs[k];
                int apart = BitOperations.PopCount(a ^ other.A) + BitOperations.PopCount(b ^ other.B)
                    + BitOperations.PopCount(c ^ other.C) + BitOperations.PopCount(d ^ other.D);
                if (apart >= second) continue;
                if (apart < least)
                {
                    second = least;
                    least = apart;
                    nearest = k;
                }
                else
                {
                    second = apart;
                }
            }
            if (least >= second * share) continue;
            onCard.Add(card.places[nearest]);
            here.Add(places[i]);
        }
        return (onCard, here);
    }
}
