/*
 * Defines the calls that fetch the progress of the daily missions and collect a reward. The two
 * identify a mission differently: the list by mission_sid, which NetMission matches with
 * CMission.nKey, and the reward request by mission_type, which is CMission.nType.
 */
namespace Game;

public class ReqMissionList() : ReqBase<CResMissionList>("account/mission_list.do", "g");

public class ResMissionItem : ResBase
{
    public int mission_sid, complete_count;
    public bool recv_reward;
}

public class ResMissionList : ResBase
{
    public List<ResMissionItem> list_mission = [];
    /// <summary>
    /// Built from list_mission by finishDeserialize, so it is empty until that has run.
    /// </summary>
    public Dictionary<int, ResMissionItem> map_mission = [];

    public override void finishDeserialize()
    {
        // Assigning by index lets a repeated mission_sid replace the earlier item, where Add would
        // throw.
        foreach (var mission in list_mission) map_mission[mission.mission_sid] = mission;
    }
}

public class CResMissionList : ResponseEvent<ReqMissionList, ResMissionList>;

public class ReqMissionAcquire() : ReqBase<CResMissionAcquire>("account/mission_acquire.do", "g")
{
    // The values of MissionGoal. Two names are misleading: 5 counts battles with a helper, not land, and 6 is the
    // mission to complete all others.
    public const int MISSION_TYPE_STAGE = 1, MISSION_TYPE_ALTAR = 2, MISSION_TYPE_MAKING = 3, MISSION_TYPE_FORT = 4;
    public const int MISSION_TYPE_KING = 5, MISSION_TYPE_POND = 6;

    public int mission_type;
}

/// <summary>
/// Carries no reward data; NetMission shows the goods and amount stored in the mission.
/// </summary>
public class ResMissionAcquire : ResBase;

public class CResMissionAcquire : ResponseEvent<ReqMissionAcquire, ResMissionAcquire>;

public partial class NetManager
{
    public ReqMissionList RequestMissionList() => Send(new ReqMissionList());

    public ReqMissionAcquire RequestMissionAcquire(int missionType) =>
        Send(new ReqMissionAcquire { mission_type = missionType });
}
