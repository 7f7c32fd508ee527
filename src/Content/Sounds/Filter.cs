namespace Content.Sounds;

/// <summary>A state variable filter with two poles. Its cutoff frequency may change while it runs.</summary>
public struct Filter(float rate)
{
    /// <summary>The states of the two integrators.</summary>
    float first, second;

    /// <summary>The gain of the integrators, the damping, and the gain of the feedback loop.</summary>
    float g, k, a;

    /// <summary>Creates a filter with a fixed cutoff frequency.</summary>
    public static Filter At(float frequency, float resonance)
    {
        Filter filter = new(Synth.Rate);
        filter.Tune(frequency, resonance);
        return filter;
    }

    /// <param name="resonance">The Q factor: the higher, the sharper the peak at the cutoff frequency.</param>
    public void Tune(float frequency, float resonance)
    {
        g = MathF.Tan(MathF.PI * Math.Clamp(frequency, 10, rate * 0.45f) / rate);
        k = 1 / resonance;
        a = 1 / (1 + g * (g + k));
    }

    public float Low(float x) => Run(x).Low;
    public float Band(float x) => k * Run(x).Band;

    public float High(float x)
    {
        var (low, band) = Run(x);
        return x - k * band - low;
    }

    (float Low, float Band) Run(float x)
    {
        float input = x - second + 1e-15f; // prevents denormal numbers, which are slow
        float band = a * (first + g * input);
        float low = second + g * band;
        first = 2 * band - first;
        second = 2 * low - second;
        return (low, band);
    }
}
