using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Game.Country;

/// <summary>
/// Keeps the blocks around a walker standing: they are made in the background, nearest first, and let go when left
/// behind.
/// </summary>
sealed class Surroundings : IDisposable
{
    /// <summary>So far around they stand, and farther for an eye so high that it looks over their edge and below the hills behind it.</summary>
    const float Reach = 230, FarReach = 350, High = 34;
    /// <summary>Blocks are let go so far beyond that, and asked for anew after so long a way.</summary>
    const float Margin = 60, AskEvery = 12;

    readonly Node parent;
    readonly Backroom<Block, BlockMeshes> backroom;
    readonly Dictionary<Block, StandingBlock> standing = [];
    readonly List<Block> missing = [];
    readonly List<float> distances = [];
    readonly Mould details = new();
    Vector3? askedAt;
    float reach = Reach;

    public Surroundings(Node parent)
    {
        var mould = new Mould();
        this.parent = parent;
        backroom = new(block => new(block, mould));
    }

    /// <summary>All has stood since the last jump.</summary>
    public bool IsReady { get; private set; }

    public bool IsJump(Vector3 walker) => askedAt is not { } last || Vector3.Distance(last, walker) > Reach / 2;

    public void Move(WorldOrigin origin)
    {
        foreach (var block in standing.Values) block.Place(origin);
        askedAt = null;
        IsReady = false;
    }

    /// <param name="height">Of the eye.</param>
    public void Step(in Sightline sight, float height, WorldOrigin origin, float seconds, bool wait)
    {
        float last = reach;
        reach = height > High ? FarReach : Reach;
        var walker = sight.Walker.Up(0);
        if (IsJump(walker)) IsReady = false;
        if (askedAt is not { } place || reach != last || Vector3.Distance(place, walker) > AskEvery) Ask(walker, origin);
        // one a frame does not make the picture stutter; while a place is new, the player waits anyway
        for (int most = wait ? int.MaxValue : IsReady ? 1 : 6; most > 0 && backroom.Take(wait) is var (block, meshes); most--)
        {
            if (missing.Remove(block)) standing[block] = new(meshes, parent, origin, rises: IsReady);
            else meshes.Discard();
        }
        foreach (var block in standing.Values) block.Step(sight, details, IsReady ? seconds : 1);
        IsReady |= missing.Count == 0;
    }

    void Ask(Vector3 walker, WorldOrigin origin)
    {
        askedAt = walker;
        foreach (var (key, block) in standing)
            if (Vector2.Distance(block.Middle, walker.Down()) > reach + Margin && standing.Remove(key)) block.Remove();

        var here = Cloth.Under(origin.ToGeo(walker));
        double threads = 1.7 * reach / here.Metres; // the cloth may be crumpled tight here
        missing.Clear();
        distances.Clear();
        Block.Within(here.U - threads, here.V - threads, here.U + threads, here.V + threads, missing);
        int count = 0;
        for (int i = 0; i < missing.Count; i++)
        {
            var block = missing[i].Wrapped;
            if (standing.ContainsKey(block)) continue;
            var middle = Cloth.PlaceOf(new(block.U + block.Side / 2.0, block.V + block.Side / 2.0));
            float distance = Vector3.Distance(origin.ToWorld(middle), walker);
            if (distance > reach) continue;
            missing[count++] = block;
            distances.Add(distance);
        }
        CollectionsMarshal.SetCount(missing, count);
        CollectionsMarshal.AsSpan(distances).Sort(CollectionsMarshal.AsSpan(missing));
        backroom.Want(CollectionsMarshal.AsSpan(missing));
    }

    public void Dispose() => backroom.Dispose();
}
