namespace Engine;

/// <summary>A picture that the game has painted itself, row by row from the top.</summary>
public sealed class Bitmap(int width, int height, Colour[] pixels)
{
    public int Width => width;
    public int Height => height;
    public Colour[] Pixels => pixels;
    /// <summary>
    /// Raise it after painting over a picture that has been shown already, or the old one stays on the screen.
    /// </summary>
    public int Version;
}
