using Engine;

namespace Game;

/// <summary>A stopwatch that no pause stops.</summary>
public class CRealTimer
{
    double m_fStartTime = Clock.RealTime;

    /// <param name="fTime">Seconds that count as passed already.</param>
    public void ResetTime(float fTime) => m_fStartTime = Clock.RealTime - fTime;

    public float GetTime() => (float)(Clock.RealTime - m_fStartTime);
}
