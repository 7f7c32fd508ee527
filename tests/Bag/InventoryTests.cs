/*
 * Checks how CInventory stores, counts and sorts monsters and item stacks, and when it calls a
 * category full. The constructor fills the tables with small rows whose values follow from their
 * keys, so that expected orders can be worked out by hand. A test passes account objects built by
 * Monster or Stack to Init, AddRoraz or AddItem and then compares the listed IDs. xUnit creates a
 * new instance for each case, so the cases share no inventory.
 */
using Game;
using QZO.TBL;
using static Game.AccountInventoryVO;

namespace Tests;

public sealed class InventoryTests : StoreTest
{
    readonly CInventory inventory = new();

    public InventoryTests()
    {
        // Grades fall as keys rise (key 1 has grade 8, key 9 has 0), so sorting by grade and by
        // key give different results. Odd keys have base 1, even ones base 0.
        for (int key = 1; key <= 9; key++)
            AddRows<table_roraz.Data.Values>([new() { _key = key, _base_roraz = key % 2, _grade = (byte)(9 - key) }]);
        foreach (byte type in (byte[])[5, 11, 12, 22, 51, 63, 101])
            AddRows<table_item.Data.Values>([new()
            {
                _key = type, _item_type = type, _item_group = (byte)(type % 3), _name_key = type,
            }]);
    }

    static AccountInventoryRorazVO Monster(long sid, int key, int level = 0) =>
        new() { sid = sid, roraz_key = key, awakening = level };
    static AccountInventoryVO Stack(long sid, int key, int count, int type = INVENTORY_ITEM_TYPE_ITEM) =>
        new() { sid = sid, item_key = key, item_type = type, count = count };
    IEnumerable<long> Sids => inventory.GetRorazList().Select(roraz => roraz.m_nSID);

    [Fact]
    public void The_newest_monsters_come_first_even_if_added_later()
    {
        inventory.Init(new()
        {
            // one has an unknown key, and one no ID: they are left out
            roraz_list = [Monster(5, 1), Monster(9, 1), Monster(8, 99), Monster(0, 1), Monster(7, 1)],
        });
        Assert.Equal([9, 7, 5], Sids);
        inventory.AddRoraz(Monster(11, 2));
        Assert.Equal([11, 9, 7, 5], Sids);
        // Three monsters were accepted before it, so its index is 3: those left out use up no
        // index, and its place at the top doesn't matter.
        Assert.Equal(3, inventory.GetRoraz(11)!.m_nIndex);
    }

    [Fact]
    public void A_category_is_full_if_the_new_monsters_leave_no_free_slot()
    {
        inventory.Init(new()
        {
            roraz_max = 5, roraz_slot_number = 2,
            roraz_list = [.. Enumerable.Range(1, 4).Select(sid => Monster(sid, 1))],
        });
        Assert.Equal((2, 5),
            (inventory.GetSlotKey(EItemCategory.Roraz), inventory.GetMaxSlotCount(EItemCategory.Roraz)));
        // Four of five slots are taken: 4 + 1 reaches the maximum, which already counts as full,
        // while 4 + 0 does not. MAX isn't reported as full.
        Assert.Equal((false, true, false),
            (inventory.IsCheckFull(EItemCategory.Roraz, 0), inventory.IsCheckFull(EItemCategory.Roraz, 1),
                inventory.IsCheckFull(EItemCategory.MAX, 1)));
    }

    [Fact]
    public void A_monster_that_is_added_twice_keeps_its_object()
    {
        inventory.Init(new() { roraz_list = [Monster(1, 1), Monster(2, 1)] });
        var known = inventory.GetRoraz(2)!;
        known.m_bInsertDeck = true;
        inventory.AddRoraz(Monster(2, 1, 3));
        // The deck flag isn't part of the added data, so it survives only if the known object is
        // updated in place.
        Assert.Same(known, inventory.GetRoraz(2));
        Assert.Equal((3, true), (known.m_nAwakeningCount, known.m_bInsertDeck));
        inventory.AddRoraz(Monster(2, 4)); // raised to the next grade
        Assert.Equal(4, inventory.GetRoraz(2)!.m_nKey);
        Assert.Equal([2, 1], Sids);
    }

    [Fact]
    public void Monsters_in_use_do_not_count_as_free()
    {
        inventory.Init(new() { roraz_list = [.. Enumerable.Range(1, 5).Select(sid => Monster(sid, 3))] });
        inventory.GetRoraz(5)!.m_bInsertDeck = true;
        // 0 is a valid deck index, so it counts as in use.
        inventory.GetRoraz(4)!.m_nBrakkaDeckIndex = 0;
        inventory.GetRoraz(3)!.m_bLocked = true;
        inventory.GetRoraz(2)!.m_bInGuardDeck = true;
        // 5 and 4 are in decks and drop out; 3 and 2 still count, though locked or on guard.
        Assert.Equal((5, 3),
            (inventory.GetRorazCount(3, onlyUnused: false), inventory.GetRorazCount(3, onlyUnused: true)));
        // locked monsters and guards count as used here, too
        Assert.Equal((5, 1),
            (inventory.GetBaseRorazCount(1, onlyUnused: false), inventory.GetBaseRorazCount(1, onlyUnused: true)));
        // The argument is a base key, and key 3 has base 1. Of the monsters outside decks, the
        // highest ID wins, even a locked one.
        Assert.Equal(3, inventory.GetNotUseRoraz(1)!.m_nSID);
        Assert.Null(inventory.GetNotUseRoraz(0));
    }

    [Theory]
    [InlineData(ERorazSortMenu.Level, ESortOrder.ASC, "4 3 1 2")] // of the same level, the lower key comes first
    [InlineData(ERorazSortMenu.Level, ESortOrder.DESC, "2 1 3 4")]
    [InlineData(ERorazSortMenu.CurGrade, ESortOrder.ASC, "2 3 4 1")]
    [InlineData(ERorazSortMenu.BaseKey, ESortOrder.ASC, "4 3 1 2")]
    [InlineData(ERorazSortMenu.Index, ESortOrder.ASC, "1 2 3 4")]
    [InlineData((ERorazSortMenu)99, ESortOrder.ASC, "4 3 2 1")]
    public void Monsters_are_sorted_by_the_chosen_value(ERorazSortMenu menu, ESortOrder order, string sids)
    {
        // Monsters 1 to 4 have the levels 2 2 1 1, the grades 8 0 3 5 and the bases 1 1 0 0.
        // Descending order reverses ties as well, and an unknown menu value lists the highest ID
        // first in spite of ASC.
        inventory.Init(new() { roraz_list = [Monster(1, 1, 2), Monster(2, 9, 2), Monster(3, 6, 1), Monster(4, 4, 1)] });
        inventory.SetRorazSort(menu, order);
        Assert.Equal(sids, string.Join(' ', Sids));
    }

    [Fact]
    public void Stacks_change_their_count_and_disappear_at_0()
    {
        Assert.Equal(500, inventory.AddItem(Stack(1, 22, 500))!.nVolume);
        Assert.Null(inventory.AddItem(Stack(2, 22, 0)));
        Assert.Null(inventory.AddItem(Stack(3, 99, 1))); // an unknown key
        Assert.Null(inventory.AddItem(Stack(4, 22, 1, type: 25))); // an unknown type
        inventory.AddItem(Stack(5, 22, 400));
        inventory.AddItem(Stack(6, 22, int.MaxValue)); // at most 999 are shown
        // 500 + 400 + int.MaxValue doesn't fit into an int, so the sum mustn't wrap around before
        // it is capped.
        Assert.Equal((3, 999),
            (inventory.GetCurCount(EItemCategory.Item), inventory.GetItemVolume(EItemCategory.Item, 22)));
        // The whole stack goes, whatever count is passed; had only 1 been taken off, the volume
        // would still be 999. Adding a known ID then sets its count instead of raising it: 500 + 4
        // = 504.
        inventory.DelItem(Stack(6, 22, 1));
        inventory.AddItem(Stack(5, 22, 4));
        Assert.Equal(504, inventory.GetItemVolume(EItemCategory.Item, 22));
        Assert.Null(inventory.AddItem(Stack(1, 22, 0)));
        Assert.Equal([5], inventory.GetItemList(EItemCategory.Item).Select(item => item.nSID));
        Assert.Empty(inventory.GetItemList(EItemCategory.Roraz));
    }

    [Theory]
    [InlineData(EItemSortMenu.Material, ESortOrder.DESC, EItemSubType.Material, "5 2 4 3 1")]
    [InlineData(EItemSortMenu.Volume, ESortOrder.ASC, EItemSubType.MAX, "5 3 4 1 2")]
    public void Items_of_the_chosen_kind_come_first(EItemSortMenu menu, ESortOrder order, EItemSubType first, string sids)
    {
        foreach (var (sid, key, count) in (ReadOnlySpan<(int, int, int)>)[(1, 51, 7), (2, 22, 9), (3, 101, 2),
            (4, 51, 2), (5, 22, 1)])
        {
            inventory.AddItem(Stack(sid, key, count));
        }
        inventory.SetItemSort(menu, order, first);
        // Stacks 5 and 2 have key 22, the material, and the others follow by falling ID. With MAX
        // no kind is preferred: the volumes 1 2 2 7 9 decide, and of the two equal ones the lower
        // ID comes first.
        Assert.Equal(sids, string.Join(' ', inventory.GetItemList(EItemCategory.Item).Select(item => item.nSID)));
    }

    [Fact]
    public void Eggs_are_sorted_by_name_and_cards_by_colour()
    {
        AddRows<table_string.Data.Values>(new() { _key = 5, _en_US = "plum" }, new() { _key = 11, _en_US = "Pear" },
            new() { _key = 12, _en_US = "apple" });
        foreach (var (sid, key) in (ReadOnlySpan<(int, int)>)[(1, 5), (2, 11), (3, 12), (4, 11)])
        {
            inventory.AddItem(Stack(sid, key, 1, type: INVENTORY_ITEM_TYPE_EGG));
            inventory.AddItem(Stack(sid, key, 1, type: INVENTORY_ITEM_TYPE_OPT));
        }
        inventory.SetEggSlot(EEggSortMenu.Name, ESortOrder.ASC);
        // Case is ignored, or "Pear" would precede "apple"; the two pears follow by rising ID.
        Assert.Equal([3, 2, 4, 1], inventory.GetItemList(EItemCategory.Egg).Select(egg => egg.nSID));
        inventory.SetCardSort(ECardSortMenu.Atk, ESortOrder.DESC, EItemSubType.RedCard);
        Assert.Equal([4, 2, 3, 1], inventory.GetItemList(EItemCategory.Card).Select(card => card.nSID));
    }

    [Theory]
    [InlineData(5, EItemCategory.Egg, (EItemSubType)5, EBoostType.MAX)]
    [InlineData(12, EItemCategory.Card, EItemSubType.YellowCard, EBoostType.MAX)]
    [InlineData(17, EItemCategory.Card, EItemSubType.SpecialCard, EBoostType.MAX)]
    [InlineData(50, EItemCategory.Item, EItemSubType.Material, EBoostType.MAX)]
    [InlineData(63, EItemCategory.Item, EItemSubType.Consume, EBoostType.Banana)]
    [InlineData(66, EItemCategory.Item, EItemSubType.Consume, EBoostType.MAX)]
    [InlineData(110, EItemCategory.Item, EItemSubType.Useable, EBoostType.MAX)]
    [InlineData(111, EItemCategory.MAX, EItemSubType.Useable, EBoostType.MAX)]
    public void The_type_of_an_item_decides_its_category_and_use(
        byte type, EItemCategory category, EItemSubType use, EBoostType boost)
    {
        // 110 still counts as an item, while 111 has no category, though its use is Useable as
        // well. An egg's use is its type number, and sell type 5 yields no goods type.
        AddRows<table_item.Data.Values>([new() { _key = 1000, _item_type = type, _sell_type = 5 }]);
        var item = new CBaseItem(1000, 3);
        Assert.Equal((category, use, boost, EGoodsType.None),
            (item.eCategory, item.eSubType, item.eBoostType, item.eCvtSellType));
    }
}
