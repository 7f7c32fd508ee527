/*
 * Checks the scenery of single blocks: that their meshes depend on nothing but the block, that the
 * edges of neighbours coincide, and that houses and trees keep off roads and water. The tests go
 * from a block through its shape or plan to points in metres. Those points are relative to their
 * own block, so the edge test places both shapes against one common origin before it compares
 * them.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Game.Country;

namespace Tests.Country;

public sealed class BlockTests
{
    static Block BlockAt(Geo position)
    {
        var site = WarpedGrid.SiteAt(position);
        return Block.At(site.U, site.V);
    }

    [Fact]
    public void A_block_has_the_same_meshes_whatever_was_built_before()
    {
        var block = BlockAt(Geo.Start);
        var builder = new PropMeshBuilder();
        byte[] Bytes(BlockMeshes meshes) =>
            [.. MemoryMarshal.AsBytes(meshes.Ground.Vertices), .. MemoryMarshal.AsBytes(meshes.Far.Mesh.Vertices)];
        byte[] first = Bytes(new(block, builder));
        // The builder serves another block in between, so anything it kept from that one would
        // show up in the second set of bytes.
        new BlockMeshes(block with { U = block.U + 1 }, builder).Discard();
        Assert.NotEmpty(first);
        Assert.Equal(first, Bytes(new(block, builder)));
    }

    [Theory]
    [InlineData(447_000, 203_000, true)]
    [InlineData(WarpedGrid.Circumference - 1, 290_000, false)] // the date line
    [InlineData(300_000, WarpedGrid.Circumference / 2 - 100_738, true)] // a block of two grid units above one of one
    [InlineData(300_000, WarpedGrid.Circumference / 2 + 164_350, true)] // one of two above one of four
    public void Adjacent_blocks_meet_without_a_gap(int u, int v, bool south)
    {
        var block = new Block(u, v);
        BlockShape first = new(block);
        BlockShape second = new((south ? Block.At(u, v + block.Side) : Block.At(u + block.Side, v)).Wrapped);
        var origin = new WorldOrigin(WarpedGrid.PositionOf(new(u + 40, v + 60)));
        Vector2[] Edge(BlockShape shape, Side side)
        {
            var (position, scale) = BlockView.Placement(shape, origin);
            return [.. Enumerable.Range(0, BlockShape.Cells + 1)
                .Select(step => position.ToGround() + shape.PointAlong(side, step).Position * scale.ToGround())];
        }
        Vector2[] one = Edge(first, south ? Side.South : Side.East);
        Vector2[] other = Edge(second, south ? Side.North : Side.West);
        // Only points of the shorter edge are measured, against the segments of the longer one.
        // Where a block of two units lies above one of one unit, half of the long edge borders on
        // another block and would fail.
        var (shorter, longer) = first.Block.Side <= second.Block.Side ? (one, other) : (other, one);
        Assert.All(shorter, point =>
        {
            var distances =
                longer.Zip(longer.Skip(1), (a, b) => Vector2.Distance(point, Flat.NearestOnSegment(point, a, b)));
            Assert.InRange(distances.Min(), 0, 0.005);
        });
    }

    [Fact]
    public void No_house_or_tree_stands_on_a_road_or_in_the_water()
    {
        var start = BlockAt(Geo.Start);
        // Six by six blocks, going east and north: i = 8 gives U + 2 and V - 1.
        var plans = Enumerable.Range(0, 36).Select(i => new BlockPlan(new(start.U + i % 6, start.V - i / 6))).ToList();
        // Without a block that has both water and a building, the loop below could pass without
        // testing any house near a shore.
        Assert.Contains(plans, static plan =>
            plan.Shape.MinWaterDistance < 0 && plan.Things.Exists(static thing => thing.IsBuilding));
        var things = plans.SelectMany(static plan => plan.Things.Select(thing => (plan.Shape, thing)));
        foreach (var (shape, thing) in things)
        {
            if (!thing.IsBuilding && (!thing.IsTree || thing.Prop == Prop.OldTree)) continue;
            Assert.True(shape.FindNearestRoad(thing.Position).Distance > thing.Radius / 2);
            // Y of a thing grows to the north but Y of the map to the south, hence the minus.
            var site = WarpedGrid.Unwarp(shape.MapCentre.X + thing.Position.X / shape.Middle.Metres,
                shape.MapCentre.Y - thing.Position.Y / shape.Middle.Metres);
            Assert.True(new Terrain(site).WaterDistance > 2);
        }
    }
}
