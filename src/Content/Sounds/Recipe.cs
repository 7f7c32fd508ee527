namespace Content.Sounds;

/// <summary>How one sound is made. An instrument is a recipe too: written at middle C and moved to the note it plays.</summary>
public sealed class Recipe
{
    public required string Name;
    public readonly List<Layer> Layers = [];
    public (float Time, float Gain) Echo;
    public float Room;

    /// <summary>Decibels above or below the common loudness.</summary>
    public float Level;

    /// <summary>Seconds after which the sound repeats without a seam; 0 for a sound that ends.</summary>
    public float Loop;

    public Score? Score;
}
