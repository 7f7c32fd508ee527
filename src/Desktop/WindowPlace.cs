using System.Globalization;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// Where the window stands and how large it is: at first upright in the middle of the screen, later as the player left
/// it.
/// </summary>
sealed class WindowPlace
{
    const string Kept = "window";
    const int Tallest = 1600, TallestInSoftware = 960, Frame = 80; // the title and the desktop's own bar
    const int MacFull = 1 << 14; // in a Mac's style of a window

    /// <summary>
    /// The place to which a full or maximised window goes back, and the one at which the last look found it.
    /// </summary>
    Area plain, met;
    double looked;
    bool wasFull;

    static bool IsFull => OperatingSystem.IsMacOS()
        ? (Mac.Ask(Mac.Window, "styleMask") & MacFull) != 0
        : XDesktop.IsFull || Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    static Area[] Screens => [.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(Screen)];

    /// <summary>A Mac fills the screen itself: under its menu bar and its Dock nothing else would.</summary>
    public static void ToggleFull()
    {
        if (OperatingSystem.IsMacOS()) Mac.Ask(Mac.Window, "toggleFullScreen:");
        else if (!XDesktop.ToggleFull()) Raylib.ToggleBorderlessWindowed();
    }

    /// <param name="slow">Every dot costs the processor.</param>
    public void Restore(bool slow)
    {
        if (Read() is var (left, way))
        {
            plain = Place(Fit(left, Screens));
            if (way == "maximised") Raylib.MaximizeWindow();
            if (way == "full") ToggleFull();
            return;
        }
        var screen = Screen(Raylib.GetCurrentMonitor());
        int tall = Math.Max(320, Math.Min(slow ? TallestInSoftware : Tallest, Math.Min(screen.Height * 7 / 8, screen.Height - Frame)));
        plain = Centre(tall * 9 / 16, tall);
    }

    /// <summary>
    /// Of this size in the middle of the screen, but no larger than that: Windows cuts a larger window down while it
    /// opens, when the drawing library does not hear of it yet.
    /// </summary>
    public static Area Centre(int width, int height)
    {
        var screen = Screen(Raylib.GetCurrentMonitor());
        int left = screen.X + (screen.Width - width) / 2;
        int top = screen.Y + (screen.Height - height) / 2;
        return Place(Fit(new(left, top, width, height), [screen]));
    }

    /// <summary>The same place if it can be seen; the screen may have shrunk, or be gone.</summary>
    internal static Area Fit(Area left, Area[] screens)
    {
        int middle = left.X + left.Width / 2;
        var screen = Array.Find(screens, one => middle >= one.X && middle < one.X + one.Width
            && left.Y >= one.Y && left.Y < one.Y + one.Height);
        if (screen == default)
        {
            screen = screens[0];
            left.Y = Math.Max(left.Y, screen.Y + Frame / 2); // the window's title must not lie above the edge
        }
        int width = Math.Min(left.Width, screen.Width);
        int height = Math.Min(left.Height, screen.Height - Frame);
        return new(Math.Clamp(left.X, screen.X, screen.X + screen.Width - width),
            Math.Clamp(left.Y, screen.Y, screen.Y + screen.Height - height), width, height);
    }

    /// <summary>
    /// The same place unless no screen shows any of it: the one on which the window stood may have been unplugged.
    /// </summary>
    internal static Area Find(Area back, Area[] screens) =>
        screens.Length == 0 || Array.Exists(screens, back.Meets) ? back : Fit(back, screens);

    static Area Screen(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        return new((int)corner.X, (int)corner.Y, Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
    }

    static Area Place(Area area)
    {
        Raylib.SetWindowSize(area.Width, area.Height);
        Raylib.SetWindowPosition(area.X, area.Y);
        return area;
    }

    /// <summary>
    /// Looks now and then: nobody tells when a window is moved, and once it is maximised it is too late.
    /// What one look meets may be on its way, for a desktop takes its time to change a window.
    /// </summary>
    public void Follow()
    {
        if (Raylib.GetTime() - looked < 0.25) return;
        looked = Raylib.GetTime();
        bool isFull = IsFull;
        wasFull |= isFull;
        if (isFull || Raylib.IsWindowMaximized() || Raylib.IsWindowMinimized()) return;
        var at = Raylib.GetWindowPosition();
        var now = new Area((int)at.X, (int)at.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        if (now == met)
        {
            plain = wasFull ? Find(now, Screens) : now;
            if (plain != now) Place(plain);
            wasFull = false;
        }
        met = now;
    }

    /// <summary>A full window lies above all others, but only as long as the player looks at it.</summary>
    public static void Focus(bool isFocused)
    {
        if (!Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode)) return; // other desktops see to it themselves
        if (isFocused) Raylib.SetWindowState(ConfigFlags.TopmostWindow); else Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    public void Keep()
    {
        string way = IsFull ? "full" : Raylib.IsWindowMaximized() ? "maximised" : "plain";
        Prefs.Set(Kept, string.Create(CultureInfo.InvariantCulture, $"{plain.X} {plain.Y} {plain.Width} {plain.Height} {way}"));
    }

    static (Area Plain, string Way)? Read()
    {
        var words = Prefs.GetText(Kept).Split(' ');
        var numbers = words
            .Take(4)
            .Select(static word => int.TryParse(word, CultureInfo.InvariantCulture, out int number) ? number : -1 << 20)
            .ToArray();
        return words.Length == 5 && numbers.All(static number => number > -1 << 20) && numbers[2] >= 180 && numbers[3] >= 320
            ? (new(numbers[0], numbers[1], numbers[2], numbers[3]), words[4]) : null;
    }

    /// <summary>Of a window or a screen, from the desktop's upper left corner.</summary>
    internal record struct Area(int X, int Y, int Width, int Height)
    {
        public readonly bool Meets(Area other) => X < other.X + other.Width && other.X < X + Width
            && Y < other.Y + other.Height && other.Y < Y + Height;
    }
}
