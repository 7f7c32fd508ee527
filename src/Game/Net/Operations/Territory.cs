/*
 * Sends what the player does with territory: planting and harvesting trees, fighting for areas,
 * managing their holders, guard decks and buildings. Each NetManager method builds one request;
 * many first note a cell, position, id or index in m_sPos, m_nSendSid or m_nIndex, because the
 * message or its reply lacks it. Those fields are shared, and the next method that sets them
 * overwrites them, so they describe the latest such request. The battle relies on this: its finish
 * takes the area that its start has kept. Replies that bring used items as stacks store them on
 * reading only where finishDeserialize says so.
 */
namespace Game;

// Territory as the player meets it in the field. An area is named by its map tile, what stands in it by its id.

public class ReqKingTreePlant() : ReqBase<CResKingTreePlant>("attack/king_tree_plant.do", "g|ranking|t")
{
    public int deck_index;
    public double latitude, longitude;

    /// <summary>The player's own tree in the zone, when it gives way to the new one.</summary>
    public long family_tree_sid;
}

public class ResKingTreePlant : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];
    public string area_name = "";
    public KingAreaVO kingArea = new();
    public long tree_sid;
    public int deck_index;

    /// <summary>
    /// Runs before the event is raised, so a handler already finds the new stack counts in the
    /// player's data and must not store them a second time.
    /// </summary>
    public override void finishDeserialize() => use_item_list.Store();
}

public class CResKingTreePlant : ResponseEvent<ResKingTreePlant>;

/// <summary>Plants a family tree in another player's area.</summary>
public class ReqKingNormalTreePlant() : ReqBase<CResKingNormalTreePlant>("attack/king_normal_tree_plant.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public double lat, lon;
    /// <summary>
    /// Id of the area owner's tree, under which the family tree is planted.
    /// </summary>
    public long king_tree_sid;
}

public class ResKingNormalTreePlant : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];
    public string area_name = "";
    public long tree_sid;

    /// <summary>
    /// Stores the stacks before the event is raised, as for the player's own tree.
    /// </summary>
    public override void finishDeserialize() => use_item_list.Store();
}

public class CResKingNormalTreePlant : ResponseEvent<ResKingNormalTreePlant>;

public class ReqKingBattleStart() : ReqBase<CResKingBattleStart>("attack/king_battle_start.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    /// <summary>
    /// The tree under attack; the finish has to name the same one.
    /// </summary>
    public long zoneobj_sid;
}

public class ResKingBattleStart : ResBase
{
    public int useKingBattleCoin;

    /// <summary>The player's place in the ranking, and the defender's.</summary>
    public KingMyRankingVO king_my_ranking = new(), king_ranking = new();
}

public class CResKingBattleStart : ResponseEvent<ResKingBattleStart>;

/// <summary>
/// NetManager.Report recognises this type and marks it with IsFromField, so that the field handles
/// the reply even when the result is reported from outside it.
/// </summary>
public class ReqKingBattleFinish() : ReqBase<CResKingBattleFinish>("attack/king_battle_finish.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public long zoneobj_sid;
    public bool win;
}

public class ResKingBattleFinish : ResBase
{
    public KingAreaVO kingarea = new();
}

public class CResKingBattleFinish : ResponseEvent<ResKingBattleFinish>;

public class ReqKingInfo() : ReqBase<CResKingInfo>("attack/king_info.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
}

public class ResKingInfo : ResBase
{
    /// <summary>
    /// These records start out empty rather than null, so test the result, not null, to learn
    /// whether the area was found.
    /// </summary>
    public KingAreaVO kingArea = new();
    public KingAreaJoinVO kingAreaJoin = new();
    public ZoneAreaVO zoneArea = new();
    public AccountKingDeckVO deck_vo = new();
}

public class CResKingInfo : ResponseEvent<ResKingInfo>;

public class ReqKingTreeHarvest() : ReqBase<CResKingTreeHarvest>("attack/king_tree_harvest.do", "g|ranking|t")
{
    public double user_latitude, user_longitude;
}

public class ResKingTreeHarvest : ResBase
{
    public int harvestKolvaCount;
}

public class CResKingTreeHarvest : ResponseEvent<ResKingTreeHarvest>;

public class ReqKingTreeAllHarvest() : ReqBase<CResKingTreeAllHarvest>("attack/king_tree_all_harvest.do", "g|ranking|t");

/// <summary>
/// Has the same data as a single harvest but a type of its own, because handlers are registered by
/// event type and could not tell the two replies apart otherwise.
/// </summary>
public class ResKingTreeAllHarvest : ResKingTreeHarvest;

public class CResKingTreeAllHarvest : ResponseEvent<ResKingTreeAllHarvest>;

public class ReqKingTreeHide() : ReqBase<CResKingTreeHide>("attack/king_tree_hide.do", "g|ranking|t")
{
    public long zoneObjectSid;
}

public class ResKingTreeHide : ResBase;

public class CResKingTreeHide : ResponseEvent<ResKingTreeHide>;

// Holding an area

public class ReqKingChangeName() : ReqBase<CResKingChangeName>("attack/king_change_name.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public string name = "";
}

public class ResKingChangeName : ResBase
{
    /// <summary>
    /// The reply brings both names but not the cell, which the sender keeps in m_sPos.
    /// </summary>
    public string before_zone_name = "", after_zone_name = "";
}

public class CResKingChangeName : ResponseEvent<ResKingChangeName>;

/// <summary>Removes one family holder, by slot from 0.</summary>
public class ReqKingChangeFamilyRelease() : ReqBase<CResKingChangeFamilyRelease>("attack/king_change_family_release.do", "g|ranking|t")
{
    public int king_area_x, king_area_y, family_index;
}

/// <summary>
/// Brings no slot or cell, just the result; both are kept by RequestKingFamilyRelease.
/// </summary>
public class ResKingChangeFamilyRelease : ResBase;

public class CResKingChangeFamilyRelease : ResponseEvent<ResKingChangeFamilyRelease>;

/// <summary>Allows family trees, or forbids them and removes all family holders.</summary>
public class ReqKingChangeFamilyAgree() : ReqBase<CResKingChangeFamilyAgree>("attack/king_change_family_agree.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public bool agree;
}

public class ResKingChangeFamilyAgree : ResBase;

public class CResKingChangeFamilyAgree : ResponseEvent<ResKingChangeFamilyAgree>;

/// <summary>Gives up a private area.</summary>
public class ReqKingDestroy() : ReqBase<CResKingDestroy>("attack/king_destroy.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public string name = "";
}

public class ResKingDestroy : ResBase;

public class CResKingDestroy : ResponseEvent<ResKingDestroy>;

// Guard decks

public class ReqKingDeckList() : ReqBase<CResKingDeckList>("attack/king_deck_list.do", "g|ranking|t");

public class ResKingDeckList : ResBase
{
    public List<AccountKingDeckVO> deck_list = [];
}

public class CResKingDeckList : ResponseEvent<ResKingDeckList>;

public class ReqKingDeckRemoveRoraz() : ReqBase<CResKingDeckRemoveRoraz>("attack/king_deck_remove_roraz.do", "g|ranking|t")
{
    public int deck_index, roraz_position;
    public long roraz_inven_sid;
}

public class ResKingDeckRemoveRoraz : ResBase;

public class CResKingDeckRemoveRoraz : ResponseEvent<ResKingDeckRemoveRoraz>;

public class ReqKingUpdateDeck() : ReqBase<CResKingUpdateDeck>("attack/king_update_deck.do", "g|ranking|t")
{
    public int deck_index, roraz_position;
    public long roraz_inven_sid;
}

/// <summary>Every deck that the change touched.</summary>
public class ResKingUpdateDeck : ResBase
{
    public List<AccountKingDeckVO> deckVo = [];
    /// <summary>
    /// Both start at -1 instead of 0, so that an index that has not been set is not taken for the
    /// deck with index 0.
    /// </summary>
    public int update_deck_index = -1, update_switch_deck_index = -1;
}

public class CResKingUpdateDeck : ResponseEvent<ResKingUpdateDeck>;

public class ReqKingUpdateDeckSkillOrder() : ReqBase<CResKingUpdateDeckSkillOrder>("attack/king_update_deck_skill_order.do", "g|ranking|t")
{
    /// <summary>
    /// The order is sent as four separate fields, one for each skill, filled from an array in
    /// RequestKingDeckSkillOrder.
    /// </summary>
    public int deck_index, skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
}

public class ResKingUpdateDeckSkillOrder : ResBase
{
    /// <summary>
    /// Brings the whole deck, so the sender has no need to keep the index or the order.
    /// </summary>
    public AccountKingDeckVO deckVo = new();
}

public class CResKingUpdateDeckSkillOrder : ResponseEvent<ResKingUpdateDeckSkillOrder>;

public class ReqKingDeckReset() : ReqBase<CResKingDeckReset>("attack/king_deck_reset.do", "g|ranking|t")
{
    public int deck_index;
}

public class ResKingDeckReset : ResBase;

public class CResKingDeckReset : ResponseEvent<ResKingDeckReset>;

// Buildings and landmarks

public class ReqKingObjectPlant() : ReqBase<CResKingObjectPlant>("attack/king_object_plant.do", "g|ranking|t")
{
    public int deco_gubun, king_area_x, king_area_y, decoopt_key;
    public double lat, lon;
    public int deploy_angle_x, deploy_angle_y, deploy_angle_z;
    public string object_name = "";
}

public class ResKingObjectPlant : ResBase
{
    /// <summary>
    /// Id that the server gave the new object. Its key and position are not in the reply;
    /// RequestPlantObject keeps them.
    /// </summary>
    public long object_sid;
}

public class CResKingObjectPlant : ResponseEvent<ResKingObjectPlant>;

public class ReqKingObjectDestroy() : ReqBase<CResKingObjectDestroy>("attack/king_object_destroy.do", "g|ranking|t")
{
    public long zoneObjectSid, item_key;
}

public class ResKingObjectDestroy : ResBase
{
    public AccountZoneObjVO zoneObj = new();
    /// <summary>
    /// Not stored on reading, in contrast to the stacks of the tree replies, so a handler finds
    /// them unfinished and the player's data without them.
    /// </summary>
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResKingObjectDestroy : ResponseEvent<ResKingObjectDestroy>;

public class ReqKingObjectChangeName() : ReqBase<CResKingObjectChangeName>("attack/king_object_change_name.do", "g|ranking|t")
{
    public long zoneObjectSid;
    public string objectName = "";
}

public class ResKingObjectChangeName : ResBase
{
    /// <summary>
    /// Brings the new name without the object's id, which the sender keeps in m_nSendSid.
    /// </summary>
    public string after_deploy_name = "";
}

public class CResKingObjectChangeName : ResponseEvent<ResKingObjectChangeName>;

/// <summary>Turns a building.</summary>
public class ReqKingObjectUpdate() : ReqBase<CResKingObjectUpdate>("attack/king_object_update.do", "g|ranking|t")
{
    public long sid;
    public int deploy_angle_x, deploy_angle_y, deploy_angle_z;
}

public class ResKingObjectUpdate : ResBase
{
    /// <summary>
    /// A list, although the request turns a single object, so a handler has to go through its
    /// entries and allow for an empty one.
    /// </summary>
    public List<AccountZoneObjVO> updateZoneObj = [];
}

public class CResKingObjectUpdate : ResponseEvent<ResKingObjectUpdate>;

/// <summary>Takes a public zone by its landmark.</summary>
public class ReqKingRandmarkPlant() : ReqBase<CResKingRandmarkPlant>("attack/king_randmark_plant.do", "g|ranking|t")
{
    public int deck_index, area_x, area_y;
    public long randmark_sid;
}

public class ResKingRandmarkPlant : ResBase
{
    public KingAreaJoinVO kingAreaJoin = new();
}

public class CResKingRandmarkPlant : ResponseEvent<ResKingRandmarkPlant>;

/// <summary>Gives up a public zone.</summary>
public class ReqKingRandmarkDestroy() : ReqBase<CResKingRandmarkDestroy>("attack/king_randmark_destroy.do", "g|ranking|t")
{
    public long sid;
}

public class ResKingRandmarkDestroy : ResBase;

public class CResKingRandmarkDestroy : ResponseEvent<ResKingRandmarkDestroy>;

public partial class NetManager
{
    public void RequestKingTreePlant(float latitude, float longitude, int deckIdx, long familyTreeSid)
    {
        // Kept before sending, so that the position is in place whenever the reply arrives. The
        // cell in m_sPos stays as it was, since the player plants by position here.
        KeepPosition(latitude, longitude);
        SendToField(new ReqKingTreePlant { deck_index = deckIdx, latitude = latitude, longitude = longitude, family_tree_sid = familyTreeSid });
    }

    public void RequestKingNormalTreePlant(float latitude, float longitude, long kingTreeSid)
    {
        KeepPosition(latitude, longitude);
        SendToField(new ReqKingNormalTreePlant { lat = latitude, lon = longitude, king_tree_sid = kingTreeSid });
    }

    /// <summary>Starts the battle for an area and keeps its place and tree for the finish.</summary>
    public void RequestKingBattleStart(int areaX, int areaY, long treeSid)
    {
        // The id and the cell must be set before the battle and survive it, because
        // RequestKingBattleFinish takes no area or tree of its own.
        m_nSendSid = treeSid;
        KeepArea(areaX, areaY);
        SendToField(new ReqKingBattleStart { king_area_x = areaX, king_area_y = areaY, zoneobj_sid = treeSid });
    }

    /// <summary>
    /// Call it after RequestKingBattleStart, with no method in between that changes the kept cell
    /// or id. After a start for cell (5, 9) it reports cell (5, 9); if an area at (2, 3) were
    /// renamed meanwhile, it would report (2, 3).
    /// </summary>
    public void RequestKingBattleFinish(bool bWin) =>
        SendToField(new ReqKingBattleFinish { king_area_x = m_sPos.nX, king_area_y = m_sPos.nY, zoneobj_sid = GetSendID(), win = bWin });

    public void RequestKingInfo(int x, int y, long nSid)
    {
        // The id is not part of the message, which names the cell alone, so it is kept here for
        // the reply.
        m_nSendSid = nSid;
        SendToField(new ReqKingInfo { king_area_x = x, king_area_y = y });
    }

    /// <summary>
    /// The position is sent but not kept: m_sPos still holds that of an earlier request.
    /// </summary>
    public void RequestKingTreeHarvest(double lat, double lon) => SendToField(new ReqKingTreeHarvest { user_latitude = lat, user_longitude = lon });

    /// <summary>
    /// Needs no position, as it covers all trees, and blocks input until the reply arrives.
    /// </summary>
    public void RequestKingTreeAllHarvest() => Send(new ReqKingTreeAllHarvest());

    public void RequestKingTreeHide(long treeSid) => SendToField(new ReqKingTreeHide { zoneObjectSid = treeSid });

    public void RequestKingChangeAreaName(string strName, int nAreaX, int nAreaY)
    {
        // Keeps the cell because the reply has the old and the new name but does not say which
        // area they belong to.
        KeepArea(nAreaX, nAreaY);
        Send(new ReqKingChangeName { king_area_x = nAreaX, king_area_y = nAreaY, name = strName });
    }

    public void RequestKingFamilyRelease(int nFamilyIndex, int nAreaX, int nAreaY)
    {
        // The slot and the cell are kept since the reply carries nothing but a result; without
        // them it would not show which holder is gone.
        m_nIndex = nFamilyIndex;
        KeepArea(nAreaX, nAreaY);
        Send(new ReqKingChangeFamilyRelease { king_area_x = nAreaX, king_area_y = nAreaY, family_index = nFamilyIndex });
    }

    public void RequestKingFailmyAgree(bool bAgree, int nAreaX, int nAreaY)
    {
        // Stores the choice as a number, 1 for allowed and 0 for forbidden, because the reply does
        // not repeat it. The same field holds slots, deck indexes and object keys for other
        // requests, so its meaning depends on the request sent last.
        m_nIndex = bAgree ? 1 : 0;
        KeepArea(nAreaX, nAreaY);
        Send(new ReqKingChangeFamilyAgree { king_area_x = nAreaX, king_area_y = nAreaY, agree = bAgree });
    }

    public void RequestKingReleaseArea(string strName, int nAreaX, int nAreaY)
    {
        // The reply does not name the area that was given up, so its cell is kept.
        KeepArea(nAreaX, nAreaY);
        Send(new ReqKingDestroy { king_area_x = nAreaX, king_area_y = nAreaY, name = strName });
    }

    /// <summary>Fetches the guard decks in the background; <paramref name="bRefresh"/> redraws their open list.</summary>
    public void RequestKingDeckList(bool bRefresh)
    {
        // The flag is not sent. It has to be set before the request goes out, as 1 to redraw or 0
        // to leave the list alone.
        m_nIndex = bRefresh ? 1 : 0;
        // Sent directly rather than through Send, so BlocksInput keeps its default, false, and the
        // player can go on while the decks load. The request is not returned, so a caller cannot
        // wait for it.
        new ReqKingDeckList().SendRequest();
    }

    public void RequestKingDeckReleaseRoraz(int nDeckIndex, long nRorazSID, int nSlotNum)
    {
        // Deck and monster are kept because a success brings back no deck, just the result. The
        // slot is sent but not kept.
        m_nIndex = nDeckIndex;
        m_nSendSid = nRorazSID;
        Send(new ReqKingDeckRemoveRoraz { deck_index = nDeckIndex, roraz_position = nSlotNum, roraz_inven_sid = nRorazSID });
    }

    /// <summary>
    /// Keeps nothing, as the reply returns the decks that have changed together with their indexes.
    /// </summary>
    public void RequestKingDeckUpdate(int nDeckIndex, long nRorazSID, int nSlotNum) =>
        Send(new ReqKingUpdateDeck { deck_index = nDeckIndex, roraz_position = nSlotNum, roraz_inven_sid = nRorazSID });

    /// <summary>
    /// The array needs at least four entries; a shorter one throws before anything is sent, and
    /// entries after the fourth are ignored. For example, { 2, 0, 1, 3 } sends skill_order1 = 2,
    /// skill_order2 = 0, skill_order3 = 1 and skill_order4 = 3.
    /// </summary>
    public void RequestKingDeckSkillOrder(int nDeckIndex, int[] arrSkillOrder, bool bRepeat) => Send(new ReqKingUpdateDeckSkillOrder
    {
        deck_index = nDeckIndex,
        skill_order1 = arrSkillOrder[0],
        skill_order2 = arrSkillOrder[1],
        skill_order3 = arrSkillOrder[2],
        skill_order4 = arrSkillOrder[3],
        repeat = bRepeat,
    });

    public void RequestPlantObject(int nDecoKey, int nAreaX, int nAreaY, float nLatitude, float nLongitude, int angleY)
    {
        // The reply has just the new object's id, so the key and the position are kept to tell
        // what was built and where. The angles about x and z are not filled in and go out as 0: an
        // angleY of 90 sends (0, 90, 0).
        m_nIndex = nDecoKey;
        KeepPosition(nLatitude, nLongitude);
        Send(new ReqKingObjectPlant
        {
            king_area_x = nAreaX,
            king_area_y = nAreaY,
            decoopt_key = nDecoKey,
            lat = nLatitude,
            lon = nLongitude,
            deploy_angle_y = angleY,
        });
    }

    public void RequestBrakkaDestroyObject(long nZoneObjSID, int nItemKey, SPos sPos)
    {
        // Replaces the cell and the position together, whereas KeepArea and KeepPosition each
        // change one half. The caller must therefore fill in all parts of sPos that are read
        // later.
        m_sPos = sPos;
        m_nSendSid = nZoneObjSID;
        Send(new ReqKingObjectDestroy { zoneObjectSid = nZoneObjSID, item_key = nItemKey });
    }

    public void RequestBrakkaObjectChangeName(long nZoneObjSID, string strChangeName, float lat, float lon)
    {
        // Neither the id nor the position comes back with the new name, so both are kept; the
        // position is not sent at all.
        m_nSendSid = nZoneObjSID;
        KeepPosition(lat, lon);
        Send(new ReqKingObjectChangeName { zoneObjectSid = nZoneObjSID, objectName = strChangeName });
    }

    public void RequestKingObjectUpdate(long sid, int angleY, float lat, float lon)
    {
        // The position stays on the client; the message identifies the building by its id and
        // turns it about y, with 0 for the other two angles.
        KeepPosition(lat, lon);
        SendToField(new ReqKingObjectUpdate { sid = sid, deploy_angle_y = angleY });
    }

    public void RequestKingRandmarkPlant(long nSid, int areaX, int areaY, int nDeckIdx, float nLat, float nLon)
    {
        // Keeps the position, which is not sent. The cell is sent but not kept, so read it from
        // the reply's data or the request instead of m_sPos.
        KeepPosition(nLat, nLon);
        SendToField(new ReqKingRandmarkPlant { deck_index = nDeckIdx, area_x = areaX, area_y = areaY, randmark_sid = nSid });
    }

    public void RequestKingRandmarkDestroy(long nSid, int nAreaX, int nAreaY)
    {
        // The message has the id alone and the reply just a result, so the cell is kept here to
        // find the zone again.
        KeepArea(nAreaX, nAreaY);
        Send(new ReqKingRandmarkDestroy { sid = nSid });
    }

    /// <summary>
    /// Changes the cell and leaves the position from an earlier request in place.
    /// </summary>
    void KeepArea(int x, int y) => (m_sPos.nX, m_sPos.nY) = (x, y);

    /// <summary>
    /// Changes the position and leaves the cell. After KeepArea(3, 4) and then KeepPosition(10.5f,
    /// 20f), m_sPos holds cell (3, 4) with position 10.5, 20, even if they come from different
    /// requests, so read just the half that the request in question has set.
    /// </summary>
    void KeepPosition(float latitude, float longitude) => (m_sPos.nLat, m_sPos.nLon) = (latitude, longitude);
}
