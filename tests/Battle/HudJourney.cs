using Engine;
using Game;

namespace Tests.Battle;

/// <summary>A battle played by pressing what its overlay shows.</summary>
public sealed class HudJourney : BattleJourney
{
    const int ThreeWaves = 10010104;

    static Widget Part(string name) => Stage.Find<Panel_battle_Hud>()!.Node.FindBelow(name)!.Get<Widget>()!;
    static bool IsPortrait(Widget widget) => widget.Get<UIBattlePortait>() != null;

    void Enter(BattleSetup setup)
    {
        Player.EnterBattle(setup);
        UntilFighting();
    }

    static Team Lasting(Team team)
    {
        foreach (var monster in team.Slots)
        {
            monster!.m_cStat.nHP = 1_000_000;
            monster.m_cStat.nAtk = 100;
        }
        return team;
    }

    /// <summary>It only strikes: no skill of its own comes between the player's.</summary>
    static Team Plain(Team team)
    {
        foreach (var monster in team.Slots) monster!.m_nSkillCost = team.MaxSP + 1;
        return team;
    }

    static BattleSetup Match(EBattleType type) =>
        BattleSetup.Versus(Lasting(Team.Of(1021215, 1041232)), Plain(Lasting(Team.Of(1181322))) with { Name = "Mina" }, type);

    /// <summary>Taps when the ring, as it is drawn, is so many times as wide as the band.</summary>
    void Aim(float width)
    {
        Press(IsPortrait, "a portrait that is ready", 60);
        Until(() => Battle.SkillUse.Circle.IsOpen && Part("Ring").Node.LocalScale.X <= width, "the ring");
        Tap(default);
    }

    [Fact]
    public void Skills_are_timed_by_the_ring_the_switches_work_and_the_menu_lets_one_fight_on()
    {
        Enter(Match(EBattleType.Altar));
        See("Mina");
        Aim(1.03f);
        See("PERFECT!", 1);
        See(Battle.SkillUse.Caster!.RorazData.m_strSkillName, 1);
        Aim(1.03f);
        See("+10%", 1);
        Aim(1.2f);
        See("GOOD", 1);
        See(Battle.Mine.SP.Text, 0);

        Press("Speed");
        Press("Menu");
        See(Battle.Clock.strRemainedTime);
        Assert.Equal(0, Clock.Scale);
        Press("Fight on");
        Until(static () => Clock.Scale == 1.5f, "the battle's speed", 2);
        Press("Auto");
        Assert.True(Battle.Controls is { IsAutoBattle: true, IsSpeedUp: true });
        Until(static () => Battle.SkillUse is { Caster.IsMyTeam: true, IsAimed: false }, "a skill that comes by itself", 60);
    }

    [Fact]
    public void Switches_and_menu_take_no_tap_while_a_round_opens_or_a_skill_runs_but_the_key_opens_the_menu_at_once()
    {
        string[] buttons = ["Auto", "Speed", "Menu"];
        Player.EnterBattle(Match(EBattleType.Altar) with { Auto = true });
        Until(static () => Battle.IsUnderWay, "the round's opening");
        RunFor(1);
        Assert.DoesNotContain(buttons, CanPress);
        UntilFighting();
        Player.Step();
        Assert.All(buttons, button => Assert.True(CanPress(button)));
        Assert.InRange(Part("Auto").Alpha, 0.55f, 0.65f); // they take taps at once, and light up slowly

        Until(static () => Battle.SkillUse.IsRunning, "a skill", 60);
        Player.Step();
        Assert.DoesNotContain(buttons, CanPress);
        Back();
        Assert.Equal((true, true), (Scene_Game.Instance!.IsShowMsgBox(), Battle.SkillUse.IsRunning));
        Press("Fight on");
        Until(static () => !Battle.SkillUse.IsRunning, "the end of the skill", 6);
    }

    [Fact]
    public void A_portrait_lights_up_slowly_and_only_while_a_tap_on_it_starts_its_skill()
    {
        Enter(Match(EBattleType.Altar));
        var portraits = Stage.FindAll<UIBattlePortait>();
        Until(() => portraits.TrueForAll(Shines), "two skills that are ready", 60);
        RunFor(0.25f);
        Assert.All(portraits, static portrait => Assert.Equal(1, Light(portrait)));
        Press(IsPortrait, "one of them");
        Player.Step();
        Assert.True(Battle.SkillUse.IsRunning);
        Assert.DoesNotContain(portraits, Shines);
        Until(() => portraits.Exists(Shines), "the other one", 10);
        Assert.False(Battle.SkillUse.IsRunning);
        Assert.InRange(Light(portraits.Find(Shines)!), 0, 0.1f);
        Press(IsPortrait, "it, while its light still comes", 0.1f);
        Assert.True(Battle.SkillUse.IsRunning);
    }

    static bool Shines(UIBattlePortait portrait) => Light(portrait) > 0;
    static float Light(UIBattlePortait portrait) =>
        portrait.Node.GetAllInChildren<Sprite>().Find(static sign => sign.Image == "hud-ready")?.Alpha ?? 0;

    [Fact]
    public void A_bonus_that_gives_way_to_the_helpers_is_told_to_do_so()
    {
        const int Sundrake = 1361125, Dewshell = 1021215; // who both give attack, as the set does
        Player.EnterBattle(BattleSetup.Adventure(ThreeWaves, Lasting(Team.Of(Sundrake, Sundrake, Sundrake)).WithSets()) with
        {
            Helper = new(Dewshell, 0),
        });
        See("The Dewshell bonus counts instead.");
        See("The Dewshell bonus replaces part of it.", 20);
        Assert.All(Battle.Mine.Lineup, static unit =>
            Assert.True(unit.ActiveBuffs.Single(static buff => buff is roraz_atk_r).sender!.IsFriend));
    }

    [Theory]
    [InlineData(1041231, "\nThe whole team is immune to burns.")] // and it alone from petrifying
    [InlineData(1221141, "\nThe whole team waits 3% less between skills.")] // and it alone gets up from a fall
    [InlineData(1241431, "")] // it would come back from a fall
    public void What_a_helper_could_only_use_itself_is_not_told(int helper, string told)
    {
        Player.EnterBattle(BattleSetup.Adventure(ThreeWaves, Team.Of(1021215)) with { Helper = new(helper, 0) });
        UntilFighting();
        Assert.Equal($"The whole team has 8% more attack.{told}", Part("leaderskill_desc").Node.Get<Label>()!.Text);
    }

    [Theory]
    [InlineData(1021215, 0)] // more attack for the whole battle, which a revival ends
    [InlineData(1011121, 1)] // more damage as each round begins
    [InlineData(1381115, 1)] // a firmness that outlasts it
    public void After_a_revival_a_leader_promises_only_what_it_still_gives(int leader, float seen)
    {
        Player.EnterBattle(BattleSetup.Adventure(ThreeWaves, Lasting(Team.Of(leader))) with { Helper = new(1021215, 0) });
        var words = Part("leaderskill_desc").Node.Parent!.Get<Widget>()!;
        Until(() => words.Alpha == 1, "what the leader gives");
        UntilFighting();
        RunFor(1);
        Battle.Revive_MyTeam();
        Until(static () => !Battle.IsWaitingForRevive, "the end of the revival");
        Decide(win: true);
        Until(static () => Battle.CurrentStateID == eFSM_Battle_State.RoundStarting, "the next wave", 30);
        RunFor(1);
        Assert.Equal(seen, words.Alpha);
        var name = seen == 0 ? "No leader effect" : Battle.Mine.leaderRoraz!.RorazData.m_strLeaderSkillName;
        Assert.Contains(Stage.Find<HudSkills>()!.Node.GetAllInChildren<Label>(), label => label.Text == name);
    }

    [Fact]
    public void The_words_of_a_skill_that_opens_a_round_take_the_place_of_the_leaders()
    {
        Player.EnterBattle(Match(EBattleType.Altar) with { Auto = true });
        var leaders = Part("leaderskill_desc").Node.Parent!.Get<Widget>()!;
        Until(() => leaders.Alpha == 1, "what the leader gives");
        foreach (var unit in Battle.Mine.Igrases) unit.activeSkill!.fCurrCoolTime = 0;
        UntilFighting();
        Until(static () => Battle.SkillUse.Caster is { IsMyTeam: true }, "the first skill", 0.15f);
        Player.Step();
        Assert.Equal(0, leaders.Alpha);
    }

    [Fact]
    public void Where_the_team_fights_alone_portraits_tell_as_much_as_ever_and_the_first_tap_is_told_so()
    {
        Enter(Match(EBattleType.BrakkaGo));
        Until(static () => Battle.bUsableSkill && Battle.Mine.Lineup[0].activeSkill!.IsReady, "a skill that is ready", 60);
        Player.Step();
        var unit = Battle.Mine.Lineup[0];
        var portrait = Stage.FindAll<UIBattlePortait>().Find(portrait => portrait.Owner_roraz == unit)!;
        Assert.True(portrait.Node.LocalPosition.Y > 0 && !Shines(portrait));
        Assert.Contains(portrait.Node.GetAllInChildren<Label>(), price => price.Text == $"{unit.activeSkill!.fCostSP}");
        Press(IsPortrait, "a portrait");
        See("fights by itself", 1);
        Until(() => !Shows("fights by itself"), "the end of these words");
        Press("Auto");
        RunFor(0.5f);
        Assert.False(Battle.SkillUse.IsAimed || !Battle.Controls.IsAutoBattle || Shows("fights by itself"));
    }

    [Fact]
    public void The_board_before_a_round_stays_as_long_at_a_higher_speed_and_behind_a_box()
    {
        Player.EnterBattle(Match(EBattleType.RankBattle) with { SpeedUp = true });
        Until(static () => Stage.Find<UI_RoundMsg>() != null, "the board");
        double from = Clock.RealTime;
        RunFor(1);
        Back();
        Until(static () => Stage.Find<UI_RoundMsg>() == null, "its end");
        Assert.Equal((true, 3f), (Scene_Game.Instance!.IsShowMsgBox(), MathF.Round((float)(Clock.RealTime - from), 1)));
    }

    [Fact]
    public void The_speed_that_is_chosen_in_a_lesson_leaves_auto_as_the_player_had_it()
    {
        Settings.IsAutoBattle = true;
        Settings.IsSpeedUp = false;
        Enter(BattleSetup.FieldLesson());
        Press("Speed");
        Assert.Equal((true, true), (Settings.IsAutoBattle, Settings.IsSpeedUp));
    }

    [Fact]
    public void In_a_wide_window_bars_stay_with_their_creatures_and_a_tap_beside_the_column_stops_the_ring()
    {
        Camera.SetWindowAspect(16 / 9f);
        Enter(Match(EBattleType.Altar));
        var far = BattleView.Instance.Of(Battle.Opponent.Lineup[0]);
        far.PositionOverride = new(7, 0, 0);
        RunFor(1);
        Assert.True(far.HeadOnScreen.X > Camera.ColumnWidth / 2);
        var bar = Stage.FindAll<Panel_Hud_HpController>().Find(bar => bar.Owner_roraz == far.Unit)!;
        Assert.Equal(far.HeadOnScreen.X, bar.Node.Position.X, 1f);

        Press(IsPortrait, "a portrait that is ready", 60);
        Until(static () => Battle.SkillUse.Circle is { IsOpen: true, Progress: > 0.1f }, "the ring");
        Tap(new(Camera.ScreenWidth / 2 - 50, 0));
        Assert.Equal(eSpiritGrade.good, Battle.SkillUse.Circle.Grade);
    }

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

    [Theory]
    [InlineData(EBattleType.Altar, false, 2, true)]
    [InlineData(EBattleType.BrakkaGo, false, 1, true)]
    [InlineData(EBattleType.CroudCastle, true, 1, false)]
    public void Opponents_show_SP_where_they_need_it_and_a_guided_player_has_no_menu(EBattleType type, bool guided, int gauges, bool menu)
    {
        Screens.m_bTutorial = guided;
        Enter(Match(type));
        Player.Step();
        var labels = Stage.Find<Panel_battle_Hud>()!.Node.GetAllInChildren<Label>();
        Assert.Equal((gauges, menu), (labels.Count(static label => label.Text.EndsWith($"/{Battle.Mine.SP.Max}")), CanPress("Menu")));
        Back();
        Assert.Equal(menu, Scene_Game.Instance!.IsShowMsgBox());
    }

    [Fact]
    public void A_reserve_takes_the_place_of_the_fallen_in_the_tray_and_numbers_are_used_again()
    {
        Enter(Match(EBattleType.CroudCastle) with { Mine = Lasting(Team.Of(1021215, 1041232, 1181322, 1161442, 1021216)) });
        var fallen = Battle.Mine.Lineup[1];
        fallen.Die(force: true);
        Until(() => !Battle.Mine.Lineup.Contains(fallen), "the reserve");
        int blows = 0;
        BattleView.Instance.Shown += (e, _) => blows += e.Kind == BattleEventKind.Damage ? 1 : 0;
        RunFor(25);
        var tray = Stage.FindAll<UIBattlePortait>().OrderBy(static portrait => portrait.Node.Position.X);
        Assert.Equal(Battle.Mine.Lineup, tray.Select(static portrait => portrait.Owner_roraz));
        Assert.Equal(5, Stage.FindAll<Panel_Hud_HpController>().Count);
        Assert.InRange(Stage.Find<UIDamageSpawner>()!.Node.Children.Count, 1, blows / 2);
    }

    [Fact]
    public void Numbers_that_come_together_move_apart()
    {
        var spawner = new Node("numbers").Add<UIDamageSpawner>();
        foreach (int bonus in (int[])[5, 1200, 33]) spawner.Spawn(default, bonus);
        RunFor(0.3f);
        var heights = spawner.Node.Children.Select(static number => number.LocalPosition.Y).Order().ToList();
        Assert.All(heights.Zip(heights.Skip(1)), static pair => Assert.InRange(pair.Second - pair.First, 80, 100));
    }

    [Fact]
    public void Ticks_that_come_together_are_one_number_for_each_unit_and_go_with_it()
    {
        Enter(Match(EBattleType.Altar));
        var spawner = new Node("numbers").Add<UIDamageSpawner>();
        var struck = BattleView.Instance.Of(Battle.Mine.Lineup[0]);
        spawner.Spawn(struck, UIDamage.Kind.Dot, 40);
        spawner.Spawn(BattleView.Instance.Of(Battle.Mine.Lineup[1]), UIDamage.Kind.Dot, 7);
        RunFor(0.4f);
        spawner.Spawn(struck, UIDamage.Kind.Dot, 2);
        spawner.Spawn(struck, UIDamage.Kind.Normal, 500);
        RunFor(0.2f);
        spawner.Spawn(struck, UIDamage.Kind.Dot, 3);
        Assert.Equal(["-3", "-42", "-7", "500"], Shown().Order(StringComparer.Ordinal));
        struck.VisibleOverride = false;
        RunFor(0.1f);
        Assert.Equal(["-7"], Shown());

        IEnumerable<string> Shown() => spawner.Node.GetAllInChildren<Label>().Select(static label => label.Text);
    }

    [Fact]
    public void Most_frames_of_a_fight_allocate_nothing()
    {
        Enter(Match(EBattleType.RankBattle) with { Opponent = Plain(Lasting(Team.Of(1181322))) });
        RunFor(3);
        int quiet = Enumerable.Range(0, 600).Count(static _ =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Stage.Step(1 / 60f);
            return GC.GetAllocatedBytesForCurrentThread() == before;
        });
        Assert.InRange(quiet, 500, 600);
    }

    [Fact]
    public void The_skill_test_goes_from_skill_to_skill_and_passes_over_what_is_no_monster()
    {
        var monsters = SkillTest.Monsters;
        Enter(SkillTest.Setup(monsters[0].m_nKey));
        var first = Battle;
        Press("Menu");
        Type("x\n");
        Assert.Same(first, Battle);

        Press("Menu");
        Press("Next");
        Press("OK");
        UntilFighting();
        Assert.Equal(monsters[1].m_nKey, Battle.Mine.Lineup.Single().RorazData.m_nKey);
        Aim(2);
        Aim(2);
        Assert.Equal(Battle.Mine.SP.Max, Battle.Mine.SP.Value);
    }
}
