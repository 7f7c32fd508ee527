using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;
using static Game.ReqInvenAddBox;

namespace Tests.Server;

public sealed class BagTests : ServerTest
{
    const int Timber = 2200022, Iron = 2200024, Pearl = 2100002, StripedEgg = 3100003, GoldenEgg = 3100004;
    const int Cube = 8100001, Mango = 8200001, Card = 1110011;

    public BagTests() => Join("Mara");

    static IEnumerable<CBaseItem> Kinds => table_item.Data._list.Select(static row => new CBaseItem(row._key, 0));

    /// <summary>All that the player owns, as a text.</summary>
    string Holdings()
    {
        string all = "";
        Arrange(player => all = $"{Json.Write(player.AllInventory())} {player.Count(GOODS_TYPE_COIN)} {player.Count(GOODS_TYPE_KOLVA)}");
        return all;
    }

    void Refused<T>(ReqBase<T> request, eResult why = eResult.Failed) where T : ResponseEvent, new()
    {
        string before = Holdings();
        Assert.Equal(why, Result(request));
        Assert.Equal(before, Holdings());
    }

    static ReqInvenSalesItem Selling(params (long Key, int Count)[] lines) =>
        new() { sales_item_list = [.. lines.Select(static line => new ReqSalesItem { inven_item_key = line.Key, count = line.Count })] };

    [Fact]
    public void A_sale_with_one_bad_line_sells_nothing()
    {
        Refused(Selling());
        Refused(Selling((Iron, 1), (Timber, 0)));
        Refused(Selling((Iron, 1), (Timber, -5)));
        Refused(Selling((Iron, 1), (Timber, 21)), eResult.NotExistItem);
        Refused(Selling((Timber, 15), (Timber, 15)), eResult.NotExistItem);
        Refused(Selling((Iron, 1), (Pearl, 1)), eResult.NotExistItem);
        Refused(Selling((Timber + (1L << 32), 1)), eResult.NotExistItem);

        var sale = Ask(Selling((Iron, 1), (Timber, 20))).data;
        Assert.Equal((660, 10_660), (sale.coin, Goods(GOODS_TYPE_COIN)));
        Assert.Equal([9, 0], sale.sales_item_list.Select(static stack => stack.count));

        Arrange(static player => player.Set(GOODS_TYPE_COIN, int.MaxValue - 59));
        Refused(Selling((Iron, 1)));
    }

    [Fact]
    public void Each_thing_is_opened_only_in_its_own_way()
    {
        Arrange(static player => { foreach (int key in (int[])[Cube, Mango]) player.AddItem(key, 1); });
        foreach (int key in (int[])[Timber, StripedEgg, Card, Cube, Mango]) Refused(new ReqInvenUseItem { inven_item_key = key });
        foreach (int key in (int[])[Timber, Card, Cube]) Refused(new ReqInvenHatchEgg { egg_item_key = key });
        Refused(new ReqInvenHatchEgg { egg_item_key = GoldenEgg }, eResult.NotExistItem);
    }

    [Fact]
    public void Every_egg_hatches_and_every_box_opens()
    {
        Arrange(static player => player.AddItem(CBaseItem.Blanket, 100));
        foreach (var item in Kinds.Where(static item => item.eCategory == EItemCategory.Egg || item.nType is 101 or 102))
        {
            Arrange(player => player.AddItem(item.nKey, 1));
            var reward = item.eCategory == EItemCategory.Egg ? Ask(new ReqInvenHatchEgg { egg_item_key = item.nKey }).data.resReward
                : Ask(new ReqInvenUseItem { inven_item_key = item.nKey }).data.resReward;
            Assert.Equal(eResult.Success, reward.result);
            Assert.NotEmpty(CItemIcon.Of(reward));
        }
    }

    [Fact]
    public void A_box_gives_what_its_lot_says()
    {
        const int Crate = 8300004, CardBox = 8300005;
        Arrange(static player => Array.ForEach([Crate, CardBox], box => player.AddItem(box, 10)));
        List<CBaseItem> Open(int box, int draw)
        {
            ServerRandom.Source = new Rigged(draw);
            return Ask(new ReqInvenUseItem { inven_item_key = box }).data.resReward.item_list
                .ConvertAll(static thing => new CBaseItem(thing.item_key, 0));
        }
        // always timber and iron, and each of five shards in half of all crates
        Assert.Equal([7, 2], ((int[])[4999, 5000]).Select(draw => Open(Crate, draw).Count));
        // of a hundred cards 60 are of grade 2, 28 of grade 3, 10 of grade 4 and 2 of grade 5
        int[] draws = [0, 59, 60, 87, 88, 97, 98];
        Assert.Equal([2, 2, 3, 3, 4, 4, 5], draws.Select(draw => Open(CardBox, draw).Single().nGrade));
    }

    [Fact]
    public void An_egg_of_an_attribute_hatches_no_other() => Arrange(static player =>
    {
        foreach (var (egg, attribute) in ((int, EAttribute)[])[(3200001, EAttribute.Fire), (3200002, EAttribute.Water),
            (3200003, EAttribute.Wood), (3200004, EAttribute.Light), (3200005, EAttribute.Dark)])
        {
            int reward = new CBaseItem(egg, 0).nLinkID;
            var hatched = Enumerable.Range(0, 30).Select(_ => player.Reward(reward).roraz_list.Single().roraz_key);
            Assert.All(hatched, key => Assert.Equal((int)attribute, TableManager.GetRoraz(key)!._attribute));
        }
    });

    [Fact]
    public void Rainbow_eggs_bring_strangers_first_then_those_who_are_not_as_far_and_only_then_the_same_again()
    {
        const int RainbowEgg = 3100005, YoungPrismjelly = 1281134;
        int kinds = table_roraz.Data._list.Count(static row => row is { _grade: 6, _roraz_rarity: (int)ERorazRarity.Unique });
        Arrange(player =>
        {
            player.AddMonster(YoungPrismjelly);
            player.AddItem(CBaseItem.Blanket, 100);
            player.AddItem(RainbowEgg, kinds + 1);
        });
        List<int> hatched = [.. Enumerable.Range(0, kinds + 1)
            .Select(_ => Ask(new ReqInvenHatchEgg { egg_item_key = RainbowEgg }).data.resReward.roraz_list.Single().roraz_key)];
        Assert.Distinct(hatched[..kinds]);
        Assert.Equal(YoungPrismjelly / 10, hatched[kinds - 1] / 10);
        Assert.Contains(hatched[kinds], hatched[..kinds]);
    }

    [Fact]
    public void An_egg_waits_for_blankets_and_room()
    {
        var hatch = new ReqInvenHatchEgg { egg_item_key = StripedEgg };
        Arrange(static player => player.TakeItem(CBaseItem.Blanket, 4));
        Refused(hatch, eResult.NotExistItem);
        Arrange(static player =>
        {
            player.AddItem(CBaseItem.Blanket, 1);
            while (player.HasRoomForMonster) player.AddMonster(1021215);
        });
        Refused(hatch);
        Ask(new ReqInvenAddBox { inven_type = eBoxType.RORAZ });
        Assert.Equal([(StripedEgg, 0), (CBaseItem.Blanket, 0)],
            Ask(hatch).data.use_item_list.Select(static stack => (stack.item_key, stack.count)));
    }

    [Fact]
    public void The_cube_takes_itself_and_five_held_cards()
    {
        static ReqInvenMysteryCube With(int fifth) =>
            new() { option_card_1 = Card, option_card_2 = Card, option_card_3 = Card, option_card_4 = Card, option_card_5 = fifth };

        Arrange(static player => player.AddItem(Card, 3));
        Refused(With(1110016), eResult.NotExistItem);
        Arrange(static player => player.AddItem(Cube, 1));
        foreach (int fifth in (int[])[Card, 0, -1]) Refused(With(fifth), eResult.NotExistItem);
        Refused(With(Timber));

        var opened = Ask(With(1110016)).data;
        Assert.Equal([(Cube, 0), (Card, 0), (1110016, 0)], opened.use_item_list.Select(static stack => (stack.item_key, stack.count)));
        Assert.Equal(1, opened.add_item.add_count);
    }

    [Fact]
    public void The_stage_that_a_material_names_pays_it() => Arrange(static player =>
    {
        var stages = table_world.Data._list
            .Where(static row => row._clear_reward_key != 0)
            .ToLookup(static row => new CStageData(row._key).strName);
        foreach (var item in Kinds.Where(static item => item.eSubType == EItemSubType.Material))
        {
            var named = item.strDesc.Split(": ")[^1].Split(", ")[0].Split(" (");
            if (!named[0].Any(char.IsDigit)) continue; // it is found elsewhere
            int world = named is [_, var later] ? Enumerable.Range(1, 3).Single(i => later == TableManager.GetString(7000 + i) + ")") : 1;
            int prize = Assert.Single(stages[named[0]], row => row._type_1 == world)._clear_reward_key;
            Assert.Contains(item.nKey,
                Enumerable.Range(0, 200)
                    .SelectMany(_ => player.Reward(prize).item_list)
                    .Select(static won => won.item_key));
        }
    });

    [Fact]
    public void Room_for_creatures_costs_tickets_and_ends()
    {
        Arrange(static player => player.Bag.List.RemoveAll(static stack => stack.item_key == BagExpansion.Ticket));
        Arrange(static player => player.AddItem(BagExpansion.Ticket, 2));
        var widen = new ReqInvenAddBox { inven_type = eBoxType.RORAZ };
        Ask(widen);
        var second = Ask(widen).data;
        Assert.Equal((2, 110, 0), (second.box_slot_number, second.box_max_cnt, second.use_item_list.Single().count));
        Refused(widen, eResult.NotExistItem);
        Arrange(static player => player.Bag.Widened[1] = TableManager.GetInvenSlotList(1).Count);
        Refused(widen, eResult.NotExist);
        Refused(new ReqInvenAddBox { inven_type = (eBoxType)105 });
    }

    /// <summary>Room for them is neither wanting nor for sale.</summary>
    [Fact]
    public void The_bag_holds_every_kind_of_thing()
    {
        var bag = Ask(new ReqInvenGetListAll()).data;
        Assert.All((long[])[bag.egg_max, bag.option_max, bag.item_max], static room => Assert.True(room > table_item.Data._list.Count));
        foreach (var shelf in (eBoxType[])[eBoxType.EGG, eBoxType.OPTION, eBoxType.ITEM])
            Refused(new ReqInvenAddBox { inven_type = shelf }, eResult.NotExist);
    }
}
