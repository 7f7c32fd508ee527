using Engine;
using Engine.Models;
using Game;
using Workbench;
using static Game.BattleEventKind;

namespace Tests.Battle;

public sealed class ViewTests : BattleTest
{
    readonly List<BattleEvent> shown = [];

    static BattleView View => BattleView.Instance;

    public ViewTests() => Desktop.Play.Prepare(Desktop.Options.Read([])!);

    BattleSimulation Watch(BattleSetup setup, params Team[] later)
    {
        var simulation = new BattleSimulation(setup, withView: true, later);
        View.Shown += (e, _) => shown.Add(e);
        return simulation;
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_same_order_gives_the_same_battle_watched_or_not_and_all_of_it_is_shown_once(bool fast)
    {
        var setup = BattleSetup.Adventure(ThreeWaves, Team.Of(Starters)) with { Auto = true, SpeedUp = fast, Seed = 3 };
        var unseen = Record(new BattleSimulation(setup));
        Assert.Equal(unseen, Record(Watch(setup)));

        Assert.Contains(Events, static e => e.Kind == SkillHits);
        foreach (var unit in Events.Select(static e => e.Unit).Distinct())
            Assert.Equal(Of(Events, unit), Of(shown, unit));
        Assert.Empty(Logged);

        static IEnumerable<BattleEvent> Of(List<BattleEvent> events, Roraz? unit) =>
            events.Where(e =>
                ReferenceEquals(e.Unit, unit)
                    && e.Kind is Damage or BattleEventKind.Heal or Dodge or BuffOn or BuffOff or Fall);
    }

    sealed class Onlooker : Component
    {
        public Action Look = static () => { };
        protected override void OnUpdate() => Look();
    }

    [Fact]
    public void Who_only_watches_a_battle_is_refused_its_luck()
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting())));
        var look = View.Node.Add<Onlooker>();
        look.Look = static () => Battle.Mine.Lineup[0].StartRoutine(Draw());
        Assert.Throws<InvalidOperationException>(() => Seconds(1));
        look.Destroy();

        void Listen(BattleEvent e) => BattleRandom.Percent();
        BattleEvents.Raised += Listen;
        try { Assert.Throws<InvalidOperationException>(() => Seconds(10)); }
        finally { BattleEvents.Raised -= Listen; }
        simulation.Run(() => Told(Damage).Count() > 3);

        static IEnumerator<Wait> Draw() { BattleRandom.Percent(); yield break; }
    }

    [Theory]
    [InlineData(1), InlineData(10_000_000)]
    public void A_skill_is_seen_to_strike_after_its_clip_even_when_it_has_long_won_the_round(int health)
    {
        var theirs = Lasting(2);
        foreach (var one in theirs.Slots) one!.m_cStat.nHP = health;
        var simulation = Fighting(Watch(BattleSetup.Versus(Films.Cast(3, "kilndrake"), theirs))); // it roars at all
        var caster = Battle.Mine.Lineup[0];
        var struck = View.Of(Battle.Opponent.Lineup[1]);
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        Battle.Mine.SP.Add(10);
        caster.activeSkill!.fCurrCoolTime = 0;
        foreach (var unit in Battle.Opponent.Igrases) unit.fBaseDodgeRate = -1;
        var before = struck.Health;
        var place = struck.Home;
        simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(caster));
        Assert.True(struck.Unit.Hp < before);

        simulation.Run(static () => View.Cast is { Age: > SkillCast.FirstHit / 2 });
        Assert.Equal((before, true), (struck.Health, struck.IsStanding));
        Assert.Equal(place.X, struck.Home.X, 0.01f);
        Assert.DoesNotContain(shown, static e => e.Kind is Damage or Fall or RoundEnds);

        Seconds(1.2f);
        Assert.Equal((struck.Unit.Hp, health == 1), (struck.Health, struck.HasFallen));
        Assert.Equal(health == 1, shown.SkipWhile(static e => e.Kind != Fall).Any(static e => e.Kind == RoundEnds));
    }

    [Fact]
    public void Whoever_hops_or_leaves_a_cyclone_as_a_skill_begins_comes_down_before_that_strikes()
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Films.Cast(3, "kilndrake"), Lasting(2))));
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        simulation.Run(static () => Battle.bUsableSkill);
        var foes = Battle.Opponent.Lineup.ConvertAll(View.Of);
        DeBuff.Give(nameof(Roraz.eDebuff.buff_cyclone), foes[0].Unit, Battle.Mine.Lineup[0], 0, 50);
        simulation.Run(() => foes[0].Unit.State == eFSM_Roraz_State.Tornado);
        Battle.Mine.SP.Add(10);
        Battle.Mine.Lineup[0].activeSkill!.fCurrCoolTime = 0;
        simulation.Run(() => foes[0].Unit.State != eFSM_Roraz_State.Tornado);
        foes[1].Push(new(0, 1, 0));
        simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(Battle.Mine.Lineup[0]));
        Assert.All(foes, static foe => Assert.InRange(foe.Feet.Y, 0.3f, 2));
        simulation.Run(static () => View.Cast is { HasReachedHit: true });
        Assert.All(foes, static foe => Assert.Equal((true, 0), (foe.IsDelayingEvents, MathF.Round(foe.Feet.Y, 1))));
    }

    [Fact]
    public void A_blow_that_is_on_its_way_does_not_wait_for_the_next_skill()
    {
        // whose roars take their time to cross the field
        var simulation = Fighting(Watch(BattleSetup.Versus(Films.Cast(3, "kilndrake", "kilndrake"), Lasting())));
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        foreach (var unit in Battle.Opponent.Igrases) unit.fBaseDodgeRate = -1;
        foreach (var caster in Battle.Mine.Lineup)
        {
            Battle.Mine.SP.Add(10);
            caster.activeSkill!.fCurrCoolTime = 0;
            simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(caster));
        }
        simulation.Run(static () => View.Cast!.WindUpProgress > 0.9f);
        Assert.Equal((8, 4), (Told(SkillHits).Count(), shown.Count(static e => e.Kind == SkillHits)));
    }

    [Fact]
    public void A_statue_stays_one_under_blows_and_when_another_status_ends_first()
    {
        Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting())));
        var statue = View.Of(Battle.Opponent.Lineup[0]);
        DeBuff.Give(nameof(Roraz.eDebuff.buff_petrificant), statue.Unit, Battle.Mine.Lineup[0], 0, 500);
        DeBuff.Give(nameof(Roraz.eDebuff.buff_slow), statue.Unit, Battle.Mine.Lineup[0], 0, 50);
        Seconds(0.4f);
        var pose = Pose();
        Assert.True(Stone() > 0);
        Seconds(0.4f);
        Assert.Equal(eFSM_Roraz_State.Idle, statue.Unit.State);
        statue.PlayHit(Colour.White, freeze: 0.1f);
        for (int i = 0; i < 30; i++)
        {
            Seconds(BattleSimulation.FrameTime);
            Assert.True(Stone() >= statue.Skin.A);
        }
        Assert.Equal(pose, Pose());

        float Pose() => statue.Body.Get<Animator>()!.LatestTime;
        int Stone() => statue.Body.GetAllInChildren<MeshShape>()[0].Flash.A;
    }

    [Fact]
    public void Whatever_its_user_was_doing_a_skill_breaks_out_while_time_stands_still()
    {
        int skills = 0;
        var simulation = Watch(BattleSetup.Versus(Lasting(), Lasting()) with { Auto = true });
        View.ReachedHit += cast => Assert.True(Battle.TimeScaler.IsWindingUp || cast.Caster.Unit.IsInCrowdControl(), $"skill {skills}");
        View.ReachedHit += _ => skills++;
        simulation.Run(() => skills == 30);
    }

    [Fact]
    public void A_model_strikes_with_the_rules_however_long_its_clip_and_catches_up_after_a_hold()
    {
        Clip slow = new("atk", 3, false, [], [new(RorazAnimator.NormalHit, 1, 0.9f)]);
        Figure.Find = name => new(name, [new("body", -1, default, null)], new("toy", [new("idle", 1, true, [], []), slow]));
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(1), Lasting(1))));
        Battle.Opponent.Lineup[0].Stop_CoAttackTime();
        var striker = View.Of(Battle.Mine.Lineup[0]);
        simulation.Run(() => striker.Unit.Animator!.IsCurrentPlay(RorazAnimationType.atk));
        striker.Freeze(0.1f);
        simulation.Run(() => Told(Strikes).Any());
        Assert.Equal(0.9f, striker.Body.Get<Animator>()!.NormalizedTime, 0.04f);
    }

    [Fact]
    public void Watching_blows_and_shots_allocates_nothing()
    {
        Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting())));
        Battle.Opponent.AutoSkill.IsAutoBattle = BattleSounds.On = false;
        Seconds(100);
        Events.Clear();
        shown.Clear();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Seconds(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Contains(shown, static e => e is { Kind: Damage, Source.IsRanged: true });
    }

    [Fact]
    public void The_camera_keeps_all_who_stand_in_view_and_closes_in_on_a_skill_that_is_aimed()
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting(2))));
        Assert.All(View.UnitViews, static unitView => Assert.InRange(unitView.FeetOnScreen.X, -500, 500));
        float far = View.Camera.Zoom;

        var star = View.Of(Battle.Mine.Lineup[0]);
        star.Unit.activeSkill!.fCurrCoolTime = 0;
        simulation.Run(() => Battle.SkillUse.Aim(star.Unit));
        Seconds(1.2f);
        Assert.Equal((star, 1), (View.CloseUp, View.CloseUpDim));
        var face = View.Camera.ToScreen(star.Feet + star.ToFace);
        Assert.True(System.Numerics.Vector2.Distance(face, new(0, 340)) < 5, $"its face is at {face}, not in the circle");
        Assert.InRange(340, star.FeetOnScreen.Y, star.HeadOnScreen.Y);
        Assert.True(View.Camera.Zoom > 1.5f * far);

        star.Unit.KnockBack(eKnockType.knockback); // by a charge that no close-up stops
        Seconds(0.7f);
        Assert.Equal((true, null, star), (Battle.SkillUse.Circle.IsOpen, Battle.SkillTarget, View.CloseUp));
    }

    /// <summary>The leader's skill, with a touch of the circle after a second.</summary>
    static void Aim(BattleSimulation simulation)
    {
        var star = Battle.Mine.Lineup[0];
        star.activeSkill!.fCurrCoolTime = 0;
        Battle.Mine.SP.Add(10);
        simulation.Run(() => Battle.SkillUse.Aim(star));
        Seconds(1);
        Battle.SkillUse.Circle.OnClickSpirit();
    }

    [Fact]
    public void However_fast_the_camera_draws_back_it_shows_nothing_beyond_the_ground()
    {
        var large = Films.Cast(3, "plopjelly", "mossgate", "nightveil", "flarewing");
        foreach (var one in large.Slots) one!.m_cStat.nHP = 1_000_000;
        var simulation = Fighting(Watch(BattleSetup.Versus(large, large)));
        Aim(simulation);
        simulation.Run(static () => View.Cast is { Age: > 0.1f } && View.CloseUp is null);
        foreach (var unit in Battle.Mine.Igrases) unit.Position = unit.Position with { X = Battle.Terrain.fLeft };
        foreach (var unit in Battle.Opponent.Igrases) unit.Position = unit.Position with { X = Battle.Terrain.fRight };
        Seconds(0.1f);
        Fell(Battle.Opponent);
        for (int frame = 0; frame < 120; frame++)
        {
            Seconds(BattleSimulation.FrameTime);
            Assert.InRange(View.Camera.Edge - View.Camera.LeftEdge, 0, View.Camera.GroundWidth + 0.01f);
        }
    }

    [Fact]
    public void Whom_an_aimed_skill_fells_as_the_last_is_in_the_picture_when_it_strikes()
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Films.Cast(3, "kettleback", "brookstone", "starowl", "clovercat"), Weak())));
        foreach (var unit in Battle.Mine.Igrases) unit.Stop_CoAttackTime();
        foreach (var unit in Battle.Opponent.Igrases) unit.fBaseDodgeRate = -1;
        List<float> struck = [];
        View.Shown += (e, unit) => { if (e is { Kind: Fall, Unit.IsMyTeam: false }) struck.Add(unit!.FeetOnScreen.X); };
        Aim(simulation);
        simulation.Run(() => shown.Exists(static e => e.Kind == RoundEnds));
        Assert.Equal(4, struck.Count);
        Assert.All(struck, static x => Assert.InRange(x, -540, 540));
    }

    [Fact]
    public void A_team_is_soon_in_the_picture_also_when_the_camera_has_yet_to_move()
    {
        Watch(BattleSetup.Versus(Lasting(), Lasting()));
        Seconds(1);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.InRange(View.Of(unit).FeetOnScreen.X, -540, 540));
    }

    [Theory]
    [InlineData(4), InlineData(1)]
    public void From_the_entrance_to_the_first_skills_nobody_drops_out_of_a_hop_or_is_thrown_forward_in_one(int each)
    {
        var simulation = Watch(BattleSetup.Versus(Lasting(each), Lasting(each)) with { Auto = true });
        Dictionary<UnitView, (float Height, float Ahead)> places = [];
        simulation.Run(() =>
        {
            foreach (var one in View.UnitViews
                .Where(static one => one.IsStanding && one.PositionOverride is not { Y: > 0 }))
            {
                var before = places.GetValueOrDefault(one);
                float ahead = one.Facing * (one.Feet.X - one.Home.X);
                Assert.InRange(one.Feet.Y, before.Height - 0.3f, before.Height + 0.3f);
                if (ahead > before.Ahead + 0.5f) Assert.Equal(0, before.Height, 0.01f);
                places[one] = (one.Feet.Y, ahead);
            }
            return View.Cast is { HasReachedHit: true };
        });
        Assert.Equal(2 * each, places.Count);
    }

    [Theory]
    [InlineData(Camera.ColumnAspect), InlineData(17 / 7f)]
    public void A_rock_rolls_through_the_whole_picture_and_below_all_who_leap_over_it(float window)
    {
        Camera.SetWindowAspect(window);
        Wayside.Bag.PutNext("Boulder");
        var simulation = Fighting(Watch(BattleSetup.Adventure(ThreeWaves, Strong()) with { Auto = true }));
        Node? rock = null;
        simulation.Run(() => (rock = Stage.Find<Way>()!.Roadside.Children.FirstOrDefault(static thing => thing.Name == "rock")) != null);
        HashSet<UnitView> met = [];
        simulation.Run(() =>
        {
            foreach (var friend in View.UnitViews.Where(one => one.Unit.IsMyTeam && Math.Abs(one.Feet.X - rock!.Position.X) < 0.5f))
            {
                met.Add(friend);
                Assert.InRange(friend.Offset.Y, 2, 3);
            }
            return rock!.Position.X < View.Camera.LeftEdge - 2;
        });
        Assert.Equal(4, met.Count);
    }

    [Theory]
    [InlineData("Onlooker", Camera.ColumnAspect), InlineData("Onlooker", 16 / 9f), InlineData("Onlooker", 21 / 9f)]
    [InlineData("Hurdle", 21 / 9f), InlineData("Puddles", 21 / 9f)]
    public void What_is_met_by_the_way_stays_behind_and_never_vanishes_in_sight(string scene, float window)
    {
        const float rearmost = -9;
        Camera.SetWindowAspect(window);
        var simulation = Fighting(Watch(BattleSetup.Adventure(ThreeWaves, Strong()) with { Auto = true }));
        List<Node> things = [];
        int met = 0;
        simulation.Run(() =>
        {
            Wayside.Bag.PutNext(scene);
            Assert.All(things, static thing => Assert.True(thing != null));
            things = [.. Stage.Find<Way>()!.Roadside.Children.Where(static thing =>
                thing.Position.X > View.Camera.LeftEdge && thing.Position.X < View.Camera.Edge)];
            met += things.Count;
            if (Battle.IsFighting) Assert.All(things, static thing => Assert.True(thing.Position.X < rearmost));
            return Told(RoundBegins).Count() == 3;
        });
        Assert.True(met > 0);
    }

    [Fact]
    public void When_the_next_opponents_are_late_nothing_comes_to_stand_among_those_who_fight()
    {
        Wayside.Bag.PutNext("Hurdle");
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting())));
        var way = Stage.Find<Way>()!;
        way.SetOff(View.Ground.ClearingDistance, seconds: 5, formedAt: 1);
        simulation.Run(() => way.Progress > 0.6f);
        way.StartRoutine(Wayside.Next(way));
        Seconds(0.1f);
        Assert.Empty(way.Roadside.Children);
    }

    [Fact]
    public void Nothing_happens_by_the_way_to_a_team_that_has_been_given_up_there()
    {
        Wayside.Bag.PutNext("Leapfrog");
        var simulation = Fighting(Watch(BattleSetup.Versus(Strong(), Weak(), EBattleType.CroudCastle) with { Auto = true }, Weak()));
        var way = Stage.Find<Way>()!;
        simulation.Run(() => way.Foes.Count > 0);
        Battle.SurrenderBattle();
        simulation.Run();
        Assert.Equal("win lose", Rounds);
    }

    [Fact]
    public void A_scout_runs_out_of_the_widest_picture()
    {
        Camera.SetWindowAspect(21 / 9f);
        Wayside.Bag.PutNext("Scout");
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting())));
        var scout = View.Of(Battle.Opponent.Lineup[0]);
        var way = Stage.Find<Way>()!;
        way.SetOff(View.Ground.ClearingDistance, seconds: 5, formedAt: 1);
        way.Foes = [scout];
        way.StartRoutine(Wayside.Next(way));
        float last = 0;
        simulation.Run(() =>
        {
            if (scout.IsVisible) last = scout.Feet.X;
            return !scout.IsVisible;
        });
        Assert.True(last > View.Camera.Edge);
    }

    [Theory]
    [InlineData(EBattleType.Adventure, false), InlineData(EBattleType.Adventure, true), InlineData(EBattleType.CroudCastle, false)]
    public void After_a_won_round_the_team_goes_on_in_sight_and_meets_the_next_opponents(EBattleType type, bool fast)
    {
        var setup = type == EBattleType.Adventure
            ? BattleSetup.Adventure(ThreeWaves, Strong())
            : BattleSetup.Versus(Strong(), Weak(), type);
        var simulation = Fighting(Watch(setup with { Auto = true, SpeedUp = fast }, Weak()));
        float start = View.Camera.BackdropScroll;
        simulation.Run(() => shown.Exists(static e => e.Kind == RoundEnds));
        var team = View.UnitViews.Where(static unitView => unitView is { IsStanding: true, Unit.IsMyTeam: true }).ToList();
        Assert.NotEmpty(team);
        simulation.Run(() =>
        {
            Assert.All(team, static friend => Assert.True(friend.IsVisible));
            return Told(RoundBegins).Count() == 2;
        });
        Assert.Equal(View.Ground.ClearingDistance, View.Camera.BackdropScroll - start, 0.05f);
        Assert.Equal(Battle.Opponent.Igrases.Count,
            View.UnitViews.Count(static unitView => unitView is { IsStanding: true, Unit.IsMyTeam: false }));
        Seconds(0.1f);
        Assert.All(View.UnitViews,
            static unitView => Assert.Equal((null, null), (unitView.VisibleOverride, unitView.PositionOverride)));
        Assert.All(team, static friend => Assert.True(System.Numerics.Vector3.Distance(friend.Home, friend.LogicPosition) < 0.5f));
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void When_the_ponds_chain_goes_on_after_all_those_who_stand_there_make_room_for_the_next(bool won)
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting(), EBattleType.PondMoon), Lasting(), Lasting()));
        for (int round = 0; round < 2; round++)
        {
            if (won) Battle.Opponent.Lineup[1].Die(force: true);
            else Fell(Battle.Mine);
            Battle.Clock.Step(9999);
            Seconds(3);
            // also after a win on time no loser is among the winners
            Assert.Equal([won], Standing().Select(static one => one.Who.Unit.IsMyTeam).Distinct());
            Seconds(5);
            ((PondChecker)Battle.battleRoundEndChecker).OnChallengeSavePoint();
            for (int frame = 0; frame < 115; frame++)
            {
                var standing = Standing();
                Assert.True(standing.Count > 0 || frame > 100, $"bare ice after {frame} frames");
                Seconds(BattleSimulation.FrameTime);
                Assert.All(standing, static one => Assert.True(one.Who.IsStanding || Math.Abs(one.X) > 540, $"gone at {one.X}"));
            }
            Assert.Empty(Standing());
            for (int frame = 0; !Battle.IsFighting; frame++)
            {
                Assert.True(frame < 1200);
                Assert.All(View.UnitViews, static one => Assert.False(one.IsStanding && one.Unit == null));
                Seconds(BattleSimulation.FrameTime);
            }
        }
        Assert.Equal((8, won), (Standing().Count, simulation.IsOver && Battle.nCurrWave == 2));

        static List<(UnitView Who, float X)> Standing() =>
            [.. View.UnitViews.Where(static one => one.IsStanding).Select(static one => (one, one.FeetOnScreen.X))];
    }

    [Theory]
    [InlineData(2, 1), InlineData(4, 2)]
    public void Two_winners_stand_side_by_side_and_four_in_two_rows(int winners, int rows)
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Strong(winners), Weak())));
        Fell(Battle.Opponent);
        simulation.Run();
        Assert.Equal(rows, View.UnitViews
            .Where(static unitView => unitView.IsStanding)
            .CountBy(static unitView => MathF.Round(unitView.Home.Z, 1))
            .Count());
    }

    [Theory]
    [InlineData("Fieldmap_Tree"), InlineData("Fieldmap_Sun"), InlineData("Fieldmap_Dark"), InlineData("Fieldmap_Castle")]
    public void On_the_way_between_two_clearings_nobody_walks_through_things(string ground)
    {
        const float flower = 0.7f, half = 0.6f;
        Fighting(Watch(BattleSetup.Versus(Lasting(), Lasting())));
        var lanes = View.UnitViews.Where(static unitView => unitView.Unit.IsMyTeam).Select(static unitView => unitView.Lane).ToList();
        Assert.Equal(4, lanes.Distinct().Count());
        var inTheWay = Desktop.Play.Models.Find(ground + "Beside")!.Parts
            .SelectMany(static part => part.Mesh?.Positions ?? [])
            .Where(point => point.Y > flower && lanes.Exists(lane => Math.Abs(point.Z - lane) < half));
        Assert.Empty(inTheWay);
    }

    [Fact]
    public void A_reserve_that_is_called_at_the_end_of_a_round_catches_up_on_the_way()
    {
        var simulation = Fighting(Watch(BattleSetup.Versus(Lasting(6), Lasting(), EBattleType.CroudCastle), Weak()));
        Battle.Mine.Lineup[1].Die(force: true);
        Fell(Battle.Opponent);
        simulation.Run(() => Told(RoundBegins).Count() == 2);
        Assert.Contains(Battle.Mine.GetRoraz(4), Battle.Mine.Lineup);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.True(View.Of(unit).IsStanding));
        Seconds(0.5f);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.InRange(View.Of(unit).FeetOnScreen.X, -540, 540));
    }

    [Fact]
    public void A_round_that_nobody_survives_leads_on_too()
    {
        var simulation = Fighting(Watch(BattleSetup.Adventure(ThreeWaves, Lasting())));
        simulation.Revivals = 1;
        Fell(Battle.Mine);
        Fell(Battle.Opponent);
        simulation.Run(() => Told(RoundBegins).Count() == 2 && Battle.Mine.CountAlive() == 4);
        Seconds(2);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.True(View.Of(unit).IsStanding));
        Assert.Empty(Logged);
    }

    [Fact]
    public void Nothing_happens_twice_on_the_way_before_everything_has_and_that_is_kept()
    {
        int all = Wayside.Names.Count();
        Prefs.Remove("wayside");
        Assert.True(all >= 16);
        var dealt = Enumerable.Range(0, 3 * all).Select(static _ => Wayside.Bag.Next()).ToList();
        Assert.All(dealt.Chunk(all), static round => Assert.Distinct(round));
        Assert.All(dealt.Zip(dealt.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Contains(dealt[^1], File.ReadAllText(Path.Combine(Device.DataFolder, "preferences.json")));
    }

    [Fact]
    public void Walking_allocates_nothing()
    {
        var simulation = Fighting(Watch(BattleSetup.Adventure(ThreeWaves, Strong()) with { Auto = true }));
        BattleSounds.On = false;
        simulation.Run(() => shown.Exists(static e => e.Kind == RoundEnds));
        Seconds(1.5f);
        int loud = Enumerable.Range(0, 240).Count(static _ =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            Stage.Step(BattleSimulation.FrameTime);
            return GC.GetAllocatedBytesForCurrentThread() != before;
        });
        Assert.InRange(loud, 0, 60); // the next opponents are made, and something happens by the way
    }

    List<string> Record(BattleSimulation simulation)
    {
        List<string> lines = [];
        Events.Clear();
        simulation.Run(() =>
        {
            while (lines.Count < Events.Count) lines.Add($"{Clock.Frame} {Events[lines.Count]} {Events[lines.Count].Unit?.Position.X}");
            return false;
        });
        return lines;
    }
}
