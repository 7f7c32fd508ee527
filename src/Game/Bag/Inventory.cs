using QZO.TBL;

namespace Game;

public abstract class AccountInventoryBaseVO : VOBase
{
    public long sid;
}

/// <summary>A monster of any owner. Each awakening has rolled points for attack, defence and health.</summary>
public abstract class RorazVO : AccountInventoryBaseVO
{
    public int roraz_key, awakening;
    public int awakening_point_att_1, awakening_point_att_2, awakening_point_att_3;
    public int awakening_point_att_4, awakening_point_att_5, awakening_point_att_6;
    public int awakening_point_def_1, awakening_point_def_2, awakening_point_def_3;
    public int awakening_point_def_4, awakening_point_def_5, awakening_point_def_6;
    public int awakening_point_hp_1, awakening_point_hp_2, awakening_point_hp_3;
    public int awakening_point_hp_4, awakening_point_hp_5, awakening_point_hp_6;
    public int exp, option_1, option_2, option_3, option_4, skill_level, leader_skill_level;
    public string reg_date = "";

    /// <summary>Returns the points of all six awakenings, including those not reached yet or taken back.</summary>
    public List<CRorazAwakening> Rolls() =>
    [
        new(awakening_point_att_1, awakening_point_def_1, awakening_point_hp_1),
        new(awakening_point_att_2, awakening_point_def_2, awakening_point_hp_2),
        new(awakening_point_att_3, awakening_point_def_3, awakening_point_hp_3),
        new(awakening_point_att_4, awakening_point_def_4, awakening_point_hp_4),
        new(awakening_point_att_5, awakening_point_def_5, awakening_point_hp_5),
        new(awakening_point_att_6, awakening_point_def_6, awakening_point_hp_6),
    ];
}

/// <summary>A monster that a player owns.</summary>
public class AccountInventoryRorazVO : RorazVO
{
    public long account_sid;
    public string update_date = "";
    public int lock_flag;
    public float random_cnt;
    public int skill_order;
    public bool repeat;

    public table_roraz.Data.Values? table_values { get; private set; }

    public override void finishDeserialize() => table_values = table_roraz.Data.GetItem(roraz_key);
}

/// <summary>
/// A monster of a bot: of an opponent at the altar, or of the guards of land without an owner. The server sends none.
/// </summary>
public class AiRorazVO : RorazVO
{
    public long deck_sid;
    public int grade;
}

/// <summary>One stack of eggs, option cards or items.</summary>
public class AccountInventoryVO : AccountInventoryBaseVO
{
    public const int INVENTORY_ITEM_TYPE_EGG = 10, INVENTORY_ITEM_TYPE_OPT = 20, INVENTORY_ITEM_TYPE_ITEM = 30;

    public long account_sid;
    public int item_key, item_type, count;
    public string reg_date = "";
}

/// <summary>Items that were granted, and the resulting stacks.</summary>
public class AccountInventoryAddItemVO : VOBase
{
    public List<AccountInventoryVO> update_list_item = [];
    public int item_key, item_type, add_count;

    public override void finishDeserialize() => update_list_item.Finish();
}

public class ResInvenGetListAll : ResBase
{
    public List<AccountInventoryRorazVO> roraz_list = [];
    public long roraz_max, roraz_slot_number;
    public List<AccountInventoryVO> option_list = [];
    public long option_max, option_slot_number;
    public List<AccountInventoryVO> item_list = [];
    public long item_max, item_slot_number;
    public List<AccountInventoryVO> egg_list = [];
    public long egg_max, egg_slot_number;

    public override void finishDeserialize()
    {
        roraz_list.Finish();
        egg_list.Finish();
        item_list.Finish();
        option_list.Finish();
    }
}

/// <summary>What an operation has granted. Its own result says whether there is anything to show.</summary>
public class ResReward : ResBase
{
    public long kolva;
    public long coin;
    public long heart;
    public long manabit;
    public long banana;
    public long altar_ticket;
    public long crowd_coin;
    public List<AccountInventoryRorazVO> roraz_list = [];
    public List<AccountInventoryAddItemVO> item_list = [];
    public List<AccountMailboxVO> mailbox_list = [];
}
