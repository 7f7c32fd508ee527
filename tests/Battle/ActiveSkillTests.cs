/*
 * Checks the active skills of battle units: when they are ready, whom they hit, how they move the
 * caster and what they undo when they end or are interrupted. A test describes a skill with a row
 * from Skill, adds units to the battlefield and mostly calls OnEnter itself, without waiting for
 * cooldown or SP. It then lets time pass with Frames or Seconds and reads the units and the
 * recorded events. Names such as mine0 and theirs1 number the units of a side in the order of
 * adding.
 */
using Engine;
using Game;
using QZO.TBL;
using SkillRow = QZO.TBL.table_roraz_skill.Data.Values;

namespace Tests.Battle;

public class ActiveSkillTests : BattlefieldTest
{
    /// <summary>
    /// The meaning of hcValue1 and hcValue2 depends on the skill type: value to rank by and order
    /// for a ranking skill, number and interval of hits for a repeating one. The skill value is in
    /// ten-thousandths, so the default 20000 doubles an attack of 100 and takes 200 HP.
    /// </summary>
    static SkillRow Skill(string type, eSkillTarget target = eSkillTarget.enemy, int count = 4, int hcValue1 = 0,
        int hcValue2 = 0, int value = 20000) =>
        new()
        {
            _skill_type = type, _target = (byte)target, _target_count = (byte)count,
            _hc_value_1 = hcValue1, _hc_value_2 = hcValue2, _skill_value = value,
        };

    string HitUnits => string.Join(' ', EventsOf(BattleEventKind.SkillHits).Select(e => e.Unit!.Name));

    [Fact]
    public void A_skill_is_ready_when_it_has_cooled_down_and_there_are_enough_SP()
    {
        var unit = AddAlly(skill: Skill("skill_melee_normal"));
        var skill = unit.activeSkill!;
        unit.Side.SP.Value = 2;
        Seconds(1);
        // The 5 seconds with the timer off must not count, or the skill would have cooled down
        // before the timer is switched on again.
        Battle.SetSkillCooltimer(false);
        Seconds(5);
        Assert.False(skill.bReadySkillCoolTime);
        Battle.SetSkillCooltimer(true);
        Seconds(1);
        Assert.Equal((true, false), (skill.bReadySkillCoolTime, skill.IsReady));
        unit.Side.SP.Value = 3;
        Assert.True(skill.IsReady);

        skill.StartCooldown();
        Assert.False(skill.IsReady);
        skill.fCurrCoolTime = -1; // a buff has taken more than was left
        Frames();
        Assert.True(skill.IsReady);
    }

    [Theory]
    [InlineData(true, 0.8f, 1.38f)]
    [InlineData(true, 1, 1.2f)] // used automatically
    [InlineData(false, 0.8f, 1.2f)]
    public void Only_a_skill_timed_by_the_player_gets_the_combo_bonus(bool mine, float accuracy, float damage)
    {
        var row = Skill("skill_melee_normal", value: 12000);
        var unit = mine ? AddAlly(skill: row) : AddEnemy(skill: row);
        var circle = Battle.SkillUse.Circle;
        while (circle.nSpiritCombo < 3)
        {
            circle.Open();
            circle.Step(TimingCircle.fDuration * 0.42f);
            circle.OnClickSpirit();
        }
        // The bonus for a combo of 3 makes 1.2 × 1.15 = 1.38. An accuracy of exactly 1 stands for
        // automatic use, and an enemy gets no bonus although the circle's combo is the same.
        unit.fSpiritAccuracy = accuracy;
        unit.activeSkill!.OnEnter();
        Assert.Equal(damage, unit.activeSkill.fAttackDamage, 0.001f);
    }

    [Theory]
    [InlineData(eSkillTarget.enemy, 2, eSearchAnchor.distance, eApplyAnchor.near, "theirs1 theirs0")]
    [InlineData(eSkillTarget.enemy, 1, eSearchAnchor.distance, eApplyAnchor.none, "theirs2")]
    [InlineData(eSkillTarget.enemy, 9, eSearchAnchor.hp, eApplyAnchor.near, "theirs2 theirs0 theirs1")]
    [InlineData(eSkillTarget.enemy, 1, eSearchAnchor.attackpower, eApplyAnchor.far, "theirs0")]
    [InlineData(eSkillTarget.enemy, 1, eSearchAnchor.dodgerate, eApplyAnchor.far, "theirs1")]
    [InlineData(eSkillTarget.enemy, 0, eSearchAnchor.distance, eApplyAnchor.near, "")]
    [InlineData(eSkillTarget.enemy, 4, eSearchAnchor.none, eApplyAnchor.near, "")]
    [InlineData(eSkillTarget.exceptme_myteam, 4, eSearchAnchor.distance, eApplyAnchor.near, "mine1")]
    [InlineData(eSkillTarget.myteam, 4, eSearchAnchor.distance, eApplyAnchor.near, "mine0 mine1")]
    public void A_ranking_skill_hits_the_units_that_rank_first(
        eSkillTarget target, int count, eSearchAnchor rankedBy, eApplyAnchor order, string hitUnits)
    {
        // The living enemies stand at 3, 2 and 4; the dead one at 1 is nearest but must not be
        // picked. near starts with the lowest value, far and none with the highest, so none picks
        // theirs2 at 4. With equal HP, theirs0 precedes theirs1. Skills for the own team pass over
        // the helper.
        var unit = AddAlly(0, skill: Skill("skill_melee_normal", target, count, (int)rankedBy, (int)order));
        AddAlly(-2);
        AddAlly(-1, setRole: helper => helper.IsFriend = true);
        AddEnemy(3, row => row._base_atk = 500);
        AddEnemy(2, row => row._base_eva_r = 500);
        AddEnemy(4).CurrHealth = 10;
        AddEnemy(1).Die();
        List<string> hooks = [];
        SpyPassive.On(unit, unit.passiveSkillList, hooks.Add);
        unit.activeSkill!.OnEnter();
        // The skill does its work within OnEnter, so it no longer runs afterwards, and the
        // passives hear of its use once.
        Assert.Equal((hitUnits, false, "skill_used"), (HitUnits, unit.activeSkill.IsRunning, hooks.Single()));
    }

    [Fact]
    public void A_unit_is_nearer_to_itself_than_a_team_mate_in_the_same_place()
    {
        AddAlly(0);
        // Both units are at distance 0, so the order in which they were added would pick mine0
        // instead.
        var unit = AddAlly(0, skill: Skill("skill_melee_normal", eSkillTarget.myteam, count: 1,
            (int)eSearchAnchor.distance, (int)eApplyAnchor.near));
        unit.activeSkill!.OnEnter();
        Assert.Equal("mine1", HitUnits);
    }

    [Theory]
    // the power is 2 × 100 + 1000 / 10 + 100 + 1, and the factor 2
    [InlineData(ERorazClass.Defender, "skill_friend_defense", 0, 20050, 1000)]
    [InlineData(ERorazClass.Attacker, "skill_friend_offense", 802, 500, 198)]
    [InlineData(ERorazClass.LongRange, "skill_friend_range", 802, 500, 198)]
    [InlineData(ERorazClass.Supporter, "skill_friend_support", 802, 500, 1000)]
    public void A_helper_has_the_skill_of_its_class_with_a_power_based_on_its_stats(ERorazClass kind, string type,
        float value, float time, int enemyHp)
    {
        var row = Skill(type, hcValue1: 1);
        row._key = 9;
        row._cooltime = 1000; // a helper waits a second longer
        AddRows(row);
        AddRows<table_system_value.Data.Values>(
            new() { _key = 102, _value_1 = 9, _value_2 = 9, _value_3 = 9, _value_4 = 9 }, // helper skills by class
            new() { _key = 130 + (int)kind, _value_2 = 100, _value_5 = 200 });
        Roraz helper = AddAlly(setRow: row => row._roraz_class = (byte)kind, setRole: unit => unit.IsFriend = true);
        Roraz enemy = AddEnemy();
        var skill = helper.activeSkill!;
        skill.OnEnter();
        // The power is 200 + 100 + 100 + 1 = 401; doubled, it takes 802 of the enemy's 1000 HP,
        // but a supporter's skill doesn't hurt the enemy. For a defender the power sets the time
        // instead: 401 × 50 = 20050. A cooldown of 1000 in the row means 10 seconds, plus 1 for a
        // helper.
        Assert.Equal((value, time, 11, enemyHp, false),
            (skill.fAttackDamage, skill.fSkillTime, skill.fMaxCoolTime, enemy.Hp, helper.HasBody));
    }

    [Theory]
    [InlineData("skill_melee_dash", 1, "theirs0", 0.5f)]
    [InlineData("skill_melee_dash", 0, "theirs0", 0.5f)] // always at least one
    [InlineData("skill_melee_dash", 4, "theirs0 theirs1 theirs2", null)]
    [InlineData("skill_melee_dash_return", 2, "theirs0 theirs1", -1f)]
    [InlineData("skill_melee_dash_return", 4, "theirs0 theirs1 theirs2", -1f)]
    public void Even_at_a_high_game_speed_a_dash_hits_its_number_of_enemies(
        string type, int count, string hitUnits, float? endX)
    {
        var unit = AddAlly(skill: Skill(type, count: count));
        AddAlly(0);
        foreach (float x in new[] { 2, 4, 6 }) AddEnemy(x);
        // At five times the speed a frame covers five times the distance, so a dash that only
        // looked at where it is after a frame could skip an enemy.
        Clock.RequestScale("fast", 5);
        unit.activeSkill!.OnEnter();
        Frames(6);
        Assert.Equal((-1, false), (unit.Position.X, unit.HasBody));
        Seconds(1);
        Assert.Equal((hitUnits, true, true), (HitUnits, unit.HasBody, Battle.bUsableSkill));
        Assert.All(EventsOf(BattleEventKind.Damage), hit => Assert.Equal(200, hit.Amount));
        // A dash that has used up its hits ends at 0.5, which is 1.5 short of the enemy at 2. With
        // hits to spare it ends at its place in the formation, and a returning one is back at -1.
        Assert.Equal(endX ?? Battle.Terrain.GetRorazTerrainPos(unit).X, unit.Position.X, 0.3f);
    }

    [Fact]
    public void A_dash_damages_nearby_enemies_and_a_returning_one_restores_the_formation()
    {
        var row = Skill("skill_melee_dash", count: 1);
        row._hit_range = 150;
        Roraz dasher = AddAlly(skill: row);
        Roraz returner = AddAlly(0, skill: Skill("skill_melee_dash_return", count: 1));
        Roraz first = AddEnemy(2), close = AddEnemy(2.7f), far = AddEnemy(4), behind = AddEnemy(-6);
        dasher.activeSkill!.OnEnter();
        Seconds(1);
        // The count of 1 limits the dash to one target, but its range also reaches the enemy 0.7
        // behind that one; the enemy 2 behind it is out of reach.
        Assert.Equal((800, 800, 1000), (first.Hp, close.Hp, far.Hp));
        returner.activeSkill!.OnEnter();
        Seconds(1);
        Assert.All([dasher, returner, far, behind], unit =>
            Assert.Equal(Battle.Terrain.GetRorazTerrainPos(unit), unit.Position));
    }

    [Fact]
    public void A_charge_replaces_three_attacks_and_then_reverts_only_its_own_speed_change()
    {
        var unit = AddAlly(0, skill: Skill("skill_melee_charge", hcValue2: 250));
        Roraz[] enemies = [.. Enumerable.Range(0, 4).Select(_ => AddEnemy(setRole: enemy => enemy.IsDummy = true))];
        unit.fAddedAttackSpeed -= 0.5f;
        unit.activeSkill!.OnEnter();
        // The slowed unit has speed 0.5, and the charge adds 2 to reach the 2.5 of its row. When
        // the slowing ends the speed is 3, and the charge must take back just its own 2 to arrive
        // at 1; restoring the speed from its start would leave 0.5.
        Assert.Equal(2.5f, unit.AttackSpeed);
        unit.fAddedAttackSpeed += 0.5f; // a slowing effect ends meanwhile
        StartAttacking();
        Seconds(0.6f);
        Assert.Equal([800, 800, 800, 1000], enemies.Select(enemy => enemy.Hp));
        Assert.Equal((1, false), (unit.AttackSpeed, unit.activeSkill.bAttackOnEnemy));
    }

    [Theory]
    [InlineData(ERorazClass.LongRange, 250)] // only melee hits use it up
    [InlineData(ERorazClass.Attacker, 0)]
    public void A_charge_that_could_never_end_does_not_start(ERorazClass kind, int speed)
    {
        // At speed 0 the unit would never strike, and ranged attacks don't use up the charge.
        // Either way the skill would run on for good, so it has to end at once and leave the speed
        // alone.
        var unit = AddAlly(0, row => row._roraz_class = (byte)kind, Skill("skill_melee_charge", hcValue2: speed));
        unit.activeSkill!.OnEnter();
        Assert.Equal((1, false), (unit.AttackSpeed, unit.activeSkill.IsRunning));
    }

    [Theory]
    [InlineData(3, 40, new[] { 0, 40, 80 })]
    [InlineData(2, 50, new[] { 0, 50 })]
    [InlineData(2, 51, new[] { 0, 65 })] // more than 0.5 s always becomes 0.65 s
    [InlineData(9, 0, new[] { 0, 1, 2, 3, 4 })]
    [InlineData(0, 40, new[] { 0 })]
    public void A_repeating_skill_follows_its_row_within_limits(int times, int interval, int[] hitTimes)
    {
        var unit = AddAlly(skill: Skill("skill_atk_repeat", hcValue1: times, hcValue2: interval));
        AddEnemy();
        unit.activeSkill!.OnEnter();
        List<int> hitFrames = []; // a frame is 1/100 s
        // Frames are slightly longer than 1/100 s so that rounding can't delay a hit by one. After
        // 80 of them the surplus is 0.0008 s, too little to shift the frame numbers.
        for (int frame = 0; frame < 200; frame++, Frames(1, 0.01001f))
            if (EventsOf(BattleEventKind.SkillHits).Count() > hitFrames.Count) hitFrames.Add(frame);
        Assert.Equal(hitTimes, hitFrames);
        Assert.Single(EventsOf(BattleEventKind.SkillEnds));
    }

    [Theory]
    [InlineData(eSkillTarget.enemy, "theirs0 theirs1", 800)]
    [InlineData(eSkillTarget.myteam, "mine1", 1000)]
    [InlineData(eSkillTarget.none, "", 1000)]
    public void A_skill_for_a_whole_side_hits_all_fighting_units_except_its_caster(
        eSkillTarget target, string hitUnits, int enemyHp)
    {
        Roraz unit = AddAlly(skill: Skill("skill_atk_to_allybuff_notme", target)), enemy = AddEnemy();
        AddAlly();
        AddAlly(setRole: helper => helper.IsFriend = true);
        AddEnemy();
        AddEnemy().Die();
        unit.Position = new(-1, 0, 1.5f); // the skill moves it back to the line
        unit.activeSkill!.OnEnter();
        Frames(2);
        // The dead enemy, the helper and the caster are left out, so just one hit remains for the
        // own team.
        Assert.Equal((hitUnits, enemyHp, 0, true), (HitUnits, enemy.Hp, unit.Position.Z, unit.HasBody));
    }

    public static TheoryData<string, string> Interruptions => [.. (
        from type in new[]
        {
            "skill_melee_dash", "skill_melee_dash_return", "skill_melee_charge", "skill_atk_repeat",
            "skill_object_normal",
        }
        from cause in new[] { "fall", "revival", "round" }
        select (type, cause))];

    [Theory, MemberData(nameof(Interruptions))]
    public void An_interrupted_skill_reverts_its_changes(string type, string cause)
    {
        // With 3 and 50 a repeating skill hits at 0, 0.5 and 1 s, so an interruption after 0.6 s
        // comes before its last hit. A charge has no enemy here to use its attacks on.
        var unit = AddAlly(-7, skill: Skill(type, hcValue1: 3, hcValue2: 50));
        unit.activeSkill!.OnEnter();
        Seconds(0.6f);
        if (cause == "fall") unit.Die();
        else if (cause == "revival") unit.Revive(false, false);
        else unit.activeSkill.ResetSkillChecker(activate: false);
        var position = unit.Position;
        Assert.Single(EventsOf(BattleEventKind.SkillEnds));
        // Anything recorded from here on would come from a skill that goes on after its
        // interruption.
        Events.Clear();
        Seconds(1);
        Assert.Empty(Events);
        Assert.Equal((position, 1, cause != "fall", false, true),
            (unit.Position, unit.AttackSpeed, unit.HasBody, unit.activeSkill.bActivate, Battle.bUsableSkill));
    }

    [Fact]
    public void A_boss_has_its_stages_bonus_and_changes_its_skill_once_skills_are_enabled()
    {
        foreach (int key in new[] { 1, 2, 3, 5 })
            AddRows(new SkillRow { _key = key, _skill_type = "skill_melee_normal" });
        AddRows(new table_boss_set.Data.Values
        {
            _key = 7, _hp_add_r = 15000, _atk_add_r = 2000, _def_add_r = 1000,
            _skill_key_1 = 1, _skill_key_2 = 2, _skill_key_3 = 3, _skill_key_5 = 5,
        });
        SetField(new CStageData
        {
            IsExistBoss = true, nBossSetKey = 7, fAddHPRatio = 50, fAddAtkRatio = 10, fAddDefRatio = 25,
        });
        Roraz boss = AddEnemy(skill: Skill("skill_melee_dash"), setRole: unit => unit.IsBoss = true);
        Roraz minion = AddEnemy();
        Roraz mine = AddAlly();
        // The bonuses add up instead of multiplying. HP are 1000 × (1 + 0.5 from the stage + 1.5
        // from the boss set) = 3000, the defence is 100 × (1 + 0.25 + 0.1) = 135, and the attack
        // below is 100 × (1 + 0.1 + 0.2) = 130. A minion gets just the stage's part, and the
        // player's unit nothing.
        Assert.Equal((3000, 1500, 1000), (boss.Hp, minion.Hp, mine.Hp));
        Assert.Equal((135, 125, 100), (boss.Defense, minion.Defense, mine.Defense));
        Assert.Equal((130, 110), (mine.CalcDamage(boss, 1, false), mine.CalcDamage(minion, 1, false)));

        boss.ResetSkills();
        // Six uses go once around: the gap at the fourth place repeats skill 3, and after 5 the
        // boss starts over with 1.
        for (int use = 0; use < 6; use++)
        {
            var skill = boss.activeSkill!;
            Battle.SetSkillCooltimer(false);
            skill.OnEnter();
            Frames(2);
            Assert.Same(skill, boss.activeSkill);
            Battle.SetSkillCooltimer(true);
            Frames(2);
        }
        // there is no fourth one
        Assert.Equal([1, 2, 3, 3, 5, 1], EventsOf(BattleEventKind.SkillBegins).Select(e => e.Amount));
        // A change of skill must remove the old component, or the boss would collect one per
        // change.
        Assert.Single(boss.Node.GetAllInChildren<ActiveSkill>());
    }
}
