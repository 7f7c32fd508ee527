using Engine;

namespace Game;

/// <summary>A strip out of a picture of the whole screen, as high as there is room.</summary>
public class SceneryStrip : Picture
{
    /// <summary>Where in the picture the strip ends, from 0 at its top to 1.</summary>
    public float Ground = 1;

    protected override void OnCreate() => OnResized();

    protected override void OnResized()
    {
        float share = Math.Min(1, Height / Camera.ScreenHeight);
        Part = new(0, Math.Max(0, Ground - share), 1, share);
    }
}
