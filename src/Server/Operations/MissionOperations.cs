/*
 * Lists the daily missions with the player's progress and pays out finished ones. Both requests
 * share the day's Received keys, which keep a mission from being paid twice.
 */
using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>The daily missions.</summary>
static class MissionOperations
{
    public static ResMissionList Missions(Player player, ReqMissionList request) => new()
    {
        list_mission = [.. table_daily_mission.Data._list.Select(mission => new ResMissionItem
        {
            result = eResult.Success,
            mission_sid = mission._key,
            complete_count = player.MissionProgress(mission),
            recv_reward = player.EditDaily<DayMissions>().Received.Contains(mission._key),
        })],
    };

    /// <summary>Gives the reward of a finished mission of the requested type.</summary>
    public static ResMissionAcquire AcquireMission(Player player, ReqMissionAcquire request)
    {
        var received = player.EditDaily<DayMissions>().Received;
        // The request names only a type, so the first finished and unpaid mission of that type is
        // taken. If two are finished, a second request pays the other one, and a third is refused.
        var mission = table_daily_mission.Data._list.Find(mission =>
            mission._mission_type == request.mission_type
                && !received.Contains(mission._key)
                && player.MissionProgress(mission) >= mission._mission_count)
            ?? throw new RefusedException(eResult.Failed);
        received.Add(mission._key);
        player.Add(Player.GoodsKeyOfReward(mission._reward_type), mission._reward_value);
        return new();
    }
}
