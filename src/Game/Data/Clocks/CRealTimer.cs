using Engine;

namespace Game;

/// <summary>A stopwatch that no pause stops.</summary>
public class CRealTimer
{
    double m_fStartTime = Clock.RealTime;

    /// <param name="time">Seconds that count as passed already.</param>
    public void ResetTime(float time) => m_fStartTime = Clock.RealTime - time;

    public float GetTime() => (float)(Clock.RealTime - m_fStartTime);
}
