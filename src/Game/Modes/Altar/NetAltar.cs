namespace Game;

/// <summary>Handles the replies of the altar and the absolute ranking.</summary>
public class NetAltar() : NetBase(ENetAPI_ID.ALTAR)
{
    protected override void Handlers()
    {
        On<CResAltarGetInfo>(OnRecvAltarInfo);
        On<CResAbsRankList>(OnRecvAbsRankList);
        On<CResAbsRankReturn>(OnRecvAbsRankReturn);
    }

    void OnRecvAltarInfo(CResAltarGetInfo cEvent)
    {
        if (Succeeded(cEvent.data)) Screens.ShowUIPage(EUIPage.UIAltar, true);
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
