using System.Globalization;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The window's position and size: a portrait window in the middle of the screen at first, later as the player left
/// it.
/// </summary>
sealed class WindowPlacement
{
    const string PrefsKey = "window";
    const int MaxHeight = 1600, MaxSoftwareHeight = 960;
    const int DecorationHeight = 80; // of the title bar and the desktop's taskbar
    const int NSWindowStyleMaskFullScreen = 1 << 14; // in the style mask of a Mac's window

    /// <summary>The area to which a full-screen or maximised window returns, and the last one found.</summary>
    Area normalArea, lastArea;
    double lastCheck;
    bool wasFullScreen;

    static bool IsFullScreen => OperatingSystem.IsMacOS()
        ? (Mac.Send(Mac.Window, "styleMask") & NSWindowStyleMaskFullScreen) != 0
        : XDesktop.IsFullScreen || Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    static Area[] Screens => [.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(Screen)];

    /// <summary>
    /// Switches full screen on or off. On a Mac the system has to do it, or the menu bar and the Dock would stay on
    /// top.
    /// </summary>
    public static void ToggleFullScreen()
    {
        if (OperatingSystem.IsMacOS()) Mac.Send(Mac.Window, "toggleFullScreen:");
        else if (!XDesktop.ToggleFullScreen()) Raylib.ToggleBorderlessWindowed();
    }

    /// <param name="isSoftwareRenderer">True for a software renderer, for which the window starts smaller.</param>
    public void Restore(bool isSoftwareRenderer)
    {
        if (Read() is var (saved, state))
        {
            normalArea = MoveTo(Fit(saved, Screens));
            if (state == "maximised") Raylib.MaximizeWindow();
            if (state == "full") ToggleFullScreen();
            return;
        }
        var screen = Screen(Raylib.GetCurrentMonitor());
        int maxHeight = Math.Min(screen.Height * 7 / 8, screen.Height - DecorationHeight);
        int height = Math.Max(320, Math.Min(isSoftwareRenderer ? MaxSoftwareHeight : MaxHeight, maxHeight));
        normalArea = Centre(height * 9 / 16, height);
    }

    /// <summary>
    /// Centres the window at this size, or smaller if the screen is. Windows would shrink a larger window while it
    /// opens, and the window library would not notice.
    /// </summary>
    public static Area Centre(int width, int height)
    {
        var screen = Screen(Raylib.GetCurrentMonitor());
        int left = screen.X + (screen.Width - width) / 2;
        // far enough below the edge for the title bar
        int top = screen.Y + Math.Max(DecorationHeight / 2, (screen.Height - height) / 2);
        return MoveTo(Fit(new(left, top, width, height), [screen]));
    }

    /// <summary>Fits an area into the screen that it is on, or into the first screen if that one is gone.</summary>
    internal static Area Fit(Area area, Area[] screens)
    {
        int middle = area.X + area.Width / 2;
        var screen = Array.Find(screens, one => middle >= one.X && middle < one.X + one.Width
            && area.Y >= one.Y && area.Y < one.Y + one.Height);
        if (screen == default)
        {
            screen = screens[0];
            area.Y = Math.Max(area.Y, screen.Y + DecorationHeight / 2); // the title bar must not be above the edge
        }
        int width = Math.Min(area.Width, screen.Width);
        int height = Math.Min(area.Height, screen.Height - DecorationHeight);
        return new(Math.Clamp(area.X, screen.X, screen.X + screen.Width - width),
            Math.Clamp(area.Y, screen.Y, screen.Y + screen.Height - height), width, height);
    }

    /// <summary>Returns the area, or a visible one if it is on no screen: a screen may have been unplugged.</summary>
    internal static Area EnsureVisible(Area area, Area[] screens) =>
        screens.Length == 0 || Array.Exists(screens, area.Overlaps) ? area : Fit(area, screens);

    static Area Screen(int monitor)
    {
        var corner = Raylib.GetMonitorPosition(monitor);
        return new((int)corner.X, (int)corner.Y, Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
    }

    static Area MoveTo(Area area)
    {
        Raylib.SetWindowSize(area.Width, area.Height);
        Raylib.SetWindowPosition(area.X, area.Y);
        return area;
    }

    /// <summary>
    /// Checks the window's position four times a second: there is no event when it is moved, and once it is maximised,
    /// its old position is lost. A position only counts when it was found twice in a row, because a desktop takes some
    /// time to change a window.
    /// </summary>
    public void Track()
    {
        if (Raylib.GetTime() - lastCheck < 0.25) return;
        lastCheck = Raylib.GetTime();
        bool isFullScreen = IsFullScreen;
        wasFullScreen |= isFullScreen;
        if (isFullScreen || Raylib.IsWindowMaximized() || Raylib.IsWindowMinimized()) return;
        var position = Raylib.GetWindowPosition();
        var area = new Area((int)position.X, (int)position.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        if (area == lastArea)
        {
            normalArea = wasFullScreen ? EnsureVisible(area, Screens) : area;
            if (normalArea != area) MoveTo(normalArea);
            wasFullScreen = false;
        }
        lastArea = area;
    }

    /// <summary>Keeps a full-screen window above all others, but only while it has the focus.</summary>
    public static void UpdateTopmost(bool isFocused)
    {
        if (!Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode)) return; // in other modes the desktop does it
        if (isFocused) Raylib.SetWindowState(ConfigFlags.TopmostWindow);
        else Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    public void Save()
    {
        string state = IsFullScreen ? "full" : Raylib.IsWindowMaximized() ? "maximised" : "plain";
        Prefs.Set(PrefsKey, string.Create(CultureInfo.InvariantCulture,
            $"{normalArea.X} {normalArea.Y} {normalArea.Width} {normalArea.Height} {state}"));
    }

    static (Area Area, string State)? Read()
    {
        var words = Prefs.GetText(PrefsKey).Split(' ');
        return words.Length == 5
            && int.TryParse(words[0], CultureInfo.InvariantCulture, out int x)
            && int.TryParse(words[1], CultureInfo.InvariantCulture, out int y)
            && int.TryParse(words[2], CultureInfo.InvariantCulture, out int width) && width >= 180
            && int.TryParse(words[3], CultureInfo.InvariantCulture, out int height) && height >= 320
            ? (new(x, y, width, height), words[4]) : null;
    }

    /// <summary>The area of a window or a screen, from the desktop's upper left corner.</summary>
    internal record struct Area(int X, int Y, int Width, int Height)
    {
        public readonly bool Overlaps(Area other) => X < other.X + other.Width && other.X < X + Width
            && Y < other.Y + other.Height && other.Y < Y + Height;
    }
}
