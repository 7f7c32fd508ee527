using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// Gathers the order of a battle from what its mode has chosen: the current deck of its kind,
/// the stage or the match player, the helper and the settings.
/// </summary>
public static class HandOver
{
    [KeyOf<table_item>] public const int Potion = 6600101;
    /// <summary>A new one goes last: the settings keep the chosen ones by their places here.</summary>
    [KeyOf<table_item>] public static readonly int[] Scrolls = [6600201, 6600202, 6600203, 6600301, 6600302];
    const int PrivateArea = 2;

    static DataManager Data => DataManager.Instance;
    static CRorazData? Helper => Data.m_cHelper is { bAgentInfo: true } helper ? helper.cAgentRoraz : null;

    public static BattleOrder Order(EBattleType type)
    {
        var progress = GameManagerContainer.Instance;
        var order = type switch
        {
            EBattleType.BrakkaGo => progress.IsCheckTutorial(ETutorialType.NewBrakkaGo_2) ? BattleOrder.FieldLesson() : Field(),
            _ when progress.m_nTutorialStep[(int)ETutorialType.NewRenew] <= 0 => BattleOrder.FirstBattle(),
            EBattleType.Adventure => Waves(type, Data.GetStageData(Data.GetAccount().nSelectStageKey), ERorazDeckType.Stage),
            EBattleType.MahaClan => Waves(type, Data.GetAccount().cMahaStage, ERorazDeckType.MahaClan),
            EBattleType.CroudCastle => Castle(progress.m_SettingInfo),
            EBattleType.PondMoon => Versus(type, Data.GetCurrentDeck(ERorazDeckType.PondMoon)),
            _ => Versus(type, Data.GetCurrentDeck(ERorazDeckType.Altar)),
        };
        return order with
        {
            Seed = Dice.Roll(0, int.MaxValue),
            Auto = progress.m_SettingInfo.IsAutoBattle && !order.IsLesson,
            SpeedUp = progress.m_SettingInfo.IsSpeedUp && !order.IsLesson,
            PondDeck = Data.GetCurDeckIndex(ERorazDeckType.PondMoon),
        };
    }

    /// <summary>How many of a potion or scroll go along: all scrolls, and a limited number of potions.</summary>
    public static int Stock(int itemKey)
    {
        int held = Data.GetInvenItemVolume(EItemCategory.Item, itemKey);
        return itemKey == Potion ? Math.Min(held, SystemValues.CroudPotions) : held;
    }

    /// <summary>Which scrolls go along, in their order. The settings' file may name some that do not exist.</summary>
    public static IEnumerable<int> ScrollKinds =>
        (GameManagerContainer.Instance.m_SettingInfo.m_arrMagicScrOrder ?? [])
            .Where(static kind => kind >= 0 && kind < Scrolls.Length).Distinct();

    public static IEnumerable<int> ChosenScrolls => ScrollKinds.Select(static kind => Scrolls[kind]);

    static BattleOrder Waves(EBattleType type, CStageData? stage, ERorazDeckType deck) =>
        new(type, stage ?? new(), Mine(Data.GetCurrentDeck(deck))) { Helper = Helper };

    static BattleOrder Versus(EBattleType type, CRorazDeckData? deck) =>
        BattleOrder.Versus(Mine(deck), Data.m_cMatchUser is { } user ? Team.Of(user) : null, type);

    static BattleOrder Castle(SettingInfo settings)
    {
        List<int> keys = settings.IsAutoPotion ? [Potion] : [];
        if (settings.IsAutoMagicScroll) keys.AddRange(ChosenScrolls);
        var account = Data.GetAccount();
        return Versus(EBattleType.CroudCastle, Data.GetCurrentDeck(ERorazDeckType.Croud)) with
        {
            Items = [.. keys.Select(static key => (Key: key, Count: Stock(key))).Where(static item => item.Count > 0)],
            PotionHPRate = settings.PotionHPRate,
            CroudPoint = account.nCroudPoint,
            CroudLostSeconds = CroudRun.SecondsGone,
            CroudSeasonEnd = CommonUtil.GetNowDate().AddSeconds(ESeason.Week.SecondsLeft()),
        };
    }

    static BattleOrder Field()
    {
        var field = BrakkaAttackContainer.Instance;
        var deco = field.fieldZoneCondition == PrivateArea ? field.battleBuffs : new();
        var decks = field.battleBrakkaDeckBuffs;
        field.battleBrakkaDeckBuffs = new(); // they count for one battle
        var order = Versus(EBattleType.BrakkaGo, Data.GetBrakkaDeck());
        return order with
        {
            Mine = order.Mine with { DecoBonuses = [.. deco.decoBuffDict], DeckBonuses = [.. decks.brakkaDeckBuffDict] },
            Opponent = order.Opponent is { } theirs
                ? theirs with { DecoBonuses = [.. deco.oppDecoBuffDict], DeckBonuses = [.. decks.oppBrakkaDeckBuffDict] } : null,
        };
    }

    static Team Mine(CRorazDeckData? deck)
    {
        if (deck is not null) return Team.Of(deck);
        Journal.Error("a battle without a deck");
        return Team.Nobody;
    }
}
