namespace Content.Sounds;

/// <summary>A two-pole filter whose cutoff frequency may change while it runs.</summary>
public struct Filter(float rate)
{
    float first, second, g, k, a;

    /// <summary>Creates a filter with a fixed cutoff frequency.</summary>
    public static Filter At(float frequency, float sharpness)
    {
        Filter filter = new(Synth.Rate);
        filter.Tune(frequency, sharpness);
        return filter;
    }

    public void Tune(float frequency, float sharpness)
    {
        g = MathF.Tan(MathF.PI * Math.Clamp(frequency, 10, rate * 0.45f) / rate);
        k = 1 / sharpness;
        a = 1 / (1 + g * (g + k));
    }

    public float Low(float x) => Run(x).Low;
    public float High(float x) => Run(x) is var (low, band) ? x - k * band - low : 0;
    public float Band(float x) => k * Run(x).Band;

    (float Low, float Band) Run(float x)
    {
        float v3 = x - second + 1e-15f; // prevents denormal numbers, which are slow
        float band = a * (first + g * v3);
        float low = second + g * band;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, band);
    }
}
