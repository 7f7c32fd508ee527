/*
 * Draws a tile from zoom 15 upwards out of real block plans instead of symbols. PaintBlocks makes
 * a plan for each block near the tile and paints layer by layer over all plans: beds, wood symbols
 * at zoom 15, roads, spots, then things. So no block's beds or roads can cover a neighbour's
 * houses. Road pieces go into strokes first, and PaintRoads draws them. PixelOf turns the metres
 * of a plan into pixels.
 */
using System.Numerics;

namespace Game.Country;

sealed partial class TileArt
{
    /// <summary>Paints the same beds and houses as in the field, and at the highest zoom the trees too.</summary>
    void PaintBlocks()
    {
        var plans = land.Blocks()
            .Where(block => IsClose(land.PixelOf(block.U + block.Side / 2.0, block.V + block.Side / 2.0), block))
            .Select(static block => new BlockPlan(block)).ToList();
        foreach (var plan in plans)
        {
            foreach (var bed in plan.Beds) PaintBed(plan.Shape, bed);
            // Two sides per block are enough, since its south and east sides are drawn as the
            // north or west sides of the blocks beyond them.
            foreach (var side in (ReadOnlySpan<Side>)[Side.North, Side.West])
                for (int step = 0; step < BlockShape.Cells && plan.Shape[side] != Road.None; step += 2)
                    strokes.Add((plan.Shape[side], PixelOf(plan.Shape, plan.Shape.PointAlong(side, step).Position),
                        PixelOf(plan.Shape, plan.Shape.PointAlong(side, step + 2).Position)));
        }
        if (zoom == PlansFromZoom) ForEachCell(16, PaintWood);
        PaintRoads();
        foreach (var plan in plans)
            foreach (var spot in plan.Spots)
                if (spot.Radius > 5)
                    canvas.DrawDisc(PixelOf(plan.Shape, spot.Position), spot.Radius * pixelsPerMetre, spot.Colour);
        foreach (var plan in plans)
            foreach (var thing in plan.Things) PaintThing(thing, PixelOf(plan.Shape, thing.Position));

        // Clamping the middle to the tile gives the tile's nearest point, so the distance is 0 for
        // a block whose middle is on the tile.
        bool IsClose(Vector2 middle, Block block) =>
            Vector2.Distance(middle, Vector2.Clamp(middle, default, new(MapTile.Size)))
                < 1.5 * block.Side / land.GridUnitsPerPixel;
    }

    /// <summary>
    /// Positions are in metres with y to the north, but map points are in grid units with y to the
    /// south, hence the division and the minus sign.
    /// </summary>
    Vector2 PixelOf(BlockShape shape, Vector2 position) =>
        land.PixelOfMapPoint((shape.MapCentre.X + position.X / shape.Middle.Metres,
            shape.MapCentre.Y - position.Y / shape.Middle.Metres));

    void PaintBed(BlockShape shape, Bed bed)
    {
        // Both arguments are fractions of the bed from 0 to 1. The corners below must go round the
        // bed in order, as FillPolygon expects.
        Vector2 At(float along, float across) => PixelOf(shape, shape.At(bed.ToBlock(along, across)).Position);
        canvas.FillPolygon(bed.Crop.Mix(Palette.Hay, 0.3).MultiplyAlpha(0.62f),
            At(0, 0), At(1, 0), At(1, 1), At(0, 1));
        for (int row = 0; row < 3 && zoom > PlansFromZoom; row++)
            canvas.DrawLine(At(0.12f, (row + 0.5f) / 3), At(0.88f, (row + 0.5f) / 3), 1,
                bed.Crop.Darker(0.1).MultiplyAlpha(0.6f));
    }

    void PaintThing(in Thing thing, Vector2 pixel)
    {
        float radius = thing.Radius * pixelsPerMetre;
        // At zoom 15 trees match no branch here, because PaintWood has already put symbols in
        // their place.
        if (thing.IsTree && zoom > PlansFromZoom)
        {
            var crown = thing.Prop is Prop.Palm or Prop.Cactus ? Palette.Leaf : thing.Colour.Mix(Palette.Leaf, 0.3);
            canvas.DrawDisc(pixel + new Vector2(0.3f, 0.45f) * radius, radius * 1.25f,
                Palette.Shade.MultiplyAlpha(0.6f));
            canvas.DrawDisc(pixel, radius * 1.25f, crown.Darker(0.04));
            if (radius > 1) canvas.DrawDisc(pixel - new Vector2(0.3f) * radius, radius * 0.6f, crown.Lighter());
        }
        else if (thing.IsBuilding)
        {
            Vector2 front = thing.Facing * new Vector2(radius, -radius) * 0.92f;
            Vector2 side = front.Left();
            // Turns side to the south-east, so that the second polygon darkens the half of the
            // roof away from the light. With radius 10 and facing (0, 1), front is (0, -9.2) and
            // side becomes (9.2, 0), so the east half is darker.
            if (side.X + side.Y < 0) side = -side;
            canvas.DrawDisc(pixel + new Vector2(0.3f, 0.45f) * radius, radius * 1.1f, Palette.Shade);
            canvas.FillPolygon(thing.Colour.Lighter(),
                pixel - front - side, pixel + front - side, pixel + front + side, pixel - front + side);
            canvas.FillPolygon(thing.Colour, pixel - front, pixel + front, pixel + front + side, pixel - front + side);
        }
        else if (thing.Prop == Prop.Fountain) canvas.DrawDisc(pixel, radius, Palette.Sea);
        else if (thing.Prop == Prop.Boat)
            canvas.FillPolygon(Palette.Peak, pixel + new Vector2(-2.5f, 2), pixel + new Vector2(0.5f, -4),
                pixel + new Vector2(2.5f, 2));
    }
}
