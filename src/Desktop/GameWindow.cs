using System.Runtime.InteropServices;
using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The native window: runs the frames of the stage and draws them.
/// The interface is a column of 9:16, and the world fills the window beside it.
/// </summary>
sealed class GameWindow : IDisposable
{
    readonly Quads quads;
    readonly Glyphs glyphs;
    readonly Pictures pictures;
    readonly UiRenderer interfaces;
    readonly World world;
    readonly Portraits portraits;
    readonly Unfocused unfocused;
    readonly Action draw;
    readonly Action<Camera> drawWorld;
    readonly Speaker? speaker;
    readonly WindowPlace? place;
    readonly Input input = new();
    readonly List<Camera> cameras = [], worlds = [];
    RenderTexture2D? picture;
    Pane pane;
    HalfLines lines = new();
    double shapedAt;

    public bool SoftwareRenderer { get; }
    public Quads Quads => quads;

    /// <param name="visible">False draws into a hidden window's picture of exactly this size.</param>
    /// <param name="isKept">Its size and place are those that the player left, and will be again.</param>
    public GameWindow(string contentFolder, int width, int height, bool visible = true, bool sound = true, bool isKept = false)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        // a graphics card smooths edges for nothing, a software renderer would crawl
        var smooth = !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") ? ConfigFlags.Msaa4xHint : 0;
        // a Mac counts in points, and shows all its pixels only to whoever asks for them
        var dense = OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0;
        // a minimised window would else wait for its return, deaf to the end of the session
        Raylib.SetConfigFlags(visible ? ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | smooth | dense : ConfigFlags.HiddenWindow);
        Display.Check();
        Raylib.InitWindow(width, height, "Roraz");
        if (!Raylib.IsWindowReady()) throw new NoWindowException("the display has no OpenGL 3.3 (package libgl1-mesa-dri brings a software one)");
        SoftwareRenderer = RendererName() is { } name && (name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader"));
        Raylib.SetExitKey(KeyboardKey.Null);
        if (visible)
        {
            Raylib.SetTargetFPS(60);
            Raylib.SetWindowMinSize(180, 320);
            if (isKept) (place = new()).Restore(slow: SoftwareRenderer);
            ShortClicks.Listen();
        }
        else picture = Raylib.LoadRenderTexture(width, height);
        Measure();
        shapedAt = 0;

        quads = new();
        glyphs = new(quads);
        pictures = new(contentFolder, pane.Height);
        var toon = new ToonRenderer();
        world = new(toon, quads, pictures) { OutlineReach = SoftwareRenderer ? 9 : 1000 };
        portraits = new(toon, Figure.Find);
        unfocused = new(quads, pictures);
        portraits.Suit(pane.Height);
        world.Suit(pane.Height);
        pictures.Own = portraits.Find;
        Device.Reclaim = (Action)world.DropTargets + toon.DropMeshes + pictures.DropPictures + portraits.DropSurplus
            + SceneryMesh.DropSpares + Memory.Reclaim;
        if (Device.Audience == Audience.None) Device.Audience = visible ? Audience.Player : Audience.Gallery;
        Picture.Expect = image => portraits.Find(image);
        interfaces = new(quads, glyphs, pictures) { TargetOf = world.RegionOf };
        if (sound) speaker = new(Path.Combine(contentFolder, "sounds"));
        (draw, drawWorld) = (Draw, world.Draw);
    }

    [DllImport("libGL.so.1")] static extern nint glGetString(uint what);

    static string? RendererName()
    {
        try { return Marshal.PtrToStringUTF8(glGetString(0x1F01)); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { return null; }
    }

    /// <summary>Frames until the player closes the window or the game ends.</summary>
    public void Run()
    {
        var longestFrame = TimeSpan.FromSeconds(0.1);
        for (var last = DateTime.UtcNow; !Raylib.WindowShouldClose() && !Stage.Quitting;)
        {
            if (Raylib.IsWindowMinimized()) // the game stands still until it is back
            {
                input.FollowFocus();
                Thread.Sleep(50);
                Raylib.PollInputEvents();
                continue;
            }
            var passed = DateTime.UtcNow - last; // by the wall's clock, the only one that runs while the machine sleeps
            last += passed;
            if (passed > longestFrame) Clock.Skip(passed - longestFrame);
            Frame(Math.Min(Raylib.GetFrameTime(), (float)longestFrame.TotalSeconds));
        }
    }

    /// <summary>One frame with input, logic, picture and sound.</summary>
    public void Frame(float seconds)
    {
        Measure();
        if (picture is null)
        {
            input.Listen(pane);
            FollowSize();
        }
        Stage.Step(seconds, draw);
        speaker?.Update();
        Memory.CountFrame();
    }

    void Measure()
    {
        var now = picture is { Texture: var hidden } ? new Pane(hidden.Width, hidden.Height) : new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        if (now != pane && !now.IsEmpty) (pane, lines, shapedAt) = (now, new(), Raylib.GetTime());
        Camera.Shape(pane.Aspect);
    }

    /// <summary>Letters and portraits are made anew for a size once the player has let go of the border.</summary>
    void FollowSize()
    {
        place?.Follow();
        if (shapedAt == 0 || Raylib.GetTime() < shapedAt + 0.4) return;
        shapedAt = 0;
        SuitSize();
    }

    /// <summary>For a hidden window, which has no border to drag.</summary>
    public void Resize(int width, int height)
    {
        Raylib.UnloadRenderTexture(picture!.Value);
        picture = Raylib.LoadRenderTexture(width, height);
        Measure();
        SuitSize();
    }

    void SuitSize()
    {
        pictures.Suit(pane.Height);
        portraits.Suit(pane.Height);
        world.Suit(pane.Height);
        glyphs.Forget();
        Memory.Reclaim(); // every size on the way has left its letters and buffers behind
    }

    /// <summary>The stage as it stands, with all portraits, which otherwise come a few a frame.</summary>
    public void DrawWhole()
    {
        Draw();
        if (!portraits.IsBehind) return;
        while (portraits.IsBehind) portraits.DrawWaiting();
        Draw();
    }

    void Draw()
    {
        portraits.DrawWaiting();
        cameras.Clear();
        cameras.AddRange(Camera.All);
        cameras.RemoveAll(static c => !c.IsActiveAndEnabled);
        cameras.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        quads.BeginFrame();
        pictures.Painted.BeginFrame();
        foreach (var camera in cameras) world.Prepare(camera, pane.Height);
        foreach (var camera in cameras)
            if (camera.Target is { } target)
            {
                Raylib.BeginTextureMode(world.TextureOf(target));
                Raylib.ClearBackground(new Color(0, 0, 0, 0));
                world.Draw(camera);
                Raylib.EndTextureMode();
            }

        bool isCovered = Cover.IsUp && Camera.Ui != null;
        worlds.Clear();
        foreach (var camera in cameras)
            if (camera is { Target: null, Interface: false } && (Camera.Ui is not { } ui || camera.Depth < ui.Depth)) worlds.Add(camera);
        unfocused.Prepare(isCovered, worlds, drawWorld);

        if (picture is { } hidden) Raylib.BeginTextureMode(hidden); else Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        var view = pane.Area;
        Rlgl.Viewport((int)view.X, (int)view.Y, (int)view.Width, (int)view.Height);
        bool hasWorld = false, isOver = false;
        foreach (var camera in cameras)
        {
            if (camera.Target is not null) continue;
            if (camera.Interface)
            {
                if (!isOver) unfocused.Draw(camera);
                isOver = true;
                if (!Camera.IsWide || !IsCoveredBeside(camera)) interfaces.Draw(camera, view);
                continue;
            }
            if (isCovered && (!Camera.IsWide || unfocused.HidesAll) && worlds.Contains(camera)) continue;
            if (lines.IsOn && camera.FillsView) world.DrawHalved(camera);
            else if (hasWorld) DrawOver(camera);
            else world.Draw(camera);
            hasWorld = true;
        }
        if (hasWorld && picture is null && Camera.IsWide) lines.Count(Raylib.GetFrameTime());
        if (picture is null) Raylib.EndDrawing();
        else
        {
            Raylib.EndTextureMode();
            Raylib.SwapScreenBuffer(); // a driver keeps what it is told until its frame ends
        }
    }

    /// <summary>A page of a later camera hides what this one would still show beside the column.</summary>
    bool IsCoveredBeside(Camera camera)
    {
        for (int i = cameras.IndexOf(camera) + 1; i < cameras.Count; i++)
            if (cameras[i] is { Interface: true, Target: null } later && Cover.IsUpOn(later.Mask)) return true;
        return false;
    }

    /// <summary>What a further camera sees lies over the picture, however near that is.</summary>
    void DrawOver(Camera camera)
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
        world.Draw(camera);
    }

    /// <summary>What was drawn last; the caller unloads it.</summary>
    public Image TakePicture()
    {
        var image = picture is { } hidden ? Raylib.LoadImageFromTexture(hidden.Texture) : Raylib.LoadImageFromScreen();
        if (picture is not null) Raylib.ImageFlipVertical(ref image);
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        return image;
    }

    public void SavePicture(string path) => Save(TakePicture(), path);

    /// <summary>Writes a picture and unloads it.</summary>
    public static void Save(Image image, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    public void Dispose()
    {
        place?.Keep();
        speaker?.Dispose();
        (Picture.Expect, Device.Reclaim, Device.Audience) = (static _ => { }, static () => { }, Audience.None);
        portraits.Dispose();
        unfocused.Dispose();
        world.Dispose();
        pictures.Dispose();
        glyphs.Dispose();
        quads.Dispose();
        if (picture is { } hidden) Raylib.UnloadRenderTexture(hidden);
        Raylib.CloseWindow();
    }
}

sealed class NoWindowException(string message) : Exception(message);
