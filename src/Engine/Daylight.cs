namespace Engine;

/// <summary>Gives the camera on its node sky and light for a moment of the day; between the listed moments the colours blend.</summary>
public sealed class Daylight : Component
{
    /// <summary>In rising order; each has its colour in the three other lists.</summary>
    public float[] Moments = [];
    public Colour[] Skies = [], Horizons = [], Lights = [];

    public void Show(float moment)
    {
        int next = 1;
        while (next < Moments.Length - 1 && Moments[next] < moment) next++;
        float share = Math.Clamp((moment - Moments[next - 1]) / (Moments[next] - Moments[next - 1]), 0, 1);
        var camera = Get<Camera>()!;
        camera.SkyTop = Blend(Skies);
        camera.SkyBottom = Blend(Horizons);
        camera.Light = Blend(Lights);

        Colour Blend(Colour[] colours) => Colour.Lerp(colours[next - 1], colours[next], share);
    }
}
