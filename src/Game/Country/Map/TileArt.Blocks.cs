using System.Numerics;

namespace Game.Country;

sealed partial class TileArt
{
    /// <summary>From close by the map shows the very beds and houses, and at last the trees, that stand in the field.</summary>
    void PaintBlocks()
    {
        var plans = land.Blocks().Where(block => IsClose(land.PixelOf(block.U + block.Side / 2.0, block.V + block.Side / 2.0), block))
            .Select(static block => new BlockPlan(block)).ToList();
        foreach (var plan in plans)
        {
            foreach (var bed in plan.Beds) PaintBed(plan.Shape, bed);
            foreach (var side in (ReadOnlySpan<Side>)[Side.North, Side.West])
                for (int step = 0; step < BlockShape.Cells && plan.Shape[side] != Road.None; step += 2)
                    strokes.Add((plan.Shape[side], PixelOf(plan.Shape, plan.Shape.Along(side, step).At),
                        PixelOf(plan.Shape, plan.Shape.Along(side, step + 2).At)));
        }
        if (zoom == PlansFromZoom) Strew(16, PaintWood);
        PaintRoads();
        foreach (var plan in plans)
            foreach (var spot in plan.Spots)
                if (spot.Radius > 5) canvas.Disc(PixelOf(plan.Shape, spot.At), spot.Radius * metre, spot.Colour);
        foreach (var plan in plans)
            foreach (var thing in plan.Things) PaintThing(thing, PixelOf(plan.Shape, thing.At));

        bool IsClose(Vector2 middle, Block block) =>
            Vector2.Distance(middle, Vector2.Clamp(middle, default, new(MapTile.Pixels))) < 1.5 * block.Side / land.ThreadsAPixel;
    }

    Vector2 PixelOf(BlockShape shape, Vector2 at) =>
        land.PixelOf((shape.Anchor.X + at.X / shape.Middle.Metres, shape.Anchor.Y - at.Y / shape.Middle.Metres));

    void PaintBed(BlockShape shape, Bed bed)
    {
        Vector2 At(float along, float over) => PixelOf(shape, shape.At(bed.Share(along, over)).At);
        canvas.Fill(bed.Crop.Mix(Palette.Hay, 0.3).Fade(0.62f), At(0, 0), At(1, 0), At(1, 1), At(0, 1));
        for (int row = 0; row < 3 && zoom > PlansFromZoom; row++)
            canvas.Line(At(0.12f, (row + 0.5f) / 3), At(0.88f, (row + 0.5f) / 3), 1, bed.Crop.Darker(0.1).Fade(0.6f));
    }

    void PaintThing(in Thing thing, Vector2 at)
    {
        float radius = thing.Radius * metre;
        if (thing.IsTree && zoom > PlansFromZoom)
        {
            var crown = thing.Toy is Toy.Palm or Toy.Cactus ? Palette.Leaf : thing.Colour.Mix(Palette.Leaf, 0.3);
            canvas.Disc(at + new Vector2(0.3f, 0.45f) * radius, radius * 1.25f, Palette.Shade.Fade(0.6f));
            canvas.Disc(at, radius * 1.25f, crown.Darker(0.04));
            if (radius > 1) canvas.Disc(at - new Vector2(0.3f) * radius, radius * 0.6f, crown.Lighter());
        }
        else if (thing.IsBuilding)
        {
            Vector2 front = thing.Faces * new Vector2(radius, -radius) * 0.92f;
            Vector2 aside = front.Left();
            if (aside.X + aside.Y < 0) aside = -aside;
            canvas.Disc(at + new Vector2(0.3f, 0.45f) * radius, radius * 1.1f, Palette.Shade);
            canvas.Fill(thing.Colour.Lighter(), at - front - aside, at + front - aside, at + front + aside, at - front + aside);
            canvas.Fill(thing.Colour, at - front, at + front, at + front + aside, at - front + aside);
        }
        else if (thing.Toy == Toy.Fountain) canvas.Disc(at, radius, Palette.Sea);
        else if (thing.Toy == Toy.Boat)
            canvas.Fill(Palette.Peak, at + new Vector2(-2.5f, 2), at + new Vector2(0.5f, -4), at + new Vector2(2.5f, 2));
    }
}
