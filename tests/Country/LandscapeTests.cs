/*
 * Runs a landscape frame by frame around a walker and looks at the scenery pieces it leaves
 * behind. The constructor gives it a walker and then an origin at the start; a test that needs
 * meshes switches the render mode to Capture before its first frame, and Dispose switches it back.
 * Tests move the walker or the camera, let frames pass and then measure the height or distance of
 * vertices. Two further tests cover the worker thread and the map tiles on their own.
 */
using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using Tests.Engine;

namespace Tests.Country;

public sealed class LandscapeTests : StageTest
{
    readonly Node walker;
    readonly Landscape landscape;

    public LandscapeTests()
    {
        landscape = new Node("Landscape").Add<Landscape>();
        landscape.Walker = walker = new("Walker");
        landscape.SetOrigin(Geo.Start);
    }

    public override void Dispose()
    {
        // The render mode is static and would otherwise leak into the tests that follow, which
        // count on nothing being drawn.
        Device.RenderMode = RenderMode.None;
        base.Dispose();
    }

    /// <summary>The middle of the square at the start, where a fountain stands.</summary>
    static Vector3 Fountain
    {
        get
        {
            var site = WarpedGrid.SiteAt(Geo.Start);
            // Squares lie at multiples of 16 grid units, so the nearest one is found by rounding:
            // a U of 447055.93 becomes 447056.
            var square = new Site(Math.Round(site.U / 16) * 16, Math.Round(site.V / 16) * 16);
            return new WorldOrigin(Geo.Start).ToWorld(WarpedGrid.PositionOf(square));
        }
    }

    /// <summary>The height of the highest thing within 4 m.</summary>
    static float TopNear(Vector3 position) => SceneryPiece.All
        .Where(static piece => piece.Kind == SceneryKind.Things && piece.Node.Position.Length() < 100)
        .SelectMany(static piece => piece.Mesh.Vertices.ToArray()
            .Select(vertex => piece.Node.ToWorld(vertex.Position)))
        .Where(vertex => Vector2.Distance(vertex.ToGround(), position.ToGround()) < 4).Max(static vertex => vertex.Y);

    [Fact]
    public void A_landscape_that_is_not_drawn_builds_nothing_but_finds_free_space()
    {
        Frames(2);
        Assert.True(landscape.IsReady);
        Assert.Empty(SceneryPiece.All);
        // The point is less than 3 m from the middle of the fountain, so the fountain blocks it
        // although no mesh exists.
        Assert.False(landscape.IsFree(Fountain + new Vector3(-2, 0, 2), 1));
        Assert.InRange(Vector3.Distance(landscape.NearestFree(Fountain, 1), Fountain), 5, 9);

        var river = Enumerable.Range(0, 30).Select(static step => new Vector3(-30, 0, 10 * step))
            .First(position => !landscape.IsDry(position));
        Assert.True(landscape.IsDry(landscape.NearestFree(river, 3)));
    }

    [Fact]
    public void Things_shrink_in_a_clearing_and_grow_again_and_a_jump_frees_all_old_meshes()
    {
        Device.RenderMode = RenderMode.Capture;
        Assert.False(landscape.IsReady);
        Frames();
        Assert.True(landscape.IsReady);
        float top = TopNear(Fountain);
        Assert.True(top > 3);

        var clearing = new Node("Building") { LocalPosition = Fountain }.Add<Clearing>();
        // Things change their size over several frames, so the test lets 0.4 s pass before it
        // measures.
        Frames(4, 0.1f);
        // Below zero means that everything near the fountain has sunk under the ground, not just
        // become lower.
        Assert.True(TopNear(Fountain) < 0);
        clearing.Node.Destroy();
        Frames(4, 0.1f);
        Assert.Equal(top, TopNear(Fountain), 0.001f);

        // The list must be made before the jump, since the pieces that hold these meshes are
        // replaced afterwards. The horizon is left out, as its mesh may live on.
        var oldMeshes = SceneryPiece.All.Where(static piece => piece.Kind != SceneryKind.Horizon)
            .Select(static piece => piece.Mesh).ToList();
        walker.Position = new(-5000, 0, 0);
        Frames();
        Assert.All(oldMeshes, static mesh => Assert.True(mesh.IsDisposed));
        Assert.Contains(SceneryPiece.All, piece =>
            piece.Kind == SceneryKind.Ground && Vector3.Distance(piece.Node.Position, walker.Position) < 60);
    }

    [Fact]
    public void A_tower_has_shrunk_before_the_walker_runs_behind_it()
    {
        Device.RenderMode = RenderMode.Capture;
        var eye = new Node("Eye").Add<Camera>();
        landscape.Camera = eye;
        var tower = new Node("Tower") { Position = new(0, 0, -6) }.Add<ShrinkingOccluder>();
        // The walker runs along x while the camera stays 15 m behind and above. The tower stands
        // between the two once x nears 0; the loop ends at its edge, so it must have shrunk by
        // then.
        for (float x = -20; x < -tower.Radius; x += 0.2f)
        {
            walker.Position = new(x, 0, 0);
            eye.Node.Position = new(x, 15, -15);
            Frames();
        }
        Assert.InRange(tower.Node.LocalScale.Y, 0.1f, 0.35f);
    }

    [Fact]
    public void A_fountain_shrinks_only_when_the_walker_is_about_to_step_into_it()
    {
        Device.RenderMode = RenderMode.Capture;
        var eye = new Node("Eye").Add<Camera>();
        landscape.Camera = eye;
        for (float distance = 12; distance > 2; distance -= 0.2f)
        {
            walker.Position = Fountain - Vector3.UnitZ * distance;
            eye.Node.Position = walker.Position + new Vector3(0, 15, -15);
            Frames();
            // Walking towards the fountain must not flatten it early: it keeps its height down to
            // 5 m, and has to be down at the ground when the loop ends near 2 m.
            if (distance > 5) Assert.True(TopNear(Fountain) > 3, $"it has shrunk {distance} m ahead");
        }
        Assert.InRange(TopNear(Fountain), -1, 1);
    }

    [Fact]
    public void Blocks_reach_past_the_hills_only_for_a_high_camera()
    {
        Device.RenderMode = RenderMode.Capture;
        landscape.Camera = new Node("Eye").Add<Camera>();
        const int Hills = 290; // distance of the nearest ones
        Assert.InRange(FarthestFrom(15), 150, Hills);
        Assert.InRange(FarthestFrom(50), Hills, 400);
        // The low camera comes a second time to check that the far blocks go away again.
        Assert.InRange(FarthestFrom(15), 150, Hills);

        float FarthestFrom(float height)
        {
            landscape.Camera.Node.Position = new(0, height, -height);
            Frames(2);
            return SceneryPiece.All.Where(static piece => piece.Kind == SceneryKind.Ground)
                .Max(static piece => piece.Node.Position.Length());
        }
    }

    [Fact]
    public void A_worker_thread_drops_replaced_jobs_and_rethrows_exceptions()
    {
        using SemaphoreSlim started = new(0), proceed = new(0);
        using var worker = new WorkerThread<int, string>(job =>
        {
            if (job == 1)
            {
                started.Release();
                proceed.Wait();
            }
            return $"{12 / job}";
        });
        worker.Request(1, 2, 3);
        // Job 1 must be running before the next request, or it could be replaced while still
        // waiting in the queue.
        started.Wait(TestContext.Current.CancellationToken);
        // Drops 2 and 3, which have not started. Job 1 is in progress and also part of the new
        // request, yet it must run only once: its result is expected a single time, followed by 12
        // / 4 and the exception of 12 / 0.
        worker.Request(4, 1, 0);
        proceed.Release();
        Assert.Equal((1, "12"), worker.TryTake(wait: true));
        Assert.Equal((4, "3"), worker.TryTake(wait: true));
        Assert.Throws<DivideByZeroException>(() => worker.TryTake(wait: true));
        Assert.Null(worker.TryTake(wait: true));
    }

    [Fact]
    public void Tiles_join_across_the_date_line_and_a_coarser_one_replaces_a_missing_one()
    {
        var painter = new Node("Map").Add<TilePainter>();
        var picture = new Node("Tile").Add<Picture>();
        Colour[] Column(int x, int column)
        {
            painter.Show(picture, 3, x, 3);
            // Pixels are stored row by row, so those of one column share the same remainder.
            return [.. picture.Bitmap!.Pixels.Where((_, i) => i % MapTile.Size == column)];
        }
        Device.RenderMode = RenderMode.Capture;
        // At zoom 3 there are 8 tiles in a row, so -1 is the last one, and its right edge meets
        // the left edge of tile 0. Column(0, 0) runs second and leaves that tile in the picture
        // for the next step.
        Assert.InRange(Column(-1, MapTile.Size - 1).Zip(Column(0, 0), static (a, b) =>
            Math.Abs(a.R - b.R) + Math.Abs(a.B - b.B)).Average(), 0, 12);

        var coarse = picture.Bitmap;
        Device.RenderMode = RenderMode.Interactive;
        painter.Show(picture, 5, 1, 14);
        // Tile (1, 14) at zoom 5 lies in tile (0, 3) at zoom 3, which covers 4 by 4 of them. It is
        // number 1 across and 2 down in there, so the part starts at 0.25 and 0.5 and is a quarter
        // wide and high.
        Assert.Equal((coarse, new Vector4(0.25f, 0.5f, 0.25f, 0.25f)), (picture.Bitmap, picture.Part));
    }
}
