using System.Numerics;
using System.Runtime.InteropServices;
using Game.Country;

namespace Tests.Country;

public sealed class BlockTests
{
    static Block Under(Geo place) => Cloth.Under(place) is var site ? Block.At(site.U, site.V) : default;

    [Fact]
    public void The_same_block_has_the_same_bytes_whatever_was_made_before()
    {
        var block = Under(Geo.Start);
        var mould = new Mould();
        byte[] Bytes(BlockMeshes meshes) =>
            [.. MemoryMarshal.AsBytes(meshes.Ground.Corners), .. MemoryMarshal.AsBytes(meshes.Far.Mesh.Corners)];
        byte[] first = Bytes(new(block, mould));
        new BlockMeshes(block with { U = block.U + 1 }, mould).Discard();
        Assert.NotEmpty(first);
        Assert.Equal(first, Bytes(new(block, mould)));
    }

    [Theory]
    [InlineData(447_000, 203_000, true)]
    [InlineData(Cloth.Around - 1, 290_000, false)] // the date line
    [InlineData(300_000, Cloth.Around / 2 - 100_738, true)] // a block of two threads above one of one
    [InlineData(300_000, Cloth.Around / 2 + 164_350, true)] // one of two above one of four
    public void Neighbours_meet_without_a_gap(int u, int v, bool south)
    {
        var block = new Block(u, v);
        BlockShape first = new(block);
        BlockShape second = new((south ? Block.At(u, v + block.Side) : Block.At(u + block.Side, v)).Wrapped);
        var origin = new WorldOrigin(Cloth.PlaceOf(new(u + 40, v + 60)));
        Vector2[] Edge(BlockShape shape, Side side)
        {
            var (position, scale) = StandingBlock.Placement(shape, origin);
            return [.. Enumerable.Range(0, BlockShape.Cells + 1)
                .Select(step => position.Down() + shape.Along(side, step).At * scale.Down())];
        }
        Vector2[] one = Edge(first, south ? Side.South : Side.East);
        Vector2[] other = Edge(second, south ? Side.North : Side.West);
        var (shorter, longer) = first.Block.Side <= second.Block.Side ? (one, other) : (other, one);
        Assert.All(shorter, at => Assert.InRange(longer.Zip(longer.Skip(1), (a, b) => Vector2.Distance(at, Flat.Nearest(at, a, b))).Min(),
            0, 0.005));
    }

    [Fact]
    public void Houses_and_trees_keep_off_the_roads_and_out_of_the_water()
    {
        var start = Under(Geo.Start);
        var plans = Enumerable.Range(0, 36).Select(i => new BlockPlan(new(start.U + i % 6, start.V - i / 6))).ToList();
        Assert.Contains(plans, static plan => plan.Shape.Wettest < 0 && plan.Things.Exists(static thing => thing.IsBuilding));
        foreach (var (shape, thing) in plans.SelectMany(static plan => plan.Things.Select(thing => (plan.Shape, thing))))
        {
            if (!thing.IsBuilding && (!thing.IsTree || thing.Toy == Toy.OldTree)) continue;
            Assert.True(shape.ToRoad(thing.At).Distance > thing.Radius / 2);
            var site = Cloth.Smooth(shape.Anchor.X + thing.At.X / shape.Middle.Metres, shape.Anchor.Y - thing.At.Y / shape.Middle.Metres);
            Assert.True(new Terrain(site).Dry > 2);
        }
    }
}
