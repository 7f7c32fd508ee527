using Engine;

namespace Game;

/// <summary>A stopwatch that no pause stops.</summary>
public class CRealTimer
{
    float m_fStartTime = Now, m_fCurTime;

    static float Now => (float)Clock.RealTime;

    /// <param name="fTime">Seconds that count as passed already.</param>
    public void ResetTime(float fTime) => (m_fStartTime, m_fCurTime) = (Now, fTime);

    public float GetTime() => Now - m_fStartTime + m_fCurTime;
}
