namespace Game;

/// <summary>Health as the eye can follow it: a loss stays for a moment and drains quickly, a gain fills slowly.</summary>
public struct HealthTrail(float share)
{
    const float Stays = 0.3f, Drains = 2, Fills = 0.3f;

    float untilDrain, last = share;

    /// <summary>What is surely there, and up to where something is being lost or gained; both from 0 to 1.</summary>
    public float Low { get; private set; } = share;
    public float High { get; private set; } = share;

    public void Follow(float share, float seconds)
    {
        if (last == 0 && share > 0) Low = share; // who gets up is whole at once
        if (share < last && High == last) untilDrain = Stays;
        last = share;
        untilDrain -= seconds;
        Low = Math.Min(share, Low + Fills * seconds);
        High = Math.Max(share, untilDrain > 0 ? High : High - Drains * seconds);
    }
}
