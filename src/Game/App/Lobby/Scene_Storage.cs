namespace Game;

/// <summary>The inventory in a scene of its own.</summary>
public sealed class Scene_Storage : SceneBase
{
    protected override void OnStart()
    {
        InitScene();
        if (Session.isLogin) m_UIMgr.GetUI(EUIPage.UIInven)?.Show(true);
        else m_UIMgr.ChangeScene(eSCENE_TYPE.LOADING);
    }
}
