/*
 * Answers requests about the bag: it lists the content, widens it, sells items, and opens boxes,
 * eggs and cubes. The operations that consume items first resolve the client's keys through
 * FindItem, which refuses unknown ones. They then check the kind of item, take it from the player
 * and give the reward that the item's table entry links to. The lists are all cut from the same
 * full inventory.
 */
using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>The bag: its content, more space, sales, and items that are opened or hatched.</summary>
static class BagOperations
{
    public static ResInvenGetListAll List(Player player, ReqInvenGetListAll request) => player.AllInventory();

    /// <summary>
    /// This and the three lists below each copy one category, with its limit and slot number, out
    /// of the full inventory.
    /// </summary>
    public static ResInvenGetRorazList Monsters(Player player, ReqInvenGetRorazList request)
    {
        var all = player.AllInventory();
        return new() { roraz_list = all.roraz_list, roraz_max = all.roraz_max, roraz_slot_number = all.roraz_slot_number };
    }

    public static ResInvenGetOptionCardList Cards(Player player, ReqInvenGetOptionCardList request)
    {
        var all = player.AllInventory();
        return new() { option_list = all.option_list, option_max = all.option_max, option_slot_number = all.option_slot_number };
    }

    public static ResInvenGetItemList Items(Player player, ReqInvenGetItemList request)
    {
        var all = player.AllInventory();
        return new() { item_list = all.item_list, item_max = all.item_max, item_slot_number = all.item_slot_number };
    }

    public static ResInvenGetEggList Eggs(Player player, ReqInvenGetEggList request)
    {
        var all = player.AllInventory();
        return new() { egg_list = all.egg_list, egg_max = all.egg_max, egg_slot_number = all.egg_slot_number };
    }

    public static ResInvenAddBox AddSpace(Player player, ReqInvenAddBox request)
    {
        // An enum from a request can hold any number, so undefined ones are refused before the
        // group is derived.
        RefusedException.ThrowIf(!Enum.IsDefined(request.inven_type));
        // Keeps the last two digits: 203 would give group 3.
        int group = (int)request.inven_type % 100; // that of table_inven_extend
        // Space is bought one step at a time. When the table has no row for the next step, the
        // group cannot grow further and the request is refused.
        int next = player.Space(group).Step + 1;
        var step = TableManager.GetInvenSlotList(group).Find(row => row._slot_number == next)
            ?? throw new RefusedException(eResult.NotExist);
        var reply = new ResInvenAddBox { use_item_list = player.PayForSpace(step) };
        // Stores the step reached, not a number of slots. It is set before Space is read again, so
        // that the reply shows the new limit.
        player.Bag.Widened[group] = next;
        (reply.box_max_cnt, reply.box_slot_number) = player.Space(group);
        return reply;
    }

    public static ResInvenSalesItem Sell(Player player, ReqInvenSalesItem request)
    {
        // The pattern also refuses a missing list, not just an empty one.
        RefusedException.ThrowIf(request.sales_item_list is not { Count: > 0 });
        var reply = new ResInvenSalesItem();
        var proceeds = new ResReward();
        foreach (var line in request.sales_item_list)
        {
            // Refuses a missing line and counts of 0 or less before anything of that line is
            // taken.
            RefusedException.ThrowIf(line is not { count: > 0 });
            var item = FindItem(line.inven_item_key);
            reply.sales_item_list.Add(player.TakeItem(item.nKey, line.count));
            // The price is a long so that the sum below cannot wrap: a balance of 2,000,000,000
            // and a price of 200,000,000 exceed the int limit and are refused.
            long price = Sale.Price(item, line.count);
            // otherwise the surplus would be lost
            RefusedException.ThrowIf(player.Count(Player.GoodsKey(item.eCvtSellType)) + price > int.MaxValue);
            // The check above keeps the price within int, so the cast loses nothing.
            player.AddToReward(proceeds, item.nSellGoodsType, 0, (int)price);
        }
        reply.coin = (int)proceeds.coin;
        reply.kolva = (int)proceeds.kolva;
        reply.manabit = (int)proceeds.manabit;
        reply.heart = (int)proceeds.heart;
        return reply;
    }

    public static ResInvenUseItem Use(Player player, ReqInvenUseItem request)
    {
        var box = FindItem(request.inven_item_key);
        // Cubes are refused here because they need five cards and go through OpenCube.
        RefusedException.ThrowIf(!box.IsUseableItem() || box.nType is CBaseItem.Cube or CBaseItem.Mango);
        // Initializers run in the order written, so the box is taken before its reward is given.
        return new() { use_item_list = [player.TakeItem(box.nKey, 1)], resReward = player.GiveReward(box.nLinkID) };
    }

    /// <summary>Hatches an egg. That takes as many blankets as its grade.</summary>
    public static ResInvenHatchEgg Hatch(Player player, ReqInvenHatchEgg request)
    {
        var egg = FindItem(request.egg_item_key);
        // Room for the monster is checked before the egg and the blankets are taken.
        RefusedException.ThrowIf(egg.eCategory != EItemCategory.Egg || !player.HasRoomForMonster);
        return new()
        {
            use_item_list = [player.TakeItem(egg.nKey, 1), player.TakeItem(CBaseItem.Blanket, egg.nGrade)],
            resReward = player.GiveReward(egg.nLinkID),
        };
    }

    public static ResInvenMysteryCube OpenCube(Player player, ReqInvenMysteryCube request)
    {
        int[] cards = [request.option_card_1, request.option_card_2, request.option_card_3, request.option_card_4,
            request.option_card_5];
        // FindItem refuses key 0, so all five places must be filled. The same card may appear more
        // than once.
        RefusedException.ThrowIf(cards.Any(static key => FindItem(key).eCategory != EItemCategory.Card));
        // The request names no cube, so the first one in table order that the player owns is used.
        var cube = table_item.Data._list
            .Find(row => row._item_type == CBaseItem.Cube && player.CountItem(row._key) > 0)
            ?? throw new RefusedException(eResult.NotExistItem);
        // Equal cards are taken together: 7, 7, 8, 9, 9 become two of 7, one of 8 and two of 9.
        // Single expects the reward to hold exactly one item entry and throws otherwise.
        return new()
        {
            use_item_list =
            [
                player.TakeItem(cube._key, 1),
                .. cards.CountBy(static key => key).Select(card => player.TakeItem(card.Key, card.Value)),
            ],
            add_item = player.GiveReward(cube._type_key).item_list.Single(),
        };
    }

    /// <summary>
    /// The range is checked before the cast, because a key such as 4294967297 could otherwise turn
    /// into 1. An nKey of 0 counts as an unknown item. No player is involved, so a result does not
    /// mean that the player owns the item.
    /// </summary>
    static CBaseItem FindItem(long key) =>
        key is > 0 and <= int.MaxValue && new CBaseItem((int)key, 0) is { nKey: not 0 } item
            ? item
            : throw new RefusedException(eResult.NotExistItem);
}
