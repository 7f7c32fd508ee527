namespace Game;

/// <summary>The chance of a battle's rules. Sparks and sounds roll <see cref="Engine.Dice"/>, so that watching changes nothing.</summary>
public static class Luck
{
    public static Random Source = new(0);

    public static void Seed(int seed) => Source = new(seed);

    /// <summary>From low up to, but not including, high.</summary>
    public static int Roll(int low, int high) => high > low ? Source.Next(low, high) : low;

    /// <summary>0 to 99.</summary>
    public static int Percent() => Roll(0, 100);
}
