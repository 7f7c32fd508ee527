using Engine;

namespace Game;

/// <summary>The result page of a battle for a clan's fortress.</summary>
public class UIMahaClanResult : StageResultPage
{
    public override void SetResult(BattleResult result, CStageData stage)
    {
        base.SetResult(result, stage);
        StartRoutine(ReloadOnNewDay());
    }

    /// <summary>Reloads the clans whenever the day changes, also if it did so during the battle.</summary>
    IEnumerator<Wait> ReloadOnNewDay()
    {
        while (true) // there are two changes: of the date at midnight, and of the game's day an hour later
        {
            yield return Wait.Until(() => m_DataManager.AreMahaClansOld);
            m_NetManager.RequestMahaClanList();
            // if the request fails, the player is asked whether to try again
            yield return Wait.Until(() => !m_DataManager.AreMahaClansOld);
        }
    }
}
