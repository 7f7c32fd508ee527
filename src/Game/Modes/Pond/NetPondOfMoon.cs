namespace Game;

/// <summary>Handles the replies of the pond of moon.</summary>
public class NetPondOfMoon() : NetBase(ENetAPI_ID.POND_MOON)
{
    protected override void Handlers()
    {
        On<CResMoonPondGetInfo>(OnRecvPondInfo);
        On<CResMoonPondDailyMissionList>(OnRecvPondMission);
        On<CResMoonPondMatchList>(OnRecvPondMatchList);
        On<CResMoonPondBattleStart>(OnRecvPondBattleStart);
        On<CResMoonPondSavePoint>(OnRecvSavePoint);
        On<CResMoonPondBattleRevive>(OnRecvPondRetry);
    }

    void OnRecvPondInfo(CResMoonPondGetInfo cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.InitPondOfMoonData(cEvent.data);
        cEvent.request.Sequel = Net.RequestPondMission();
    }

    void OnRecvPondMission(CResMoonPondDailyMissionList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var pond = Data.GetPondInfo();
        (pond.nMissionKey, pond.nMissionSuccessCount) = (cEvent.data.mission_level, pond.nMyHighScore);
        Data.Changed(EData.Modes);
    }

    /// <summary>In the lobby the first opponent begins a chain; in a battle the scene has asked for the next one.</summary>
    void OnRecvPondMatchList(CResMoonPondMatchList cEvent)
    {
        if (!Succeeded(cEvent.data) || cEvent.data is not { match_list: [var found, ..], match_roraz1: [var leader, ..] } data) return;
        var user = new CUserAccount { nAbsoluteRank = found.ranking, bOrderRepeat = leader.repeat };
        user.SetOpponent(found.account_sid, found.avatar_key, found.account_level, found.account_name);
        user.SetDeck(data.match_roraz1);
        Data.SetMatchPlayer(user, ERorazDeckType.Altar);
        Data.SetCurrentDeck(ERorazDeckType.PondMoon, data.deck_type - AccountDeckVO.DECK_TYPE_MOONPOND_1);
        if (Screens.m_eCurScene == eSCENE_TYPE.LOBBY) cEvent.request.Sequel = Net.RequestPondBattleStart(user.nSid);
    }

    void OnRecvPondBattleStart(CResMoonPondBattleStart cEvent)
    {
        if (Succeeded(cEvent.data)) Scene_Game.Enter(EBattleType.PondMoon);
    }

    void OnRecvSavePoint(CResMoonPondSavePoint cEvent)
    {
        var data = cEvent.data;
        if (data.result != eResult.MoonPondDayOver && !Succeeded(data)) return;
        Screens.SetGuideOpened(EGuideType.Ravarude, Scene_Game.Instance is { IsWon: false });
        data.add_item.update_list_item.Store();
        var pond = Data.GetPondInfo();
        (pond.nMissionKey, pond.nMissionSuccessCount) = (data.mission_level, Math.Max(cEvent.request.moonpond_chainpoint, pond.nMyHighScore));
        pond.nMyMaxHighScore = data.moonpond_maxChainPoint;
        pond.nCurChallengeCount = Math.Max(0, pond.nMaxChallengeCount - data.moonpond_today_gamecount);
        Data.Changed(EData.Modes);
    }

    void OnRecvPondRetry(CResMoonPondBattleRevive cEvent)
    {
        if (Succeeded(cEvent.data) && Scene_Game.Instance is { } scene) scene.OnChallengeSavePoint();
    }
}
