using System.Numerics;
using System.Runtime.InteropServices;
using Desktop.Toon;
using Desktop.Ui;
using Engine;
using Engine.Models;
using Raylib_cs;
using Key = Engine.Key;

namespace Desktop;

/// <summary>
/// The native window: reports pointer and keys to the stage, runs its frames and draws them.
/// The picture keeps 9:16 in whatever size the window has.
/// </summary>
sealed class GameWindow : IDisposable
{
    static readonly (KeyboardKey From, Key To)[] keys =
    [
        (KeyboardKey.Escape, Key.Back), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.W, Key.W), (KeyboardKey.A, Key.A),
        (KeyboardKey.S, Key.S), (KeyboardKey.D, Key.D), (KeyboardKey.One, Key.One),
    ];

    readonly Quads quads;
    readonly Glyphs glyphs;
    readonly Pictures pictures;
    readonly UiRenderer interfaces;
    readonly World world;
    readonly Portraits portraits;
    readonly Action draw;
    readonly Speaker? speaker;
    readonly List<Camera> cameras = [];
    RenderTexture2D? picture;
    double shapedAt;
    int tall;
    bool focused = true;

    public bool SoftwareRenderer { get; }
    public Quads Quads => quads;

    /// <param name="visible">False draws into a hidden window's picture of exactly this size.</param>
    public GameWindow(string contentFolder, int width, int height, bool visible = true, bool sound = true)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        // a graphics card smooths edges for nothing, a software renderer would crawl
        var smooth = !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") ? ConfigFlags.Msaa4xHint : 0;
        Raylib.SetConfigFlags(visible ? ConfigFlags.ResizableWindow | smooth : ConfigFlags.HiddenWindow);
        Display.Check();
        Raylib.InitWindow(width, height, "Roraz");
        if (!Raylib.IsWindowReady()) throw new NoWindowException("the display has no OpenGL 3.3 (package libgl1-mesa-dri brings a software one)");
        SoftwareRenderer = RendererName() is { } name && (name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader"));
        Raylib.SetExitKey(KeyboardKey.Null);
        if (visible)
        {
            Raylib.SetTargetFPS(60);
            Raylib.SetWindowMinSize(180, 320);
            Shape(height);
            ShortClicks.Listen();
        }
        else picture = Raylib.LoadRenderTexture(width, height);

        quads = new();
        glyphs = new(quads);
        pictures = new(contentFolder, height);
        var toon = new ToonRenderer();
        world = new(toon, quads, pictures) { OutlineReach = SoftwareRenderer ? 9 : 1000 };
        portraits = new(toon, Figure.Find);
        portraits.Suit(height);
        world.Suit(height);
        pictures.Own = portraits.Find;
        Device.Reclaim = (Action)world.DropTargets + toon.DropMeshes + pictures.DropPictures + portraits.DropSurplus
            + SceneryMesh.DropSpares + Memory.Reclaim;
        if (Device.Audience == Audience.None) Device.Audience = visible ? Audience.Player : Audience.Gallery;
        Picture.Expect = image => portraits.Find(image);
        interfaces = new(quads, glyphs, pictures) { TargetOf = world.RegionOf };
        if (sound) speaker = new(Path.Combine(contentFolder, "sounds"));
        draw = Draw;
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
            var passed = DateTime.UtcNow - last; // by the wall's clock, the only one that runs while the machine sleeps
            last += passed;
            if (passed > longestFrame) Clock.Skip(passed - longestFrame);
            Frame(Math.Min(Raylib.GetFrameTime(), (float)longestFrame.TotalSeconds));
        }
    }

    /// <summary>One frame with input, logic, picture and sound.</summary>
    public void Frame(float seconds)
    {
        Listen();
        Stage.Step(seconds, draw);
        speaker?.Update();
        Memory.CountFrame();
    }

    void Listen()
    {
        if (picture is not null) return;
        var view = View;
        var mouse = Raylib.GetMousePosition();
        float unit = 1920 / view.Height;
        var at = new Vector2((mouse.X - view.X - view.Width / 2) * unit, (Raylib.GetRenderHeight() - mouse.Y - view.Y - view.Height / 2) * unit);
        Pointer.Report(at, ShortClicks.Take() | Raylib.IsMouseButtonDown(MouseButton.Left), Raylib.GetMouseWheelMove());
        for (int typed; (typed = Raylib.GetCharPressed()) != 0;) if (typed < 0x10000) Keys.Type((char)typed);
        if (Raylib.IsKeyPressedRepeat(KeyboardKey.Backspace)) Keys.Type('\b');
        // a key may be up again before the frame comes that hears of it
        for (int pressed; (pressed = Raylib.GetKeyPressed()) != 0;)
        {
            if (pressed == (int)KeyboardKey.Backspace) Keys.Type('\b');
            if (pressed == (int)KeyboardKey.Enter) Keys.Type('\n');
            foreach (var (from, to) in keys) if (pressed == (int)from) Keys.Report(to, true);
        }
        foreach (var (from, to) in keys) Keys.Report(to, Raylib.IsKeyDown(from));
        if (Raylib.IsWindowFocused() != focused) Stage.Focus(focused = !focused);
        KeepShape();
    }

    /// <summary>Gives the window itself the picture's shape once the player has let go of its border.</summary>
    void KeepShape()
    {
        if (Raylib.IsWindowResized()) shapedAt = Raylib.GetTime() + 0.4;
        if (shapedAt == 0 || Raylib.GetTime() < shapedAt) return;
        shapedAt = 0;
        SuitSize();
        if (Raylib.IsWindowFullscreen() || Raylib.IsWindowMaximized()) return;
        // the side that was moved decides
        int width = Raylib.GetScreenWidth(), height = Raylib.GetScreenHeight();
        Shape(Math.Abs(width - tall * 9 / 16) * 16 / 9 > Math.Abs(height - tall) ? width * 16 / 9 : height);
    }

    /// <summary>For a hidden window, which has no border to drag.</summary>
    public void Resize(int width, int height)
    {
        Raylib.UnloadRenderTexture(picture!.Value);
        picture = Raylib.LoadRenderTexture(width, height);
        SuitSize();
    }

    void SuitSize()
    {
        pictures.Suit((int)View.Height);
        portraits.Suit((int)View.Height);
        world.Suit((int)View.Height);
        glyphs.Forget();
        Memory.Reclaim(); // every size on the way has left its letters and buffers behind
    }

    /// <summary>As tall as wished, or as the screen allows: below it the menus would be hidden.</summary>
    void Shape(int height)
    {
        const int frame = 80; // the title and the desktop's own bar
        int monitor = Raylib.GetCurrentMonitor(), screen = Raylib.GetMonitorHeight(monitor);
        tall = Math.Max(320, Math.Min(height, screen - frame));
        Raylib.SetWindowSize(tall * 9 / 16, tall);
        var (place, corner) = (Raylib.GetWindowPosition(), Raylib.GetMonitorPosition(monitor));
        if (place.Y + tall > corner.Y + screen) Raylib.SetWindowPosition((int)place.X, (int)corner.Y + frame / 2);
    }

    /// <summary>The largest 9:16 picture inside the window, in pixels from its lower left corner.</summary>
    Rectangle View
    {
        get
        {
            float width = picture?.Texture.Width ?? Raylib.GetRenderWidth(), height = picture?.Texture.Height ?? Raylib.GetRenderHeight();
            float shown = MathF.Min(width, height * 9 / 16);
            float tall = MathF.Round(shown * 16 / 9);
            return new(MathF.Floor((width - shown) / 2), MathF.Floor((height - tall) / 2), shown, tall);
        }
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
        foreach (var camera in cameras) world.Prepare(camera, (int)View.Height);
        foreach (var camera in cameras)
            if (camera.Target is { } target)
            {
                Raylib.BeginTextureMode(world.TextureOf(target));
                Raylib.ClearBackground(new Color(0, 0, 0, 0));
                world.Draw(camera);
                Raylib.EndTextureMode();
            }

        if (picture is { } hidden) Raylib.BeginTextureMode(hidden); else Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.Black);
        var view = View;
        Rlgl.Viewport((int)view.X, (int)view.Y, (int)view.Width, (int)view.Height);
        bool deep = false;
        foreach (var camera in cameras)
        {
            if (camera.Target is not null) continue;
            if (camera.Interface) { interfaces.Draw(camera, view); continue; }
            if (Cover.IsUp && Camera.Ui is { } pages && camera.Depth < pages.Depth) continue;
            if (deep) ClearDepth();
            world.Draw(camera);
            deep = true;
        }
        if (picture is null) Raylib.EndDrawing();
        else
        {
            Raylib.EndTextureMode();
            Raylib.SwapScreenBuffer(); // a driver keeps what it is told until its frame ends
        }
    }

    /// <summary>What a further camera sees lies over the picture, however near that is.</summary>
    static void ClearDepth()
    {
        Rlgl.ColorMask(false, false, false, false);
        Rlgl.ClearScreenBuffers();
        Rlgl.ColorMask(true, true, true, true);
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
        speaker?.Dispose();
        (Picture.Expect, Device.Reclaim, Device.Audience) = (static _ => { }, static () => { }, Audience.None);
        portraits.Dispose();
        world.Dispose();
        pictures.Dispose();
        glyphs.Dispose();
        quads.Dispose();
        if (picture is { } hidden) Raylib.UnloadRenderTexture(hidden);
        Raylib.CloseWindow();
    }
}

sealed class NoWindowException(string message) : Exception(message);
