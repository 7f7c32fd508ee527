namespace Engine;

/// <summary>The position of a sprite on its atlas page, and how it stretches.</summary>
/// <param name="Page">Image file, relative to the content folder.</param>
/// <param name="Rect">Pixels on the page.</param>
/// <param name="Width">Size in the reference resolution.</param>
/// <param name="Slice">Borders that keep their size when the sprite is stretched, in reference pixels.</param>
public sealed record SpriteInfo(string Name, string Page, SpriteRect Rect, int Width, int Height, SpriteSlice Slice)
{
    /// <summary>
    /// The name of an icon's larger picture, which popups show: the icon itself would be blurred there.
    /// </summary>
    public static string EnlargedName(string icon) => icon + "@large";
}

public readonly record struct SpriteRect(int X, int Y, int Width, int Height);

public readonly record struct SpriteSlice(int Left, int Top, int Right, int Bottom)
{
    public bool IsEmpty => this == default;
}
