using System.Numerics;
using System.Runtime.InteropServices;
using Desktop.Ui;
using Engine;
using Game;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The native window: runs the stage's frames with input, graphics and sound. The interface is a 9:16 column; in a
/// wider window, the 3D world fills the space beside it.
/// </summary>
sealed class GameWindow : IDisposable
{
    /// <summary>Frames per second: normally, and while the window has no focus or the game is idle.</summary>
    const int FrameRate = 60, IdleFrameRate = 20;

    /// <summary>Seconds after the last pointer input during which an idle game keeps the full frame rate.</summary>
    const double IdleDelay = 1;

    /// <summary>Seconds between two checks of a minimised window.</summary>
    const float MinimisedInterval = 0.05f;

    readonly StageRenderer renderer;
    readonly Action draw;
    readonly Speaker? speaker;
    readonly WindowPlacement? placement;
    readonly Input input = new();
    RenderTexture2D? renderTexture;
    Viewport viewport;
    double resizeTime, lastInputTime;
    Vector2 lastPointer;
    int frameRate;

    public QuadBatch Quads => renderer.Quads;

    /// <summary>True if the window has the focus. Benchmarks replace it.</summary>
    public Func<bool> HasFocus { get; set; } = static () => Raylib.IsWindowFocused();

    /// <param name="visible">False for a hidden, silent window with a render texture of exactly this size.</param>
    /// <param name="keepsPlacement">True to restore the size and position that the player left, and save them.</param>
    public GameWindow(int width, int height, bool visible = true, bool keepsPlacement = false)
    {
        // anti-aliasing is almost free on a graphics card, but very slow in a software renderer
        var antiAliasing = !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") ? ConfigFlags.Msaa4xHint : 0;
        // macOS measures windows in points, and only uses the full pixel resolution on request
        var highDpi = OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0;
        // without AlwaysRunWindow a minimised window would block until it is restored, and miss a request to quit
        Display.Open(width, height, visible
            ? ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | antiAliasing | highDpi
            : ConfigFlags.HiddenWindow);
        bool isSlow = RendererName() is { } name
            && (name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader"));
        Raylib.SetExitKey(KeyboardKey.Null);
        if (visible)
        {
            Raylib.SetWindowMinSize(180, 320);
            if (keepsPlacement) (placement = new()).Restore(isSlow); else WindowPlacement.Centre(width, height);
            ClickCapture.Start();
            WindowIcon.Show();
        }
        else renderTexture = Raylib.LoadRenderTexture(width, height);
        UpdateViewport();
        resizeTime = 0; // the renderer is created for this size

        renderer = new(viewport.Height, isSlow);
        draw = () => renderer.Draw(viewport, renderTexture);
        if (Device.RenderMode == RenderMode.None)
            Device.RenderMode = visible ? RenderMode.Interactive : RenderMode.Capture;
        if (visible) speaker = new(Path.Combine(Play.ContentFolder, "sounds"));
    }

    [DllImport("libGL.so.1")] static extern nint glGetString(uint name);

    static string? RendererName()
    {
        const uint GL_RENDERER = 0x1F01;
        try { return Marshal.PtrToStringUTF8(glGetString(GL_RENDERER)); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { return null; }
    }

    /// <summary>Runs frames until the player closes the window or the game quits.</summary>
    public void Run()
    {
        var longestFrame = TimeSpan.FromSeconds(0.1);
        for (var lastFrame = DateTime.UtcNow; !Raylib.WindowShouldClose() && !Stage.Quitting;)
        {
            if (Raylib.IsWindowMinimized()) // the game is paused until the window is restored
            {
                input.Poll(viewport);
                speaker?.Fade(0, MinimisedInterval);
                Thread.Sleep(TimeSpan.FromSeconds(MinimisedInterval));
                Raylib.PollInputEvents();
                continue;
            }
            // wall-clock time: other clocks stop while the computer is asleep
            var elapsed = DateTime.UtcNow - lastFrame;
            lastFrame += elapsed;
            if (elapsed > longestFrame) Clock.Skip(elapsed - longestFrame);
            Frame(Math.Min(Raylib.GetFrameTime(), (float)longestFrame.TotalSeconds));
        }
    }

    /// <summary>Runs one frame: input (not in a hidden window), game logic, graphics and sound.</summary>
    public void Frame(float seconds)
    {
        UpdateViewport();
        if (renderTexture is null)
        {
            input.Poll(viewport);
            HandleResize();
            UpdateFrameRate();
        }
        Stage.Step(seconds, draw);
        speaker?.Fade(1, seconds);
        speaker?.Update();
        Memory.CountFrame();
    }

    void UpdateFrameRate()
    {
        var position = Raylib.GetMousePosition();
        if (position != lastPointer || Pointer.IsDown) lastInputTime = Raylib.GetTime();
        lastPointer = position;
        bool isIdle = !HasFocus() || Stage.IsIdle && Raylib.GetTime() > lastInputTime + IdleDelay;
        int target = isIdle ? IdleFrameRate : FrameRate;
        if (target == frameRate) return;
        frameRate = target;
        renderer.IsAtFullRate = !isIdle;
        Raylib.SetTargetFPS(target);
    }

    void UpdateViewport()
    {
        var current = renderTexture is { Texture: var hidden }
            ? new Viewport(hidden.Width, hidden.Height)
            : new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        // a tiling window manager may answer the first size request with an empty size, and never correct it
        if (current.IsEmpty) Raylib.SetWindowSize(viewport.Width, viewport.WindowHeight);
        if (current != viewport && !current.IsEmpty)
        {
            viewport = current;
            resizeTime = Raylib.GetTime();
        }
        Camera.SetWindowAspect(viewport.Aspect);
    }

    /// <summary>Tracks the window's placement, and adapts to a new size once it has not changed for 0.4 s.</summary>
    void HandleResize()
    {
        placement?.Track();
        if (resizeTime == 0 || Raylib.GetTime() < resizeTime + 0.4) return;
        resizeTime = 0;
        renderer.SetWindowHeight(viewport.Height);
    }

    /// <summary>Resizes a hidden window, which has no border to drag.</summary>
    public void Resize(int width, int height)
    {
        Raylib.UnloadRenderTexture(renderTexture!.Value);
        renderTexture = Raylib.LoadRenderTexture(width, height);
        UpdateViewport();
        renderer.SetWindowHeight(viewport.Height);
    }

    /// <summary>Draws the current stage with all portraits. In normal frames some may still be missing.</summary>
    public void DrawWhole() => renderer.DrawWhole(viewport, renderTexture);

    /// <summary>Returns an image of the last frame. The caller must unload it.</summary>
    public Image TakePicture()
    {
        var image = renderTexture is { } hidden
            ? Raylib.LoadImageFromTexture(hidden.Texture)
            : Raylib.LoadImageFromScreen();
        if (renderTexture is not null) Raylib.ImageFlipVertical(ref image);
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        return image;
    }

    public void SavePicture(string path) => Save(TakePicture(), path);

    /// <summary>Saves an image to a file and unloads it.</summary>
    public static void Save(Image image, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    public void Dispose()
    {
        placement?.Save();
        speaker?.Dispose();
        Device.RenderMode = RenderMode.None;
        renderer.Dispose();
        if (renderTexture is { } hidden) Raylib.UnloadRenderTexture(hidden);
        Raylib.CloseWindow();
    }
}
