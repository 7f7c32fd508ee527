using Engine;

namespace Game;

public enum EAltarResult { Lose, Win, Draw }

/// <param name="Rank">0 before the first battle.</param>
public readonly record struct AltarStanding(int Rank, int Points, EAltarGrade Grade)
{
    public static AltarStanding Of(CAccount account) => new(account.nAltarRanking, account.nAltarPoint, account.eAltarGrade);
}

/// <summary>After a battle at the altar or for a place in the absolute ranking. Left alone, it leads back by itself.</summary>
public class UIAltarResult : OutcomePage
{
    [Text(Count = 3)] const int FirstOutcome = 108017;
    [Text] const int Rank = 296, Points = 297, NoTicket = 186, BackIn = 108021;
    const float Patience = 10;

    [Linked] Sprite m_sprGrade = null!;
    [Linked] Label m_txtOK = null!;
    [Linked] StandingWell m_Ranking = null!, m_AltarPoint = null!, m_AbsRanking = null!;
    [Linked] Amount m_Mana = null!, m_Gold = null!;
    [Linked] Node m_goRankingRoot = null!, m_goAbsGroup = null!;
    [Linked] Node[] m_goGlory = [];
    [Linked] UICustomButton m_BtnOK = null!;
    [Linked] PriceButton m_BtnReplay = null!;

    /// <summary>Once the new standing has been booked.</summary>
    public void SetResult(EAltarResult eResult, AltarStanding before, long nMana, long nGold)
    {
        Open(eResult, bForPoints: true);
        var now = AltarStanding.Of(Account);
        m_sprGrade.Image = now.Grade.Emblem();
        m_Mana.ShowChange(nameof(EGoodsType.ManaPiece), nMana);
        m_Gold.ShowChange(nameof(EGoodsType.Coin), nGold);
        m_Ranking.ShowPlace(CommonUtil.Format(Rank, now.Rank), before.Rank, now.Rank);
        // the first battle gives the points from which everybody starts, which is no gain
        m_AltarPoint.ShowPoints(CommonUtil.Format(Points, now.Points), before.Points == 0 ? 0 : now.Points - before.Points);
        if (now.Grade != before.Grade) m_EffManager.SetActiveUIPageEffect("ef_ui_016", m_sprGrade.Node.Position);
        m_BtnReplay.Show(EGoodsType.Kolva, SystemValues.AltarReplayPrice);
    }

    public void SetAbsoluteResult(EAltarResult eResult, int nOldAbsRanking)
    {
        Open(eResult, bForPoints: false);
        int nRank = Account.nAbsoluteRank;
        m_sprGrade.Image = nRank == 1 ? "Crown" : "medal-ranking";
        m_AbsRanking.ShowPlace(AltarRules.AbsoluteTitle(nRank), nOldAbsRanking, nRank);
        if (nRank != 0) m_goGlory[nRank switch { 1 => 0, <= 10 => 1, _ => 2 }].SetActive(true);
    }

    void Open(EAltarResult eResult, bool bForPoints)
    {
        bool bWon = eResult == EAltarResult.Win;
        ShowOutcome(bWon, TableManager.GetString(FirstOutcome + (int)eResult), m_DataManager.GetCurrentDeck(ERorazDeckType.Altar)?.Slots ?? []);
        m_goRankingRoot.SetActive(bForPoints);
        m_AbsRanking.Node.SetActive(!bForPoints);
        foreach (var glory in m_goGlory) glory.SetActive(false);
        m_BtnReplay.Node.SetActive(bForPoints && !bWon);
        m_goAbsGroup.SetActive(!bForPoints || bWon && AltarRules.WinsMissing <= 0);
        m_BtnOK.SetColour(m_BtnReplay.Node.Active || m_goAbsGroup.Active ? "blue" : "gold");
        StartRoutine(TimeCheck());
    }

    /// <summary>The time stands still while the player looks at something else or waits for the server.</summary>
    IEnumerator<Wait> TimeCheck()
    {
        for (int nLeft = (int)Patience; nLeft > 0; nLeft--)
        {
            m_txtOK.Text = CommonUtil.Format(BackIn, nLeft);
            yield return Wait.RealSeconds(1);
            yield return Wait.Until(() => !m_UIManager.IsOpen(EUIPage.UIPopup) && !m_UIManager.IsOpen(EUIPage.UIPopupRorazInfo)
                && !m_UIManager.IsOpen(EUIPage.UIConnectServer));
        }
        Leave();
    }

    void OnClickOK() => Leave();
    public override void OnClickBack() => Leave();

    void OnClickGoAbsolute()
    {
        Leave();
        m_UIManager.SetReservePage(EUIPage.UIAbsoluteRanking);
    }

    void OnClickReplay()
    {
        if (AltarRules.Tickets < 1) m_UIManager.Notice(TableManager.GetString(NoTicket));
        else if (m_DataManager.GetMatchPlayer() is { } cUser) m_NetManager.RequestAltarReplay(cUser.nSid, cUser.bAIBot).Then(this, _ => Show(false));
    }
}
