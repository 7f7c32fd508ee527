using Engine;

namespace Game;

// What the scene tells the server of a battle. The modes' handlers book the replies and open the pages of results;
// when a request fails, the player reads why and is led out.
public partial class Scene_Game
{
    const int PondAttempts = 3;

    CroudShopOffer shopOffer = new();

    long OpponentSid => Order.Opponent?.Sid ?? 0;
    PondChecker Pond => (PondChecker)Battle.battleRoundEndChecker;

    /// <summary>Goes on when the request has succeeded.</summary>
    void Await(ReqBase request, Action succeeded) => StartRoutine(Awaiting(request, succeeded));

    IEnumerator<Wait> Awaiting(ReqBase request, Action succeeded)
    {
        yield return Wait.For(request);
        if (request.Result is eResult.Success or eResult.MoonPondDayOver) succeeded();
        else
        {
            yield return Wait.Until(() => !m_UIMgr.IsOpen(EUIPage.UIPopup));
            Leave();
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

    // ---- the next opponent

    void IBattleHost.AskNextOpponent()
    {
        if (Order.Type == EBattleType.PondMoon) AskPond(PondAttempts);
        else
        {
            long next = DataManager.Instance.GetCroudOpponent(Battle.nCurrWave)?.nSid ?? 0;
            Await(m_NetMgr.RequestCroudBattleNext(next, (long)Battle.Clock.AccumConsumeTime, Battle.Items.Report(), Battle.Mine.Health), OfferShop);
        }
    }

    void OfferShop()
    {
        if (!shopOffer.CalcDisplayShop()) MeetNextOpponent();
        else
        {
            SetGUIRoot(true);
            UICroudShop.Open(ECroudShop.Battle);
        }
    }

    /// <summary>The run goes on with what the bag holds now.</summary>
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
                UIPopupAltarStartEff.Open(Order.Type, ERorazDeckType.PondMoon, DataManager.Instance.GetCurDeckIndex(ERorazDeckType.PondMoon), then: MeetNextOpponent);
            else if (attempts > 1) AskPond(attempts - 1);
            else EndPond();
        });
    }

    void MeetNextOpponent() => Battle.battleRoundEndChecker.Meet(HandOver.Order(Order.Type));

    void SavePond()
    {
        Pond.IsDisplaySavePoint = true;
        SetGUIRoot(true);
        Report(m_NetMgr.RequestPondSavePoint(Battle.nCurrWave), EUIPage.UIPondMoonResult);
    }

    /// <summary>The pond's chain goes on: from a save point, or after a defeat that has been paid for.</summary>
    public void OnChallengeSavePoint()
    {
        SetGUIRoot(false);
        Pond.OnChallengeSavePoint();
    }

    /// <summary>Ends the pond's chain where it stands.</summary>
    public void EndPond() => Await(m_NetMgr.RequestPondBattleFinish(IsWon ? 1 : 2, Battle.nCurrWave), Leave);

    // ---- the end

    void IBattleHost.Finish()
    {
        HideResultEffect();
        SetGUIRoot(true);
        var (deck, left) = (Order.Mine.Sid, (long)Battle.Clock.RemainedTime);
        switch (Order)
        {
            case { Type: EBattleType.BrakkaGo }: FinishField(); break;
            case { IsLesson: true }: NetLogin.Report(ETutorialType.NewRenew, 1); break;
            case { Type: EBattleType.Friendly }: Leave(); break;
            case { Type: EBattleType.PondMoon }: SavePond(); break;
            case { Type: EBattleType.CroudCastle }:
                Report(m_NetMgr.RequestCroudBattleFinish(OpponentSid, (long)Battle.Clock.AccumConsumeTime, IsWon, Battle.Items.Report()),
                    EUIPage.UICroudResult);
                break;
            case { Mine.Sid: 0 } or { Stage.nKey: 0 } or { Type: EBattleType.Altar or EBattleType.RankBattle, Opponent: null }:
                Journal.Error($"a battle of type {Order.Type} without its deck, stage or opponent cannot be reported");
                Leave();
                break;
            case { Type: EBattleType.Adventure }:
                ReportStage(m_NetMgr.RequestStageResult(IsWon, Order.Stage.nKey, deck, left), EUIPage.UIAdventureResult);
                break;
            case { Type: EBattleType.MahaClan }:
                ReportStage(m_NetMgr.RequestMahaClanFinish(IsWon, deck, Order.Stage.eDifficulty, Order.Stage.nKey, left), EUIPage.UIMahaClanResult);
                break;
            case { Type: EBattleType.Altar }:
                Report(m_NetMgr.RequestAltarBattleResult(IsWon, left, deck, OpponentSid), EUIPage.UIAltarResult);
                break;
            default: Report(m_NetMgr.RequestAbsBattleFinish(OpponentSid, deck, IsWon), EUIPage.UIAltarResult); break;
        }
    }

    /// <param name="resultPage">Leads on, if the reply's handler has opened it.</param>
    void Report(ReqBase finish, EUIPage resultPage) => Await(finish, () => { if (!m_UIMgr.IsOpen(resultPage)) Leave(); });

    void ReportStage(ReqBase finish, EUIPage resultPage)
    {
        if (IsWon) UnansweredFinish.Keep(finish);
        Report(finish, resultPage);
    }

    /// <summary>The server hears nothing of a lesson, and of land that nobody held only the win.</summary>
    void FinishField()
    {
        var field = BrakkaAttackContainer.Instance;
        if (Order.IsLesson)
        {
            UIBrakkaResult.Page.Open_Tutorial(IsWon);
            return;
        }
        if (DataManager.Instance.m_cMatchUser is not { nSid: > 0 })
        {
            field._isBattleWin = IsWon;
            if (IsWon) m_NetMgr.RequestAttackTodayMissionResult(ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE);
            UIBrakkaResult.Page.Open(IsWon, field.fieldZoneName, isLandDiri: true);
            return;
        }
        var request = m_NetMgr.RequestKingBattleFinish(field.ZoneArea.X, field.ZoneArea.Y, field.battleTreeSid, IsWon);
        request.Then(this, reply =>
        {
            field._isBattleWin = IsWon;
            DataManager.Instance.UpdateBrakkaArea(reply.data.kingarea);
            UIBrakkaResult.Page.Open(IsWon, reply.data.kingarea.area_name, isLandDiri: false);
        });
        Report(request, EUIPage.UIBrakkaResult);
    }
}
