namespace Engine;

/// <summary>An image whose pixels the game fills in itself, row by row from the top.</summary>
public sealed class Bitmap(int width, int height, Colour[] pixels)
{
    public int Width => width;
    public int Height => height;
    public Colour[] Pixels => pixels;
    /// <summary>
    /// Increase it after changing an image that has been shown already; otherwise the old one stays on the screen.
    /// </summary>
    public int Version;
}
