namespace Game;

// The dialogs that pause a battle, one at a time.
public partial class Scene_Game
{
    [Text] const int MenuTitle = 801, Yes = 821, No = 822, Revive = 165, GiveUpButton = 166;
    [Text] const int AskLeave = 499, AskSave = 709, AskRevival = 167, AskEndRun = 108077, EndRunButton = 108052;
    [Text] const int ResumingCosts = 712, ClearedRoomsStillCount = 108058;
    [Text] const int LeavingLoses = 108028, LeavingKeepsRank = 108029, LeavingEndsStreak = 108076;
    const string RevivalDialog = "Panel_ExterminatedMsgBox";

    /// <summary>The dialog that is open, or null.</summary>
    Panel_MessageDialog? quitPopup;

    public bool IsShowMsgBox() => quitPopup != null;

    /// <summary>Opens the battle menu, where the player can leave or continue.</summary>
    public void ShowMessageBox_Draw()
    {
        if (OpenDialog("Panel_MenuMsgBox", AskLeave, MenuTitle, Yes, No, GiveUp) is not { } dialog) return;
        if (Setup.Type == EBattleType.Altar && DataManager.Instance.GetMatchPlayer() is { } rival)
        {
            var (coins, mana) = AltarRules.Stake(rival);
            dialog.note!.Text = CommonUtil.Format(LeavingLoses, coins, mana, rival.nLosePoint);
        }
        if (Setup.Type == EBattleType.PondMoon && Battle.nCurrWave is > 0 and var wins)
        {
            long soFar = PondRules.Coins(wins, resting: true);
            dialog.note!.Text = CommonUtil.Format(LeavingEndsStreak, soFar, PondRules.Coins(wins, resting: false));
        }
        if (Setup.Type == EBattleType.RankBattle) dialog.note!.Text = TableManager.GetString(LeavingKeepsRank);
        // only a run through the castle can be saved and resumed
        if (Setup.Type != EBattleType.CroudCastle) return;
        dialog.SetSave(ShowMessageBox_Save);
        dialog.note!.Text = TableManager.GetString(ClearedRoomsStillCount);
        dialog.labelYes.Text = TableManager.GetString(EndRunButton);
    }

    /// <summary>
    /// Asks whether to save the run and quit. Shows the penalty for resuming it, or that the run is over because no
    /// time is left or the season has ended. A run without a cleared room is refunded instead of saved.
    /// </summary>
    public void ShowMessageBox_Save()
    {
        var dialog = OpenDialog("Panel_SaveMsgBox", AskSave, MenuTitle, ButtonWords.Quit, ButtonWords.KeepPlaying,
            static () => GameManagerContainer.Instance.ProcessShutdown(0), ShowMessageBox_Draw);
        if (dialog is null || DataManager.Instance.GetAccount() is not { nCroudPoint: > 0 } account) return;
        long saves = account.nCroudSaveCount + 1;
        long usedSeconds = report is ReqCrowdBattleNextStart room ? room.lost_second : account.nCroudLostSecond;
        bool isOver = CroudRun.IsOver(usedSeconds, saves) || CommonUtil.GetNowDate() >= Setup.CroudSeasonEnd;
        dialog.labelMessage.Text = isOver
            ? $"{TableManager.GetString(AskEndRun)}\n{TableManager.GetString(ClearedRoomsStillCount)}"
            : $"{TableManager.GetString(AskSave)}\n{CommonUtil.Format(ResumingCosts, CroudRun.ResumePenalty(saves))}";
    }

    /// <summary>Closes the menu, but not the offer of a revival: its "no" gives up the battle.</summary>
    void CloseMenu() { if (!quitPopup!.Node.Name.StartsWith(RevivalDialog)) quitPopup.Click_Cancel(); }

    void IBattleHost.OfferRevival() => ShowMessageBox_Lose();

    /// <summary>
    /// Offers a revival after the team has fallen. Outside the castle, closing the game instead is a defeat.
    /// </summary>
    public void ShowMessageBox_Lose()
    {
        var dialog = OpenDialog(RevivalDialog, AskRevival, Revive, Revive, GiveUpButton,
            () => ClearReportAndRun(ReviveTeam), () => ClearReportAndRun(GiveUp));
        if (dialog is null) return;
        dialog.note!.Text = Advice.For(Battle); // after giving up, the result page shows no advice
        if (Setup.Type != EBattleType.CroudCastle && CreateReport(isBattleOver: true) is { } defeat)
            PendingBattleReport.Save(defeat);
        var goods = Setup.Type == EBattleType.CroudCastle ? EGoodsType.CroudCoin : EGoodsType.Kolva;
        dialog.SetGoodsSprite(goods.ToString());
        bool canPay = DataManager.Instance.IsCheckGoods(goods, Battle.nAddedReviveCost);
        dialog.SetValueData(Battle.nAddedReviveCost, canPay);
        dialog.btnYes.Get<UICustomButton>()!.SetEnable(canPay);
        if (!canPay) dialog.labelMessage.Text = TableManager.GetString(CommonUtil.GetLackGoodsStringID(goods));
    }

    static void ClearReportAndRun(Action action)
    {
        PendingBattleReport.Clear();
        action();
    }

    /// <summary>Opens a dialog that pauses the battle, unless one is open. Each answer ends the pause first.</summary>
    Panel_MessageDialog? OpenDialog(string name, int message, int title, int yesText, int noText,
        MessageDialogCallBack yes, MessageDialogCallBack? no = null)
    {
        if (IsShowMsgBox()) return null;
        quitPopup = ShowMessage(TableManager.GetString(message), MessageType.YESNO,
            () => ResumeAndRun(yes), () => ResumeAndRun(no),
            TableManager.GetString(yesText), TableManager.GetString(noText), name);
        quitPopup!.labelTitle.Text = TableManager.GetString(title);
        Battle.TimeScaler.IsPaused = true;
        return quitPopup;
    }

    void ResumeAndRun(MessageDialogCallBack? action)
    {
        Battle.TimeScaler.IsPaused = false;
        action?.Invoke();
    }

    /// <summary>
    /// Gives up the battle. Adventures and clans are not reported to the server, others end as lost.
    /// </summary>
    void GiveUp()
    {
        if (Setup.Type is not (EBattleType.RankBattle or EBattleType.Friendly or EBattleType.BrakkaGo))
            m_UIMgr.SetGuideOpened(EGuideType.Ravarude, true); // the lobby shows it after a defeat
        if (Setup.Type is EBattleType.Adventure or EBattleType.MahaClan) Leave();
        else Battle.SurrenderBattle();
    }
}
