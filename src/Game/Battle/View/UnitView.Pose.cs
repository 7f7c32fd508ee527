using Engine.Models;
using static Game.RorazAnimationType;

namespace Game;

// Plays the clips of the battle logic, stretched so that both reach a hit in the same frame. A unit can also freeze or
// play a clip of its own.
public sealed partial class UnitView
{
    const float MaxAttackLag = 0.25f;

    RorazAnimationType logicClip = max, shownClip;
    /// <summary>Time of the battle logic's clip in seconds, and how much of it the model has yet to play.</summary>
    float logicTime, unplayed;
    float freezeTimeLeft, ownClipTimeLeft, playbackSpeed = 1;
    bool hasNewClip;

    /// <summary>True from the wind-up of a normal attack until just after its hit.</summary>
    bool IsStriking => shownClip == atk && logicClip == atk && logicTime is > 0.15f and < 0.6f;

    /// <summary>True if frozen or petrified. Its state is no help: the end of other effects makes it idle.</summary>
    bool IsFrozenOrPetrified =>
        Unit.HasStatusEffect(Roraz.eDebuff.buff_freeze) || Unit.HasStatusEffect(Roraz.eDebuff.buff_petrificant);

    /// <summary>Freezes it while the battle continues. Then its clip runs faster until it has caught up.</summary>
    public void Freeze(float seconds) => freezeTimeLeft = Math.Max(freezeTimeLeft, seconds);

    /// <summary>Plays a clip that the battle logic does not play. An attack or a hit ends it early.</summary>
    /// <param name="seconds">How long it plays; null plays it once.</param>
    public void PlayOwnClip(RorazAnimationType clip, float speed = 1, float? seconds = null)
    {
        if (HasFallen && clip != dam2) return;
        PlayClip(clip);
        playbackSpeed *= speed;
        ownClipTimeLeft = seconds ?? RorazAnimator.BattleClip(clip).Length / speed;
        hasNewClip = false;
    }

    public bool IsPlayingOwnClip => ownClipTimeLeft > 0;

    void StopOwnClip()
    {
        ownClipTimeLeft = 0;
        hasNewClip = true;
    }

    /// <summary>Plays a short flinch, unless the unit is busy.</summary>
    public void Flinch()
    {
        if (logicClip is idle or move && ownClipTimeLeft <= 0) PlayOwnClip(dam);
    }

    void PlayClip(RorazAnimationType clip)
    {
        shownClip = clip;
        var timing = RorazAnimator.BattleClip(clip);
        playbackSpeed = animator.Clip(timing.Name) is { } modelClip && !timing.Loop
            ? FindPlaybackSpeed(modelClip, timing)
            : 1;
        if (IsVisible) animator.SetTrigger(timing.Name); else animator.Play(timing.Name);
    }

    /// <summary>The speed at which a model's clip reaches its first event, or its end, when the logic does.</summary>
    static float FindPlaybackSpeed(Clip modelClip, Clip timing)
    {
        if (timing.Events is [var first, ..])
            foreach (var modelEvent in modelClip.Events)
                if (modelEvent.Name == first.Name && modelEvent.Time > 0)
                    return modelClip.Length * modelEvent.Time / (timing.Length * first.Time);
        return modelClip.Length / timing.Length;
    }

    void UpdateClip(float seconds)
    {
        float step = ReadLogicClip(seconds);
        if (freezeTimeLeft > 0 || IsFrozenOrPetrified && !IsWaitingForHit && !HasFallen) return;
        if (logicClip == idle && view.CloseUp == this) step = seconds; // it keeps breathing while the player aims
        bool isInterrupted = hasNewClip && logicClip is not (idle or move or win) && !IsWaitingForHit && !HasFallen;
        if (isInterrupted) ownClipTimeLeft = 0;
        if (ownClipTimeLeft > 0)
        {
            ownClipTimeLeft -= seconds;
            hasNewClip |= ownClipTimeLeft <= 0;
            step = seconds;
        }
        else if (!hasNewClip || !IsWaitingForHit)
        {
            // the battle logic lays stunned units down; here only fallen and thrown ones lie
            if (hasNewClip)
            {
                PlayClip(logicClip switch
                {
                    dam2 when Unit.State == eFSM_Roraz_State.Stun => stun,
                    idle when Unit.HasStatusEffect(Roraz.eDebuff.buff_stun) => stun,
                    move when VisibleOverride == true => idle, // between fights, a scene moves it instead
                    _ => logicClip,
                });
                if (shownClip == dam2 && Unit.IsAlive) BattleSounds.PlayFall(); // thrown by a hit
            }
            hasNewClip = false;
            step = RorazAnimator.BattleClip(shownClip).Loop
                ? step * LoopSpeed
                : Math.Min(unplayed, Math.Max(2 * step, shownClip == atk ? unplayed - MaxAttackLag : 0));
            unplayed -= step;
        }
        if (IsVisible) animator.Advance(step * playbackSpeed);
    }

    /// <returns>By how many seconds the battle logic's clip has advanced in this frame.</returns>
    float ReadLogicClip(float seconds)
    {
        var (clip, time) = Unit.Animator != null ? Unit.Animator.Playing : (idle, logicTime + seconds);
        if (clip != logicClip || time < logicTime)
        {
            logicClip = clip;
            logicTime = 0;
            unplayed = 0;
            hasNewClip = true;
        }
        float step = time - logicTime;
        logicTime = time;
        unplayed += step;
        return step;
    }
}
