/*
 * Carries the player's decks from a reply to the data store; ResData passes deck_list on only if
 * the result is Success.
 */
namespace Game;

/// <summary>One deck of the player; a slot without a monster holds 0.</summary>
public class AccountDeckVO : VOBase
{
    /// <summary>
    /// The tens give the group and the last digit the deck from 1 to 4, so 23 is the third MAHA
    /// deck.
    /// </summary>
    public const int DECK_TYPE_NORMAL_1 = 1, DECK_TYPE_NORMAL_2 = 2, DECK_TYPE_NORMAL_3 = 3, DECK_TYPE_NORMAL_4 = 4;
    public const int DECK_TYPE_ARENA_1 = 11, DECK_TYPE_ARENA_2 = 12, DECK_TYPE_ARENA_3 = 13, DECK_TYPE_ARENA_4 = 14;
    public const int DECK_TYPE_MAHA_1 = 21, DECK_TYPE_MAHA_2 = 22, DECK_TYPE_MAHA_3 = 23, DECK_TYPE_MAHA_4 = 24;
    public const int DECK_TYPE_MOONPOND_1 = 31, DECK_TYPE_MOONPOND_2 = 32, DECK_TYPE_MOONPOND_3 = 33, DECK_TYPE_MOONPOND_4 = 34;
    public const int DECK_TYPE_ATTACK = 100;

    public long sid, account_sid;
    public int deck_type;
    public long roraz1_inven_sid, roraz2_inven_sid, roraz3_inven_sid, roraz4_inven_sid;
    public int skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
    public int leader, deck_cost;
    public long[] roraz_inven_sid_list = new long[4];

    /// <summary>
    /// Builds a new array in slot order, where empty slots keep their index: 7, 0, 9, 0 stays [7,
    /// 0, 9, 0]. Later changes to the single fields do not reach it.
    /// </summary>
    public override void finishDeserialize() =>
        roraz_inven_sid_list = [roraz1_inven_sid, roraz2_inven_sid, roraz3_inven_sid, roraz4_inven_sid];
}

public class ResInvenGetDeckList : ResBase
{
    public List<AccountDeckVO> deck_list = [];
}
