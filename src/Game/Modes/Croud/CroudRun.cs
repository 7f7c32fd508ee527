using Engine;

namespace Game;

/// <summary>A run through the Croud Castle: its price, its time, and how to start or resume it.</summary>
public static class CroudRun
{
    [KeyOf<QZO.TBL.table_world>] const int CastleStage = 12000000;

    static readonly EGoodsType[] entryGoods =
    [
        EGoodsType.Banana, EGoodsType.Kolva, EGoodsType.Heart, EGoodsType.ManaPiece, EGoodsType.Coin,
    ];

    static DataManager Data => DataManager.Instance;

    /// <summary>The currency of the entry price; None if the table has an unknown one.</summary>
    public static EGoodsType EntryGoods => entryGoods.ElementAtOrDefault(SystemValues.CroudEntryGoods);
    public static CRorazDeckData? Deck => Data.GetDeck(ERorazDeckType.Croud, 0);

    /// <summary>True if the deck has a free slot and the player owns a monster for it.</summary>
    public static bool CanAddMonster =>
        Deck is { } deck && deck.Members.Count() < Math.Min(deck.UsableSlots, UsableMonsters);

    /// <summary>How many owned monsters fit into one deck: it takes only one of each line and attribute.</summary>
    static int UsableMonsters =>
        Data.GetInvenRorazList().DistinctBy(static roraz => (roraz.m_nBase, roraz.m_eAttribute)).Count();

    /// <summary>Shows the price of a run. Resuming a saved one is free.</summary>
    public static void ShowPrice(PriceButton button)
    {
        long price = Data.GetAccount().nCroudPoint > 0 ? 0 : SystemValues.CroudEntryPrice;
        if (EntryGoods == EGoodsType.None)
            button.Show("", price, static () => PriceButton.NotForSale, static () => { });
        else button.Show(EntryGoods, price);
    }

    /// <summary>Returns the seconds that resuming a run costs: more, the more often it was saved.</summary>
    public static long ResumePenalty(long saveCount) => SystemValues.CroudContinueSeconds
        + (saveCount < 2 ? 0 : (long)Math.Min(Math.Pow(SystemValues.CroudContinueGrowth, saveCount - 1), int.MaxValue));

    /// <summary>Returns true if a run that was saved this often has no time left to be resumed.</summary>
    /// <param name="secondsLost">The seconds used up to the last room that was won.</param>
    public static bool IsOver(long secondsLost, long saveCount) =>
        ResumePenalty(saveCount) is > 0 and var penalty && secondsLost + penalty >= TimeLimit;

    /// <summary>The time limit of a run in seconds.</summary>
    public static long TimeLimit => Data.GetStageData(CastleStage)!.nLimitTime / 100;

    /// <summary>The seconds already used when a run starts or resumes: 0 for a new one.</summary>
    public static long ElapsedSeconds =>
        Data.GetAccount() is { nCroudSaveCount: > 0 } saved
            ? saved.nCroudLostSecond + ResumePenalty(saved.nCroudSaveCount)
            : 0;

    /// <summary>Starts a run, or resumes the saved one, after loading the opponents in the rooms.</summary>
    public static void StartOrResume(Component asker, bool needsRoom = true)
    {
        Data.SetCurrentDeck(ERorazDeckType.Croud, 0);
        // unlike in other modes, a missing leader is reported before a full bag
        if (!DeckReadiness.CanFight(ERorazDeckType.Croud, needsRoom: false) || needsRoom && !DeckReadiness.HasRoom())
            return;
        var net = NetManager.Instance;
        net.RequestCroudMatchingList().Then(asker, _ =>
        {
            int cleared = Data.GetAccount().nCroudPoint;
            var opponent = Data.GetCroudOpponent(cleared);
            if (cleared > 0) net.RequestCroudBattleContinue(opponent?.nSid ?? 0);
            else if (opponent is not null) net.RequestCroudBattleStart(opponent.nSid);
        });
    }
}

/// <summary>The ten slots of a castle deck.</summary>
public class CroudDeck : Component
{
    /// <param name="onTap">Called with the tapped slot. If null, a tap on a monster shows its details.</param>
    public void Show(IEnumerable<CRorazData?> slots, Action<int>? onTap = null) =>
        Get<Layout>()!.Fill(slots.Index(), (RorazSlot tile, (int, CRorazData?) slot) =>
        {
            var (index, roraz) = slot;
            Action? onPress = onTap is not null
                ? () => onTap(index)
                : roraz is null ? null : () => UIPopupRorazInfo.Open(roraz, hideButton: true);
            if (roraz is null) tile.SetEmpty(onPress);
            else tile.SetData(roraz, onPress);
            tile.SetLeader(index == 0);
        });
}
