using Engine;
using EventSystem;

namespace Game;

/// <summary>Base of every scene's script: binds the interface to the scene, and shows panels that belong to no page.</summary>
public abstract class SceneBase : Component
{
    [Text] const int ListFailed = 829, DoesNotOpen = 867;

    Node? waitMessageDialog;

    protected UIManager m_UIMgr = null!;
    protected NetManager m_NetMgr = null!;

    /// <summary>Every scene calls this first when it starts.</summary>
    public virtual void InitScene()
    {
        m_UIMgr = UIManager.Instance;
        m_NetMgr = NetManager.Instance;
        m_UIMgr.SetRoot();
        Node.GetOrAdd<BackToLoading>();
    }

    /// <summary>For scenes that need a login: without one it goes to the loading scene and returns false.</summary>
    protected bool InitSceneInSession()
    {
        if (Session.isLogin) InitScene(); else Stage.LoadScene("Scene_Loading");
        return Session.isLogin;
    }

    /// <summary>
    /// Opens the scene, one step after another. When a fault breaks that off, the player is not left before its first picture:
    /// they try again, or sign out.
    /// </summary>
    /// <param name="isThere">Whether the scene shows what the player has come for.</param>
    protected void Open(Func<bool> isThere, params IEnumerator<Wait>[] steps) => StartRoutine(Opening(isThere, steps));

    IEnumerator<Wait> Opening(Func<bool> isThere, IEnumerator<Wait>[] steps)
    {
        var scene = m_UIMgr.m_eCurScene;
        bool broken = false;
        for (int i = 0; i < steps.Length && !broken; i++)
        {
            var step = StartRoutine(steps[i]);
            yield return step;
            if (m_UIMgr.m_eCurScene != scene) yield break; // the player has left for another scene
            broken = step is not { Failed: false };
        }
        if (!broken && isThere()) yield break;
        m_UIMgr.AskRetry(TableManager.GetString(DoesNotOpen), this, () =>
        {
            Templates.Clear(); // a damaged file may have been replaced
            Reopen();
        });
    }

    protected virtual void Reopen() => m_UIMgr.ChangeScene(m_UIMgr.m_eCurScene);

    /// <summary>The parent of panels that come and go, above the pages and below the popups.</summary>
    public static Node GetInstantPanel() => UIInstantPanelWrapper.Instance.Node;

    /// <summary>Asks for a list and waits until it has been handled. When it fails the player chooses: once more, or out.</summary>
    public IEnumerator<Wait> LoadList(Func<ReqBase?> ask)
    {
        while (true)
        {
            if (ask() is not { } request) yield break; // not to be had without a session
            yield return Wait.For(request);
            if (request.Result is eResult.Success) yield break;
            bool again = false;
            m_UIMgr.AskRetry(CommonUtil.Format(ListFailed, NetBase.ErrorText(request.Result!.Value, "")), request, () => again = true);
            yield return Wait.Until(() => again);
        }
    }

    public Node? LoadPanel(string name) => PrefabLoader.GetPrefab(name)?.Instantiate(GetInstantPanel());

    /// <param name="name">One of the templates of message boxes.</param>
    public Panel_MessageDialog? ShowMessage(string message, MessageType type, MessageDialogCallBack? okYes = null,
        MessageDialogCallBack? noCancel = null, string yes = "", string no = "", string name = "Panel_MessageDialog")
    {
        var box = LoadPanel(name)?.Get<Panel_MessageDialog>();
        box?.SetMessage(message, type, okYes, noCancel, yes: yes, no: no);
        return box;
    }

    /// <summary>Tells why the game has to begin anew; the button does so.</summary>
    public void ShowGotoLoading(string message) => ShowMessage(message, MessageType.OK, static () => Stage.LoadScene("Scene_Loading"));

    public void ShowWaitMessage(bool show)
    {
        if (waitMessageDialog != null) waitMessageDialog.Destroy();
        waitMessageDialog = show ? LoadPanel("Panel_Wait") : null;
    }
}

/// <summary>Hears for its scene that the game has to begin anew.</summary>
sealed class BackToLoading : Component
{
    protected override void OnCreate() => Handler.RegListner(OnEvent, eType.GotoLoading);
    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    void OnEvent(EventSystem.Msg.Base msg) => Get<SceneBase>()?.ShowGotoLoading(((EventSystem.Msg.GotoLoading)msg).message);
}
