namespace Game;

/// <summary>Smooths a health bar so that changes can be seen: a loss drains quickly, a gain fills slowly.</summary>
public struct HealthTrail(float fraction)
{
    const float DrainSpeed = 2, FillSpeed = 0.3f;

    /// <summary>The ends of the solid part, and of the part that is being lost or gained, both from 0 to 1.</summary>
    public float Low { get; private set; } = fraction;
    public float High { get; private set; } = fraction;

    public void Follow(float fraction, float seconds)
    {
        if (Low == 0) Low = fraction; // a revived unit has its health immediately
        Low = Math.Min(fraction, Low + FillSpeed * seconds);
        High = Math.Max(fraction, High - DrainSpeed * seconds);
    }
}
