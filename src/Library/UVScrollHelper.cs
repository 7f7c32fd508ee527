using System.Numerics;
using Engine;
using Game;

namespace Library;

/// <summary>Lets the picture beside it run across its surface.</summary>
public sealed class UVScrollHelper : Component
{
    /// <summary>Widths and heights of the picture a second.</summary>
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
