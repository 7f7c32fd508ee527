using Game;
using QZO.TBL;

namespace Server;

/// <summary>Progress in the missions of the day, by the kind of mission.</summary>
[Stored("missions-day")]
sealed class DayMissions : Daily
{
    public Dictionary<int, int> Counts = [];
    public List<int> Received = [];
}

sealed partial class Player
{
    /// <summary>Counts a deed for the missions of the day.</summary>
    public void Did(Deed deed, int times = 1)
    {
        var missions = Daily<DayMissions>();
        missions.Counts[(int)deed] = missions.Counts.GetValueOrDefault((int)deed) + times;
    }

    /// <summary>How far a mission has come. One asks for all the others.</summary>
    public int Progress(table_daily_mission.Data.Values mission) => mission._mission_type != (int)Deed.AllMissions
        ? Daily<DayMissions>().Counts.GetValueOrDefault(mission._mission_type)
        : table_daily_mission.Data._list
            .Where(other => other != mission)
            .All(other => Progress(other) >= other._mission_count)
            ? mission._mission_count
            : 0;

    /// <summary>The day is over: what its finished missions have earned and nobody has collected comes by mail, once.</summary>
    public void MailMissions()
    {
        if (Read<DayMissions>().Date != Today) return;
        var received = Own<DayMissions>().Received;
        var waiting = table_daily_mission.Data._list.FindAll(mission =>
            !received.Contains(mission._key) && Progress(mission) >= mission._mission_count);
        foreach (var prize in waiting.GroupBy(static mission => mission._reward_type, static mission => mission._reward_value))
            SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_MISSIONS, prize.Key, amount: prize.Sum());
        received.AddRange(waiting.ConvertAll(static mission => mission._key));
    }
}
