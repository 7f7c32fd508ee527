/*
 * Runs battles with a view attached and checks that what the view shows agrees with what the
 * battle logic did. A test builds a setup, creates the simulation through CreateWithView, which
 * also starts recording the shown events, and then steps time with Seconds or with Run until a
 * condition holds. Events holds what the logic raised and shown what the view has played so far,
 * so the gap between the two lists is what the timing tests measure. Battle, View, Wayside.Bag,
 * Camera and Stage are reached statically, so a forced model or first window shape is set before
 * the simulation is created. Many conditions passed to Run also act or assert at each call.
 */
using Engine;
using Engine.Models;
using Game;
using Workbench;
using static Game.BattleEventKind;

namespace Tests.Battle;

public sealed class ViewTests : BattleTest
{
    /// <summary>
    /// Filled by the handler that CreateWithView attaches, in the order in which the view shows the
    /// events. An event can be in Events for some time before it appears here, as the view holds
    /// back hits until their clip reaches them.
    /// </summary>
    readonly List<BattleEvent> shown = [];

    /// <summary>
    /// Static and read at each use, so that static lambdas can reach the view without capturing the
    /// test.
    /// </summary>
    static BattleView View => BattleView.Instance;

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so this preparation runs
    /// before each of them, with options read from an empty argument list.
    /// </summary>
    public ViewTests() => Desktop.Play.Prepare(Desktop.Options.Read([])!);

    /// <summary>
    /// The handler is attached after the constructor has run, because the view is looked up through
    /// View; an event shown during construction would not be recorded. The teams in later are
    /// passed on to the simulation as the opponents of later rounds.
    /// </summary>
    BattleSimulation CreateWithView(BattleSetup setup, params Team[] later)
    {
        var simulation = new BattleSimulation(setup, withView: true, later);
        View.Shown += (e, _) => shown.Add(e);
        return simulation;
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_same_setup_gives_the_same_battle_with_or_without_a_view_and_each_event_is_shown_once(bool fast)
    {
        // The fixed seed makes the two runs comparable: both draw the same random numbers as long
        // as the view draws none.
        var setup = BattleSetup.Adventure(ThreeWaves, Team.Of(Starters));
        setup = setup with { Auto = true, SpeedUp = fast, Seed = 3 };
        // The run without a view comes first because Record clears Events. After the second run,
        // Events holds the events of the battle with the view, which are the ones to compare with
        // shown.
        var withoutView = Record(new BattleSimulation(setup));
        Assert.Equal(withoutView, Record(CreateWithView(setup)));

        // Guards against an empty success: without a skill, the delayed showing of hits would not
        // have been tested.
        Assert.Contains(Events, static e => e.Kind == SkillHits);
        // Compared unit by unit because the view may delay the events of one unit and not those of
        // another. The order across units can therefore differ, but the order and number for a
        // single unit cannot.
        foreach (var unit in Events.Select(static e => e.Unit).Distinct())
            Assert.Equal(Of(Events, unit), Of(shown, unit));
        Assert.Empty(Logged);

        // The alternatives after "is" form one pattern, so the unit check applies to all six
        // kinds. Other kinds are left out of the comparison.
        static IEnumerable<BattleEvent> Of(List<BattleEvent> events, Roraz? unit) =>
            events.Where(e =>
                ReferenceEquals(e.Unit, unit)
                    && e.Kind is Damage or BattleEventKind.Heal or Dodge or BuffOn or BuffOff or Fall);
    }

    /// <summary>
    /// Runs a delegate in the frame update of a node, so that a test can act as if it were part of
    /// the view. The empty default keeps it harmless until OnFrame is assigned.
    /// </summary>
    sealed class FrameHook : Component
    {
        public Action OnFrame = static () => { };
        protected override void OnUpdate() => OnFrame();
    }

    [Fact]
    public void The_view_and_event_handlers_cannot_use_the_random_numbers_of_the_battle()
    {
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable())));
        var hook = View.Node.Add<FrameHook>();
        // Draw is an iterator, so calling it draws nothing yet; the number is requested when the
        // routine is first advanced. This covers a draw that view code hides in a routine of a
        // battle unit.
        hook.OnFrame = static () => Battle.Mine.Lineup[0].StartRoutine(Draw());
        Assert.Throws<InvalidOperationException>(() => Seconds(1));
        // Without this, the hook would start another such routine at each later frame and the rest
        // of the test would throw.
        hook.Destroy();

        void Listen(BattleEvent e) => BattleRandom.Percent();
        BattleEvents.Raised += Listen;
        // The event is static, so the handler has to be removed even if the assertion fails;
        // otherwise it would throw in the run below and in later tests.
        try { Assert.Throws<InvalidOperationException>(() => Seconds(10)); }
        finally { BattleEvents.Raised -= Listen; }
        // The refused draws must not have broken the battle: it still has to produce damage.
        simulation.Run(() => EventsOf(Damage).Count() > 3);

        static IEnumerator<Wait> Draw() { BattleRandom.Percent(); yield break; }
    }

    /// <summary>
    /// With a health of 1 the skill defeats both enemies and decides the round at once in the
    /// logic; with 10,000,000 they survive. In both cases the view has to hold back the result
    /// until the clip reaches the hit.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(10_000_000)]
    public void The_damage_of_a_skill_is_shown_after_its_clip_even_if_it_has_already_won_the_round(int health)
    {
        var theirs = Durable(2);
        foreach (var one in theirs.Slots) one!.m_cStat.nHP = health;
        // its skill hits all enemies
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Films.CreateTeam(3, "kilndrake"), theirs)));
        var caster = Battle.Mine.Lineup[0];
        var target = View.Of(Battle.Opponent.Lineup[1]);
        // Their own skills are switched off so that the only cast in the view is the one under
        // test.
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        Battle.Mine.SP.Add(10);
        caster.activeSkill!.fCurrCoolTime = 0;
        // A dodged hit would leave the health unchanged and fail the check below, hence a rate
        // below zero.
        foreach (var unit in Battle.Opponent.Igrases) unit.fBaseDodgeRate = -1;
        var before = target.Health;
        var position = target.Home;
        // The condition is the action itself: it is tried again until the skill is accepted, which
        // the added SP and the cleared cooldown make possible. The logic has then already applied
        // the damage, as the next check shows.
        simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(caster));
        Assert.True(target.Unit.Hp < before);

        // Half the delay is well inside the clip but before the first hit, so the view must still
        // show the old health, a standing target at its old place, and no end of the round.
        simulation.Run(static () => View.Cast is { Age: > SkillCast.FirstHitDelay / 2 });
        Assert.Equal((before, true), (target.Health, target.IsStanding));
        Assert.Equal(position.X, target.Home.X, 0.01f);
        Assert.DoesNotContain(shown, static e => e.Kind is Damage or Fall or RoundEnds);

        Seconds(1.2f);
        Assert.Equal((target.Unit.Hp, health == 1), (target.Health, target.HasFallen));
        // Skips to the first shown fall and looks for the end of the round after it, so the order
        // is checked too. If nobody fell, the sequence is empty and the result is false, as
        // expected for the high health.
        Assert.Equal(health == 1, shown.SkipWhile(static e => e.Kind != Fall).Any(static e => e.Kind == RoundEnds));
    }

    [Fact]
    public void A_unit_in_the_air_comes_down_before_a_skill_hits_it()
    {
        var simulation =
            UntilFighting(CreateWithView(BattleSetup.Versus(Films.CreateTeam(3, "kilndrake"), Durable(2))));
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        simulation.Run(static () => Battle.bUsableSkill);
        var opponents = Battle.Opponent.Lineup.ConvertAll(View.Of);
        // The two enemies get into the air in different ways: the first by a cyclone, whose end is
        // awaited so that the unit is still coming down, the second by a push in the view alone.
        // SP and cooldown are prepared in between, so that the skill can start before they land.
        DeBuff.Give(nameof(Roraz.eDebuff.buff_cyclone), opponents[0].Unit, Battle.Mine.Lineup[0], 0, 50);
        simulation.Run(() => opponents[0].Unit.State == eFSM_Roraz_State.Tornado);
        Battle.Mine.SP.Add(10);
        Battle.Mine.Lineup[0].activeSkill!.fCurrCoolTime = 0;
        simulation.Run(() => opponents[0].Unit.State != eFSM_Roraz_State.Tornado);
        opponents[1].Push(new(0, 1, 0));
        simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(Battle.Mine.Lineup[0]));
        Assert.All(opponents, static opponent => Assert.InRange(opponent.Feet.Y, 0.3f, 2));
        simulation.Run(static () => View.Cast is { HasReachedHit: true });
        // Rounding to one decimal accepts feet within about 0.05 of the ground. The events are
        // still being delayed at this moment, so the landing comes before the hit is shown.
        Assert.All(opponents, static opponent =>
            Assert.Equal((true, 0), (opponent.IsDelayingEvents, MathF.Round(opponent.Feet.Y, 1))));
    }

    [Fact]
    public void A_hit_on_its_way_does_not_wait_for_the_next_skill()
    {
        // their skills take some time to cross the field
        var simulation = UntilFighting(
            CreateWithView(BattleSetup.Versus(Films.CreateTeam(3, "kilndrake", "kilndrake"), Durable())));
        Battle.Opponent.AutoSkill.IsAutoBattle = false;
        foreach (var unit in Battle.Opponent.Igrases) unit.fBaseDodgeRate = -1;
        foreach (var caster in Battle.Mine.Lineup)
        {
            Battle.Mine.SP.Add(10);
            caster.activeSkill!.fCurrCoolTime = 0;
            simulation.Run(() => Battle.SkillUse.ProcessAutoSkill_AI(caster));
        }
        // The logic has counted both skills by now: 2 casters times 4 targets gives 8 hits. The
        // view has shown only the 4 of the first skill, although the second is still winding up;
        // with 0 shown, the first would have waited for the second.
        simulation.Run(static () => View.Cast!.WindUpProgress > 0.9f);
        Assert.Equal((8, 4), (EventsOf(SkillHits).Count(), shown.Count(static e => e.Kind == SkillHits)));
    }

    [Fact]
    public void A_petrified_unit_does_not_move_when_it_is_hit_or_when_another_status_effect_ends()
    {
        UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable())));
        var statue = View.Of(Battle.Opponent.Lineup[0]);
        // Petrification gets 500 and slowness 50, so the slowness ends first, while the unit is
        // still stone. Its end must not set the unit moving again.
        DeBuff.Give(nameof(Roraz.eDebuff.buff_petrificant), statue.Unit, Battle.Mine.Lineup[0], 0, 500);
        DeBuff.Give(nameof(Roraz.eDebuff.buff_slow), statue.Unit, Battle.Mine.Lineup[0], 0, 50);
        Seconds(0.4f);
        var pose = Pose();
        Assert.True(StoneTint() > 0);
        Seconds(0.4f);
        Assert.Equal(eFSM_Roraz_State.Idle, statue.Unit.State);
        statue.PlayHit(Colour.White, freeze: 0.1f);
        for (int i = 0; i < 30; i++)
        {
            Seconds(BattleSimulation.FrameTime);
            // Checked at each frame because the flash of a hit is laid over the stone colour and
            // could replace it for a moment as it fades.
            Assert.True(StoneTint() >= statue.Tint.A);
        }
        Assert.Equal(pose, Pose());

        // The time of the animation stands for the pose: if it is exactly equal before and after,
        // the clip has not advanced.
        float Pose() => statue.Body.Get<Animator>()!.LatestTime;
        int StoneTint() => statue.Body.GetAllInChildren<MeshShape>()[0].Flash.A;
    }

    [Fact]
    public void A_skill_reaches_its_hit_during_the_wind_up_whatever_its_caster_did_before()
    {
        int skills = 0;
        var simulation = CreateWithView(BattleSetup.Versus(Durable(), Durable()) with { Auto = true });
        // Handlers run in the order in which they were added, so the message gives the number of
        // skills before this one, counted from zero. A caster in crowd control is exempt from the
        // wind-up check.
        View.ClipReachedHit += cast =>
            Assert.True(Battle.TimeScaler.IsWindingUp || cast.Caster.Unit.IsInCrowdControl(), $"skill {skills}");
        View.ClipReachedHit += _ => skills++;
        simulation.Run(() => skills == 30);
    }

    [Fact]
    public void A_model_hits_at_the_same_time_as_the_battle_logic_even_after_a_freeze()
    {
        // The hit comes late, at 0.9 of a long clip, so that a model out of step with the logic is
        // easy to tell apart. Figure.Find is replaced before the simulation is created, because
        // the units get their models from it.
        Clip slow = new("atk", 3, false, [], [new(RorazAnimator.NormalHit, 1, 0.9f)]);
        Figure.Find = name =>
            new(name, [new("body", -1, default, null)], new("toy", [new("idle", 1, true, [], []), slow]));
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Durable(1), Durable(1))));
        // The wait below ends at the first strike of either side, so the opponent must not strike
        // before the frozen unit does.
        Battle.Opponent.Lineup[0].Stop_CoAttackTime();
        var striker = View.Of(Battle.Mine.Lineup[0]);
        simulation.Run(() => striker.Unit.Animator!.IsCurrentPlay(RorazAnimationType.atk));
        striker.Freeze(0.1f);
        simulation.Run(() => EventsOf(Strikes).Any());
        Assert.Equal(0.9f, striker.Body.Get<Animator>()!.NormalizedTime, 0.04f);
    }

    [Fact]
    public void Showing_hits_and_shots_allocates_nothing()
    {
        UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable())));
        Battle.Opponent.AutoSkill.IsAutoBattle = BattleSounds.IsEnabled = false;
        // The long warm-up lets code be compiled and buffers grow before anything is measured.
        // Clearing the two lists keeps their capacity, so recording events in the next ten seconds
        // need not allocate either.
        Seconds(100);
        Events.Clear();
        shown.Clear();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Seconds(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Without a ranged hit in the measured time, the zero above would say nothing about shots.
        Assert.Contains(shown, static e => e is { Kind: Damage, Source.IsRanged: true });
    }

    [Fact]
    public void The_camera_keeps_all_units_in_view_and_zooms_in_on_a_unit_that_aims_its_skill()
    {
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable(2))));
        Assert.All(View.UnitViews, static unitView => Assert.InRange(unitView.FeetOnScreen.X, -500, 500));
        float far = View.Camera.Zoom;

        var aimingUnit = View.Of(Battle.Mine.Lineup[0]);
        aimingUnit.Unit.activeSkill!.fCurrCoolTime = 0;
        simulation.Run(() => Battle.SkillUse.Aim(aimingUnit.Unit));
        Seconds(1.2f);
        // The logic has accepted the aim, and 1.2 seconds later the close-up must be complete: the
        // dimming is at 1, and the face is within 5 units of (0, 340) on the screen.
        Assert.Equal((aimingUnit, 1), (View.CloseUp, View.CloseUpDim));
        var face = View.Camera.ToScreen(aimingUnit.Feet + aimingUnit.ToFace);
        Assert.True(System.Numerics.Vector2.Distance(face, new(0, 340)) < 5,
            $"its face is at {face}, not in the circle");
        Assert.InRange(340, aimingUnit.FeetOnScreen.Y, aimingUnit.HeadOnScreen.Y);
        Assert.True(View.Camera.Zoom > 1.5f * far);

        aimingUnit.Unit.KnockBack(eKnockType.knockback); // as by a dash, which a close-up does not stop
        Seconds(0.7f);
        // The logic drops its close-up unit on the knock-back, but the circle is still open, so
        // the view has to keep its own close-up.
        Assert.Equal((true, null, aimingUnit), (Battle.SkillUse.Circle.IsOpen, Battle.CloseUpUnit, View.CloseUp));
    }

    /// <summary>Starts the leader's skill, and taps the timing circle after a second.</summary>
    static void Aim(BattleSimulation simulation)
    {
        var aimingUnit = Battle.Mine.Lineup[0];
        aimingUnit.activeSkill!.fCurrCoolTime = 0;
        // Run repeats the aim until it is accepted, so SP and cooldown have to be set before it.
        Battle.Mine.SP.Add(10);
        simulation.Run(() => Battle.SkillUse.Aim(aimingUnit));
        Seconds(1);
        Battle.SkillUse.Circle.OnClickSpirit();
    }

    [Fact]
    public void The_camera_shows_nothing_beyond_the_ground_however_fast_it_zooms_out()
    {
        var large = Films.CreateTeam(3, "plopjelly", "mossgate", "nightveil", "flarewing");
        foreach (var one in large.Slots) one!.m_cStat.nHP = 1_000_000;
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(large, large)));
        Aim(simulation);
        simulation.Run(static () => View.Cast is { Age: > 0.1f } && View.CloseUp is null);
        // Placing the teams at opposite ends of the terrain just after the close-up forces the
        // widest and fastest zoom out. Defeating the opponents then makes the camera change its
        // target once more.
        foreach (var unit in Battle.Mine.Igrases) unit.Position = unit.Position with { X = Battle.Terrain.fLeft };
        foreach (var unit in Battle.Opponent.Igrases) unit.Position = unit.Position with { X = Battle.Terrain.fRight };
        Seconds(0.1f);
        Defeat(Battle.Opponent);
        for (int frame = 0; frame < 120; frame++)
        {
            Seconds(BattleSimulation.FrameTime);
            // The visible width must not exceed the ground at any frame; 0.01 allows for rounding.
            Assert.InRange(View.Camera.Edge - View.Camera.LeftEdge, 0, View.Camera.GroundWidth + 0.01f);
        }
    }

    [Fact]
    public void The_last_enemies_are_in_view_when_an_aimed_skill_defeats_them()
    {
        var team = Films.CreateTeam(3, "kettleback", "brookstone", "starowl", "clovercat");
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(team, Weak())));
        // Normal attacks of the team would defeat the weak enemies before the aimed skill does.
        foreach (var unit in Battle.Mine.Igrases) unit.Stop_CoAttackTime();
        foreach (var unit in Battle.Opponent.Igrases) unit.fBaseDodgeRate = -1;
        List<float> fallenX = [];
        // The position is taken at the moment the fall is shown, because the camera moves on
        // afterwards. This handler is added before Aim so that no fall is missed.
        View.Shown += (e, unit) =>
        {
            if (e is { Kind: Fall, Unit.IsMyTeam: false }) fallenX.Add(unit!.FeetOnScreen.X);
        };
        Aim(simulation);
        simulation.Run(() => shown.Exists(static e => e.Kind == RoundEnds));
        Assert.Equal(4, fallenX.Count);
        Assert.All(fallenX, static x => Assert.InRange(x, -540, 540));
    }

    [Fact]
    public void The_team_is_in_view_a_second_after_the_battle_was_created()
    {
        // Does not wait for the fight to begin, so the check falls within the first second,
        // however far the units have come.
        CreateWithView(BattleSetup.Versus(Durable(), Durable()));
        Seconds(1);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.InRange(View.Of(unit).FeetOnScreen.X, -540, 540));
    }

    [Theory]
    [InlineData(4), InlineData(1)]
    public void Until_the_first_skill_all_hops_are_smooth_and_units_lunge_only_from_the_ground(int teamSize)
    {
        var simulation = CreateWithView(BattleSetup.Versus(Durable(teamSize), Durable(teamSize)) with { Auto = true });
        Dictionary<UnitView, (float Height, float Ahead)> positions = [];
        simulation.Run(() =>
        {
            // A unit with no override passes this filter too; only units that are held above the
            // ground by one are skipped.
            foreach (var one in View.UnitViews
                .Where(static one => one.IsStanding && one.PositionOverride is not { Y: > 0 }))
            {
                // A unit that is not in the dictionary yet gets (0, 0), so its first recorded
                // height must lie within 0.3 of the ground.
                var before = positions.GetValueOrDefault(one);
                // Multiplying by the facing makes forward positive for both sides: with a facing
                // of -1, feet at 1.5 and home at 2, the unit is 0.5 ahead. Gaining more than 0.5
                // in one step counts as a lunge and requires a height of 0 in the step before.
                float ahead = one.Facing * (one.Feet.X - one.Home.X);
                Assert.InRange(one.Feet.Y, before.Height - 0.3f, before.Height + 0.3f);
                if (ahead > before.Ahead + 0.5f) Assert.Equal(0, before.Height, 0.01f);
                positions[one] = (one.Feet.Y, ahead);
            }
            return View.Cast is { HasReachedHit: true };
        });
        // Proves that each unit of both teams was checked at least once.
        Assert.Equal(2 * teamSize, positions.Count);
    }

    [Theory]
    [InlineData(Camera.ColumnAspect), InlineData(17 / 7f)]
    public void A_rock_rolls_through_the_whole_view_and_below_the_units_that_leap_over_it(float windowAspect)
    {
        Camera.SetWindowAspect(windowAspect);
        // Puts the scene at the front of the bag before the battle exists, so that the first walk
        // plays it.
        Wayside.Bag.PutNext("Boulder");
        var simulation = UntilFighting(
            CreateWithView(BattleSetup.Adventure(ThreeWaves, Strong()) with { Auto = true }));
        Node? rock = null;
        simulation.Run(() =>
            (rock = Stage.Find<Way>()!.Roadside.Children.FirstOrDefault(static node => node.Name == "rock")) != null);
        HashSet<UnitView> leapers = [];
        simulation.Run(() =>
        {
            // A member whose feet are within 0.5 of the rock must be 2 to 3 up at that moment. The
            // run ends when the rock is 2 beyond the left edge, and by then all four must have
            // leapt.
            foreach (var member in View.UnitViews
                .Where(one => one.Unit.IsMyTeam && Math.Abs(one.Feet.X - rock!.Position.X) < 0.5f))
            {
                leapers.Add(member);
                Assert.InRange(member.Offset.Y, 2, 3);
            }
            return rock!.Position.X < View.Camera.LeftEdge - 2;
        });
        Assert.Equal(4, leapers.Count);
    }

    [Theory]
    [InlineData("Onlooker", Camera.ColumnAspect), InlineData("Onlooker", 16 / 9f), InlineData("Onlooker", 21 / 9f)]
    [InlineData("Hurdle", 21 / 9f), InlineData("Puddles", 21 / 9f)]
    public void Objects_beside_the_path_stay_behind_the_team_and_never_disappear_while_visible(
        string scene, float windowAspect)
    {
        const float rearmost = -9;
        Camera.SetWindowAspect(windowAspect);
        var simulation = UntilFighting(
            CreateWithView(BattleSetup.Adventure(ThreeWaves, Strong()) with { Auto = true }));
        List<Node> nodes = [];
        int visibleNodes = 0;
        simulation.Run(() =>
        {
            // Repeated at each call, since each walk takes a scene from the bag and the test needs
            // the same one each time.
            Wayside.Bag.PutNext(scene);
            // The list still holds the objects that were visible at the previous call. They are
            // checked before it is replaced, so an object destroyed in view is noticed; this
            // relies on a destroyed node comparing equal to null.
            Assert.All(nodes, static node => Assert.True(node != null));
            nodes = [.. Stage.Find<Way>()!.Roadside.Children.Where(static node =>
                node.Position.X > View.Camera.LeftEdge && node.Position.X < View.Camera.Edge)];
            visibleNodes += nodes.Count;
            if (Battle.IsFighting) Assert.All(nodes, static node => Assert.True(node.Position.X < rearmost));
            return EventsOf(RoundBegins).Count() == 3;
        });
        // Without any visible object, the checks above would have passed over empty lists.
        Assert.True(visibleNodes > 0);
    }

    [Fact]
    public void If_the_next_opponents_are_late_no_object_is_placed_among_the_fighting_units()
    {
        Wayside.Bag.PutNext("Hurdle");
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable())));
        var way = Stage.Find<Way>()!;
        way.SetOff(View.Ground.ClearingDistance, seconds: 5, formedAt: 1);
        // The walk is started by hand and its scene only after 60 percent of the way, which leaves
        // no room for objects in front of the place of the fight.
        simulation.Run(() => way.Progress > 0.6f);
        way.StartRoutine(Wayside.Next(way));
        Seconds(0.1f);
        Assert.Empty(way.Roadside.Children);
    }

    [Fact]
    public void No_scene_starts_on_the_walk_after_a_surrender()
    {
        Wayside.Bag.PutNext("Leapfrog");
        var setup = BattleSetup.Versus(Strong(), Weak(), EBattleType.CroudCastle);
        var simulation = UntilFighting(CreateWithView(setup with { Auto = true }, Weak()));
        var way = Stage.Find<Way>()!;
        // Waits until the walk knows its next opponents, so that the surrender falls between two
        // rounds. The first round stays won and the second counts as lost.
        simulation.Run(() => way.Opponents.Count > 0);
        Battle.SurrenderBattle();
        simulation.Run();
        Assert.Equal("win lose", Rounds);
    }

    [Fact]
    public void A_scout_runs_out_of_view_even_in_the_widest_window()
    {
        Camera.SetWindowAspect(21 / 9f);
        Wayside.Bag.PutNext("Scout");
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable())));
        var scout = View.Of(Battle.Opponent.Lineup[0]);
        var way = Stage.Find<Way>()!;
        way.SetOff(View.Ground.ClearingDistance, seconds: 5, formedAt: 1);
        way.Opponents = [scout];
        way.StartRoutine(Wayside.Next(way));
        float last = 0;
        simulation.Run(() =>
        {
            // Keeps the position from the last step at which the scout was visible, which must
            // already be beyond the right edge.
            if (scout.IsVisible) last = scout.Feet.X;
            return !scout.IsVisible;
        });
        Assert.True(last > View.Camera.Edge);
    }

    [Theory]
    [InlineData(EBattleType.Adventure, false), InlineData(EBattleType.Adventure, true)]
    [InlineData(EBattleType.CroudCastle, false)]
    public void After_a_won_round_the_team_stays_visible_and_meets_the_next_opponents(EBattleType type, bool fast)
    {
        var setup = type == EBattleType.Adventure
            ? BattleSetup.Adventure(ThreeWaves, Strong())
            : BattleSetup.Versus(Strong(), Weak(), type);
        var simulation = UntilFighting(CreateWithView(setup with { Auto = true, SpeedUp = fast }, Weak()));
        float start = View.Camera.BackdropScroll;
        simulation.Run(() => shown.Exists(static e => e.Kind == RoundEnds));
        // Turned into a list so that the same winners are followed through the whole walk. A lazy
        // query would be evaluated again and would silently drop a member that stopped standing.
        var team = View.UnitViews.Where(static unitView => unitView is { IsStanding: true, Unit.IsMyTeam: true })
            .ToList();
        Assert.NotEmpty(team);
        simulation.Run(() =>
        {
            Assert.All(team, static member => Assert.True(member.IsVisible));
            return EventsOf(RoundBegins).Count() == 2;
        });
        // The backdrop has to scroll by exactly one distance between clearings, otherwise the
        // ground would not match the place of the next fight.
        Assert.Equal(View.Ground.ClearingDistance, View.Camera.BackdropScroll - start, 0.05f);
        Assert.Equal(Battle.Opponent.Igrases.Count,
            View.UnitViews.Count(static unitView => unitView is { IsStanding: true, Unit.IsMyTeam: false }));
        Seconds(0.1f);
        // The walk moves units by overriding their visibility and position. Both must be released
        // soon after the round begins, and the units must stand close to where the logic has them.
        Assert.All(View.UnitViews,
            static unitView => Assert.Equal((null, null), (unitView.VisibleOverride, unitView.PositionOverride)));
        Assert.All(team, static member =>
            Assert.True(System.Numerics.Vector3.Distance(member.Home, member.LogicPosition) < 0.5f));
        Assert.Empty(Logged);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void When_a_run_at_the_pond_continues_the_old_units_leave_before_the_next_round(bool won)
    {
        var simulation = UntilFighting(
            CreateWithView(BattleSetup.Versus(Durable(), Durable(), EBattleType.PondMoon), Durable(), Durable()));
        for (int round = 0; round < 2; round++)
        {
            // For a win only one opponent dies and the clock then runs out, so losers are still
            // alive when the round ends; they must leave the view all the same.
            if (won) Battle.Opponent.Lineup[1].Die(force: true);
            else Defeat(Battle.Mine);
            Battle.Clock.Step(9999);
            Seconds(3);
            // even after a win by timeout, no loser is among the winners
            Assert.Equal([won], Standing().Select(static one => one.UnitView.Unit.IsMyTeam).Distinct());
            Seconds(5);
            ((PondChecker)Battle.battleRoundEndChecker).OnChallengeSavePoint();
            for (int frame = 0; frame < 115; frame++)
            {
                // Taken before the step and checked after it: a unit that no longer stands must
                // have been more than 540 from the middle, which is out of view, just before.
                // Standing stores the position as a number, so the step does not change it.
                var standing = Standing();
                Assert.True(standing.Count > 0 || frame > 100, $"the field is empty after {frame} frames");
                Seconds(BattleSimulation.FrameTime);
                Assert.All(standing, static one =>
                    Assert.True(one.UnitView.IsStanding || Math.Abs(one.X) > 540,
                        $"a unit disappeared in view, at {one.X}"));
            }
            Assert.Empty(Standing());
            for (int frame = 0; !Battle.IsFighting; frame++)
            {
                Assert.True(frame < 1200);
                Assert.All(View.UnitViews, static one => Assert.False(one.IsStanding && one.Unit == null));
                Seconds(BattleSimulation.FrameTime);
            }
        }
        // The 8 are the four units of each side. Only a run of wins is over at this point, in its
        // third round if waves count from zero.
        Assert.Equal((8, won), (Standing().Count, simulation.IsOver && Battle.nCurrWave == 2));

        static List<(UnitView UnitView, float X)> Standing() =>
            [.. View.UnitViews.Where(static one => one.IsStanding).Select(static one => (one, one.FeetOnScreen.X))];
    }

    [Theory]
    [InlineData(2, 1), InlineData(4, 2)]
    public void Two_winners_stand_side_by_side_and_four_in_two_rows(int winners, int rows)
    {
        var simulation = UntilFighting(CreateWithView(BattleSetup.Versus(Strong(winners), Weak())));
        Defeat(Battle.Opponent);
        simulation.Run();
        // Rounding the depth to one decimal puts units of one row into the same group, so the
        // number of groups is the number of rows.
        Assert.Equal(rows, View.UnitViews
            .Where(static unitView => unitView.IsStanding)
            .CountBy(static unitView => MathF.Round(unitView.Home.Z, 1))
            .Count());
    }

    [Theory]
    [InlineData("Fieldmap_Tree"), InlineData("Fieldmap_Sun")]
    [InlineData("Fieldmap_Dark"), InlineData("Fieldmap_Castle")]
    public void Units_do_not_walk_through_objects_between_two_clearings(string ground)
    {
        const float maxStepHeight = 0.7f, halfWalkerWidth = 0.6f;
        UntilFighting(CreateWithView(BattleSetup.Versus(Durable(), Durable())));
        var lanes = View.UnitViews.Where(static unitView => unitView.Unit.IsMyTeam)
            .Select(static unitView => unitView.Lane).ToList();
        Assert.Equal(4, lanes.Distinct().Count());
        // A point is in the way if it is higher than a step and within half a walker's width of a
        // lane: 0.5 beside a lane, a point at height 0.8 counts and one at 0.6 does not. Parts
        // without a mesh contribute no points.
        var inTheWay = Desktop.Play.Models.Find(ground + "Beside")!.Parts
            .SelectMany(static part => part.Mesh?.Positions ?? [])
            .Where(point => point.Y > maxStepHeight
                && lanes.Exists(lane => Math.Abs(point.Z - lane) < halfWalkerWidth));
        Assert.Empty(inTheWay);
    }

    [Fact]
    public void A_reserve_that_is_called_at_the_end_of_a_round_catches_up_on_the_walk()
    {
        var simulation = UntilFighting(
            CreateWithView(BattleSetup.Versus(Durable(6), Durable(), EBattleType.CroudCastle), Weak()));
        Battle.Mine.Lineup[1].Die(force: true);
        Defeat(Battle.Opponent);
        simulation.Run(() => EventsOf(RoundBegins).Count() == 2);
        // Index 4 is the first unit after the four that started, so its presence in the lineup
        // shows that it replaced the dead one.
        Assert.Contains(Battle.Mine.GetRoraz(4), Battle.Mine.Lineup);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.True(View.Of(unit).IsStanding));
        Seconds(0.5f);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.InRange(View.Of(unit).FeetOnScreen.X, -540, 540));
    }

    [Fact]
    public void The_battle_continues_after_a_round_that_no_unit_survives()
    {
        var simulation = UntilFighting(CreateWithView(BattleSetup.Adventure(ThreeWaves, Durable())));
        // The team is wiped out together with the opponents, so it needs a revival to reach the
        // second round with four units alive.
        simulation.Revivals = 1;
        Defeat(Battle.Mine);
        Defeat(Battle.Opponent);
        simulation.Run(() => EventsOf(RoundBegins).Count() == 2 && Battle.Mine.CountAlive() == 4);
        Seconds(2);
        Assert.All(Battle.Mine.Lineup, static unit => Assert.True(View.Of(unit).IsStanding));
        Assert.Empty(Logged);
    }

    [Fact]
    public void No_scene_is_repeated_before_all_have_been_played_and_the_order_is_saved()
    {
        int sceneCount = Wayside.Names.Count();
        // Removes the saved order, so that the draws start with a full bag.
        Prefs.Remove("wayside");
        Assert.True(sceneCount >= 16);
        var playedScenes = Enumerable.Range(0, 3 * sceneCount).Select(static _ => Wayside.Bag.Next()).ToList();
        Assert.All(playedScenes.Chunk(sceneCount), static round => Assert.Distinct(round));
        // Distinct scenes within each round do not rule out that the last of one round is also the
        // first of the next; comparing neighbours covers that seam.
        Assert.All(playedScenes.Zip(playedScenes.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Contains(playedScenes[^1], File.ReadAllText(Path.Combine(Device.DataFolder, "preferences.json")));
    }

    [Fact]
    public void Most_frames_of_a_walk_allocate_nothing()
    {
        var simulation = UntilFighting(
            CreateWithView(BattleSetup.Adventure(ThreeWaves, Strong()) with { Auto = true }));
        BattleSounds.IsEnabled = false;
        simulation.Run(() => shown.Exists(static e => e.Kind == RoundEnds));
        Seconds(1.5f);
        int allocatingFrames = Enumerable.Range(0, 240).Count(static _ =>
        {
            // Only the step itself is measured, so what the counting query allocates does not
            // matter.
            long before = GC.GetAllocatedBytesForCurrentThread();
            Stage.Step(BattleSimulation.FrameTime);
            return GC.GetAllocatedBytesForCurrentThread() != before;
        });
        Assert.InRange(allocatingFrames, 0, 60); // the next opponents are created, and a scene is played
    }

    /// <summary>
    /// Turns a whole battle into comparable text. Each line has the frame, the event and the
    /// position of its unit, so a drift in time or place shows up even if the events are the same.
    /// </summary>
    List<string> Record(BattleSimulation simulation)
    {
        List<string> lines = [];
        Events.Clear();
        simulation.Run(() =>
        {
            // Catches up with all events since the last call: with 5 lines and 7 events, it adds
            // two lines with the same frame. This needs Events to be empty at the start, as the
            // number of lines is also the index of the next event. Returning false lets the battle
            // run to its end.
            while (lines.Count < Events.Count)
                lines.Add($"{Clock.Frame} {Events[lines.Count]} {Events[lines.Count].Unit?.Position.X}");
            return false;
        });
        return lines;
    }
}
