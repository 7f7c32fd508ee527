using Engine;

namespace Content;

/// <summary>One drawing, ready to be painted.</summary>
/// <param name="File">Where it was written, for messages.</param>
/// <param name="Folder">The folder of its drawing, below sprites or pictures.</param>
sealed record Sprite(string Name, string File, string Folder, string Svg, int Width, int Height, SpriteSlice Slice)
{
    const int LargestOnAtlas = 640;

    /// <summary>Pictures are files of their own: few screens need one.</summary>
    public bool IsPicture => Math.Max(Width, Height) > LargestOnAtlas;
}
