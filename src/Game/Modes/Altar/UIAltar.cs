/*
 * Draws the altar's main page from the account and starts searches, ticket purchases and the way
 * to the absolute ranking. Show handles what happens once per opening, such as the tutorial and
 * news, while Refresh redraws everything that depends on the data named in Shows. Clicks change
 * nothing on the page themselves: they send requests or open other pages, and replies that report
 * changed data lead back to Refresh. GradeSlot fills one row of the list of grades.
 */
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>The altar's main page: the player's grade, rank and tickets, and the search for an opponent.</summary>
public class UIAltar : UIBase
{
    [Text] const int DaysLeft = 271, Rank = 201, Points = 297, NotFoughtYet = 108010, OpensAfterWins = 723;

    [Linked] Sprite m_sprMyGrade = null!;
    [Linked] Label m_txtRewardTime = null!, m_txtMyRanking = null!, m_txtAbsRanking = null!;
    [Linked] Layout m_GridReward = null!;
    [Linked] Standee m_Summoner = null!, m_Leader = null!;
    [Linked] Amount m_Mana = null!, m_Tickets = null!;
    [Linked] Countdown m_TicketTime = null!;
    [Linked] Node m_goBuyTicket = null!, m_goAbsShine = null!, m_goToRival = null!;
    [Linked] UICustomButton m_BtnAbsBattle = null!;
    [Linked] PriceButton m_BtnSearch = null!;

    CPlayerAccount Account => m_DataManager.GetAccount();

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        m_UIManager.m_eCurrBattleType = EBattleType.Altar;
        if (GameManagerContainer.Instance.IsCheckTutorial(ETutorialType.Altar))
            UILobbyTutorial.OpenTutorial(ETutorialType.Altar);
        // Only one message appears per opening, and the one about a single missing win goes first.
        // News about places reached is left for the ranking page to take.
        if (m_UIManager.AbsoluteRankingNews.Take(EAbsRankingMsgTerms.Rank_Minus_1, EAbsRankingMsgTerms.Rank_Battle_Lose) is { } news)
            m_UIManager.ShowMessagePopup(news);
    }

    /// <summary>
    /// Has to name each kind of data that Refresh reads; a change of any other kind would leave old
    /// values on the page.
    /// </summary>
    protected override EData Shows => EData.Account | EData.Goods | EData.Events | EData.Rankings;

    protected override void Refresh()
    {
        var today = m_DataManager.Today; // the last day of a month ends an hour after midnight
        // On the 28th of a month with 30 days this gives 2. On the 30th the difference is 0 and is
        // raised to 1, because that day still counts.
        int daysLeft = Math.Max(1, DateTime.DaysInMonth(today.Year, today.Month) - today.Day);
        m_txtRewardTime.Text = CommonUtil.Format(DaysLeft, daysLeft);
        m_sprMyGrade.Image = Account.eAltarGrade.Emblem();
        m_Summoner.Show(CommonUtil.GetModel(Account.ePlayerType));
        // Without an altar deck, or with an empty first slot, the path becomes an empty string
        // instead of failing on null.
        m_Leader.Show(m_DataManager.GetCurrentDeck(ERorazDeckType.Altar)?.Slots[0]?.m_strModelPath ?? "");
        m_GridReward.Fill(AltarRules.Grades,
            (GradeSlot row, table_pvp_altar.Data.Values grade) => row.Show(grade, Account.eAltarGrade));
        // Rank 0 means that the player is not placed yet, so the points are left out as well.
        m_txtMyRanking.Text = Account.nAltarRanking == 0 ? TableManager.GetString(NotFoughtYet)
            : $"{CommonUtil.Format(Rank, Account.nAltarRanking)} · {CommonUtil.Format(Points, Account.nAltarPoint)}";
        m_txtAbsRanking.Text = AltarRules.AbsoluteTitle(Account.nAbsoluteRank);
        // The button stays clickable even while it looks disabled, so that OnClickAbsBattle can
        // say how many wins are missing.
        m_BtnAbsBattle.SetEnable(enableCollider: true, AltarRules.WinsMissing <= 0);
        m_goAbsShine.SetActive(AltarRules.WinsMissing <= 0);
        m_Mana.Show(EGoodsType.ManaPiece, Account.GetGoodsValue(EGoodsType.ManaPiece));
        m_goToRival.SetActive(Account.cAltarRival is not null);
        // The gold colour marks the suggested step: searching if no opponent is waiting, otherwise
        // the plain colour leaves the emphasis to the way back to them.
        m_BtnSearch.SetColour(Account.cAltarRival is null ? "gold" : "paper");
        m_BtnSearch.Show(EGoodsType.ManaPiece, AltarRules.GetManaPieceCost());
        UpdateTicket();
    }

    void UpdateTicket()
    {
        int chargeTime = 0;
        // Returns the tickets and also sets chargeTime, which stays 0 if there is nothing to count
        // down.
        int tickets = Account.GetCalcTicketValue(ref chargeTime);
        int max = Account.GetGoodsValue(EGoodsType.AltarTicket, max: true);
        AltarRules.ShowTickets(m_Tickets);
        m_goBuyTicket.SetActive(tickets < max);
        m_TicketTime.Node.SetActive(chargeTime > 0 && tickets < max);
        // The remainder is the part of the current interval that has passed: with a charge time of
        // 600 and a last time of 1450 it is 250, which leaves 350. The condition also keeps the
        // remainder from dividing by zero.
        if (chargeTime > 0) m_TicketTime.Show(chargeTime - m_DataManager.TICKET_LAST_TIME % chargeTime);
    }

    public void OnClickSearchPlayer()
    {
        // Without a ticket the search is not sent at all. With one, FindRival may still ask first
        // if a rematch has been paid for.
        if (AltarRules.Tickets < 1) AltarRules.OfferTickets();
        else AltarRules.FindRival();
    }

    void OnClickToRival() => m_NetManager.RequestAltarInfo(); // the reply opens the page of the current opponent

    void OnClickTicketCharge() => AltarRules.OfferTickets();

    void OnClickViewRanking() => UIPopupRanking.Open(UIPopupRanking.ETabButton.Altar);

    void OnClickAbsBattle()
    {
        // Uses the same condition as the look of the button in Refresh; the two must change
        // together.
        if (AltarRules.WinsMissing > 0) m_UIManager.Notice(CommonUtil.Format(OpensAfterWins, AltarRules.WinsMissing));
        else m_UIManager.ShowUIPage(EUIPage.UIAbsoluteRanking, stack: true);
    }
}

/// <summary>A grade in the list: the points that it takes, and its monthly reward.</summary>
public class GradeSlot : ListRow
{
    [Text] const int FromPoints = 108011;

    [Linked] Sprite emblem = null!;
    [Linked] Label title = null!, points = null!;
    [Linked] Amount prize = null!;

    public void Show(table_pvp_altar.Data.Values row, EAltarGrade mine)
    {
        // The cast relies on the table's ranks having the same numbers as the enum.
        // AltarRules.Grades leaves out rows with rank 0 or less, for which Title would point
        // before the first grade's text.
        var grade = (EAltarGrade)row._rank;
        emblem.Image = grade.Emblem();
        title.Text = grade.Title();
        points.Text = row._min_point > 0 ? CommonUtil.Format(FromPoints, row._min_point) : "";
        // Each grade in the table needs a reward with at least one item, or First or the index
        // throws. Only the first item is shown.
        var reward = RankReward.Altar.First(one => one.Grade == grade).Goods[0];
        prize.Show(reward.strIconName, NumberFormat.Times(reward.nValue));
        SetStyle(golden: grade == mine);
    }
}
