/*
 * Handles the server's replies about land: taking it, planting, harvesting, hiding a tree, sending
 * a guide and starting a fight. RegisterTerritoryHandlers binds them to their reply types. A
 * handler passes a reason to RequestArea, the server sends it back as call_flag, and
 * OnResponseKingAreaInfo stores the zone in Field before the page rebuilds its objects and reacts
 * to that reason. A refused change is downgraded to Refresh, so nothing is celebrated that did not
 * happen.
 */
namespace Game;

// Requests that change the land. After most replies the area is requested again, and that reply shows the result.
public partial class NetAttack
{
    [Text] const int KolvaPicked = 81101, NothingRipe = 81359, TreeChangedHands = 81025;

    void RegisterTerritoryHandlers()
    {
        On<CResKingAreaInfo>(OnResponseKingAreaInfo);
        On<CResKingInfo>(OnResponseKingInfo);
        On<CResKingBattleStart>(OnResponseKingBattleStart);
        On<CResKingTreeHarvest>(OnResponseKingTreeHarvest);
        // The deck index comes from the request, the new tree's sid from the reply.
        On<CResKingTreePlant>(static reply => OnTakeZoneReply(reply.data, reply.request.deck_index,
            EAreaRequestReason.OwnTree, reply.data.tree_sid));
        On<CResKingRandmarkPlant>(static reply => OnTakeZoneReply(reply.data, reply.request.deck_index,
            EAreaRequestReason.Landmark));
        // A family tree has no guard deck, so this skips OnTakeZoneReply.
        On<CResKingNormalTreePlant>(static reply =>
            RequestAreaAfter(reply.data, EAreaRequestReason.FamilyTree, reply.data.tree_sid));
        On<CResKingTreeHide>(static reply => RequestAreaAfter(reply.data, EAreaRequestReason.Hidden));
        On<CResKingObjectUpdate>(static reply => RequestAreaAfter(reply.data, EAreaRequestReason.Refresh));
        On<CResKingUseRoraz>(OnResponseKingUseRoraz);
    }

    /// <summary>Requests the zone that the player is in; null if they are not in the field.</summary>
    /// <param name="objectSid">Sid of the tree or building that was just added; 0 if there is none.</param>
    /// <param name="blocksInput">True if the player has to wait for the reply.</param>
    public static ReqKingAreaInfo? RequestArea(EAreaRequestReason reason, long objectSid = 0, bool blocksInput = true)
    {
        if (Page is not { mLocationMgr.Zone: var (x, y) }) return null;
        var request = Net.RequestKingAreaInfo(x, y, (int)reason, blocksInput);
        // Stays on the device: OnResponseKingAreaInfo reads it back through reply.request to find
        // the object that should rise.
        request.ObjectSid = objectSid;
        return request;
    }

    /// <summary>Requests the area after a reply, even a refusal, as the zone may have changed.</summary>
    static void RequestAreaAfter(ResBase data, EAreaRequestReason reason, long objectSid = 0) =>
        RequestArea(NetKingOfBrakka.AcceptedInField(data) ? reason : EAreaRequestReason.Refresh, objectSid);

    /// <summary>
    /// Only success ends the pending claim and marks the deck as guarding; the area is requested in
    /// either case.
    /// </summary>
    static void OnTakeZoneReply(ResBase data, int deckIndex, EAreaRequestReason reason, long treeSid = 0)
    {
        if (data.result == eResult.Success)
        {
            Field.isDiriBattleWin = false;
            Data.UpdateBrakkaDeckGuard(deckIndex);
            Net.RequestKingDeckList(); // the deck is named after the area now
        }
        RequestAreaAfter(data, reason, treeSid);
    }

    /// <summary>
    /// Drops a reply for a zone that the player has left meanwhile, as it would overwrite the data
    /// of the current one.
    /// </summary>
    static void OnResponseKingAreaInfo(CResKingAreaInfo reply)
    {
        var data = reply.data;
        var zone = data.zoneArea;
        if (!Succeeded(data) || Page is not { } page || page.mLocationMgr.Zone != (zone.area_x, zone.area_y)) return;
        // Must be read before SetZone replaces the zone data, or the comparison below would find
        // no change of owner.
        long previousOwner = ZoneOwner.Here.Sid;
        Field.SetZone(zone.area_condition, data.kingarea, data.king_area_join, data.accountAreaZoneObj, data.userRoraz,
            data.aiRoraz);
        Field.NameZone(zone.area_name);
        if (Field.IsPrivateZone && data.kingarea is { } area) Data.UpdateBrakkaArea(area);
        else if (data.king_area_join is { } square) Data.UpdateBrakkaArea(square);
        // If owner 5 becomes owner 7, only a Refresh reply announces it; with Harvest the same
        // change is just drawn.
        page.BuildKingObject((EAreaRequestReason)data.call_flag, reply.request.ObjectSid);
        // a player who has just taken the zone is congratulated instead
        bool hasNewOwner = ZoneOwner.Here.Sid != previousOwner && !Field.IsOwnZone;
        if (data.call_flag == (int)EAreaRequestReason.Refresh && hasNewOwner) page.AnnounceOwner();
    }

    /// <summary>
    /// If the reply is lost, none of this runs and SentGuide keeps its entry, which lets the arrow
    /// be resumed. A refusal clears the entry, and so does a guide that the inventory does not
    /// hold.
    /// </summary>
    static void OnResponseKingUseRoraz(CResKingUseRoraz reply)
    {
        long sid = reply.request.roraz_inven_sid;
        if (reply.data.result == eResult.Success && Data.GetInvenRoraz(sid) is { } guide)
        {
            // The guide was looked up before this removal, because the effect below still needs
            // its key and cards.
            Data.RemoveRorazEverywhere(sid);
            reply.data.use_item_list.Store();
            if (Page is { } page) page.SpecificRorazItemEffect(guide);
        }
        else SentGuide.Clear();
        RequestAreaAfter(reply.data, EAreaRequestReason.Refresh);
    }

    /// <summary>
    /// Success with a count of 0 is reported as nothing ripe. BuildKingObject has no case for
    /// Harvest, so the area reply only redraws the zone.
    /// </summary>
    static void OnResponseKingTreeHarvest(CResKingTreeHarvest reply)
    {
        int kolva = reply.data.harvestKolvaCount;
        if (reply.data.result == eResult.Success)
            Screens.ShowActionMessage(CommonUtil.Format(kolva > 0 ? KolvaPicked : NothingRipe, kolva),
                isBrakkaKing: true);
        RequestAreaAfter(reply.data, EAreaRequestReason.Harvest);
    }

    /// <summary>
    /// Opens the tree's page, or resumes a challenge that was left for the bag; ReturnToPages sends
    /// the same request for that.
    /// </summary>
    static void OnResponseKingInfo(CResKingInfo reply)
    {
        var data = reply.data;
        if (Succeeded(data)
            && Page != null
            && Field.ZoneArea == (reply.request.king_area_x, reply.request.king_area_y))
        {
            // Both the tree and its owner must match what is shown, otherwise the deck in the
            // reply could belong to another defender than the one the player chose.
            if (data.kingArea.owner_tree_sid == reply.request.TreeSid
                && data.kingArea.owner_account_sid == ZoneOwner.Here.Sid)
            {
                Field.kingDeckVo = data.deck_vo;
                if (Screens.m_cSceneReturn is { eUIpage: EUIPage.UIPopupBrakkaDeckList }) Challenge.Resume();
                else UIPopupBrakkaKingKolvaTree.Page.Init(data.deck_vo);
            }
            else
            {
                Field.Notice(TreeChangedHands);
                RequestArea(EAreaRequestReason.Refresh);
            }
        }
        // Cleared whatever the outcome, so that a later reply opens the tree's page and does not
        // resume an old challenge.
        Screens.m_cSceneReturn = null;
    }

    static void OnResponseKingBattleStart(CResKingBattleStart reply)
    {
        if (!NetKingOfBrakka.AcceptedInField(reply.data))
        {
            RequestArea(EAreaRequestReason.Refresh); // the land may have changed hands
            return;
        }
        // Taken from the request, so it names the tree that was challenged even if the zone data
        // changes before the fight ends.
        Field.battleTreeSid = reply.request.zoneobj_sid;
        Data.GetAccount().nBrakkaKingRank = reply.data.king_my_ranking.ranking;
        Challenge.Fight(Challenge.CreateOpponent(reply.data.king_ranking));
    }
}
