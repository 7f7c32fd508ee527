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
        On<CResKingTreePlant>(static reply => Conquered(reply.data, reply.request.deck_index, EAreaCall.OwnTree, reply.data.tree_sid));
        On<CResKingRandmarkPlant>(static reply => Conquered(reply.data, reply.request.deck_index, EAreaCall.Landmark));
        On<CResKingNormalTreePlant>(static reply => AskAgainAfter(reply.data, EAreaCall.FamilyTree, reply.data.tree_sid));
        On<CResKingTreeHide>(static reply => AskAgainAfter(reply.data, EAreaCall.Hidden));
        On<CResKingObjectUpdate>(static reply => AskAgainAfter(reply.data, EAreaCall.Refresh));
        On<CResKingUseRoraz>(OnResponseKingUseRoraz);
    }

    /// <summary>Asks for the zone in which the player stands, if they are in the field.</summary>
    /// <param name="objectSid">What has been planted or built.</param>
    /// <param name="covered">The player waits for the answer.</param>
    public static ReqKingAreaInfo? AskAgain(EAreaCall call, long objectSid = 0, bool covered = true)
    {
        if (Page is not { mLocationMgr.Zone: var (x, y) }) return null;
        var request = Net.RequestKingAreaInfo(x, y, (int)call, covered);
        request.ObjectSid = objectSid;
        return request;
    }

    /// <summary>After a refusal too: the zone may not be what the player saw.</summary>
    static void AskAgainAfter(ResBase data, EAreaCall call, long objectSid = 0) =>
        AskAgain(NetKingOfBrakka.AcceptedInField(data) ? call : EAreaCall.Refresh, objectSid);

    static void Conquered(ResBase data, int deckIndex, EAreaCall call, long treeSid = 0)
    {
        if (data.result == eResult.Success)
        {
            Field.isDiriBattleWin = false;
            Data.UpdateBrakkaDeckGuard(deckIndex);
            Net.RequestKingDeckList(); // it bears the name of the area now
        }
        AskAgainAfter(data, call, treeSid);
    }

    static void OnResponseKingAreaInfo(CResKingAreaInfo reply)
    {
        var data = reply.data;
        var zone = data.zoneArea;
        if (!Succeeded(data) || Page is not { } page || page.mLocationMgr.Zone != (zone.area_x, zone.area_y)) return;
        long holder = ZoneOwner.Here.Sid;
        Field.SetZone(zone.area_condition, data.kingarea, data.king_area_join, data.accountAreaZoneObj, data.userRoraz, data.aiRoraz);
        Field.NameZone(zone.area_name);
        if (Field.IsPrivateZone && data.kingarea is { } area) Data.UpdateBrakkaArea(area);
        else if (data.king_area_join is { } square) Data.UpdateBrakkaArea(square);
        page.BuildKingObject((EAreaCall)data.call_flag, reply.request.ObjectSid);
        bool isNews = ZoneOwner.Here.Sid != holder && !Field.IsOwnZone; // who has just taken it is congratulated
        if (data.call_flag == (int)EAreaCall.Refresh && isNews) page.NameOwner();
    }

    static void OnResponseKingUseRoraz(CResKingUseRoraz reply)
    {
        long sid = reply.request.roraz_inven_sid;
        if (reply.data.result == eResult.Success && Data.GetInvenRoraz(sid) is { } guide)
        {
            Data.PartWithRoraz(sid);
            reply.data.use_item_list.Store();
            if (Page is { } page) page.SpecificRorazItemEffect(guide);
        }
        else GuideErrand.Forget();
        AskAgainAfter(reply.data, EAreaCall.Refresh); // nothing is hidden now
    }

    static void OnResponseKingTreeHarvest(CResKingTreeHarvest reply)
    {
        int kolva = reply.data.harvestKolvaCount;
        if (reply.data.result == eResult.Success)
            Screens.ShowActionMessage(CommonUtil.Format(kolva > 0 ? Picked : NothingRipe, kolva), true);
        AskAgainAfter(reply.data, EAreaCall.Harvest);
    }

    static void OnResponseKingInfo(CResKingInfo reply)
    {
        var data = reply.data;
        if (Succeeded(data) && Page != null && Field.ZoneArea == (reply.request.king_area_x, reply.request.king_area_y))
        {
            if (data.kingArea.owner_tree_sid == reply.request.TreeSid && data.kingArea.owner_account_sid == ZoneOwner.Here.Sid)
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

    static void OnResponseKingBattleStart(CResKingBattleStart reply)
    {
        if (!NetKingOfBrakka.AcceptedInField(reply.data)) return;
        Field.battleTreeSid = reply.request.zoneobj_sid;
        Data.GetAccount().nBrakkaKingRank = reply.data.king_my_ranking.ranking;
        Challenge.Fight(Challenge.Holder(reply.data.king_ranking));
    }
}
