namespace Game;

// The zone that the player is in.
public partial class BrakkaAttackContainer
{
    [Text] const int LandOf = 81341;

    /// <summary>
    /// Type of the zone: 1 public, with <see cref="kingAreaJoin"/>; 2 private, with <see cref="kingFieldZoneInfo"/>.
    /// </summary>
    public int fieldZoneCondition;
    public string fieldZoneName = "";
    public KingAreaVO? kingFieldZoneInfo;
    public KingAreaJoinVO? kingAreaJoin;
    /// <summary>The zone's trees and buildings that are visible in the field.</summary>
    public List<AccountZoneObjVO> zoneObjList = [];
    /// <summary>The guards of land without an owner, unless there are any in <see cref="diriAIDeckVO"/>.</summary>
    public List<AccountInventoryRorazVO> diriUserDeckVO = [];
    public List<AiRorazVO> diriAIDeckVO = [];

    public bool IsPrivateZone => fieldZoneCondition == (int)EAreaType.Private;

    public (int X, int Y) ZoneArea =>
        IsPrivateZone
            ? (kingFieldZoneInfo?.area_x ?? 0, kingFieldZoneInfo?.area_y ?? 0)
            : (kingAreaJoin?.area_x ?? 0, kingAreaJoin?.area_y ?? 0);

    /// <summary>Sids of the owner's tree and the four family trees; 0 for a free slot.</summary>
    public long[] ZoneTrees =>
        kingFieldZoneInfo is { } area
            ? [area.owner_tree_sid, area.tree_sid_1, area.tree_sid_2, area.tree_sid_3, area.tree_sid_4]
            : [];

    /// <summary>Finds a tree or building of the zone by its sid; null if there is none.</summary>
    public AccountZoneObjVO? FindObject(long sid) => zoneObjList.Find(record => record.sid == sid);

    /// <summary>The player's own tree; they have at most one in a zone.</summary>
    public AccountZoneObjVO? OwnTree =>
        zoneObjList.Find(static one => one.deploy_type == ZoneObjects.Tree
            && one.account_sid == DataManager.Instance.GetAccount().nSid);

    /// <summary>The tower of a square; null in other zones.</summary>
    public AccountZoneObjVO? Tower => zoneObjList.Find(static one => one.deploy_key >= Building.FirstTower);

    /// <summary>True if the owner hides their tree, so that nobody can challenge for it.</summary>
    public bool IsSeatHidden =>
        zoneObjList.Exists(static one => one.sid == ZoneOwner.Here.Seat && one.hidden_flag == 1);

    public bool IsOwnZone => ZoneOwner.Here.IsMe;

    /// <summary>The icon next to the name of the zone's owner.</summary>
    public string OwnerIcon => !IsPrivateZone ? "icon-castle" : IsOwnZone ? "Icon_King_Me" : "Icon_King";

    /// <summary>Name of the zone's owner; Diri if there is none.</summary>
    public string fieldZoneNickName => ZoneOwner.Here.Name;

    /// <summary>Stores what a reply says about the zone. Without the record for its type, it has no owner.</summary>
    public void SetZone(int condition, KingAreaVO? area, KingAreaJoinVO? join, List<AccountZoneObjVO> objects,
        List<AccountInventoryRorazVO> userRoraz, List<AiRorazVO> aiRoraz)
    {
        fieldZoneCondition = condition;
        kingFieldZoneInfo = area;
        kingAreaJoin = join;
        diriUserDeckVO = userRoraz;
        diriAIDeckVO = aiRoraz;
        zoneObjList = objects.FindAll(one => IsPrivateZone
            ? one.deploy_type == ZoneObjects.Decoration
                || one.deploy_type == ZoneObjects.Tree && ZoneTrees.Contains(one.sid)
            : one.deploy_type == ZoneObjects.Landmark);
    }

    /// <summary>
    /// Sets the zone's name. It becomes "X's land" if the zone has no owner, or if the name is empty or has a dash,
    /// like a mere pair of numbers.
    /// </summary>
    public void NameZone(string name)
    {
        bool isNamed = !ZoneOwner.Here.IsNobody && name != "" && !name.Contains('-');
        fieldZoneName = isNamed ? name : CommonUtil.Format(LandOf, fieldZoneNickName);
    }
}
