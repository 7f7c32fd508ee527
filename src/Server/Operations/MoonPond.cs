/*
 * Shows the state of the pond and the mission of the day. Chains are kept in Pond for good, while
 * games and mission clears are counted in PondDay for one day. Yesterday's best player and the
 * mission are worked out from the date, so they stay the same all day without being stored.
 */
using Game;

namespace Server.Operations;

/// <summary>The pond of moon.</summary>
static class MoonPondOperations
{
    const int FirstMission = 701, Missions = 5;

    [Stored("pond")]
    sealed class Pond
    {
        public int Chain, BestChain;
    }

    [Stored("pond-day")]
    sealed class PondDay : Daily
    {
        public int Games, MissionClears;
    }

    public static ResMoonPondGetInfo Info(Player player, ReqMoonPondGetInfo request)
    {
        var pond = player.Own<Pond>();
        var info = new ResMoonPondGetInfo
        {
            account_sid = player.Sid,
            moonpond_chainPoint = pond.Chain,
            moonpond_maxChainPoint = pond.BestChain,
            moonpond_today_gameCount = player.Daily<PondDay>().Games,
            deck_list = player.Own<Decks>().List.FindAll(deck => deck.deck_type is >= AccountDeckVO.DECK_TYPE_MOONPOND_1 and <= AccountDeckVO.DECK_TYPE_MOONPOND_4),
        };
        // who was best yesterday: another of the computer's players each day
        if (Altar.Ranking(player).Where(other => other.IsComputer).ToList() is { Count: > 0 } rivals)
        {
            // Day 20000 with 3 rivals picks index 2 and gives a chain of 8 + 1 = 9. The chain runs
            // from 8 to 14.
            int day = (player.Today - DateTime.UnixEpoch).Days;
            var best = rivals[day % rivals.Count];
            var profile = player.World.Glance<Profile>(best.Sid);
            (info.mbackday_account_sid, info.mbackday_account_name) = (best.Sid, profile.CalledName);
            (info.mbackday_account_level, info.mbackday_avatar_key, info.mbackday_maxChainCount) = (profile.Level, profile.Avatar, 8 + day % 7);
        }
        return info;
    }

    public static ResMoonPondDailyMissionList Mission(Player player, ReqMoonPondDailyMissionList request)
    {
        // The keys 701 to 705 take turns: day 33 of the year gives 701 + 3 = 704.
        int mission = FirstMission + player.Today.DayOfYear % Missions, clears = player.Daily<PondDay>().MissionClears;
        return new() { mission_level = mission, clear_count = clears, clear_yn = clears >= new SystemValue(mission, 1) };
    }
}
