/*
 * Checks the units themselves on a bare battlefield: how their stats arise from monster data, and
 * how they attack, choose targets, heal, get pushed, enter and leave the field, die and revive.
 * Most tests place units with AddAlly and AddEnemy, start the fight or call one action directly,
 * and measure with SecondsUntil how long it takes until a condition holds. Allies have their edge
 * at x = -8 and enemies at x = 8, and with the default data a unit has 1000 health.
 */
using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game;
using static Game.eFSM_Roraz_State;

namespace Tests.Battle;

public class UnitTests : BattlefieldTest
{
    static void Dummy(Roraz unit) => unit.IsDummy = true;

    /// <summary>
    /// Steps the battle until the condition holds and returns the elapsed time at 64 frames per
    /// second, for example 80 frames as 1.25 s. The condition is checked before the first step, so
    /// the result is 0 if it already holds. After 30 s the test fails instead of hanging.
    /// </summary>
    static float SecondsUntil(Func<bool> done)
    {
        int frames = 0;
        for (; !done(); frames++)
        {
            Assert.True(frames < 64 * 30, "the condition was never met");
            Frames();
        }
        return frames / 64f;
    }

    /// <summary>All values that determine how strong a unit is in battle.</summary>
    static readonly (string Name, Func<Roraz, float> Value)[] strengths =
    [
        ("health", unit => unit.Hp), ("max health", unit => unit.fCurrMaxHealth),
        ("damage", unit => unit.Enemies[0].CalcDamage(unit, 1, critical: false)), ("defence", unit => unit.Defense),
        ("critical", unit => unit.CriticalRate), ("critical damage", unit => unit.CriticalDamageRate),
        ("dodge", unit => unit.DodgeRate), ("damage reduction", unit => unit.ReduceDamage),
        ("move speed", unit => unit.MoveSpeed), ("range", unit => unit.AttackRange),
        ("attack speed", unit => unit.AttackSpeed),
        ("skill", unit => unit.activeSkill!.fAttackDamage), ("skill time", unit => unit.activeSkill!.fSkillTime),
        ("cooldown", unit => unit.activeSkill!.fMaxCoolTime), ("cost", unit => unit.activeSkill!.fCostSP),
        ("leader skill level", unit => unit.LeaderBuffLevel),
    ];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void All_stats_from_a_monster_its_cards_and_its_levels_take_effect_in_battle(bool isMine)
    {
        // Gives both sides a unit beforehand, because the damage in strengths is calculated
        // against Enemies[0].
        AddAlly();
        AddEnemy();
        (Action<CStat> Change, string Gain)[] stats =
        [
            (stat => stat.nHP += 500, "health 500 max health 500"), (stat => stat.nDef += 50, "defence 50"),
            (stat => stat.nCriProb += 2500, "critical 0.25"), (stat => stat.nCriAtk += 2500, "critical damage 0.25"),
            (stat => stat.nAvoidProb += 2500, "dodge 0.25"),
            (stat => stat.nDmgDecrease += 2500, "damage reduction 0.25"),
            (stat => stat.nMoveSpeed += 25, "move speed 0.25"), (stat => stat.nAtkRange += 25, "range 0.25"),
            (stat => stat.nAtkSpeed += 25, "attack speed 0.25"),
        ];
        // Each change is made once to the monster's own stats and once to the added ones, and both
        // must have the same effect. Rates are ten-thousandths (2500 gives 0.25), speeds and range
        // hundredths (25 gives 0.25).
        foreach (var (change, gain) in stats)
        {
            Assert.Equal(gain, DescribeGain(data => change(data.m_cStat)));
            Assert.Equal(gain, DescribeGain(data => change(data.m_cAddStat)));
        }
        (Action<CRorazData> Change, string Gain)[] others =
        [
            (data => data.m_cStat.nAtk += 100, "damage 300"), // its own attack counts squared
            (data => data.m_cAddStat.nAtk += 50, "damage 50"),
            (data => data.SetSkillLevel(3, 1), "skill 0.1 skill time 40"),
            (data => data.m_nAddSkillLevel += 1, "skill 0.05 skill time 20"),
            (data => data.SetSkillLevel(1, 3), "leader skill level 2"),
            (data => data.m_nSkillCoolTime -= 50, "cooldown -0.5"),
            (data => data.m_nSkillCost -= 0.5f, "cost -0.5"),
        ];
        foreach (var (change, gain) in others) Assert.Equal(gain, DescribeGain(change));

        // Compares two units that differ only in the change and lists each strength that differs
        // after rounding. A side effect on another strength therefore fails the test as well.
        string DescribeGain(Action<CRorazData> change)
        {
            Roraz unchanged = CreateUnit(static _ => { });
            Roraz stronger = CreateUnit(change);
            return string.Join(' ',
                from strength in strengths
                let gain = MathF.Round(strength.Value(stronger) - strength.Value(unchanged), 3)
                where gain != 0
                select FormattableString.Invariant($"{strength.Name} {gain}"));
        }

        Roraz CreateUnit(Action<CRorazData> change)
        {
            // Each level above the first adds 500 ten-thousandths, or 0.05, to the skill and 20 to
            // its time. SetSkillLevel(3, 1) is two levels up and so gives 0.1 and 40, one added
            // level 0.05 and 20.
            QZO.TBL.table_roraz_skill.Data.Values skill = new()
            {
                _skill_type = nameof(skill_melee_normal), _skill_value = 20000,
                _skill_up_dam = 500, _skill_up_time_1 = 20,
            };
            var unit = isMine ? AddAlly(skill: skill, setData: change) : AddEnemy(skill: skill, setData: change);
            // Entered before the strengths are read, since they include values of the active
            // skill.
            unit.activeSkill!.OnEnter();
            return unit;
        }
    }

    [Theory]
    [InlineData(1, 1.25f)]
    [InlineData(2, 0.625f)]
    public void A_unit_attacks_at_its_speed_and_hits_all_enemies_in_range(float gameSpeed, float interval)
    {
        Battle.fGameSpeed = gameSpeed;
        // A speed of 80 means 0.8 attacks per second, so one takes 1 / 0.8 = 1.25 s, and half of
        // that at double game speed.
        var unit = AddAlly(0, row => row._n_atk_spd = 80);
        Roraz near = AddEnemy(1, setRole: Dummy);
        // The enemies at distances 1 and 1.4 are hit, even the one behind the unit, while the one
        // at 1.5 is just out of range.
        Roraz behind = AddEnemy(-1.4f, setRole: Dummy);
        Roraz far = AddEnemy(1.5f, setRole: Dummy);
        StartAttacking();
        Assert.Equal(interval, SecondsUntil(() => unit.State == NormalAttack), 0.02f);
        SecondsUntil(() => unit.State == Idle);
        // The attacker's untouched 1000 health shows that the dummies do not strike back.
        Assert.Equal((900, 900, 1000, 1000), (near.Hp, behind.Hp, far.Hp, unit.Hp));
    }

    [Fact]
    public void A_slowed_unit_never_stops_completely()
    {
        Roraz unit = AddAlly(0);
        Roraz enemy = AddEnemy(2, setRole: Dummy);
        // Both reductions exceed what the unit has, so the times below measure the lower limits:
        // an attack every 5 s is a speed of 0.2, and 0.5 / 0.4 is the remaining distance divided
        // by a walking speed of 0.4.
        unit.fAddedAttackSpeed = -1.6f;
        unit.fAddedMoveSpeed = -5;
        StartAttacking();
        Assert.Equal(5, SecondsUntil(() => unit.State == NormalAttack), 0.02f);
        Assert.Equal(0.5f / 0.4f, SecondsUntil(() => unit.IsInAttackRange(enemy)), 0.04f);
        SecondsUntil(() => enemy.Hp < 1000);
    }

    [Fact]
    public void The_target_is_the_first_of_the_nearest_enemies_that_can_be_attacked()
    {
        var unit = AddEnemy(0);
        // The helper at 0.5 and the fallen unit at 1 are nearer but are passed over. The two units
        // at distance 2 tie, and the one that was added first wins.
        AddAlly(-0.5f, setRole: helper => helper.IsFriend = true);
        AddAlly(-1).Die();
        var first = AddAlly(-2);
        AddAlly(2);
        Assert.Same(first, unit.GetTarget());
    }

    [Fact]
    public void A_unit_that_has_passed_all_enemies_returns_to_its_edge_but_stands_still_during_a_close_up()
    {
        Roraz unit = AddAlly(7);
        // The enemy is 12 behind the ally, which fights towards positive x and so has nobody left
        // in front of it.
        Roraz enemy = AddEnemy(-5, setRole: Dummy);
        StartAttacking();
        SecondsUntil(() => unit.State == NormalAttack);
        var before = unit.Position;
        // Stands for the start of a close-up. The unit must keep its exact position until AnimPlay
        // is broadcast.
        Handler.Broadcast(new AnimStop());
        Seconds(2);
        Assert.Equal(before, unit.Position);
        Handler.Broadcast(new AnimPlay());
        // Only after reaching its own edge does the unit advance again, and it then meets the
        // enemy at -5.
        SecondsUntil(() => unit.Position == new Vector3(-8, 0, 0));
        SecondsUntil(() => enemy.Hp < 1000);
    }

    [Fact]
    public void A_supporter_heals_the_unit_with_the_lowest_fraction_of_its_health()
    {
        // The supporter has 400 of 1000 health (0.4) and the big unit 1000 of 5000 (0.2). The big
        // one is healed despite its higher absolute health, and gains 100.
        AddAlly(0, row => row._roraz_class = (byte)ERorazClass.Supporter).CurrHealth = 400;
        var big = AddAlly(-3, row => row._base_hp = 5000, setRole: Dummy);
        big.CurrHealth = 1000;
        AddEnemy(setRole: Dummy);
        StartAttacking();
        SecondsUntil(() => EventsOf(BattleEventKind.Heal).Any());
        Assert.Equal(1100, big.Hp);
    }

    /// <summary>
    /// Ranges are given instead of exact values, as the unit moves in steps of whole frames.
    /// Enemies are pushed towards positive x, and the kinds with a null damage do not need one.
    /// </summary>
    [Theory]
    [InlineData(eKnockType.NormalAttack, 5, ERorazClass.Attacker, 0.01f, 0.1f)]
    [InlineData(eKnockType.NormalAttack, 20, ERorazClass.Attacker, 0.5f, 0.6f)]
    [InlineData(eKnockType.NormalAttack, 200, ERorazClass.Attacker, 0.9f, 1)] // the speed is used up first
    [InlineData(eKnockType.push_1, null, ERorazClass.Defender, 0.4f, 0.5f)]
    [InlineData(eKnockType.push_0, null, ERorazClass.LongRange, 0.5f, 0.6f)]
    [InlineData(eKnockType.push_1, null, ERorazClass.LongRange, 1, 1.1f)]
    [InlineData(eKnockType.none, null, ERorazClass.Attacker, 0, 0)]
    public void The_distance_of_a_push_depends_on_the_kind_of_hit_the_damage_and_the_units_class(
        eKnockType type, int? damage, ERorazClass kind, float min, float max)
    {
        var unit = AddEnemy(0, row => row._roraz_class = (byte)kind);
        unit.KnockBack(type, damage);
        // For eKnockType.none the unit is already idle, so this returns at once and the position
        // stays 0.
        SecondsUntil(() => unit.State == Idle);
        Assert.InRange(unit.Position.X, min, max);
        SecondsUntil(() => unit.Animator!.IsCurrentPlay(RorazAnimationType.idle));
    }

    /// <summary>
    /// SkillA interrupts the unit for a second without moving it, while SkillB carries it all the
    /// way to its edge at 8.
    /// </summary>
    [Theory]
    [InlineData(eKnockType.NormalAttack, 0.4f, 1.6f)]
    [InlineData(eKnockType.SkillA, 1, 0)]
    [InlineData(eKnockType.SkillB, 1, 8)]
    public void Each_kind_of_push_has_its_own_duration_and_distance(eKnockType type, float seconds, float x)
    {
        var unit = AddEnemy(0);
        unit.Push(type);
        Assert.Equal(Normal_Push, unit.State);
        Assert.Equal(seconds, SecondsUntil(() => unit.State == Idle), 0.04f);
        Assert.Equal(x, unit.Position.X, 0.1f);
    }

    [Fact]
    public void A_knock_back_throws_a_unit_to_the_edge_where_it_lies_for_a_second_unless_it_resists()
    {
        // The unit needs a skill, since bInterrupt is read from it.
        var unit = AddEnemy(2.5f, skill: new() { _skill_type = "skill_melee_normal" });
        unit.KnockBack(eKnockType.knockback);
        Assert.True(unit.activeSkill!.bInterrupt);
        // Of these 1.5 s the unit lies on the ground for one, so the throw itself takes about half
        // a second.
        Assert.Equal(1.5f, SecondsUntil(() => unit.State == Idle), 0.04f);
        Assert.Equal((8, false), (unit.Position.X, unit.activeSkill.bInterrupt));

        // A rate of 10000 is 100 %, so the second knock back leaves the unit idle and raises a
        // single Resisted event.
        unit.fActingControl_ImmuneRate = 10000;
        unit.KnockBack(eKnockType.knockback);
        Assert.Equal((Idle, 1), (unit.State, EventsOf(BattleEventKind.Resisted).Count()));
    }

    [Theory]
    [InlineData(Stun, 3)]
    [InlineData(Freeze, 3)]
    [InlineData(Petrificant, 3)]
    [InlineData(Hold, 4)]
    [InlineData(Charmed, 3.75f)]
    [InlineData(Tornado, 8)]
    public void Crowd_control_holds_a_unit_in_place_or_moves_it(eFSM_Roraz_State state, float x)
    {
        var unit = AddEnemy(3);
        unit.Fsm.ChangeState(state);
        // Moved from 3 to 4 after the state has begun. Stun, Freeze and Petrificant pull the unit
        // back to where they caught it, Hold leaves it at 4, Charmed lets it walk 0.25 within the
        // second, and Tornado carries it to its edge.
        unit.Position = new(4, 0, 0);
        // A hit in the meantime must not replace the state by a knock back.
        unit.SetDamage(AddAlly());
        Seconds(1);
        Assert.Equal(x, unit.Position.X, 0.01f);
        Assert.Equal(state, unit.State);
        unit.Fsm.ChangeState(Idle);
        // Leaving a state must also undo any height that it gave the body, or the unit would go on
        // floating.
        Assert.Equal(0, unit.Root_dummy.Position.Y);
    }

    [Fact]
    public void The_players_units_appear_and_disappear_one_after_another_and_opponents_walk_in()
    {
        Roraz mine = AddAlly(), theirs = AddEnemy();
        mine.orderByClass = 5; // it waits 5 × 0.24 s
        mine.RepositionRoraz(false);
        theirs.RepositionRoraz(false);
        Assert.Equal(1.2f, SecondsUntil(() => EventsOf(BattleEventKind.Arrives).Any()), 0.02f);
        // Counted from the Arrives event, so the ally is complete 2.4 s after its repositioning.
        Assert.Equal(1.2f, SecondsUntil(() => mine.IsCompleteTeleport), 0.02f);
        Assert.Equal(Battle.Terrain.GetRorazTerrainPos(mine), mine.Position);
        SecondsUntil(() => theirs.IsCompleteTeleport);
        // The opponent walks to its place and stops within a frame's step of it, hence the
        // tolerance; the ally is put exactly on its place.
        Assert.Equal(Battle.Terrain.GetRorazTerrainPos(theirs).X, theirs.Position.X, 0.04f);

        mine.StartRoutine(nameof(mine.ExitAction_Teleport));
        // The exit waits by the same order, again 5 × 0.24 s. A position below the ground marks a
        // unit that has left.
        Assert.Equal(1.2f, SecondsUntil(() => mine.Position.Y < 0), 0.04f);
    }

    [Fact]
    public void A_fallen_unit_disappears_after_a_moment_and_a_one_time_revival_works_once()
    {
        var unit = AddAlly(setRole: unit => unit.IsOneTimeRevive = true);
        unit.Die();
        unit.Fsm.ChangeState(Charmed); // does not make a fallen unit walk
        // The state change above must neither delay the disappearance nor move the body, which is
        // still at -1.
        Assert.Equal(1.5f, SecondsUntil(() => !unit.Node.Active), 0.02f);
        Assert.Equal((-1, false), (unit.Position.X, unit.HasBody));
        unit.Revive(oneTime: true, startAttackTimer: false);
        Assert.Equal((1000, true, true), (unit.Hp, unit.IsAlive, unit.HasBody));
        unit.Die();
        // The first revival used up the one-time right, so this call has no effect.
        unit.Revive(oneTime: true, startAttackTimer: false);
        Assert.False(unit.IsAlive);

        unit.Revive(oneTime: false, startAttackTimer: false); // while it is still on the field
        // Runs past the 1.5 s after which a fallen unit disappears, so the pending disappearance
        // must not catch the revived one.
        Seconds(2);
        Assert.True(unit.IsAlive);
    }

    [Fact]
    public void The_pool_returns_the_first_unit_of_a_kind_of_monster()
    {
        var pool = new Node("RorazPool").Add<RorazPool>();
        Roraz other = AddAlly(), unit = AddAlly(-3);
        // The same unit is handed over twice on purpose: after it has been taken out once, only
        // the other may remain in the pool.
        foreach (var waiting in new[] { other, unit, unit }) pool.SetStandBy(waiting);
        Assert.Equal((false, -3), (unit.Node.Active, unit.Position.X));
        List<Roraz> team = [];
        // The lookup goes by the monster's key, so it passes over the other unit although that was
        // added first.
        pool.TransferStandbyRoraz(pool.GetStandbyRoraz(new(unit.RorazData.m_nKey, 99))!, team);
        Assert.Equal([unit], team);
        Assert.Equal([other], pool.standbyRorazList);
    }

    [Fact]
    public void Fighting_allocates_nothing()
    {
        for (int i = 0; i < 4; i++)
        {
            // A million health keeps all eight units alive for the whole 30 s, so that no death
            // interrupts the fighting.
            var unit = AddAlly(-2 - i, row => row._base_hp = 1000000, new() { _skill_type = "skill_melee_normal" });
            SpyBuff.On(unit, AddEnemy(2 + i, row => row._base_hp = 1000000));
        }
        // Recording events would make the list grow and so allocate, which would be counted as the
        // battle's own.
        BattleEvents.Raised -= Events.Add;
        StartAttacking();
        // A warm-up in which code is compiled and reused lists reach their final size.
        Seconds(20);
        GC.Collect(); // otherwise a collection could clear caches during the measurement
        // The counter is read first, so DamageTaken runs inside the measured span and must not
        // allocate either.
        long before = GC.GetAllocatedBytesForCurrentThread(), damage = DamageTaken();
        Seconds(10);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Guards against an empty success: units that stopped fighting would allocate nothing as
        // well.
        Assert.True(DamageTaken() > damage);

        static long DamageTaken() => Battle.GetSummoner(ePlayerType._2).Igrases[0].ulAccumAttackedAmount;
    }
}
