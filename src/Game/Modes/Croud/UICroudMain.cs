/*
 * Shows the account's castle figures, coins and deck, and leads on to the ranking, the shop and
 * the page before a run. Refresh reads everything anew from the account and from CroudRun.Deck,
 * and the page keeps no state of its own.
 */
using Engine;

namespace Game;

/// <summary>The player's season in the Croud Castle, with buttons for the ranking, the shop and a run.</summary>
public class UICroudMain : UIBase
{
    [Text] const int Best = 649, Runs = 682, Rank = 683;

    [Linked] Label m_txtScore = null!, m_txtGameCount = null!, m_txtRanking = null!, m_txtPrevRanking = null!;
    [Linked] Amount m_CroudCoin = null!;
    [Linked] Layout m_Figures = null!;
    [Linked] CroudDeck m_GridDeck = null!;

    protected override EData Shows => EData.Modes | EData.Goods | EData.Decks | EData.Creatures;

    protected override void Refresh()
    {
        var account = m_DataManager.GetAccount();
        m_txtScore.Text = CommonUtil.Format(Best, account.nCroudMaxPoint);
        m_txtGameCount.Text = CommonUtil.Format(Runs, account.nCroudGameCount);
        m_txtRanking.Text = FormatRank(account.nCroudRanking);
        m_txtPrevRanking.Text = FormatRank(account.nCroudPrevRanking);
        m_CroudCoin.Show(EGoodsType.CroudCoin, account.GetGoodsValue(EGoodsType.CroudCoin));
        // Without a deck both the grid and the figures below receive an empty list, so the page
        // still draws.
        m_GridDeck.Show(CroudRun.Deck?.Slots ?? []);
        // Only the first four members get a figure, though the grid receives the slots of the
        // whole deck.
        m_Figures.Fill(CroudRun.Deck?.Members.Take(4) ?? [],
            static (Standee figure, CRorazData roraz) => figure.Show(roraz.m_strModelPath));
    }

    /// <summary>
    /// Rank 0 stands for no rank and becomes a dash; 12 is put into the rank text.
    /// </summary>
    static string FormatRank(int rank) => rank == 0 ? "-" : CommonUtil.Format(Rank, rank);

    void OnClickRanking() => m_UIManager.OpenPopup(EUIPage.UIPopupCroudRanking);
    void OnClickShop() => UICroudShop.Open(ECroudShop.Lobby);
    void OnClickGoReadyPage() => m_UIManager.ShowUIPage(EUIPage.UICroudReady, stack: true);
}
