using System.Numerics;
using Engine.Models;

namespace Content.Models;

/// <summary>What can only be placed once a figure has its proportions.</summary>
static class Footing
{
    /// <summary>How deep trimmings may sink into the ground, so that the body of the fallen does not hover on them.</summary>
    const float Sinking = 0.16f;

    /// <summary>Moves the body until its lowest point is at that height.</summary>
    public static void Stand(List<Piece> pieces, float height)
    {
        var lift = Matrix4x4.CreateTranslation(0, height - Around(pieces).Low.Y, 0);
        foreach (var piece in pieces.Where(p => p.OnBody)) piece.Stance *= lift;
    }

    /// <summary>Moves the parts that are measured from a landmark to it.</summary>
    public static void Mark(List<Piece> pieces, Clip? fall)
    {
        var eyes = pieces.FindAll(p => p.Name is "eye_r" or "eye_l");
        foreach (var piece in pieces.Where(p => p.By != Landmark.None))
            piece.Stance = Matrix4x4.CreateTranslation(piece.By switch
            {
                Landmark.Eyes when eyes.Count > 0 => eyes.Aggregate(Vector3.Zero, (sum, eye) => sum + eye.Place) / eyes.Count,
                Landmark.Top => new(0, Around(pieces).High.Y, 0),
                Landmark.Fall => new(0, fall is null ? 0 : FallHeight(pieces, piece, fall), 0),
                _ => Front(Around(pieces.Where(p => p.Name == "body"))),
            });

        static Vector3 Front(Bounds box) => new(0, box.Centre.Y, box.High.Z);
    }

    /// <summary>The height about which the figure must turn to end its fall on the ground.</summary>
    static float FallHeight(List<Piece> pieces, Piece turning, Clip fall)
    {
        var moved = new Dictionary<Piece, Matrix4x4>(ReferenceEqualityComparer.Instance);
        float lowest = float.MaxValue, lowestOfBody = float.MaxValue;
        foreach (var piece in pieces)
        {
            var pivot = ReferenceEquals(piece, turning) ? default : piece.Place;
            var own = fall.Tracks.FirstOrDefault(t => t.Part == piece.Name)?.At(1).Matrix(pivot) ?? Matrix4x4.CreateTranslation(pivot);
            moved[piece] = Matrix4x4.CreateTranslation(-pivot) * own * (piece.Parent is null ? Matrix4x4.Identity : moved[piece.Parent]);
            float low = piece.Mesh.Around(piece.Stance * moved[piece]).Low.Y;
            lowest = MathF.Min(lowest, low);
            if (piece.Name is "body" or "head") lowestOfBody = MathF.Min(lowestOfBody, low);
        }
        float gain = 1 - moved[turning].M22;
        return gain < 0.1f ? 0 : MathF.Max(-lowestOfBody - Sinking / 3, -lowest - Sinking) / gain;
    }

    static Bounds Around(IEnumerable<Piece> pieces) =>
        pieces.Where(p => p.Mesh.Count > 0).Aggregate(Bounds.None, (box, p) => box.With(p.Mesh.Around(p.Stance)));
}
