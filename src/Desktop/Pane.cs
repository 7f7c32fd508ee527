using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The picture inside a window, in pixels: all of it, unless the window is narrower than the column, which then has ink above and below.
/// </summary>
readonly record struct Pane(int Width, int WindowHeight)
{
    /// <summary>Of a window that Windows has minimised.</summary>
    public bool IsEmpty => Width <= 0 || WindowHeight <= 0;
    public int Height => Math.Min(WindowHeight, (int)MathF.Round(Width / Camera.ColumnAspect));
    public float Aspect => (float)Width / Height;
    /// <summary>From the window's lower left corner.</summary>
    public Rectangle Area => new(0, (WindowHeight - Height) / 2, Width, Height);

    /// <summary>The place in interface units at which the pointer is.</summary>
    /// <param name="pointer">From the window's upper left corner, as the system counts.</param>
    /// <param name="density">Pixels to each point in which the system counts; 1 where it counts in pixels.</param>
    public Vector2 At(Vector2 pointer, float density)
    {
        var area = Area;
        var at = pointer * density;
        return new Vector2(at.X - area.Width / 2, WindowHeight - at.Y - area.Y - area.Height / 2) * (Camera.ScreenHeight / Height);
    }

    /// <summary>The other way: the pixel, from the window's upper left corner, of a place in interface units.</summary>
    public Vector2 PixelOf(Vector2 place)
    {
        var area = Area;
        var at = place * (Height / Camera.ScreenHeight);
        return new(at.X + area.Width / 2, WindowHeight - area.Y - area.Height / 2 - at.Y);
    }
}
