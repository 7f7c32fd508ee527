/*
 * Turns the player's saved state into one immutable setup record for a battle. Build picks a path
 * by battle type and tutorial progress. The wave, castle and field paths each add their own data,
 * and the castle and field paths both start from the plain versus setup. Build then stamps the
 * seed, the switches and the pond deck on whichever record comes back. Everything is read from
 * shared singletons at the time of the call, so deck, stage, opponent and settings must be in
 * place before it.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// Builds a <see cref="BattleSetup"/> from what the player has chosen: the current deck for that type of battle, the
/// stage or opponent, the helper and the settings.
/// </summary>
public static class BattleSetupBuilder
{
    [KeyOf<table_item>] public const int Potion = 6600101;
    /// <summary>Add new ones at the end: the settings file refers to scrolls by their index.</summary>
    [KeyOf<table_item>] public static readonly int[] Scrolls = [6600201, 6600202, 6600203, 6600301, 6600302];

    static DataManager Data => DataManager.Instance;
    /// <summary>
    /// Null unless the chosen helper has bAgentInfo set. Only BuildWaves passes it on, so versus,
    /// castle and field battles have no helper.
    /// </summary>
    static CRorazData? Helper => Data.m_cHelper is { bAgentInfo: true } helper ? helper.cAgentRoraz : null;

    public static BattleSetup Build(EBattleType type)
    {
        var manager = GameManagerContainer.Instance;
        // The order of the arms matters: BrakkaGo is matched before the guard on NewRenew, so a
        // field battle is never replaced by the first battle, while every other type is until that
        // step is above 0.
        var setup = type switch
        {
            EBattleType.BrakkaGo =>
                manager.IsCheckTutorial(ETutorialType.NewBrakkaGo_2) ? BattleSetup.FieldLesson() : BuildField(),
            _ when manager.m_nTutorialStep[(int)ETutorialType.NewRenew] <= 0 => BattleSetup.FirstBattle(),
            EBattleType.Adventure =>
                BuildWaves(type, Data.GetStageData(Data.GetAccount().nSelectStageKey), ERorazDeckType.Stage),
            EBattleType.MahaClan => BuildWaves(type, Data.GetAccount().cMahaStage, ERorazDeckType.MahaClan),
            EBattleType.CroudCastle => BuildCastle(manager.m_SettingInfo),
            EBattleType.PondMoon => BuildVersus(type, Data.GetCurrentDeck(ERorazDeckType.PondMoon)),
            _ => BuildVersus(type, Data.GetCurrentDeck(ERorazDeckType.Altar)),
        };
        // Applied last so that it covers all paths. A lesson starts with both switches off,
        // whatever the settings say.
        return setup with
        {
            Seed = Dice.Roll(0, int.MaxValue),
            Auto = manager.m_SettingInfo.IsAutoBattle && !setup.IsLesson,
            SpeedUp = manager.m_SettingInfo.IsSpeedUp && !setup.IsLesson,
            PondDeck = Data.GetCurDeckIndex(ERorazDeckType.PondMoon),
        };
    }

    /// <summary>Returns how many of an item the player takes to the castle. Only potions are limited.</summary>
    public static int CountToTake(int itemKey)
    {
        int owned = Data.GetInvenItemVolume(EItemCategory.Item, itemKey);
        return itemKey == Potion ? Math.Min(owned, SystemValues.CroudPotions) : owned;
    }

    /// <summary>The indices of the chosen scrolls, in order. Invalid ones in the settings file are skipped.</summary>
    public static IEnumerable<int> ChosenScrollIndices =>
        (GameManagerContainer.Instance.m_SettingInfo.m_arrMagicScrOrder ?? [])
            .Where(static index => index >= 0 && index < Scrolls.Length).Distinct();

    /// <summary>
    /// Indexing cannot go out of range, because the indices are already filtered. A saved order of
    /// 2, 7, 2, 0 gives the indices 2, 0 and so the keys 6600203, 6600201.
    /// </summary>
    public static IEnumerable<int> ChosenScrollKeys => ChosenScrollIndices.Select(static index => Scrolls[index]);

    static BattleSetup BuildWaves(EBattleType type, CStageData? stage, ERorazDeckType deck) =>
        new(type, stage ?? new(), BuildTeam(Data.GetCurrentDeck(deck))) { Helper = Helper };

    static BattleSetup BuildVersus(EBattleType type, CRorazDeckData? deck) =>
        BattleSetup.Versus(BuildTeam(deck), Data.m_cMatchUser is { } user ? Team.Of(user) : null, type);

    static BattleSetup BuildCastle(SettingInfo settings)
    {
        // The potion comes first, then the scrolls in the player's order. Items of which the
        // player owns none are dropped below.
        List<int> keys = settings.IsAutoPotion ? [Potion] : [];
        if (settings.IsAutoMagicScroll) keys.AddRange(ChosenScrollKeys);
        var account = Data.GetAccount();
        return BuildVersus(EBattleType.CroudCastle, Data.GetCurrentDeck(ERorazDeckType.Croud)) with
        {
            Items =
            [
                .. keys.Select(static key => (Key: key, Count: CountToTake(key))).Where(static item => item.Count > 0),
            ],
            PotionHPRate = settings.PotionHPRate,
            CroudPoint = account.nCroudPoint,
            CroudLostSeconds = CroudRun.ElapsedSeconds,
            CroudSeasonEnd = CommonUtil.GetNowDate().AddSeconds(ESeason.Week.SecondsLeft()),
        };
    }

    static BattleSetup BuildField()
    {
        var field = BrakkaAttackContainer.Instance;
        var decoBuffs = field.IsPrivateZone ? field.battleBuffs : new();
        // Must be read before the next line replaces the field's object. A field lesson does not
        // come through here, so it leaves these buffs in place.
        var deckBuffs = field.battleBrakkaDeckBuffs;
        field.battleBrakkaDeckBuffs = new(); // they apply to one battle only
        var setup = BuildVersus(EBattleType.BrakkaGo, Data.GetBrakkaDeck());
        return setup with
        {
            Mine = setup.Mine with
            {
                DecoBonuses = [.. decoBuffs.decoBuffDict],
                DeckBonuses = [.. deckBuffs.brakkaDeckBuffDict],
            },
            Opponent = setup.Opponent is { } opponent
                ? opponent with
                {
                    DecoBonuses = [.. decoBuffs.oppDecoBuffDict],
                    DeckBonuses = [.. deckBuffs.oppBrakkaDeckBuffDict],
                }
                : null,
        };
    }

    static Team BuildTeam(CRorazDeckData? deck)
    {
        // A missing deck is logged and gives an empty team, so callers always get a team and never
        // null.
        if (deck is not null) return Team.Of(deck);
        Logger.Error("a battle starts without a deck");
        return Team.Empty;
    }
}
