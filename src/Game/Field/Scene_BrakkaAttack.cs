using Engine;

namespace Game;

/// <summary>The field's scene: fetches what the player holds, opens the field's page, and drops a hint now and then.</summary>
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
        yield return StartRoutine(UnansweredFinish.SendAgain());
        yield return StartRoutine(LoadList(m_NetMgr.RequestKingDeckList));
        yield return StartRoutine(LoadList(() => m_NetMgr.RequestKingAreaList()));
        yield return Wait.For(m_NetMgr.RequestAttend());
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.ATTACK;
        Field.fieldState = BrakkaAttackContainer.FieldState.Area_EnterLoading;
        m_UIMgr.GetUI(EUIPage.UIAttackField)?.Show(true);
        Field.GPSMgr.startAttackMgr();
        StartRoutine(DropHints());
    }

    IEnumerator<Wait> DropHints()
    {
        while (true)
        {
            yield return Wait.RealSeconds(SystemValues.HintSeconds);
            if (Dice.Roll(0, 100) <= SystemValues.HintChance && Field.TakesTaps && !Field.isBuildCamMode)
                m_UIMgr.ShowActionMessage(TableManager.GetString(Hint));
        }
    }

    protected override void OnDestroy()
    {
        if (!BrakkaAttackContainer.IsThisClassExist) return;
        Field.fieldState = BrakkaAttackContainer.FieldState.Area_Getout;
        Field.SetUpdateInventory(null);
        // the end of a battle that begins here is the field's to hear
        if (!Field.isDeckBatteStart && NetManager.Existing is { } net) net.RemoveNetAttack();
    }
}
