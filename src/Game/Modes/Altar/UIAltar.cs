using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The home of the altar: the player's standing on the ladder of grades, tickets, and the search for a rival.</summary>
public class UIAltar : UIBase
{
    [Text] const int DaysLeft = 271, Rank = 201, Points = 297, NotFoughtYet = 108010, WinsMissing = 723;

    [Linked] Sprite m_sprMyGrade = null!;
    [Linked] Label m_txtRewardTime = null!, m_txtMyRanking = null!, m_txtAbsRanking = null!;
    [Linked] Layout m_GridReward = null!;
    [Linked] Standee m_Summoner = null!, m_Leader = null!;
    [Linked] Amount m_Mana = null!, m_Tickets = null!;
    [Linked] Countdown m_TicketTime = null!;
    [Linked] Node m_goBuyTicket = null!, m_goAbsShine = null!;
    [Linked] UICustomButton m_BtnAbsBattle = null!;
    [Linked] PriceButton m_BtnSearch = null!;

    CPlayerAccount Account => m_DataManager.GetAccount();

    public override void Show(bool bShow)
    {
        base.Show(bShow);
        if (!bShow) return;
        m_UIManager.m_eCurrBattleType = EBattleType.Altar;
        if (GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.Altar)) m_UIManager.OpenLesson(ETutorialType.Altar);
        if (m_UIManager.RankNews.Take(EAbsRankingMsgTerms.Rank_Minus_1, EAbsRankingMsgTerms.Rank_Battle_Lose) is { } nNews)
            m_UIManager.ShowMessagePopup(nNews);
    }

    protected override EData Shows => EData.Account | EData.Goods | EData.Events;

    protected override void Refresh()
    {
        var today = CommonUtil.GetNowDate();
        m_txtRewardTime.Text = CommonUtil.Format(DaysLeft, Math.Max(1, DateTime.DaysInMonth(today.Year, today.Month) - today.Day));
        m_sprMyGrade.Image = Account.eAltarGrade.Emblem();
        m_Summoner.Show(CommonUtil.GetModel(Account.ePlayerType));
        m_Leader.Show(m_DataManager.GetCurrentDeck(ERorazDeckType.Altar)?.Slots[0]?.m_strModelPath ?? "");
        m_GridReward.Fill(AltarRules.Grades, (GradeSlot row, table_pvp_altar.Data.Values grade) => row.Show(grade, Account.eAltarGrade));
        m_txtMyRanking.Text = Account.nAltarRanking == 0 ? TableManager.GetString(NotFoughtYet)
            : $"{CommonUtil.Format(Rank, Account.nAltarRanking)} · {CommonUtil.Format(Points, Account.nAltarPoint)}";
        m_txtAbsRanking.Text = AltarRules.AbsoluteTitle(Account.nAbsoluteRank);
        m_BtnAbsBattle.SetColour(AltarRules.WinsMissing > 0 ? "grey" : "red");
        m_goAbsShine.SetActive(AltarRules.WinsMissing <= 0);
        m_Mana.Show(EGoodsType.ManaPiece, Account.GetGoodsValue(EGoodsType.ManaPiece));
        m_BtnSearch.Show(EGoodsType.ManaPiece, AltarRules.SearchPrice);
        UpdateTicket();
    }

    void UpdateTicket()
    {
        int nChargeTime = 0, nTickets = Account.GetCalcTicketValue(ref nChargeTime), nMost = Account.GetGoodsValue(EGoodsType.AltarTicket, bMax: true);
        m_Tickets.Show(nameof(EGoodsType.AltarTicket), $"{nTickets}/{nMost}");
        m_goBuyTicket.SetActive(nTickets < nMost);
        m_TicketTime.Node.SetActive(nChargeTime > 0 && nTickets < nMost);
        if (nChargeTime > 0) m_TicketTime.Show(nChargeTime - m_DataManager.TICKET_LAST_TIME % nChargeTime);
    }

    public void OnClickSearchPlayer()
    {
        if (AltarRules.Tickets < 1) AltarRules.OfferTickets();
        else m_NetManager.RequestAltarFindUser(Account.nAltarFindCount);
    }

    void OnClickTicketCharge() => AltarRules.OfferTickets();

    void OnClickViewRanking() => UIPopupRanking.Open(UIPopupRanking.ETabButton.Altar);

    void OnClickAbsBattle()
    {
        if (AltarRules.WinsMissing > 0) m_UIManager.Notice(CommonUtil.Format(WinsMissing, AltarRules.WinsMissing));
        else m_UIManager.ShowUIPage(EUIPage.UIAbsoluteRanking, true);
    }
}

/// <summary>One rung of the ladder of grades.</summary>
public class GradeSlot : ListRow
{
    [Text] const int FromPoints = 108011;

    [Linked] Sprite emblem = null!;
    [Linked] Label title = null!, points = null!;
    [Linked] Amount prize = null!;

    public void Show(table_pvp_altar.Data.Values row, EAltarGrade eMine)
    {
        var eGrade = (EAltarGrade)row._rank;
        (emblem.Image, title.Text, points.Text) = (eGrade.Emblem(), eGrade.Title(), row._min_point > 0 ? CommonUtil.Format(FromPoints, row._min_point) : "");
        var present = RankPrize.Altar.First(one => one.Grade == eGrade).Goods[0];
        prize.Show(present.strIconName, $"x{present.nValue:N0}");
        SetLook(golden: eGrade == eMine);
    }
}
