namespace Game;

// What is done to the land. Most replies end in asking for the area again, whose reply then shows what has happened.
public partial class NetAttack
{
    [Text] const int Picked = 81101, NothingRipe = 81359, OtherTree = 81025;

    void TerritoryHandlers()
    {
        On<CResKingAreaInfo>(OnResponseKingAreaInfo);
        On<CResKingInfo>(OnResponseKingInfo);
        On<CResKingBattleStart>(OnResponseKingBattleStart);
        On<CResKingTreeHarvest>(OnResponseKingTreeHarvest);
        On<CResKingTreePlant>(static cEvent => Conquered(cEvent.data, cEvent.request.deck_index, EAreaCall.OwnTree, cEvent.data.tree_sid));
        On<CResKingRandmarkPlant>(static cEvent => Conquered(cEvent.data, cEvent.request.deck_index, EAreaCall.Landmark));
        On<CResKingNormalTreePlant>(static cEvent => AskAgainAfter(cEvent.data, EAreaCall.FamilyTree, cEvent.data.tree_sid));
        On<CResKingTreeHide>(static cEvent => AskAgainAfter(cEvent.data, EAreaCall.Hidden));
        On<CResKingObjectUpdate>(static cEvent => AskAgainAfter(cEvent.data, EAreaCall.Refresh));
        On<CResKingUseRoraz>(static cEvent =>
        {
            if (NetKingOfBrakka.AcceptedInField(cEvent.data) && Page is { } page) page.SpecificRorazItemEffect(cEvent.request.roraz_inven_sid);
        });
    }

    /// <summary>Asks for the zone in which the player stands, if they are in the field.</summary>
    /// <param name="objectSid">What has been planted or built.</param>
    public static void AskAgain(EAreaCall call, long objectSid = 0)
    {
        if (Page is { mLocationMgr.Zone: var (x, y) }) Net.RequestKingAreaInfo(x, y, (int)call).ObjectSid = objectSid;
    }

    /// <summary>After a refusal too: the zone may not be what the player saw.</summary>
    static void AskAgainAfter(ResBase data, EAreaCall call, long objectSid = 0) => AskAgain(NetKingOfBrakka.AcceptedInField(data) ? call : EAreaCall.Refresh, objectSid);

    static void Conquered(ResBase data, int nDeckIndex, EAreaCall call, long treeSid = 0)
    {
        if (data.result == eResult.Success)
        {
            Field.isDiriBattleWin = false;
            Data.UpdateBrakkaDeckGuard(nDeckIndex);
            Net.RequestKingDeckList(); // it bears the name of the area now
        }
        AskAgainAfter(data, call, treeSid);
    }

    static void OnResponseKingAreaInfo(CResKingAreaInfo cEvent)
    {
        var (data, zone) = (cEvent.data, cEvent.data.zoneArea);
        if (!Succeeded(data) || Page is not { } page || page.mLocationMgr.Zone != (zone.area_x, zone.area_y)) return;
        Field.SetZone(zone.area_condition, data.kingarea, data.king_area_join, data.accountAreaZoneObj, data.userRoraz, data.aiRoraz);
        Field.NameZone(zone.area_name);
        if (Field.IsPrivateZone && data.kingarea is { } area) Data.UpdateBrakkaArea(area);
        else if (data.king_area_join is { } square) Data.UpdateBrakkaArea(square);
        page.BuildKingObject((EAreaCall)data.call_flag, cEvent.request.ObjectSid);
    }

    static void OnResponseKingTreeHarvest(CResKingTreeHarvest cEvent)
    {
        int nKolva = cEvent.data.harvestKolvaCount;
        if (cEvent.data.result == eResult.Success) Screens.ShowActionMessage(CommonUtil.Format(nKolva > 0 ? Picked : NothingRipe, nKolva), true);
        AskAgainAfter(cEvent.data, EAreaCall.Harvest);
    }

    static void OnResponseKingInfo(CResKingInfo cEvent)
    {
        var data = cEvent.data;
        if (Succeeded(data) && Page != null && Field.ZoneArea == (cEvent.request.king_area_x, cEvent.request.king_area_y))
        {
            if (data.kingArea.owner_tree_sid == cEvent.request.TreeSid && data.kingArea.owner_account_sid == ZoneOwner.Here.Sid)
            {
                Field.kingDeckVo = data.deck_vo;
                if (Screens.m_cSceneReturn is { eUIpage: EUIPage.UIPopupBrakkaDeckList }) Challenge.Resume();
                else UIPopupBrakkaKingKolvaTree.Page.Init(data.deck_vo);
            }
            else
            {
                Field.Tell(OtherTree);
                AskAgain(EAreaCall.Refresh);
            }
        }
        Screens.m_cSceneReturn = null;
    }

    static void OnResponseKingBattleStart(CResKingBattleStart cEvent)
    {
        if (!NetKingOfBrakka.AcceptedInField(cEvent.data)) return;
        Field.battleTreeSid = cEvent.request.zoneobj_sid;
        Data.GetAccount().nBrakkaKingRank = cEvent.data.king_my_ranking.ranking;
        Challenge.Fight(Challenge.Holder(cEvent.data.king_ranking));
    }
}
