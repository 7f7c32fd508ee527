using System.Numerics;
using Engine.Models;

namespace Content.Models;

/// <summary>Places parts whose position depends on the proportions of the finished figure.</summary>
static class LandmarkPlacement
{
    /// <summary>
    /// How deep ornaments of a fallen figure may sink into the ground, so that its body does not hover on them. Body
    /// and head sink a third as deep at most.
    /// </summary>
    const float MaxSinking = 0.16f;

    /// <summary>Moves the figure up or down until its lowest point is at the given height.</summary>
    public static void SetGroundHeight(List<Piece> pieces, float height)
    {
        var lift = Matrix4x4.CreateTranslation(0, height - GetBounds(pieces).Low.Y, 0);
        foreach (var piece in pieces.Where(p => p.IsOnBody)) piece.Transform *= lift;
    }

    /// <summary>Moves each part that has a landmark to that landmark.</summary>
    public static void MoveToLandmarks(List<Piece> pieces, Clip? fall)
    {
        var eyes = pieces.FindAll(p => p.Name is "eye_r" or "eye_l");
        foreach (var piece in pieces.Where(p => p.Landmark != Landmark.None))
            piece.Transform = Matrix4x4.CreateTranslation(piece.Landmark switch
            {
                Landmark.Eyes when eyes.Count > 0 =>
                    eyes.Aggregate(Vector3.Zero, (sum, eye) => sum + eye.Position) / eyes.Count,
                Landmark.Top => new(0, GetBounds(pieces).High.Y, 0),
                Landmark.Fall => new(0, fall is null ? 0 : FallHeight(pieces, piece, fall), 0),
                _ => Front(GetBounds(pieces.Where(p => p.Name == "body"))),
            });

        static Vector3 Front(Bounds box) => new(0, box.Centre.Y, box.High.Z);
    }

    /// <summary>Returns the height about which the figure must turn to end its fall on the ground.</summary>
    static float FallHeight(List<Piece> pieces, Piece turningPiece, Clip fall)
    {
        var transforms = new Dictionary<Piece, Matrix4x4>(ReferenceEqualityComparer.Instance);
        float lowest = float.MaxValue, lowestOfBody = float.MaxValue;
        foreach (var piece in pieces)
        {
            // the height is not known yet: measure a fall about the origin
            var pivot = ReferenceEquals(piece, turningPiece) ? default : piece.Position;
            var pose = fall.Tracks.FirstOrDefault(track => track.Part == piece.Name)?.At(1).Matrix(pivot)
                ?? Matrix4x4.CreateTranslation(pivot);
            transforms[piece] = Matrix4x4.CreateTranslation(-pivot) * pose
                * (piece.Parent is null ? Matrix4x4.Identity : transforms[piece.Parent]);
            float low = piece.Mesh.GetBounds(piece.Transform * transforms[piece]).Low.Y;
            lowest = MathF.Min(lowest, low);
            if (piece.Name is "body" or "head") lowestOfBody = MathF.Min(lowestOfBody, low);
        }
        // a pivot that is higher by 1 raises the fallen figure by this
        float gain = 1 - transforms[turningPiece].M22;
        float neededLift = MathF.Max(-lowestOfBody - MaxSinking / 3, -lowest - MaxSinking);
        return gain < 0.1f ? 0 : neededLift / gain;
    }

    static Bounds GetBounds(IEnumerable<Piece> pieces) =>
        pieces
            .Where(p => p.Mesh.Count > 0)
            .Aggregate(Bounds.None, (box, p) => box.With(p.Mesh.GetBounds(p.Transform)));
}
