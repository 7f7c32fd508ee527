namespace Game;

// The territory on which the player stands.
public partial class BrakkaAttackContainer
{
    [Text] const int LandOf = 81341;

    /// <summary>Kind of the zone: 1 public, with <see cref="kingAreaJoin"/>; 2 private, with <see cref="kingFieldZoneInfo"/>.</summary>
    public int fieldZoneCondition;
    public string fieldZoneName = "";
    public KingAreaVO? kingFieldZoneInfo;
    public KingAreaJoinVO? kingAreaJoin;
    /// <summary>What stands in the field of all that was built in the zone.</summary>
    public List<AccountZoneObjVO> zoneObjList = [];
    /// <summary>Who guards land that nobody holds.</summary>
    public List<AccountInventoryRorazVO> diriUserDeckVO = [];
    public List<AiRorazVO> diriAIDeckVO = [];

    public bool IsPrivateZone => fieldZoneCondition == (int)EAreaType.Private;

    public (int X, int Y) ZoneArea =>
        IsPrivateZone
            ? (kingFieldZoneInfo?.area_x ?? 0, kingFieldZoneInfo?.area_y ?? 0)
            : (kingAreaJoin?.area_x ?? 0, kingAreaJoin?.area_y ?? 0);

    /// <summary>The holder's tree and the four of the family; 0 in a free place.</summary>
    public long[] ZoneTrees =>
        kingFieldZoneInfo is { } area ? [area.owner_tree_sid, area.tree_sid_1, area.tree_sid_2, area.tree_sid_3, area.tree_sid_4] : [];

    /// <summary>A tree or building of the zone.</summary>
    public AccountZoneObjVO? Record(long sid) => zoneObjList.Find(record => record.sid == sid);

    /// <summary>A player has at most one tree in a zone.</summary>
    public AccountZoneObjVO? OwnTree =>
        zoneObjList.Find(static one => one.deploy_type == ZoneObjects.Tree && one.account_sid == DataManager.Instance.GetAccount().nSid);

    /// <summary>The tower of a square.</summary>
    public AccountZoneObjVO? Tower => zoneObjList.Find(static one => one.deploy_key >= Building.FirstTower);

    /// <summary>The holder hides their tree: nobody can challenge for it now.</summary>
    public bool IsSeatHidden =>
        zoneObjList.Exists(static one => one.sid == ZoneOwner.Here.Seat && one.hidden_flag == 1);

    public bool IsOwnZone => ZoneOwner.Here.IsMe;

    /// <summary>The sign of who holds the zone.</summary>
    public string OwnerIcon => !IsPrivateZone ? "icon-castle" : IsOwnZone ? "Icon_King_Me" : "Icon_King";

    /// <summary>Land that nobody holds is Diri's.</summary>
    public string fieldZoneNickName => ZoneOwner.Here.Name;

    /// <summary>Takes over what a reply tells of the zone. Without the record of its kind it counts as held by nobody.</summary>
    public void SetZone(int condition, KingAreaVO? area, KingAreaJoinVO? join, List<AccountZoneObjVO> objects,
        List<AccountInventoryRorazVO> userRoraz, List<AiRorazVO> aiRoraz)
    {
        fieldZoneCondition = condition;
        kingFieldZoneInfo = area;
        kingAreaJoin = join;
        diriUserDeckVO = userRoraz;
        diriAIDeckVO = aiRoraz;
        zoneObjList = objects.FindAll(one => IsPrivateZone
            ? one.deploy_type == ZoneObjects.Decoration || one.deploy_type == ZoneObjects.Tree && ZoneTrees.Contains(one.sid)
            : one.deploy_type == ZoneObjects.Landmark);
    }

    /// <summary>
    /// A zone that nobody holds is called after Diri, and one that is known only by numbers with a dash after its
    /// holder.
    /// </summary>
    public void NameZone(string name)
    {
        bool isNamed = !ZoneOwner.Here.IsNobody && name != "" && !name.Contains('-');
        fieldZoneName = isNamed ? name : CommonUtil.Format(LandOf, fieldZoneNickName);
    }
}
