using QZO.TBL;

namespace Game;

/// <summary>
/// One use of a skill in the view. The battle logic applies it as soon as it begins; its targets delay those events
/// until the clip reaches its hit, and then until the hit arrives at them.
/// </summary>
public sealed class SkillCast(UnitView caster)
{
    /// <summary>Default seconds from the clip's hit to the first target, and from each target to the next.</summary>
    public const float FirstHitDelay = 0.35f, NextHitDelay = 0.07f;
    const float CloseUpLinger = 0.15f, WindUpSpeed = 2;

    /// <summary>Seconds from the start of the battle logic's clip to its hit.</summary>
    public static float HitTime => Clip.Events[0].Time * Clip.Length;
    static Engine.Models.Clip Clip => RorazAnimator.BattleClip(RorazAnimationType.skilla);

    readonly List<UnitView> targets = [];
    readonly bool hasCloseUp =
        !caster.Unit.IsFriend && ReferenceEquals(BattleManager.Instance.SkillUse.Caster, caster.Unit);
    bool isDetached;

    public UnitView Caster => caster;
    public ActiveSkill Skill { get; } = caster.Unit.activeSkill!;
    public table_roraz_skill.Data.Values Row => Skill.skillTableInfo;
    /// <summary>
    /// The targets reached before the clip's hit, in the order of the battle logic. Dashes, charges and most shots
    /// reach theirs later.
    /// </summary>
    public IReadOnlyList<UnitView> Targets => targets;
    /// <summary>Progress of the clip toward its hit, from 0 to 1.</summary>
    public float WindUpProgress { get; private set; }
    public bool HasReachedHit { get; private set; }
    /// <summary>Seconds since the clip's hit.</summary>
    public float Age { get; private set; }
    public bool IsCloseUp => hasCloseUp && Age < CloseUpLinger;

    /// <summary>Adds a target. It delays its new events until the clip reaches its hit.</summary>
    internal void AddTarget(UnitView target)
    {
        if (!targets.Contains(target)) targets.Add(target);
    }

    /// <returns>True in the frame in which the clip reaches its hit.</returns>
    internal bool Step(float seconds)
    {
        if (HasReachedHit) Age += seconds;
        if (HasReachedHit || AdvanceWindUp(seconds)) return false;
        ReachHit();
        return true;
    }

    /// <returns>False once the clip has reached its hit.</returns>
    bool AdvanceWindUp(float seconds)
    {
        var unit = caster.Unit;
        if (!hasCloseUp || unit == null || !unit.IsAlive) return false;
        if (isDetached)
        {
            WindUpProgress += seconds * WindUpSpeed / HitTime;
            return WindUpProgress < 1;
        }
        float played = unit.Animator!.Playing is (RorazAnimationType.skilla, var time) ? time : 0;
        if (ReferenceEquals(BattleManager.Instance.SkillUse.Caster, unit))
        {
            WindUpProgress = played / HitTime;
            return WindUpProgress < 1;
        }

        // the battle logic cuts off a skill that has won the round, so the view plays the clip on its own
        caster.PlayOwnClip(RorazAnimationType.skilla, WindUpSpeed);
        isDetached = true;
        WindUpProgress = 0;
        return true;
    }

    internal void ReachHit()
    {
        HasReachedHit = true;
        for (int i = 0; i < targets.Count; i++) targets[i].DelayEvents(FirstHitDelay + i * NextHitDelay);
    }
}
