namespace Content.Sounds;

public enum Wave { Sine, Triangle, Square, Saw, Noise, Pluck }

/// <summary>One line of a recipe: a wave or recipe (<see cref="Source"/>) with its envelope and effects.</summary>
public sealed class Layer
{
    public Wave Wave;
    public Recipe? Source;

    /// <summary>Notes played one after another, <see cref="Step"/> seconds apart.</summary>
    public Curve[] Pitch = [new(Notes.MiddleC)];
    public float Step = 0.08f;

    /// <summary>Seconds from the start of the sound.</summary>
    public float At;
    public float Gain = 1;

    /// <summary>Above 1 the layer is faster and higher, below 1 slower and lower.</summary>
    public float Speed = 1;

    /// <summary>
    /// The envelope: seconds, except for the fraction (0 to 1) of the strength that is sustained.
    /// </summary>
    public float Attack = 0.003f, Decay = 0.3f, Sustain, Release = 0.08f;

    /// <summary>Seconds for which a sustained note is held; 0 for those of the note that plays it.</summary>
    public float Length;

    /// <summary>Semitones above its pitch at which it starts before quickly falling, as a drumhead does.</summary>
    public float Drop;

    /// <summary>Strength of the overdrive; 0 for none.</summary>
    public float Drive;

    /// <summary>Semitones by which two additional waves are detuned, one up and one down; 0 for none.</summary>
    public float Spread;

    /// <summary>The cutoff frequencies of the low-pass and the high-pass filter; null for none.</summary>
    public Curve? Low, High;
    public float Resonance = 0.8f;
    /// <summary>The frequencies of three formants; empty for none.</summary>
    public Curve[] Vowel = [];

    /// <summary>In hertz and semitones.</summary>
    public (float Rate, float Depth) Vibrato;

    /// <summary>In hertz, and as a fraction of the strength.</summary>
    public (float Rate, float Depth) Tremolo;

    /// <summary>Frequency modulation: the modulator's frequency relative to the note, and its strength.</summary>
    public (float Rate, float Depth) Metal;

    /// <summary>True if it has a recognisable pitch, unlike noise or a wide glide.</summary>
    public bool IsTuned =>
        Wave != Wave.Noise && Pitch.All(static pitch => pitch.Points.Max() < 1.2f * pitch.Points.Min());

    /// <summary>Returns how many seconds a note sounds that is held for <paramref name="length"/> seconds.</summary>
    public float Duration(float length) => Attack + (Sustain > 0 ? length + Release : Decay);
}
