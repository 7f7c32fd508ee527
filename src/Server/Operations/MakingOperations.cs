/*
 * Runs the crafting slots: Start puts a job into a free slot, and Cancel, Collect or FinishNow
 * empties it again. The status alone tells whether a slot is busy, and the end time whether its
 * job is done. Requests reach the slots through Slots, which adds missing ones and corrects times
 * that lie in the future. Schedule sets the end time for new jobs and again when SpeedUp reacts to
 * a boost.
 */
using System.Globalization;
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;
using static Game.AccountMakingVO;

namespace Server.Operations;

/// <summary>The workshop.</summary>
static class MakingOperations
{
    // the steps of the lesson about the workshop
    const int LessonStarted = 1, LessonFinishedNow = 2;

    [Stored("workshop")]
    sealed class Workshop
    {
        public List<AccountMakingVO> Slots = [];
    }

    /// <summary>The player's crafting slots, numbered from 1.</summary>
    internal static List<AccountMakingVO> Slots(Player player)
    {
        var slots = player.Edit<Workshop>().Slots;
        while (slots.Count < SystemValues.CraftSlots) AddSlot(player, slots);
        // if the clock was set back, a job must not take longer because of that
        foreach (var job in slots.Where(slot => IsBusy(slot) && Time(slot.start_time) > player.Now))
        {
            // The end has to be moved before the start is overwritten, since the length of the job
            // comes from both. A job from 12:00 to 12:10 seen at 11:00 then runs from 11:00 to
            // 11:10.
            job.expire_time = Player.FormatTime(player.Now + (Time(job.expire_time) - Time(job.start_time)));
            job.start_time = Player.FormatTime(player.Now);
        }
        return slots;
    }

    /// <summary>
    /// The number follows from the length of the list, so slots have to be appended and never
    /// removed, or Slot would find the wrong one.
    /// </summary>
    static void AddSlot(Player player, List<AccountMakingVO> slots) =>
        slots.Add(new()
        {
            sid = player.World.NewSid(), account_sid = player.Sid, idx = slots.Count + 1,
            open_time = Player.FormatTime(player.Now),
        });

    public static ResMakingGetMakingList List(Player player, ReqMakingGetMakingList request) =>
        new() { makingList = Slots(player) };

    public static ResMakingAddMakingBox BuySlot(Player player, ReqMakingAddMakingBox request)
    {
        var slots = Slots(player);
        // The price step depends on the number of slots owned before the purchase, so it is looked
        // up before AddSlot. No further step means that the maximum is reached.
        var step = Crafting.NextSlot(slots.Count) ?? throw new RefusedException(eResult.MakingMaximumBox);
        AddSlot(player, slots);
        return new() { use_item_list = player.PayForSpace(step) };
    }

    public static ResMakingMakingStart Start(Player player, ReqMakingMakingStart request)
    {
        var slot = Slot(player, request.making_box_index);
        var recipe = Recipe(request.item_key);
        // One request starts one job. How many items it makes comes from the recipe, not from the
        // request.
        RefusedException.ThrowIf(IsBusy(slot) || request.item_count != 1);
        // The reply refers to the slot itself, so the changes made to it below are part of the
        // answer.
        var reply = new ResMakingMakingStart { makingVo = slot };
        // A free lesson skips both the materials and the price.
        if (!TryBookLesson(player, request.tutorial, recipe._key, LessonStarted))
        {
            reply.use_item_list =
                [.. recipe.Materials().Select(material => player.TakeItem(material.Key, material.Count))];
            if (recipe._cost_value > 0) player.Pay(Player.GoodsKeyOfReward(recipe._cost_type), recipe._cost_value);
        }
        slot.status = MAKING_STATUS_MAKING;
        slot.item_key = recipe._key;
        slot.item_count = recipe._make_count;
        slot.start_time = Player.FormatTime(player.Now);
        Schedule(player, slot, recipe._make_time);
        player.AdvanceMissions(MissionGoal.Crafted);
        return reply;
    }

    /// <summary>Cancels a job that is not done yet. What it has cost is lost.</summary>
    public static ResMakingMakingCancel Cancel(Player player, ReqMakingMakingCancel request)
    {
        var job = Job(player, request.making_box_index);
        // Cancel needs time left and Collect needs none, so a finished job cannot be cancelled by
        // mistake.
        RefusedException.ThrowIf(SecondsLeft(player, job) <= 0);
        return new() { makingVo = Clear(job) };
    }

    public static ResMakingMakingFinish Collect(Player player, ReqMakingMakingFinish request)
    {
        var job = Job(player, request.making_box_index);
        RefusedException.ThrowIf(SecondsLeft(player, job) > 0);
        return FinishJob<ResMakingMakingFinish>(player, job);
    }

    public static ResMakingMakingImmediately FinishNow(Player player, ReqMakingMakingImmediately request)
    {
        var job = Job(player, request.making_box_index);
        // The client has to name the item being made, so a request based on an outdated view of
        // the slot does not finish another job.
        RefusedException.ThrowIf(job.item_key != request.item_key, eResult.NotExist);
        if (!TryBookLesson(player, request.tutorial, job.item_key, LessonFinishedNow))
            player.Pay(GOODS_TYPE_KOLVA, Crafting.FinishNowPrice(SecondsLeft(player, job)));
        return FinishJob<ResMakingMakingImmediately>(player, job);
    }

    /// <summary>Makes running jobs end sooner after the boost has started or been extended.</summary>
    /// <param name="boostBefore">The seconds that the boost had left before that.</param>
    internal static void SpeedUp(Player player, int boostBefore)
    {
        // The remaining time is turned back into unboosted seconds, then scheduled with the new
        // boost. With 100 seconds left and 30 of them boosted before, the work left is 130
        // seconds. Jobs that are already done keep their end time.
        foreach (var job in Slots(player).Where(IsBusy))
            if (SecondsLeft(player, job) is > 0 and var remaining)
                Schedule(player, job, remaining + Math.Min(remaining, boostBefore)); // boosted seconds count twice
    }

    /// <summary>Sets the time at which a job ends.</summary>
    /// <param name="unboosted">The seconds that it takes without the boost.</param>
    static void Schedule(Player player, AccountMakingVO job, int unboosted)
    {
        int seconds = Crafting.Duration(unboosted, player.BoostSeconds(GOODS_TYPE_BOOSTER_MAKING));
        job.expire_time = Player.FormatTime(player.Now.AddSeconds(seconds));
    }

    static T FinishJob<T>(Player player, AccountMakingVO job) where T : ResMakingMakingFinish, new()
    {
        // One roll from 0 to 99 decides both bonuses, so their chances do not overlap. If the
        // percentages were 5 for triple and 20 for double, rolls 0 to 4 would triple, 5 to 24
        // would double and the rest would change nothing.
        int roll = ServerRandom.Source.Next(100) - SystemValues.CraftTriplePercent;
        int multiplier = roll < 0 ? 3 : roll < SystemValues.CraftDoublePercent ? 2 : 1;
        // Has to be computed before Clear, which resets the item and its count.
        int count = job.item_count * multiplier;
        var made = player.AddItem(Recipe(job.item_key)._make_item, count);
        player.Edit<Record>().inven_marking_count += count;
        return new() { makingVo = Clear(job), item_count = count, jackpot = multiplier, item_list = [made] };
    }

    /// <summary>
    /// Empties the slot in place. Its sid, number and opening time stay, so the player keeps the
    /// slot.
    /// </summary>
    static AccountMakingVO Clear(AccountMakingVO slot)
    {
        slot.status = MAKING_STATUS_OPEN;
        slot.item_key = 0;
        slot.item_count = 0;
        slot.start_time = "";
        slot.expire_time = "";
        return slot;
    }

    /// <summary>
    /// Books a step of the lesson about the workshop. Returns true if it is free: the first blanket can be started and
    /// finished immediately once.
    /// </summary>
    static bool TryBookLesson(Player player, bool isLesson, int recipe, int step) =>
        isLesson && recipe == CBaseItem.Blanket
            && LessonProgress.ReportProgress(player, ReqTutorial.TUTORIAL_TYPE_MAKING, step);

    static AccountMakingVO Slot(Player player, int number) =>
        Slots(player).Find(slot => slot.idx == number) ?? throw new RefusedException(eResult.NotExist);
    static AccountMakingVO Job(Player player, int number) =>
        Slot(player, number) is var slot && IsBusy(slot) ? slot : throw new RefusedException(eResult.NotExist);
    static table_recipe.Data.Values Recipe(int key) =>
        table_recipe.Data.GetItem(key) ?? throw new RefusedException(eResult.NotExist);
    static bool IsBusy(AccountMakingVO slot) => slot.status == MAKING_STATUS_MAKING;
    /// <summary>
    /// Rounds up, so a job with 0.2 seconds left still counts as running.
    /// </summary>
    static int SecondsLeft(Player player, AccountMakingVO job) =>
        (int)Math.Ceiling((Time(job.expire_time) - player.Now).TotalSeconds);
    /// <summary>
    /// Parsing throws on a text that is not a date, and a free slot has no times, so callers check
    /// IsBusy first.
    /// </summary>
    static DateTime Time(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture);
}
