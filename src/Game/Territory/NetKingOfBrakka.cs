/*
 * Registers one method for the area list and one for the ranking, each of which copies its reply
 * into Data only if Succeeded accepts it.
 */
namespace Game;

/// <summary>Handles the replies of the territory mode.</summary>
public class NetKingOfBrakka() : NetBase(ENetAPI_ID.BRAKKA_KING)
{
    protected override void Handlers()
    {
        On<CResKingAreaList>(OnRecvBrakkaAreaList);
        On<CResKingMyRanking>(OnRecvKingMyRanking);
    }

    void OnRecvBrakkaAreaList(CResKingAreaList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        // the map keeps those that were seen in the field
        if (Screens is { m_bRefreshAreaList: true } or { m_eCurScene: eSCENE_TYPE.ATTACK }) Data.GetBrakkaAreaList().Clear();
        // Comes after the possible Clear, which would otherwise wipe these entries; Changed waits
        // until both lists are in.
        cEvent.data.kingareaList.ForEach(Data.UpdateBrakkaArea);
        cEvent.data.kingareajoinList.ForEach(Data.UpdateBrakkaArea);
        Data.Changed(EData.Areas);
    }

    void OnRecvKingMyRanking(CResKingMyRanking cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Data.GetAccount().nBrakkaKingRank = cEvent.data.kingMyRanking.ranking;
        Data.InitBrakkaRankingList(cEvent.data.kingMyRankingList);
    }
}
