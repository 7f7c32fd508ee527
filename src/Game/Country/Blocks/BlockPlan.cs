using System.Numerics;
using Engine;

namespace Game.Country;

enum BlockUse { Water, Park, Houses, Wood, Field, Open }

/// <summary>What a block is used for and all that stands in it. The field builds from it and the map draws from it.</summary>
sealed partial class BlockPlan
{
    const float FromWater = 5, FromRoad = 0.6f;

    readonly double warmth, wet, species;
    readonly List<Vector2> squares = [];
    int throws;

    public BlockPlan(Block block)
    {
        Shape = new(block);
        var land = new Terrain(Shape.Middle);
        warmth = land.Warmth;
        wet = land.Wet;
        species = Shape.Middle.Wave(2400, Seeds.Trees);
        double near = Settlement.Near(Shape.Middle.U, Shape.Middle.V);
        Use = Shape.Driest <= 2 ? BlockUse.Water
            : near > 0 ? Happens(0.14) ? BlockUse.Park : BlockUse.Houses
            : land.Wood(warmth, wet) > 0 ? BlockUse.Wood
            : Shape.Wettest > 6 && Farmland(Shape.Middle, warmth, wet, near) > 0 && Happens(0.85) ? BlockUse.Field : BlockUse.Open;
        FindSquares();
        LineRoads();
        switch (Use)
        {
            case BlockUse.Park: LayOutPark(); break;
            case BlockUse.Houses: LayOutLots(near); break;
            case BlockUse.Wood: PlantWood(); break;
            case BlockUse.Field: PlantField(); break;
            case BlockUse.Open: PlantMeadow(); break;
        }
        if (Shape.Wettest < 2) FillWater();
    }

    public BlockShape Shape { get; }
    public BlockUse Use { get; }
    public List<Thing> Things { get; } = [];
    public List<Spot> Spots { get; } = [];
    public List<Bed> Beds { get; } = [];

    /// <summary>Above 0 where people till the land: in patches, and more gladly near their homes.</summary>
    public static double Farmland(in Site site, double warmth, double wet, double near) =>
        Math.Min(Math.Min(warmth, wet) - 0.24, site.Wave(700, Seeds.Tint) + 0.1 * near + 0.03);

    public bool IsTaken(Vector2 at, float radius)
    {
        foreach (var thing in Things)
            if (thing.IsSolid && Vector2.Distance(thing.At, at) < thing.Radius + radius) return true;
        return false;
    }

    // ---- luck: the same block throws the same dice in the same order

    float Luck() => (float)Chance.At(Shape.Block.U, Shape.Block.V, Seeds.Block + throws++);
    float Luck(float least, float most) => float.Lerp(least, most, Luck());
    bool Happens(double share) => Luck() < share;
    T Any<T>(params ReadOnlySpan<T> choices) => choices[(int)(Luck() * choices.Length)];
    GroundPoint Anywhere() => Shape.At(new(Luck(), Luck()));

    // ---- putting things down

    /// <summary>Puts it down if it keeps off water, roads, squares and other things.</summary>
    bool Put(in Thing thing, float dry)
    {
        float radius = thing.Radius;
        if (dry < FromWater + radius / 2 || IsTaken(thing.At, radius * 0.8f) || Shape.ToRoad(thing.At).Distance < FromRoad + radius * 0.8f)
            return false;
        foreach (var square in squares) if (Vector2.Distance(square, thing.At) < SquareRadius + radius + 1) return false;
        Things.Add(thing);
        return true;
    }

    bool Put(Toy toy, GroundPoint point) => Put(Make(toy, point.At), point.Dry);

    /// <summary>A toy in the colours and the size that it usually has.</summary>
    Thing Make(Toy toy, Vector2 at, Vector2? faces = null)
    {
        var (colour, second) = toy switch
        {
            Toy.Tree or Toy.OldTree or Toy.Bush or Toy.Hedge => (Any(Palette.Leaf, Palette.Leaf, Palette.Fern), Any(Palette.Petals)),
            Toy.FruitTree => (Palette.Fern, Palette.Roofs[Any(0, 1)]),
            Toy.Flowers or Toy.Pot or Toy.Lily => (Any(Palette.Petals), Palette.Leaf),
            Toy.Tuft or Toy.Reeds => (Palette.OpenGround(warmth, wet).Mix(IsDesert ? Palette.Soil : Palette.Leaf.Darker(0.1), 0.75),
                Palette.Bark),
            Toy.Pine or Toy.SnowyPine => (Palette.Needles.Mix(Palette.Leaf, Luck(0, 0.5f)), Palette.Peak),
            _ => (Happens(0.5) ? VillageRoof : Any(Palette.Roofs), Any(Palette.Walls)),
        };
        bool grows = toy is <= Toy.Cactus and not Toy.OldTree or Toy.Bush or Toy.Rock or >= Toy.Flowers;
        return new(toy, at, faces ?? Flat.Way(Luck()), grows ? Luck(0.85f, 1.25f) : 1, colour, second);
    }

    Colour VillageRoof
    {
        get
        {
            double luck = Chance.At(Shape.Block.U + 8 & ~15, Shape.Block.V + 8 & ~15, Seeds.Roof);
            return Palette.Roofs[(int)(luck * Palette.Roofs.Length)];
        }
    }

    /// <summary>The points of a grid with about so many metres between them, each a little astray.</summary>
    IEnumerable<GroundPoint> Scatter(float apart)
    {
        Vector2 count = Vector2.Max(Vector2.One, Vector2.Round(Shape.Size / apart));
        for (int row = 0; row < count.Y; row++)
            for (int column = 0; column < count.X; column++)
                yield return Shape.At(new Vector2(column + Luck(0.2f, 0.8f), row + Luck(0.2f, 0.8f)) / count);
    }
}
