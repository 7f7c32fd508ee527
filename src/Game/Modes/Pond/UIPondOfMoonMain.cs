using Engine;

namespace Game;

/// <summary>The pond of moon: yesterday's best, the four decks that take turns, the day's mission and challenges.</summary>
public class UIPondOfMoonMain : ReadyPage
{
    [Text] const int Title = 108040, NoWinner = 108041, Streak = 440, Challenges = 421, AskRecharge = 422, Refill = 129;
    [Text] const int NoneLeft = 466;
    const ERorazDeckType DeckType = ERorazDeckType.PondMoon;

    [Linked] Standee m_Winner = null!;
    [Linked] Label m_txtWinnerNickname = null!, m_txtWinnerWincount = null!, m_txtMyWinHigh = null!;
    [Linked] Label m_txtChallengeOppo = null!;
    [Linked] PondMission m_Mission = null!;
    [Linked] PriceButton m_BtnCharge = null!;

    CPondOfMoon Pond => m_DataManager.GetPondInfo();

    public override void Show(bool show)
    {
        if (show) m_DataManager.SetCurrentDeck(DeckType, m_DataManager.GetCurDeckIndex(DeckType));
        base.Show(show);
        if (show) m_UIManager.ShowGuidePopup(EGuideType.PondMoon);
    }

    protected override EData Shows => base.Shows | EData.Modes;

    protected override void Refresh()
    {
        bool winner = Pond.nWinnerScore != 0;
        ShowRivals(TableManager.GetString(Title), "rawtextures/BattleMode_Bg_02", []);
        decks.Show(DeckType);
        m_Winner.Show(winner ? CommonUtil.GetModel(Pond.eWinnerAvata) : "");
        m_txtWinnerNickname.Text = winner
            ? $"{Numbers.Level(Pond.nWinnerLevel)} {Pond.strWinnerNickname}"
            : TableManager.GetString(NoWinner);
        m_txtWinnerWincount.Text = winner ? CommonUtil.Format(Streak, Pond.nWinnerScore) : "";
        m_txtMyWinHigh.Text = CommonUtil.Format(Streak, Pond.nMyMaxHighScore);
        m_txtChallengeOppo.Text = CommonUtil.Format(Challenges, Pond.nCurChallengeCount, Pond.nMaxChallengeCount);
        m_Mission.Show();
        m_BtnCharge.Node.SetActive(Pond.nCurChallengeCount < Pond.nMaxChallengeCount);
        m_BtnCharge.Show(EGoodsType.Kolva, SystemValues.PondRechargePrice);
        if (BrokenChain.Waits && !Pond.bBrokenPaid) BrokenChain.ShowPrice(start);
        else start.Show("medal-moon-pond", BrokenChain.Waits ? 0 : 1, () => Pond.nCurChallengeCount, OnClickBattleStart);
    }

    public override void OnClickBattleStart()
    {
        if (!SettingOut.HasRoom() || !SettingOut.HavePondLeaders()) return;
        if (BrokenChain.Waits) BrokenChain.Ask();
        else if (Pond.nCurChallengeCount < 1) m_UIManager.Notice(TableManager.GetString(NoneLeft));
        else m_NetManager.RequestPondFindMatchList(0, m_DataManager.GetCurDeckIndex(DeckType));
    }

    void OnClickChargeChallenge() =>
        Purchase.Ask(CommonUtil.Format(AskRecharge, SystemValues.PondRechargePrice.Value),
            () => m_NetManager.RequestPondChallengeReset(), Refill);
}
