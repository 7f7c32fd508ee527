namespace Content.Sounds;

public enum Wave { Sine, Triangle, Square, Saw, Noise, Pluck }

/// <summary>One line of a recipe: a wave, or another recipe (<see cref="Source"/>), with its shape in time and tone.</summary>
public sealed class Layer
{
    public Wave Wave;
    public Recipe? Source;

    /// <summary>Notes played one after another, <see cref="Step"/> seconds apart.</summary>
    public Curve[] Pitch = [new(Notes.Middle)];
    public float Step = 0.08f;

    public float At, Gain = 1;

    /// <summary>Plays another recipe faster and higher, or slower and lower.</summary>
    public float Speed = 1;

    public float Attack = 0.003f, Decay = 0.3f, Sustain, Release = 0.08f, Length;

    /// <summary>Semitones by which it starts too high and falls to its pitch at once, as a struck skin does.</summary>
    public float Drop;

    /// <summary>How hard it is overdriven; 0 leaves it clean.</summary>
    public float Drive;

    /// <summary>Semitones between three waves that sound in place of one.</summary>
    public float Spread;

    public Curve? Low, High;
    public float Sharpness = 0.8f;
    public Curve[] Vowel = [];
    public (float Rate, float Depth) Vibrato, Tremolo, Metal;

    /// <summary>Whether the ear hears notes in it: a noise or a wide glide has none.</summary>
    public bool IsTuned => Wave != Wave.Noise && Pitch.All(static pitch => pitch.Points.Max() < 1.2f * pitch.Points.Min());

    /// <summary>How long a note held for <paramref name="length"/> seconds is heard.</summary>
    public float Duration(float length) => Attack + (Sustain > 0 ? length + Release : Decay);
}
