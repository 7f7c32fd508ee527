/*
 * Registers a handler for each reply, which checks the reply, updates DataManager and marks the
 * changed data. Replies that fail the check leave the data untouched.
 */
namespace Game;

/// <summary>Handles the replies of missions and the collection book.</summary>
public class NetMission() : NetBase(ENetAPI_ID.MISSION)
{
    [Text] const int Received = 176;

    protected override void RegisterHandlers()
    {
        On<CResMissionList>(OnRecvMissionList);
        On<CResMissionAcquire>(OnRecvMissionAcquired);
        On<CResDictionaryList>(OnRecvArchiveRorazList);
        On<CResDictionaryReceive>(OnRecvArchiveReward);
    }

    void OnRecvMissionList(CResMissionList reply)
    {
        if (!Arrived(reply)) return;
        // Creates the missions before the loop needs them. On the first list, missions already
        // complete would otherwise be announced as if just finished.
        bool isFirstList = Data.InitMissionList();
        foreach (var mission in Data.GetDailyMissionList())
        {
            // The order matters: UpdateInfo must run before isFirstList is tested, or the first
            // list's progress would not be stored. A mission missing from the reply keeps its old
            // progress.
            if (reply.data.map_mission.TryGetValue(mission.nKey, out var progress)
                && mission.UpdateInfo(progress)
                && !isFirstList)
            {
                Screens.ShowActionMessage(mission.strCompleteMsg);
            }
        }
        Data.Changed(EData.Missions);
        Net.ResetDayRefreshType(EDayRefreshType.MISSION);
    }

    void OnRecvMissionAcquired(CResMissionAcquire reply)
    {
        if (!Succeeded(reply.data) || Data.FindDailyMission(reply.request.mission_type) is not { } mission) return;
        mission.bRecvReward = true;
        Data.Changed(EData.Missions);
        ShowReceived(mission.eGoods, mission.nGoodsCount);
    }

    void OnRecvArchiveRorazList(CResDictionaryList reply)
    {
        if (!Arrived(reply)) return;
        Data.InitArchiveRoraz(reply.data.dictionary_list);
    }

    void OnRecvArchiveReward(CResDictionaryReceive reply)
    {
        if (!Succeeded(reply.data) || Data.FindArchiveRoraz(reply.request.dic_key) is not { } entry) return;
        // ReceivedFlag returns a reference, so this writes into the stored entry, and
        // IsRorazReward no longer counts that milestone.
        entry.ReceivedFlag(reply.request.reward_type) = 1;
        Data.Changed(EData.Book);
        ShowReceived(EGoodsType.Kolva, reply.data.reward.kolva);
    }

    static void ShowReceived(EGoodsType goods, long count) =>
        Screens.ShowActionMessage(CommonUtil.Format(Received, CommonUtil.GetGoodsString(goods), count));
}
