/*
 * Covers the workshop from order to collection: costs, waiting time, random extra output,
 * cancelling, finishing early, boosts, the free lesson and buying slots. Every test begins with a
 * newly joined Mara, whose 10,000 coins, 100 Kolva and first materials the expected numbers build
 * on. A job is started with StartRequest, PassTime moves the clock, and the job ends through
 * Collect, Cancel or FinishNowRequest, which all act on slot 1. GiveMaterials has to come before
 * an order whose materials she does not own.
 */
using Game;
using QZO.TBL;
using Server;
using Server.Operations;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class WorkshopTests : ServerTest
{
    const int Blanket = CBaseItem.Blanket, Booster = 6100002, Cube = 8100001, Hammer = 2200023, RedMask = 9100001;

    public WorkshopTests() => Join("Mara");

    static ReqMakingMakingStart StartRequest(int recipe, int slot = 1, bool lesson = false) =>
        new() { making_box_index = slot, item_key = recipe, item_count = 1, tutorial = lesson };

    static ReqMakingMakingImmediately FinishNowRequest(int recipe, bool lesson = false) =>
        new() { making_box_index = 1, item_key = recipe, tutorial = lesson };
    static ReqMakingMakingFinish Collect => new() { making_box_index = 1 };
    static ReqMakingMakingCancel Cancel => new() { making_box_index = 1 };

    /// <summary>
    /// Subtracts the test clock from the end time that the server reports for the first slot, so a
    /// job must be running there.
    /// </summary>
    double SecondsLeft =>
        (DateTime.Parse(Ask(new ReqMakingGetMakingList()).data.makingList[0].expire_time) - clock.Time).TotalSeconds;

    void GiveMaterials(int recipe) => Arrange(player =>
    {
        foreach (var (key, count) in table_recipe.Data.GetItem(recipe)!.Materials()) player.AddItem(key, count);
    });

    [Fact]
    public void A_workshop_job_costs_materials_coins_and_time_and_is_collected_once()
    {
        Assert.Equal(eResult.NotExistItem, Result(StartRequest(Cube)));
        Assert.Equal(eResult.NotExist, Result(StartRequest(Blanket, slot: 4)));
        // The counts in the reply are what is left in the bag, not what was used: the 19 pieces of
        // timber here become 15 after the mask.
        Assert.Equal([19, 9], Ask(StartRequest(Hammer)).data.use_item_list.Select(stack => stack.count));
        Assert.Equal(9900, Goods(GOODS_TYPE_COIN));
        // a mask takes four pieces of timber
        Assert.Equal(15, Ask(StartRequest(RedMask, slot: 2)).data.use_item_list.Single().count);
        Assert.Equal(eResult.Failed, Result(StartRequest(Blanket)));
        PassTime(179); // a hammer takes three minutes
        Assert.Equal(eResult.Failed, Result(Collect));
        PassTime(1);
        Assert.Equal(eResult.Failed, Result(Cancel)); // a finished job cannot be cancelled
        var made = Ask(Collect).data;
        // jackpot is the factor by which the output was multiplied, so it equals the number of
        // hammers made. Two were in the bag before.
        Assert.Equal((Hammer, made.jackpot, 2 + made.jackpot),
            (made.item_list[0].item_key, made.item_count, made.item_list[0].update_list_item[0].count));
        Assert.Equal(eResult.NotExist, Result(Collect));
        Assert.Equal(eResult.NotExist, Result(FinishNowRequest(Hammer)));
    }

    [Fact]
    public void Water_is_made_in_threes_with_a_2_percent_chance_to_triple_and_8_percent_to_double()
    {
        const int Water = Attack_Item.Water;
        // Rolls 0 and 1 triple the three waters to 9, rolls 2 to 9 double them to 6, and from 10
        // on they stay 3.
        Assert.Equal([9, 9, 6, 6, 3, 3], ((int[])[0, 1, 2, 9, 10, 99]).Select(roll =>
        {
            GiveMaterials(Water);
            Ask(StartRequest(Water));
            PassTime(120);
            // Set just before collecting, because that is when the roll is made.
            ServerRandom.Source = new FixedRandom(roll);
            var made = Ask(Collect).data;
            Assert.Equal((made.item_count, 3 * made.jackpot), (made.item_list[0].add_count, made.item_count));
            return made.item_count;
        }));
    }

    [Fact]
    public void A_workshop_order_is_for_one_portion_but_older_jobs_of_ten_still_pay()
    {
        var order = StartRequest(Blanket);
        foreach (int portions in new[] { 0, 10 })
        {
            order.item_count = portions;
            Assert.Equal(eResult.Failed, Result(order));
        }
        Ask(StartRequest(Blanket));
        // An order for ten is refused, so the count is changed in the stored job. Slot 1 has index
        // 0 there.
        Arrange(static player => MakingOperations.Slots(player)[0].item_count = 10);
        PassTime(60);
        var made = Ask(Collect).data;
        Assert.Equal(10 * made.jackpot, made.item_count);
    }

    [Fact]
    public void A_cancelled_job_is_not_refunded_but_counts_for_the_mission()
    {
        Ask(StartRequest(Hammer));
        // Taken after the order has been paid, so equality after the cancel means that nothing
        // came back.
        string before = Snapshot();
        Ask(Cancel);
        Assert.Equal(eResult.NotExist, Result(Cancel));
        Assert.Equal(before, Snapshot());
        Assert.Equal(1, Ask(new ReqMissionList()).data.list_mission.Single(CountsOrders).complete_count);

        static bool CountsOrders(ResMissionItem mission) =>
            table_daily_mission.Data.GetItem(mission.mission_sid)!._mission_type == (int)MissionGoal.Crafted;
    }

    /// <summary>The player's coins and items as text, to compare.</summary>
    string Snapshot()
    {
        string all = "";
        Arrange(player => all = string.Join(' ', player.Bag.List
            .OrderBy(stack => stack.item_key)
            .Select(stack => $"{stack.item_key}×{stack.count}")
            .Prepend($"{player.Count(GOODS_TYPE_COIN)}")));
        return all;
    }

    /// <summary>
    /// A hammer takes 180 seconds. After 119 there are 61 left, which cost 2; after 120 there are
    /// 60, which cost 1. With the clock set back, the price stays at the 3 of a whole job.
    /// </summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(119, 2)]
    [InlineData(120, 1)]
    [InlineData(500, 0)]
    [InlineData(-7200, 3)] // the clock was set back
    public void Finishing_a_job_immediately_costs_a_Kolva_for_each_minute_or_part_of_it(int passed, int price)
    {
        Ask(StartRequest(Hammer));
        PassTime(passed);
        Ask(FinishNowRequest(Hammer));
        Assert.Equal(100 - price, Goods(GOODS_TYPE_KOLVA));
    }

    [Fact]
    public void A_workshop_job_runs_twice_as_fast_while_the_boost_lasts()
    {
        GiveMaterials(Cube);
        Ask(StartRequest(Cube));
        Ask(new ReqAccountUseBooster { use_item_key = Booster, use_item_count = 1 });
        Assert.Equal(3600, SecondsLeft);
        PassTime(3000);
        Ask(Cancel);
        GiveMaterials(Cube);
        Ask(StartRequest(Cube));
        // The boost lasts 3600 seconds, so 600 are left. They do 1200 of the cube's 7200 seconds,
        // and the other 6000 run at normal speed: 600 + 6000 = 6600.
        Assert.Equal(7200 - 600, SecondsLeft);
        Ask(new ReqAccountUseBooster { use_item_key = Booster, use_item_count = 1 });
        Assert.Equal(3600, SecondsLeft);
    }

    [Theory]
    [InlineData(0, Blanket, true)]
    [InlineData(2, Blanket, false)]
    [InlineData(3, Blanket, false)]
    [InlineData(0, Hammer, false)]
    public void Only_the_blanket_of_an_unfinished_lesson_is_free(int progress, int recipe, bool free)
    {
        Arrange(player => player.Profile.Tutorials[ReqTutorial.TUTORIAL_TYPE_MAKING] = progress);
        Assert.Equal(free, Ask(StartRequest(recipe, lesson: true)).data.use_item_list.Count == 0);
        Ask(FinishNowRequest(recipe, lesson: true));
        // Coins and Kolva must both be untouched if the job was free, and both reduced if it was
        // not, so the lesson covers the early finish as well as the start.
        Assert.Equal((free, free), (Goods(GOODS_TYPE_COIN) == 10_000, Goods(GOODS_TYPE_KOLVA) == 100));
    }

    [Fact]
    public void Workshop_slots_are_bought_one_after_another_up_to_the_last()
    {
        Assert.Equal(eResult.NotEnoughCoin, Result(new ReqMakingAddMakingBox()));
        Arrange(static player =>
        {
            player.Set(GOODS_TYPE_COIN, 20_000);
            player.Set(GOODS_TYPE_KOLVA, 301);
            player.AddItem(BagExpansion.Ticket, 1);
        });
        int[] ticketsTaken =
            [.. Enumerable.Range(0, 4).Select(_ => Ask(new ReqMakingAddMakingBox()).data.use_item_list.Count)];
        Assert.Equal([0, 1, 0, 0], ticketsTaken);
        // Together the four slots cost 20,000 coins, 300 Kolva and one ticket, which went for the
        // second. With the three slots of a new player that makes seven.
        Assert.Equal((0, 1), (Goods(GOODS_TYPE_COIN), Goods(GOODS_TYPE_KOLVA)));
        Assert.Equal(eResult.MakingMaximumBox, Result(new ReqMakingAddMakingBox()));
        Assert.Equal(Enumerable.Range(1, 7),
            Ask(new ReqMakingGetMakingList()).data.makingList.Select(slot => slot.idx));
    }
}
