using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>
/// The part of the window that the game fills, in pixels: all of it, unless the window is narrower than the 9:16
/// column. Then there are black bars above and below.
/// </summary>
readonly record struct Viewport(int Width, int WindowHeight)
{
    /// <summary>True for a window without a size, for example one that is minimised on Windows.</summary>
    public bool IsEmpty => Width <= 0 || WindowHeight <= 0;
    public int Height => Math.Min(WindowHeight, (int)MathF.Round(Width / Camera.ColumnAspect));
    public float Aspect => (float)Width / Height;
    /// <summary>The position and size, from the window's lower left corner.</summary>
    public Rectangle Area => new(0, (WindowHeight - Height) / 2, Width, Height);

    /// <summary>Converts a position of the pointer to interface units.</summary>
    /// <param name="pointer">The position from the window's upper left corner, in the system's units.</param>
    /// <param name="density">Pixels per unit of the system; 1 if it measures in pixels.</param>
    public Vector2 ToInterface(Vector2 pointer, float density)
    {
        var area = Area;
        var pixel = pointer * density;
        return new Vector2(pixel.X - area.Width / 2, WindowHeight - pixel.Y - area.Y - area.Height / 2)
            * (Camera.ScreenHeight / Height);
    }

    /// <summary>Converts a position in interface units to pixels from the window's upper left corner.</summary>
    public Vector2 ToPixels(Vector2 position)
    {
        var area = Area;
        var offset = position * (Height / Camera.ScreenHeight);
        return new(offset.X + area.Width / 2, WindowHeight - area.Y - area.Height / 2 - offset.Y);
    }
}
