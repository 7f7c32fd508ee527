using System.Numerics;

namespace Content.Models;

/// <summary>A model as it is written: parts made of shapes and faces, some of them only under certain tags.</summary>
sealed class Recipe(string name, string source)
{
    public string Name => name;
    public string Source => source;
    /// <summary>The clips that move it.</summary>
    public string Moves = "";
    public (string Top, string Horizon)? Sky;
    public bool Matte;
    /// <summary>Degrees by which the finished model tips forwards.</summary>
    public float Lean;
    /// <summary>The height to which its lowest point is brought, whatever its proportions.</summary>
    public float? Stands;
    public List<PartRecipe> Parts { get; } = [];
    /// <summary>
    /// The tags of a model that is made under its recipe's name; those made for the rows of a table get the row's.
    /// </summary>
    public List<string> Tags { get; } = [];
    public List<ColourLine> Colours { get; } = [];
    public List<WornRecipe> Worn { get; } = [];
}

sealed record ColourLine(string Name, string Value, string Source, string[] When);

/// <summary>All parts of another recipe, measured from a point of this one.</summary>
sealed record WornRecipe(string Recipe, string Parent, Vector3 At, float Size, string Source, string[] When);

/// <summary>A point of the finished figure from which a part is measured.</summary>
enum Landmark { None, Eyes, Breast, Top, Fall }

/// <summary>Size, Turn and Shift change the part about its pivot, with all that hangs on it.</summary>
sealed record PartRecipe(string Name, bool Pair, string Parent, Landmark By, Vector3 Pivot, float Cell, float Bend,
    float Size, Quaternion Turn, Vector3 Shift, string Source, string[] When)
{
    public List<Item> Items { get; } = [];
}

/// <summary>One line of a part. A pair is made on both sides.</summary>
abstract record Item(bool Pair, string Source, string[] When);

/// <summary>Copies of a shape, so many degrees apart about an axis, with the written one as their middle.</summary>
readonly record struct Fan(Vector3 Axis, int Count, float Step, Vector3 About)
{
    public static readonly Fan One = new(Vector3.UnitY, 1, 0, default);

    public IEnumerable<Shape> Of(Shape shape)
    {
        for (int i = 0; i < Count; i++)
        {
            var turn = Quaternion.CreateFromAxisAngle(Axis, float.DegreesToRadians((i - (Count - 1) / 2f) * Step));
            yield return shape.Placed(About - Vector3.Transform(About, turn), 1, turn);
        }
    }
}

sealed record ShapeItem(Shape Shape, string[] Colours, Fan Fan, bool Pair, string Source, string[] When) : Item(Pair, Source, When);

/// <summary>The shapes of another recipe as shapes of this part; what is "own" there gets the colour.</summary>
sealed record TrimItem(string Model, Vector3 At, float Size, string Colour, Quaternion Turn, Fan Fan, bool Pair,
    string Source, string[] When)
    : Item(Pair, Source, When);

/// <summary>Something flat on the front of the shapes that are written above it.</summary>
abstract record FaceItem(Vector2 At, Vector2 Size, bool Pair, string Source, string[] When) : Item(Pair, Source, When);

/// <summary>Moving eyes. Lids hide their upper share; a wink shuts the left one.</summary>
sealed record EyesItem(Vector2 At, Vector2 Size, string Iris, float Lid, float Slant, bool Wink, string Source, string[] When)
    : FaceItem(At, Size, true, Source, When);

/// <summary>A painted oval.</summary>
sealed record SpotItem(Vector2 At, Vector2 Size, float Turn, string Colour, bool Pair, string Source, string[] When)
    : FaceItem(At, Size, Pair, Source, When);

/// <summary>A line, as wide as Size.X, that hangs down by Size.Y (or bends up) in the middle.</summary>
sealed record SmileItem(Vector2 At, Vector2 Size, string Colour, bool Pair, string Source, string[] When)
    : FaceItem(At, Size, Pair, Source, When);

/// <summary>An open mouth, as wide as Size.X and as deep as Size.Y.</summary>
sealed record MouthItem(Vector2 At, Vector2 Size, string Source, string[] When) : FaceItem(At, Size, false, Source, When);

/// <summary>A flat round floor.</summary>
sealed record FloorItem(Vector3 At, Vector2 Radii, string Colour, string Source, string[] When) : Item(false, Source, When);

/// <summary>Other models, as they are or strewn over a ring around the point.</summary>
sealed record PlaceItem(string Model, Vector3 At, float Turn, float Size, int Count, float Near, float Far, string Source, string[] When)
    : Item(false, Source, When);
