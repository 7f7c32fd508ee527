/*
 * Checks what a player can do with the bag: sell items, hatch eggs, open boxes, trade cards
 * through a cube and buy more space. The constructor joins Mara, whose starting items several
 * expected counts rely on, and Arrange adds or removes what else a test needs. Refusals go through
 * AssertRefused, which compares two texts from Snapshot, so a request that fails halfway is
 * noticed. Random rewards are tested with a fixed roll or with many draws. Some tests walk through
 * the game's tables, so new rows are tested too.
 */
using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;
using static Game.ReqInvenAddBox;

namespace Tests.Server;

public sealed class BagTests : ServerTest
{
    /// <summary>
    /// Mara starts with 20 timber, 10 iron and one of each card, but without a pearl or a golden
    /// egg. The sales and the cube below depend on these amounts.
    /// </summary>
    const int Timber = 2200022, Iron = 2200024, Pearl = 2100002, StripedEgg = 3100003, GoldenEgg = 3100004;
    const int Cube = 8100001, Mango = 8200001, Card = 1110011, OtherCard = 1110016;

    public BagTests() => Join("Mara");

    /// <summary>
    /// The count of 0 does not matter, because these objects only serve to read the table data of
    /// each key.
    /// </summary>
    static IEnumerable<CBaseItem> AllItems => table_item.Data._list.Select(static row => new CBaseItem(row._key, 0));

    /// <summary>Everything that the player owns as text, to compare.</summary>
    string Snapshot()
    {
        // Joins the inventory as JSON with the counts of coins and kolva. The callback fills the
        // variable, so it has to run before Arrange returns.
        string all = "";
        Arrange(player => all = $"{Json.Write(player.AllInventory())} {player.Count(GOODS_TYPE_COIN)} {player.Count(GOODS_TYPE_KOLVA)}");
        return all;
    }

    /// <summary>
    /// The result code has to match as well: in these tests NotExistItem stands for something the
    /// player lacks, NotExist for space that cannot be bought, and Failed for the other refusals.
    /// </summary>
    void AssertRefused<T>(ReqBase<T> request, eResult expected = eResult.Failed) where T : ResponseEvent, new()
    {
        string before = Snapshot();
        Assert.Equal(expected, Result(request));
        Assert.Equal(before, Snapshot());
    }

    /// <summary>
    /// The key is a long here, which lets a test send one that does not fit into an int.
    /// </summary>
    static ReqInvenSalesItem SaleRequest(params (long Key, int Count)[] lines) =>
        new() { sales_item_list = [.. lines.Select(static line => new ReqSalesItem { inven_item_key = line.Key, count = line.Count })] };

    [Fact]
    public void A_sale_with_one_invalid_line_sells_nothing()
    {
        AssertRefused(SaleRequest());
        AssertRefused(SaleRequest((Iron, 1), (Timber, 0)));
        AssertRefused(SaleRequest((Iron, 1), (Timber, -5)));
        // The iron comes first in the mixed requests, so it would be gone if lines were sold while
        // later ones were still unchecked. With 20 timber, 21 are too many, and two lines of 15
        // are possible one by one but ask for 30 together.
        AssertRefused(SaleRequest((Iron, 1), (Timber, 21)), eResult.NotExistItem);
        AssertRefused(SaleRequest((Timber, 15), (Timber, 15)), eResult.NotExistItem);
        AssertRefused(SaleRequest((Iron, 1), (Pearl, 1)), eResult.NotExistItem);
        // Cut down to 32 bits this key would equal Timber, so the search for the item must not
        // shorten it.
        AssertRefused(SaleRequest((Timber + (1L << 32), 1)), eResult.NotExistItem);

        // One iron for 60 and 20 timber for 30 each make 660, on top of 10,000 coins. The answer
        // lists what is left of each stack, and a used up one appears with 0.
        var sale = Ask(SaleRequest((Iron, 1), (Timber, 20))).data;
        Assert.Equal((660, 10_660), (sale.coin, Goods(GOODS_TYPE_COIN)));
        Assert.Equal([9, 0], sale.sales_item_list.Select(static stack => stack.count));

        // With these coins the 60 for one iron would exceed the largest int by one. The sale is
        // refused as a whole, and the iron stays in the bag.
        Arrange(static player => player.Set(GOODS_TYPE_COIN, int.MaxValue - 59)); // iron sells for 60
        AssertRefused(SaleRequest((Iron, 1)));
    }

    [Fact]
    public void Items_can_only_be_used_with_the_request_for_their_type()
    {
        // The player must own the cube and the mango, or their refusal could come from a missing
        // item instead of the wrong request.
        Arrange(static player => { foreach (int key in (int[])[Cube, Mango]) player.AddItem(key, 1); });
        foreach (int key in (int[])[Timber, StripedEgg, Card, Cube, Mango])
            AssertRefused(new ReqInvenUseItem { inven_item_key = key });
        foreach (int key in (int[])[Timber, Card, Cube]) AssertRefused(new ReqInvenHatchEgg { egg_item_key = key });
        // The golden egg fits the request but is not in the bag, hence the other result.
        AssertRefused(new ReqInvenHatchEgg { egg_item_key = GoldenEgg }, eResult.NotExistItem);
    }

    [Fact]
    public void Every_egg_hatches_and_every_box_opens()
    {
        Arrange(static player => player.AddItem(CBaseItem.Blanket, 100));
        // The && binds before the ||: all eggs count, and from the other items those that can be
        // used, except cube and mango, which the plain use request refuses.
        var openable = AllItems
            .Where(static item => item.eCategory == EItemCategory.Egg
                || item.IsUseableItem() && item.nType is not (CBaseItem.Cube or CBaseItem.Mango));
        foreach (var item in openable)
        {
            Arrange(player => player.AddItem(item.nKey, 1));
            var reward = item.eCategory == EItemCategory.Egg ? Ask(new ReqInvenHatchEgg { egg_item_key = item.nKey }).data.resReward
                : Ask(new ReqInvenUseItem { inven_item_key = item.nKey }).data.resReward;
            Assert.Equal(eResult.Success, reward.result);
            Assert.NotEmpty(CItemIcon.Of(reward));
        }
    }

    [Fact]
    public void A_random_box_gives_its_items_with_the_right_chances()
    {
        const int Crate = 8300004, CardBox = 8300005;
        Arrange(static player => Array.ForEach([Crate, CardBox], box => player.AddItem(box, 10)));
        // Each opening gets a new source with the given roll, which makes the outcome exact. For
        // the crate 4999 is the last roll that still gives the shards, so timber, iron and five
        // shards make 7 items, while 5000 leaves only 2.
        List<CBaseItem> Open(int box, int roll)
        {
            ServerRandom.Source = new FixedRandom(roll);
            return Ask(new ReqInvenUseItem { inven_item_key = box }).data.resReward.item_list
                .ConvertAll(static thing => new CBaseItem(thing.item_key, 0));
        }
        // always timber and iron, and each of five shards in half of all crates
        Assert.Equal([7, 2], ((int[])[4999, 5000]).Select(roll => Open(Crate, roll).Count));
        // of a hundred cards 60 are of grade 2, 28 of grade 3, 10 of grade 4 and 2 of grade 5
        int[] rolls = [0, 59, 60, 87, 88, 97, 98];
        // The rolls lie on both sides of each border. The shares add up to 60, 88 and 98, so 59 is
        // the last roll for grade 2 and 60 the first for grade 3.
        Assert.Equal([2, 2, 3, 3, 4, 4, 5], rolls.Select(roll => Open(CardBox, roll).Single().nGrade));
    }

    [Fact]
    public void An_egg_of_an_attribute_hatches_only_that_attribute() => Arrange(static player =>
    {
        foreach (var (egg, attribute) in ((int, EAttribute)[])[(3200001, EAttribute.Fire), (3200002, EAttribute.Water),
            (3200003, EAttribute.Wood), (3200004, EAttribute.Light), (3200005, EAttribute.Dark)])
        {
            // The link of the egg is the key of its reward, which is given here directly, without
            // egg or blankets. Select is lazy, so the 30 draws only happen while Assert.All goes
            // through them.
            int reward = new CBaseItem(egg, 0).nLinkID;
            var hatched = Enumerable.Range(0, 30).Select(_ => player.GiveReward(reward).roraz_list.Single().roraz_key);
            Assert.All(hatched, key => Assert.Equal((int)attribute, TableManager.GetRoraz(key)!._attribute));
        }
    });

    [Fact]
    public void Rainbow_eggs_hatch_new_kinds_first_then_higher_grades_and_only_then_duplicates()
    {
        const int RainbowEgg = 3100005, YoungPrismjelly = 1281134;
        // There are as many eggs as monsters of this kind in the table, plus one that can only
        // bring a duplicate.
        int kinds = table_roraz.Data._list.Count(static row => row is { _grade: 6, _roraz_rarity: (int)ERorazRarity.Unique });
        Arrange(player =>
        {
            // Owning the young form makes this kind no longer new, so its higher form has to wait
            // until the other kinds have hatched.
            player.AddMonster(YoungPrismjelly);
            player.AddItem(CBaseItem.Blanket, 100);
            player.AddItem(RainbowEgg, kinds + 1);
        });
        List<int> hatched = [.. Enumerable.Range(0, kinds + 1)
            .Select(_ => Ask(new ReqInvenHatchEgg { egg_item_key = RainbowEgg }).data.resReward.roraz_list.Single().roraz_key)];
        Assert.Distinct(hatched[..kinds]);
        // Dividing by 10 drops the last digit, 1281134 becomes 128113, and two grades of one kind
        // compare as equal. The last distinct monster must therefore be the higher form of the one
        // already owned.
        Assert.Equal(YoungPrismjelly / 10, hatched[kinds - 1] / 10);
        Assert.Contains(hatched[kinds], hatched[..kinds]);
    }

    [Fact]
    public void An_egg_hatches_only_with_enough_blankets_and_space()
    {
        var hatch = new ReqInvenHatchEgg { egg_item_key = StripedEgg };
        // This leaves one blanket too few. Adding one below makes exactly enough, so the second
        // refusal can only come from the full space, and the hatching at the end brings the
        // blankets to 0.
        Arrange(static player => player.TakeItem(CBaseItem.Blanket, 4));
        AssertRefused(hatch, eResult.NotExistItem);
        Arrange(static player =>
        {
            player.AddItem(CBaseItem.Blanket, 1);
            while (player.HasRoomForMonster) player.AddMonster(1021215);
        });
        AssertRefused(hatch);
        Ask(new ReqInvenAddBox { inven_type = eBoxType.RORAZ });
        Assert.Equal([(StripedEgg, 0), (CBaseItem.Blanket, 0)],
            Ask(hatch).data.use_item_list.Select(static stack => (stack.item_key, stack.count)));
    }

    [Fact]
    public void A_cube_uses_up_itself_and_five_cards_that_the_player_has()
    {
        static ReqInvenMysteryCube CubeRequest(int fifthCard) => new()
        {
            option_card_1 = Card, option_card_2 = Card, option_card_3 = Card, option_card_4 = Card,
            option_card_5 = fifthCard,
        };

        // Four cards and the other one are now there, so the first refusal is due to the missing
        // cube. With the cube, a fifth equal card is one too many, 0 and -1 are no items, and
        // timber is owned but is not a card.
        Arrange(static player => player.AddItem(Card, 3));
        AssertRefused(CubeRequest(OtherCard), eResult.NotExistItem);
        Arrange(static player => player.AddItem(Cube, 1));
        foreach (int fifthCard in (int[])[Card, 0, -1]) AssertRefused(CubeRequest(fifthCard), eResult.NotExistItem);
        AssertRefused(CubeRequest(Timber));

        var opened = Ask(CubeRequest(OtherCard)).data;
        Assert.Equal([(Cube, 0), (Card, 0), (OtherCard, 0)],
            opened.use_item_list.Select(static stack => (stack.item_key, stack.count)));
        Assert.Equal(1, opened.add_item.add_count);
    }

    [Fact]
    public void A_material_can_drop_in_the_stage_that_its_description_names() => Arrange(static player =>
    {
        // Stages of different worlds can share a name, so one name may lead to several rows, and
        // _type_1 picks the right one below.
        var stages = table_world.Data._list
            .Where(static row => row._clear_reward_key != 0)
            .ToLookup(static row => new CStageData(row._key).strName);
        foreach (var item in AllItems.Where(static item => item.eSubType == EItemSubType.Material))
        {
            // such as "From: Clover Hill 1-1 (Hard), the workshop"
            var named = item.strDesc.Split(": ")[^1].Split(", ")[0].Split(" (");
            if (!named[0].Any(char.IsDigit)) continue; // the material is found elsewhere
            // Splitting at the opening bracket leaves "Hard)" in named[1], so the closing bracket
            // is added to the world's name before comparing. Single fails if no world or more than
            // one fits.
            int world = Enumerable.Range(1, 3).Single(i => named[1] == TableManager.GetString(7000 + i) + ")");
            int prize = Assert.Single(stages[named[0]], row => row._type_1 == world)._clear_reward_key;
            // The drop depends on chance, hence the 200 draws. Where a description names several
            // places, only the first is tested.
            Assert.Contains(item.nKey,
                Enumerable.Range(0, 200)
                    .SelectMany(_ => player.GiveReward(prize).item_list)
                    .Select(static won => won.item_key));
        }
    });

    [Fact]
    public void More_space_for_monsters_costs_tickets_and_has_a_limit()
    {
        // Removes the tickets from the start, so that exactly two are there and the third attempt
        // finds none.
        Arrange(static player => player.Bag.List.RemoveAll(static stack => stack.item_key == BagExpansion.Ticket));
        Arrange(static player => player.AddItem(BagExpansion.Ticket, 2));
        var widen = new ReqInvenAddBox { inven_type = eBoxType.RORAZ };
        Ask(widen);
        var second = Ask(widen).data;
        Assert.Equal((2, 110, 0), (second.box_slot_number, second.box_max_cnt, second.use_item_list.Single().count));
        AssertRefused(widen, eResult.NotExistItem);
        // No ticket is left here, and yet the answer is NotExist: the limit is reported before the
        // missing ticket.
        Arrange(static player => player.Bag.Widened[1] = TableManager.GetInvenSlotList(1).Count);
        AssertRefused(widen, eResult.NotExist);
        AssertRefused(new ReqInvenAddBox { inven_type = (eBoxType)105 });
    }

    /// <summary>There is always enough space for these, so no more can be bought.</summary>
    [Fact]
    public void The_bag_has_space_for_every_item()
    {
        var bag = Ask(new ReqInvenGetListAll()).data;
        // With more places than rows in the item table, one stack of each item fits.
        Assert.All((long[])[bag.egg_max, bag.option_max, bag.item_max],
            static room => Assert.True(room > table_item.Data._list.Count));
        foreach (var type in (eBoxType[])[eBoxType.EGG, eBoxType.OPTION, eBoxType.ITEM])
            AssertRefused(new ReqInvenAddBox { inven_type = type }, eResult.NotExist);
    }
}
