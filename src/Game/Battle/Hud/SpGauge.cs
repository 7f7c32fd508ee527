namespace Game;

/// <summary>The points from which one side pays its skills. They come back one by one.</summary>
public sealed class SpGauge
{
    const float WithoutInterval = 0.5f;

    float interval, waited;

    public float Value { get; set => field = Math.Clamp(value, 0, Max); }
    public int Max { get; private set; } = 1;
    /// <summary>Of opponents who pay nothing; theirs is not shown.</summary>
    public bool IsEndless { get; private set; }

    public float Fill => Value / Max;
    public string Text => Numbers.Of((int)Value, Max);

    public void SetUp(Team team, bool endless)
    {
        Max = Math.Max(1, team.MaxSP);
        interval = team.SPInterval > 0 ? team.SPInterval : WithoutInterval;
        IsEndless = endless;
        Init_SP();
    }

    /// <summary>As at the start of a battle.</summary>
    public void Init_SP()
    {
        Value = Max * SystemValues.StartSP / 10000f;
        waited = 0;
    }

    public bool Covers(float cost) => IsEndless || Value >= cost;
    public void Add(float points) => Value += points;

    public void Step(float seconds)
    {
        for (waited += seconds; waited >= interval; waited -= interval) Add(1);
    }
}
