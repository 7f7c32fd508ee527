using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>The pond of moon as the lobby shows it: challenges, records and the mission of the day.</summary>
static class MoonPondOperations
{
    /// <summary>
    /// It is asked for in the lobby, so a run that is still open has been left. It ends here: all coins after a place
    /// to rest, otherwise what a defeat would leave.
    /// </summary>
    public static ResMoonPondGetInfo Info(Player player, ReqMoonPondGetInfo request)
    {
        var pond = player.Own<Pond>();
        var today = player.Daily<PondDay>();
        bool isUndone = pond.Run is { HoldsChallenge: true } begun && begun.Day == player.Today && today.Games > 0;
        if (isUndone) today.Games--;
        long left = pond.Run?.Wins ?? 0;
        long paid = pond.EndRun(player);
        MailMission(player);

        var best = Pond.BestOf(player, player.Today.AddDays(-1));
        return new()
        {
            account_sid = player.Sid,
            moonpond_chainPoint = today.BestChain,
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gameCount = today.Games,
            moonpond_isUndone = isUndone,
            moonpond_paidChain = left,
            moonpond_paidCoins = paid,
            deck_list = player.Read<Decks>().Of(ERorazDeckType.PondMoon),
            mbackday_account_sid = best.Person.Sid,
            mbackday_account_name = best.Person.Name,
            mbackday_account_level = best.Person.Level,
            mbackday_avatar_key = best.Person.Avatar,
            mbackday_maxChainCount = best.Figure,
        };
    }

    /// <summary>The key of today's mission, as long as it is not done.</summary>
    public static int MissionKey(Player player) =>
        player.Daily<PondDay>().IsMissionDone ? PondRules.NoMissionLeft
            : SystemValues.PondPresents[player.Today.DayOfYear % SystemValues.PondPresents.Length].Key;

    /// <summary>Gives the mission's present if today's best chain has just earned it.</summary>
    public static AccountInventoryAddItemVO RewardMission(Player player) =>
        EarnedMission(player) is { } mission ? player.AddItem(mission._value_2, mission._value_3) : new();

    static table_system_value.Data.Values? EarnedMission(Player player)
    {
        var today = player.Daily<PondDay>();
        if (TableManager.GetSystemTable(MissionKey(player)) is not { } mission || today.BestChain < mission._value_1) return null;
        today.IsMissionDone = true;
        return mission;
    }

    /// <summary>The present of a chain that was left before a place to rest comes by mail.</summary>
    public static void MailMission(Player player)
    {
        if (player.Read<PondDay>().Date != player.Today || EarnedMission(player) is not { } mission) return;
        player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS, AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM,
            mission._value_2, mission._value_3);
    }

    public static ResMoonPondDailyMissionList Mission(Player player, ReqMoonPondDailyMissionList request)
    {
        var today = player.Daily<PondDay>();
        return new() { mission_level = MissionKey(player), clear_count = today.BestChain, clear_yn = today.IsMissionDone };
    }

    /// <summary>Fills up the challenges of the day.</summary>
    public static ResMoonPondDailyMissionReSet Recharge(Player player, ReqMoonPondDailyMissionReSet request)
    {
        var today = player.Daily<PondDay>();
        if (today.Games > 0) player.Pay(AccountGoodsVO.GOODS_TYPE_KOLVA, SystemValues.PondRechargePrice);
        today.Games = 0;
        return new() { mission_level = MissionKey(player), complete_count = today.BestChain };
    }
}
