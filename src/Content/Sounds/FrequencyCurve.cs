namespace Content.Sounds;

/// <summary>
/// A frequency that may glide while a sound plays, such as "880>440". It changes by equal ratios, which the ear hears
/// as equal steps.
/// </summary>
public readonly record struct FrequencyCurve(params float[] Points)
{
    public bool IsGlide => Points.Length > 1;

    /// <summary>Returns the frequency at a point of the sound, from 0 (its start) to 1 (its end).</summary>
    public float At(float progress)
    {
        float position = Math.Clamp(progress, 0, 1) * (Points.Length - 1);
        int i = Math.Min((int)position, Points.Length - 2);
        return IsGlide ? Points[i] * MathF.Pow(Points[i + 1] / Points[i], position - i) : Points[0];
    }
}
