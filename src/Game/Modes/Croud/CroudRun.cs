using Engine;

namespace Game;

/// <summary>Setting out for the castle, from whichever page.</summary>
public static class CroudRun
{
    [KeyOf<QZO.TBL.table_world>] const int Arena = 12000000;

    static readonly EGoodsType[] entryGoods =
    [
        EGoodsType.Banana, EGoodsType.Kolva, EGoodsType.Heart, EGoodsType.ManaPiece, EGoodsType.Coin,
    ];

    static DataManager Data => DataManager.Instance;

    /// <summary>None when the table names goods that this game does not know.</summary>
    public static EGoodsType EntryGoods => entryGoods.ElementAtOrDefault(SystemValues.CroudEntryGoods);
    public static CRorazDeckData? Deck => Data.GetDeck(ERorazDeckType.Croud, 0);

    /// <summary>Whether a place of the deck is free and there is a monster at home that could take it.</summary>
    public static bool CouldBeMore => Deck is { } deck && deck.Members.Count() < Math.Min(deck.Places, KindsOwned);

    /// <summary>Of one line and attribute only one comes along.</summary>
    static int KindsOwned =>
        Data.GetInvenRorazList().DistinctBy(static roraz => (roraz.m_nBase, roraz.m_eAttribute)).Count();

    /// <summary>Shows the price of a run; a saved one has been paid for.</summary>
    public static void ShowFee(PriceButton button)
    {
        long price = Data.GetAccount().nCroudPoint > 0 ? 0 : SystemValues.CroudEntryPrice;
        if (EntryGoods == EGoodsType.None)
            button.Show("", price, static () => PriceButton.NotForSale, static () => { });
        else button.Show(EntryGoods, price);
    }

    /// <summary>What taking a run up again costs of its time: more, the more often it was saved.</summary>
    public static long Penalty(long saveCount) => SystemValues.CroudContinueSeconds
        + (saveCount < 2 ? 0 : (long)Math.Min(Math.Pow(SystemValues.CroudContinueGrowth, saveCount - 1), int.MaxValue));

    /// <summary>Whether a run that was saved so often has no time left to be taken up again.</summary>
    /// <param name="secondsLost">Up to the last room that was won.</param>
    public static bool IsOver(long secondsLost, long saveCount) =>
        Penalty(saveCount) is > 0 and var penalty && secondsLost + penalty >= Limit;

    /// <summary>The seconds that a run may last.</summary>
    public static long Limit => Data.GetStageData(Arena)!.nLimitTime / 100;

    /// <summary>What is gone of a run's time when it begins or is taken up.</summary>
    public static long SecondsGone =>
        Data.GetAccount() is { nCroudSaveCount: > 0 } saved
            ? saved.nCroudLostSecond + Penalty(saved.nCroudSaveCount)
            : 0;

    /// <summary>Begins a run, or takes up the saved one, once it is known who waits in the rooms.</summary>
    public static void SetOut(Component asker, bool needsRoom = true)
    {
        Data.SetCurrentDeck(ERorazDeckType.Croud, 0);
        if (!SettingOut.CanFight(ERorazDeckType.Croud, needsRoom: false) || needsRoom && !SettingOut.HasRoom()) return;
        var net = NetManager.Instance;
        net.RequestCroudMatchingList().Then(asker, _ =>
        {
            int cleared = Data.GetAccount().nCroudPoint;
            var keeper = Data.GetCroudOpponent(cleared);
            if (cleared > 0) net.RequestCroudBattleContinue(keeper?.nSid ?? 0);
            else if (keeper is not null) net.RequestCroudBattleStart(keeper.nSid);
        });
    }
}

/// <summary>The ten places of a castle deck.</summary>
public class CroudDeck : Component
{
    /// <param name="tap">Hears the place; without it a monster can only be looked at.</param>
    public void Show(IEnumerable<CRorazData?> slots, Action<int>? tap = null) =>
        Get<Layout>()!.Fill(slots.Index(), (RorazSlot tile, (int, CRorazData?) slot) =>
        {
            var (nSlot, roraz) = slot;
            Action? pressed = tap is not null
                ? () => tap(nSlot)
                : roraz is null ? null : () => UIPopupRorazInfo.Open(roraz, hideButton: true);
            if (roraz is null) tile.SetEmpty(pressed);
            else tile.SetData(roraz, pressed);
            tile.SetLeader(nSlot == 0);
        });
}
