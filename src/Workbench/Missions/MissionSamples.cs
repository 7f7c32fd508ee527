/*
 * Shows the mission popup with daily missions counted 3, 3, 3, 1, 0 and so on, the third already
 * rewarded.
 */
using Game;

namespace Workbench;

sealed class MissionSamples : Samples
{
    public MissionSamples() => AddPage<UIPopupMission>(before: static _ =>
    {
        foreach (var (i, mission) in Data.GetDailyMissionList().Index())
            mission.UpdateInfo(new() { complete_count = UsesMaxValues ? 999 : i < 3 ? 3 : i % 2, recv_reward = i == 2 });
    });
}
