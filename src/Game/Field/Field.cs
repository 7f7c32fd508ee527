/*
 * Holds the records of the field: markers, remaining counts, the player's own state and the
 * objects around them. The plain fields are filled first; finishDeserialize then looks up the
 * monster's table row, and AccountAttackVO passes that call on to its objects. The raw type
 * numbers stay as received, and the type properties turn them into enum values, with Roraz for
 * numbers out of range.
 */
using QZO.TBL;

namespace Game;

/// <summary>A marker in the field. Requests to catch or open it send it back.</summary>
public class DeployVO : VOBase
{
    public const int DEPLOY_TYPE_RORAZ = 1, DEPLOY_TYPE_ATTACK = 2, DEPLOY_TYPE_TRAP = 3, DEPLOY_TYPE_ITEM_HART = 4;
    public const int DEPLOY_TYPE_ITEM_RECOVERY = 5;

    /// <summary>
    /// The numbers have to match the constants above, because type casts deploy_type directly.
    /// </summary>
    public enum eType { Roraz = 1, Attack, Trap, ItemHeart, ItemRecovery, DeckBattle }

    public string uuid = "";
    public string uuid_name = "";
    public long account_attack_sid;
    public int deploy_type;
    public int deploy_key;
    public long base_roraz_key;
    public string value_string = "";
    public double longitude;
    public double latitude;
    public string regdate = "";
    public int roraz_capture_fail_count;
    public int roraz_power_max, roraz_power_current;
    public int roraz_point_current, roraz_point_max, roraz_point;
    public int deploy_x, deploy_y, deploy_z;
    public bool isSpecial;

    /// <summary>
    /// 3 gives Trap, while 0, 1 and 6 all give Roraz, so DeckBattle does not come from this
    /// property.
    /// </summary>
    public eType type => deploy_type is >= 2 and <= 5 ? (eType)deploy_type : eType.Roraz;

    /// <summary>
    /// Null until finishDeserialize has run, and afterwards for boxes, traps and keys without a
    /// row.
    /// </summary>
    public table_roraz.Data.Values? table_values { get; private set; }

    public override void finishDeserialize()
    {
        if (deploy_type is < 3 or > 5) // others are boxes and traps
            table_values = table_roraz.Data.GetItem(deploy_key);
    }
}

/// <summary>
/// How many markers of one type can still be found today. Types have the numbers of the deploy table, not those of
/// <see cref="DeployVO"/>.
/// </summary>
public class DeployInfoVO : VOBase
{
    /// <summary>
    /// These must not be compared with a marker's deploy_type: a trap is 4 here but 3 there.
    /// </summary>
    public const int DEPLOY_TYPE_RORAZ_GROUP = 1, DEPLOY_TYPE_RORAZ_KEY = 2, DEPLOY_TYPE_ATTACK = 3;
    public const int DEPLOY_TYPE_TRAP = 4, DEPLOY_TYPE_ITEM_HART = 5, DEPLOY_TYPE_ITEM_RECOVERY = 6;

    public long sid;
    public string uuid = "";
    public int deploy_type;
    public int deploy_key;
    public int deploy_count;
}

/// <summary>The player's record on the field.</summary>
public class AccountAttackVO : VOBase
{
    public long sid;
    public long account_sid;
    public string init_time = "";
    public double init_latitude, init_longitude;
    public long expire_time;
    public long power, max_power;
    public long stamina;
    public long remain_raiting_up;
    public long today_rewardgold;
    public List<AccountAttackBuiltVO> built = [];

    /// <summary>
    /// Without this the objects in the list would keep a null table_values.
    /// </summary>
    public override void finishDeserialize() => built.ForEach(vo => vo.finishDeserialize());
}

/// <summary>An object in the player's field. If it is another player, it contains their deck.</summary>
public class AccountAttackBuiltVO : VOBase
{
    public const int BUILT_TYPE_RORAZ = 1, BUILT_TYPE_ATTACK = 2, BUILT_TYPE_TRAP = 3, BUILT_TYPE_ITEM_HART = 4;
    public const int BUILT_TYPE_ITEM_RECOVERY = 5, BUILT_TYPE_USER = 6;

    public enum eType { Roraz = 1, Attack, Trap, ItemHeart, ItemRecovery, DeckBattle }

    public string built_id = "";
    public string built_name = "";
    public long account_attack_sid;
    public int type_cd;
    public long value;
    public long base_roraz_key;
    public string value_string = "";
    public double altitude;
    public double latitude;
    public double longitude;
    public string regdate = "";
    public int roraz_capture_fail_count;
    public int roraz_power_max, roraz_power_current;
    public int roraz_point_current, roraz_point_max, roraz_point;
    public long user_account_sid;
    public string user_account_name = "";
    public int user_avatar_key;
    public int user_account_level;
    public List<AccountInventoryRorazVO> user_roraz = [];

    /// <summary>
    /// Unlike in DeployVO, 6 is accepted here, so another player gives DeckBattle.
    /// </summary>
    public eType type => type_cd is >= 2 and <= 6 ? (eType)type_cd : eType.Roraz;

    public table_roraz.Data.Values? table_values { get; private set; }

    public override void finishDeserialize()
    {
        // The key's source depends on the type: another player (6) uses base_roraz_key, types such
        // as 1 and 2 use value, and boxes and traps (3 to 5) have no monster to look up. Both
        // sources are long, so a key has to fit into an int.
        if (type_cd is < 3 or > 5)
            table_values = table_roraz.Data.GetItem((int)(type_cd == BUILT_TYPE_USER ? base_roraz_key : value));
    }
}
