namespace Game;

/// <summary>Handles the replies of the altar and the absolute ranking.</summary>
public class NetAltar() : NetBase(ENetAPI_ID.ALTAR)
{
    protected override void Handlers()
    {
        On<CResAltarGetInfo>(OnRecvAltarInfo);
        On<CResAltarBattleStart>(cEvent => OnRecvBattleStart(cEvent.data, EBattleType.Altar));
        On<CResAltarBattleFinish>(OnRecvAltarEnd);
        On<CResAbsRankList>(OnRecvAbsRankList);
        On<CResAbsRankBattleStart>(cEvent => OnRecvBattleStart(cEvent.data, EBattleType.RankBattle));
        On<CResAbsRankBattleFinish>(OnRecvAbsRankBattleFinish);
        On<CResAbsRankReturn>(OnRecvAbsRankReturn);
    }

    void OnRecvAltarInfo(CResAltarGetInfo cEvent)
    {
        if (Succeeded(cEvent.data)) Screens.ShowUIPage(EUIPage.UIAltar, true);
    }

    static void OnRecvBattleStart(ResBase data, EBattleType eType)
    {
        if (Succeeded(data)) Scene_Game.Enter(eType);
    }

    void OnRecvAltarEnd(CResAltarBattleFinish cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var info = cEvent.data.resAltarInfo;
        Data.GetAccount().UpdateAltarRanking((int)info.alter_point, info.rankingPvpAltarKey, (int)info.ranking);
        Data.Changed(EData.Account);
        Screens.SetGuideOpened(EGuideType.Ravarude, !cEvent.request.win);
    }

    void OnRecvAbsRankBattleFinish(CResAbsRankBattleFinish cEvent)
    {
        if (!Succeeded(cEvent.data) || !cEvent.request.win) return;
        Data.GetAccount().nAbsoluteRank = (int)cEvent.data.my_ranking;
        Data.Changed(EData.Account);
    }

    void OnRecvAbsRankList(CResAbsRankList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.GetAccount().nAbsoluteRank = (int)cEvent.data.my_ranking;
        Data.InitAbsoluteRankingList(cEvent.data.grandmaster_point, cEvent.data.rank_list);
    }

    void OnRecvAbsRankReturn(CResAbsRankReturn cEvent)
    {
        if (Succeeded(cEvent.data)) Net.RequestAbsRankingList();
    }
}
