using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>The Moon Pond as the lobby shows it: challenges, records and the daily mission.</summary>
static class MoonPondOperations
{
    /// <summary>
    /// Returns the state of the pond. The client requests this in the lobby, so an open run was left and ends here. It
    /// pays all coins at a resting place, otherwise as after a defeat.
    /// </summary>
    public static ResMoonPondGetInfo Info(Player player, ReqMoonPondGetInfo request)
    {
        var pond = player.Edit<Pond>();
        var today = player.EditDaily<PondDay>();
        bool isCancelled = pond.Run is { HoldsChallenge: true } begun && begun.Day == player.Today && today.Games > 0;
        if (isCancelled) today.Games--;
        long wins = pond.Run?.Wins ?? 0;
        long coins = pond.EndRun(player);
        MailMissionReward(player);

        var best = Pond.BestOf(player, player.Today.AddDays(-1));
        return new()
        {
            account_sid = player.Sid,
            moonpond_chainPoint = today.BestChain,
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gameCount = today.Games,
            moonpond_isUndone = isCancelled,
            moonpond_paidChain = wins,
            moonpond_paidCoins = coins,
            deck_list = player.Read<Decks>().Of(ERorazDeckType.PondMoon),
            mbackday_account_sid = best.Person.Sid,
            mbackday_account_name = best.Person.Name,
            mbackday_account_level = best.Person.Level,
            mbackday_avatar_key = best.Person.Avatar,
            mbackday_maxChainCount = best.Figure,
        };
    }

    /// <summary>The key of today's mission, or NoMissionLeft when it is done.</summary>
    public static int MissionKey(Player player) =>
        player.EditDaily<PondDay>().IsMissionDone ? PondRules.NoMissionLeft
            : SystemValues.PondMissionRewards[player.Today.DayOfYear % SystemValues.PondMissionRewards.Length].Key;

    /// <summary>Gives the reward of today's mission if the best run of the day has just completed it.</summary>
    public static AccountInventoryAddItemVO GiveMissionReward(Player player) =>
        CompleteMission(player) is { } mission ? player.AddItem(mission._value_2, mission._value_3) : new();

    /// <summary>Completes today's mission if the best run of the day is long enough. Otherwise returns null.</summary>
    static table_system_value.Data.Values? CompleteMission(Player player)
    {
        var today = player.EditDaily<PondDay>();
        var mission = TableManager.GetSystemTable(MissionKey(player));
        if (mission == null || today.BestChain < mission._value_1) return null;
        today.IsMissionDone = true;
        return mission;
    }

    /// <summary>Mails the reward of today's mission if it was earned but not given yet.</summary>
    public static void MailMissionReward(Player player)
    {
        if (player.Read<PondDay>().Date != player.Today || CompleteMission(player) is not { } mission) return;
        player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS, AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM,
            mission._value_2, mission._value_3);
    }

    public static ResMoonPondDailyMissionList Mission(Player player, ReqMoonPondDailyMissionList request)
    {
        var today = player.EditDaily<PondDay>();
        return new() { mission_level = MissionKey(player), clear_count = today.BestChain, clear_yn = today.IsMissionDone };
    }

    /// <summary>Gives back all challenges of the day, for Kolva if any were used.</summary>
    public static ResMoonPondDailyMissionReSet Recharge(Player player, ReqMoonPondDailyMissionReSet request)
    {
        var today = player.EditDaily<PondDay>();
        if (today.Games > 0) player.Pay(AccountGoodsVO.GOODS_TYPE_KOLVA, SystemValues.PondRechargePrice);
        today.Games = 0;
        return new() { mission_level = MissionKey(player), complete_count = today.BestChain };
    }
}
