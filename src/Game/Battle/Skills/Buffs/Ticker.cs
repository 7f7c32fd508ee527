using Engine;

namespace Game;

/// <summary>
/// The timer of a buff that acts repeatedly. Its total only grows at the ticks, so the last one may come late.
/// </summary>
struct Ticker(float headStart)
{
    float fAccumTime = headStart, fTotalAccumTime;

    public readonly bool HasExceeded(float seconds) => fTotalAccumTime > seconds;

    /// <summary>Adds the time of this frame. Returns true if the buff acts in it.</summary>
    public bool Tick(float interval)
    {
        fAccumTime += Clock.Delta;
        if (fAccumTime <= interval) return false;
        fTotalAccumTime += fAccumTime;
        fAccumTime = 0;
        return true;
    }
}
