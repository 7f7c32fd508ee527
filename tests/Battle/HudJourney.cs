/*
 * Drives real battles through the HUD and checks what a player sees: the ring that times skills,
 * portraits, buttons, bonus texts, damage numbers and the banner. A test typically builds a setup
 * with Match, starts it through Enter or Player.EnterBattle, and then alternates input (Press,
 * Tap, Back) with waiting (Until, RunFor, Player.Step) before it reads widgets. Battle, Stage,
 * Clock and Settings are shared static state, so settings and window shape have to be in place
 * before the battle starts. The HUD shows a change of the battle's state only after a frame has
 * passed, which is why many checks follow a single step.
 */
using Engine;
using Game;

namespace Tests.Battle;

/// <summary>Plays battles through the controls of the HUD.</summary>
public sealed class HudJourney : BattleJourney
{
    /// <summary>
    /// Tests of helpers and revivals need a stage with more than one wave, so that a won round
    /// leads to another one instead of ending the battle.
    /// </summary>
    const int ThreeWaves = 10010104;

    /// <summary>
    /// Throws if the HUD is not open or has no node of that name, so it may be used only after a
    /// battle was entered.
    /// </summary>
    static Widget Part(string name) => Stage.Find<Panel_battle_Hud>()!.Node.FindBelow(name)!.Get<Widget>()!;
    /// <summary>
    /// Lets Press choose by component instead of by name: whichever portrait can be pressed will
    /// do.
    /// </summary>
    static bool IsPortrait(Widget widget) => widget.Get<UIBattlePortait>() != null;

    void Enter(BattleSetup setup)
    {
        Player.EnterBattle(setup);
        UntilFighting();
    }

    /// <summary>
    /// Changes the monsters of the given team and returns the same team. A million health against
    /// an attack of 100 keeps units alive through long waits, so fights end only when a test
    /// decides them. Empty slots are not allowed here.
    /// </summary>
    static Team Durable(Team team)
    {
        foreach (var monster in team.Slots)
        {
            monster!.m_cStat.nHP = 1_000_000;
            monster.m_cStat.nAtk = 100;
        }
        return team;
    }

    /// <summary>Makes the skills of a team too expensive, so that it only has normal attacks.</summary>
    static Team WithoutSkills(Team team)
    {
        // One more than the team's maximum SP can never be saved up: with a maximum of 10, a skill
        // would cost 11.
        foreach (var monster in team.Slots) monster!.m_nSkillCost = team.MaxSP + 1;
        return team;
    }

    /// <summary>
    /// Two durable monsters with skills face a single one whose skills are priced out of reach, so
    /// where SP is charged, a skill that runs comes from the player's side. The name Mina is there
    /// to be looked for on the screen.
    /// </summary>
    static BattleSetup Match(EBattleType type) =>
        BattleSetup.Versus(Durable(Team.Of(1021215, 1041232)),
            WithoutSkills(Durable(Team.Of(1181322))) with { Name = "Mina" }, type);

    /// <summary>Starts a skill, and taps when the ring is the given number of times as wide as the band.</summary>
    void Aim(float width)
    {
        // The ring opens only after a portrait was pressed, and it shrinks towards the band.
        // Waiting for a scale of at most the width therefore taps on the first frame that is
        // narrow enough: 1.03 is nearly on the band, 1.2 is clearly early.
        Press(IsPortrait, "a portrait that is ready", 60);
        Until(() => Battle.SkillUse.Circle.IsOpen && Part("Ring").Node.LocalScale.X <= width, "the ring");
        Tap(default);
    }

    [Fact]
    public void The_ring_times_skills_and_the_buttons_for_speed_menu_and_auto_battle_work()
    {
        Enter(Match(EBattleType.Altar));
        See("Mina");
        Aim(1.03f);
        See("PERFECT!", 1);
        See(Battle.SkillUse.Caster!.RorazData.m_strSkillName, 1);
        // A second perfect tap in a row shows the bonus of 10%. The third tap, at 1.2 times the
        // band's width, is early enough to be only good.
        Aim(1.03f);
        See("+10%", 1);
        Aim(1.2f);
        See("GOOD", 1);
        See(Battle.Mine.SP.Text, 0);

        // Speeding up before the menu opens makes the later check meaningful: the menu stops the
        // clock at 0, and closing it has to bring back 1.5, not the normal speed.
        Press("Speed");
        Press("Menu");
        See(Battle.Clock.strRemainedTime);
        Assert.Equal(0, Clock.Scale);
        Press("Fight on");
        Until(static () => Clock.Scale == 1.5f, "the battle's speed", 2);
        Press("Auto");
        Assert.True(Battle.Controls is { IsAutoBattle: true, IsSpeedUp: true });
        // A skill of the player's team that nobody aims can come only from the automatic mode that
        // was just switched on.
        Until(static () => Battle.SkillUse is { Caster.IsMyTeam: true, IsAimed: false },
            "an automatic skill", 60);
    }

    [Fact]
    public void The_buttons_are_disabled_before_a_round_and_during_a_skill_but_the_back_key_opens_the_menu()
    {
        string[] buttons = ["Auto", "Speed", "Menu"];
        // Auto-battle makes a skill start later without a tap, at a time when the test only
        // watches the buttons.
        Player.EnterBattle(Match(EBattleType.Altar) with { Auto = true });
        Until(static () => Battle.IsUnderWay, "the round's opening");
        // One second into the opening the round has not started, so the buttons are present but
        // must still refuse presses.
        RunFor(1);
        Assert.DoesNotContain(buttons, CanPress);
        UntilFighting();
        // The HUD enables its buttons in the frame after the fight begins. A longer wait would
        // miss the low alpha that is checked below.
        Player.Step();
        Assert.All(buttons, button => Assert.True(CanPress(button)));
        Assert.InRange(Part("Auto").Alpha, 0.55f, 0.65f); // they take taps immediately, but light up slowly

        Until(static () => Battle.SkillUse.IsRunning, "a skill", 60);
        Player.Step();
        Assert.DoesNotContain(buttons, CanPress);
        // The back key does not go through the disabled menu button. The skill has to be still
        // running behind the dialog, and to finish once the dialog is closed.
        Back();
        Assert.Equal((true, true), (Scene_Game.Instance!.IsShowMsgBox(), Battle.SkillUse.IsRunning));
        Press("Fight on");
        Until(static () => !Battle.SkillUse.IsRunning, "the end of the skill", 6);
    }

    [Fact]
    public void A_portrait_lights_up_slowly_and_only_while_a_tap_starts_its_skill()
    {
        Enter(Match(EBattleType.Altar));
        var portraits = Stage.FindAll<UIBattlePortait>();
        // Both portraits must be lit at once, so that one is left to light up again after the
        // other has been used.
        Until(() => portraits.TrueForAll(IsLit), "two skills that are ready", 60);
        // A quarter of a second is enough for the light to fade in from 0 to 1.
        RunFor(0.25f);
        Assert.All(portraits, static portrait => Assert.Equal(1, LightAlpha(portrait)));
        Press(IsPortrait, "one of them");
        Player.Step();
        Assert.True(Battle.SkillUse.IsRunning);
        Assert.DoesNotContain(portraits, IsLit);
        // While the first skill runs, a tap could not start another, so no portrait may be lit.
        // The second one lights up only when that skill is over, which the next line confirms.
        Until(() => portraits.Exists(IsLit), "the other one", 10);
        Assert.False(Battle.SkillUse.IsRunning);
        // The light has only just begun to fade in. The press that follows has a limit of 0.1 s,
        // which proves that a tap counts from the first moment and not from full brightness.
        Assert.InRange(LightAlpha(portraits.Find(IsLit)!), 0, 0.1f);
        Press(IsPortrait, "the same portrait, while its light fades in", 0.1f);
        Assert.True(Battle.SkillUse.IsRunning);
    }

    /// <summary>
    /// Any alpha above 0 counts as lit, even in the first frame of the fade.
    /// </summary>
    static bool IsLit(UIBattlePortait portrait) => LightAlpha(portrait) > 0;
    /// <summary>
    /// A portrait without the sign for readiness counts as dark instead of failing the test.
    /// </summary>
    static float LightAlpha(UIBattlePortait portrait) =>
        portrait.Node.GetAllInChildren<Sprite>().Find(static sign => sign.Image == "hud-ready")?.Alpha ?? 0;

    [Fact]
    public void A_bonus_that_the_helpers_bonus_replaces_has_a_note_about_it()
    {
        const int Sundrake = 1361125, Dewshell = 1021215; // both give attack, as the set does
        // Three equal monsters complete a set, so attack bonuses come from the leader, the set and
        // the helper at once.
        var team = Durable(Team.Of(Sundrake, Sundrake, Sundrake)).WithSets();
        Player.EnterBattle(BattleSetup.Adventure(ThreeWaves, team) with { Helper = new(Dewshell, 0) });
        // The leader's bonus is replaced as a whole, while the set loses only a part, so the two
        // notes have different words.
        See("The Dewshell bonus counts instead.");
        See("The Dewshell bonus replaces part of it.", 20);
        // Single fails on none and on two or more, so every unit must have exactly one attack
        // buff, and its sender has to be the helper.
        Assert.All(Battle.Mine.Lineup, static unit =>
            Assert.True(unit.ActiveBuffs.Single(static buff => buff is roraz_atk_r).sender!.IsFriend));
    }

    /// <summary>
    /// The first line of the text comes from the leader, and the helper may add a second. Comparing
    /// the whole text makes a bonus that serves only the helper itself fail the test, because it
    /// would add another line.
    /// </summary>
    [Theory]
    [InlineData(1041231, "\nThe whole team is immune to burns.")] // its other bonus protects only itself
    [InlineData(1221141, "\nThe whole team waits 3% less between skills.")] // its other bonus revives only itself
    [InlineData(1241431, "")] // its only bonus revives only itself
    public void A_bonus_that_only_the_helper_itself_could_use_is_not_shown(int helper, string otherBonus)
    {
        Player.EnterBattle(BattleSetup.Adventure(ThreeWaves, Team.Of(1021215)) with { Helper = new(helper, 0) });
        UntilFighting();
        Assert.Equal($"The whole team has 8% more attack.{otherBonus}",
            Part("leaderskill_desc").Node.Get<Label>()!.Text);
    }

    /// <summary>
    /// The alpha is the one expected in the wave after the revival: 1 if the leader skill is still
    /// of use, 0 if nothing of it is left. The helper gives an attack bonus in each case, which
    /// ends with the revival too.
    /// </summary>
    [Theory]
    [InlineData(1021215, 0)] // more attack for the whole battle, which a revival ends
    [InlineData(1011121, 1)] // more damage at the start of each round
    [InlineData(1381115, 1)] // resistance to knock-backs, which outlasts a revival
    public void After_a_revival_only_leader_skills_that_still_work_are_shown(int leader, float alpha)
    {
        Player.EnterBattle(
            BattleSetup.Adventure(ThreeWaves, Durable(Team.Of(leader))) with { Helper = new(1021215, 0) });
        // The parent is what fades, together with the text in it, so its alpha tells whether the
        // text is visible.
        var leaderText = Part("leaderskill_desc").Node.Parent!.Get<Widget>()!;
        // The text has to be fully visible once in each case. Otherwise an alpha of 0 at the end
        // could also mean that it had never appeared.
        Until(() => leaderText.Alpha == 1, "the text of the leader skill");
        UntilFighting();
        RunFor(1);
        Battle.Revive_MyTeam();
        Until(static () => !Battle.IsWaitingForRevive, "the end of the revival");
        DecideRound(win: true);
        // The text belongs to the opening of a round, so it is checked one second into that state
        // of the next wave.
        Until(static () => Battle.CurrentStateID == eFSM_Battle_State.RoundStarting, "the next wave", 30);
        RunFor(1);
        Assert.Equal(alpha, leaderText.Alpha);
        // The list of skills has to agree with the text: it names the leader skill, or says that
        // there is none in effect.
        var name = alpha == 0 ? "No leader effect" : Battle.Mine.leaderRoraz!.RorazData.m_strLeaderSkillName;
        Assert.Contains(Stage.Find<HudSkills>()!.Node.GetAllInChildren<Label>(), label => label.Text == name);
    }

    [Fact]
    public void The_text_of_a_skill_at_the_start_of_a_round_replaces_that_of_the_leader_skills()
    {
        Player.EnterBattle(Match(EBattleType.Altar) with { Auto = true });
        var leaderText = Part("leaderskill_desc").Node.Parent!.Get<Widget>()!;
        Until(() => leaderText.Alpha == 1, "the text of the leader skill");
        // Without a cooldown the skills are ready when the round starts. This has to happen before
        // the fight begins, or auto-battle would not use one within the 0.15 s allowed below.
        foreach (var unit in Battle.Mine.Igrases) unit.activeSkill!.fCurrCoolTime = 0;
        UntilFighting();
        Until(static () => Battle.SkillUse.Caster is { IsMyTeam: true }, "the first skill", 0.15f);
        // One frame is all the text gets: it must vanish at once, since a fade would leave an
        // alpha above 0.
        Player.Step();
        Assert.Equal(0, leaderText.Alpha);
    }

    [Fact]
    public void With_auto_battle_locked_portraits_still_show_their_state_and_the_first_tap_explains_the_lock()
    {
        Enter(Match(EBattleType.BrakkaGo));
        Until(static () => Battle.bUsableSkill && Battle.Mine.Lineup[0].activeSkill!.IsReady,
            "a skill that is ready", 60);
        Player.Step();
        var unit = Battle.Mine.Lineup[0];
        var portrait = Stage.FindAll<UIBattlePortait>().Find(portrait => portrait.Owner_roraz == unit)!;
        // A raised portrait shows that the skill is ready. It stays dark because light promises
        // that a tap starts the skill, which the lock prevents.
        Assert.True(portrait.Node.LocalPosition.Y > 0 && !IsLit(portrait));
        Assert.Contains(portrait.Node.GetAllInChildren<Label>(), price =>
            price.Text == $"{unit.activeSkill!.fCostSP}");
        Press(IsPortrait, "a portrait");
        See("fights by itself", 1);
        Until(() => !Shows("fights by itself"), "the end of the message");
        // The message was explained by the tap on the portrait, so this second tap has to stay
        // silent and leave auto-battle on. Half a second gives a wrong message time to appear.
        Press("Auto");
        RunFor(0.5f);
        Assert.False(Battle.SkillUse.IsAimed || !Battle.Controls.IsAutoBattle || Shows("fights by itself"));
    }

    [Fact]
    public void The_banner_before_a_round_stays_equally_long_at_a_higher_speed_and_behind_a_dialog()
    {
        Player.EnterBattle(Match(EBattleType.RankBattle) with { SpeedUp = true });
        Until(static () => Stage.Find<UI_RoundMsg>() != null, "the banner");
        // Real time ignores both the higher speed and the pause of the dialog. The banner has to
        // last 3.0 s by this clock, although a dialog opens after the first second.
        double from = Clock.RealTime;
        RunFor(1);
        Back();
        Until(static () => Stage.Find<UI_RoundMsg>() == null, "the end of the banner");
        Assert.Equal((true, 3f),
            (Scene_Game.Instance!.IsShowMsgBox(), MathF.Round((float)(Clock.RealTime - from), 1)));
    }

    [Fact]
    public void Changing_the_speed_in_a_lesson_keeps_the_players_auto_battle_setting()
    {
        // The two settings start with different values, so that overwriting one with the other, or
        // saving the lesson's own auto-battle mode, would show.
        Settings.IsAutoBattle = true;
        Settings.IsSpeedUp = false;
        Enter(BattleSetup.FieldLesson());
        Press("Speed");
        Assert.Equal((true, true), (Settings.IsAutoBattle, Settings.IsSpeedUp));
    }

    [Fact]
    public void In_a_wide_window_health_bars_follow_their_units_and_a_tap_beside_the_column_stops_the_ring()
    {
        Camera.SetWindowAspect(16 / 9f);
        Enter(Match(EBattleType.Altar));
        var far = BattleView.Instance.Of(Battle.Opponent.Lineup[0]);
        // Places the opponent outside the column in the middle of the screen, where only a wide
        // window shows it. The check of its head's position makes sure that this really happened.
        far.PositionOverride = new(7, 0, 0);
        RunFor(1);
        Assert.True(far.HeadOnScreen.X > Camera.ColumnWidth / 2);
        var bar = Stage.FindAll<Panel_Hud_HpController>().Find(bar => bar.Owner_roraz == far.Unit)!;
        Assert.Equal(far.HeadOnScreen.X, bar.Node.Position.X, 1f);

        Press(IsPortrait, "a portrait that is ready", 60);
        Until(static () => Battle.SkillUse.Circle is { IsOpen: true, Progress: > 0.1f }, "the ring");
        // Horizontal positions count from the middle, so this is 50 units from the right edge and
        // beside the column. A grade of good proves that the tap reached the ring.
        Tap(new(Camera.ScreenWidth / 2 - 50, 0));
        Assert.Equal(eSpiritGrade.good, Battle.SkillUse.Circle.Grade);
    }

    /// <summary>
    /// Costs are shown with one decimal at most: 0.66 becomes 0.7, and a whole number such as 2 has
    /// no decimal.
    /// </summary>
    [Theory]
    [InlineData(0.66f, "0.7")]
    [InlineData(2, "2")]
    public void A_portrait_never_shows_a_cheap_skill_as_free(float cost, string shown)
    {
        Enter(Match(EBattleType.Altar));
        var unit = Battle.Mine.Lineup[0];
        unit.activeSkill!.fCostSP = cost;
        Player.Step();
        var portrait = Stage.FindAll<UIBattlePortait>().Find(portrait => portrait.Owner_roraz == unit)!;
        Assert.Contains(portrait.Node.GetAllInChildren<Label>(), label => label.Text == shown);
    }

    /// <summary>
    /// The gauges are counted by their labels, which end in a slash and the maximum SP. At the
    /// altar both sides have one; in the other two cases only the player does.
    /// </summary>
    [Theory]
    [InlineData(EBattleType.Altar, false, 2, true)]
    [InlineData(EBattleType.BrakkaGo, false, 1, true)]
    [InlineData(EBattleType.CroudCastle, true, 1, false)]
    public void Opponents_show_their_SP_only_if_their_skills_cost_any_and_a_tutorial_has_no_menu(
        EBattleType type, bool isTutorial, int gaugeCount, bool hasMenu)
    {
        Screens.m_bTutorial = isTutorial;
        Enter(Match(type));
        Player.Step();
        var labels = Stage.Find<Panel_battle_Hud>()!.Node.GetAllInChildren<Label>();
        Assert.Equal((gaugeCount, hasMenu),
            (labels.Count(static label => label.Text.EndsWith($"/{Battle.Mine.SP.Max}")), CanPress("Menu")));
        // The back key must not offer a way around the missing button, so it opens the menu only
        // where the button works.
        Back();
        Assert.Equal(hasMenu, Scene_Game.Instance!.IsShowMsgBox());
    }

    [Fact]
    public void A_reserves_portrait_replaces_that_of_a_fallen_unit_and_damage_numbers_are_reused()
    {
        // One monster more than can fight at once, so that a reserve is waiting when a unit falls.
        var team = Durable(Team.Of(1021215, 1041232, 1181322, 1161442, 1021216));
        Enter(Match(EBattleType.CroudCastle) with { Mine = team });
        var fallen = Battle.Mine.Lineup[1];
        fallen.Die(force: true);
        Until(() => !Battle.Mine.Lineup.Contains(fallen), "the reserve");
        int hits = 0;
        BattleView.Instance.Shown += (e, _) => hits += e.Kind == BattleEventKind.Damage ? 1 : 0;
        RunFor(25);
        // Sorted from left to right, the portraits must match the order of the lineup, so the
        // reserve has to appear in the place of the fallen unit.
        var portraits = Stage.FindAll<UIBattlePortait>().OrderBy(static portrait => portrait.Node.Position.X);
        Assert.Equal(Battle.Mine.Lineup, portraits.Select(static portrait => portrait.Owner_roraz));
        // Four own units and the single opponent: the bar of the fallen unit must not stay behind.
        Assert.Equal(5, Stage.FindAll<Panel_Hud_HpController>().Count);
        // If each hit left a node of its own, there would be about as many nodes as hits. At most
        // half as many means that finished numbers are used again.
        Assert.InRange(Stage.Find<UIDamageSpawner>()!.Node.Children.Count, 1, hits / 2);
    }

    [Fact]
    public void Overlapping_numbers_move_apart()
    {
        // A spawner of its own, without a battle, holds nothing but the three numbers that start
        // at the same point.
        var spawner = new Node("numbers").Add<UIDamageSpawner>();
        foreach (int bonus in (int[])[5, 1200, 33]) spawner.Spawn(default, bonus);
        RunFor(0.3f);
        var heights = spawner.Node.Children.Select(static number => number.LocalPosition.Y).Order().ToList();
        // Pairs each height with the next higher one. Three numbers give two gaps, and both must
        // be between 80 and 100.
        Assert.All(heights.Zip(heights.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 80, 100));
    }

    [Fact]
    public void Ticks_of_damage_add_up_to_one_number_for_each_unit_and_disappear_with_it()
    {
        Enter(Match(EBattleType.Altar));
        // Damage of the running battle goes to the HUD's own spawner, so only the numbers spawned
        // here are counted.
        var spawner = new Node("numbers").Add<UIDamageSpawner>();
        var unit = BattleView.Instance.Of(Battle.Mine.Lineup[0]);
        spawner.Spawn(unit, UIDamage.Kind.Dot, 40);
        spawner.Spawn(BattleView.Instance.Of(Battle.Mine.Lineup[1]), UIDamage.Kind.Dot, 7);
        RunFor(0.4f);
        // After 0.4 s the 2 still joins the 40 and makes 42. The 3 comes 0.6 s after the first
        // tick and starts a new number, although the last tick was only 0.2 s earlier. Normal
        // damage and the other unit's ticks stay apart.
        spawner.Spawn(unit, UIDamage.Kind.Dot, 2);
        spawner.Spawn(unit, UIDamage.Kind.Normal, 500);
        RunFor(0.2f);
        spawner.Spawn(unit, UIDamage.Kind.Dot, 3);
        Assert.Equal(["-3", "-42", "-7", "500"], Shown().Order(StringComparer.Ordinal));
        // Hiding the unit removes its three numbers, including the 500, and leaves that of the
        // other unit.
        unit.VisibleOverride = false;
        RunFor(0.1f);
        Assert.Equal(["-7"], Shown());

        IEnumerable<string> Shown() => spawner.Node.GetAllInChildren<Label>().Select(static label => label.Text);
    }

    [Fact]
    public void Most_frames_of_a_fight_allocate_nothing()
    {
        Enter(Match(EBattleType.RankBattle));
        // Leaves out the start of the fight, when objects are still being created for the first
        // time.
        RunFor(3);
        // Ten seconds at 60 frames a second. A frame counts only if the thread's total of
        // allocated bytes did not change at all, and up to 100 of the 600 may allocate.
        int framesWithoutAllocation = Enumerable.Range(0, 600).Count(static _ =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Stage.Step(1 / 60f);
            return GC.GetAllocatedBytesForCurrentThread() == before;
        });
        Assert.InRange(framesWithoutAllocation, 500, 600);
    }

    [Fact]
    public void The_skill_test_steps_through_all_skills_and_ignores_unknown_monsters()
    {
        var monsters = SkillTest.Monsters;
        Enter(SkillTest.CreateSetup(monsters[0].m_nKey));
        // Keeps the instance, because an unknown key must leave this very battle running and not
        // start an equal one.
        var first = Battle;
        Press("Menu");
        Type("x\n");
        Assert.Same(first, Battle);

        Press("Menu");
        Press("Next");
        Press("OK");
        UntilFighting();
        Assert.Equal(monsters[1].m_nKey, Battle.Mine.Lineup.Single().RorazData.m_nKey);
        // The grade does not matter here, so the tap comes when the ring is still twice as wide as
        // the band. Two skills in a row must leave the SP full.
        Aim(2);
        Aim(2);
        Assert.Equal(Battle.Mine.SP.Max, Battle.Mine.SP.Value);
    }
}
