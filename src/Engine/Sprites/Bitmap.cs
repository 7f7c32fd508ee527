namespace Engine;

/// <summary>A picture that the game has painted itself, row by row from the top. It does not change once it is shown.</summary>
public sealed class Bitmap(int width, int height, Colour[] pixels)
{
    public int Width => width;
    public int Height => height;
    public Colour[] Pixels => pixels;
}
