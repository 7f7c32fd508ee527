namespace Game;

/// <summary>The field without its server, for the lessons that take place there.</summary>
public class Scene_TutorialBrakkaGO : SceneBase
{
    protected override void OnStart()
    {
        if (!InitSceneInSession()) return;
        GameManagerContainer.Instance.currentSceneType = eSCENE_TYPE.TUTORIALBRAKKAGO;
        BrakkaAttackContainer.Instance.Init();
        m_UIMgr.GetUI(EUIPage.UIBrakkaGOTutorial)?.Show(true);
        Open(() => m_UIMgr.FindUI(EUIPage.UIBrakkaGOTutorial) is not null);
    }
}
