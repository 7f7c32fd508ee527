using System.Numerics;

namespace Game.Country;

sealed partial class BlockPlan
{
    bool IsFrozen => warmth < 0.16;
    bool IsDesert => warmth > 0.74 && wet < 0.4;

    /// <summary>One of the kinds that grow here.</summary>
    Thing MakeTree(Vector2 at)
    {
        if (warmth > 0.74) return Make(IsDesert ? Toy.Cactus : wet > 0.62 && Happens(0.35) ? Toy.Tree : Toy.Palm, at);
        if (warmth < 0.36) return Make(warmth < 0.2 ? Toy.SnowyPine : Toy.Pine, at);
        if (Happens(species < -0.42 ? 0.8 : 0.1)) return Make(Toy.Pine, at);
        var tree = Make(Toy.Tree, at);
        if (species < -0.22 && Happens(0.7)) return tree with { Colour = Palette.Autumn.Mix(Any(Palette.Gold, Palette.Roofs[0]), Luck()) };
        return Happens(species > 0.34 ? 0.6 : 0.05) ? tree with { Colour = Palette.Blossom.Lighter(Luck(0, 0.25f)) } : tree;
    }

    void PutTree(GroundPoint point) => Put(MakeTree(point.At), point.Dry);

    void PlantWood()
    {
        foreach (var point in Scatter(11.5f))
            if (Happens(0.8)) PutTree(point);
        Strew(16, Toy.Mushroom, Toy.Mushroom, Toy.Bush, Toy.Bush, Toy.Flowers, Toy.Rock);
        Strew(50, Toy.Tuft);
        Dapple(6);
    }

    void PlantMeadow()
    {
        if (!IsFrozen && Happens(0.1)) BuildFarm();
        foreach (var point in Scatter(13))
            if (Happens(warmth < 0.06 ? 0.03 : 0.2)) PutTree(point);
        Strew(36, Toy.Flowers, Toy.Flowers, Toy.Flowers, Toy.Flowers, Toy.Flowers, Toy.Bush, Toy.Bush, Toy.Rock);
        Strew(90, Toy.Tuft);
        Dapple(9);
    }

    void BuildFarm()
    {
        var yard = Shape.At(new(0.5f));
        var faces = Shape.ToRoad(yard.At).Way;
        if (!Put(Make(Any(Toy.Barn, Toy.Barn, Toy.Mill), yard.At, faces), yard.Dry)) return;
        for (int i = 0; i < 3; i++) Put(Make(Toy.Hay, yard.At + faces.Left() * Luck(8, 13) + faces * (i - 1) * 4), yard.Dry - 13);
    }

    /// <summary>Small things, of which snow and sand have fewer and other ones.</summary>
    void Strew(int count, params ReadOnlySpan<Toy> toys)
    {
        for (int i = 0; i < (IsFrozen || IsDesert ? count / 10 : count); i++)
            Put(IsFrozen ? Happens(0.12) ? Toy.Snowman : Toy.Rock : IsDesert ? Any(Toy.Rock, Toy.Tuft) : Any(toys), Anywhere());
    }

    /// <summary>Lighter patches, by which a walker sees the ground pass.</summary>
    void Dapple(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var point = Anywhere();
            if (point.Dry < 14) continue;
            var colour = IsFrozen ? point.Colour.Mix(Palette.Shallow, 0.14)
                : IsDesert ? point.Colour.Mix(Palette.Soil, 0.16) : point.Colour.Lighter(0.16);
            float radius = Luck(1.8f, 3.6f);
            Spots.Add(new(point.At, radius, colour, Levels.Patch + i * 0.002f));
            Spots.Add(new(point.At + Flat.Way(Luck()) * radius, radius * 0.65f, colour, Levels.Patch + i * 0.002f));
        }
    }

    void PlantField()
    {
        var (from, to) = Inside(3);
        Vector2 half = (to - from) / 2;
        Vector2 path = Vector2.One * 1.3f / Shape.Size;
        var crop = Any(Palette.Crops);
        for (int i = 0; i < 4; i++)
        {
            var corner = from + half * new Vector2(i % 2, i / 2);
            var bed = new Bed(corner + path, corner + half - path, Happens(0.5) ? crop : Any(Palette.Crops), Happens(0.5));
            switch (Luck())
            {
                case < 0.72f: Sow(bed); break;
                case < 0.86f: Fill(bed, Toy.FruitTree, 3); break;
                default: Fill(bed, Toy.Hay, 2); break;
            }
        }
        var border = Any(Toy.Hedge, Toy.Fence);
        Line(border, new(from.X, from.Y - path.Y / 2), new(to.X, from.Y - path.Y / 2));
        Line(border, new(from.X - path.X / 2, from.Y), new(from.X - path.X / 2, to.Y));
    }

    void Sow(Bed bed)
    {
        const int InRow = 7;
        Beds.Add(bed);
        for (int row = 0; row < Bed.Rows; row++)
            for (int i = 0; i < InRow; i++)
            {
                var at = Shape.At(bed.Share((i + 1f) / (InRow + 1), (row + 0.5f) / Bed.Rows)).At;
                Things.Add(new(Toy.Crop, at, Flat.Way(Luck()), Luck(0.85f, 1.15f), bed.Crop, Palette.Leaf));
            }
    }

    void Fill(Bed bed, Toy toy, int rows)
    {
        for (int i = 0; i < rows * rows; i++)
        {
            var point = Shape.At(bed.Share((i % rows + 0.5f) / rows, (i / rows + 0.5f) / rows));
            Put(Make(toy, point.At) with { Size = toy == Toy.Hay ? 1.2f : 0.8f }, point.Dry);
        }
    }

    /// <summary>Pieces of hedge or fence from one share to another, with a gate in the middle.</summary>
    void Line(Toy toy, Vector2 from, Vector2 to)
    {
        int count = (int)(((to - from) * Shape.Size).Length() / Toys.PieceOfFence);
        var look = Make(toy, default);
        for (int i = 0; i < count; i++)
        {
            Vector2 a = Shape.At(Vector2.Lerp(from, to, (float)i / count)).At;
            Vector2 b = Shape.At(Vector2.Lerp(from, to, (i + 1f) / count)).At;
            if (i != count / 2)
                Things.Add(look with
                {
                    At = (a + b) / 2,
                    Faces = Vector2.Normalize(b - a).Left(),
                    Size = (b - a).Length() / Toys.PieceOfFence,
                });
        }
    }

    /// <summary>The shares between which the block keeps so many metres from its roads and neighbours.</summary>
    (Vector2 From, Vector2 To) Inside(float margin) => (
        new Vector2(Shape.Verge(Side.West) + margin, Shape.Verge(Side.North) + margin) / Shape.Size,
        Vector2.One - new Vector2(Shape.Verge(Side.East) + margin, Shape.Verge(Side.South) + margin) / Shape.Size);

    void FillWater()
    {
        bool hasBoat = !Happens(0.3);
        foreach (var point in Scatter(9))
        {
            Toy? toy = point.Dry switch
            {
                < -14 when !hasBoat && Happens(0.2) => Toy.Boat,
                < -8 when Happens(0.4) => Toy.Ripple,
                > -8 and < -3 when warmth is > 0.3 and < 0.74 && Happens(0.45) => Toy.Lily,
                > -2 and < 3 when !IsFrozen && Happens(0.7) => Any(Toy.Reeds, Toy.Reeds, Toy.Rock),
                _ => null,
            };
            if (toy is null || Shape.ToRoad(point.At).Distance < 4) continue;
            Things.Add(Make(toy.Value, point.At));
            hasBoat |= toy == Toy.Boat;
        }
    }
}
