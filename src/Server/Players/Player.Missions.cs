using Game;
using QZO.TBL;

namespace Server;

/// <summary>Progress in the daily missions, by type of mission.</summary>
[Stored("missions-day")]
sealed class DayMissions : Daily
{
    public Dictionary<int, int> Counts = [];
    public List<int> Received = [];
}

sealed partial class Player
{
    /// <summary>Counts something that the player has done for the daily missions.</summary>
    public void AdvanceMissions(MissionGoal goal, int times = 1)
    {
        var missions = EditDaily<DayMissions>();
        missions.Counts[(int)goal] = missions.Counts.GetValueOrDefault((int)goal) + times;
    }

    /// <summary>The progress in a mission. One mission requires all the others.</summary>
    public int MissionProgress(table_daily_mission.Data.Values mission) =>
        mission._mission_type != (int)MissionGoal.AllMissions
            ? EditDaily<DayMissions>().Counts.GetValueOrDefault(mission._mission_type)
            : table_daily_mission.Data._list
                .Where(other => other != mission)
                .All(other => MissionProgress(other) >= other._mission_count)
                ? mission._mission_count
                : 0;

    /// <summary>At the end of a day, mails the rewards of finished missions that were not collected.</summary>
    public void MailMissionRewards()
    {
        if (Read<DayMissions>().Date != Today) return;
        var received = Edit<DayMissions>().Received;
        var uncollected = table_daily_mission.Data._list.FindAll(mission =>
            !received.Contains(mission._key) && MissionProgress(mission) >= mission._mission_count);
        var prizes = uncollected
            .GroupBy(static mission => mission._reward_type, static mission => mission._reward_value);
        foreach (var prize in prizes)
            SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS, prize.Key, amount: prize.Sum());
        received.AddRange(uncollected.ConvertAll(static mission => mission._key));
    }
}
