using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop;

/// <summary>Draws the stage: what all cameras see, in the order of their depth. It needs an open window.</summary>
sealed class StageRenderer : IDisposable
{
    readonly Glyphs glyphs;
    readonly Pictures pictures;
    readonly UiRenderer interfaces;
    readonly World world;
    readonly Portraits portraits;
    readonly Unfocused unfocused;
    readonly Action<Camera> drawWorld;
    readonly List<Camera> cameras = [], worlds = [];
    Pane drawn;
    string scene = "";
    HalfLines lines = new();

    public Quads Quads { get; } = new();

    /// <summary>Frames come as fast as the machine can, so that their time tells how fast that is.</summary>
    public bool IsHurried { get; set; } = true;

    /// <param name="height">Of the picture, in pixels.</param>
    /// <param name="slow">There is no graphics card.</param>
    public StageRenderer(int height, bool slow)
    {
        glyphs = new(Quads);
        pictures = new(Play.ContentFolder, height);
        var toon = new ToonRenderer();
        world = new(toon, Quads, pictures) { OutlineReach = slow ? 9 : 1000 };
        portraits = new(toon, Figure.Find);
        unfocused = new(Quads, pictures);
        portraits.Suit(height);
        world.Suit(height);
        pictures.Own = portraits.Find;
        interfaces = new(Quads, glyphs, pictures) { TargetOf = world.RegionOf };
        drawWorld = world.Draw;
        Picture.Expect = image => portraits.Find(image);
        Device.Reclaim = (Action)world.DropTargets + toon.DropMeshes + pictures.DropPictures + portraits.DropSurplus
            + SceneryMesh.DropSpares + Memory.Reclaim;
    }

    /// <summary>Makes letters and portraits anew for another height.</summary>
    public void Suit(int height)
    {
        pictures.Suit(height);
        portraits.Suit(height);
        world.Suit(height);
        glyphs.Forget();
        Memory.Reclaim(); // every size on the way has left its letters and buffers behind
    }

    /// <summary>With all portraits, which otherwise come a few a frame.</summary>
    public void DrawWhole(Pane pane, RenderTexture2D? into)
    {
        Draw(pane, into);
        if (!portraits.IsBehind) return;
        while (portraits.IsBehind) portraits.DrawWaiting();
        Draw(pane, into);
    }

    /// <param name="into">The picture of a hidden window.</param>
    public void Draw(Pane pane, RenderTexture2D? into)
    {
        if (pane != drawn || Stage.SceneName != scene)
        {
            drawn = pane;
            scene = Stage.SceneName;
            lines = new();
        }
        ListCameras();
        foreach (var camera in cameras) if (camera is { Interface: true, Target: null }) interfaces.Expect(camera);
        portraits.DrawWaiting();
        Quads.BeginFrame();
        pictures.Painted.BeginFrame();
        foreach (var camera in cameras) world.Prepare(camera, pane.Height);
        foreach (var camera in cameras) if (camera.Target is { } target) DrawTarget(camera, target);
        bool isCovered = Cover.IsUp && Camera.Ui != null;
        unfocused.Prepare(isCovered, isCovered && Cover.IsWindowFilled, worlds, drawWorld);

        if (into is { } hidden) Raylib.BeginTextureMode(hidden); else Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        var view = pane.Area;
        Rlgl.Viewport((int)view.X, (int)view.Y, (int)view.Width, (int)view.Height);
        bool hasWorld = DrawScreen(view, isCovered);
        if (into is not null)
        {
            Raylib.EndTextureMode();
            Raylib.SwapScreenBuffer(); // a driver keeps what it is told until its frame ends
            return;
        }
        if (hasWorld && Camera.IsWide && IsHurried) lines.Count(Raylib.GetFrameTime());
        Raylib.EndDrawing();
    }

    void ListCameras()
    {
        cameras.Clear();
        cameras.AddRange(Camera.All);
        cameras.RemoveAll(static c => !c.IsActiveAndEnabled);
        cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        worlds.Clear();
        foreach (var camera in cameras)
            if (camera is { Target: null, Interface: false } && (Camera.Ui is not { } ui || camera.Depth < ui.Depth)) worlds.Add(camera);
    }

    void DrawTarget(Camera camera, RenderTarget target)
    {
        Raylib.BeginTextureMode(world.TextureOf(target));
        Raylib.ClearBackground(new Color(0, 0, 0, 0));
        world.Draw(camera);
        Raylib.EndTextureMode();
    }

    /// <summary>Draws what the cameras show on the screen. False when no world is among it.</summary>
    bool DrawScreen(Rectangle view, bool isCovered)
    {
        bool hasWorld = false, hasInterface = false;
        foreach (var camera in cameras)
        {
            if (camera.Target is not null) continue;
            if (camera.Interface)
            {
                if (!hasInterface) unfocused.Draw(camera);
                hasInterface = true;
                if (!Camera.IsWide || !IsCoveredBeside(camera)) interfaces.Draw(camera, view);
            }
            else if (!isCovered || Camera.IsWide && !unfocused.HidesAll || !worlds.Contains(camera))
            {
                if (lines.IsOn && camera.FillsView) world.DrawHalved(camera);
                else if (hasWorld) DrawOver(camera);
                else world.Draw(camera);
                hasWorld = true;
            }
        }
        return hasWorld;
    }

    /// <summary>A page of a later camera hides what this one would still show beside the column.</summary>
    bool IsCoveredBeside(Camera camera)
    {
        for (int i = cameras.IndexOf(camera) + 1; i < cameras.Count; i++)
            if (cameras[i] is { Interface: true, Target: null } later && Cover.IsUpOn(later.Mask)) return true;
        return false;
    }

    /// <summary>Draws what a further camera sees over the picture, even where that shows something nearer.</summary>
    void DrawOver(Camera camera)
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        world.Draw(camera);
    }

    public void Dispose()
    {
        Picture.Expect = static _ => { };
        Device.Reclaim = static () => { };
        portraits.Dispose();
        unfocused.Dispose();
        world.Dispose();
        pictures.Dispose();
        glyphs.Dispose();
        Quads.Dispose();
    }
}
