namespace Game;

// The territory on which the player stands.
public partial class BrakkaAttackContainer
{
    const int PrivateArea = 2, Tree = 1, Decoration = 2, Landmark = 3;
    [Text] const int LandOf = 81341;

    /// <summary>Kind of the zone: 1 public, with <see cref="kingAreaJoin"/>; 2 private, with <see cref="kingFieldZoneInfo"/>.</summary>
    public int fieldZoneCondition;
    public string fieldZoneName = "", fieldZoneNickName = "";
    public KingAreaVO? kingFieldZoneInfo;
    public KingAreaJoinVO? kingAreaJoin;
    public List<KingAreaJoinDetailVO> kingAreaJoinDetail = [];
    /// <summary>All that was built in the zone, and what of it stands in the field.</summary>
    public List<AccountZoneObjVO> zoneAllObjList = [], zoneObjList = [];
    /// <summary>Who guards land that nobody holds.</summary>
    public List<AccountInventoryRorazVO> diriUserDeckVO = [];
    public List<AiRorazVO> diriAIDeckVO = [];

    public bool IsPrivateZone => fieldZoneCondition == PrivateArea;

    public (int X, int Y) ZoneArea =>
        IsPrivateZone ? (kingFieldZoneInfo?.area_x ?? 0, kingFieldZoneInfo?.area_y ?? 0) : (kingAreaJoin?.area_x ?? 0, kingAreaJoin?.area_y ?? 0);

    /// <summary>0 while nobody holds the zone.</summary>
    public long ZoneOwnerSid => Math.Max(0, ZoneOwner.Here.Sid);

    public bool IsOwnZone => ZoneOwner.Here.IsMe;

    /// <summary>Land that nobody holds is Diri's.</summary>
    public string ZoneOwnerName => ZoneOwner.Here.Name;

    /// <summary>Takes over what a reply tells of the zone. Without the record of its kind it counts as held by nobody.</summary>
    public void SetZone(int condition, KingAreaVO? area, KingAreaJoinVO? join, List<KingAreaJoinDetailVO> details,
        List<AccountZoneObjVO> objects, List<AccountInventoryRorazVO> userRoraz, List<AiRorazVO> aiRoraz)
    {
        (fieldZoneCondition, kingFieldZoneInfo, kingAreaJoin, kingAreaJoinDetail) = (condition, area, join, details);
        (zoneAllObjList, diriUserDeckVO, diriAIDeckVO) = (objects, userRoraz, aiRoraz);
        fieldZoneNickName = (IsPrivateZone ? area?.owner_account_name : join?.owner_account_name) ?? "";
        long[] trees = area is null ? [] : [area.owner_tree_sid, area.tree_sid_1, area.tree_sid_2, area.tree_sid_3, area.tree_sid_4];
        zoneObjList = objects.FindAll(one => IsPrivateZone
            ? one.deploy_type == Decoration || one.deploy_type == Tree && trees.Contains(one.sid)
            : one.deploy_type == Landmark);
    }

    /// <summary>A zone without a name of its own, which is known by numbers with a dash between, is called after its holder.</summary>
    public void NameZone(string name) =>
        fieldZoneName = ZoneOwnerSid == 0 || name == "" || name.Contains('-') ? CommonUtil.Format(LandOf, ZoneOwnerName) : name;
}
