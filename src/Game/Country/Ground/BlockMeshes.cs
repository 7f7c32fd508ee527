using System.Numerics;
using Engine.Models;

namespace Game.Country;

/// <summary>The meshes of a block: its ground, its things as seen from a distance, and their shadows.</summary>
sealed class BlockMeshes
{
    public BlockMeshes(Block block, PropMeshBuilder builder)
    {
        Plan = new(block);
        GroundMesher.Add(builder, Plan);
        Ground = builder.Build();
        builder.IsDetailed = false;
        Far = new(Plan, builder, AddDistant);
        Shade = new(Plan, builder, AddShade);
    }

    public BlockPlan Plan { get; }
    public SceneryMesh Ground { get; }
    public ThingsMesh Far { get; }
    public ThingsMesh Shade { get; }

    /// <summary>Makes a mesh with all details. It needs the most memory, so only the nearest blocks get one.</summary>
    public ThingsMesh MakeNear(PropMeshBuilder builder) =>
        new(Plan, builder, static (builder, thing) => PropModels.Add(builder, thing));

    static void AddDistant(PropMeshBuilder builder, Thing thing)
    {
        if (thing.IsSolid && thing.Prop != Prop.Fence) PropModels.Add(builder, thing);
    }

    static void AddShade(PropMeshBuilder builder, Thing thing)
    {
        if (!thing.IsSolid || thing.Prop is Prop.Fence or Prop.Hedge or Prop.Boat) return;
        builder.Disc(thing.Position.AtHeight(Levels.Shade),
            thing.Radius * (thing.IsBuilding || thing.Prop == Prop.Fountain ? 1.1f : 1), Palette.Shade);
    }

    /// <summary>Frees the meshes of a block that has not been put on the stage.</summary>
    public void Discard()
    {
        foreach (var mesh in (ReadOnlySpan<SceneryMesh>)[Ground, Far.Mesh, Shade.Mesh]) mesh.Dispose();
    }
}

/// <summary>The things of a block in one mesh, in which each can be scaled separately.</summary>
sealed class ThingsMesh
{
    readonly BlockPlan plan;
    readonly int[] starts;
    Dictionary<int, Vertex[]>? fullSize;

    public ThingsMesh(BlockPlan plan, PropMeshBuilder builder, Action<PropMeshBuilder, Thing> add)
    {
        this.plan = plan;
        starts = new int[plan.Things.Count + 1];
        for (int i = 0; i < plan.Things.Count; i++)
        {
            if (!builder.IsFull) add(builder, plan.Things[i]);
            starts[i + 1] = builder.Count;
        }
        Mesh = builder.Build();
    }

    public SceneryMesh Mesh { get; }

    public void Scale(int thing, float size)
    {
        var vertices = Mesh.Vertices[starts[thing]..starts[thing + 1]];
        if (vertices.IsEmpty) return;
        if (!(fullSize ??= []).TryGetValue(thing, out var original)) fullSize[thing] = original = vertices.ToArray();
        var foot = plan.Things[thing].Position.AtHeight(Levels.Shade);
        for (int i = 0; i < vertices.Length; i++)
        {
            vertices[i].Position = Vector3.Lerp(foot, original[i].Position, size);
            vertices[i].Sway = (sbyte)(original[i].Sway * Math.Min(size, 1));
        }
        Mesh.Changed = true;
    }
}
