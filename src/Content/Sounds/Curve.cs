namespace Content.Sounds;

/// <summary>A frequency that may glide while a sound plays, such as "880>440"; the ear hears equal ratios as equal steps.</summary>
public readonly record struct Curve(params float[] Points)
{
    public bool Moves => Points.Length > 1;

    /// <summary>The value at a share (0 to 1) of the sound.</summary>
    public float At(float share)
    {
        float place = Math.Clamp(share, 0, 1) * (Points.Length - 1);
        int i = Math.Min((int)place, Points.Length - 2);
        return Moves ? Points[i] * MathF.Pow(Points[i + 1] / Points[i], place - i) : Points[0];
    }
}
