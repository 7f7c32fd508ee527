using Engine.Models;
using static Game.RorazAnimationType;

namespace Game;

// The model follows the clips of the rules, stretched so that both strike in the same frame. It may hold still, or play a clip of its own.
public sealed partial class UnitPicture
{
    const float MostBehind = 0.25f;

    RorazAnimationType ruled = max, shown;
    /// <summary>In seconds of the rules' clip: how far that has come, and how much of it the model has yet to play.</summary>
    float ruledTime, owed;
    float holdLeft, actLeft, stretch = 1;
    bool isBehindAClip;

    /// <summary>From drawing back for a normal attack until just after its hit.</summary>
    bool IsStriking => shown == atk && ruled == atk && ruledTime is > 0.15f and < 0.6f;

    /// <summary>Of ice or stone. Its state would not tell: that is idle as soon as any other status has ended.</summary>
    bool IsSolid => Unit.Carries(Roraz.eDebuff.buff_freeze) || Unit.Carries(Roraz.eDebuff.buff_petrificant);

    /// <summary>Stands still while the rules go on; then the pose runs at double speed until it has caught up.</summary>
    public void Hold(float seconds) => holdLeft = Math.Max(holdLeft, seconds);

    /// <summary>Plays a clip that the rules know nothing of. It gives way when they strike or are struck.</summary>
    /// <param name="seconds">How long it plays; once through when left out.</param>
    public void Act(RorazAnimationType clip, float speed = 1, float? seconds = null)
    {
        if (HasFallen && clip != dam2) return;
        Play(clip);
        stretch *= speed;
        actLeft = seconds ?? RorazAnimator.Beat(clip).Length / speed;
        isBehindAClip = false;
    }

    public bool IsActing => actLeft > 0;

    void StopActing()
    {
        actLeft = 0;
        isBehindAClip = true;
    }

    /// <summary>Winces, unless it is busy.</summary>
    public void Flinch()
    {
        if (ruled is idle or move && actLeft <= 0) Act(dam);
    }

    void Play(RorazAnimationType clip)
    {
        var beat = RorazAnimator.Beat(shown = clip);
        stretch = animator.Clip(beat.Name) is { } own && !beat.Loop ? Stretch(own, beat) : 1;
        if (IsSeen) animator.SetTrigger(beat.Name); else animator.Play(beat.Name);
    }

    /// <summary>How fast a model's clip has to run to reach its first event, or else its end, together with the rules.</summary>
    static float Stretch(Clip own, Clip beat)
    {
        if (beat.Events is [var first, ..])
            foreach (var same in own.Events)
                if (same.Name == first.Name && same.Time > 0) return own.Length * same.Time / (beat.Length * first.Time);
        return own.Length / beat.Length;
    }

    void Pose(float seconds)
    {
        float step = ReadRules(seconds);
        if (holdLeft > 0 || IsSolid && !Waits && !HasFallen) return;
        if (ruled == idle && view.CloseUp == this) step = seconds; // it breathes while the player aims
        if (isBehindAClip && ruled is not (idle or move or win) && !Waits && !HasFallen) actLeft = 0;
        if (actLeft > 0)
        {
            isBehindAClip |= (actLeft -= seconds) <= 0;
            step = seconds;
        }
        else if (!isBehindAClip || !Waits)
        {
            // the rules lay the stunned down; here only the fallen and the thrown lie
            if (isBehindAClip)
                Play(ruled switch
                {
                    dam2 when Unit.State == eFSM_Roraz_State.Stun => stun,
                    idle when Unit.Carries(Roraz.eDebuff.buff_stun) => stun,
                    move when Seen == true => idle,
                    _ => ruled,
                });
            isBehindAClip = false;
            step = RorazAnimator.Beat(shown).Loop ? step * Pace : Math.Min(owed, Math.Max(2 * step, shown == atk ? owed - MostBehind : 0));
            owed -= step;
        }
        if (IsSeen) animator.Advance(step * stretch);
    }

    /// <returns>How far the rules' clip has come in this frame.</returns>
    float ReadRules(float seconds)
    {
        var (clip, time) = Unit.Animator != null ? Unit.Animator.Playing : (idle, ruledTime + seconds);
        if (clip != ruled || time < ruledTime)
        {
            ruled = clip;
            ruledTime = 0;
            owed = 0;
            isBehindAClip = true;
        }
        float step = time - ruledTime;
        ruledTime = time;
        owed += step;
        return step;
    }
}
