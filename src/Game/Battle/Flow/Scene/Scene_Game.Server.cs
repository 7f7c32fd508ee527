using Engine;

namespace Game;

// What the scene tells the server of a battle. The modes' handlers book the replies and open the pages of results;
// when a request fails, the player reads why and is led out.
public partial class Scene_Game
{
    const int PondAttempts = 3;

    /// <summary>Real seconds at most, after the moment that every result is shown for.</summary>
    const float FriendlyBanner = 2.5f;

    CroudShopOffer shopOffer = new();

    /// <summary>What the server is to hear of the round that was decided last.</summary>
    ReqBase? report;

    long OpponentSid => Order.Opponent?.Sid ?? 0;
    PondChecker Pond => (PondChecker)Battle.battleRoundEndChecker;

    /// <summary>Goes on when the request has succeeded.</summary>
    void Await(ReqBase request, Action succeeded) => StartRoutine(Awaiting(request, succeeded));

    IEnumerator<Wait> Awaiting(ReqBase request, Action succeeded)
    {
        yield return Wait.For(request);
        UnansweredFinish.Answered(request);
        if (request.Result is eResult.Success or eResult.MoonPondDayOver) succeeded();
        else
        {
            yield return Wait.Until(() => !m_UIMgr.IsOpen(EUIPage.UIPopup));
            // a run through the castle waits for the player in its lobby; any other battle would be lost for a full disk
            bool isRevival = Battle.IsWaitingForRevive && Order.Type != EBattleType.CroudCastle;
            if (isRevival && request.Result == eResult.UnknownError) ShowMessageBox_Lose();
            else Leave();
        }
    }

    // ---- revival

    void Revive()
    {
        Battle.AwaitRevival();
        switch (Order.Type)
        {
            case EBattleType.Adventure:
                var stage = m_NetMgr.RequestStageRevival();
                Await(stage, () => Battle.Revive_MyTeam(stage.Reply.data.revival_count));
                break;
            case EBattleType.MahaClan:
                var clan = m_NetMgr.RequestMahaRevival();
                Await(clan, () => Battle.Revive_MyTeam(clan.Reply.data.revival_count));
                break;
            default: Await(m_NetMgr.RequestCroudBattleRevive(), () => Battle.Revive_MyTeam()); break;
        }
    }

    // ---- the outcome of a round

    void IBattleHost.Decided()
    {
        if ((report = Outcome(Battle.battleRoundEndChecker.IsDecided)) is not null) UnansweredFinish.Keep(report);
    }

    /// <summary>
    /// The request that tells the server how a round, or the whole battle, has ended. Null where it is not told: of a
    /// lesson, a match between friends, a defeat on free land.
    /// </summary>
    ReqBase? Outcome(bool over)
    {
        var deck = Order.Mine.Sid;
        var left = (long)Battle.Clock.RemainedTime;
        var used = (long)Battle.Clock.AccumConsumeTime;
        return Order.Type switch
        {
            _ when Order.IsLesson => null,
            EBattleType.CroudCastle => over
                ? new ReqCrowdBattleFinish
                {
                    target_account_sid = OpponentSid, win = IsWon, battle_time = used,
                    use_item_list = Battle.Items.Report(),
                }
                : new ReqCrowdBattleNextStart
                {
                    target_sid = DataManager.Instance.GetCroudOpponent(Battle.nCurrWave)?.nSid ?? 0, lost_second = used,
                    use_item_list = Battle.Items.Report(),
                },
            // usually the search for the next opponent or the result tells of it: this is for a game that ends before
            EBattleType.PondMoon => Chain,
            _ when !over => null,
            EBattleType.BrakkaGo when DataManager.Instance.m_cMatchUser is { nSid: > 0 }
                && BrakkaAttackContainer.Instance is { ZoneArea: var area } field =>
                new ReqKingBattleFinish
                {
                    king_area_x = area.X, king_area_y = area.Y, zoneobj_sid = field.battleTreeSid, win = IsWon,
                },
            EBattleType.BrakkaGo when IsWon =>
                new ReqAttackTodayMissionResult
                {
                    complete_mission_type = ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE, battle = Order.Seed,
                },
            EBattleType.BrakkaGo => null,
            _ when deck == 0 => null,
            EBattleType.Adventure when Order.Stage.nKey != 0 =>
                new ReqAdventureStageFinish { deck_sid = deck, stage_key = Order.Stage.nKey, win = IsWon, battle_time = left },
            EBattleType.MahaClan when Order.Stage.nKey != 0 =>
                new ReqMahaFinish
                {
                    win = IsWon, maha_key = Order.Stage.nKey, ipjang_key = (int)Order.Stage.eDifficulty + 1,
                    deck_sid = deck, battle_time = left,
                },
            EBattleType.Altar when Order.Opponent is not null =>
                new ReqAltarBattleFinish { deck_sid = deck, target_account_sid = OpponentSid, win = IsWon, battle_time = left },
            EBattleType.RankBattle when Order.Opponent is not null =>
                new ReqAbsRankBattleFinish { deck_sid = deck, target_account_sid = OpponentSid, win = IsWon },
            _ => null,
        };
    }

    ReqMoonPondSavePoint Chain =>
        new() { moonpond_chainpoint = Battle.nCurrWave, win = IsWon, time_over = Battle.Clock.bTimeOut };

    // ---- the next opponent

    void IBattleHost.AskNextOpponent()
    {
        if (Order.Type == EBattleType.PondMoon) AskPond(PondAttempts);
        else Await(m_NetMgr.Report(report!, covered: false), () => StartRoutine(OfferShop()));
    }

    IEnumerator<Wait> OfferShop()
    {
        yield return Wait.Until(() => !IsShowMsgBox()); // the run may be given up there
        if (Battle.IsSurrender || !shopOffer.CalcDisplayShop()) MeetNextOpponent();
        else
        {
            SetGUIRoot(true);
            UICroudShop.Open(ECroudShop.Battle);
        }
    }

    /// <summary>The run goes on, and what still has uses is filled up from the bag.</summary>
    public void OnCloseShop()
    {
        SetGUIRoot(false);
        Battle.Items.RecoverItems(HandOver.Stock);
        MeetNextOpponent();
    }

    void AskPond(int attempts)
    {
        var request = m_NetMgr.RequestPondFindMatchList(0, Order.PondDeck);
        Await(request, () =>
        {
            if (Pond.CalcDisplaySavePoint()) SavePond();
            else if (request.Reply.data is { match_list.Count: > 0, match_roraz1.Count: > 0 })
            {
                HideOutcome();
                UIPopupAltarStartEff.Open(Order.Type, ERorazDeckType.PondMoon,
                    DataManager.Instance.GetCurDeckIndex(ERorazDeckType.PondMoon), then: MeetNextOpponent);
            }
            else if (attempts > 1) AskPond(attempts - 1);
            else EndPond();
        });
    }

    void MeetNextOpponent() => Battle.battleRoundEndChecker.SetOpponentDeck(HandOver.Order(Order.Type));

    void SavePond()
    {
        Pond.IsDisplaySavePoint = true;
        SetGUIRoot(true);
        var chain = Chain;
        if (IsWon) UnansweredFinish.Keep(chain); // the place to rest is worth more than the win that was booked before
        ShowResult(m_NetMgr.Report(chain));
    }

    /// <summary>The pond's chain goes on: from a save point, or after a defeat that has been paid for.</summary>
    public void OnChallengeSavePoint()
    {
        if (Battle.CurrentStateID == eFSM_Battle_State.BattleEnding) HideOutcome(); // first the teams part
        Pond.OnChallengeSavePoint();
    }

    void HideOutcome()
    {
        m_UIMgr.HideUI();
        SetGUIRoot(false);
    }

    /// <summary>Ends the pond's chain where it stands.</summary>
    public void EndPond() => Await(m_NetMgr.RequestPondBattleFinish(IsWon ? 1 : 2, Battle.nCurrWave), Leave);

    // ---- the end

    void IBattleHost.Finish()
    {
        if (Order.Type == EBattleType.Friendly)
        {
            StartRoutine(LeaveFriend());
            return;
        }
        SetGUIRoot(true);
        switch (Order)
        {
            case { Type: EBattleType.BrakkaGo }: FinishField(); break;
            case { IsLesson: true }: NetLogin.Report(ETutorialType.NewRenew, 1); break;
            case { Type: EBattleType.PondMoon }: SavePond(); break;
            case var _ when report is null:
                Journal.Error($"a battle of type {Order.Type} without its deck, stage or opponent cannot be reported");
                Leave();
                break;
            default: ShowResult(m_NetMgr.Report(report)); break;
        }
    }

    /// <summary>A match between friends has no page for its result: the banner stays until it has been read.</summary>
    IEnumerator<Wait> LeaveFriend()
    {
        for (float left = FriendlyBanner; left > 0 && !Pointer.Pressed; left -= Clock.RealDelta)
            yield return Wait.Frame;
        HideResultEffect();
        Leave();
    }

    /// <summary>The reply's handler opens the page of the result, which leads on.</summary>
    void ShowResult(ReqBase request) => Await(request, () => { if (Stage.Find<OutcomePage>() is null) Leave(); });

    /// <summary>The server hears nothing of a lesson, and of land that nobody held only the win.</summary>
    void FinishField()
    {
        var field = BrakkaAttackContainer.Instance;
        if (Order.IsLesson)
        {
            UIBrakkaResult.Page.Open_Tutorial(IsWon);
            return;
        }
        if (report is not ReqKingBattleFinish finish)
        {
            field._isBattleWin = IsWon;
            field.isDiriBattleWin = IsWon;
            if (report is ReqAttackTodayMissionResult won) Await(m_NetMgr.Report(won), static () => { });
            UIBrakkaResult.Page.Open(IsWon, field.fieldZoneName, isLandDiri: true);
            return;
        }
        finish.Then(this, reply =>
        {
            field._isBattleWin = IsWon;
            DataManager.Instance.UpdateBrakkaArea(reply.data.kingarea);
            bool isTooLate = reply.data.coins_back > 0;
            UIBrakkaResult.Page.Open(IsWon, reply.data.kingarea.area_name, isLandDiri: false, isTooLate);
            if (isTooLate) m_UIMgr.ShowActionMessage(UnansweredFinish.WonTooLate(reply.data));
        });
        ShowResult(m_NetMgr.Report(finish));
    }
}
