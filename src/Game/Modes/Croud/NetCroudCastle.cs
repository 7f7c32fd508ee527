/*
 * Turns the server's replies about the castle into stored data and, where needed, a notice, a page
 * or a change of scene. Starting or continuing a run sets the opponent and enters the battle; each
 * further room stores the new progress and sets the next opponent; finishing or cancelling clears
 * the run. The account's nCroudPoint is shared by these steps and selects the opponent, so it must
 * be up to date before SetOpponent is called.
 */
namespace Game;

/// <summary>Handles the replies of the Croud Castle.</summary>
public class NetCroudCastle() : NetBase(ENetAPI_ID.CROUD_CASTLE)
{
    [Text] const int SeasonOver = 714, CoinsReceived = 715, RunIsUndone = 108071, PaidBefore = 108073, RunPaid = 116002;

    protected override void RegisterHandlers()
    {
        On<CResCrowdGetInfo>(OnRecvCroudInitialize);
        On<CResCrowdMatchList>(OnRecvCroudMatchingList);
        On<CResCrowdBattleStart>(OnRecvCroudBattleStart);
        On<CResCrowdBattleContinue>(OnRecvCroudBattleContinue);
        On<CResCrowdBattleNextStart>(OnRecvCroudBattleNext);
        On<CResCrowdBattleFinish>(OnRecvCroudBattleFinish);
        On<CResCrowdContinueCancel>(OnRecvCroudContinueCancel);
        On<CResCrowdRankerInfo>(OnRecvCroudFindCastellan);
        On<CResInvenUpdateCrowdDeck>(OnRecvCroudDeckUpdate);
    }

    void OnRecvCroudInitialize(CResCrowdGetInfo reply)
    {
        if (!Arrived(reply)) return;
        Data.InitCroudInfo(reply.data);
        if (reply.data.is_undone) Screens.ShowReport(TableManager.GetString(RunIsUndone));
        // Zero coins mean that no old run was paid, and nothing is reported.
        if (reply.data is { paid_coins: > 0 and var coins, paid_rooms: var rooms })
            Screens.ShowReport(CommonUtil.Format(RunPaid, rooms, coins));
    }

    void OnRecvCroudDeckUpdate(CResInvenUpdateCrowdDeck reply)
    {
        if (!Succeeded(reply.data)) return;
        var changed = Data.UpdateCroudDeck(reply.data.deckVo);
        // The deck is stored in any case; the changed slots are highlighted only if the page is
        // open.
        if (Screens.IsOpen(EUIPage.UICroudReady)) Screens.GetUI<UICroudReady>()!.HighlightSlots(changed);
    }

    void OnRecvCroudMatchingList(CResCrowdMatchList reply)
    {
        if (Succeeded(reply.data)) Data.InitCroudMatchUserList(reply.data.match_list);
    }

    void OnRecvCroudBattleStart(CResCrowdBattleStart reply)
    {
        if (!Succeeded(reply.data)) return;
        // Must come before SetOpponent: progress left from an earlier run would select a later
        // opponent than that of the first room.
        ClearRun();
        SetOpponent(reply.data);
        Scene_Game.Enter(EBattleType.CroudCastle);
    }

    void OnRecvCroudBattleContinue(CResCrowdBattleContinue reply)
    {
        // Tested before Succeeded, because this error has its own way out: the season's data is
        // reloaded instead of a battle being entered.
        if (reply.data.result == eResult.CrowdSeasonError)
        {
            var infoRequest = Net.RequestCroudInitialize(); // reports what the old run has paid
            infoRequest.Then(Screens, static info =>
            {
                // If the old run was paid, OnRecvCroudInitialize reports that already, so this
                // notice appears only when there were no coins.
                if (info.data.paid_coins == 0) Screens.Notice(TableManager.GetString(SeasonOver));
            });
            reply.request.FollowUp = infoRequest;
        }
        else if (Succeeded(reply.data))
        {
            // The run is not cleared here, since its saved progress selects the opponent.
            SetOpponent(reply.data);
            Scene_Game.Enter(EBattleType.CroudCastle);
        }
    }

    void OnRecvCroudBattleNext(CResCrowdBattleNextStart reply)
    {
        if (!Succeeded(reply.data)) return;
        // Stored first, because SetOpponent reads it to find the next room's opponent.
        Data.GetAccount().nCroudPoint = (int)reply.data.crowd_gamecount;
        reply.data.use_item_list.Store();
        SetOpponent(reply.data);
    }

    void OnRecvCroudBattleFinish(CResCrowdBattleFinish reply)
    {
        if (!Succeeded(reply.data)) return;
        var data = reply.data;
        data.use_item_list.Store();
        ClearRun();
        // Without a battle scene the run ended in the lobby, so a notice replaces the result page.
        if (Scene_Game.Instance is not { } scene)
            ShowRunReward(reply.request, data.receive_CrowdCoin, hasWon: data.crowd_gamecount > 0);
        else
        {
            // the statistics of a resumed run only cover the time since then
            float seconds = scene.Battle.Clock.AccumConsumeTime - scene.Battle.Setup.CroudLostSeconds;
            // The seconds passed on leave out the time used before resuming: a clock at 900 with
            // 600 lost gives 300. Lost seconds above 0 also mark the run as resumed.
            Screens.GetUI<UICroudResult>()!.SetResult(data.receive_CrowdCoin, data.crowd_ranking, data.crowd_gamecount,
                [.. scene.Battle.Mine.AllUnits.Select(unit => CPlayData.Of(unit, seconds))],
                wasResumed: scene.Battle.Setup.CroudLostSeconds > 0);
        }
    }

    void OnRecvCroudContinueCancel(CResCrowdContinueCancel reply)
    {
        if (!Succeeded(reply.data)) return;
        ClearRun();
        // With hasWon left at true, a cancelled run always gets a message, even when it brings no
        // coins.
        ShowRunReward(reply.request, reply.data.receive_CrowdCoin);
    }

    /// <summary>
    /// Shows the coins of a run that ended in the lobby; if there are none, its rooms were paid today already. Then
    /// reloads the ranking from the server.
    /// </summary>
    /// <param name="hasWon">False if the run was lost in its first room, when there is nothing to show.</param>
    static void ShowRunReward(ReqBase request, long coins, bool hasWon = true)
    {
        string message = coins > 0 ? CommonUtil.Format(CoinsReceived, coins) : TableManager.GetString(PaidBefore);
        if (hasWon) Screens.Notice(message);
        request.FollowUp = Net.RequestCroudInitialize();
    }

    void OnRecvCroudFindCastellan(CResCrowdRankerInfo reply)
    {
        // The index comes from the request, and the list may have been refilled since it was sent.
        // Comparing the sid keeps the deck from going to another owner.
        if (!Succeeded(reply.data)
            || Data.GetCastellan(reply.request.Index) is not { } owner
            || owner.nSID != reply.data.account_sid)
        {
            return;
        }
        owner.DeckUpdate(reply.data.roraz_list);
        // DeckUpdate changes the owner without reporting it, so the change is announced here.
        Data.Changed(EData.Modes);
    }

    /// <summary>Sets the opponent of the next room; none if a boss waits there.</summary>
    static void SetOpponent(ResCrowdBattleStart room)
    {
        // The list is read from its end: with 20 opponents and 3 rooms cleared, index 16 is next.
        // After 20 rooms the index is -1, which gives null, and no deck is set.
        var user = Data.GetCroudOpponent(Data.GetAccount().nCroudPoint);
        user?.SetDeck(room.roraz);
        Data.ResetMatchPlayer();
        Data.SetMatchPlayer(user, ERorazDeckType.Croud);
    }

    /// <summary>
    /// With progress and save count at 0, CroudRun asks the full entry price again and counts no
    /// elapsed seconds.
    /// </summary>
    static void ClearRun()
    {
        var account = Data.GetAccount();
        account.nCroudPoint = 0;
        account.nCroudSaveCount = 0;
        account.nCroudLostSecond = 0;
        Data.Changed(EData.Modes);
    }
}
