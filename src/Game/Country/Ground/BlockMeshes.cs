using System.Numerics;
using Engine.Models;

namespace Game.Country;

/// <summary>A block made ready for the stage: its ground, its things as seen from afar, and their shade.</summary>
sealed class BlockMeshes
{
    public BlockMeshes(Block block, Mould mould)
    {
        Plan = new(block);
        GroundMesher.Add(mould, Plan);
        Ground = mould.Cast();
        mould.Fine = false;
        Far = new(Plan, mould, AddFromAfar);
        Shade = new(Plan, mould, AddShade);
    }

    public BlockPlan Plan { get; }
    public SceneryMesh Ground { get; }
    public ThingsMesh Far { get; }
    public ThingsMesh Shade { get; }

    /// <summary>
    /// All its things with all their details. That takes most of the memory, so it is made only for the few blocks that are near.
    /// </summary>
    public ThingsMesh MakeNear(Mould mould) => new(Plan, mould, static (mould, thing) => Toys.Add(mould, thing));

    static void AddFromAfar(Mould mould, Thing thing)
    {
        if (thing.IsSolid && thing.Toy != Toy.Fence) Toys.Add(mould, thing);
    }

    static void AddShade(Mould mould, Thing thing)
    {
        if (!thing.IsSolid || thing.Toy is Toy.Fence or Toy.Hedge or Toy.Boat) return;
        mould.Disc(thing.At.Up(Levels.Shade), thing.Radius * (thing.IsBuilding || thing.Toy == Toy.Fountain ? 1.1f : 1), Palette.Shade);
    }

    /// <summary>For one that never came on the stage.</summary>
    public void Discard()
    {
        foreach (var mesh in (ReadOnlySpan<SceneryMesh>)[Ground, Far.Mesh, Shade.Mesh]) mesh.Dispose();
    }
}

/// <summary>The things of a block in one mesh, in which each can shrink on its own.</summary>
sealed class ThingsMesh
{
    readonly BlockPlan plan;
    readonly int[] starts;
    Dictionary<int, MeshCorner[]>? whole;

    public ThingsMesh(BlockPlan plan, Mould mould, Action<Mould, Thing> add)
    {
        this.plan = plan;
        starts = new int[plan.Things.Count + 1];
        for (int i = 0; i < plan.Things.Count; i++)
        {
            if (!mould.IsFull) add(mould, plan.Things[i]);
            starts[i + 1] = mould.Count;
        }
        Mesh = mould.Cast();
    }

    public SceneryMesh Mesh { get; }

    public void Scale(int thing, float size)
    {
        var corners = Mesh.Corners[starts[thing]..starts[thing + 1]];
        if (corners.IsEmpty) return;
        if (!(whole ??= []).TryGetValue(thing, out var made)) whole[thing] = made = corners.ToArray();
        var foot = plan.Things[thing].At.Up(Levels.Shade);
        for (int i = 0; i < corners.Length; i++)
        {
            corners[i].Place = Vector3.Lerp(foot, made[i].Place, size);
            corners[i].Sway = (sbyte)(made[i].Sway * Math.Min(size, 1));
        }
        Mesh.Changed = true;
    }
}
