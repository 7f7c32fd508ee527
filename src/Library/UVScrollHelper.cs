using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Scrolls the image of the <see cref="Picture"/> on its node.</summary>
public sealed class UVScrollHelper : Component
{
    /// <summary>Speed in image widths and heights per second.</summary>
    public Vector2 scrollSpeed;

    float seconds;

    protected override void OnUpdate()
    {
        seconds += Clock.Delta;
        if (Get<Picture>() is not { } picture) return;
        picture.Part.X = scrollSpeed.X * seconds % 1;
        picture.Part.Y = scrollSpeed.Y * seconds % 1;
    }
}
