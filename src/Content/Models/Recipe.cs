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
    /// <summary>Degrees by which the finished model tips forwards.</summary>
    public float Lean;
    public List<PartRecipe> Parts { get; } = [];
    public List<ColourLine> Colours { get; } = [];
    public List<WornRecipe> Worn { get; } = [];
}

sealed record ColourLine(string Name, string Value, string Source, string[] When);

/// <summary>All parts of another recipe, measured from a point of this one.</summary>
sealed record WornRecipe(string Recipe, string Parent, Vector3 At, float Size, string Source, string[] When);

sealed record PartRecipe(string Name, bool Pair, string Parent, Vector3 Pivot, float Cell, string Source, string[] When)
{
    public List<Item> Items { get; } = [];
}

/// <summary>One line of a part. A pair is made on both sides.</summary>
abstract record Item(bool Pair, string Source, string[] When);

sealed record ShapeItem(Shape Shape, string Colour, bool Pair, string Source, string[] When) : Item(Pair, Source, When);

/// <summary>Moving eyes, set on the face of the part.</summary>
sealed record EyesItem(Vector2 At, Vector2 Radii, string Iris, string Source, string[] When) : Item(true, Source, When);

/// <summary>An oval painted on the face.</summary>
sealed record SpotItem(Vector2 At, Vector2 Radii, float Turn, string Colour, bool Pair, string Source, string[] When) : Item(Pair, Source, When);

/// <summary>A line across the face that hangs down (or up, when Depth is negative) in the middle.</summary>
sealed record SmileItem(Vector2 At, float Width, float Depth, string Colour, bool Pair, string Source, string[] When) : Item(Pair, Source, When);

/// <summary>A flat round floor.</summary>
sealed record FloorItem(Vector3 At, Vector2 Radii, string Colour, string Source, string[] When) : Item(false, Source, When);

/// <summary>Other models, as they are or strewn over a ring around the point.</summary>
sealed record PlaceItem(string Model, Vector3 At, float Turn, float Size, int Count, float Near, float Far, string Source, string[] When)
    : Item(false, Source, When);
