namespace Game;

// The boxes that pause a battle, one at a time.
public partial class Scene_Game
{
    [Text] const int Menu = 801, Yes = 821, No = 822, Revival = 165, Forgo = 166, AskLeave = 499, AskSave = 709;
    [Text] const int GoingOnCosts = 712, AskRevival = 167, RoomsCount = 108058, EndRun = 108052;
    [Text] const int LeavingLoses = 108028, LeavingKeepsRank = 108029, LeavingEndsStreak = 108076, AskEnd = 108077;
    const string RevivalBox = "Panel_ExterminatedMsgBox";

    Panel_MessageDialog? quitPopup;

    public bool IsShowMsgBox() => quitPopup != null;

    /// <summary>The menu of the battle: leave, or fight on.</summary>
    public void ShowMessageBox_Draw()
    {
        if (Ask("Panel_MenuMsgBox", AskLeave, Menu, Yes, No, GiveUp) is not { } box) return;
        if (Order.Type == EBattleType.Altar && DataManager.Instance.GetMatchPlayer() is { } rival)
        {
            var (coins, mana) = AltarRules.Stake(rival);
            box.note!.Text = CommonUtil.Format(LeavingLoses, coins, mana, rival.nLosePoint);
        }
        if (Order.Type == EBattleType.PondMoon && Battle.nCurrWave is > 0 and var wins)
        {
            long soFar = PondRules.Coins(wins, resting: true);
            box.note!.Text = CommonUtil.Format(LeavingEndsStreak, soFar, PondRules.Coins(wins, resting: false));
        }
        if (Order.Type == EBattleType.RankBattle) box.note!.Text = TableManager.GetString(LeavingKeepsRank);
        // only a run through the castle can be taken up again
        if (Order.Type != EBattleType.CroudCastle) return;
        box.SetSave(ShowMessageBox_Save);
        box.note!.Text = TableManager.GetString(RoomsCount);
        box.labelYes.Text = TableManager.GetString(EndRun);
    }

    /// <summary>
    /// Says what going on will cost, or that the run cannot go on: it has no time left, or the season is over. A run
    /// without a room won is not kept but paid back.
    /// </summary>
    public void ShowMessageBox_Save()
    {
        var box = Ask("Panel_SaveMsgBox", AskSave, Menu, ButtonWords.Quit, ButtonWords.KeepPlaying,
            static () => GameManagerContainer.Instance.ProcessShutdown(0), ShowMessageBox_Draw);
        if (box is null || DataManager.Instance.GetAccount() is not { nCroudPoint: > 0 } account) return;
        long saves = account.nCroudSaveCount + 1;
        long lost = report is ReqCrowdBattleNextStart room ? room.lost_second : account.nCroudLostSecond;
        box.labelMessage.Text = CroudRun.IsOver(lost, saves) || CommonUtil.GetNowDate() >= Order.CroudSeasonEnd
            ? $"{TableManager.GetString(AskEnd)}\n{TableManager.GetString(RoomsCount)}"
            : $"{TableManager.GetString(AskSave)}\n{CommonUtil.Format(GoingOnCosts, CroudRun.Penalty(saves))}";
    }

    /// <summary>The offer of a revival stays: its "no" gives the battle up.</summary>
    void CloseMenu() { if (!quitPopup!.Node.Name.StartsWith(RevivalBox)) quitPopup.Click_Cancel(); }

    void IBattleHost.OfferRevival() => ShowMessageBox_Lose();

    /// <summary>All have fallen: get up again for a price, or give up. Who ends the game instead has lost.</summary>
    public void ShowMessageBox_Lose()
    {
        if (Ask(RevivalBox, AskRevival, Revival, Revival, Forgo, () => Answered(Revive), () => Answered(GiveUp)) is not { } box) return;
        box.note!.Text = Advice.For(Battle); // who gives up sees no result that would tell it
        if (Order.Type != EBattleType.CroudCastle && Outcome(over: true) is { } defeat) UnansweredFinish.Keep(defeat);
        var goods = Order.Type == EBattleType.CroudCastle ? EGoodsType.CroudCoin : EGoodsType.Kolva;
        box.SetGoodsSprite(goods.ToString());
        bool canPay = DataManager.Instance.IsCheckGoods(goods, Battle.nAddedReviveCost);
        box.SetValueData(Battle.nAddedReviveCost, canPay);
        box.btnYes.Get<UICustomButton>()!.SetEnable(canPay);
        if (!canPay) box.labelMessage.Text = TableManager.GetString(CommonUtil.GetLackGoodsStringID(goods));
    }

    static void Answered(Action next)
    {
        UnansweredFinish.Forget();
        next();
    }

    /// <summary>Opens a box unless there is one; each answer lets the battle go on before it takes effect.</summary>
    Panel_MessageDialog? Ask(string name, int message, int title, int nYes, int nNo, MessageDialogCallBack yes,
        MessageDialogCallBack? no = null)
    {
        if (IsShowMsgBox()) return null;
        quitPopup = ShowMessage(TableManager.GetString(message), MessageType.YESNO, () => Answer(yes), () => Answer(no),
            TableManager.GetString(nYes), TableManager.GetString(nNo), name);
        quitPopup!.labelTitle.Text = TableManager.GetString(title);
        Battle.TimeScaler.IsPaused = true;
        return quitPopup;
    }

    void Answer(MessageDialogCallBack? effect)
    {
        Battle.TimeScaler.IsPaused = false;
        effect?.Invoke();
    }

    /// <summary>Of an adventure or a clan that is given up the server hears nothing; other battles end as lost.</summary>
    void GiveUp()
    {
        if (Order.Type is not (EBattleType.RankBattle or EBattleType.Friendly or EBattleType.BrakkaGo))
            m_UIMgr.SetGuideOpened(EGuideType.Ravarude, true);
        if (Order.Type is EBattleType.Adventure or EBattleType.MahaClan) Leave();
        else Battle.SurrenderBattle();
    }
}
