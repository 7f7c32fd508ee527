using Engine;

namespace Game;

/// <summary>Shows a horizontal strip of a full-screen picture, as high as the widget.</summary>
public class SceneryStrip : Picture
{
    /// <summary>Lower edge of the strip in the picture, from 0 (top) to 1 (bottom).</summary>
    public float Ground = 1;

    protected override void OnCreate() => OnResized();

    protected override void OnResized()
    {
        float fraction = Math.Min(1, Height / Camera.ScreenHeight);
        Part = new(0, Math.Max(0, Ground - fraction), 1, fraction);
    }
}
