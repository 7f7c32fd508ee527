/*
 * Holds one mail as the server sends it, with the numbers for its type and attachment. The
 * constructor of CMailData copies the fields and derives the tab, icon and text from them. The
 * type numbers are compared as ranges as well as one by one: GetCategoty puts 301 to 307 under
 * Battle and 401 to 404 under Brakka, and whatever is neither in these ranges nor a friend mail
 * under Normal. A new type therefore lands in a tab by its number.
 */
namespace Game;

/// <summary>A mail with its attachment and sender, if it has them.</summary>
public class AccountMailboxVO : VOBase
{
    // mailbox_type
    public const int MAILBOX_TYPE_NORMAL_REWARD_STAGE_STAR = 0;
    public const int MAILBOX_TYPE_NORMAL_REWARD_STAGE_WAVE = 1;
    public const int MAILBOX_TYPE_NORMAL_REWARD_STAGE_ROULETTE = 2;
    public const int MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK = 3;
    public const int MAILBOX_TYPE_NORMAL_REWARD_ATTACK = 4;
    public const int MAILBOX_TYPE_NORMAL_REWARD_ATTEND = 5;
    public const int MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK = 6;
    public const int MAILBOX_TYPE_NORMAL_REWARD_USE_ITEM = 7;
    public const int MAILBOX_TYPE_NORMAL_REWARD_HATCH_ITEM = 8;
    public const int MAILBOX_TYPE_NORMAL_REWARD_HOT_TIME = 9;
    public const int MAILBOX_TYPE_NORMAL_REWARD_GM = 10;
    public const int MAILBOX_TYPE_NORMAL_REWARD_DICTIONARY = 11;
    public const int MAILBOX_TYPE_NORMAL_REWARD_MAHA = 12;
    public const int MAILBOX_TYPE_NORMAL_REWARD_CROWD_RANK = 13;
    public const int MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK = 14;
    public const int MAILBOX_TYPE_NORMAL_REWARD_MOONPOND = 15;
    /// <summary>
    /// Has no attachment although it is normal mail: HasAttachment excludes it, and its item key is
    /// only a number for the text.
    /// </summary>
    public const int MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN = 16;
    public const int MAILBOX_TYPE_NORMAL_REWARD_MISSIONS = 17;
    public const int MAILBOX_TYPE_NORMAL_BUY = 20;
    public const int MAILBOX_TYPE_NORMAL_BUY_PURCHASING = 21;
    public const int MAILBOX_TYPE_NORMAL_BUY_SHOP = 22;
    public const int MAILBOX_TYPE_NORMAL_BUY_PACKAGE = 23;
    public const int MAILBOX_TYPE_NORMAL_TUTORIAL = 30;
    public const int MAILBOX_TYPE_FRIEND_REQUEST = 201;
    public const int MAILBOX_TYPE_FRIEND_USED = 202;
    public const int MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS = 301;
    public const int MAILBOX_TYPE_BATTLE_DEFENSE_FAIL = 302;
    public const int MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE = 303;
    public const int MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS_ONLINE = 304;
    /// <summary>
    /// MailSlot.ShowBattle stops at this number, so only 301 to 304 show coins and mana pieces.
    /// Renumbering these types would change which mails show them.
    /// </summary>
    public const int MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE = 305;
    public const int MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS = 306;
    public const int MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL = 307;
    public const int MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS = 401;
    public const int MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL = 402;
    public const int MAILBOX_TYPE_KING_FAMILY_OUT_OWNER = 403;
    public const int MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY = 404;
    /// <summary>
    /// From here on the numbers lie above the Brakka range, which ends at 404, so these mails
    /// appear under Normal.
    /// </summary>
    public const int MAILBOX_TYPE_KING_REWARD_KING = 411;
    public const int MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN = 412;
    public const int MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN = 413;
    public const int MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA = 414;
    public const int MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS_REWARD = 415;
    public const int MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD = 416;
    public const int MAILBOX_TYPE_KING_REWARD_TODAY_MISSION = 417;

    // mailbox_item_type
    public const int MAILBOX_ITEM_TYPE_COIN = 1;
    public const int MAILBOX_ITEM_TYPE_KOLVA = 2;
    public const int MAILBOX_ITEM_TYPE_MANA = 3;
    public const int MAILBOX_ITEM_TYPE_HART = 4;
    public const int MAILBOX_ITEM_TYPE_BANANA = 5;
    public const int MAILBOX_ITEM_TYPE_RORAZ = 10;
    public const int MAILBOX_ITEM_TYPE_ITEM = 11;
    public const int MAILBOX_ITEM_TYPE_ALTAR_TICKET = 12;
    public const int MAILBOX_ITEM_TYPE_CROWD_COIN = 14;

    public long sid;
    public long account_sid;
    public int mailbox_type;
    /// <summary>
    /// One of the item types above, or 0 for no attachment. In mails of type 301 to 304 it is a
    /// number of coins instead, so 600 means 600 coins.
    /// </summary>
    public int mailbox_item_type;
    /// <summary>
    /// The meaning depends on the mail: the key of a roraz or item, the hearts in
    /// MAILBOX_TYPE_FRIEND_USED, the mana pieces in types 301 to 304, or the removed building in
    /// MAILBOX_TYPE_KING_FAMILY_OUT_OWNER.
    /// </summary>
    public int mailbox_item_key;
    public long mailbox_item_value;
    public string reg_date = "";
    public string expire_date = "";
    public int receive;
    /// <summary>
    /// In types 402 and 416 this is a time, which CMailData keeps as m_strGuardTime before
    /// SetMessage replaces the message.
    /// </summary>
    public string message = "";
    public int avatar_key;
    public int account_level;
    /// <summary>
    /// If empty in a battle or land mail, MailSlot shows Diri as the opponent.
    /// </summary>
    public string account_name = "";
    public int roraz_key;
    public int grade;
    public int awakening;
    /// <summary>
    /// With 0, MailSlot leaves the roraz slot of a friend mail empty.
    /// </summary>
    public long roraz_inven_sid;
    public string king_area_name = "";

    /// <summary>True if the winner can take the land without beating its guards again.</summary>
    public bool is_taken_at_once;

    /// <summary>The sid of the sender; 0 for none. Not sent to the client.</summary>
    public long Sender { get; set; }

    /// <summary>
    /// A sid in the area that the mail is about; 0 for none. Not sent to the client: the server uses it to name the
    /// area in the reader's language, unless the area has a name of its own.
    /// </summary>
    public long Area { get; set; }
}
