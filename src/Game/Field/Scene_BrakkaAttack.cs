/*
 * Prepares the field in a fixed order, then hands over to UIAttackField and the position manager.
 * Enter waits for a pending battle report, the territories and the attendance before it shows the
 * page; after that, only the hint loop keeps running here. OnDestroy marks the field as left.
 */
using Engine;

namespace Game;

/// <summary>The field's scene. Loads the player's territories, opens the page, and shows hints at times.</summary>
public class Scene_BrakkaAttack : SceneBase
{
    [Text] const int Hint = 81346;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;

    protected override void OnStart()
    {
        if (InitSceneInSession()) Open(() => m_UIMgr.FindUI(EUIPage.UIAttackField) is not null, Enter());
    }

    IEnumerator<Wait> Enter()
    {
        Field.Init();
        m_NetMgr.InitNetAttack();
        Field.ShowGPSLoading(true);
        // Comes before the lists, so that the server knows of an unreported battle when it answers
        // them.
        yield return StartRoutine(PendingBattleReport.Resend());
        yield return StartRoutine(LoadList(m_NetMgr.RequestKingDeckList));
        yield return StartRoutine(LoadList(() => m_NetMgr.RequestKingAreaList()));
        yield return Wait.For(m_NetMgr.RequestAttend());
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.ATTACK;
        // UIAttackField changes this to Area_Enter when its own loading is done.
        Field.fieldState = BrakkaAttackContainer.FieldState.Area_EnterLoading;
        m_UIMgr.GetUI(EUIPage.UIAttackField)?.Show(true);
        Field.GPSMgr.startAttackMgr();
        StartRoutine(ShowHints());
    }

    IEnumerator<Wait> ShowHints()
    {
        while (true)
        {
            yield return Wait.RealSeconds(SystemValues.HintSeconds);
            // Skipped while taps are not accepted or the build camera is on, and tried again after
            // the next interval.
            if (Dice.Roll(0, 100) <= SystemValues.HintChance && Field.TakesTaps && !Field.isBuildCamMode)
                m_UIMgr.ShowActionMessage(TableManager.GetString(Hint));
        }
    }

    protected override void OnDestroy()
    {
        if (!BrakkaAttackContainer.IsThisClassExist) return;
        Field.fieldState = BrakkaAttackContainer.FieldState.Area_Getout;
        Field.SetUpdateInventory(null);
        // the field's handlers are still needed for the result of a battle that starts here
        if (!Field.isDeckBatteStart && NetManager.Existing is { } net) net.RemoveNetAttack();
    }
}
