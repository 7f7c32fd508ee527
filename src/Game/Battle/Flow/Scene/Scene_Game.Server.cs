using Engine;

namespace Game;

// The scene's requests to the server. The handlers of the modes store the replies and open the result pages. If a
// request fails, the player sees an error and leaves the battle.
public partial class Scene_Game
{
    /// <summary>How often the next opponent at the pond is requested if the reply contains none.</summary>
    const int MaxPondRequests = 3;

    /// <summary>Extra real seconds for which the result of a friendly match stays, unless the player taps.</summary>
    const float FriendlyResultTime = 2.5f;

    CroudShopOffer shopOffer = new();

    /// <summary>The request that reports the last decided round to the server; null if it is not reported.</summary>
    ReqBase? report;

    long OpponentSid => Setup.Opponent?.Sid ?? 0;
    PondChecker Pond => (PondChecker)Battle.battleRoundEndChecker;

    /// <summary>Waits for the reply, and continues if the request has succeeded.</summary>
    void Await(ReqBase request, Action onSuccess) => StartRoutine(AwaitReply(request, onSuccess));

    IEnumerator<Wait> AwaitReply(ReqBase request, Action onSuccess)
    {
        yield return Wait.For(request);
        PendingBattleReport.OnReply(request);
        if (request.Result is eResult.Success or eResult.MoonPondDayOver) onSuccess(); // the run is saved then too
        else
        {
            yield return Wait.Until(() => !m_UIMgr.IsOpen(EUIPage.UIPopup));
            // after an error on the server, a revival is offered again, or the battle would be lost; a run through the
            // castle can be resumed later
            bool isRevival = Battle.IsWaitingForRevive && Setup.Type != EBattleType.CroudCastle;
            if (isRevival && request.Result == eResult.UnknownError) ShowMessageBox_Lose();
            else Leave();
        }
    }

    // ---- revival

    void ReviveTeam()
    {
        Battle.AwaitRevival();
        switch (Setup.Type)
        {
            case EBattleType.Adventure:
                var stageRevival = m_NetMgr.RequestStageRevival();
                Await(stageRevival, () => Battle.Revive_MyTeam(stageRevival.Reply.data.revival_count));
                break;
            case EBattleType.MahaClan:
                var clanRevival = m_NetMgr.RequestMahaRevival();
                Await(clanRevival, () => Battle.Revive_MyTeam(clanRevival.Reply.data.revival_count));
                break;
            default: Await(m_NetMgr.RequestCroudBattleRevive(), () => Battle.Revive_MyTeam()); break;
        }
    }

    // ---- the outcome of a round

    void IBattleHost.OnRoundDecided()
    {
        report = CreateReport(Battle.battleRoundEndChecker.IsDecided);
        if (report is not null) PendingBattleReport.Save(report);
    }

    /// <summary>
    /// Creates the request that reports the result of a round or of the whole battle. Null if it is not reported, for
    /// example for lessons, friendly matches and defeats on free land.
    /// </summary>
    ReqBase? CreateReport(bool isBattleOver)
    {
        var deckSid = Setup.Mine.Sid;
        var timeLeft = (long)Battle.Clock.RemainedTime;
        var timeUsed = (long)Battle.Clock.AccumConsumeTime;
        return Setup.Type switch
        {
            _ when Setup.IsLesson => null,
            EBattleType.CroudCastle => isBattleOver
                ? new ReqCrowdBattleFinish
                {
                    target_account_sid = OpponentSid, win = IsWon, battle_time = timeUsed,
                    use_item_list = Battle.Items.Report(),
                }
                : new ReqCrowdBattleNextStart
                {
                    target_sid = DataManager.Instance.GetCroudOpponent(Battle.nCurrWave)?.nSid ?? 0,
                    lost_second = timeUsed,
                    use_item_list = Battle.Items.Report(),
                },
            // saved in case the game is closed; otherwise the next request to the server reports the round
            EBattleType.PondMoon => PondReport,
            _ when !isBattleOver => null,
            EBattleType.BrakkaGo when DataManager.Instance.m_cMatchUser is { nSid: > 0 }
                && BrakkaAttackContainer.Instance is { ZoneArea: var area } field =>
                new ReqKingBattleFinish
                {
                    king_area_x = area.X, king_area_y = area.Y, zoneobj_sid = field.battleTreeSid, win = IsWon,
                },
            EBattleType.BrakkaGo when IsWon =>
                new ReqAttackTodayMissionResult
                {
                    complete_mission_type = ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE, battle = Setup.Seed,
                },
            EBattleType.BrakkaGo => null,
            _ when deckSid == 0 => null,
            EBattleType.Adventure when Setup.Stage.nKey != 0 =>
                new ReqAdventureStageFinish
                {
                    deck_sid = deckSid, stage_key = Setup.Stage.nKey, win = IsWon, battle_time = timeLeft,
                },
            EBattleType.MahaClan when Setup.Stage.nKey != 0 =>
                new ReqMahaFinish
                {
                    win = IsWon, maha_key = Setup.Stage.nKey, ipjang_key = (int)Setup.Stage.eDifficulty + 1,
                    deck_sid = deckSid, battle_time = timeLeft,
                },
            EBattleType.Altar when Setup.Opponent is not null =>
                new ReqAltarBattleFinish
                {
                    deck_sid = deckSid, target_account_sid = OpponentSid, win = IsWon, battle_time = timeLeft,
                },
            EBattleType.RankBattle when Setup.Opponent is not null =>
                new ReqAbsRankBattleFinish { deck_sid = deckSid, target_account_sid = OpponentSid, win = IsWon },
            _ => null,
        };
    }

    ReqMoonPondSavePoint PondReport =>
        new() { moonpond_chainpoint = Battle.nCurrWave, win = IsWon, time_over = Battle.Clock.bTimeOut };

    // ---- the next opponent

    void IBattleHost.RequestNextOpponent()
    {
        if (Setup.Type == EBattleType.PondMoon) RequestPondOpponent(MaxPondRequests);
        else Await(m_NetMgr.Report(report!, blocksInput: false), () => StartRoutine(OfferShop()));
    }

    IEnumerator<Wait> OfferShop()
    {
        yield return Wait.Until(() => !IsShowMsgBox()); // the player may give up the run there
        if (Battle.IsSurrender || !shopOffer.CalcDisplayShop()) MeetNextOpponent();
        else
        {
            SetGUIRoot(true);
            UICroudShop.Open(ECroudShop.Battle);
        }
    }

    /// <summary>Continues the run, and refills from the bag the items that still have uses.</summary>
    public void OnCloseShop()
    {
        SetGUIRoot(false);
        Battle.Items.RecoverItems(BattleSetupBuilder.CountToTake);
        MeetNextOpponent();
    }

    void RequestPondOpponent(int attemptsLeft)
    {
        var request = m_NetMgr.RequestPondFindMatchList(0, Setup.PondDeck);
        Await(request, () =>
        {
            if (Pond.CalcDisplaySavePoint()) SavePond();
            else if (request.Reply.data is { match_list.Count: > 0, match_roraz1.Count: > 0 })
            {
                HideResultPage();
                UIPopupAltarStartEff.Open(Setup.Type, ERorazDeckType.PondMoon,
                    DataManager.Instance.GetCurDeckIndex(ERorazDeckType.PondMoon), onEnd: MeetNextOpponent);
            }
            else if (attemptsLeft > 1) RequestPondOpponent(attemptsLeft - 1);
            else EndPond();
        });
    }

    void MeetNextOpponent() => Battle.battleRoundEndChecker.SetOpponentDeck(BattleSetupBuilder.Build(Setup.Type));

    void SavePond()
    {
        Pond.IsDisplaySavePoint = true;
        SetGUIRoot(true);
        var pondReport = PondReport;
        // the reply with the next opponent has cleared the saved report, but a game that is closed now still needs it
        // for the resting place
        if (IsWon) PendingBattleReport.Save(pondReport);
        ShowResult(m_NetMgr.Report(pondReport));
    }

    /// <summary>Continues the run at the pond: from a resting place, or after a defeat that was paid for.</summary>
    public void OnChallengeSavePoint()
    {
        // the teams leave the field first, and must be visible
        if (Battle.CurrentStateID == eFSM_Battle_State.BattleEnding) HideResultPage();
        Pond.OnChallengeSavePoint();
    }

    void HideResultPage()
    {
        m_UIMgr.HideUI();
        SetGUIRoot(false);
    }

    /// <summary>Ends the run at the pond with the rounds won so far.</summary>
    public void EndPond() => Await(m_NetMgr.RequestPondBattleFinish(
        (int)(IsWon ? eWinType.win : eWinType.lose), Battle.nCurrWave), Leave);

    // ---- the end

    void IBattleHost.Finish()
    {
        if (Setup.Type == EBattleType.Friendly)
        {
            StartRoutine(LeaveFriendlyMatch());
            return;
        }
        SetGUIRoot(true);
        switch (Setup)
        {
            case { Type: EBattleType.BrakkaGo }: FinishField(); break;
            case { IsLesson: true }: NetLogin.Report(ETutorialType.NewRenew, 1); break;
            case { Type: EBattleType.PondMoon }: SavePond(); break;
            case var _ when report is null:
                Logger.Error($"a battle of type {Setup.Type} without its deck, stage or opponent cannot be reported");
                Leave();
                break;
            default: ShowResult(m_NetMgr.Report(report)); break;
        }
    }

    /// <summary>Leaves a friendly match. It has no result page, so its banner stays for a moment.</summary>
    IEnumerator<Wait> LeaveFriendlyMatch()
    {
        for (float timeLeft = FriendlyResultTime; timeLeft > 0 && !Pointer.Pressed; timeLeft -= Clock.RealDelta)
            yield return Wait.Frame;
        HideResultEffect();
        Leave();
    }

    /// <summary>Waits for the reply, whose handler opens the result page. Without a page, leaves the battle.</summary>
    void ShowResult(ReqBase request) => Await(request, () => { if (Stage.Find<ResultPageBase>() is null) Leave(); });

    /// <summary>Ends a battle in the field. Lessons and defeats on free land are not reported to the server.</summary>
    void FinishField()
    {
        var field = BrakkaAttackContainer.Instance;
        if (Setup.IsLesson)
        {
            UIBrakkaResult.Page.Open_Tutorial(IsWon);
            return;
        }
        if (report is not ReqKingBattleFinish finish)
        {
            field._isBattleWin = IsWon;
            field.isDiriBattleWin = IsWon;
            if (report is ReqAttackTodayMissionResult mission) Await(m_NetMgr.Report(mission), static () => { });
            UIBrakkaResult.Page.Open(IsWon, field.fieldZoneName, isLandDiri: true);
            return;
        }
        finish.Then(this, reply =>
        {
            field._isBattleWin = IsWon;
            DataManager.Instance.UpdateBrakkaArea(reply.data.kingarea);
            bool isTooLate = reply.data.coins_back > 0;
            UIBrakkaResult.Page.Open(IsWon, reply.data.kingarea.area_name, isLandDiri: false, isTooLate);
            if (isTooLate) m_UIMgr.ShowActionMessage(PendingBattleReport.DescribeLateWin(reply.data));
        });
        ShowResult(m_NetMgr.Report(finish));
    }
}
