using Engine;

namespace Game;

/// <summary>At a place to rest, or after a defeat: the chain goes on, or ends with the coins that it is worth now.</summary>
public class UIPondMoonResult : OutcomePage
{
    [Text] const int Streak = 423, NewDay = 473, AllAtRisk = 108048, SomeStay = 108049, LetGo = 108046;
    [Text] const int Collect = 108057;

    [Linked] Amount m_Gold = null!;
    [Linked] PondMission m_Mission = null!;
    [Linked] Node m_goWinGroup = null!;
    /// <summary>What a defeat would take of the coins.</summary>
    [Linked] Label m_txtRisk = null!;
    [Linked] Label m_txtStop = null!;
    [Linked] PriceButton m_BtnReplay = null!;

    /// <summary>The day that was played when it opened: no chain goes on into the next.</summary>
    DateTime m_Day;

    CPondOfMoon Pond => m_DataManager.GetPondInfo();

    /// <param name="deckIndex">Of the deck that fought last.</param>
    /// <param name="changeDay">The run cannot go on.</param>
    public void SetResult(bool won, int winCount, int deckIndex, bool changeDay)
    {
        ShowOutcome(won, CommonUtil.Format(Streak, winCount, Pond.nMyMaxHighScore),
            [.. m_DataManager.GetDeck(ERorazDeckType.PondMoon, deckIndex)?.Members ?? []]);
        var now = PondRules.Coins(winCount, won);
        var later = PondRules.Coins(winCount, resting: false);
        m_Gold.ShowChange(nameof(EGoodsType.Coin), now);
        m_txtStop.Text = TableManager.GetString(now > 0 ? Collect : LetGo);
        m_Mission.Show();
        m_goWinGroup.SetActive(won && !changeDay);
        m_BtnReplay.Node.SetActive(!won && !changeDay);
        if (Pond.nCurChallengeCount > 0) m_BtnReplay.Show("medal-moon-pond", 1, static () => 1, static () => { });
        else m_BtnReplay.Show(EGoodsType.Kolva, SystemValues.PondReplayPrice);
        m_txtRisk.Text = CommonUtil.Format(later > 0 ? SomeStay : AllAtRisk, now, later);
        m_txtRisk.Node.SetActive(won && !changeDay && now > later);
        m_Day = m_DataManager.Today;
        if (changeDay) TellNewDay();
    }

    /// <summary>Leaves nothing but to take the coins.</summary>
    void TellNewDay()
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = TableManager.GetString(NewDay);
        info.bHideClose = true;
        info.cbButtons[0] = _ => OnClickOK();
        m_UIManager.LoadPopup(info);
    }

    void OnClickOK() { if (Scene_Game.Instance is { } scene) scene.EndPond(); }

    void OnClickNextBattle()
    {
        if (m_DataManager.Today == m_Day) GoOn();
        else TellNewDay();
    }

    static void GoOn() { if (Scene_Game.Instance is { } scene) scene.OnChallengeSavePoint(); }

    /// <summary>The page stays until the server has agreed, so that a refusal leaves a way out.</summary>
    void OnClickReplay()
    {
        if (m_DataManager.Today == m_Day)
            m_NetManager
                .RequestPondBattleRetry(0, Pond.nMyHighScore, Pond.nMissionKey, Pond.nMissionSuccessCount)
                .Then(this, _ => GoOn());
        else TellNewDay();
    }
}
