namespace Game;

/// <summary>
/// A chain at the pond that was broken off. In the middle of a battle: that is fought again for a challenge, as after a defeat.
/// After a win the next battle costs nothing. Or the chain ends with the coins that it is sure of.
/// </summary>
public static class BrokenChain
{
    [Text] const int ForAChallenge = 108042, ForKolva = 108043, GoOn = 108044, Collect = 108045, LetGo = 108046;
    [Text] const int Received = 108047, ForNothing = 108070;

    static CPondOfMoon Pond => DataManager.Instance.GetPondInfo();

    public static bool Waits => Pond.nBrokenChain > 0;

    /// <summary>In the lobby each chain is asked about once; later its way leads over the pond's page.</summary>
    public static bool IsNews => Waits && Pond.nPutOffChain != Pond.nBrokenChain;

    /// <summary>Shows what it costs to fight a lost battle once more.</summary>
    public static void ShowPrice(PriceButton button)
    {
        if (Pond.nCurChallengeCount > 0) button.Show("medal-moon-pond", 1, static () => 1, static () => { });
        else button.Show(EGoodsType.Kolva, SystemValues.PondReplayPrice);
    }

    public static void Ask()
    {
        Pond.nPutOffChain = Pond.nBrokenChain;
        bool hasChallenge = Pond.nCurChallengeCount > 0;
        long coins = PondRules.Coins(Pond.nBrokenChain, resting: false);
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OKCANCEL);
        int question = Pond.bBrokenPaid ? ForNothing : hasChallenge ? ForAChallenge : ForKolva;
        int amount = hasChallenge ? Pond.nCurChallengeCount : SystemValues.PondReplayPrice;
        info.strMessage = CommonUtil.Format(question, Pond.nBrokenChain, amount);
        info.strButton1 = TableManager.GetString(GoOn);
        info.strButton2 = CommonUtil.Format(coins > 0 ? Collect : LetGo, coins);
        info.cbButtons[0] = static _ => FightAgain();
        info.cbButtons[1] = static _ => End();
        UIManager.Instance.LoadPopup(info);
    }

    static void FightAgain()
    {
        if (!SettingOut.HavePondLeaders()) return;
        var net = NetManager.Instance;
        if (!Pond.bBrokenPaid
            && Pond.nCurChallengeCount == 0
            && !DataManager.Instance.IsCheckGoods(EGoodsType.Kolva, SystemValues.PondReplayPrice))
            UIManager.Instance.LoadPopupLackGoods(EGoodsType.Kolva);
        else net.RequestPondBattleRetry(0, Pond.nMyHighScore, Pond.nMissionKey, Pond.nMissionSuccessCount)
            .Then(UIManager.Instance, _ => net.RequestPondFindMatchList(0, 0, goesOn: true));
    }

    static void End() => NetManager.Instance.RequestPondBattleFinish(2, Pond.nBrokenChain).Then(UIManager.Instance, static reply =>
    {
        if (reply.data.receive_reward > 0) UIManager.Instance.ShowActionMessage(CommonUtil.Format(Received, reply.data.receive_reward));
        NetManager.Instance.RequestPondInfo();
    });
}
