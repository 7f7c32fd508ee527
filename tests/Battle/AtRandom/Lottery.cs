/*
 * Turns a seed into everything a random battle needs: its setup, the teams that come later and the
 * number of revivals. The constructor first draws the flags wild, sturdy and IsBroken, then the
 * battle type and its teams, and last the options laid over the setup. The Draw methods build
 * teams, monsters and their effect lines from the game's tables. All of them take numbers from one
 * generator, so the order of the draws decides what a seed means.
 */
using Game;
using QZO.TBL;

namespace Tests.Battle.AtRandom;

/// <summary>Draws a battle from a seed. A third are wild: their monsters carry any effect, at any moment, for anybody.</summary>
sealed class Lottery
{
    const int Nothing = 7;

    /// <summary>
    /// Sorted by ordinal so that an index drawn from a seed means the same effect whatever order
    /// the names arrive in.
    /// </summary>
    static readonly string[] effects = [.. Skills.Names<DeBuff>().Order(StringComparer.Ordinal)];

    /// <summary>
    /// One stream serves all draws; adding, removing or moving a single draw changes every later
    /// choice of the same seed.
    /// </summary>
    readonly Random random;
    readonly bool wild, sturdy;

    /// <summary>It names monsters, effects, items or a stage that do not exist.</summary>
    public bool IsBroken { get; }
    public BattleSetup Setup { get; }
    public Team[] Later { get; }
    public int Revivals { get; }

    public Lottery(int seed)
    {
        random = new(seed);
        // These flags come before any team is drawn because DrawTeam, DrawMonster and Slip read
        // them.
        wild = OneIn(3);
        sturdy = OneIn(3);
        IsBroken = OneIn(15);
        var type = Any(Enum.GetValues<EBattleType>());
        // The first arm is tried before the type is looked at, so one battle in 50 is a scripted
        // one whatever type was drawn. Later still follows the drawn type.
        var setup = type switch
        {
            _ when OneIn(50) => OneIn(2) ? BattleSetup.FirstBattle() : BattleSetup.FieldLesson(),
            EBattleType.Adventure => new(type, new(Any(table_world.Data._list.FindAll(IsAdventure))._key),
                DrawTeam(4))
            { Helper = DrawHelper() },
            EBattleType.MahaClan => new(type, DrawClan(), DrawTeam(4)) { Helper = DrawHelper() },
            EBattleType.CroudCastle => DrawCastle(),
            _ => BattleSetup.Versus(DrawTeam(4), DrawTeam(4), type) with { PondDeck = random.Next(4) },
        };
        if (Slip()) setup = setup with { Stage = new(Nothing) };
        if (Slip()) setup = setup with { Opponent = null, Items = [(Nothing, 1)] };
        // This writes into the stage object itself, so it must follow the possible replacement of
        // the stage above.
        if (OneIn(4)) setup.Stage.nLimitTime = random.Next(100, 4000);
        Setup = setup with { Seed = seed, Auto = OneIn(2), SpeedUp = OneIn(2) };
        Later = type is EBattleType.CroudCastle or EBattleType.PondMoon ? [.. Some(2, () => DrawTeam(4))] : [];
        Revivals = random.Next(3);
    }

    bool OneIn(int cases) => random.Next(cases) == 0;
    /// <summary>
    /// In a sound battle the generator is not touched, since the second operand is skipped.
    /// </summary>
    bool Slip() => IsBroken && OneIn(5);
    /// <summary>
    /// The list must not be empty: index 0 would be drawn and throw.
    /// </summary>
    T Any<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
    /// <summary>
    /// The count is drawn first, from 0 to most inclusive, and the spread runs the draws at once,
    /// which keeps their order in the stream fixed.
    /// </summary>
    List<T> Some<T>(int most, Func<T> draw) => [.. Enumerable.Range(0, random.Next(most + 1)).Select(_ => draw())];

    static bool IsAdventure(table_world.Data.Values row) =>
        (EWorldType)row._type_1 is EWorldType.Normal or EWorldType.Hard or EWorldType.Maniac;

    CStageData DrawClan()
    {
        CStageData stage = new();
        stage.InitMahaClan(Any(table_mahatribe.Data._list)._key, OneIn(2) ? EDifficulty.Easy : EDifficulty.Normal, "");
        return stage;
    }

    BattleSetup DrawCastle()
    {
        // Points below CroudRooms are rooms with a drawn enemy team; the remaining ones are boss
        // rooms, which get no opponent here.
        int point = random.Next(SystemValues.CroudRooms + SystemValues.CroudBossRooms);
        var items = table_item.Data._list.FindAll(static item => Enum.IsDefined((ActiveSkillItem.eSkillItemType)item._item_type));
        return BattleSetup.Versus(DrawTeam(8), point < SystemValues.CroudRooms ? DrawTeam(4) : null, EBattleType.CroudCastle) with
        {
            CroudPoint = point,
            CroudLostSeconds = random.Next(200),
            PotionHPRate = random.NextSingle(),
            Items = [.. items.Where(_ => OneIn(2)).Select(item => (item._key, random.Next(1, 6)))],
        };
    }

    /// <summary>With gaps, and now and then nobody at all.</summary>
    Team DrawTeam(int slots) => new Team([.. Enumerable.Range(0, OneIn(60) ? 0 : slots).Select(_ => OneIn(8) ? null : DrawMonster())])
    {
        // Entries run from 0 to slots inclusive and may repeat; four slots can give 4, 0, 0, 2.
        SkillOrder = OneIn(2) ? [] : [.. Enumerable.Range(0, slots).Select(_ => random.Next(slots + 1))],
        RepeatsOrder = OneIn(2),
        DeckBonuses = wild
            ? Some(2, () => Any(effects) is var effect ? KeyValuePair.Create(effect, DrawValue(effect)) : default)
            : [],
    }.WithSets();

    CRorazData? DrawHelper() => OneIn(2) ? DrawMonster() : null;

    CRorazData DrawMonster()
    {
        CRorazData monster = new(Slip() ? Nothing : Any(table_roraz.Data._list)._key, 0);
        if (sturdy) monster.m_cStat.nHP *= 5;
        monster.SetSkillLevel(random.Next(1, 6), random.Next(1, 6));
        monster.SetOptionCard([.. Some(4, () => Any(table_option_card.Data._list)._key)]);
        if (wild) monster.m_CpyCard.listInfo.AddRange(Some(3, DrawLine));
        if (Slip())
            monster.m_CpyCard.listInfo.Add(OneIn(2)
                ? DrawLine() with { strType = nameof(Nothing) }
                : DrawLine() with { nStartType = Nothing });
        return monster;
    }

    CCardInfo DrawLine()
    {
        // Three draws in four use one of the four listed targets; the fourth may be any value of
        // the enum.
        var whom = OneIn(4) ? Any(Enum.GetValues<BaseSkill.eRestricted_target>()) : (BaseSkill.eRestricted_target)Any([1, 2, 50, 51]);
        string effect = Any(effects);
        int when = (int)Any(Enum.GetValues<PassiveSkill.eStartTypeName>());
        // A line that would trigger itself is thrown away and drawn again in full: target, effect
        // and trigger.
        return Content.DamageOverTimeDoesNotTriggerItself.TriggersItself(when, (int)whom, effect)
            ? DrawLine()
            : new(when, (int)whom, DrawValue(effect), effect);
    }

    /// <summary>
    /// Any size and either sign, but for the two that give back more than they took when they are at their limit.
    /// </summary>
    int DrawValue(string effect)
    {
        bool mayLower = effect is not (nameof(roraz_da_r) or nameof(roraz_mana_cost_r));
        // The exponent is even between 0 and 4, so small and large sizes are equally common: 0.5
        // gives 10 to the power of 2, which is 100. OneIn stands first so that both kinds of
        // effect use up the same amount of random numbers.
        return (int)Math.Pow(10, random.NextDouble() * 4) * (OneIn(4) && mayLower ? -1 : 1);
    }
}
