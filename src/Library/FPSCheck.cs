/*
 * Counts updates over a period of real time, then turns the count into a rate, writes it to the
 * label on the same node and starts the next period.
 */
using System.Globalization;
using Engine;
using Game;

namespace Library;

/// <summary>Shows the frames per second on its label.</summary>
public sealed class FPSCheck : Component
{
    public float m_fMeasurePeriod = 0.5f;
    public string m_strDisplayFPS = "{0} Fps";

    int m_nAccumulator;
    double m_fNextPeriod;

    public int m_nCurFps { get; private set; }

    protected override void OnStart() => m_fNextPeriod = Clock.RealTime + m_fMeasurePeriod;

    protected override void OnUpdate()
    {
        m_nAccumulator++;
        if (Clock.RealTime <= m_fNextPeriod) return;
        // Divides by the nominal period, so 30 frames in 0.5 seconds give 60.
        m_nCurFps = (int)(m_nAccumulator / m_fMeasurePeriod);
        m_nAccumulator = 0;
        m_fNextPeriod = Clock.RealTime + m_fMeasurePeriod;
        if (Get<Label>() is { } label)
            label.Text = string.Format(CultureInfo.InvariantCulture, m_strDisplayFPS, m_nCurFps);
    }
}
