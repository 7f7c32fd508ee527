namespace Content.Sounds;

/// <summary>Describes a sound. Instruments are recipes too, written at middle C and transposed when played.</summary>
public sealed class Recipe
{
    public required string Name;
    public readonly List<Layer> Layers = [];

    /// <summary>Seconds between two echoes, and the gain of each compared to the one before; 0 for none.</summary>
    public (float Time, float Gain) Echo;

    /// <summary>The gain of the reverb, 0 for none, and the seconds that it lasts.</summary>
    public (float Gain, float Seconds) Room;

    /// <summary>Decibels relative to the common loudness; for an instrument in music, relative to the tune.</summary>
    public float Level;

    /// <summary>The stereo position of an instrument in music, from -1 (left) to 1 (right).</summary>
    public float Side;

    /// <summary>Length in seconds of a sound that loops seamlessly; 0 for a sound that ends.</summary>
    public float Loop;

    /// <summary>True if it is heard so often that it is rendered in several slightly different takes.</summary>
    public bool HasTakes;

    /// <summary>Decibels by which all takes after the first are quieter.</summary>
    public float TakeAttenuation;

    /// <summary>True if only other recipes use it, so that it needs no file of its own.</summary>
    public bool IsInternal;

    /// <summary>True for a plucked instrument, whose chords are strummed.</summary>
    public bool IsPlucked => Layers.Exists(static layer => layer.Wave == Wave.Pluck && layer.Source == null);

    public Score? Score;
}
