namespace Game;

/// <summary>One side of a battle.</summary>
public sealed class Summoner
{
    public readonly List<Roraz> Igrases = [];
    public readonly Spirit SP = new();
}

/// <summary>What a side pays its skills with.</summary>
public sealed class Spirit
{
    public float Value, Max = 10;

    public void Add(float amount) => Value = Math.Min(Value + amount, Max);
    public bool Covers(float cost) => Value >= cost;
}
