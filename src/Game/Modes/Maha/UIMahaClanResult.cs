using Engine;

namespace Game;

/// <summary>After a fight for a clan's fortress.</summary>
public class UIMahaClanResult : StageResultPage
{
    public override void SetResult(BattleResult result, CStageData stage)
    {
        base.SetResult(result, stage);
        StartRoutine(FollowDays());
    }

    /// <summary>The day may have ended during the fight, or ends while its result is read.</summary>
    IEnumerator<Wait> FollowDays()
    {
        while (true) // the date changes an hour before the day
        {
            yield return Wait.Until(() => m_DataManager.AreMahaClansOld);
            m_NetManager.RequestMahaClanList();
            // after a failure the player is asked whether to try again
            yield return Wait.Until(() => !m_DataManager.AreMahaClansOld);
        }
    }
}
