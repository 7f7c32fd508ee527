namespace Engine;

/// <summary>Random numbers. Replace Source with a seeded generator to repeat a run.</summary>
public static class Dice
{
    public static Random Source = new();
    /// <summary>From low up to, but not including, high.</summary>
    public static int Roll(int low, int high) => high > low ? Source.Next(low, high) : low;
    public static float Roll(float low, float high) => low + (high - low) * Source.NextSingle();
}
