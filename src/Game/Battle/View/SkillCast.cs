using QZO.TBL;

namespace Game;

/// <summary>
/// One use of a skill as it is seen. The rules act as soon as it begins; whom they reach keeps that back until the clip has come
/// to its hit, where the skill breaks out, and then until its blow arrives.
/// </summary>
public sealed class SkillCast(UnitPicture caster)
{
    /// <summary>
    /// Unless a gesture says otherwise, the first target is struck so long after the hit, and the next ones so far
    /// apart.
    /// </summary>
    public const float FirstBlow = 0.35f, NextBlow = 0.07f;
    const float Lingers = 0.15f, WindUpSpeed = 2;

    /// <summary>Seconds of the rules' clip before its hit.</summary>
    public static float HitTime => Clip.Events[0].Time * Clip.Length;
    static Engine.Models.Clip Clip => RorazAnimator.Beat(RorazAnimationType.skilla);

    readonly List<UnitPicture> targets = [];
    readonly bool hasCloseUp = !caster.Unit.IsFriend && ReferenceEquals(BattleManager.Instance.SkillUse.Caster, caster.Unit);
    bool isAlone;

    public UnitPicture Caster => caster;
    public ActiveSkill Skill { get; } = caster.Unit.activeSkill!;
    public table_roraz_skill.Data.Values Row => Skill.skillTableInfo;
    /// <summary>Whom it has reached before it broke out, in the rules' order. Runs, charges and most shots reach theirs later.</summary>
    public IReadOnlyList<UnitPicture> Targets => targets;
    /// <summary>From 0 to 1 while its clip comes to the hit.</summary>
    public float WoundUp { get; private set; }
    public bool HasBrokenOut { get; private set; }
    /// <summary>Seconds since it broke out.</summary>
    public float Age { get; private set; }
    public bool IsCloseUp => hasCloseUp && Age < Lingers;

    /// <summary>What happens to it from now on is kept back until the skill breaks out.</summary>
    internal void Reach(UnitPicture target)
    {
        if (!targets.Contains(target)) targets.Add(target);
    }

    /// <returns>Whether it breaks out now.</returns>
    internal bool Step(float seconds)
    {
        if (HasBrokenOut) Age += seconds;
        if (HasBrokenOut || IsWindingUp(seconds)) return false;
        BreakOut();
        return true;
    }

    bool IsWindingUp(float seconds)
    {
        var unit = caster.Unit;
        if (!hasCloseUp || unit == null || !unit.IsAlive) return false;
        if (isAlone) return (WoundUp += seconds * WindUpSpeed / HitTime) < 1;
        float played = unit.Animator!.Playing is (RorazAnimationType.skilla, var time) ? time : 0;
        if (ReferenceEquals(BattleManager.Instance.SkillUse.Caster, unit)) return (WoundUp = played / HitTime) < 1;

        // a skill that has won the round ends there for the rules, and the picture plays it alone
        caster.Act(RorazAnimationType.skilla, WindUpSpeed);
        isAlone = true;
        WoundUp = 0;
        return true;
    }

    internal void BreakOut()
    {
        HasBrokenOut = true;
        for (int i = 0; i < targets.Count; i++) targets[i].LandIn(FirstBlow + i * NextBlow);
    }
}
