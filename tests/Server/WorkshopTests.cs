using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class WorkshopTests : ServerTest
{
    const int Blanket = CBaseItem.Blanket, Booster = 6100002, Cube = 8100001, Hammer = 2200023, Timber = 2200022;

    public WorkshopTests() => Join("Mara");

    static ReqMakingMakingStart Order(int recipe, int slot = 1, bool lesson = false) =>
        new() { making_box_index = slot, item_key = recipe, item_count = 1, tutorial = lesson };

    static ReqMakingMakingImmediately Hurry(int recipe, bool lesson = false) =>
        new() { making_box_index = 1, item_key = recipe, tutorial = lesson };
    static ReqMakingMakingFinish Collect => new() { making_box_index = 1 };
    static ReqMakingMakingCancel Cancel => new() { making_box_index = 1 };

    void Pass(double seconds) => clock.Time = clock.Time.AddSeconds(seconds);
    double SecondsLeft => (DateTime.Parse(Ask(new ReqMakingGetMakingList()).data.makingList[0].expire_time) - clock.Time).TotalSeconds;

    void GiveMaterials(int recipe) => Arrange(player =>
    {
        foreach (var (key, count) in table_recipe.Data.GetItem(recipe)!.Materials()) player.AddItem(key, count);
    });

    [Fact]
    public void A_job_takes_materials_coins_and_time_and_yields_once()
    {
        Assert.Equal(eResult.NotExistItem, Result(Order(Cube)));
        Assert.Equal(eResult.NotExist, Result(Order(Blanket, slot: 4)));
        Assert.Equal([19, 9], Ask(Order(Hammer)).data.use_item_list.Select(stack => stack.count));
        Assert.Equal(9900, Goods(GOODS_TYPE_COIN));
        Assert.Equal(eResult.Failed, Result(Order(Blanket)));
        Pass(179);
        Assert.Equal(eResult.Failed, Result(Collect));
        Pass(1);
        var made = Ask(Collect).data;
        Assert.Equal((Hammer, made.jackpot, 2 + made.jackpot),
            (made.item_list[0].item_key, made.item_count, made.item_list[0].update_list_item[0].count));
        Assert.Equal(eResult.NotExist, Result(Collect));
        Assert.Equal(eResult.NotExist, Result(Hurry(Hammer)));
    }

    [Fact]
    public void Ten_portions_at_once_take_ten_times_as_much_and_the_night()
    {
        int timber = 0;
        Arrange(player => timber = player.CountOf(Timber));
        var order = Order(Blanket);
        order.item_count = 10;
        Assert.Equal(timber - 10, Ask(order).data.use_item_list[0].count);
        Assert.Equal((9150, 21600), (Goods(GOODS_TYPE_COIN), SecondsLeft));
        Pass(21600);
        var made = Ask(Collect).data;
        Assert.Equal(10 * made.jackpot, made.item_count);
        order.item_count = 3;
        Assert.Equal(eResult.Failed, Result(order));
    }

    [Theory]
    [InlineData(Hammer, 1)] // leaves some of each material
    [InlineData(Hammer, 10)] // takes the last iron
    [InlineData(Blanket, 1, true)]
    public void A_cancelled_job_gives_back_once_what_it_took(int recipe, int portions, bool lesson = false)
    {
        Arrange(player => player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_MAKING] = lesson ? 0 : 3);
        var order = Order(recipe, lesson: lesson);
        order.item_count = portions;
        var before = Belongings();
        Ask(order);
        Assert.Equal(lesson, before == Belongings());
        var returned = Ask(Cancel).data.use_item_list;
        Assert.Equal(lesson ? 0 : 2, returned.Count);
        Assert.Equal(before, Belongings());
        Assert.Equal(eResult.NotExist, Result(Cancel));
        Assert.Equal(before, Belongings());

        // what the lesson gave is no longer in that slot
        Ask(Order(Blanket));
        Ask(Cancel);
        Assert.Equal(before, Belongings());
    }

    /// <summary>The coins, and the stacks in the order of their kinds.</summary>
    string Belongings()
    {
        string all = "";
        Arrange(player => all = string.Join(' ', player.Bag.List
            .OrderBy(stack => stack.item_key)
            .Select(stack => $"{stack.item_key}×{stack.count}")
            .Prepend($"{player.Count(GOODS_TYPE_COIN)}")));
        return all;
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(119, 2)]
    [InlineData(120, 1)]
    [InlineData(500, 0)]
    [InlineData(-7200, 3)] // the clock was set back
    public void Finishing_at_once_costs_a_Kolva_for_each_minute_begun(int passed, int price)
    {
        Ask(Order(Hammer));
        Pass(passed);
        Ask(Hurry(Hammer));
        Assert.Equal(100 - price, Goods(GOODS_TYPE_KOLVA));
    }

    [Fact]
    public void Time_counts_double_for_as_long_as_the_boost_lasts()
    {
        GiveMaterials(Cube);
        Ask(Order(Cube));
        Ask(new ReqAccountUseBooster { use_item_key = Booster, use_item_count = 1 });
        Assert.Equal(3600, SecondsLeft);
        Pass(3000);
        Ask(Cancel);
        Ask(Order(Cube));
        Assert.Equal(7200 - 600, SecondsLeft);
        Ask(new ReqAccountUseBooster { use_item_key = Booster, use_item_count = 1 });
        Assert.Equal(3600, SecondsLeft);
    }

    [Theory]
    [InlineData(0, Blanket, true)]
    [InlineData(2, Blanket, false)]
    [InlineData(3, Blanket, false)]
    [InlineData(0, Hammer, false)]
    public void Only_the_blanket_of_an_open_lesson_is_free(int progress, int recipe, bool free)
    {
        Arrange(player => player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_MAKING] = progress);
        Assert.Equal(free, Ask(Order(recipe, lesson: true)).data.use_item_list.Count == 0);
        Ask(Hurry(recipe, lesson: true));
        Assert.Equal((free, free), (Goods(GOODS_TYPE_COIN) == 10_000, Goods(GOODS_TYPE_KOLVA) == 100));
    }

    [Fact]
    public void Slots_are_bought_one_after_another_up_to_the_last()
    {
        Assert.Equal(eResult.NotEnoughCoin, Result(new ReqMakingAddMakingBox()));
        Arrange(static player =>
        {
            player.Set(GOODS_TYPE_COIN, 20_000);
            player.Set(GOODS_TYPE_KOLVA, 301);
            player.AddItem(MoreRoom.Ticket, 1);
        });
        int[] ticketsTaken = [.. Enumerable.Range(0, 4).Select(_ => Ask(new ReqMakingAddMakingBox()).data.use_item_list.Count)];
        Assert.Equal([0, 1, 0, 0], ticketsTaken);
        Assert.Equal((0, 1), (Goods(GOODS_TYPE_COIN), Goods(GOODS_TYPE_KOLVA)));
        Assert.Equal(eResult.MakingMaximumBox, Result(new ReqMakingAddMakingBox()));
        Assert.Equal(Enumerable.Range(1, 7), Ask(new ReqMakingGetMakingList()).data.makingList.Select(slot => slot.idx));
    }
}
