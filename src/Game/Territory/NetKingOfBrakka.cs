namespace Game;

/// <summary>Handles the replies of the territory mode.</summary>
public partial class NetKingOfBrakka
{
    protected override void Handlers()
    {
        On<CResKingAreaList>(OnRecvBrakkaAreaList);
        On<CResKingDeckRemoveRoraz>(Answered);
        On<CResKingUpdateDeck>(Answered);
        On<CResKingUpdateDeckSkillOrder>(Answered);
        On<CResKingMainInfo>(Answered);
        On<CResKingAreaSummeryInfo>(Answered);
        On<CResKingGetTax>(Answered);
        On<CResInvenUpdateRorazOptionCard>(Answered);
        On<CResInvenRemoveRorazOptionCard>(Answered);
        On<CResKingChangeName>(Answered);
        On<CResKingChangeFamilyAgree>(Answered);
        On<CResKingChangeFamilyRelease>(Answered);
        On<CResKingDestroy>(Answered);
        On<CResKingObjectPlant>(Answered);
        On<CResKingObjectDestroy>(Answered);
        On<CResKingObjectChangeName>(Answered);
        On<CResKingMyRanking>(OnRecvKingMyRanking);
        On<CResKingMapViewMove>(OnRecvKingMapViewMove);
        On<CResKingRandmarkDestroy>(Answered);
        On<CResKingTreeAllHarvest>(Answered);
    }

    void OnRecvBrakkaAreaList(CResKingAreaList cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var data = DataManager.Instance;
        // the map keeps those that were seen in the field
        if (UIManager.Instance is { m_bRefreshAreaList: true } or { m_eCurScene: eSCENE_TYPE.ATTACK }) data.GetBrakkaAreaList().Clear();
        cEvent.data.kingareaList.ForEach(data.UpdateBrakkaArea);
        cEvent.data.kingareajoinList.ForEach(data.UpdateBrakkaArea);
        NetManager.Instance.InitRecvData = true;
    }

    void OnRecvKingMyRanking(CResKingMyRanking cEvent)
    {
        NetManager.Instance.InitRecvData = true;
        if (!Succeeded(cEvent.data)) return;
        DataManager.Instance.GetAccount().nBrakkaKingRank = cEvent.data.kingMyRanking.ranking;
        DataManager.Instance.InitBrakkaRankingList(cEvent.data.kingMyRankingList);
    }

    void OnRecvKingMapViewMove(CResKingMapViewMove cEvent)
    {
        NetManager.Instance.InitRecvData = true;
        Answered(cEvent);
    }
}
