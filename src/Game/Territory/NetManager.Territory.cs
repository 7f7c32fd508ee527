/*
 * Carries the territory mode's requests to the server: planting and harvesting trees, battles,
 * owning areas, guard decks, buildings and squares. Each exchange has three types: a request that
 * hands its path to ReqBase, a reply that holds the returned data, and an event that pairs the
 * two, so that a handler can read what was asked as reply.request next to reply.data. The methods
 * of NetManager fill in a request, pass it to Send or SendFromField and return it; the result
 * arrives later through the event. Request fields that a method does not set keep their defaults.
 */
namespace Game;

// Requests about areas and the objects in them. An area is identified by its map tile, an object by its sid. Only the
// fields of a request are sent: its properties are for the client, when the reply arrives.

public class ReqKingTreePlant() : ReqBase<CResKingTreePlant>("attack/king_tree_plant.do", "g|ranking|t")
{
    public int deck_index;
    /// <summary>
    /// RequestKingTreePlant fills these from floats, and widening to double does not bring back
    /// lost digits. Near longitude 127 a float moves in steps of about 0.0000076 degrees, just
    /// under a metre at the equator.
    /// </summary>
    public double latitude, longitude;

    /// <summary>Sid of the player's own family tree in the area, which the new tree replaces; 0 for none.</summary>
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
    /// The reply stores its item stacks itself as part of deserializing, so a handler should not
    /// store use_item_list again.
    /// </summary>
    public override void finishDeserialize() => use_item_list.Store();
}

/// <summary>
/// Handlers are registered by event type, as in On&lt;CResKingAreaList&gt;, so the exchange needs a
/// class of its own even though the body is empty.
/// </summary>
public class CResKingTreePlant : ResponseEvent<ReqKingTreePlant, ResKingTreePlant>;

/// <summary>Plants a family tree in another player's area.</summary>
public class ReqKingNormalTreePlant()
    : ReqBase<CResKingNormalTreePlant>("attack/king_normal_tree_plant.do", "g|ranking|t")
{
    /// <summary>
    /// RequestKingNormalTreePlant leaves this pair at 0 and gives the place as lat and lon.
    /// </summary>
    public int king_area_x, king_area_y;
    public double lat, lon;
    public long king_tree_sid;
}

public class ResKingNormalTreePlant : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];
    public string area_name = "";
    public long tree_sid;

    public override void finishDeserialize() => use_item_list.Store();
}

public class CResKingNormalTreePlant : ResponseEvent<ReqKingNormalTreePlant, ResKingNormalTreePlant>;

public class ReqKingBattleStart() : ReqBase<CResKingBattleStart>("attack/king_battle_start.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public long zoneobj_sid;
}

public class ResKingBattleStart : ResBase
{
    public int useKingBattleCoin;

    /// <summary>The entries of the player and of the defender in the ranking.</summary>
    public KingMyRankingVO king_my_ranking = new(), king_ranking = new();
}

public class CResKingBattleStart : ResponseEvent<ReqKingBattleStart, ResKingBattleStart>;

/// <summary>
/// Repeats the tile and zoneobj_sid of ReqKingBattleStart and adds the result. No other field links
/// it to a battle, so they must be those of the tree that was challenged.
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

    /// <summary>
    /// The price of the challenge, if it was won too late because another player was faster or the tree was hidden;
    /// otherwise 0.
    /// </summary>
    public int coins_back;
}

public class CResKingBattleFinish : ResponseEvent<ReqKingBattleFinish, ResKingBattleFinish>;

public class ReqKingInfo() : ReqBase<CResKingInfo>("attack/king_info.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;

    /// <summary>Sid of the tree or tower that was tapped.</summary>
    public long TreeSid { get; init; }
}

public class ResKingInfo : ResBase
{
    /// <summary>
    /// The four objects start out empty instead of null, so a null check cannot tell which of them
    /// the reply contained.
    /// </summary>
    public KingAreaVO kingArea = new();
    public KingAreaJoinVO kingAreaJoin = new();
    public ZoneAreaVO zoneArea = new();
    public AccountKingDeckVO deck_vo = new();
}

public class CResKingInfo : ResponseEvent<ReqKingInfo, ResKingInfo>;

public class ReqKingTreeHarvest() : ReqBase<CResKingTreeHarvest>("attack/king_tree_harvest.do", "g|ranking|t")
{
    public double user_latitude, user_longitude;
}

public class ResKingTreeHarvest : ResBase
{
    public int harvestKolvaCount;
}

public class CResKingTreeHarvest : ResponseEvent<ReqKingTreeHarvest, ResKingTreeHarvest>;

public class ReqKingTreeAllHarvest()
    : ReqBase<CResKingTreeAllHarvest>("attack/king_tree_all_harvest.do", "g|ranking|t");

/// <summary>
/// Inherits harvestKolvaCount, so code that takes a ResKingTreeHarvest can read both replies. The
/// events are unrelated types, though: CResKingTreeAllHarvest does not derive from
/// CResKingTreeHarvest.
/// </summary>
public class ResKingTreeAllHarvest : ResKingTreeHarvest;

public class CResKingTreeAllHarvest : ResponseEvent<ReqKingTreeAllHarvest, ResKingTreeAllHarvest>;

public class ReqKingTreeHide() : ReqBase<CResKingTreeHide>("attack/king_tree_hide.do", "g|ranking|t")
{
    public long zoneObjectSid;
}

/// <summary>
/// Adds no data to ResBase, so a handler has to read which tree was hidden from the request's
/// zoneObjectSid.
/// </summary>
public class ResKingTreeHide : ResBase;

public class CResKingTreeHide : ResponseEvent<ReqKingTreeHide, ResKingTreeHide>;

// Owning an area

public class ReqKingChangeName() : ReqBase<CResKingChangeName>("attack/king_change_name.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public string name = "";
}

public class ResKingChangeName : ResBase
{
    /// <summary>
    /// The handler gives after_zone_name to the area and its guard deck, not the name in the
    /// request, so the text that the server returns is the one that counts.
    /// </summary>
    public string before_zone_name = "", after_zone_name = "";
}

public class CResKingChangeName : ResponseEvent<ReqKingChangeName, ResKingChangeName>;

/// <summary>Removes one player from the family, by slot from 0.</summary>
public class ReqKingChangeFamilyRelease()
    : ReqBase<CResKingChangeFamilyRelease>("attack/king_change_family_release.do", "g|ranking|t")
{
    public int king_area_x, king_area_y, family_index;
}

/// <summary>
/// Nothing here tells which slot was emptied; a handler finds the tile and family_index in the
/// request.
/// </summary>
public class ResKingChangeFamilyRelease : ResBase;

public class CResKingChangeFamilyRelease : ResponseEvent<ReqKingChangeFamilyRelease, ResKingChangeFamilyRelease>;

/// <summary>Allows family trees, or forbids them and removes the whole family.</summary>
public class ReqKingChangeFamilyAgree()
    : ReqBase<CResKingChangeFamilyAgree>("attack/king_change_family_agree.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public bool agree;
}

public class ResKingChangeFamilyAgree : ResBase;

public class CResKingChangeFamilyAgree : ResponseEvent<ReqKingChangeFamilyAgree, ResKingChangeFamilyAgree>;

/// <summary>Gives up a private area.</summary>
public class ReqKingDestroy() : ReqBase<CResKingDestroy>("attack/king_destroy.do", "g|ranking|t")
{
    public int king_area_x, king_area_y;
    public string name = "";
}

public class ResKingDestroy : ResBase;

public class CResKingDestroy : ResponseEvent<ReqKingDestroy, ResKingDestroy>;

// Guard decks

public class ReqKingDeckList() : ReqBase<CResKingDeckList>("attack/king_deck_list.do", "g|ranking|t");

public class ResKingDeckList : ResBase
{
    public List<AccountKingDeckVO> deck_list = [];
}

public class CResKingDeckList : ResponseEvent<ReqKingDeckList, ResKingDeckList>;

public class ReqKingDeckRemoveRoraz()
    : ReqBase<CResKingDeckRemoveRoraz>("attack/king_deck_remove_roraz.do", "g|ranking|t")
{
    /// <summary>
    /// The deck index and the position pick the slot, the sid the monster. ReqKingUpdateDeck has
    /// the same three fields, so only the path and the event tell a removal from a placement.
    /// </summary>
    public int deck_index, roraz_position;
    public long roraz_inven_sid;
}

public class ResKingDeckRemoveRoraz : ResBase;

public class CResKingDeckRemoveRoraz : ResponseEvent<ReqKingDeckRemoveRoraz, ResKingDeckRemoveRoraz>;

public class ReqKingUpdateDeck() : ReqBase<CResKingUpdateDeck>("attack/king_update_deck.do", "g|ranking|t")
{
    public int deck_index, roraz_position;
    public long roraz_inven_sid;
}

/// <summary>All decks that the request has changed.</summary>
public class ResKingUpdateDeck : ResBase
{
    public List<AccountKingDeckVO> deckVo = [];
    /// <summary>
    /// Both start at -1, so an index that the reply lacks cannot be mistaken for index 0.
    /// </summary>
    public int update_deck_index = -1, update_switch_deck_index = -1;
}

public class CResKingUpdateDeck : ResponseEvent<ReqKingUpdateDeck, ResKingUpdateDeck>;

public class ReqKingUpdateDeckSkillOrder()
    : ReqBase<CResKingUpdateDeckSkillOrder>("attack/king_update_deck_skill_order.do", "g|ranking|t")
{
    public int deck_index, skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
}

public class ResKingUpdateDeckSkillOrder : ResBase
{
    public AccountKingDeckVO deckVo = new();
}

public class CResKingUpdateDeckSkillOrder : ResponseEvent<ReqKingUpdateDeckSkillOrder, ResKingUpdateDeckSkillOrder>;

public class ReqKingDeckReset() : ReqBase<CResKingDeckReset>("attack/king_deck_reset.do", "g|ranking|t")
{
    public int deck_index;
}

/// <summary>
/// The deck does not come back, unlike in ResKingUpdateDeckSkillOrder, so a handler has only the
/// deck_index of the request to go by.
/// </summary>
public class ResKingDeckReset : ResBase;

public class CResKingDeckReset : ResponseEvent<ReqKingDeckReset, ResKingDeckReset>;

// Buildings and landmarks

public class ReqKingObjectPlant() : ReqBase<CResKingObjectPlant>("attack/king_object_plant.do", "g|ranking|t")
{
    /// <summary>
    /// RequestPlantObject sets the tile, decoopt_key, the position and the y angle. The rest keeps
    /// its defaults: deco_gubun and the x and z angles 0, object_name empty.
    /// </summary>
    public int deco_gubun, king_area_x, king_area_y, decoopt_key;
    public double lat, lon;
    public int deploy_angle_x, deploy_angle_y, deploy_angle_z;
    public string object_name = "";
}

public class ResKingObjectPlant : ResBase
{
    /// <summary>
    /// The request has no sid to offer, so this one is needed for later calls about the object,
    /// such as RequestKingObjectUpdate or RequestBrakkaDestroyObject.
    /// </summary>
    public long object_sid;
}

public class CResKingObjectPlant : ResponseEvent<ReqKingObjectPlant, ResKingObjectPlant>;

public class ReqKingObjectDestroy() : ReqBase<CResKingObjectDestroy>("attack/king_object_destroy.do", "g|ranking|t")
{
    public long zoneObjectSid, item_key;
}

public class ResKingObjectDestroy : ResBase
{
    public AccountZoneObjVO zoneObj = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResKingObjectDestroy : ResponseEvent<ReqKingObjectDestroy, ResKingObjectDestroy>;

public class ReqKingObjectChangeName()
    : ReqBase<CResKingObjectChangeName>("attack/king_object_change_name.do", "g|ranking|t")
{
    public long zoneObjectSid;
    public string objectName = "";
}

public class ResKingObjectChangeName : ResBase
{
    public string after_deploy_name = "";
}

public class CResKingObjectChangeName : ResponseEvent<ReqKingObjectChangeName, ResKingObjectChangeName>;

/// <summary>Rotates a building.</summary>
public class ReqKingObjectUpdate() : ReqBase<CResKingObjectUpdate>("attack/king_object_update.do", "g|ranking|t")
{
    public long sid;
    /// <summary>
    /// RequestKingObjectUpdate sets only the y angle. The x and z angles stay 0 in the request,
    /// whatever the building had before.
    /// </summary>
    public int deploy_angle_x, deploy_angle_y, deploy_angle_z;
}

public class ResKingObjectUpdate : ResBase
{
    public List<AccountZoneObjVO> updateZoneObj = [];
}

public class CResKingObjectUpdate : ResponseEvent<ReqKingObjectUpdate, ResKingObjectUpdate>;

/// <summary>Takes over a square after a victory.</summary>
public class ReqKingRandmarkPlant() : ReqBase<CResKingRandmarkPlant>("attack/king_randmark_plant.do", "g|ranking|t")
{
    public int deck_index, area_x, area_y;
    public long randmark_sid;
}

public class ResKingRandmarkPlant : ResBase
{
    public KingAreaJoinVO kingAreaJoin = new();
}

public class CResKingRandmarkPlant : ResponseEvent<ReqKingRandmarkPlant, ResKingRandmarkPlant>;

/// <summary>Gives up a square.</summary>
public class ReqKingRandmarkDestroy()
    : ReqBase<CResKingRandmarkDestroy>("attack/king_randmark_destroy.do", "g|ranking|t")
{
    /// <summary>
    /// Only the sid is sent, and the reply is empty. The tile waits on the request, so that a
    /// handler can still tell which square was given up: for sid 7 at tile (3, 4), 7 goes out and
    /// (3, 4) is read back from reply.request.Tile.
    /// </summary>
    public long sid;

    /// <summary>The tile of the square.</summary>
    public SPos Tile { get; init; }
}

public class ResKingRandmarkDestroy : ResBase;

public class CResKingRandmarkDestroy : ResponseEvent<ReqKingRandmarkDestroy, ResKingRandmarkDestroy>;

public partial class NetManager
{
    public ReqKingTreePlant RequestKingTreePlant(float latitude, float longitude, int deckIdx, long familyTreeSid) =>
        SendFromField(new ReqKingTreePlant
        {
            deck_index = deckIdx, latitude = latitude, longitude = longitude, family_tree_sid = familyTreeSid,
        });

    public ReqKingNormalTreePlant RequestKingNormalTreePlant(float latitude, float longitude, long kingTreeSid) =>
        SendFromField(new ReqKingNormalTreePlant { lat = latitude, lon = longitude, king_tree_sid = kingTreeSid });

    public ReqKingBattleStart RequestKingBattleStart(int areaX, int areaY, long treeSid) =>
        SendFromField(new ReqKingBattleStart { king_area_x = areaX, king_area_y = areaY, zoneobj_sid = treeSid });

    /// <summary>
    /// The server gets only the tile. The sid goes into a property and comes back with the event,
    /// so that a handler knows which object was tapped.
    /// </summary>
    public ReqKingInfo RequestKingInfo(int x, int y, long sid) =>
        SendFromField(new ReqKingInfo { king_area_x = x, king_area_y = y, TreeSid = sid });

    public ReqKingTreeHarvest RequestKingTreeHarvest(double lat, double lon) =>
        SendFromField(new ReqKingTreeHarvest { user_latitude = lat, user_longitude = lon });

    public ReqKingTreeAllHarvest RequestKingTreeAllHarvest() => Send(new ReqKingTreeAllHarvest());

    public ReqKingTreeHide RequestKingTreeHide(long treeSid) =>
        SendFromField(new ReqKingTreeHide { zoneObjectSid = treeSid });

    /// <summary>
    /// The tile is not only for the server: OnRecvBrakkaChangeName reads it back from the request
    /// to find the area to rename.
    /// </summary>
    public ReqKingChangeName RequestKingChangeAreaName(string name, int areaX, int areaY) =>
        Send(new ReqKingChangeName { king_area_x = areaX, king_area_y = areaY, name = name });

    /// <summary>
    /// The slot comes before the tile, and all three are ints, so a wrong order compiles unnoticed.
    /// </summary>
    public ReqKingChangeFamilyRelease RequestKingFamilyRelease(int familyIndex, int areaX, int areaY) =>
        Send(new ReqKingChangeFamilyRelease { king_area_x = areaX, king_area_y = areaY, family_index = familyIndex });

    public ReqKingChangeFamilyAgree RequestKingFailmyAgree(bool agree, int areaX, int areaY) =>
        Send(new ReqKingChangeFamilyAgree { king_area_x = areaX, king_area_y = areaY, agree = agree });

    public ReqKingDestroy RequestKingReleaseArea(string name, int areaX, int areaY) =>
        Send(new ReqKingDestroy { king_area_x = areaX, king_area_y = areaY, name = name });

    /// <summary>
    /// Input stays enabled while this loads, so a deck may change before the reply arrives. Where
    /// that must not happen, RefreshKingDeckList sends the same request with input blocked.
    /// </summary>
    public ReqKingDeckList RequestKingDeckList() => Send(new ReqKingDeckList(), blocksInput: false);

    /// <summary>Reloads the decks while they are shown. Input is blocked, so that none can change meanwhile.</summary>
    public ReqKingDeckList RefreshKingDeckList() => Send(new ReqKingDeckList());

    /// <summary>
    /// The deck index and the slot are both ints, on either side of the sid, so swapping them
    /// compiles but addresses another slot.
    /// </summary>
    public ReqKingDeckRemoveRoraz RequestKingDeckReleaseRoraz(int deckIndex, long rorazSID, int slotNum) =>
        Send(new ReqKingDeckRemoveRoraz
        {
            deck_index = deckIndex, roraz_position = slotNum, roraz_inven_sid = rorazSID,
        });

    public ReqKingUpdateDeck RequestKingDeckUpdate(int deckIndex, long rorazSID, int slotNum) =>
        Send(new ReqKingUpdateDeck { deck_index = deckIndex, roraz_position = slotNum, roraz_inven_sid = rorazSID });

    /// <summary>
    /// The array needs at least four entries: null or a shorter one throws while the request is
    /// built, before anything is sent, and a fifth entry is ignored. With 2, 0, 1, 3 in the array,
    /// skill_order1 becomes 2, skill_order2 0, skill_order3 1 and skill_order4 3.
    /// </summary>
    public ReqKingUpdateDeckSkillOrder RequestKingDeckSkillOrder(int deckIndex, int[] arrSkillOrder, bool repeat) =>
        Send(new ReqKingUpdateDeckSkillOrder
        {
            deck_index = deckIndex,
            skill_order1 = arrSkillOrder[0],
            skill_order2 = arrSkillOrder[1],
            skill_order3 = arrSkillOrder[2],
            skill_order4 = arrSkillOrder[3],
            repeat = repeat,
        });

    /// <summary>
    /// Tile and position are passed on separately and not compared here, so the caller must see to
    /// it that the position lies in that tile.
    /// </summary>
    public ReqKingObjectPlant RequestPlantObject(int decoKey, int areaX, int areaY, float latitude, float longitude,
        int angleY) =>
        Send(new ReqKingObjectPlant
        {
            king_area_x = areaX, king_area_y = areaY, decoopt_key = decoKey,
            lat = latitude, lon = longitude, deploy_angle_y = angleY,
        });

    public ReqKingObjectDestroy RequestBrakkaDestroyObject(long zoneObjSID, int itemKey) =>
        Send(new ReqKingObjectDestroy { zoneObjectSid = zoneObjSID, item_key = itemKey });

    public ReqKingObjectChangeName RequestBrakkaObjectChangeName(long zoneObjSID, string changeName) =>
        Send(new ReqKingObjectChangeName { zoneObjectSid = zoneObjSID, objectName = changeName });

    public ReqKingObjectUpdate RequestKingObjectUpdate(long sid, int angleY) =>
        SendFromField(new ReqKingObjectUpdate { sid = sid, deploy_angle_y = angleY });

    public ReqKingRandmarkPlant RequestKingRandmarkPlant(long sid, int areaX, int areaY, int deckIdx) =>
        SendFromField(new ReqKingRandmarkPlant
        {
            deck_index = deckIdx, area_x = areaX, area_y = areaY, randmark_sid = sid,
        });

    public ReqKingRandmarkDestroy RequestKingRandmarkDestroy(long sid, int areaX, int areaY) =>
        Send(new ReqKingRandmarkDestroy { sid = sid, Tile = new() { nX = areaX, nY = areaY } });
}
