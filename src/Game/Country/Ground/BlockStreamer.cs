using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Game.Country;

/// <summary>
/// Keeps the blocks around a walker on the stage. They are built in the background, the nearest first, and removed
/// when they are left behind.
/// </summary>
sealed class BlockStreamer : IDisposable
{
    /// <summary>
    /// Distance in metres up to which blocks are shown. HighViewDistance applies to a camera above HighCamera, which
    /// could otherwise see past the edge of the blocks and under the hills behind it.
    /// </summary>
    const float ViewDistance = 230, HighViewDistance = 350, HighCamera = 34;
    /// <summary>Extra distance at which blocks are removed, and distance walked between requests, in metres.</summary>
    const float UnloadMargin = 60, RequestSpacing = 12;

    readonly Node parent;
    readonly WorkerThread<Block, BlockMeshes> worker;
    readonly Dictionary<Block, BlockView> blocks = [];
    readonly List<Block> missing = [];
    readonly List<float> distances = [];
    readonly PropMeshBuilder detailBuilder = new();
    Vector3? requestedAt;
    float viewDistance = ViewDistance;

    public BlockStreamer(Node parent)
    {
        var builder = new PropMeshBuilder();
        this.parent = parent;
        worker = new(block => new(block, builder));
    }

    /// <summary>True once all blocks have been built after a jump or a new origin.</summary>
    public bool IsReady { get; private set; }

    /// <summary>True if the walker has moved so far at once that many blocks around them are missing.</summary>
    public bool IsJump(Vector3 walker) =>
        requestedAt is not { } last || Vector3.Distance(last, walker) > ViewDistance / 2;

    public void SetOrigin(WorldOrigin origin)
    {
        foreach (var block in blocks.Values) block.Place(origin);
        requestedAt = null;
        IsReady = false;
    }

    /// <param name="wait">True to wait until all blocks are built.</param>
    public void Step(in Sightline sight, float cameraHeight, WorldOrigin origin, float seconds, bool wait)
    {
        float previousDistance = viewDistance;
        viewDistance = cameraHeight > HighCamera ? HighViewDistance : ViewDistance;
        var walker = sight.Walker.AtHeight(0);
        if (IsJump(walker)) IsReady = false;
        if (requestedAt is not { } lastRequest || viewDistance != previousDistance
            || Vector3.Distance(lastRequest, walker) > RequestSpacing)
        {
            RequestBlocks(walker, origin);
        }
        // one block per frame causes no stutter; after a jump, the player has to wait anyway
        int budget = wait ? int.MaxValue : IsReady ? 1 : 6;
        for (; budget > 0 && worker.TryTake(wait) is var (block, meshes); budget--)
        {
            if (missing.Remove(block)) blocks[block] = new(meshes, parent, origin, rises: IsReady);
            else meshes.Discard();
        }
        // 1 s completes all rising and shrinking at once
        foreach (var block in blocks.Values) block.Step(sight, detailBuilder, IsReady ? seconds : 1);
        IsReady |= missing.Count == 0;
    }

    void RequestBlocks(Vector3 walker, WorldOrigin origin)
    {
        requestedAt = walker;
        foreach (var (key, block) in blocks)
            if (Vector2.Distance(block.Middle, walker.ToGround()) > viewDistance + UnloadMargin && blocks.Remove(key))
                block.Remove();

        var here = WarpedGrid.SiteAt(origin.ToGeo(walker));
        double gridUnits = 1.7 * viewDistance / here.Metres; // the warped grid may be dense here
        missing.Clear();
        distances.Clear();
        Block.AddWithin(here.U - gridUnits, here.V - gridUnits, here.U + gridUnits, here.V + gridUnits, missing);
        int count = 0;
        for (int i = 0; i < missing.Count; i++)
        {
            var block = missing[i].Wrapped;
            if (blocks.ContainsKey(block)) continue;
            var middle = WarpedGrid.PositionOf(new(block.U + block.Side / 2.0, block.V + block.Side / 2.0));
            float distance = Vector3.Distance(origin.ToWorld(middle), walker);
            if (distance > viewDistance) continue;
            missing[count++] = block;
            distances.Add(distance);
        }
        CollectionsMarshal.SetCount(missing, count);
        CollectionsMarshal.AsSpan(distances).Sort(CollectionsMarshal.AsSpan(missing));
        worker.Request(CollectionsMarshal.AsSpan(missing));
    }

    public void Dispose() => worker.Dispose();
}
