using Engine;

namespace Game;

/// <summary>
/// The result page at a resting place, after a win by timeout, or after a defeat. The player continues the run, or
/// ends it for the coins that it is worth now.
/// </summary>
public class UIPondMoonResult : ResultPageBase
{
    [Text] const int Streak = 423, NewDay = 473, AllAtRisk = 108048, SomeStay = 108049, Stop = 108046;
    [Text] const int Collect = 108057, YouGet = 7410;

    [Linked] Amount m_Gold = null!;
    /// <summary>The challenges left today, after a defeat that can be retried for one of them.</summary>
    [Linked] Amount m_Challenges = null!;
    [Linked] PondMission m_Mission = null!;
    [Linked] Node m_goWinGroup = null!;
    /// <summary>Says how many of the coins the next defeat would leave.</summary>
    [Linked] Label m_txtRisk = null!;
    [Linked] Label m_txtStop = null!;
    [Linked] PriceButton m_BtnReplay = null!;

    /// <summary>The game's day on which the page was opened. A run cannot continue on the next one.</summary>
    DateTime m_Day;
    /// <summary>What the run pays if it ends now.</summary>
    long m_nCoins;

    CPondOfMoon Pond => m_DataManager.GetPondInfo();

    /// <param name="deckIndex">The index of the deck that fought last.</param>
    /// <param name="isNewDay">True if a new day has begun, so that the run cannot continue.</param>
    public void SetResult(bool won, int winCount, int deckIndex, bool isNewDay)
    {
        ShowOutcome(won, CommonUtil.Format(Streak, winCount, Pond.nMyMaxHighScore),
            [.. m_DataManager.GetDeck(ERorazDeckType.PondMoon, deckIndex)?.Members ?? []]);
        var coins = PondRules.Coins(winCount, resting: won);
        var coinsAfterDefeat = PondRules.Coins(winCount, resting: false);
        m_Gold.ShowChange(nameof(EGoodsType.Coin), coins);
        m_txtStop.Text = TableManager.GetString(coins > 0 ? Collect : Stop);
        m_Mission.Show();
        m_goWinGroup.SetActive(won && !isNewDay);
        m_BtnReplay.Node.SetActive(!won && !isNewDay);
        if (Pond.nCurChallengeCount > 0) m_BtnReplay.Show("medal-moon-pond", 1, () => Pond.nCurChallengeCount, static () => { });
        else m_BtnReplay.Show(EGoodsType.Kolva, SystemValues.PondReplayPrice);
        m_Challenges.Show("medal-moon-pond", NumberFormat.OutOf(Pond.nCurChallengeCount, Pond.nMaxChallengeCount));
        m_Challenges.Node.SetActive(m_BtnReplay.Node.Active && Pond.nCurChallengeCount > 0);
        m_txtRisk.Text = CommonUtil.Format(coinsAfterDefeat > 0 ? SomeStay : AllAtRisk, coins, coinsAfterDefeat);
        m_txtRisk.Node.SetActive(won && !isNewDay && coins > coinsAfterDefeat);
        m_Day = m_DataManager.Today;
        m_nCoins = coins;
        if (isNewDay) ShowNewDay();
    }

    /// <summary>Tells the player that a new day has begun, and only lets them take the coins.</summary>
    void ShowNewDay()
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = TableManager.GetString(NewDay);
        if (m_nCoins > 0) // the popup covers the amount on the page
            info.strMessage += $"\n{CommonUtil.Format(YouGet, CommonUtil.GetGoodsString(EGoodsType.Coin), m_nCoins)}";
        info.bHideClose = true;
        info.cbButtons[0] = _ => OnClickOK();
        m_UIManager.LoadPopup(info);
    }

    void OnClickOK() { if (Scene_Game.Instance is { } scene) scene.EndPond(); }

    void OnClickNextBattle()
    {
        if (m_DataManager.Today == m_Day) Continue();
        else ShowNewDay();
    }

    static void Continue() { if (Scene_Game.Instance is { } scene) scene.OnChallengeSavePoint(); }

    /// <summary>Retries the lost battle. The page stays open until the server agrees, in case it refuses.</summary>
    void OnClickReplay()
    {
        if (m_DataManager.Today == m_Day)
            m_NetManager
                .RequestPondBattleRetry(0, Pond.nMyHighScore, Pond.nMissionKey, Pond.nMissionSuccessCount)
                .Then(this, _ => Continue());
        else ShowNewDay();
    }
}
