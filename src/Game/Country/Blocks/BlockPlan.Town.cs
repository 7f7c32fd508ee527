using System.Numerics;

namespace Game.Country;

sealed partial class BlockPlan
{
    public const float SquareRadius = 15.5f;
    const float Lot = 15;

    /// <summary>A square lies where two of the greater threads cross in a settlement. It belongs to the block south-east of it.</summary>
    void FindSquares()
    {
        for (int corner = 0; corner < 4; corner++)
        {
            int u = Shape.Block.U + corner % 2 * Shape.Block.Side;
            int v = Shape.Block.V + corner / 2 * Shape.Block.Side;
            var point = Shape[corner % 2 * BlockShape.Cells, corner / 2 * BlockShape.Cells];
            if ((u | v) % 16 != 0 || point.Dry < SquareRadius + 6 || Settlement.Near(u, v) <= 0) continue;
            squares.Add(point.At);
            if (corner == 0) LayOutSquare(point.At);
        }
    }

    void LayOutSquare(Vector2 middle)
    {
        var heart = IsFrozen ? Any(Toy.Statue, Toy.Well) : IsDesert ? Any(Toy.Fountain, Toy.Well)
            : Any(Toy.Fountain, Toy.Fountain, Toy.OldTree, Toy.Statue);
        Pave(middle, SquareRadius, Palette.LaneEdge, 0);
        Pave(middle, SquareRadius - 0.7f, Palette.Lane.Mix(Palette.Paving, 0.5), 1);
        Pave(middle, 8.4f, VillageRoof.Mix(Palette.Lane, 0.5), 2);
        Pave(middle, 7, heart == Toy.OldTree ? Palette.Meadow : Palette.Lane, 3);
        for (int i = 0; i < 20; i++) Pave(middle + Flat.Way(i / 20f) * 10, 0.55f, VillageRoof.Mix(Palette.Lane, 0.6), 2);
        Things.Add(Make(heart, middle, -Vector2.UnitY) with { Size = heart == Toy.Well ? 1.3f : 1 });

        // its four quarters lie between the roads
        Vector2 east = Vector2.Normalize(Shape[1, 0].At - middle);
        Vector2 south = Vector2.Normalize(Shape[0, 1].At - middle);
        Vector2 southEast = Vector2.Normalize(east + south);
        Vector2 northEast = Vector2.Normalize(east - south);
        foreach (var way in (ReadOnlySpan<Vector2>)[southEast, northEast, -southEast, -northEast])
        {
            Things.Add(Make(way.Y > 0 ? Toy.Stall : Toy.Bench, middle + way * 12.6f, -way));
            Things.Add(Make(Toy.Lamp, middle + way * 13.6f + way.Left() * 4.6f, -way));
            Things.Add(Make(Toy.Pot, middle + way * 13.6f - way.Left() * 4.6f, -way));
        }
        bool bySea = new Terrain(Shape.Middle) is { Sea: < 300, Shore: < 300 };
        var tower = Make(bySea ? Toy.Lighthouse : Any(Toy.ClockTower, Toy.ClockTower, Toy.Mill), middle + southEast * 21.5f, -southEast);
        Put(tower, Shape.At(new Vector2(15) / Shape.Size).Dry);
    }

    void Pave(Vector2 at, float radius, Engine.Colour colour, int layer) =>
        Spots.Add(new(at, radius, colour, Levels.Square + layer * Levels.Step));

    /// <summary>Lamps along the greater streets of a settlement, trees along most roads outside.</summary>
    void LineRoads()
    {
        bool inTown = Use is BlockUse.Houses or BlockUse.Park;
        for (var side = Side.North; side <= Side.East; side++)
        {
            bool south = side is Side.West or Side.East;
            bool far = side >= Side.South;
            int u = Shape.Block.U + (side == Side.East ? Shape.Block.Side : 0);
            int v = Shape.Block.V + (side == Side.South ? Shape.Block.Side : 0);
            bool isAvenue = Roads.HasBridges(u, v, south) && Chance.At(u & ~3, v & ~3, Seeds.Street + 5) < 0.6 && Use != BlockUse.Field;
            if (inTown ? Shape[side] < Road.Street : !isAvenue) continue;
            int count = Math.Max(2, (int)((south ? Shape.Size.Y : Shape.Size.X) / (inTown ? 26 : 14)));
            float aside = (Shape.Verge(side) + (inTown ? 1.6f : 4)) / (south ? Shape.Size.X : Shape.Size.Y);
            for (int i = 0; i < count; i++)
            {
                float along = (i + 0.5f) / count;
                float over = far ? 1 - aside : aside;
                var point = Shape.At(south ? new(over, along) : new(along, over));
                Put(inTown ? Make(Toy.Lamp, point.At) : MakeTree(point.At) with { Size = 1 }, point.Dry);
            }
        }
    }

    /// <param name="near">Towards the middle of a settlement the houses are taller.</param>
    void LayOutLots(double near)
    {
        var (from, to) = Inside(1);
        var count = Vector2.Max(Vector2.One, Vector2.Truncate((to - from) * Shape.Size / Lot));
        for (int row = 0; row < count.Y; row++)
            for (int column = 0; column < count.X; column++)
            {
                var lot = Shape.At(from + (to - from) * new Vector2(column + 0.5f, row + 0.5f) / count);
                var (way, distance) = Shape.ToRoad(lot.At);
                var toy = Happens(0.2) ? Toy.RoundHouse : Happens(0.1 + 0.4 * near) ? Toy.TownHouse : Toy.Cottage;
                if (distance < Lot && Happens(0.82) && Put(Make(toy, lot.At, way), lot.Dry)) LayOutFrontYard(lot, way, distance);
                else LayOutGarden(lot);
            }
        Strew(40, Toy.Flowers, Toy.Tuft, Toy.Tuft, Toy.Tuft, Toy.Tuft);
        Dapple(3);
    }

    void LayOutFrontYard(GroundPoint lot, Vector2 way, float toRoad)
    {
        for (float step = 4.7f; step < toRoad; step += 1.6f) Spots.Add(new(lot.At + way * step, 0.7f, Palette.Lane, Levels.Row));
        if (IsFrozen) return;
        Things.Add(Make(IsDesert ? Toy.Pot : Toy.Flowers, lot.At + way * 5.2f + way.Left() * 2.8f));
        if (!IsDesert) Things.Add(Make(Toy.Bush, lot.At + way * 4.6f - way.Left() * 4) with { Size = 0.8f });
    }

    void LayOutGarden(GroundPoint lot)
    {
        if (Happens(0.3) && warmth is > 0.36 and < 0.74) Put(Toy.FruitTree, lot); else PutTree(lot);
        for (int i = 0; i < 3 && !IsFrozen; i++) Put(Make(Toy.Flowers, lot.At + Flat.Way(Luck()) * 5), lot.Dry - 5);
    }

    void LayOutPark()
    {
        var middle = Shape.At(new(0.5f));
        if (middle.Dry > 14 && Put(Any(Toy.Well, Toy.Fountain, Toy.Statue), middle))
        {
            Spots.Add(new(middle.At, 8.5f, Palette.LaneEdge, Levels.Bed));
            Spots.Add(new(middle.At, 8, Palette.Lane, Levels.Row));
            foreach (var way in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX])
                Put(Make(Toy.Bench, middle.At + way * 6.8f, -way), middle.Dry);
        }
        for (int i = 0; i < 9; i++) PutTree(Shape.At(new Vector2(0.5f) + Flat.Way(i / 9f) * 0.3f));
        for (int i = 0; i < 14 && !IsFrozen; i++) Put(Make(Toy.Flowers, middle.At + Flat.Way(i / 14f) * 10.2f), middle.Dry - 10);
        Strew(40, Toy.Flowers, Toy.Tuft, Toy.Tuft, Toy.Tuft, Toy.Bush);
    }
}
