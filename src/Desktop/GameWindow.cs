using System.Numerics;
using System.Runtime.InteropServices;
using Desktop.Ui;
using Engine;
using Game;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The native window: runs the frames of the stage, with input, picture and sound.
/// The interface is a column of 9:16, and the world fills the window beside it.
/// </summary>
sealed class GameWindow : IDisposable
{
    /// <summary>Frames a second, and as many as do while nobody looks or all stands still.</summary>
    const int Lively = 60, Resting = 20;

    /// <summary>Seconds after the last touch in which a pause is drawn like the game.</summary>
    const double Attentive = 1;

    /// <summary>Seconds between two looks at a minimised window.</summary>
    const float Nap = 0.05f;

    readonly StageRenderer renderer;
    readonly Action draw;
    readonly Speaker? speaker;
    readonly WindowPlace? place;
    readonly Input input = new();
    RenderTexture2D? picture;
    Pane pane;
    double shapedAt, touchedAt;
    Vector2 pointer;
    int frameRate;

    public Quads Quads => renderer.Quads;

    /// <summary>The player works in this window, not in another.</summary>
    public Func<bool> HasFocus { get; set; } = static () => Raylib.IsWindowFocused();

    /// <param name="visible">False draws, without a sound, into a hidden window's picture of exactly this size.</param>
    /// <param name="isKept">Its size and place are those that the player left, and will be again.</param>
    public GameWindow(int width, int height, bool visible = true, bool isKept = false)
    {
        // a graphics card smooths edges for nothing, a software renderer would crawl
        var smooth = !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri") ? ConfigFlags.Msaa4xHint : 0;
        // a Mac counts in points, and shows all its pixels only to whoever asks for them
        var dense = OperatingSystem.IsMacOS() ? ConfigFlags.HighDpiWindow : 0;
        // a minimised window would else wait for its return, deaf to the end of the session
        Display.Open(width, height, visible
            ? ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow | smooth | dense
            : ConfigFlags.HiddenWindow);
        bool isSlow = RendererName() is { } name
            && (name.Contains("llvmpipe") || name.Contains("softpipe") || name.Contains("SwiftShader"));
        Raylib.SetExitKey(KeyboardKey.Null);
        if (visible)
        {
            Raylib.SetWindowMinSize(180, 320);
            if (isKept) (place = new()).Restore(isSlow); else WindowPlace.Centre(width, height);
            ShortClicks.Listen();
            WindowIcon.Show();
        }
        else picture = Raylib.LoadRenderTexture(width, height);
        Measure();
        shapedAt = 0;

        renderer = new(pane.Height, isSlow);
        draw = () => renderer.Draw(pane, picture);
        if (Device.Audience == Audience.None) Device.Audience = visible ? Audience.Player : Audience.Gallery;
        if (visible) speaker = new(Path.Combine(Play.ContentFolder, "sounds"));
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
                input.Listen(pane);
                speaker?.Fade(0, Nap);
                Thread.Sleep(TimeSpan.FromSeconds(Nap));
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
            SpareTheBattery();
        }
        Stage.Step(seconds, draw);
        speaker?.Fade(1, seconds);
        speaker?.Update();
        Memory.CountFrame();
    }

    void SpareTheBattery()
    {
        var place = Raylib.GetMousePosition();
        if (place != pointer || Pointer.IsDown) touchedAt = Raylib.GetTime();
        pointer = place;
        bool rests = !HasFocus() || Stage.IsResting && Raylib.GetTime() > touchedAt + Attentive;
        int wanted = rests ? Resting : Lively;
        if (wanted == frameRate) return;
        frameRate = wanted;
        renderer.IsHurried = !rests;
        Raylib.SetTargetFPS(wanted);
    }

    void Measure()
    {
        var now = picture is { Texture: var hidden }
            ? new Pane(hidden.Width, hidden.Height)
            : new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        // a tiling desktop may answer the first wish for a size with none at all, and then say no more
        if (now.IsEmpty) Raylib.SetWindowSize(pane.Width, pane.WindowHeight);
        if (now != pane && !now.IsEmpty)
        {
            pane = now;
            shapedAt = Raylib.GetTime();
        }
        Camera.Shape(pane.Aspect);
    }

    /// <summary>Letters and portraits are made anew for a size once the player has let go of the border.</summary>
    void FollowSize()
    {
        place?.Follow();
        if (shapedAt == 0 || Raylib.GetTime() < shapedAt + 0.4) return;
        shapedAt = 0;
        renderer.Suit(pane.Height);
    }

    /// <summary>For a hidden window, which has no border to drag.</summary>
    public void Resize(int width, int height)
    {
        Raylib.UnloadRenderTexture(picture!.Value);
        picture = Raylib.LoadRenderTexture(width, height);
        Measure();
        renderer.Suit(pane.Height);
    }

    /// <summary>The stage as it stands, with all portraits, which otherwise come a few a frame.</summary>
    public void DrawWhole() => renderer.DrawWhole(pane, picture);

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
        Device.Audience = Audience.None;
        renderer.Dispose();
        if (picture is { } hidden) Raylib.UnloadRenderTexture(hidden);
        Raylib.CloseWindow();
    }
}
