/*
 * Builds a reproducible random battle: the constructor draws three flags, a battle type, a
 * matching setup and then variations such as a time limit, automatic play and double use of later
 * opponents. Teams come from DrawTeam, which calls DrawMonster for each filled slot, which in turn
 * may add effects from DrawCardEffect. RandomBattleTests hands the results to a simulation and
 * reads IsBroken to decide whether logged errors are acceptable. Every draw shares one generator,
 * so the sequence of calls is part of what a seed stands for.
 */
using Game;
using QZO.TBL;
using static Game.BaseSkill.eRestricted_target;

namespace Tests.Battle.AtRandom;

/// <summary>
/// Creates a battle from a seed. In a third of them, monsters have random effects with random triggers and targets.
/// </summary>
sealed class RandomBattle
{
    /// <summary>
    /// Serves as a key for monsters, items and stages and as a trigger; its name doubles as the
    /// name of an effect that does not exist.
    /// </summary>
    const int UnknownKey = 7;

    /// <summary>
    /// The fixed order ties each index to one effect, so a failing seed can be run again with the
    /// same effects.
    /// </summary>
    static readonly string[] effects = [.. Skills.Names<DeBuff>().Order(StringComparer.Ordinal)];

    /// <summary>
    /// A new draw is least disruptive at the end of the constructor; anywhere else it shifts all
    /// choices that follow and old seeds produce other battles.
    /// </summary>
    readonly Random random;
    readonly bool hasRandomEffects, isSturdy;

    /// <summary>True if monsters, effects, items or the stage may not exist. Errors are logged then.</summary>
    public bool IsBroken { get; }
    public BattleSetup Setup { get; }
    public Team[] LaterOpponents { get; }
    public int Revivals { get; }

    public RandomBattle(int seed)
    {
        random = new(seed);
        hasRandomEffects = OneIn(3);
        isSturdy = OneIn(3);
        IsBroken = OneIn(15);
        var type = Pick(Enum.GetValues<EBattleType>());
        // OneIn(50) is evaluated before the type arms, so it uses up a number for every battle,
        // including those that go on to another arm.
        var setup = type switch
        {
            _ when OneIn(50) => OneIn(2) ? BattleSetup.FirstBattle() : BattleSetup.FieldLesson(),
            EBattleType.Adventure => new(type, new(Pick(table_world.Data._list.FindAll(IsAdventure))._key),
                DrawTeam(4))
            { Helper = DrawHelper() },
            EBattleType.MahaClan => new(type, DrawClan(), DrawTeam(4)) { Helper = DrawHelper() },
            EBattleType.CroudCastle => DrawCastle(),
            _ => BattleSetup.Versus(DrawTeam(4), DrawTeam(4), type) with { PondDeck = random.Next(4) },
        };
        // A broken battle is not broken everywhere: each possible spot is hit with a chance of one
        // in five, so some broken battles turn out intact.
        if (ShouldBreak()) setup = setup with { Stage = new(UnknownKey) };
        if (ShouldBreak()) setup = setup with { Opponent = null, Items = [(UnknownKey, 1)] };
        // Changes the stage in place rather than through a copy, and therefore comes after the
        // stage may have been swapped.
        if (OneIn(4)) setup.Stage.nLimitTime = random.Next(100, 4000);
        Setup = setup with { Seed = seed, Auto = OneIn(2), SpeedUp = OneIn(2) };
        // Gives zero, one or two further teams for these two types and none for the others.
        LaterOpponents = type is EBattleType.CroudCastle or EBattleType.PondMoon
            ? [.. PickSeveral(2, () => DrawTeam(4))]
            : [];
        Revivals = random.Next(3);
    }

    bool OneIn(int cases) => random.Next(cases) == 0;
    /// <summary>Returns true at random, if something in this battle should not exist.</summary>
    bool ShouldBreak() => IsBroken && OneIn(5);
    /// <summary>
    /// Throws on an empty list, because the index is then 0.
    /// </summary>
    T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
    /// <summary>
    /// The result is filled before it is returned, so no draw is put off until somebody reads the
    /// list.
    /// </summary>
    List<T> PickSeveral<T>(int maxCount, Func<T> pick) =>
        [.. Enumerable.Range(0, random.Next(maxCount + 1)).Select(_ => pick())];

    static bool IsAdventure(table_world.Data.Values row) =>
        (EWorldType)row._type_1 is EWorldType.Normal or EWorldType.Hard or EWorldType.Maniac;

    CStageData DrawClan()
    {
        CStageData stage = new();
        int key = Pick(table_mahatribe.Data._list)._key;
        stage.InitMahaClan(key, OneIn(2) ? EDifficulty.Easy : EDifficulty.Normal, "");
        return stage;
    }

    BattleSetup DrawCastle()
    {
        int point = random.Next(SystemValues.CroudRooms + SystemValues.CroudBossRooms);
        var items = table_item.Data._list.FindAll(
            static item => Enum.IsDefined((ActiveSkillItem.eSkillItemType)item._item_type));
        // The own team is drawn before the opponent; swapping the two lines would change the
        // battles of all castle seeds.
        var team = DrawTeam(8);
        var opponent = point < SystemValues.CroudRooms ? DrawTeam(4) : null;
        return BattleSetup.Versus(team, opponent, EBattleType.CroudCastle) with
        {
            CroudPoint = point,
            CroudLostSeconds = random.Next(200),
            PotionHPRate = random.NextSingle(),
            Items = [.. items.Where(_ => OneIn(2)).Select(item => (item._key, random.Next(1, 6)))],
        };
    }

    /// <summary>Creates a team, which may have empty slots and is sometimes empty.</summary>
    Team DrawTeam(int slots)
    {
        // An empty team still gets a skill order for the full number of slots below, so the order
        // can name slots that have nobody.
        int count = OneIn(60) ? 0 : slots;
        var team = new Team([.. Enumerable.Range(0, count).Select(_ => OneIn(8) ? null : DrawMonster())])
        {
            // The upper bound of Next is exclusive, so slots + 1 makes slots itself possible: 0 to
            // 4 for a team of four.
            SkillOrder = OneIn(2) ? [] : [.. Enumerable.Range(0, slots).Select(_ => random.Next(slots + 1))],
            RepeatsOrder = OneIn(2),
            DeckBonuses = hasRandomEffects ? PickSeveral(2, DrawBonus) : [],
        };
        return team.WithSets();
    }

    KeyValuePair<string, int> DrawBonus()
    {
        string effect = Pick(effects);
        return KeyValuePair.Create(effect, DrawValue(effect));
    }

    CRorazData? DrawHelper() => OneIn(2) ? DrawMonster() : null;

    CRorazData DrawMonster()
    {
        CRorazData monster = new(ShouldBreak() ? UnknownKey : Pick(table_roraz.Data._list)._key, 0);
        // Five times the health lets fights last longer, for all monsters of the battle alike.
        if (isSturdy) monster.m_cStat.nHP *= 5;
        monster.SetSkillLevel(random.Next(1, 6), random.Next(1, 6));
        monster.SetOptionCard([.. PickSeveral(4, () => Pick(table_option_card.Data._list)._key)]);
        // Added to the effects the monster's card already has, not in place of them.
        if (hasRandomEffects) monster.m_CpyCard.listInfo.AddRange(PickSeveral(3, DrawCardEffect));
        if (ShouldBreak())
            monster.m_CpyCard.listInfo.Add(OneIn(2)
                ? DrawCardEffect() with { strType = nameof(UnknownKey) }
                : DrawCardEffect() with { nStartType = UnknownKey });
        return monster;
    }

    CCardInfo DrawCardEffect()
    {
        // The four common targets get three quarters of the draws, and a share of the last quarter
        // as well.
        var target = OneIn(4)
            ? Pick(Enum.GetValues<BaseSkill.eRestricted_target>())
            : Pick([owner, myteam, enemyTeam, enemy]);
        string effect = Pick(effects);
        int trigger = (int)Pick(Enum.GetValues<PassiveSkill.eStartTypeName>());
        // Calls itself until the combination is allowed. The value is drawn only for the accepted
        // one.
        return Content.DamageOverTimeDoesNotTriggerItself.TriggersItself(trigger, (int)target, effect)
            ? DrawCardEffect()
            : new(trigger, (int)target, DrawValue(effect), effect);
    }

    /// <summary>
    /// Returns a value from 1 to 10,000, sometimes negative. It is never negative for the two effects whose end can
    /// add back more than they have subtracted.
    /// </summary>
    int DrawValue(string effect)
    {
        bool canBeNegative = effect is not (nameof(roraz_da_r) or nameof(roraz_mana_cost_r));
        // Powers of ten are spread evenly: a draw of 0 gives 1, 0.25 gives 10 and 0.75 gives 1000.
        // The sign is drawn even if it cannot be used, so the stream advances equally for all
        // effects.
        return (int)Math.Pow(10, random.NextDouble() * 4) * (OneIn(4) && canBeNegative ? -1 : 1);
    }
}
