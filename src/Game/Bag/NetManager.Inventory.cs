/*
 * Defines the messages for decks, monsters, items and slots of the bag, and the NetManager methods
 * that send them. An operation is usually a request class with the server path, a class for the
 * reply's data, and a ResponseEvent that ties the two together. Screens call a Request method,
 * which fills the request and hands it to Send; handlers such as those in NetBag register for the
 * ResponseEvent type and read both its request and its data. Values that only the handler needs
 * travel as properties of the request that are not sent.
 */
namespace Game;

// Decks

public class ReqInvenResetAllDeck() : ReqBase<CResInvenResetAllDeck>("inventory/reset_all_deck.do");

/// <summary>
/// Adds nothing to the base class, so a handler learns only what ResBase holds, such as the result.
/// </summary>
public class ResInvenResetAllDeck : ResBase;

public class CResInvenResetAllDeck : ResponseEvent<ReqInvenResetAllDeck, ResInvenResetAllDeck>;

public class ReqInvenResetDeck() : ReqBase<CResInvenResetDeck>("inventory/reset_deck.do")
{
    public long deck_sid;
}

public class ResInvenResetDeck : ResBase;

public class CResInvenResetDeck : ResponseEvent<ReqInvenResetDeck, ResInvenResetDeck>;

public class ReqInvenUpdateDeck() : ReqBase<CResInvenUpdateDeck>("inventory/update_deck.do")
{
    public long deck_sid;
    /// <summary>
    /// Takes the index given to RequestInvenDeckUpdate unchanged.
    /// </summary>
    public int roraz_position;
    public long roraz_inven_sid;
}

public class ResInvenUpdateDeck : ResBase
{
    public AccountDeckVO deckVo = new();
    /// <summary>
    /// Both start at -1, so an index that the reply leaves out cannot be mistaken for index 0.
    /// </summary>
    public int update_deck_index = -1, update_switch_deck_index = -1;

    /// <summary>
    /// Passes the call on so that the nested deck can complete itself too.
    /// </summary>
    public override void finishDeserialize() => deckVo.finishDeserialize();
}

public class CResInvenUpdateDeck : ResponseEvent<ReqInvenUpdateDeck, ResInvenUpdateDeck>;

public class ReqInvenRemoveDeck() : ReqBase<CResInvenRemoveDeck>("inventory/remove_deck.do")
{
    public long deck_sid;
    public int roraz_position;
    public long roraz_inven_sid;
    /// <summary>
    /// Sent along with a position and a monster in any case; RequestInvenRemoveRorazInDeck fills
    /// all four fields.
    /// </summary>
    public bool is_removeall;
}

public class ResInvenRemoveDeck : ResBase;

public class CResInvenRemoveDeck : ResponseEvent<ReqInvenRemoveDeck, ResInvenRemoveDeck>;

/// <summary>Sets in which turn the monster in each slot uses its skill, from 1; 0 for none.</summary>
public class ReqInvenUpdateDeckSkillOrder() : ReqBase<CResInvenUpdateDeckSkillOrder>("inventory/update_deck_skill_order.do")
{
    public long deck_sid;
    /// <summary>
    /// The orders 2, 0, 1, 3 let the monster in slot 3 begin, then those in slots 1 and 4, while
    /// slot 2 uses no skill.
    /// </summary>
    public int skill_order1, skill_order2, skill_order3, skill_order4;
    public bool repeat;
}

public class ResInvenUpdateDeckSkillOrder : ResBase
{
    public AccountDeckVO deckVo = new();

    public override void finishDeserialize() => deckVo.finishDeserialize();
}

public class CResInvenUpdateDeckSkillOrder : ResponseEvent<ReqInvenUpdateDeckSkillOrder, ResInvenUpdateDeckSkillOrder>;

// Monsters

public class ReqInvenToggleLockRoraz() : ReqBase<CResInvenToggleLockRoraz>("inventory/toggle_lock_roraz.do")
{
    /// <summary>
    /// The sid of one owned monster, not its roraz_key, which several monsters can share.
    /// </summary>
    public long inven_roraz_sid;
}

public class ResInvenToggleLockRoraz : ResBase
{
    /// <summary>
    /// A reply with the lock state alone; the monster itself is not included, so a handler needs
    /// the sid from the request.
    /// </summary>
    public bool locked;
}

public class CResInvenToggleLockRoraz : ResponseEvent<ReqInvenToggleLockRoraz, ResInvenToggleLockRoraz>;

public class ReqInvenReturnRoraz() : ReqBase<CResInvenReturnRoraz>("inventory/return_roraz.do", "g|d")
{
    /// <summary>
    /// Sids of the monsters to release, limited to 1000 in one request. Sale puts its whole
    /// selection into a single array.
    /// </summary>
    [AtMost(1000)] public long[] inven_roraz_sid_list = [];
}

public class ResInvenReturnRoraz : ResBase
{
    /// <summary>
    /// The coins are a plain number, whereas items come as stacks in the lists below.
    /// </summary>
    public int coin;
    public List<AccountInventoryVO> item_list = [], use_item_list = [];
}

public class CResInvenReturnRoraz : ResponseEvent<ReqInvenReturnRoraz, ResInvenReturnRoraz>;

/// <summary>One monster that gained experience.</summary>
public class ResInvenUpgradeRorazExp : ResBase
{
    /// <summary>
    /// Starts as an empty object rather than null, so its fields can be read even if the reply
    /// brings no monster.
    /// </summary>
    public AccountInventoryRorazVO rorazVo = new();
    public bool awakeningUpgrade;
}

public class ReqInvenUpgradeRorazExpWithItem() : ReqBase<CResInvenUpgradeRorazExpWithItem>("inventory/upgrade_roraz_exp_with_item.do", "g")
{
    public long inven_roraz_sid;
    public bool tutorial;
}

public class ResInvenUpgradeRorazExpWithItem : ResBase
{
    /// <summary>
    /// The monster lies one level deeper than in the other replies, at resInvenUpgrade.rorazVo. The
    /// nested object is a ResBase as well and therefore has a result of its own beside the outer
    /// one.
    /// </summary>
    public ResInvenUpgradeRorazExp resInvenUpgrade = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResInvenUpgradeRorazExpWithItem : ResponseEvent<ReqInvenUpgradeRorazExpWithItem, ResInvenUpgradeRorazExpWithItem>;

public class ReqInvenDownAwakeningRoraz() : ReqBase<CResInvenDownAwakeningRoraz>("inventory/down_awakening_roraz.do", "g")
{
    public long inven_roraz_sid;
}

public class ResInvenDownAwakeningRoraz : ResBase
{
    public AccountInventoryRorazVO rorazVO = new();
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>
    /// Lets the monster look up its table_values by roraz_key; until this has run they are null.
    /// </summary>
    public override void finishDeserialize() => rorazVO.finishDeserialize();
}

public class CResInvenDownAwakeningRoraz : ResponseEvent<ReqInvenDownAwakeningRoraz, ResInvenDownAwakeningRoraz>;

public class ReqInvenReplayAwakeningRoraz() : ReqBase<CResInvenReplayAwakeningRoraz>("inventory/replay_awakening_roraz.do", "g")
{
    public long inven_roraz_sid;
    /// <summary>
    /// At most 10 entries, sent exactly as the caller lists them.
    /// </summary>
    [AtMost(10)] public int[] awakening_list = [];
    public bool tutorial;
}

public class ResInvenReplayAwakeningRoraz : ResBase
{
    public AccountInventoryRorazVO rorazVO = new();

    /// <summary>
    /// The monster's table_values are set here, from the roraz_key in the reply.
    /// </summary>
    public override void finishDeserialize() => rorazVO.finishDeserialize();
}

public class CResInvenReplayAwakeningRoraz : ResponseEvent<ReqInvenReplayAwakeningRoraz, ResInvenReplayAwakeningRoraz>;

public class ReqInvenUpgradeGradeRoraz() : ReqBase<CResInvenUpgradeGradeRoraz>("inventory/upgrade_grade_roraz.do", "g")
{
    public long inven_roraz_sid;
    /// <summary>
    /// A number where the other requests use a bool; RequestUpgradeRoraz converts the state to 1 or
    /// 0.
    /// </summary>
    public int tutorial_flag;
}

/// <summary>The monster at its new grade, which replaces the old one.</summary>
public class ResInvenUpgradeGradeRoraz : ResBase
{
    /// <summary>
    /// Its roraz_key may differ from the old monster's, so table values kept from before must not
    /// be used for it.
    /// </summary>
    public AccountInventoryRorazVO rorazVo = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResInvenUpgradeGradeRoraz : ResponseEvent<ReqInvenUpgradeGradeRoraz, ResInvenUpgradeGradeRoraz>;

public class ReqInvenUpgradeRorazSkill() : ReqBase<CResInvenUpgradeRorazSkill>("inventory/upgrade_roraz_skill.do", "g")
{
    public long inven_roraz_sid;

    /// <summary>1 for the leader skill, 2 for the active skill; see <see cref="ESkillKind"/>.</summary>
    public int skill_gubun;

    public bool tutorial;
}

public class ResInvenUpgradeRorazSkill : ResBase
{
    public bool jackpot;
    public AccountInventoryRorazVO rorazVo = new();
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>
    /// As in the other replies with a monster, this call fills in its table_values.
    /// </summary>
    public override void finishDeserialize() => rorazVo.finishDeserialize();
}

public class CResInvenUpgradeRorazSkill : ResponseEvent<ReqInvenUpgradeRorazSkill, ResInvenUpgradeRorazSkill>;

public class ReqSuperMango() : ReqBase<CResSuperMango>("inventory/super_mango.do", "g")
{
    public long roraz_inven_sid;
}

/// <summary>
/// Inherits the reward and the used stacks from the reply for a used item and adds the monster.
/// </summary>
public class ResSuperMango : ResInvenUseItem
{
    public AccountInventoryRorazVO update_roraz = new();
}

public class CResSuperMango : ResponseEvent<ReqSuperMango, ResSuperMango>;

public class ReqInvenUpdateRorazOptionCard() : ReqBase<CResInvenUpdateRorazOptionCard>("inventory/update_roraz_option_card.do")
{
    public long roraz_inven_sid;
    /// <summary>
    /// The card is named by its key in the item table, but the monster above by its sid.
    /// </summary>
    public int option_index, option_item_key;
}

public class ResInvenUpdateRorazOptionCard : ResBase
{
    public AccountInventoryRorazVO voRoraz = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResInvenUpdateRorazOptionCard : ResponseEvent<ReqInvenUpdateRorazOptionCard, ResInvenUpdateRorazOptionCard>;

public class ReqInvenRemoveRorazOptionCard() : ReqBase<CResInvenRemoveRorazOptionCard>("inventory/remove_roraz_option_card.do")
{
    /// <summary>
    /// The same monster sid is called roraz_inven_sid in the request that equips a card; the
    /// spelling differs between requests.
    /// </summary>
    public long inven_roraz_sid;
    public int option_index;
}

public class ResInvenRemoveRorazOptionCard : ResBase
{
    public AccountInventoryRorazVO voRoraz = new();
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>
    /// Completes the monster with its table_values after its card has been removed.
    /// </summary>
    public override void finishDeserialize() => voRoraz.finishDeserialize();
}

public class CResInvenRemoveRorazOptionCard : ResponseEvent<ReqInvenRemoveRorazOptionCard, ResInvenRemoveRorazOptionCard>;

// Items: identified by their key in the item table, not by the sid of their stack

/// <summary>One line of a sale.</summary>
public class ReqSalesItem : ReqBase
{
    /// <summary>
    /// Sale fills this with the item's nKey; the sid of a stack would name something else, although
    /// both fit into a long.
    /// </summary>
    public long inven_item_key;
    public int count = 1;
}

public class ReqInvenSalesItem() : ReqBase<CResInvenSalesItem>("inventory/sales_item.do", "g")
{
    /// <summary>
    /// Each line has its own key and count, so one request can sell several kinds of items; the
    /// limit is 1000 lines.
    /// </summary>
    [AtMost(1000)] public List<ReqSalesItem> sales_item_list = [];
}

public class ResInvenSalesItem : ResBase
{
    /// <summary>
    /// What the sale has brought in, by type of goods. NetBag announces the first of them that is
    /// not zero.
    /// </summary>
    public int coin, kolva, manabit, heart;
    /// <summary>
    /// The stacks as they are after the sale, which NetBag stores.
    /// </summary>
    public List<AccountInventoryVO> sales_item_list = [];
}

public class CResInvenSalesItem : ResponseEvent<ReqInvenSalesItem, ResInvenSalesItem>;

public class ReqInvenUseItem() : ReqBase<CResInvenUseItem>("inventory/use_item.do", "g")
{
    public long inven_item_key;

    /// <summary>The stack of the used item. Not sent to the server.</summary>
    public long StackSid { get; init; }
}

public class ResInvenUseItem : ResBase
{
    /// <summary>
    /// Has a result apart from that of the reply. NetBag shows the reward only if both report
    /// success.
    /// </summary>
    public ResReward resReward = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResInvenUseItem : ResponseEvent<ReqInvenUseItem, ResInvenUseItem>;

public class ReqInvenHatchEgg() : ReqBase<CResInvenHatchEgg>("inventory/hatch_egg.do")
{
    public long egg_item_key;

    /// <summary>The stack that the egg comes from. Not sent to the server.</summary>
    public long StackSid { get; init; }
}

/// <summary>
/// Has the same content as the reply for a used item, so NetBag can treat the two nearly alike; the
/// separate type lets each have its own handler.
/// </summary>
public class ResInvenHatchEgg : ResInvenUseItem;

public class CResInvenHatchEgg : ResponseEvent<ReqInvenHatchEgg, ResInvenHatchEgg>;

/// <summary>Opens a mystery cube, which uses up five option cards. All five keys are required.</summary>
public class ReqInvenMysteryCube() : ReqBase<CResInvenMysteryCube>("inventory/mystery_cube.do")
{
    /// <summary>
    /// Keys in the item table. The cube itself is not among the fields; only StackSid tells the
    /// client which stack was used.
    /// </summary>
    public int option_card_1, option_card_2, option_card_3, option_card_4, option_card_5;

    /// <summary>The stack of the used cube. Not sent to the server.</summary>
    public long StackSid { get; init; }
}

public class ResInvenMysteryCube : ResBase
{
    /// <summary>
    /// A single granted entry instead of a ResReward; NetBag wraps it in one before showing it.
    /// </summary>
    public AccountInventoryAddItemVO add_item = new();
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResInvenMysteryCube : ResponseEvent<ReqInvenMysteryCube, ResInvenMysteryCube>;

public class ReqInvenAddBox() : ReqBase<CResInvenAddBox>("inventory/add_box.do", "g")
{
    /// <summary>
    /// A numbering of its own, separate from EItemCategory. RequestInvenBuySlot translates, so a
    /// new category needs an entry in both places.
    /// </summary>
    public enum eBoxType { RORAZ = 101, OPTION = 102, ITEM = 103, EGG = 104 }

    public eBoxType inven_type;

    /// <summary>The category that <see cref="inven_type"/> stands for. Not sent to the server.</summary>
    public EItemCategory Category { get; init; }
}

public class ResInvenAddBox : ResBase
{
    /// <summary>
    /// NetBag passes both to UpdateInvenSlot, together with the category from the request, since
    /// the reply does not name one.
    /// </summary>
    public int box_max_cnt, box_slot_number;
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResInvenAddBox : ResponseEvent<ReqInvenAddBox, ResInvenAddBox>;

// Requests for lists that the client normally gets with the envelope

public class ReqInvenGetListAll() : ReqBase<CResInvenGetListAll>("inventory/get_inventory_list.do");

/// <summary>
/// NetBag handles this by setting up the whole inventory again.
/// </summary>
public class CResInvenGetListAll : ResponseEvent<ReqInvenGetListAll, ResInvenGetListAll>;

public class ReqInvenGetRorazList() : ReqBase<CResInvenGetRorazList>("inventory/get_inventory_roraz_list.do");

/// <summary>
/// Carries the same three fields for monsters as ResInvenGetListAll, without the other categories.
/// </summary>
public class ResInvenGetRorazList : ResBase
{
    public List<AccountInventoryRorazVO> roraz_list = [];
    public long roraz_max, roraz_slot_number;
}

public class CResInvenGetRorazList : ResponseEvent<ReqInvenGetRorazList, ResInvenGetRorazList>;

public class ReqInvenGetOptionCardList() : ReqBase<CResInvenGetOptionCardList>("inventory/get_inventory_optioncard_list.do");

/// <summary>
/// The part of ResInvenGetListAll that concerns option cards, under the same field names.
/// </summary>
public class ResInvenGetOptionCardList : ResBase
{
    public List<AccountInventoryVO> option_list = [];
    public long option_max, option_slot_number;
}

public class CResInvenGetOptionCardList : ResponseEvent<ReqInvenGetOptionCardList, ResInvenGetOptionCardList>;

public class ReqInvenGetItemList() : ReqBase<CResInvenGetItemList>("inventory/get_inventory_item_list.do");

/// <summary>
/// The part of ResInvenGetListAll that concerns items, under the same field names.
/// </summary>
public class ResInvenGetItemList : ResBase
{
    public List<AccountInventoryVO> item_list = [];
    public long item_max, item_slot_number;
}

public class CResInvenGetItemList : ResponseEvent<ReqInvenGetItemList, ResInvenGetItemList>;

public class ReqInvenGetEggList() : ReqBase<CResInvenGetEggList>("inventory/get_inventory_egg_list.do");

/// <summary>
/// The part of ResInvenGetListAll that concerns eggs, under the same field names.
/// </summary>
public class ResInvenGetEggList : ResBase
{
    public List<AccountInventoryVO> egg_list = [];
    public long egg_max, egg_slot_number;
}

public class CResInvenGetEggList : ResponseEvent<ReqInvenGetEggList, ResInvenGetEggList>;

public class ReqInvenGetDeckList() : ReqBase<CResInvenGetDeckList>("inventory/get_deck_list.do");

public class CResInvenGetDeckList : ResponseEvent<ReqInvenGetDeckList, ResInvenGetDeckList>;

public partial class NetManager
{
    public ReqInvenResetAllDeck RequestInvenDeckClearAll() => Send(new ReqInvenResetAllDeck());

    public ReqInvenResetDeck RequestInvenDeckClear(long deckSid) => Send(new ReqInvenResetDeck { deck_sid = deckSid });

    /// <summary>
    /// The monster comes before the index here; the two have different types, but the deck and the
    /// monster are both long and can be swapped unnoticed.
    /// </summary>
    public ReqInvenUpdateDeck RequestInvenDeckUpdate(long deckSid, long rorazSid, int index) =>
        Send(new ReqInvenUpdateDeck { deck_sid = deckSid, roraz_position = index, roraz_inven_sid = rorazSid });

    public ReqInvenRemoveDeck RequestInvenRemoveRorazInDeck(long deckSid, long rorazSid, int index, bool deckRorazRemoveAll) =>
        Send(new ReqInvenRemoveDeck
        {
            deck_sid = deckSid, roraz_position = index, roraz_inven_sid = rorazSid, is_removeall = deckRorazRemoveAll,
        });

    /// <summary>
    /// The array needs at least four entries, one for each slot in order; a shorter one throws
    /// before anything is sent, and further entries are ignored.
    /// </summary>
    public ReqInvenUpdateDeckSkillOrder RequestSkillOrder(long deckSid, int[] arrSkillOrder, bool repeat) =>
        Send(new ReqInvenUpdateDeckSkillOrder
        {
            deck_sid = deckSid,
            skill_order1 = arrSkillOrder[0],
            skill_order2 = arrSkillOrder[1],
            skill_order3 = arrSkillOrder[2],
            skill_order4 = arrSkillOrder[3],
            repeat = repeat,
        });

    public ReqInvenToggleLockRoraz RequestInvenRorazLock(long sid) =>
        Send(new ReqInvenToggleLockRoraz { inven_roraz_sid = sid });

    public ReqInvenReturnRoraz RequestInvenRorazReturn(long[] arrRorazSid) =>
        Send(new ReqInvenReturnRoraz { inven_roraz_sid_list = arrRorazSid });

    /// <summary>
    /// The tutorial state is read at the moment of the call and sent along, as in the other
    /// upgrades below.
    /// </summary>
    public ReqInvenUpgradeRorazExpWithItem RequestAwakeningLevelUp(long sid) =>
        Send(new ReqInvenUpgradeRorazExpWithItem { inven_roraz_sid = sid, tutorial = Tutorial });

    public ReqInvenDownAwakeningRoraz RequestAwakeningLevelDown(long sid) =>
        Send(new ReqInvenDownAwakeningRoraz { inven_roraz_sid = sid });

    /// <summary>
    /// Copies the list, so the caller may change its own afterwards without affecting the request.
    /// </summary>
    public ReqInvenReplayAwakeningRoraz RequestAwakeningReset(long sid, List<int> listIndex) =>
        Send(new ReqInvenReplayAwakeningRoraz { inven_roraz_sid = sid, awakening_list = [.. listIndex], tutorial = Tutorial });

    public ReqInvenUpgradeGradeRoraz RequestUpgradeRoraz(long sid) =>
        Send(new ReqInvenUpgradeGradeRoraz { inven_roraz_sid = sid, tutorial_flag = Tutorial ? 1 : 0 });

    /// <summary>
    /// The skill type goes out as given, so it must already be 1 or 2 as skill_gubun expects.
    /// </summary>
    public ReqInvenUpgradeRorazSkill RequestSkillLevelUp(long sid, int skillType) =>
        Send(new ReqInvenUpgradeRorazSkill { inven_roraz_sid = sid, skill_gubun = skillType, tutorial = Tutorial });

    public ReqSuperMango RequestSuperMango(long rorazSid) => Send(new ReqSuperMango { roraz_inven_sid = rorazSid });

    public ReqInvenUpdateRorazOptionCard RequestEquipCard(long rorazSid, int optCardIndex, int optCardKey) =>
        Send(new ReqInvenUpdateRorazOptionCard { roraz_inven_sid = rorazSid, option_index = optCardIndex, option_item_key = optCardKey });

    public ReqInvenRemoveRorazOptionCard RequestUnequipCard(long rorazSid, int optCardIndex) =>
        Send(new ReqInvenRemoveRorazOptionCard { inven_roraz_sid = rorazSid, option_index = optCardIndex });

    /// <summary>
    /// The list is handed over and not copied, so the caller should not go on changing it.
    /// </summary>
    public ReqInvenSalesItem RequestItemSellList(List<ReqSalesItem> listSellItem) =>
        Send(new ReqInvenSalesItem { sales_item_list = listSellItem });

    /// <summary>
    /// Takes the key first and the stack second, while RequestHatchEgg takes them the other way
    /// round. All are long, so the compiler does not notice a swap.
    /// </summary>
    public ReqInvenUseItem RequestItemUse(long itemKey, long itemSID) =>
        Send(new ReqInvenUseItem { inven_item_key = itemKey, StackSid = itemSID });

    public ReqInvenHatchEgg RequestHatchEgg(long sid, long key) =>
        Send(new ReqInvenHatchEgg { egg_item_key = key, StackSid = sid });

    /// <summary>
    /// Here the stack comes first and is kept for the reply only; the five card keys are what the
    /// server receives.
    /// </summary>
    public ReqInvenMysteryCube RequestUseMisteryCube(
        long useItemSID, int optCard1, int optCard2, int optCard3, int optCard4, int optCard5) =>
        Send(new ReqInvenMysteryCube
        {
            option_card_1 = optCard1,
            option_card_2 = optCard2,
            option_card_3 = optCard3,
            option_card_4 = optCard4,
            option_card_5 = optCard5,
            StackSid = useItemSID,
        });

    public void RequestInvenBuySlot(EItemCategory category)
    {
        // A card, for example, becomes OPTION, 102. A category without a box gives null, and then
        // no request is sent.
        ReqInvenAddBox.eBoxType? box = category switch
        {
            EItemCategory.Roraz => ReqInvenAddBox.eBoxType.RORAZ,
            EItemCategory.Egg => ReqInvenAddBox.eBoxType.EGG,
            EItemCategory.Card => ReqInvenAddBox.eBoxType.OPTION,
            EItemCategory.Item => ReqInvenAddBox.eBoxType.ITEM,
            _ => null,
        };
        if (box == null) return;
        // The category is stored beside the box type so that the handler of the reply need not
        // translate back.
        Send(new ReqInvenAddBox { inven_type = box.Value, Category = category });
    }
}
