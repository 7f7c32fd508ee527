using Engine;

namespace Game;

/// <summary>Setting out for the castle, from whichever page.</summary>
public static class CroudRun
{
    [Text] const int GiveUpSo = 108051, GiveUp = 108052;
    static readonly EGoodsType[] entryGoods =
    [
        EGoodsType.Banana, EGoodsType.Kolva, EGoodsType.Heart, EGoodsType.ManaPiece, EGoodsType.Coin,
    ];

    static DataManager Data => DataManager.Instance;

    public static EGoodsType EntryGoods => entryGoods[SystemValues.CroudEntryGoods];
    public static CRorazDeckData? Deck => Data.GetDeck(ERorazDeckType.Croud, 0);

    /// <summary>Whether a place of the deck is free and there is a monster at home that could take it.</summary>
    public static bool CouldBeMore =>
        Deck is { } deck && deck.Members.Count() < Math.Min(deck.Places, Data.GetInvenRorazList().Count);

    /// <summary>In the lobby each saved run is asked about once; later its way leads over the castle's page.</summary>
    public static bool IsNews => Data.GetAccount() is { nCroudPoint: > 0 } account && account.nCroudPutOff != account.nCroudSaveCount;

    /// <summary>Shows the price of a run; a saved one has been paid for.</summary>
    public static void ShowFee(PriceButton button) =>
        button.Show(EntryGoods, Data.GetAccount().nCroudPoint > 0 ? 0 : SystemValues.CroudEntryPrice);

    /// <summary>What taking a run up again costs of its time: more, the more often it was saved.</summary>
    public static long Penalty(long saveCount) => SystemValues.CroudContinueSeconds
        + (saveCount < 2 ? 0 : (long)Math.Min(Math.Pow(SystemValues.CroudContinueGrowth, saveCount - 1), int.MaxValue));

    /// <summary>Whether the monster in a slot of the deck has fallen in the saved run.</summary>
    public static bool HasFallen(int slot) => Data.GetAccount().CroudHealth is { Count: > 0 } health && health[slot] == 0;

    /// <summary>What is gone of a run's time when it begins or is taken up.</summary>
    public static long SecondsGone =>
        Data.GetAccount() is { nCroudSaveCount: > 0 } saved
            ? saved.nCroudLostSecond + Penalty(saved.nCroudSaveCount)
            : 0;

    /// <summary>Asks whether to end the saved run, whose rooms then count and pay.</summary>
    public static void AskGiveUp() => UIManager.Instance.Confirm(CommonUtil.Format(GiveUpSo, Data.GetAccount().nCroudPoint),
        static () => NetManager.Instance.RequestCroudContinueCancel(0), GiveUp);

    /// <summary>Begins a run, or takes up the saved one, once it is known who waits in the rooms.</summary>
    public static void SetOut(Component asker, bool needsRoom = true)
    {
        Data.SetCurrentDeck(ERorazDeckType.Croud, 0);
        if (!SettingOut.CanFight(ERorazDeckType.Croud, needsRoom)) return;
        var net = NetManager.Instance;
        net.RequestCroudMatchingList().Then(asker, _ =>
        {
            int cleared = Data.GetAccount().nCroudPoint;
            long keeper = Data.GetCroudOpponent(cleared)?.nSid ?? 0;
            if (cleared > 0) net.RequestCroudBattleContinue(keeper);
            else net.RequestCroudBattleStart(keeper);
        });
    }
}

/// <summary>The ten places of a castle deck.</summary>
public class CroudDeck : Component
{
    [Text] const int Fallen = 108055;

    /// <param name="tap">Hears the place; without it a monster can only be looked at.</param>
    public void Show(IEnumerable<CRorazData?> slots, Action<int>? tap = null, Func<int, bool>? fallen = null) =>
        Get<Layout>()!.Fill(slots.Index(), (RorazSlot tile, (int, CRorazData?) slot) =>
        {
            var (nSlot, roraz) = slot;
            Action? pressed = tap is not null
                ? () => tap(nSlot)
                : roraz is null ? null : () => UIPopupRorazInfo.Open(roraz, hideButton: true);
            if (roraz is null) tile.SetEmpty(pressed);
            else tile.SetData(roraz, pressed);
            if (roraz is not null && fallen?.Invoke(nSlot) == true) tile.SetRefused(TableManager.GetString(Fallen));
            tile.SetLeader(nSlot == 0);
        });
}
