/*
 * Shows the absolute ranking with its leader, and lets the player challenge those in reach or take
 * back a lost rank. Opening the page requests the list; Refresh then draws the stored rankers and
 * the player's own rank from the account. Each row gets callbacks that load the other player's
 * deck before the next page opens. AltarRules decides who is in reach, for the rows and for the
 * click alike.
 */
using Engine;

namespace Game;

/// <summary>The absolute ranking: the 100 best players, of whom the player can challenge the few just above.</summary>
public class UIAbsoluteRanking : UIBase
{
    [Text] const int TheAbsolute = 451, NextGoal = 735, DefendTheThrone = 736, MayChallengeTheLast = 108022;
    [Text] const int OutOfReach = 731, NotQualified = 439, TakeBack = 108075;

    [Linked] UIScrollViewReuse m_Rankers = null!;
    [Linked] Label m_txtTopRanker = null!, m_txtMsgNotice = null!;
    [Linked] Standee m_TopRanker = null!;
    [Linked] Node m_goThrone = null!, m_goTakeBack = null!;
    [Linked] Label m_txtTakeBack = null!;

    int MyRank => m_DataManager.GetAccount().nAbsoluteRank;

    public override void Show(bool show)
    {
        m_Rankers.ResetPosition(); // from there, Refresh() scrolls to the player's place
        base.Show(show);
        if (!show) return;
        m_NetManager.RequestAbsRankingList();
        // Take returns only the first news that is due, so the order is the priority: a better
        // milestone goes before a lower one. The others stay pending until the page is opened
        // again.
        if (m_UIManager.AbsoluteRankingNews.Take(EAbsRankingMsgTerms.Rank_Enter_List, EAbsRankingMsgTerms.Rank_Entry_1,
            EAbsRankingMsgTerms.Rank_Entry_10, EAbsRankingMsgTerms.Rank_Entry_50, EAbsRankingMsgTerms.Rank_Entry_100,
            EAbsRankingMsgTerms.Rank_Battle_Win_Rank_Down) is { } news)
        {
            m_UIManager.ShowMessagePopup(news);
        }
    }

    protected override EData Shows => EData.Rankings;

    protected override void Refresh()
    {
        var rankers = m_DataManager.GetAbsoluteRankingList();
        m_goThrone.SetActive(rankers.Count > 0);
        m_txtMsgNotice.Node.SetActive(rankers.Count > 0);
        // The pattern matches only a list with at least one entry. While the list is empty, the
        // throne and the notice are hidden instead.
        if (rankers is [var first, ..])
        {
            m_txtTopRanker.Text = $"{TableManager.GetString(TheAbsolute)} {first.strNickname}";
            m_TopRanker.Show(CommonUtil.GetModel(first.ePlayerType));
        }
        int lost = m_DataManager.GetAccount().nLostAbsoluteRank;
        m_goTakeBack.SetActive(lost != 0 && MyRank == 0); // ranked players have a button in their row
        m_txtTakeBack.Text = CommonUtil.Format(TakeBack, lost);
        // Unranked players read how many of the last places they can challenge, which is 5. For
        // the others the goal is the rank minus 10, kept within 1 to 5: rank 12 gives 2, rank 40
        // gives 5 and rank 7 gives 1.
        m_txtMsgNotice.Text = MyRank switch
        {
            0 => CommonUtil.Format(MayChallengeTheLast, AltarRules.ChallengeRange(0)),
            1 => TableManager.GetString(DefendTheThrone),
            _ => CommonUtil.Format(NextGoal, AltarRules.RanksToNextGoal(MyRank)),
        };
        m_Rankers.Fill(rankers, (PondMatchSlot row, CUserAccount user) =>
        {
            if (user.nAbsoluteRank == MyRank) row.ShowMine(user, lost != 0, OnClickTakeBack);
            else row.Show(user, InReach(user), () => Challenge(user), () => OpenDeckInfo(user));
        });
        // keeps the player's own row and those in reach visible together
        m_Rankers.GlideTo(Math.Max(0, (MyRank == 0 ? rankers.Count : MyRank) - 3));
    }

    void OnClickTakeBack() => m_UIManager.OpenPopup(EUIPage.UIPopupAbsReturnConfirm);

    /// <summary>
    /// Passes the real length of the list, because an unranked player counts as one place after its
    /// end. With 80 rankers that is place 81, so places 76 to 80 are in reach.
    /// </summary>
    bool InReach(CUserAccount user) =>
        AltarRules.CanChallenge(MyRank, user.nAbsoluteRank, m_DataManager.GetAbsoluteRankingList().Count);

    /// <summary>
    /// Checks the reach again, so that a click on a row out of reach gets an explanation. The
    /// battle page opens only from LoadDeck's callback, as it needs the opponent's deck.
    /// </summary>
    void Challenge(CUserAccount user)
    {
        if (!InReach(user)) m_UIManager.Notice(TableManager.GetString(OutOfReach));
        else if (DeckReadiness.HasRoom()) user.LoadDeck(this, () => UIAltarReady.Open(EBattleType.RankBattle, user));
    }

    void OpenDeckInfo(CUserAccount user) =>
        user.LoadDeck(this, () => m_UIManager.GetUI<UIPopupDeckInfo>()!.OpenSingle(user));

    public override void OnClickBackButton()
    {
        // A player without enough wins is asked before leaving; going back is then the action of
        // that dialog.
        if (AltarRules.WinsMissing > 0) m_UIManager.Confirm(NotQualified, base.OnClickBackButton);
        else base.OnClickBackButton();
    }
}
