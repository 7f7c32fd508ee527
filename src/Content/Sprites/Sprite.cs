using Engine;

namespace Content;

/// <summary>One drawing, ready to be painted.</summary>
/// <param name="File">Where it was written, for messages.</param>
/// <param name="Folder">The folder of its drawing, below sprites or pictures.</param>
sealed record Sprite(string Name, string File, string Folder, string Svg, int Width, int Height, SpriteSlice Slice)
{
    const int LargestOnAtlas = 640, Icon = 128;

    /// <summary>Pixels a unit at full size.</summary>
    public int Density { get; init; } = 1;

    /// <summary>Pictures are files of their own: few screens need one.</summary>
    public bool IsPicture => Math.Max(Width, Height) > LargestOnAtlas;

    /// <summary>Popups show these much larger than tiles do.</summary>
    public bool IsIcon => (Width, Height, Slice.IsEmpty) == (Icon, Icon, true);

    public Sprite Enlarged => this with { Name = SpriteInfo.EnlargedName(Name), Folder = "icons", Density = 3 };
}
