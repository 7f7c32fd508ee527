/*
 * Plants woods, meadows, fields and water according to the block's warmth, humidity and tree
 * noise. The methods fill the lists Things, Spots and Beds. Most props go through Put, which gets
 * the distance to water and reports whether the prop was placed; crops, borders and water props
 * are added directly. Positions are either metres on the ground or relative ones from 0 to 1
 * across the block, which Shape.At turns into ground points.
 */
using System.Numerics;

namespace Game.Country;

sealed partial class BlockPlan
{
    /// <summary>
    /// Can't hold together with IsDesert, as the ranges of warmth don't meet; what matches neither
    /// is treated as ordinary ground.
    /// </summary>
    bool IsFrozen => warmth < 0.16;
    bool IsDesert => warmth > 0.74 && humidity < 0.4;

    /// <summary>Makes a tree of a kind that grows in this climate.</summary>
    Thing MakeTree(Vector2 position)
    {
        // In heat, a humidity of 0.5 gives only palms, while 0.7 gives other trees with a chance
        // of 35 %.
        if (warmth > 0.74)
            return Make(IsDesert ? Prop.Cactus : humidity > 0.62 && Happens(0.35) ? Prop.Tree : Prop.Palm, position);
        if (warmth < 0.36) return Make(warmth < 0.2 ? Prop.SnowyPine : Prop.Pine, position);
        // From here on the climate is temperate, and treeNoise sets the character of a region. At
        // -0.5, 80 % are pines, and 70 % of the remaining 20 % turn autumnal, which is 14 % of
        // all.
        if (Happens(treeNoise < -0.42 ? 0.8 : 0.1)) return Make(Prop.Pine, position);
        var tree = Make(Prop.Tree, position);
        if (treeNoise < -0.22 && Happens(0.7))
            return tree with { Colour = Palette.Autumn.Mix(PickOne(Palette.Gold, Palette.Roofs[0]), NextFloat()) };
        return Happens(treeNoise > 0.34 ? 0.6 : 0.05)
            ? tree with { Colour = Palette.Blossom.Lighter(NextFloat(0, 0.25f)) }
            : tree;
    }

    void PutTree(GroundPoint point) => Put(MakeTree(point.Position), point.WaterDistance);

    void PlantWood()
    {
        foreach (var point in ScatteredPoints(11.5f))
            if (Happens(0.8)) PutTree(point);
        ScatterProps(16, Prop.Mushroom, Prop.Mushroom, Prop.Bush, Prop.Bush, Prop.Flowers, Prop.Rock);
        ScatterProps(50, Prop.Tuft);
        AddPatches(6);
    }

    void PlantMeadow()
    {
        if (!IsFrozen && Happens(0.1)) BuildFarm();
        foreach (var point in ScatteredPoints(13))
            if (Happens(warmth < 0.06 ? 0.03 : 0.2)) PutTree(point);
        // A prop is listed repeatedly to give it more weight: flowers are five of these eight
        // entries.
        ScatterProps(36, Prop.Flowers, Prop.Flowers, Prop.Flowers, Prop.Flowers, Prop.Flowers,
            Prop.Bush, Prop.Bush, Prop.Rock);
        ScatterProps(90, Prop.Tuft);
        AddPatches(9);
    }

    void BuildFarm()
    {
        const float MaxHayDistance = 13;
        var yard = Shape.At(new(0.5f));
        var facing = Shape.FindNearestRoad(yard.Position).Direction;
        // Without the building there is no hay either.
        if (!Put(Make(PickOne(Prop.Barn, Prop.Barn, Prop.Mill), yard.Position, facing), yard.WaterDistance)) return;
        // The bales lie 8 to 13 m to the building's left, at -4, 0 and 4 m along its facing.
        for (int i = 0; i < 3; i++)
            Put(Make(Prop.Hay, yard.Position + facing.Left() * NextFloat(8, MaxHayDistance) + facing * (i - 1) * 4),
                yard.WaterDistance - MaxHayDistance); // the hay may be that much closer to the water
    }

    /// <summary>Scatters small props. Snow and desert get other kinds, and only a tenth as many.</summary>
    void ScatterProps(int count, params ReadOnlySpan<Prop> props)
    {
        // In snow and desert the given props are ignored. The division drops the remainder, so 36
        // becomes 3 and a count below 10 gives nothing.
        for (int i = 0; i < (IsFrozen || IsDesert ? count / 10 : count); i++)
            Put(IsFrozen ? Happens(0.12) ? Prop.Snowman : Prop.Rock
                : IsDesert ? PickOne(Prop.Rock, Prop.Tuft) : PickOne(props), Anywhere());
    }

    /// <summary>
    /// Adds patches of two round spots in a slightly different colour, so that a walker can see the ground move.
    /// </summary>
    void AddPatches(int count)
    {
        for (int i = 0; i < count; i++)
        {
            var point = Anywhere();
            // Points near water are skipped, not drawn again, so there may be fewer patches than
            // asked for. A patch reaches at most 3.6 + 3.6 * 0.65 = 5.9 m from its point.
            if (point.WaterDistance < 14) continue;
            var colour = IsFrozen ? point.Colour.Mix(Palette.Shallow, 0.14)
                : IsDesert ? point.Colour.Mix(Palette.Soil, 0.16) : point.Colour.Lighter(0.16);
            float radius = NextFloat(1.8f, 3.6f);
            float level = Levels.Patch + i * 0.002f; // overlapping patches at the same height would flicker
            Spots.Add(new(point.Position, radius, colour, level));
            // Centred on the rim of the first spot. Both may share a level, because they have the
            // same colour.
            Spots.Add(new(point.Position + Flat.Direction(NextFloat()) * radius, radius * 0.65f, colour, level));
        }
    }

    void PlantField()
    {
        var (from, to) = InnerArea(3);
        Vector2 half = (to - from) / 2;
        // Dividing by the block's size turns metres into relative positions. Each bed gives up 1.3
        // m on every side, which leaves 2.6 m between two beds.
        Vector2 path = Vector2.One * 1.3f / Shape.Size; // half the width of the paths between the beds
        var crop = PickOne(Palette.Crops);
        for (int i = 0; i < 4; i++)
        {
            // The four beds are the quarters of the inner area: i = 1 is the north-eastern one, i
            // = 2 the south-western one.
            var corner = from + half * new Vector2(i % 2, i / 2);
            var bed = new Bed(corner + path, corner + half - path, Happens(0.5) ? crop : PickOne(Palette.Crops),
                Happens(0.5));
            // 72 % of the beds are sown, 14 % hold nine fruit trees and 14 % four bales of hay.
            switch (NextFloat())
            {
                case < 0.72f: Sow(bed); break;
                case < 0.86f: FillBed(bed, Prop.FruitTree, 3); break;
                default: FillBed(bed, Prop.Hay, 2); break;
            }
        }
        // only in the north and west, otherwise adjacent fields would have two borders between them
        var border = PickOne(Prop.Hedge, Prop.Fence);
        PutBorder(border, new(from.X, from.Y - path.Y / 2), new(to.X, from.Y - path.Y / 2));
        PutBorder(border, new(from.X - path.X / 2, from.Y), new(from.X - path.X / 2, to.Y));
    }

    void Sow(Bed bed)
    {
        const int PlantsPerRow = 7;
        Beds.Add(bed);
        for (int row = 0; row < Bed.Rows; row++)
            for (int i = 0; i < PlantsPerRow; i++)
            {
                // The seven plants stand at 1/8 to 7/8 of the row, which keeps them off the ends
                // of the bed.
                var position = Shape.At(bed.ToBlock((i + 1f) / (PlantsPerRow + 1), (row + 0.5f) / Bed.Rows)).Position;
                Things.Add(new(Prop.Crop, position, Flat.Direction(NextFloat()), NextFloat(0.85f, 1.15f), bed.Crop,
                    Palette.Leaf));
            }
    }

    void FillBed(Bed bed, Prop prop, int rows)
    {
        for (int i = 0; i < rows * rows; i++)
        {
            // Centres each prop in its cell of a square grid: with 3 rows, i = 5 is column 2 of
            // row 1, at (0.83, 0.5) of the bed.
            var point = Shape.At(bed.ToBlock((i % rows + 0.5f) / rows, (i / rows + 0.5f) / rows));
            Put(Make(prop, point.Position) with { Size = prop == Prop.Hay ? 1.2f : 0.8f }, point.WaterDistance);
        }
    }

    /// <summary>Lines up pieces of hedge or fence between two relative positions, with a gap in the middle.</summary>
    void PutBorder(Prop prop, Vector2 from, Vector2 to)
    {
        // Whole pieces are stretched to fill the line: one that is 6.5 pieces long gets 6, each
        // scaled by about 1.08. A line shorter than one piece gets none.
        int count = (int)(((to - from) * Shape.Size).Length() / PropModels.FencePieceLength);
        var template = Make(prop, default);
        for (int i = 0; i < count; i++)
        {
            // Both ends are looked up on the ground, so that the pieces follow the shape of the
            // block and meet each other.
            Vector2 a = Shape.At(Vector2.Lerp(from, to, (float)i / count)).Position;
            Vector2 b = Shape.At(Vector2.Lerp(from, to, (i + 1f) / count)).Position;
            if (i != count / 2)
                Things.Add(template with
                {
                    Position = (a + b) / 2,
                    Facing = Vector2.Normalize(b - a).Left(),
                    Size = (b - a).Length() / PropModels.FencePieceLength,
                });
        }
    }

    /// <summary>The part of the block at least this many metres from roads and edges, in relative positions.</summary>
    (Vector2 From, Vector2 To) InnerArea(float margin) => (
        new Vector2(Shape.RoadMargin(Side.West) + margin, Shape.RoadMargin(Side.North) + margin) / Shape.Size,
        Vector2.One
            - new Vector2(Shape.RoadMargin(Side.East) + margin, Shape.RoadMargin(Side.South) + margin) / Shape.Size);

    void FillWater()
    {
        bool mayAddBoat = Happens(0.3); // at most one
        foreach (var point in ScatteredPoints(9))
        {
            // The cases are tried in order, so a point at -20 that fails to get a boat may still
            // get a ripple. Between -3 and -2 nothing is placed.
            Prop? prop = point.WaterDistance switch // negative in the water
            {
                < -14 when mayAddBoat && Happens(0.2) => Prop.Boat,
                < -8 when Happens(0.4) => Prop.Ripple,
                > -8 and < -3 when warmth is > 0.3 and < 0.74 && Happens(0.45) => Prop.Lily,
                > -2 and < 3 when !IsFrozen && Happens(0.7) => PickOne(Prop.Reeds, Prop.Reeds, Prop.Rock),
                _ => null,
            };
            if (prop is null || Shape.FindNearestRoad(point.Position).Distance < 4) continue;
            Things.Add(Make(prop.Value, point.Position));
            // Cleared only once a boat is really added; one dropped for being near a road leaves
            // the chance to later points.
            if (prop == Prop.Boat) mayAddBoat = false;
        }
    }
}
