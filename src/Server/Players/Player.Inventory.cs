using Game;
using QZO.TBL;

namespace Server;

/// <summary>A player's monsters.</summary>
[Stored("monsters")]
sealed class Monsters
{
    public List<AccountInventoryRorazVO> List = [];

    /// <summary>The sid of the monster that friends see and can borrow; 0 for none.</summary>
    public long Representative;
}

/// <summary>A player's stacks of eggs, option cards and items, and how often each kind's space was extended.</summary>
[Stored("bag")]
sealed class Bag
{
    public List<AccountInventoryVO> List = [];
    public Dictionary<int, int> Widened = [];
}

sealed partial class Player
{
    // types of stacks
    const int Eggs = AccountInventoryVO.INVENTORY_ITEM_TYPE_EGG;
    const int Cards = AccountInventoryVO.INVENTORY_ITEM_TYPE_OPT;
    const int Items = AccountInventoryVO.INVENTORY_ITEM_TYPE_ITEM;

    // groups of table_inven_extend
    const int MonsterGroup = 1, CardGroup = 2, ItemGroup = 3, EggGroup = 4;

    /// <summary>The initial space for monsters, and for stacks of each type: more than there can be.</summary>
    const int InitialMonsterSpace = 100, StackSpace = 999;

    public Monsters Monsters => Edit<Monsters>();
    public Bag Bag => Edit<Bag>();

    public AccountInventoryRorazVO Monster(long sid) =>
        Monsters.List.Find(monster => monster.sid == sid) ?? throw new RefusedException(eResult.NotExistRoraz);

    /// <summary>Converts a monster to the game's own class, which computes all its values.</summary>
    public static CRorazData ToRorazData(AccountInventoryRorazVO monster)
    {
        var data = new CRorazData(monster.roraz_key, monster.sid);
        data.Update(monster);
        return data;
    }

    public AccountInventoryRorazVO AddMonster(int key)
    {
        var row = TableManager.GetRoraz(key) ?? throw new RefusedException(eResult.TableError);
        var monster = new AccountInventoryRorazVO
        {
            sid = world.NewSid(),
            account_sid = Sid,
            roraz_key = key,
            skill_level = 1,
            leader_skill_level = 1,
            reg_date = FormatTime(now),
            random_cnt = row._random_count,
        };
        Monsters.List.Add(monster);
        AddToBook(key);
        return monster;
    }

    /// <summary>
    /// Removes a monster from the player and from every deck. Returns its option cards, which the caller has to give
    /// back.
    /// </summary>
    public List<int> ReleaseMonster(AccountInventoryRorazVO monster)
    {
        Monsters.List.Remove(monster);
        if (Monsters.Representative == monster.sid) Monsters.Representative = 0;
        RemoveFromDecks(monster.sid);
        return [.. ToRorazData(monster).m_OptCard!.Select(static card => card.nKey).Where(static card => card != 0)];
    }

    /// <summary>Adds items, and returns the record of that for the reply.</summary>
    public AccountInventoryAddItemVO AddItem(int key, int count)
    {
        var stack = Bag.List.Find(stack => stack.item_key == key);
        if (stack == null)
            Bag.List.Add(stack = new()
            {
                sid = world.NewSid(), account_sid = Sid, item_key = key, item_type = StackType(key),
                reg_date = FormatTime(now),
            });
        stack.count += count;
        return new() { update_list_item = [stack], item_key = key, item_type = stack.item_type, add_count = count };
    }

    public int CountItem(int item) => Read<Bag>().List.Find(stack => stack.item_key == item)?.count ?? 0;

    /// <summary>Removes items, or refuses if there are too few. Returns the stack, which may be empty then.</summary>
    public AccountInventoryVO TakeItem(int key, int count)
    {
        var stack = Bag.List.Find(stack => stack.item_key == key && stack.count >= count)
            ?? throw new RefusedException(eResult.NotExistItem);
        stack.count -= count;
        if (stack.count == 0) Bag.List.Remove(stack);
        return stack;
    }

    /// <summary>Returns the type of stack for an item. That of the item table is more specific.</summary>
    static int StackType(int key) => TableManager.GetItem(key)?._item_type switch
    {
        >= 1 and <= 10 => Eggs,
        >= 11 and <= 20 => Cards,
        >= 21 => Items,
        _ => throw new RefusedException(eResult.TableError),
    };

    /// <summary>The slots for a group of table_inven_extend, and how often they were extended.</summary>
    public (int Slots, int Step) Space(int group)
    {
        int step = Read<Bag>().Widened.GetValueOrDefault(group);
        int initial = group == MonsterGroup ? InitialMonsterSpace : StackSpace;
        return (initial + TableManager.GetInvenSlotList(group).Take(step).Sum(row => row._extend_count), step);
    }

    /// <summary>Pays for more space. Returns the stack of tickets if these were used, otherwise nothing.</summary>
    public List<AccountInventoryVO> PayForSpace(table_inven_extend.Data.Values step)
    {
        if ((EGoodsType)step._cost_type == EGoodsType.Craft) return [TakeItem(BagExpansion.Ticket, step._extend_cost)];
        Pay(GoodsKey((EGoodsType)step._cost_type), step._extend_cost);
        return [];
    }

    public bool HasRoomForMonster => Read<Monsters>().List.Count < Space(MonsterGroup).Slots;

    public ResInvenGetListAll AllInventory()
    {
        var list = new ResInvenGetListAll { result = eResult.Success, roraz_list = Read<Monsters>().List };
        (list.roraz_max, list.roraz_slot_number) = Space(MonsterGroup);
        (list.option_max, list.option_slot_number) = Space(CardGroup);
        (list.item_max, list.item_slot_number) = Space(ItemGroup);
        (list.egg_max, list.egg_slot_number) = Space(EggGroup);
        foreach (var stack in Read<Bag>().List)
        {
            var part = stack.item_type switch
            {
                Eggs => list.egg_list,
                Cards => list.option_list,
                _ => list.item_list,
            };
            part.Add(stack);
        }
        return list;
    }
}
