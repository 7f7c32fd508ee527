using System.Numerics;
using Engine;

namespace Game.Country;

enum BlockUse { Water, Park, Houses, Wood, Field, Open }

/// <summary>The use of a block and all that stands in it. Both the field and the map are made from it.</summary>
sealed partial class BlockPlan
{
    const float MinWaterDistance = 5, MinRoadDistance = 0.6f;

    readonly double warmth, humidity;
    /// <summary>Decides which trees grow in a mild climate: pines where it is low, blossom where it is high.</summary>
    readonly double treeNoise;
    readonly List<Vector2> squares = [];
    int randomCount;

    public BlockPlan(Block block)
    {
        Shape = new(block);
        var land = new Terrain(Shape.Middle);
        warmth = land.Warmth;
        humidity = land.Humidity;
        treeNoise = Shape.Middle.Noise(2400, Seeds.Trees);
        double closeness = Settlement.Closeness(Shape.Middle.U, Shape.Middle.V);
        Use = Shape.MaxWaterDistance <= 2 ? BlockUse.Water
            : closeness > 0 ? Happens(0.14) ? BlockUse.Park : BlockUse.Houses
            : land.Wood(warmth, humidity) > 0 ? BlockUse.Wood
            : Shape.MinWaterDistance > 6 && Farmland(Shape.Middle, warmth, humidity, closeness) > 0 && Happens(0.85)
                ? BlockUse.Field
                : BlockUse.Open;
        FindSquares();
        LineRoads();
        switch (Use)
        {
            case BlockUse.Park: LayOutPark(); break;
            case BlockUse.Houses: LayOutLots(closeness); break;
            case BlockUse.Wood: PlantWood(); break;
            case BlockUse.Field: PlantField(); break;
            case BlockUse.Open: PlantMeadow(); break;
        }
        if (Shape.MinWaterDistance < 2) FillWater();
    }

    public BlockShape Shape { get; }
    public BlockUse Use { get; }
    public List<Thing> Things { get; } = [];
    public List<Spot> Spots { get; } = [];
    public List<Bed> Beds { get; } = [];

    /// <summary>Positive where there is farmland: in patches, and more often near settlements.</summary>
    public static double Farmland(in Site site, double warmth, double humidity, double closeness) =>
        Math.Min(Math.Min(warmth, humidity) - 0.24, site.Noise(700, Seeds.Tint) + 0.1 * closeness + 0.03);

    public bool IsTaken(Vector2 position, float radius)
    {
        foreach (var thing in Things)
            if (thing.IsSolid && Vector2.Distance(thing.Position, position) < thing.Radius + radius) return true;
        return false;
    }

    // ---- random numbers: a block gets the same ones in the same order every time

    float NextFloat() => (float)HashRandom.At(Shape.Block.U, Shape.Block.V, Seeds.Block + randomCount++);
    float NextFloat(float min, float max) => float.Lerp(min, max, NextFloat());
    bool Happens(double probability) => NextFloat() < probability;
    /// <summary>Picks a choice at random. One that is listed twice is twice as likely.</summary>
    T PickOne<T>(params ReadOnlySpan<T> choices) => choices[(int)(NextFloat() * choices.Length)];
    GroundPoint Anywhere() => Shape.At(new(NextFloat(), NextFloat()));

    // ---- placement

    /// <summary>Adds a thing, unless it is too close to water, roads, squares or other things.</summary>
    /// <returns>True if it was added.</returns>
    bool Put(in Thing thing, float waterDistance)
    {
        float radius = thing.Radius;
        if (waterDistance < MinWaterDistance + radius / 2 || IsTaken(thing.Position, radius * 0.8f)
            || Shape.FindNearestRoad(thing.Position).Distance < MinRoadDistance + radius * 0.8f)
            return false;
        foreach (var square in squares)
            if (Vector2.Distance(square, thing.Position) < SquareRadius + radius + 1) return false;
        Things.Add(thing);
        return true;
    }

    bool Put(Prop prop, GroundPoint point) => Put(Make(prop, point.Position), point.WaterDistance);

    /// <summary>Creates a prop in random colours that suit it. The size of some kinds is random too.</summary>
    Thing Make(Prop prop, Vector2 position, Vector2? facing = null)
    {
        var (colour, second) = prop switch
        {
            Prop.Tree or Prop.OldTree or Prop.Bush or Prop.Hedge =>
                (PickOne(Palette.Leaf, Palette.Leaf, Palette.Fern), PickOne(Palette.Petals)),
            Prop.FruitTree => (Palette.Fern, Palette.Roofs[PickOne(0, 1)]),
            Prop.Flowers or Prop.Pot or Prop.Lily => (PickOne(Palette.Petals), Palette.Leaf),
            Prop.Tuft or Prop.Reeds =>
                (Palette.OpenGround(warmth, humidity).Mix(IsDesert ? Palette.Soil : Palette.Leaf.Darker(0.1), 0.75),
                Palette.Bark),
            Prop.Pine or Prop.SnowyPine => (Palette.Needles.Mix(Palette.Leaf, NextFloat(0, 0.5f)), Palette.Peak),
            _ => (Happens(0.5) ? VillageRoof : PickOne(Palette.Roofs), PickOne(Palette.Walls)),
        };
        bool variesInSize = prop is <= Prop.Cactus and not Prop.OldTree or Prop.Bush or Prop.Rock or >= Prop.Flowers;
        return new(prop, position, facing ?? Flat.Direction(NextFloat()),
            variesInSize ? NextFloat(0.85f, 1.25f) : 1, colour, second);
    }

    /// <summary>The most common colour of roofs around the nearest crossing of main grid lines.</summary>
    Colour VillageRoof
    {
        get
        {
            double random = HashRandom.At(Shape.Block.U + 8 & ~15, Shape.Block.V + 8 & ~15, Seeds.Roof);
            return Palette.Roofs[(int)(random * Palette.Roofs.Length)];
        }
    }

    /// <summary>Returns points of a grid with about this spacing in metres, each moved a little at random.</summary>
    IEnumerable<GroundPoint> ScatteredPoints(float spacing)
    {
        Vector2 count = Vector2.Max(Vector2.One, Vector2.Round(Shape.Size / spacing));
        for (int row = 0; row < count.Y; row++)
            for (int column = 0; column < count.X; column++)
            {
                var cell = new Vector2(column + NextFloat(0.2f, 0.8f), row + NextFloat(0.2f, 0.8f));
                yield return Shape.At(cell / count);
            }
    }
}
