using Engine;

namespace Game;

/// <summary>A stopwatch in real time, which continues while the game is paused.</summary>
public class CRealTimer
{
    double m_fStartTime = Clock.RealTime;

    /// <param name="time">Seconds from which it starts.</param>
    public void ResetTime(float time) => m_fStartTime = Clock.RealTime - time;

    public float GetTime() => (float)(Clock.RealTime - m_fStartTime);
}
