using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop;

/// <summary>Draws what all cameras see, in the order of their depth. Needs an open window.</summary>
sealed class StageRenderer : IDisposable
{
    readonly Glyphs glyphs;
    readonly TextureCache textures;
    readonly UiRenderer uiRenderer;
    readonly World world;
    readonly Portraits portraits;
    readonly BlurredBackdrop blurredBackdrop;
    readonly Action<Camera> drawWorld;
    readonly List<Camera> cameras = [], worldCameras = [];
    Viewport lastViewport;
    string lastScene = "";
    DynamicResolution resolution = new();

    public QuadBatch Quads { get; } = new();

    /// <summary>True at the normal frame rate: only then do frame times show how fast the machine is.</summary>
    public bool IsAtFullRate { get; set; } = true;

    /// <param name="height">Height of the viewport, in pixels.</param>
    /// <param name="isSoftwareRenderer">True for a software renderer, without a graphics card.</param>
    public StageRenderer(int height, bool isSoftwareRenderer)
    {
        glyphs = new(Quads);
        textures = new(Play.ContentFolder, height);
        var toon = new ToonRenderer();
        world = new(toon, Quads, textures) { OutlineDistance = isSoftwareRenderer ? 9 : 1000 };
        portraits = new(toon, Figure.Find);
        blurredBackdrop = new(Quads, textures);
        portraits.SetWindowHeight(height);
        world.SetWindowHeight(height);
        textures.FindRendered = portraits.Find;
        uiRenderer = new(Quads, glyphs, textures) { RegionOfTarget = world.RegionOf };
        drawWorld = world.Draw;
        Picture.Preload = image => portraits.Find(image);
        Device.TrimMemory = (Action)world.DropTargets + toon.DropMeshes + textures.DropPictures + portraits.TrimCache
            + SceneryMesh.TrimPool + Memory.Reclaim;
    }

    /// <summary>Recreates everything that depends on the window's height, such as portraits and glyphs.</summary>
    public void SetWindowHeight(int height)
    {
        textures.SetWindowHeight(height);
        portraits.SetWindowHeight(height);
        world.SetWindowHeight(height);
        glyphs.Reset();
        Memory.Reclaim(); // each size of the window while it was being resized has left glyphs and buffers behind
    }

    /// <summary>Draws the stage with all portraits. In normal frames some may still be missing.</summary>
    public void DrawWhole(Viewport viewport, RenderTexture2D? into)
    {
        Draw(viewport, into);
        if (!portraits.HasPending) return;
        while (portraits.HasPending) portraits.DrawPending();
        Draw(viewport, into);
    }

    /// <param name="into">The render texture of a hidden window; null to draw to the screen.</param>
    public void Draw(Viewport viewport, RenderTexture2D? into)
    {
        if (viewport != lastViewport || Stage.SceneName != lastScene)
        {
            lastViewport = viewport;
            lastScene = Stage.SceneName;
            resolution = new();
        }
        ListCameras();
        foreach (var camera in cameras)
            if (camera is { Interface: true, Target: null }) uiRenderer.PreloadPictures(camera);
        portraits.DrawPending();
        Quads.BeginFrame();
        textures.Bitmaps.BeginFrame();
        foreach (var camera in cameras) world.Prepare(camera, viewport.Height);
        foreach (var camera in cameras) if (camera.Target is { } target) DrawTarget(camera, target);
        bool isCovered = Cover.IsUp && Camera.Ui != null;
        blurredBackdrop.Prepare(isCovered, isCovered && Cover.IsWindowFilled, worldCameras, drawWorld);

        if (into is { } hidden) Raylib.BeginTextureMode(hidden); else Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        var view = viewport.Area;
        Rlgl.Viewport((int)view.X, (int)view.Y, (int)view.Width, (int)view.Height);
        bool isWorldDrawn = DrawScreen(view, isCovered);
        if (into is not null)
        {
            Raylib.EndTextureMode();
            Raylib.SwapScreenBuffer(); // drivers keep the commands of a frame in memory until it ends
            return;
        }
        if (isWorldDrawn && Camera.IsWide && IsAtFullRate) resolution.AddFrame(Raylib.GetFrameTime());
        Raylib.EndDrawing();
    }

    void ListCameras()
    {
        cameras.Clear();
        cameras.AddRange(Camera.All);
        cameras.RemoveAll(static c => !c.IsActiveAndEnabled);
        cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        worldCameras.Clear();
        foreach (var camera in cameras)
            if (camera is { Target: null, Interface: false } && (Camera.Ui is not { } ui || camera.Depth < ui.Depth))
                worldCameras.Add(camera);
    }

    void DrawTarget(Camera camera, RenderTarget target)
    {
        Raylib.BeginTextureMode(world.TextureOf(target));
        Raylib.ClearBackground(new Color(0, 0, 0, 0));
        world.Draw(camera);
        Raylib.EndTextureMode();
    }

    /// <summary>Draws all cameras without a render target. Returns false if it drew no 3D view.</summary>
    bool DrawScreen(Rectangle view, bool isCovered)
    {
        bool isWorldDrawn = false, hasInterface = false;
        foreach (var camera in cameras)
        {
            if (camera.Target is not null) continue;
            if (camera.Interface)
            {
                if (!hasInterface) blurredBackdrop.Draw(camera);
                hasInterface = true;
                if (!Camera.IsWide || !IsCoveredByLaterPage(camera)) uiRenderer.Draw(camera, view);
            }
            else if (!isCovered || Camera.IsWide && !blurredBackdrop.HidesWorld || !worldCameras.Contains(camera))
            {
                if (resolution.IsOn && camera.FillsView) world.DrawAtHalfResolution(camera);
                else if (isWorldDrawn) DrawOver(camera);
                else world.Draw(camera);
                isWorldDrawn = true;
            }
        }
        return isWorldDrawn;
    }

    /// <summary>
    /// True if a later camera shows a full-screen page. In a wide window, this camera's widgets would stick out beside
    /// it.
    /// </summary>
    bool IsCoveredByLaterPage(Camera camera)
    {
        for (int i = cameras.IndexOf(camera) + 1; i < cameras.Count; i++)
            if (cameras[i] is { Interface: true, Target: null } later && Cover.IsUpOn(later.Mask)) return true;
        return false;
    }

    /// <summary>Draws another camera's view on top, even where nearer objects have been drawn before.</summary>
    void DrawOver(Camera camera)
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        world.Draw(camera);
    }

    public void Dispose()
    {
        Picture.Preload = static _ => { };
        Device.TrimMemory = static () => { };
        portraits.Dispose();
        blurredBackdrop.Dispose();
        world.Dispose();
        textures.Dispose();
        glyphs.Dispose();
        Quads.Dispose();
    }
}
