/*
 * Plain data for decks: the player's own, a ranked player's, territory decks and those for the
 * croud castle. Members sit in numbered fields, either as sids or as whole monster objects. The
 * two classes that hold only sids also gather them into an array in finishDeserialize, so that
 * code can go through the slots by index. That array is valid only after this step, which has to
 * follow the filling of the fields.
 */
namespace Game;

/// <summary>One of the player's decks. Empty slots hold 0.</summary>
public class AccountDeckVO : VOBase
{
    /// <summary>
    /// Each group starts ten higher and its last digit counts the decks from 1 to 4, so 23 is the
    /// third MAHA deck. ATTACK stands alone at 100.
    /// </summary>
    public const int DECK_TYPE_NORMAL_1 = 1, DECK_TYPE_NORMAL_2 = 2, DECK_TYPE_NORMAL_3 = 3, DECK_TYPE_NORMAL_4 = 4;
    public const int DECK_TYPE_ARENA_1 = 11, DECK_TYPE_ARENA_2 = 12, DECK_TYPE_ARENA_3 = 13, DECK_TYPE_ARENA_4 = 14;
    public const int DECK_TYPE_MAHA_1 = 21, DECK_TYPE_MAHA_2 = 22, DECK_TYPE_MAHA_3 = 23, DECK_TYPE_MAHA_4 = 24;
    public const int DECK_TYPE_MOONPOND_1 = 31, DECK_TYPE_MOONPOND_2 = 32, DECK_TYPE_MOONPOND_3 = 33;
    public const int DECK_TYPE_MOONPOND_4 = 34;
    public const int DECK_TYPE_ATTACK = 100;

    public long sid, account_sid;
    public int deck_type;
    public long roraz1_inven_sid, roraz2_inven_sid, roraz3_inven_sid, roraz4_inven_sid;
    public int skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
    public int leader, deck_cost;
    /// <summary>
    /// Holds four zeros, which read as empty slots, until finishDeserialize replaces it.
    /// </summary>
    public long[] roraz_inven_sid_list = new long[4];

    /// <summary>
    /// Index 0 holds roraz1. Zeros are kept, so sids 7, 0, 9, 0 leave the third monster at index 2.
    /// The array is a snapshot: a later change to a field does not reach it.
    /// </summary>
    public override void finishDeserialize() =>
        roraz_inven_sid_list = [roraz1_inven_sid, roraz2_inven_sid, roraz3_inven_sid, roraz4_inven_sid];
}

public class ResInvenGetDeckList : ResBase
{
    /// <summary>
    /// Starts empty rather than null, so it can be looped over before it is filled.
    /// </summary>
    public List<AccountDeckVO> deck_list = [];
}

/// <summary>A ranked player's deck with its monsters. In empty slots the sid is 0.</summary>
public class AccountDeckRorazVO : VOBase
{
    /// <summary>
    /// These repeat numbers from AccountDeckVO and must stay equal to them; 101 exists only here.
    /// </summary>
    public const int DECK_TYPE_NORMAL_1 = 1, DECK_TYPE_NORMAL_2 = 2, DECK_TYPE_NORMAL_3 = 3, DECK_TYPE_NORMAL_4 = 4;
    public const int DECK_TYPE_ARENA_1 = 11, DECK_TYPE_ARENA_2 = 12, DECK_TYPE_ARENA_3 = 13, DECK_TYPE_ARENA_4 = 14;
    public const int DECK_TYPE_ATTACK = 100, DECK_TYPE_ATTACK_HIDDEN = 101;

    public long sid;
    public long account_sid;
    public int deck_type;
    /// <summary>
    /// Created up front, so an unfilled slot is a blank object and a null check does not reveal it.
    /// </summary>
    public AccountInventoryRorazVO voRoraz1 = new(), voRoraz2 = new(), voRoraz3 = new(), voRoraz4 = new();
    public int skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
}

/// <summary>A territory deck: the sids of its monsters, and the monsters themselves.</summary>
public class AccountKingDeckVO : VOBase
{
    public long account_sid;
    /// <summary>
    /// Territory decks are told apart by this index and have no deck_type.
    /// </summary>
    public int deck_index;
    public int kingdeck_key;
    public string deck_name = "";
    /// <summary>
    /// The numbers pair up with the objects below: roraz2_inven_sid belongs with voRoraz2.
    /// </summary>
    public long roraz1_inven_sid, roraz2_inven_sid, roraz3_inven_sid, roraz4_inven_sid;
    public int skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
    public bool use_deck;
    public AccountInventoryRorazVO voRoraz1 = new(), voRoraz2 = new(), voRoraz3 = new(), voRoraz4 = new();
}

/// <summary>The player's deck for the croud castle: the sids of its ten monsters.</summary>
public class AccountCrowdDeckVO : VOBase
{
    public long account_sid;
    public int season_id;
    public long roraz1_crowd_sid, roraz2_crowd_sid, roraz3_crowd_sid, roraz4_crowd_sid, roraz5_crowd_sid;
    public long roraz6_crowd_sid, roraz7_crowd_sid, roraz8_crowd_sid, roraz9_crowd_sid, roraz10_crowd_sid;
    /// <summary>
    /// The length matches the ten fields above; another slot would need a field, a longer array and
    /// an entry in finishDeserialize.
    /// </summary>
    public long[] roraz_inven_sid_list = new long[10];

    /// <summary>
    /// Shifts the numbering by one: roraz1 goes to index 0 and roraz10 to index 9.
    /// </summary>
    public override void finishDeserialize() => roraz_inven_sid_list =
    [
        roraz1_crowd_sid, roraz2_crowd_sid, roraz3_crowd_sid, roraz4_crowd_sid, roraz5_crowd_sid,
        roraz6_crowd_sid, roraz7_crowd_sid, roraz8_crowd_sid, roraz9_crowd_sid, roraz10_crowd_sid,
    ];
}

/// <summary>A croud castle deck with its monsters: the player's own, a ranker's or a castellan's.</summary>
public class AccountCrowdDeckRorazVO : VOBase
{
    public long sid;
    public long account_sid;
    /// <summary>
    /// No array is built here, so code that needs a slot by number has to name the fields itself.
    /// </summary>
    public AccountInventoryRorazVO voRoraz1 = new(), voRoraz2 = new(), voRoraz3 = new(), voRoraz4 = new();
    public AccountInventoryRorazVO voRoraz5 = new();
    public AccountInventoryRorazVO voRoraz6 = new(), voRoraz7 = new(), voRoraz8 = new(), voRoraz9 = new();
    public AccountInventoryRorazVO voRoraz10 = new();
}
