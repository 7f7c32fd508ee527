using System.Numerics;

namespace Content.Models;

/// <summary>The description of a model: parts made of shapes and faces, some of them only for certain tags.</summary>
sealed class Recipe(string name, string source)
{
    public string Name => name;
    public string Source => source;
    /// <summary>The name of the clips that animate it; empty if it does not move.</summary>
    public string Clips = "";
    public (string Top, string Horizon)? Sky;
    /// <summary>True for scenery, which has neither highlights nor an outline.</summary>
    public bool Matte;
    /// <summary>Degrees by which the finished model is tilted forwards.</summary>
    public float Lean;
    /// <summary>The height of the finished model's lowest point; null leaves the model where it is drawn.</summary>
    public float? GroundHeight;
    public List<PartRecipe> Parts { get; } = [];
    /// <summary>Tags of the model with the recipe's name. Models for table rows get theirs from the row.</summary>
    public List<string> Tags { get; } = [];
    public List<ColourLine> Colours { get; } = [];
    public List<AttachmentRecipe> Attachments { get; } = [];
}

sealed record ColourLine(string Name, string Value, string Source, string[] When);

/// <summary>All parts of another recipe, placed at a point of this one.</summary>
sealed record AttachmentRecipe(
    string Recipe, string Parent, Vector3 Position, float Size, string Source, string[] When);

/// <summary>A point of the finished figure at which a part is placed.</summary>
enum Landmark { None, Eyes, Breast, Top, Fall }

/// <summary>Size, Turn and Shift transform the part about its pivot, along with all parts attached to it.</summary>
/// <param name="Cell">The cell size of the grid for its blended shapes; 0 derives it from their thickness.</param>
/// <param name="Bend">How far both sides bend backwards, see <see cref="MeshBuilder.Bend"/>.</param>
sealed record PartRecipe(string Name, bool Pair, string Parent, Landmark Landmark, Vector3 Pivot, float Cell,
    float Bend, float Size, Quaternion Turn, Vector3 Shift, string Source, string[] When)
{
    public List<Item> Items { get; } = [];
}

/// <summary>One line of a part.</summary>
/// <param name="Pair">True if it is added on both sides, mirrored.</param>
/// <param name="When">The tags that a variant needs for this line; with "!" those that it must not have.</param>
abstract record Item(bool Pair, string Source, string[] When);

/// <summary>Copies of a shape around an axis, Step degrees apart. The shape as written is in their middle.</summary>
readonly record struct Fan(Vector3 Axis, int Count, float Step, Vector3 About)
{
    public static readonly Fan One = new(Vector3.UnitY, 1, 0, default);

    public IEnumerable<Shape> Of(Shape shape)
    {
        for (int i = 0; i < Count; i++)
        {
            var turn = Quaternion.CreateFromAxisAngle(Axis, float.DegreesToRadians((i - (Count - 1) / 2f) * Step));
            yield return shape.Transformed(About - Vector3.Transform(About, turn), 1, turn);
        }
    }
}

sealed record ShapeItem(Shape Shape, string[] Colours, Fan Fan, bool Pair, string Source, string[] When)
    : Item(Pair, Source, When);

/// <summary>The shapes of another recipe, added to this part. Colour replaces its colour "own".</summary>
sealed record TrimItem(string Model, Vector3 Position, float Size, string Colour, Quaternion Turn, Fan Fan, bool Pair,
    string Source, string[] When)
    : Item(Pair, Source, When);

/// <summary>A flat feature on the front of the shapes written above it.</summary>
abstract record FaceItem(Vector2 Position, Vector2 Size, bool Pair, string Source, string[] When)
    : Item(Pair, Source, When);

/// <summary>Eyes that can move. Lid is the fraction covered from above; Wink closes the left eye.</summary>
sealed record EyesItem(
    Vector2 Position, Vector2 Size, string Iris, float Lid, float Slant, bool Wink, string Source, string[] When)
    : FaceItem(Position, Size, true, Source, When);

/// <summary>A painted oval.</summary>
sealed record SpotItem(
    Vector2 Position, Vector2 Size, float Turn, string Colour, bool Pair, string Source, string[] When)
    : FaceItem(Position, Size, Pair, Source, When);

/// <summary>A line, Size.X wide, whose middle sags by Size.Y, or bends up if that is negative.</summary>
sealed record SmileItem(Vector2 Position, Vector2 Size, string Colour, bool Pair, string Source, string[] When)
    : FaceItem(Position, Size, Pair, Source, When);

/// <summary>An open mouth, Size.X wide and Size.Y deep.</summary>
sealed record MouthItem(Vector2 Position, Vector2 Size, string Source, string[] When)
    : FaceItem(Position, Size, false, Source, When);

/// <summary>A flat round or oval floor.</summary>
sealed record FloorItem(Vector3 Position, Vector2 Radii, string Colour, string Source, string[] When)
    : Item(false, Source, When);

/// <summary>Another model, once at the point or in Count copies scattered over a ring around it.</summary>
sealed record PlaceItem(
    string Model, Vector3 Position, float Turn, float Size, int Count, float Near, float Far,
    string Source, string[] When)
    : Item(false, Source, When);
