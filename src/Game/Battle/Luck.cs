namespace Game;

/// <summary>
/// The chance of a battle's rules. Whoever only watches is refused, so that a battle runs the same whether it is seen or not:
/// sparks and sounds roll <see cref="Engine.Dice"/>.
/// </summary>
public static class Luck
{
    public static Random Source = new(0);

    public static void Seed(int seed) => Source = new(seed);

    /// <summary>From low up to, but not including, high.</summary>
    public static int Roll(int low, int high)
    {
        if (BattleEvents.IsTelling || BattleView.IsActing)
            throw new InvalidOperationException("who only watches a battle must not draw its luck");
        return high > low ? Source.Next(low, high) : low;
    }

    /// <summary>0 to 99.</summary>
    public static int Percent() => Roll(0, 100);
}
