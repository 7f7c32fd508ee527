/*
 * Shares the deck, challenge and start logic between the pages that lead to a battle at the Moon
 * Pond. Refresh rebuilds the page from the pond record, and the start button asks the server for
 * an opponent, whose reply carries on towards the battle.
 */
using Engine;

namespace Game;

/// <summary>
/// Base of the pages before a battle at the Moon Pond: the four decks, which take turns, and today's challenges.
/// </summary>
public abstract class PondPage : ReadyPage
{
    [Text] const int Title = 108040, Challenges = 421, AskRecharge = 422, Refill = 129, NoneLeft = 466;
    const ERorazDeckType DeckType = ERorazDeckType.PondMoon;

    [Linked] Label m_txtChallengeOppo = null!;
    [Linked] PriceButton m_BtnCharge = null!;

    protected CPondOfMoon Pond => m_DataManager.GetPondInfo();

    public override void Show(bool show)
    {
        // Done before the base page opens, so that it already finds the pond's deck as the current
        // one.
        if (show) m_DataManager.SetCurrentDeck(DeckType);
        base.Show(show);
        if (show) m_UIManager.ShowGuidePopup(EGuideType.PondMoon);
    }

    /// <summary>
    /// Adds the flag that the pond's handlers report, so new challenge counts reach the page.
    /// </summary>
    protected override EData Shows => base.Shows | EData.Modes;

    protected override void Refresh()
    {
        ShowRivals(TableManager.GetString(Title), "rawtextures/BattleMode_Bg_02", []);
        decks.Show(DeckType);
        m_txtChallengeOppo.Text = CommonUtil.Format(Challenges, Pond.nCurChallengeCount, Pond.nMaxChallengeCount);
        // With all challenges left there is nothing to refill, so the button is hidden.
        m_BtnCharge.Node.SetActive(Pond.nCurChallengeCount < Pond.nMaxChallengeCount);
        m_BtnCharge.Show(EGoodsType.Kolva, SystemValues.PondRechargePrice);
        start.Show("medal-moon-pond", 1, () => Pond.nCurChallengeCount, OnClickBattleStart);
    }

    public override void OnClickBattleStart()
    {
        // The readiness checks come first, so a player without challenges may see their complaint
        // instead of NoneLeft.
        if (!DeckReadiness.HasRoom() || !DeckReadiness.HavePondLeaders()) return;
        if (Pond.nCurChallengeCount < 1) m_UIManager.Notice(TableManager.GetString(NoneLeft));
        else m_NetManager.RequestPondFindMatchList(0, m_DataManager.GetCurDeckIndex(DeckType));
    }

    void OnClickChargeChallenge() =>
        Purchase.Ask(CommonUtil.Format(AskRecharge, SystemValues.PondRechargePrice.Value),
            () => m_NetManager.RequestPondChallengeReset(), Refill);
}
