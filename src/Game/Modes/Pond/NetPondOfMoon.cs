/*
 * Turns the replies of the Moon Pond into changes of the shared pond record, and starts the step
 * that comes next. The info reply stores the records and then asks for the mission, whose progress
 * is derived from them. A match reply sets the opponent and, in the lobby, asks for the battle
 * start, whose reply opens the starting effect. During a run, the save point reply books rewards
 * and hands the outcome to the result page. Handlers report their changes with Data.Changed, so
 * fields must be set before that call.
 */
namespace Game;

/// <summary>Handles the replies of the Moon Pond.</summary>
public class NetPondOfMoon() : NetBase(ENetAPI_ID.POND_MOON)
{
    [Text] const int MissionDone = 419, Refilled = 452, RunIsUndone = 108072, RunPaid = 116001, RunUnpaid = 116003;

    /// <summary>
    /// The revive reply is not registered here, because the result page waits for it with Then.
    /// </summary>
    protected override void RegisterHandlers()
    {
        On<CResMoonPondGetInfo>(OnRecvPondInfo);
        On<CResMoonPondDailyMissionList>(OnRecvPondMission);
        On<CResMoonPondMatchList>(OnRecvPondMatchList);
        On<CResMoonPondBattleStart>(OnRecvPondBattleStart);
        On<CResMoonPondSavePoint>(OnRecvSavePoint);
        On<CResMoonPondDailyMissionReSet>(OnRecvPondMissionReset);
    }

    void OnRecvPondInfo(CResMoonPondGetInfo reply)
    {
        if (!Arrived(reply)) return;
        Data.InitPondOfMoonData(reply.data);
        // Sent only after the records are stored, since the mission's handler copies nMyHighScore
        // from them.
        reply.request.FollowUp = Net.RequestPondMission();
        if (reply.data.moonpond_isUndone) Screens.ShowReport(TableManager.GetString(RunIsUndone));
        if (reply.data is { moonpond_paidChain: > 0 and var wins, moonpond_paidCoins: var coins })
            Screens.ShowReport(CommonUtil.Format(coins > 0 ? RunPaid : RunUnpaid, wins, coins));
    }

    void OnRecvPondMission(CResMoonPondDailyMissionList reply)
    {
        if (!Succeeded(reply.data)) return;
        var pond = Data.GetPondInfo();
        pond.nMissionKey = reply.data.mission_level;
        // The progress is the current high score: after 4 wins, the gauge stands at 4, capped at
        // the mission's goal when shown.
        pond.nMissionSuccessCount = pond.nMyHighScore;
        Data.Changed(EData.Modes);
    }

    /// <summary>Sets the next opponent. In the lobby, this is the first one, so the run starts.</summary>
    void OnRecvPondMatchList(CResMoonPondMatchList reply)
    {
        if (!Succeeded(reply.data)) return;
        // Without an opponent and a leader for their deck, nothing is changed and no battle
        // starts.
        if (reply.data is not { match_list: [var found, ..], match_roraz1: [var leader, ..] } data) return;
        var user = new CUserAccount { nAbsoluteRank = found.ranking, bOrderRepeat = leader.repeat };
        user.SetOpponent(found.account_sid, found.avatar_key, found.account_level, found.account_name);
        user.SetDeck(data.match_roraz1);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar); // the opponent has the same set effects as at the altar
        Data.SetCurrentDeck(ERorazDeckType.PondMoon, data.deck_type - AccountDeckVO.DECK_TYPE_MOONPOND_1);
        // Away from the lobby a run is already going on, so only the opponent is replaced.
        if (Screens.IsAtHome) reply.request.FollowUp = Net.RequestPondBattleStart(user.nSid);
    }

    void OnRecvPondBattleStart(CResMoonPondBattleStart reply)
    {
        if (Succeeded(reply.data))
            UIPopupAltarStartEff.Open(EBattleType.PondMoon,
                ERorazDeckType.PondMoon, Data.GetCurDeckIndex(ERorazDeckType.PondMoon));
    }

    void OnRecvSavePoint(CResMoonPondSavePoint reply)
    {
        var data = reply.data;
        // A day that is over counts as a failure elsewhere, but its reply still carries the new
        // mission and the counts to store.
        if (data.result != eResult.MoonPondDayOver && !Succeeded(data)) return;
        data.add_item.update_list_item.Store();
        // Must run before nMissionKey changes: Today still describes the mission just completed,
        // and would name the next one afterwards.
        if (data.add_item.update_list_item.Count > 0 && PondMission.Today is var (wins, item, count))
            Screens.ShowActionMessage(CommonUtil.Format(MissionDone, wins, item.strName, count));
        var pond = Data.GetPondInfo();
        pond.nMissionKey = data.mission_level;
        // For the same day the larger count wins: a run of 3 with a high score of 5 gives 5.
        pond.nMissionSuccessCount = data.result == eResult.MoonPondDayOver
            ? 0 // the new day has its own mission
            : Math.Max(reply.request.moonpond_chainpoint, pond.nMyHighScore);
        pond.nMyMaxHighScore = data.moonpond_maxChainPoint;
        pond.nCurChallengeCount = Math.Max(0, pond.nMaxChallengeCount - data.moonpond_today_gamecount);
        Data.Changed(EData.Modes);
        // Outside a battle scene there is no result to show, but the record is already up to date.
        if (Scene_Game.Instance is not { } scene) return;
        Screens.SetGuideOpened(EGuideType.Ravarude, !scene.IsWon);
        Screens.GetUI<UIPondMoonResult>()!
            .SetResult(scene.IsWon, reply.request.moonpond_chainpoint, scene.Battle.Setup.PondDeck,
                isNewDay: data.result == eResult.MoonPondDayOver);
    }

    void OnRecvPondMissionReset(CResMoonPondDailyMissionReSet reply)
    {
        if (!Succeeded(reply.data)) return;
        var pond = Data.GetPondInfo();
        pond.nMissionKey = reply.data.mission_level;
        pond.nMissionSuccessCount = reply.data.complete_count;
        pond.nCurChallengeCount = pond.nMaxChallengeCount;
        Data.Changed(EData.Modes);
        Screens.ShowActionMessage(TableManager.GetString(Refilled));
    }
}
