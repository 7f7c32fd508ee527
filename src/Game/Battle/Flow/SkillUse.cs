using Engine;

namespace Game;

/// <summary>
/// The one skill that is being started: by itself, by the timing circle, or by a friend's helper. It is paid, shown in a close-up and
/// wound up while time stands still. However it ends (its unit may fall, or the round be over), everything goes on afterwards.
/// </summary>
public sealed class SkillUse : Component
{
    public const float FriendsEntrance = 2.5f;
    const float Gathering = 0.35f, LongestWindUp = 1.25f, LongestFollowThrough = 1;

    BattleManager battle = null!;

    public Roraz? Caster { get; private set; }
    /// <summary>A skill that lets no other begin for as long as it runs.</summary>
    public ActiveSkill? Holder { get; set; }
    public bool IsRunning => Caster is not null || Holder != null && Holder.IsRunning;
    /// <summary>It is the player's own, and the clock waits for it.</summary>
    public bool IsAimed { get; private set; }
    public TimingCircle Circle { get; } = new();

    bool MayGoOn => Caster is { IsAlive: true } && battle.IsFighting;

    protected override void OnCreate() => battle = Get<BattleManager>()!;

    /// <summary>Whether its skill could begin now.</summary>
    public bool IsEnforceSkill(Roraz unit) => battle.bUsableSkill && battle.IsFighting && !battle.TimeScaler.IsPaused &&
        unit is { IsAlive: true, IsUsedFriendSkill: false, activeSkill.IsReady: true } && unit.IsExistAliveTarget();

    public bool ProcessAutoSkill_AI(Roraz unit) => Pay(unit) && Run(Automatic(unit));
    public bool Aim(Roraz unit, bool tutorial = false) => Pay(unit) && Run(Aimed(unit, tutorial));
    public bool ProcessFriendSkill_AI(Roraz unit) => Pay(unit) && Run(Helping(unit));

    bool Pay(Roraz unit)
    {
        if (!IsEnforceSkill(unit)) return false;
        Caster = unit;
        unit.fSpiritAccuracy = 1;
        unit.Side.SP.Add(-unit.activeSkill!.fCostSP);
        unit.activeSkill.Spend();
        BattleEvents.Tell(new(BattleEventKind.SkillCalled, unit));
        return true;
    }

    bool Run(IEnumerator<Wait> use) => StartRoutine(Guard(use)) is not null;

    /// <summary>Steps a use for as long as it may go on, and puts everything back after it.</summary>
    IEnumerator<Wait> Guard(IEnumerator<Wait> use)
    {
        var unit = Caster;
        while (MayGoOn && use.MoveNext())
        {
            yield return Wait.Frame;
            if (!battle.TimeScaler.IsPaused) continue;
            bool ranOn = unit!.Animator is { RealTime: true }; // a helper has none
            unit.Animator?.RealTime = false; // or its clip would go on, and strike, behind the box
            while (battle.TimeScaler.IsPaused) yield return Wait.Frame;
            unit.Animator?.RealTime = ranOn;
        }
        Circle.Cancel();
        battle.TimeScaler.IsWindingUp = false;
        battle.FocusOnSkillTarget(null);
        Caster = null;
        IsAimed = false;
        if (unit == null || unit.Animator is not { } animator) yield break;
        animator.RealTime = false;
        animator.PlayAnimation2();
        if (unit.IsAlive && (battle.IsFighting || unit.State == eFSM_Roraz_State.NonAction)) unit.Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    // Each step of these is one frame.

    IEnumerator<Wait> Automatic(Roraz unit)
    {
        battle.FocusOnSkillTarget(unit);
        return Cast(unit);
    }

    IEnumerator<Wait> Aimed(Roraz unit, bool tutorial)
    {
        IsAimed = true;
        BattleSounds.Play(GameSoundManager.GameSound.snd_ui_skill);
        battle.FocusOnSkillTarget(unit);
        unit.Fsm.ChangeState(eFSM_Roraz_State.NonAction);
        unit.Animator!.PlayAtOnce(RorazAnimationType.idle);
        unit.Animator.StopAnimation();
        for (Circle.Open(tutorial); Circle.IsOpen; Circle.Step(Clock.RealDelta)) yield return Wait.Frame;

        unit.fSpiritAccuracy = Circle.fAccuracy;
        BattleEvents.Tell(new(BattleEventKind.SkillAimed, unit, Amount: Circle.nSpiritCombo, Name: Circle.Grade.ToString()));
        unit.Animator.PlayAnimation2();
        for (var cast = Cast(unit); cast.MoveNext();) yield return Wait.Frame;
    }

    IEnumerator<Wait> Cast(Roraz unit)
    {
        var animator = unit.Animator!;
        unit.activeSkill!.OnEnter();
        animator.RealTime = true;
        for (float time = 0; time < Gathering; time += Clock.Delta) yield return Wait.Frame;

        battle.TimeScaler.IsWindingUp = true;
        animator.KeepPlaying(RorazAnimationType.skilla);
        for (float time = 0; time <= LongestWindUp && !animator.HasPlayed(RorazAnimationType.skilla); time += Clock.RealDelta)
        {
            yield return Wait.Frame;
            animator.UpdateAnimation(Clock.RealDelta);
        }
        animator.RealTime = battle.TimeScaler.IsWindingUp = false;

        battle.FocusOnSkillTarget(null);
        for (float time = 0; time < LongestFollowThrough && animator.IsCurrentPlay(RorazAnimationType.skilla)
            && !animator.HasPlayed(RorazAnimationType.skilla); time += Clock.RealDelta) yield return Wait.Frame;
    }

    IEnumerator<Wait> Helping(Roraz unit)
    {
        for (float time = 0; time <= FriendsEntrance; time += Clock.RealDelta) yield return Wait.Frame;
        unit.activeSkill!.OnEnter();
        unit.IsUsedFriendSkill = true;
    }
}
