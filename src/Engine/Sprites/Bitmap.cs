namespace Engine;

/// <summary>A picture that the game has painted itself, row by row from the top.</summary>
public sealed class Bitmap(int width, int height, Colour[] pixels)
{
    public int Width => width;
    public int Height => height;
    public Colour[] Pixels => pixels;
    /// <summary>To be raised by who paints over it once it has been shown.</summary>
    public int Version;
}
