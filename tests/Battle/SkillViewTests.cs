/*
 * Checks how the battle view presents skills, helpers, shots, dashes, dodges and status signs by
 * running a simulated battle with its view attached. The constructor starts a fight between two
 * durable sides, begins to record what the view shows, and lets a second pass before the test
 * body. Tests then advance time through RunFor, which holds automatic skills back, and trigger a
 * chosen skill through Use. EventsOf gives what the battle raised and the shown list what the view
 * presented, so comparing them reveals events that were lost or came too early.
 */
using Engine;
using Game;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Tests.Battle;

public sealed class SkillViewTests : BattleTest
{
    const float Frame = 1 / 30f, Never = 1e6f;

    /// <summary>
    /// Filled by the View.Shown handler. The flag is taken at the moment of showing, because the
    /// cast can have changed or ended by the time a test looks; without a cast it is false.
    /// </summary>
    readonly List<(BattleEvent Event, bool HadReachedHit)> shown = [];

    /// <summary>
    /// Looked up on each use: xUnit constructs this class anew for each test case, so a reference
    /// kept in a static field would point to the view of an earlier battle.
    /// </summary>
    static BattleView View => BattleView.Instance;
    static SkillShow Show => View.Node.GetInChildren<SkillShow>()!;
    static Signs Signs => View.Node.GetInChildren<Signs>()!;

    public SkillViewTests()
    {
        Desktop.Play.Prepare(Desktop.Options.Read([])!);
        var setup = BattleSetup.Versus(Durable(), Durable(), EBattleType.Friendly);
        setup = setup with { Helper = new(Starters[1], 0), Seed = 1 };
        UntilFighting(new BattleSimulation(setup, withView: true, []));
        // Subscribed only once the fight has begun, so what is shown during the opening does not
        // enter the list.
        View.Shown += (e, _) => shown.Add((e, View.Cast?.HasReachedHit == true));
        RunFor(1);
    }

    /// <summary>Runs the battle for some seconds, without automatic skills and without a timeout.</summary>
    static void RunFor(float seconds)
    {
        // RunFor(Frame) runs exactly one step, because the difference is then 0. With longer
        // times, rounding can add a step.
        for (; seconds > 0; seconds -= Frame)
        {
            Battle.ResetClockAndSP();
            // Repeated before each step, or a skill whose cooldown ran out could start by itself.
            // The index loop matters to Unchanged_signs_allocate_nothing, which measures this
            // method as well: an enumerator could allocate.
            for (int i = 0; i < View.UnitViews.Count; i++) View.UnitViews[i].Unit.activeSkill!.fCurrCoolTime = Never;
            Stage.Step(Frame);
        }
    }

    static void Use(Roraz unit)
    {
        unit.activeSkill!.fCurrCoolTime = 0;
        unit.Side.SP.Value = unit.Side.SP.Max;
        // Steps the stage directly, because RunFor would first set the cooldown back to Never.
        Stage.Step(Frame);
        if (unit.IsFriend) Battle.SkillUse.ProcessFriendSkill_AI(unit); else Battle.SkillUse.ProcessAutoSkill_AI(unit);
    }

    [Fact]
    public void Every_skill_has_a_gesture_that_fits_its_class_and_no_two_look_or_sound_the_same()
    {
        var skills = table_roraz_skill.Data._list.DistinctBy(static row => row._name_key).ToList();
        var gestures = skills.ConvertAll(static row => Show.GestureOf(row._key)!);
        Assert.All(skills.Zip(gestures), static skill =>
        {
            var type = skill.First._skill_type;
            var gesture = skill.Second;
            Assert.NotNull(gesture);
            // Comparing the four flags as a tuple checks both directions: a ShotSkill needs a
            // ThrowGesture, and a ThrowGesture may belong only to a ShotSkill. A skill of none of
            // the four kinds must have a gesture of none of these types.
            Assert.Equal((Skills.Is<ShotSkill>(type), Skills.Is<Dash>(type), Skills.Is<skill_melee_charge>(type),
                Skills.Is<ActiveSkillItem>(type)),
                (gesture is ThrowGesture, gesture is RunGesture, gesture is ChargeGesture, gesture is ItemGesture));
            Assert.NotEmpty(gesture.Sound);
        });
        Assert.Distinct(gestures.Select(static gesture => gesture.Sound));
        // The look is the gesture's type plus the sprite of its last particles, so two gestures
        // may share a sprite only if their types differ.
        Assert.Distinct(gestures.Select(static gesture =>
            $"{gesture.GetType().Name} {gesture.Node.GetAllInChildren<Particles>(inactive: true)[^1].Sprite}"));
    }

    [Fact]
    public void Every_buff_has_a_sign_and_every_status_effect_a_unique_one()
    {
        Assert.All(Skills.Names<DeBuff>(), static buff => Assert.NotNull(Signs.Of(buff)));
        // GetNames sorts by value, so the range leaves out the name with the highest value. A
        // status added above it would change which name is skipped.
        var statuses = Enum.GetNames<Roraz.eDebuff>()[..^1].Select(static status => Signs.Of(status)!).ToList();
        Assert.Distinct(statuses);
        Assert.All(statuses, static sign => Assert.NotEmpty(sign.Node.GetAllInChildren<Particles>(inactive: true)));
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Each_gesture_hits_after_its_wind_up_and_resets_all_units(bool mine)
    {
        var side = mine ? Battle.Mine : Battle.Opponent;
        var creatures = table_roraz.Data._list.Select(static row =>
            (row._roraz_class, Skill: table_roraz_skill.Data.GetItem(row._skill_key)!));
        // Casts one skill for each pair of skill type and gesture type, since further skills with
        // the same pair would take the same path.
        foreach (var (kind, skill) in creatures.DistinctBy(static one =>
            (one.Skill._skill_type, Show.GestureOf(one.Skill._key)!.GetType())))
        {
            // The caster is ranged exactly if the class of the skill's own creature lies above
            // Attacker, so that the skill starts from a fitting distance.
            var caster = side.Lineup.First(unit => unit.IsRanged == kind > (int)ERorazClass.Attacker);
            caster.SetActiveSkill(skill._key);
            // Both lists are emptied together, because their counts are compared below and must
            // cover the same cast.
            Events.Clear();
            shown.Clear();
            Use(caster);
            // Runs for at least 4 s, so that late effects can finish, and for up to 10 s while the
            // skill is still running.
            for (int second = 0; second < 10 && (second < 4 || caster.activeSkill!.IsRunning); second++) RunFor(1);

            var hits = shown.FindAll(static one => one.Event.Kind == SkillHits);
            // Equal counts prove that no hit is still held back or lost. At least one is required,
            // because TrueForAll would accept an empty list.
            bool wereAllShown = hits.Count > 0 && hits.Count == EventsOf(SkillHits).Count();
            Assert.True(wereAllShown && hits.TrueForAll(static hit => hit.HadReachedHit), skill._skill_type);
            // No unit may keep a displaced position, an offset, a spin or held events, or the next
            // gesture would start from a wrong pose.
            Assert.All(View.UnitViews, static unitView =>
                Assert.Equal((null, default, default, false),
                    (unitView.PositionOverride, unitView.Offset, unitView.Spin, unitView.IsDelayingEvents)));
            // Removes what this skill inflicted, so that a stun, for example, cannot keep the next
            // caster from acting.
            foreach (var unitView in View.UnitViews) unitView.Unit.ClearRorazDebuff();
        }
        RunFor(2);
        Assert.DoesNotContain(View.Node.Children, static node => node.Active && node.Name.StartsWith("Skills#"));
        Assert.Empty(Logged);
    }

    /// <summary>
    /// The helper is checked at three moments: before the call, shortly after its entrance time,
    /// when it must still be at or beyond the left border of the screen and the view holds events
    /// back, and 2 s later, when both have ended.
    /// </summary>
    [Fact]
    public void A_helper_is_visible_from_its_call_until_after_its_skill()
    {
        var helper = View.Of(Battle.Mine.friendRoraz!);
        Assert.False(helper.IsVisible);
        Use(helper.Unit);
        RunFor(SkillUse.HelperEntranceTime + 0.2f);
        Assert.InRange(helper.FeetOnScreen.X, -400, 0);
        Assert.True(View.IsDelayingEvents);
        RunFor(2);
        Assert.False(helper.IsVisible || View.IsDelayingEvents);
    }

    [Theory]
    [InlineData(Camera.ColumnAspect), InlineData(2.4f)]
    public void A_helper_leaps_in_from_outside_the_view_and_lands_behind_units_in_its_way_but_on_the_field(
        float windowAspect)
    {
        Camera.SetWindowAspect(windowAspect);
        RunFor(1);
        var helper = View.Of(Battle.Mine.friendRoraz!);
        var inTheWay = View.UnitViews.Where(static unitView => unitView is { IsStanding: true, Facing: 1 })
            .OrderBy(static unitView => unitView.Lane).Take(2).ToList();
        // The helper is called before the two units are moved into its way, so it has to find its
        // landing place with them already there when it appears.
        Use(helper.Unit);
        inTheWay[0].PositionOverride = new(-0.3f, 0, -6.2f);
        inTheWay[1].PositionOverride = new(-2, 0, -6.2f);
        while (!helper.IsVisible) RunFor(Frame);
        Assert.InRange(helper.Feet.X, -100, View.Camera.LeftEdge);
        // After a second it must have landed to the left of both units. The gap between centres
        // may fall short of the sum of the radii by 0.1, so a slight overlap is accepted.
        RunFor(1);
        Assert.All(inTheWay, other =>
            Assert.InRange(other.Home.X - helper.Home.X, helper.Radius + other.Radius - 0.1f, 100));
        // Subtracting the radius checks the helper's left side: avoiding the units must not push
        // it over the edge of the terrain.
        Assert.InRange(helper.Feet.X - helper.Radius, Battle.Terrain.fLeft, 0);
        while (helper.IsVisible) RunFor(Frame);
        Assert.InRange(helper.Feet.X, -100, View.Camera.LeftEdge);
    }

    [Fact]
    public void A_helper_changes_its_course_smoothly_when_units_block_its_position_during_the_leap()
    {
        var helper = View.Of(Battle.Mine.friendRoraz!);
        Use(helper.Unit);
        while (!helper.IsVisible) RunFor(Frame);
        // By now the helper is in the air, so the units block a place that it is already heading
        // for. They are put at x = -0.3 and -2.
        RunFor(0.2f);
        foreach (var (i, other) in View.UnitViews
            .Where(static unitView => unitView is { IsStanding: true, Facing: 1 }).Take(2).Index())
            other.PositionOverride = new(-0.3f - 1.7f * i, 0, -6.2f);
        for (int frame = 0; frame < 4; frame++)
        {
            float before = helper.Home.X;
            RunFor(Frame);
            // In each frame the helper may only go forward, by at most 2. Jumping to a new landing
            // place would exceed that, and turning back would give a negative value.
            Assert.InRange(helper.Home.X - before, 0, 2);
        }
    }

    [Fact]
    public void A_skills_shot_is_hidden_during_the_close_up_of_another_unit_and_reappears_after_it()
    {
        var caster = Battle.Mine.Lineup.First(static unit => unit.IsRanged);
        caster.SetActiveSkill(
            table_roraz_skill.Data._list.First(static row => row._skill_type == nameof(skill_object_piercing))._key);
        string shot = Show.GestureOf(caster.activeSkill!.skillTableInfo._key)!.EffectName;
        Use(caster);
        while (Battle.SkillUse.IsRunning) RunFor(Frame);
        Assert.Equal(1, Size(), 0.01f);

        // The second unit must differ from the caster, whose shot is still flying, and must not be
        // the helper.
        var aimingUnit = Battle.Mine.Lineup.First(unit => unit != caster && !unit.IsFriend);
        aimingUnit.activeSkill!.fCurrCoolTime = 0;
        Stage.Step(Frame);
        Assert.True(Battle.SkillUse.Aim(aimingUnit));
        RunFor(0.3f);
        // The shot is hidden by a scale of 0 and not by deactivation: Size looks only among active
        // nodes, and First would throw if the shot were inactive.
        Assert.Equal((true, 0), (Battle.SkillUse.Circle.IsOpen, Size()));
        Battle.SkillUse.Circle.OnClickSpirit();
        while (View.CloseUp is not null) RunFor(Frame);
        RunFor(0.2f);
        Assert.Equal(1, Size(), 0.01f);

        float Size() => View.Node.Children.First(node => node.Active && node.Name == shot).LocalScale.Y;
    }

    [Fact]
    public void A_dash_starts_smoothly_and_stops_when_its_unit_has_fallen()
    {
        var caster = Battle.Mine.Lineup[0];
        var runner = View.Of(caster);
        caster.SetActiveSkill(
            table_roraz_skill.Data._list.First(static row => row._skill_type == nameof(skill_melee_dash_return))._key);
        Use(caster);
        // Runs up to the second hit, checking that the runner's feet move by at most 1 per frame,
        // which rules out a jump at the start.
        while (EventsOf(SkillHits).Count() < 2)
        {
            float before = runner.Feet.X;
            RunFor(Frame);
            Assert.InRange(Math.Abs(runner.Feet.X - before), 0, 1);
        }
        caster.Die(force: true);
        RunFor(Frame);
        // Taken one frame after the death, so that a last movement in that frame does not count.
        // From then on the runner must stay put.
        var position = runner.Home;
        RunFor(0.6f);
        Assert.Equal(position.X, runner.Home.X, 0.01f);
        Assert.False(View.IsDelayingEvents);
    }

    [Fact]
    public void A_dash_returns_to_its_start_even_if_the_winners_are_taken_off_the_field_meanwhile()
    {
        var caster = Battle.Mine.Lineup[0];
        var runner = View.Of(caster);
        caster.SetActiveSkill(
            table_roraz_skill.Data._list.First(static row => row._skill_type == nameof(skill_melee_dash_return))._key);
        Use(caster);
        // The view's start is remembered, not the unit's, because LeaveField moves the unit itself
        // below the ground while its view is still running back.
        float home = runner.Home.X;
        while (caster.activeSkill!.IsRunning) RunFor(Frame);
        Battle.Mine.LeaveField();
        while (runner.PositionOverride is not null) RunFor(Frame);
        Assert.True(caster.Position.Y < 0);
        Assert.Equal(home, runner.Home.X, 0.5f);
    }

    [Theory]
    [InlineData("", true), InlineData(nameof(buff_freeze), false)]
    public void A_unit_dodges_with_a_smooth_hop_unless_it_is_frozen(string status, bool hops)
    {
        var unitView = View.Of(Battle.Mine.Lineup.Last(static unit => !unit.IsFriend));
        if (status != "") DeBuff.Give(status, unitView.Unit, null, 0, Never);
        RunFor(0.5f);
        float start = unitView.Feet.X;
        // The event is raised directly, so the hop does not depend on a random dodge or on an
        // attacker.
        BattleEvents.Raise(new(Dodge, unitView.Unit));
        RunFor(Frame);
        Assert.InRange(start - unitView.Feet.X, 0, 0.6f);
        // Three frames have passed since the event. A hop must have moved the unit back by more
        // than 0.3 by now, while the first frame alone may cover at most 0.6.
        RunFor(2 * Frame);
        Assert.Equal(hops, start - unitView.Feet.X > 0.3f);
    }

    [Fact]
    public void Each_position_shows_its_newest_sign_until_that_ends_and_fallen_units_show_none()
    {
        var unit = Battle.Opponent.Lineup[^1];
        var unitView = View.Of(unit);
        DeBuff.Give(nameof(buff_weaken), unit, null, 0, time: 900);
        DeBuff.Give(nameof(buff_shrink), unit, null, 0, time: 100);
        DeBuff.Give(nameof(buff_slow), unit, null, 0, time: 900);
        // Weaken and shrink compete for one position, where the newer shrink wins; slow has its
        // own. Shrink lasts 1 s (100 hundredths), so at 1.5 s weaken is visible again and the
        // scale is back from 0.7 to 1.
        Assert.Equal(("shrink slow", 0.7f), After(0.5f));
        Assert.Equal(("weaken slow", 1), After(1));
        unit.Die(force: true);
        Assert.Equal(("", 1), After(0.1f));

        (string, float) After(float seconds)
        {
            RunFor(seconds);
            var statuses = Signs.On(unitView).Where(static sign => sign.At != SignPlace.Band);
            return (string.Join(' ', statuses.Select(static sign => sign.Name)), unitView.Scale);
        }
    }

    [Fact]
    public void A_temporary_bonus_replaces_a_permanent_one_and_leaves_no_sign_when_it_ends()
    {
        var unit = Battle.Mine.Lineup[0];
        var unitView = View.Of(unit);
        RunFor(3); // until the band of its leader's bonus has disappeared
        float previousRate = unit.fAddedDamageRate;
        var temporary = DeBuff.Give(nameof(roraz_atk_r), unit, null, 100, Never)!;
        RunFor(0.5f);
        // The rate must fall: the weaker temporary bonus takes the place of the permanent one,
        // whereas adding it would have raised the rate.
        Assert.True(HasBand() && unit.fAddedDamageRate < previousRate);
        temporary.OnExit();
        RunFor(0.5f);
        // The rate ends at 0 and not at previousRate, because the replaced permanent bonus does
        // not come back.
        Assert.Equal((false, 0), (HasBand(), unit.fAddedDamageRate));

        bool HasBand() => Signs.On(unitView).Any(static sign => sign.At == SignPlace.Band);
    }

    [Fact]
    public void Unchanged_signs_allocate_nothing()
    {
        foreach (var unitView in View.UnitViews)
            foreach (string buff in new[] { nameof(buff_stun), nameof(buff_silence), nameof(roraz_def_r) })
                DeBuff.Give(buff, unitView.Unit, null, 0, Never);
        // Lets the new signs appear and one-time allocations happen before the measurement. The
        // counter covers only the current thread, so the steps must run on it.
        RunFor(4);
        long before = GC.GetAllocatedBytesForCurrentThread();
        RunFor(1);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
