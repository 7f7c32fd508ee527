using Engine;

namespace Game;

/// <summary>
/// Starts skills, one at a time: automatically, by the timing circle, or for a helper. The cost is paid first. Then
/// the unit charges the skill in a close-up while time stands still (helpers skip this). Time and camera return to
/// normal even if the unit falls or the round ends meanwhile.
/// </summary>
public sealed class SkillUse : Component
{
    public const float HelperEntranceTime = 2.5f;
    const float WindUpDelay = 0.35f, MaxWindUpTime = 1.25f, MaxFollowThroughTime = 1;

    BattleManager battle = null!;

    public Roraz? Caster { get; private set; }
    /// <summary>A skill that prevents all others from starting while it runs.</summary>
    public ActiveSkill? BlockingSkill { get; set; }
    public bool IsRunning => Caster is not null || BlockingSkill != null && BlockingSkill.IsRunning;
    /// <summary>True while the player uses a skill with the timing circle. The clock is stopped then.</summary>
    public bool IsAimed { get; private set; }
    /// <summary>True once the player's team has used a skill in this battle.</summary>
    public bool HasPlayerUsedSkill { get; private set; }
    public TimingCircle Circle { get; } = new();

    bool CanContinue => Caster is { IsAlive: true } && battle.IsFighting;

    protected override void OnCreate() => battle = Get<BattleManager>()!;

    /// <summary>True if the unit's skill can start now.</summary>
    public bool IsEnforceSkill(Roraz unit) =>
        battle.bUsableSkill && battle.IsFighting && !battle.TimeScaler.IsPaused
        && unit is { IsAlive: true, IsUsedFriendSkill: false, activeSkill.IsReady: true }
        && unit.IsExistAliveTarget();

    public bool ProcessAutoSkill_AI(Roraz unit) => PayCost(unit) && Run(CastAutomatically(unit));
    public bool Aim(Roraz unit, bool tutorial = false) => PayCost(unit) && Run(CastWithCircle(unit, tutorial));
    public bool ProcessFriendSkill_AI(Roraz unit) => PayCost(unit) && Run(CastAsHelper(unit));

    bool PayCost(Roraz unit)
    {
        if (!IsEnforceSkill(unit)) return false;
        Caster = unit;
        HasPlayerUsedSkill |= unit.IsMyTeam;
        unit.fSpiritAccuracy = 1;
        unit.Side.SP.Add(-unit.activeSkill!.fCostSP);
        unit.activeSkill.StartCooldown();
        BattleEvents.Raise(new(BattleEventKind.SkillCalled, unit));
        return true;
    }

    bool Run(IEnumerator<Wait> steps) => StartRoutine(RunAndRestore(steps)) is not null;

    /// <summary>Runs the start of a skill while it can continue, then restores time, camera and animation.</summary>
    IEnumerator<Wait> RunAndRestore(IEnumerator<Wait> steps)
    {
        var unit = Caster;
        while (CanContinue && steps.MoveNext())
        {
            yield return Wait.Frame;
            if (!battle.TimeScaler.IsPaused) continue;
            bool wasRealTime = unit!.Animator is { RealTime: true }; // helpers have no animator
            unit.Animator?.RealTime = false; // otherwise its clip would continue behind the dialog, and hit
            while (battle.TimeScaler.IsPaused) yield return Wait.Frame;
            unit.Animator?.RealTime = wasRealTime;
        }
        Circle.Cancel();
        battle.TimeScaler.IsWindingUp = false;
        battle.FocusOnSkillTarget(null);
        Caster = null;
        IsAimed = false;
        if (unit == null || unit.Animator is not { } animator) yield break;
        animator.RealTime = false;
        animator.PlayAnimation2();
        if (unit.IsAlive && (battle.IsFighting || unit.State == eFSM_Roraz_State.NonAction))
            unit.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    // RunAndRestore advances these coroutines by one step in each frame, whatever they yield.

    IEnumerator<Wait> CastAutomatically(Roraz unit)
    {
        battle.FocusOnSkillTarget(unit);
        return Cast(unit);
    }

    IEnumerator<Wait> CastWithCircle(Roraz unit, bool tutorial)
    {
        IsAimed = true;
        BattleSounds.Play(GameSoundManager.GameSound.snd_ui_skill);
        battle.FocusOnSkillTarget(unit);
        unit.Fsm.ChangeState(eFSM_Roraz_State.NonAction);
        unit.Animator!.PlayAtOnce(RorazAnimationType.idle);
        unit.Animator.StopAnimation();
        for (Circle.Open(tutorial); Circle.IsOpen; Circle.Step(Clock.RealDelta)) yield return Wait.Frame;

        unit.fSpiritAccuracy = Circle.fAccuracy;
        BattleEvents.Raise(new(
            BattleEventKind.SkillAimed, unit, Amount: Circle.nSpiritCombo, Name: Circle.Grade.ToString()));
        unit.Animator.PlayAnimation2();
        for (var cast = Cast(unit); cast.MoveNext();) yield return Wait.Frame;
    }

    IEnumerator<Wait> Cast(Roraz unit)
    {
        var animator = unit.Animator!;
        unit.activeSkill!.OnEnter();
        animator.RealTime = true;
        for (float time = 0; time < WindUpDelay; time += Clock.Delta) yield return Wait.Frame;

        battle.TimeScaler.IsWindingUp = true;
        animator.KeepPlaying(RorazAnimationType.skilla);
        for (float time = 0; time <= MaxWindUpTime && !animator.HasPlayed(RorazAnimationType.skilla);
            time += Clock.RealDelta)
        {
            yield return Wait.Frame;
            animator.UpdateAnimation(Clock.RealDelta);
        }
        animator.RealTime = battle.TimeScaler.IsWindingUp = false;

        battle.FocusOnSkillTarget(null);
        for (float time = 0; time < MaxFollowThroughTime && IsClipUnfinished(); time += Clock.RealDelta)
            yield return Wait.Frame;

        bool IsClipUnfinished() =>
            animator.IsCurrentPlay(RorazAnimationType.skilla) && !animator.HasPlayed(RorazAnimationType.skilla);
    }

    IEnumerator<Wait> CastAsHelper(Roraz unit)
    {
        for (float time = 0; time <= HelperEntranceTime; time += Clock.RealDelta) yield return Wait.Frame;
        unit.activeSkill!.OnEnter();
        unit.IsUsedFriendSkill = true;
    }
}
