using Engine;

namespace Game;

/// <summary>The clock of a buff that acts again and again. Its time passes only at the ticks, so the last tick may come late.</summary>
struct Ticker(float headStart)
{
    float fAccumTime = headStart, fTotalAccumTime;

    public readonly bool HasOutrun(float seconds) => fTotalAccumTime > seconds;

    /// <summary>Adds the time of this frame, and answers whether the buff acts in it.</summary>
    public bool Ticks(float every)
    {
        if ((fAccumTime += Clock.Delta) <= every) return false;
        fTotalAccumTime += fAccumTime;
        fAccumTime = 0;
        return true;
    }
}
