using System.Globalization;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Where the window stands and how large it is: at first upright in the middle of the screen, later as the player left it.</summary>
sealed class WindowPlace
{
    const string Kept = "window";
    const int Tallest = 1600, TallestInSoftware = 960, Frame = 80; // the title and the desktop's own bar

    (int X, int Y, int Width, int Height) plain;

    static bool IsFull => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <param name="slow">Every dot costs the processor.</param>
    public void Restore(bool slow)
    {
        var (screen, corner) = Screen();
        if (Read() is var (left, way))
        {
            // the screen may have shrunk, or be gone
            int width = Math.Min(left.Width, screen.Width), height = Math.Min(left.Height, screen.Height - Frame);
            Place(Math.Clamp(left.X, corner.X, corner.X + screen.Width - width), Math.Clamp(left.Y, corner.Y, corner.Y + screen.Height - height), width, height);
            if (way == "maximised") Raylib.MaximizeWindow();
            if (way == "full") Raylib.ToggleBorderlessWindowed();
            return;
        }
        int tall = Math.Max(320, Math.Min(slow ? TallestInSoftware : Tallest, Math.Min(screen.Height * 7 / 8, screen.Height - Frame))), wide = tall * 9 / 16;
        Place(corner.X + (screen.Width - wide) / 2, corner.Y + (screen.Height - tall) / 2, wide, tall);
    }

    static ((int Width, int Height) Size, (int X, int Y) Corner) Screen()
    {
        int monitor = Raylib.GetCurrentMonitor();
        var corner = Raylib.GetMonitorPosition(monitor);
        return ((Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)), ((int)corner.X, (int)corner.Y));
    }

    void Place(int x, int y, int width, int height)
    {
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition(x, y);
        plain = (x, y, width, height);
    }

    /// <summary>Remembers the size to which a full or maximised window goes back.</summary>
    public void Follow()
    {
        if (IsFull || Raylib.IsWindowMaximized() || Raylib.IsWindowMinimized()) return;
        var at = Raylib.GetWindowPosition();
        plain = ((int)at.X, (int)at.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }

    public void Keep()
    {
        string way = IsFull ? "full" : Raylib.IsWindowMaximized() ? "maximised" : "plain";
        Prefs.Set(Kept, string.Create(CultureInfo.InvariantCulture, $"{plain.X} {plain.Y} {plain.Width} {plain.Height} {way}"));
    }

    static ((int X, int Y, int Width, int Height) Plain, string Way)? Read()
    {
        var words = Prefs.GetText(Kept).Split(' ');
        var numbers = words.Take(4).Select(static word => int.TryParse(word, CultureInfo.InvariantCulture, out int number) ? number : -1 << 20).ToArray();
        return words.Length == 5 && numbers.All(static number => number > -1 << 20) && numbers[2] >= 180 && numbers[3] >= 320
            ? ((numbers[0], numbers[1], numbers[2], numbers[3]), words[4]) : null;
    }
}
