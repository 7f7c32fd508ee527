namespace Engine;

/// <summary>Sets the sky and light of its node's camera by the time of day; the colours are interpolated.</summary>
public sealed class Daylight : Component
{
    /// <summary>Times in ascending order, such as hours. The other lists have one colour for each.</summary>
    public float[] Moments = [];
    public Colour[] Skies = [], Horizons = [], Lights = [];

    public void Show(float moment)
    {
        int next = 1;
        while (next < Moments.Length - 1 && Moments[next] < moment) next++;
        float t = Math.Clamp((moment - Moments[next - 1]) / (Moments[next] - Moments[next - 1]), 0, 1);
        var camera = Get<Camera>()!;
        camera.SkyTop = Blend(Skies);
        camera.SkyBottom = Blend(Horizons);
        camera.Light = Blend(Lights);

        Colour Blend(Colour[] colours) => Colour.Lerp(colours[next - 1], colours[next], t);
    }
}
