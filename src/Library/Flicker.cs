/*
 * Toggles the target's Enabled flag at intervals until the total time is over. Both overloads of
 * Active and Inactive go through Set, which restarts the timers, so calling Active during a run
 * begins it anew.
 */
using Engine;

namespace QizoUtilities;

/// <summary>Makes a component blink for a while, and leaves it visible.</summary>
public sealed class Flicker : Component
{
    public Component? _target;
    /// <summary>Seconds between two changes, and in total.</summary>
    public float _flickerMaxTime = 0.1f, _maxTime = 2;

    float _curTime, _flickerCurTime;

    public bool IsActive => Enabled;

    public void Active() => Set(blinking: true);

    public void Active(float flickerMaxTime, float maxTime)
    {
        _flickerMaxTime = flickerMaxTime;
        _maxTime = maxTime;
        Active();
    }

    public void Inactive() => Set(blinking: false);

    /// <summary>
    /// The target starts hidden and ends visible, whichever phase the blinking was in when it
    /// stopped.
    /// </summary>
    void Set(bool blinking)
    {
        _curTime = 0;
        _flickerCurTime = 0;
        Enabled = blinking;
        if (_target != null) _target.Enabled = !blinking;
    }

    protected override void OnUpdate()
    {
        _curTime += Clock.Delta;
        // Checked before the toggle, so that no later change can undo the visible state that
        // Inactive sets.
        if (_curTime > _maxTime) { Inactive(); return; }
        _flickerCurTime += Clock.Delta;
        if (_flickerCurTime <= _flickerMaxTime) return;
        _flickerCurTime = 0;
        if (_target != null) _target.Enabled = !_target.Enabled;
    }
}
