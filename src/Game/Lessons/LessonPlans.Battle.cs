using Engine;

namespace Game;

// The first battle: two skills with the timing circle, then the player continues without help.
public static partial class LessonPlans
{
    [Text(Count = 5)] const int MorningTale = 2000;    // the title and the pages

    static BattleManager Battle => BattleManager.Instance;
    static TimingCircle Circle => Battle.SkillUse.Circle;

    static bool IsBattleOver() => Battle.CurrentStateID == eFSM_Battle_State.BattleEnding;

    static Step[] FirstBattle() =>
    [
        Step.Tell(MorningTale, nameof(TaleOfMorning)).Frozen(),
        Step.Await(static () => Battle.IsFighting),
        Step.Say(2700).Frozen(),
        .. TeachSkill(slot: 0, ready: 2710, ring: 2720, mark: 2730),
        .. TeachSkill(slot: 3, ready: 2740, ring: 2750),
        Step.Await(static () => Progress.m_nTutorialStep[(int)ETutorialType.NewRenew] > 0).Interactive(),
        Step.Say(2760).Unless(static () => !Scene_Game.Instance!.IsWon),
        Step.Say(2765).Unless(static () => Scene_Game.Instance!.IsWon),
        Step.Do(static () => Screens.ChangeScene(eSCENE_TYPE.TUTORIALBRAKKAGO)),
    ];

    /// <summary>The steps in which the player starts a unit's skill and taps its timing ring.</summary>
    /// <param name="ready">The dialogue when the skill can be used.</param>
    /// <param name="ring">The dialogue before the ring begins to close.</param>
    /// <param name="mark">The dialogue while the ring waits at its mark; 0 for none.</param>
    static Step[] TeachSkill(int slot, int ready, int ring, int mark = 0)
    {
        Roraz? Unit() => Battle.Mine.GetRoraz(slot) is { IsAlive: true } unit ? unit : null;
        bool IsReady() => Unit() is { } unit && Battle.SkillUse.IsEnforceSkill(unit);
        Node? Portrait() => Stage.FindAll<UIBattlePortait>().Find(portrait => portrait.Owner_roraz == Unit())?.Node;
        static Node? Ring() => Stage.Find<Panel_BattleSpirit>()?.Node.FindBelow("Ring");
        var tapRing = Step.Tap(Ring, static () => Battle.Controls.OnClickSpirit())
            .Until(static () => !Circle.IsOpen)
            .Unless(static () => !Circle.IsOpen);
        bool isSkillStarted = false;
        Step[] startSkill =
        [
            Step.Await(() => isSkillStarted || IsReady() || Unit() is null || IsBattleOver()),
            Step.Tap(Portrait, () => isSkillStarted = Battle.Controls.ClickActiveSkill(Unit()!, tutorial: true))
                .Saying(ready)
                .Frozen()
                .Until(() => !IsReady()).Unless(() => isSkillStarted || !IsReady()),
        ];
        return
        [
            // up to three attempts: a rival's skill that begins in the same frame ends the step before the tap
            .. startSkill, .. startSkill, .. startSkill,
            Step.Say(ring).Frozen().Bright().About(Ring)
                .Unless(static () => !Circle.IsOpen)
                .OnEnter(static () => Circle.IsPaused = true),
            Step.Await(static () => !Circle.IsOpen || Circle.IsNearBand)
                .OnEnter(static () => Circle.IsPaused = false),
            tapRing with { Dialogue = mark, IsFrozen = mark != 0 },
        ];
    }
}
