namespace Game;

/// <summary>The points with which one side pays for its skills (SP). They regenerate one by one.</summary>
public sealed class SpGauge
{
    const float DefaultInterval = 0.5f;

    float interval, sinceLastPoint;

    public float Value { get; set => field = Math.Clamp(value, 0, Max); }
    public int Max { get; private set; } = 1;
    /// <summary>True for opponents whose skills are free. Their gauge is hidden.</summary>
    public bool IsEndless { get; private set; }

    public float Fill => Value / Max;
    public string Text => NumberFormat.OutOf((int)Value, Max);

    public void SetUp(Team team, bool endless)
    {
        Max = Math.Max(1, team.MaxSP);
        interval = team.SPInterval > 0 ? team.SPInterval : DefaultInterval;
        IsEndless = endless;
        Init_SP();
    }

    /// <summary>Resets the points to those at the start of a battle.</summary>
    public void Init_SP()
    {
        Value = Max * SystemValues.StartSP / 10000f;
        sinceLastPoint = 0;
    }

    public bool Covers(float cost) => IsEndless || Value >= cost;
    public void Add(float points) => Value += points;

    public void Step(float seconds)
    {
        for (sinceLastPoint += seconds; sinceLastPoint >= interval; sinceLastPoint -= interval) Add(1);
    }
}
