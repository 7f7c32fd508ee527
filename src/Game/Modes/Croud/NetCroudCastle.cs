namespace Game;

/// <summary>Handles the replies of the croud castle.</summary>
public class NetCroudCastle() : NetBase(ENetAPI_ID.CROUD_CASTLE)
{
    [Text] const int SeasonOver = 714, CoinsReceived = 715;

    protected override void Handlers()
    {
        On<CResCrowdGetInfo>(OnRecvCroudInitialize);
        On<CResCrowdMatchList>(OnRecvCroudMatchingList);
        On<CResCrowdBattleStart>(OnRecvCroudBattleStart);
        On<CResCrowdBattleContinue>(OnRecvCroudBattleContinue);
        On<CResCrowdBattleNextStart>(OnRecvCroudBattleNext);
        On<CResCrowdBattleFinish>(OnRecvCroudBattleFinish);
        On<CResCrowdContinueCancel>(OnRecvCroudContinueCancel);
        On<CResCrowdRankerInfo>(OnRecvCroudFindCastellan);
        On<CResInvenUpdateCrowdDeck>(static cEvent => { if (Succeeded(cEvent.data)) Data.UpdateCroudDeck(cEvent.data.deckVo); });
    }

    void OnRecvCroudInitialize(CResCrowdGetInfo cEvent)
    {
        if (Arrived(cEvent)) Data.InitCroudInfo(cEvent.data);
    }

    void OnRecvCroudMatchingList(CResCrowdMatchList cEvent)
    {
        if (Succeeded(cEvent.data)) Data.InitCroudMatchUserList(cEvent.data.match_list);
    }

    void OnRecvCroudBattleStart(CResCrowdBattleStart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        ForgetRun();
        SetOpponent(cEvent.data);
        Scene_Game.Enter(EBattleType.CroudCastle);
    }

    void OnRecvCroudBattleContinue(CResCrowdBattleContinue cEvent)
    {
        if (cEvent.data.result == eResult.CrowdSeasonError)
        {
            Screens.Notice(TableManager.GetString(SeasonOver));
            cEvent.request.Sequel = Net.RequestCroudInitialize(); // which closes the run, so that a new one can begin
        }
        else if (Succeeded(cEvent.data))
        {
            SetOpponent(cEvent.data);
            Scene_Game.Enter(EBattleType.CroudCastle);
        }
    }

    void OnRecvCroudBattleNext(CResCrowdBattleNextStart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.GetAccount().nCroudPoint = (int)cEvent.data.crowd_gamecount;
        cEvent.data.use_item_list.Store();
        SetOpponent(cEvent.data);
    }

    void OnRecvCroudBattleFinish(CResCrowdBattleFinish cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var data = cEvent.data;
        data.use_item_list.Store();
        ForgetRun();
        if (Scene_Game.Instance is not { } scene) Screens.Notice(CommonUtil.Format(CoinsReceived, data.receive_CrowdCoin));
        else
        {
            // of a run that was taken up again, only what was done since is known
            float fSeconds = scene.Battle.Clock.AccumConsumeTime - scene.Battle.Order.CroudLostSeconds;
            Screens.GetUI<UICroudResult>(EUIPage.UICroudResult)!.SetResult(data.receive_CrowdCoin, data.crowd_ranking, data.crowd_gamecount,
                [.. scene.Battle.Mine.AllUnits.Select(unit => CPlayData.Of(unit, fSeconds))]);
        }
    }

    /// <summary>The rooms that were won still pay and count, which only the server can tell.</summary>
    void OnRecvCroudContinueCancel(CResCrowdContinueCancel cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        ForgetRun();
        cEvent.request.Sequel = Net.RequestCroudInitialize();
    }

    void OnRecvCroudFindCastellan(CResCrowdRankerInfo cEvent)
    {
        if (!Succeeded(cEvent.data) || Data.GetCastellan(cEvent.request.Index) is not { } master || master.nSID != cEvent.data.account_sid) return;
        master.DeckUpdate(cEvent.data.roraz_list);
        Data.Changed(EData.Modes);
    }

    /// <summary>The player of the next room; nobody where a boss waits.</summary>
    static void SetOpponent(ResCrowdBattleStart room)
    {
        var user = Data.GetCroudOpponent(Data.GetAccount().nCroudPoint);
        user?.SetDeck(room.roraz);
        Data.ResetMatchPlayer();
        Data.SetMatchPlayer(user, ERorazDeckType.Croud);
    }

    static void ForgetRun()
    {
        var account = Data.GetAccount();
        (account.nCroudPoint, account.nCroudSaveCount, account.nCroudLostSecond) = (0, 0, 0);
        Data.Changed(EData.Modes);
    }
}
