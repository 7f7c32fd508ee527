namespace Game;

/// <summary>Health as the eye can follow it: a loss drains quickly, a gain fills slowly.</summary>
public struct HealthTrail(float share)
{
    const float Drains = 2, Fills = 0.3f;

    /// <summary>What is surely there, and up to where something is being lost or gained; both from 0 to 1.</summary>
    public float Low { get; private set; } = share;
    public float High { get; private set; } = share;

    public void Follow(float share, float seconds)
    {
        if (Low == 0) Low = share; // who gets up is whole at once
        Low = Math.Min(share, Low + Fills * seconds);
        High = Math.Max(share, High - Drains * seconds);
    }
}
