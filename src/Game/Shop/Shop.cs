/*
 * Holds plain data about live events, shop packages, bought offers and workshop slots, along with
 * the numbers used for event types and slot states. The classes have no methods and check nothing,
 * so limits and dates are up to the code that reads them. Text fields start as empty strings, so
 * they can be read before they are filled.
 */
namespace Game;

/// <summary>A live event. Its type decides which of the four values are used.</summary>
public class EventVO : VOBase
{
    /// <summary>
    /// The event types are numbered in blocks by area: 1 to 4 for the shop, from 21 for adventures,
    /// from 31 for the altar. A new type needs a number that is not yet taken.
    /// </summary>
    public const int EVENT_TYPE_SHOP_PRODUCT_ADDCOUNT = 1;
    public const int EVENT_TYPE_SHOP_GACHA_MILEAGE = 2;
    public const int EVENT_TYPE_SHOP_ITEM_RESET_TIME = 3;
    public const int EVENT_TYPE_SHOP_PACKAGE = 4;
    public const int EVENT_TYPE_ATTACK_REFRESH_TIME = 11;
    public const int EVENT_TYPE_ADVENTURE_BANANA_CONSUME = 21;
    public const int EVENT_TYPE_ADVENTURE_BANANA_REFRESH_TIME = 22;
    public const int EVENT_TYPE_ADVENTURE_CHAPTER_NORMAL = 23;
    public const int EVENT_TYPE_ADVENTURE_CHAPTER_HARD = 24;
    public const int EVENT_TYPE_ADVENTURE_STAGE_NORMAL = 25;
    public const int EVENT_TYPE_ADVENTURE_STAGE_HARD = 26;
    public const int EVENT_TYPE_ALTAR_TICKET_TIME = 31;
    public const int EVENT_TYPE_ALTAR_ACQUIRE = 32;
    public const int EVENT_TYPE_MAILBOX = 41;

    public long id;
    public int event_type;
    public bool date_always;
    public string date_begin = "";
    public string date_end = "";
    public int event_value_int;
    public long event_value_long;
    public double event_value_double;
    public string event_value_string = "";
}

/// <summary>A shop package and the event that offers it.</summary>
public class PackageVO : VOBase
{
    /// <summary>
    /// Starts as an empty event instead of null. Its event_type is then 0, which matches none of
    /// the event types.
    /// </summary>
    public EventVO eventVo = new();
    public int shop_key;
    public string image_url = "";
    public int buy_count;
    public int buy_max_count;
    public bool buy_enable;
}

/// <summary>How many of an offer the player has bought.</summary>
public class AccountShopItemVO : VOBase
{
    public long account_sid;
    public int shop_key;
    public int buy_count;
    public string buy_time = "";
    public string reg_date = "";
}

/// <summary>A crafting slot of the workshop.</summary>
public class AccountMakingVO : VOBase
{
    public const int MAKING_COUNT_MAX = 9;
    /// <summary>
    /// Open is 0, the default of an int, so a new slot counts as open until its status is set.
    /// </summary>
    public const int MAKING_STATUS_OPEN = 0, MAKING_STATUS_MAKING = 1;

    public long sid;
    public long account_sid;
    public int idx;
    public int status;
    public int item_key;
    public int item_count;
    public string start_time = "";
    public string expire_time = "";
    public string open_time = "";
}
