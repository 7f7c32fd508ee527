/*
 * Lays out the parts of a settlement: squares at crossings, lamps or trees along roads, lots with
 * houses and gardens, and parks. A block records the squares at all its corners but builds only
 * the one at its north-western corner, so that neighbours don't build it again. Houses are tried
 * lot by lot, and a lot where none is placed becomes a garden. Put gets the distance to water with
 * each prop, and its result decides what is built around houses and park centrepieces.
 */
using System.Numerics;

namespace Game.Country;

sealed partial class BlockPlan
{
    public const float SquareRadius = 15.5f;
    /// <summary>
    /// In metres. It sets the number of lots and is also the limit for how far a house may be from
    /// its road.
    /// </summary>
    const float LotSize = 15;

    /// <summary>
    /// Finds the squares at the block's corners: they are where two of the main grid lines cross in a settlement. A
    /// square belongs to the block south-east of it.
    /// </summary>
    void FindSquares()
    {
        // The corners count from north-west over north-east and south-west to south-east: the
        // remainder picks east, the quotient south.
        for (int corner = 0; corner < 4; corner++)
        {
            int u = Shape.Block.U + corner % 2 * Shape.Block.Side;
            int v = Shape.Block.V + corner / 2 * Shape.Block.Side;
            var point = Shape[corner % 2 * BlockShape.Cells, corner / 2 * BlockShape.Cells];
            // The combined bits are divisible by 16 only if both u and v are: 32 and 48 pass, 32
            // and 40 don't. The water must be at least 21.5 m away.
            if ((u | v) % 16 != 0 || point.WaterDistance < SquareRadius + 6 || Settlement.Closeness(u, v) <= 0)
                continue;
            squares.Add(point.Position);
            if (corner == 0) LayOutSquare(point.Position);
        }
    }

    void LayOutSquare(Vector2 middle)
    {
        var centrepiece = IsFrozen ? PickOne(Prop.Statue, Prop.Well) : IsDesert ? PickOne(Prop.Fountain, Prop.Well)
            : PickOne(Prop.Fountain, Prop.Fountain, Prop.OldTree, Prop.Statue);
        // The discs get smaller as their layer rises, so each leaves a ring of the one below
        // visible.
        Pave(middle, SquareRadius, Palette.LaneEdge, 0);
        Pave(middle, SquareRadius - 0.7f, Palette.Lane.Mix(Palette.Paving, 0.5), 1);
        Pave(middle, 8.4f, VillageRoof.Mix(Palette.Lane, 0.5), 2);
        Pave(middle, 7, centrepiece == Prop.OldTree ? Palette.Meadow : Palette.Lane, 3);
        // A ring of 20 dots, one every 18°. They can share layer 2 with the 8.4 m disc, because
        // they begin 9.45 m from the middle.
        for (int i = 0; i < 20; i++)
            Pave(middle + Flat.Direction(i / 20f) * 10, 0.55f, VillageRoof.Mix(Palette.Lane, 0.6), 2);
        Things.Add(Make(centrepiece, middle, -Vector2.UnitY) with { Size = centrepiece == Prop.Well ? 1.3f : 1 });

        // the roads that meet in the square divide it into quarters
        Vector2 east = Vector2.Normalize(Shape[1, 0].Position - middle);
        // Taken from the next points along the block's edges, since roads needn't meet at right
        // angles or run exactly along the axes.
        Vector2 south = Vector2.Normalize(Shape[0, 1].Position - middle);
        Vector2 southEast = Vector2.Normalize(east + south);
        Vector2 northEast = Vector2.Normalize(east - south);
        // Y grows to the south, so the two southern quarters get stalls and the two northern ones
        // benches, all facing the middle.
        foreach (var direction in (ReadOnlySpan<Vector2>)[southEast, northEast, -southEast, -northEast])
        {
            Things.Add(Make(direction.Y > 0 ? Prop.Stall : Prop.Bench, middle + direction * 12.6f, -direction));
            Things.Add(Make(Prop.Lamp, middle + direction * 13.6f + direction.Left() * 4.6f, -direction));
            Things.Add(Make(Prop.Pot, middle + direction * 13.6f - direction.Left() * 4.6f, -direction));
        }
        bool bySea = new Terrain(Shape.Middle) is { Sea: < 300, Shore: < 300 };
        var tower = Make(bySea ? Prop.Lighthouse : PickOne(Prop.ClockTower, Prop.ClockTower, Prop.Mill),
            middle + southEast * 21.5f, -southEast);
        // the tower is some 15 m east and south of the middle
        Put(tower, Shape.At(new Vector2(15) / Shape.Size).WaterDistance);
    }

    void Pave(Vector2 position, float radius, Engine.Colour colour, int layer) =>
        Spots.Add(new(position, radius, colour, Levels.Square + layer * Levels.Step));

    /// <summary>Puts lamps along larger streets in settlements, and trees on many main grid lines outside.</summary>
    void LineRoads()
    {
        bool inTown = Use is BlockUse.Houses or BlockUse.Park;
        // The loop and the comparison below rely on the order of Side: North first, East last, and
        // West before South.
        for (var side = Side.North; side <= Side.East; side++)
        {
            bool runsSouth = side is Side.West or Side.East;
            bool isFarSide = side >= Side.South;
            int u = Shape.Block.U + (side == Side.East ? Shape.Block.Side : 0);
            int v = Shape.Block.V + (side == Side.South ? Shape.Block.Side : 0);
            // main grid lines are those with bridges
            bool isAvenue = Roads.HasBridges(u, v, runsSouth) && HashRandom.At(u & ~3, v & ~3, Seeds.Street + 5) < 0.6
                && Use != BlockUse.Field;
            if (inTown ? Shape[side] < Road.Street : !isAvenue) continue;
            // A side of 128 m gets 4 lamps in town or 9 trees outside, and even the shortest gets
            // two.
            int count = Math.Max(2, (int)((runsSouth ? Shape.Size.Y : Shape.Size.X) / (inTown ? 26 : 14)));
            // Keeps lamps 1.6 m and trees 4 m clear of the road's margin, as a share of the
            // block's size across the road.
            float inset = (Shape.RoadMargin(side) + (inTown ? 1.6f : 4)) / (runsSouth ? Shape.Size.X : Shape.Size.Y);
            for (int i = 0; i < count; i++)
            {
                float along = (i + 0.5f) / count;
                float across = isFarSide ? 1 - inset : inset;
                var point = Shape.At(runsSouth ? new(across, along) : new(along, across));
                Put(inTown ? Make(Prop.Lamp, point.Position) : MakeTree(point.Position) with { Size = 1 },
                    point.WaterDistance);
            }
        }
    }

    /// <param name="closeness">To the middle of the settlement, from 0 to 1: more houses are tall there.</param>
    void LayOutLots(double closeness)
    {
        var (from, to) = InnerArea(1);
        // Rounded down, so lots are usually larger than LotSize: an inner area of 50 by 40 m has 3
        // by 2 lots. At least one lot remains, however small the area.
        var count = Vector2.Max(Vector2.One, Vector2.Truncate((to - from) * Shape.Size / LotSize));
        for (int row = 0; row < count.Y; row++)
            for (int column = 0; column < count.X; column++)
            {
                var lot = Shape.At(from + (to - from) * new Vector2(column + 0.5f, row + 0.5f) / count);
                var (direction, distance) = Shape.FindNearestRoad(lot.Position);
                // Round houses take 20 %. Of the rest, town houses get 10 % at the edge and 50 %
                // in the middle, where that makes 40 % of all.
                var prop = Happens(0.2) ? Prop.RoundHouse
                    : Happens(0.1 + 0.4 * closeness) ? Prop.TownHouse
                    : Prop.Cottage;
                // Put comes last, so that it is tried only for a lot near a road that has passed
                // the draw. If it refuses, the lot becomes a garden.
                if (distance < LotSize && Happens(0.82) && Put(Make(prop, lot.Position, direction), lot.WaterDistance))
                    LayOutFrontYard(lot, direction, distance);
                else LayOutGarden(lot);
            }
        ScatterProps(40, Prop.Flowers, Prop.Tuft, Prop.Tuft, Prop.Tuft, Prop.Tuft);
        AddPatches(3);
    }

    void LayOutFrontYard(GroundPoint lot, Vector2 direction, float roadDistance)
    {
        // Stepping stones from the house to the road: at a distance of 9 m they lie at 4.7, 6.3
        // and 7.9 m.
        for (float step = 4.7f; step < roadDistance; step += 1.6f)
            Spots.Add(new(lot.Position + direction * step, 0.7f, Palette.Lane, Levels.Row));
        if (IsFrozen) return;
        Things.Add(Make(IsDesert ? Prop.Pot : Prop.Flowers,
            lot.Position + direction * 5.2f + direction.Left() * 2.8f));
        if (!IsDesert)
            Things.Add(Make(Prop.Bush, lot.Position + direction * 4.6f - direction.Left() * 4) with { Size = 0.8f });
    }

    void LayOutGarden(GroundPoint lot)
    {
        if (Happens(0.3) && warmth is > 0.36 and < 0.74) Put(Prop.FruitTree, lot); else PutTree(lot);
        // The flowers stand 5 m from the lot's middle and may be that much closer to the water, so
        // the distance is lowered by as much.
        for (int i = 0; i < 3 && !IsFrozen; i++)
            Put(Make(Prop.Flowers, lot.Position + Flat.Direction(NextFloat()) * 5), lot.WaterDistance - 5);
    }

    void LayOutPark()
    {
        var middle = Shape.At(new(0.5f));
        // The paving and benches belong to the centrepiece and are left out without it; the trees
        // and flowers below come in either case.
        if (middle.WaterDistance > 14 && Put(PickOne(Prop.Well, Prop.Fountain, Prop.Statue), middle))
        {
            Spots.Add(new(middle.Position, 8.5f, Palette.LaneEdge, Levels.Bed));
            Spots.Add(new(middle.Position, 8, Palette.Lane, Levels.Row));
            foreach (var direction in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX])
                Put(Make(Prop.Bench, middle.Position + direction * 6.8f, -direction), middle.WaterDistance);
        }
        // The ring's radius is 0.3 of the block's size, so it stretches with the block, unlike the
        // flower ring, which is measured in metres.
        for (int i = 0; i < 9; i++) PutTree(Shape.At(new Vector2(0.5f) + Flat.Direction(i / 9f) * 0.3f));
        for (int i = 0; i < 14 && !IsFrozen; i++)
            Put(Make(Prop.Flowers, middle.Position + Flat.Direction(i / 14f) * 10.2f), middle.WaterDistance - 10);
        ScatterProps(40, Prop.Flowers, Prop.Tuft, Prop.Tuft, Prop.Tuft, Prop.Bush);
    }
}
