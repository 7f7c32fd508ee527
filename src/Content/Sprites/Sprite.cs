using Engine;

namespace Content;

/// <summary>One drawing, ready to be painted.</summary>
/// <param name="File">The file that defines it, for error messages; of a list also the line.</param>
/// <param name="Folder">The folder of its drawing, below sprites or pictures.</param>
sealed record Sprite(string Name, string File, string Folder, string Svg, int Width, int Height, SpriteSlice Slice)
{
    const int MaxAtlasSize = 640, IconSize = 128;

    /// <summary>Pixels per unit at full size.</summary>
    public int Density { get; init; } = 1;

    /// <summary>True if it is too large for the atlas. It gets its own file, because few screens need it.</summary>
    public bool IsPicture => Math.Max(Width, Height) > MaxAtlasSize;

    /// <summary>True for icons. They are also rendered enlarged, for popups that show them large.</summary>
    public bool IsIcon => (Width, Height, Slice.IsEmpty) == (IconSize, IconSize, true);

    public Sprite Enlarged => this with { Name = SpriteInfo.EnlargedName(Name), Folder = "icons", Density = 3 };
}
