using Game;
using QZO.TBL;

namespace Server;

/// <summary>A player's monsters.</summary>
[Stored("monsters")]
sealed class Monsters
{
    public List<AccountInventoryRorazVO> List = [];

    /// <summary>The one that represents the player to friends.</summary>
    public long Representative;
}

/// <summary>A player's stacks of eggs, option cards and items, and how often the room for each kind was widened.</summary>
[Stored("bag")]
sealed class Bag
{
    public List<AccountInventoryVO> List = [];
    public Dictionary<int, int> Widened = [];
}

sealed partial class Player
{
    const int Eggs = AccountInventoryVO.INVENTORY_ITEM_TYPE_EGG;
    const int Cards = AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT;
    const int Items = AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM;

    /// <summary>Places before anything is bought: for creatures, and for stacks of each kind, of which there are fewer than that.</summary>
    const int FirstRoom = 100, RoomForStacks = 999;

    public Monsters Monsters => Own<Monsters>();
    public Bag Bag => Own<Bag>();

    public AccountInventoryRorazVO Monster(long sid) =>
        Monsters.List.Find(monster => monster.sid == sid) ?? throw new Refusal(eResult.NotExistRoraz);

    /// <summary>A monster with all its values, as the game works them out.</summary>
    public static CRorazData Described(AccountInventoryRorazVO monster)
    {
        var described = new CRorazData(monster.roraz_key, monster.sid);
        described.Update(monster);
        return described;
    }

    public AccountInventoryRorazVO AddMonster(int key)
    {
        var row = TableManager.GetRoraz(key) ?? throw new Refusal(eResult.TableError);
        var monster = new AccountInventoryRorazVO
        {
            sid = world.NewSid(),
            account_sid = Sid,
            roraz_key = key,
            skill_level = 1,
            leader_skill_level = 1,
            reg_date = Text(now),
            random_cnt = row._random_count,
        };
        Monsters.List.Add(monster);
        Collect(key);
        return monster;
    }

    /// <summary>
    /// Lets a monster go for good, also from every deck, and returns the cards that it wore, to be given back.
    /// </summary>
    public List<int> PartWith(AccountInventoryRorazVO monster)
    {
        Monsters.List.Remove(monster);
        if (Monsters.Representative == monster.sid) Monsters.Representative = 0;
        LeaveDecks(monster.sid);
        return [.. Described(monster).m_OptCard!.Select(static card => card.nKey).Where(static card => card != 0)];
    }

    /// <summary>Adds items and says so as replies do.</summary>
    public AccountInventoryAddItemVO AddItem(int key, int count)
    {
        var stack = Bag.List.Find(stack => stack.item_key == key);
        if (stack == null)
            Bag.List.Add(stack = new()
            {
                sid = world.NewSid(), account_sid = Sid, item_key = key, item_type = ItemKind(key),
                reg_date = Text(now),
            });
        stack.count += count;
        return new() { update_list_item = [stack], item_key = key, item_type = stack.item_type, add_count = count };
    }

    public int CountOf(int item) => Read<Bag>().List.Find(stack => stack.item_key == item)?.count ?? 0;

    /// <summary>Takes items and returns their stack, which is gone when it counts 0.</summary>
    public AccountInventoryVO TakeItem(int key, int count)
    {
        var stack = Bag.List.Find(stack => stack.item_key == key && stack.count >= count) ?? throw new Refusal(eResult.NotExistItem);
        if ((stack.count -= count) == 0) Bag.List.Remove(stack);
        return stack;
    }

    static int ItemKind(int key) => TableManager.GetItem(key)?._item_type switch
    {
        >= 1 and <= 10 => Eggs,
        >= 11 and <= 20 => Cards,
        >= 21 => Items,
        _ => throw new Refusal(eResult.TableError),
    };

    /// <summary>Places for a kind of things, by the group in the table of extensions.</summary>
    public (int Places, int Step) Room(int group)
    {
        int step = Read<Bag>().Widened.GetValueOrDefault(group);
        int first = group == 1 ? FirstRoom : RoomForStacks;
        return (first + TableManager.GetInvenSlotList(group).Take(step).Sum(row => row._extend_count), step);
    }

    /// <summary>Pays for more room, and returns the stack of tickets if it took some.</summary>
    public List<AccountInventoryVO> PayFor(table_inven_extend.Data.Values step)
    {
        if ((EGoodsType)step._cost_type == EGoodsType.Craft) return [TakeItem(MoreRoom.Ticket, step._extend_cost)];
        Pay(Counter((EGoodsType)step._cost_type), step._extend_cost);
        return [];
    }

    public bool HasRoomForMonster => Read<Monsters>().List.Count < Room(1).Places;

    public ResInvenGetListAll AllInventory()
    {
        var list = new ResInvenGetListAll { result = eResult.Success, roraz_list = Read<Monsters>().List };
        (list.roraz_max, list.roraz_slot_number) = Room(1);
        (list.option_max, list.option_slot_number) = Room(2);
        (list.item_max, list.item_slot_number) = Room(3);
        (list.egg_max, list.egg_slot_number) = Room(4);
        foreach (var stack in Read<Bag>().List)
            (stack.item_type == Eggs ? list.egg_list : stack.item_type == Cards ? list.option_list : list.item_list).Add(stack);
        return list;
    }
}
