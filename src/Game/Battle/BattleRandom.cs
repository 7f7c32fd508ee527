namespace Game;

/// <summary>
/// Random numbers for the battle logic. Event handlers and the view must not use them, so that a battle runs the same
/// whether it is shown or not. Effects and sounds use <see cref="Engine.Dice"/>.
/// </summary>
public static class BattleRandom
{
    public static Random Source = new(0);

    public static void Seed(int seed) => Source = new(seed);

    /// <summary>Returns a number from low up to, but not including, high.</summary>
    public static int Roll(int low, int high)
    {
        if (BattleEvents.IsRaising || BattleView.IsActing)
            throw new InvalidOperationException("event handlers and the view must not use BattleRandom");
        return high > low ? Source.Next(low, high) : low;
    }

    /// <summary>Returns a number from 0 to 99.</summary>
    public static int Percent() => Roll(0, 100);
}
