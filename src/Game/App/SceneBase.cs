using Engine;
using EventSystem;

namespace Game;

/// <summary>Base of scene scripts: sets up the user interface and shows panels that belong to no page.</summary>
public abstract class SceneBase : Component
{
    [Text] const int ListFailed = 829, DoesNotOpen = 867;

    Node? waitMessageDialog;

    protected UIManager m_UIMgr = null!;
    protected NetManager m_NetMgr = null!;

    /// <summary>Sets up the scene. Derived classes call it first when they start.</summary>
    public virtual void InitScene()
    {
        m_UIMgr = UIManager.Instance;
        m_NetMgr = NetManager.Instance;
        m_UIMgr.SetRoot();
        Node.GetOrAdd<GotoLoadingListener>();
    }

    /// <summary>Sets up a scene that needs a login. Without one, loads the loading scene and returns false.</summary>
    protected bool InitSceneInSession()
    {
        if (Session.isLogin) InitScene(); else Stage.LoadScene("Scene_Loading");
        return Session.isLogin;
    }

    /// <summary>
    /// Runs the steps that open the scene, one after another. If one fails, or the scene's content is missing
    /// afterwards, the player can retry or sign out.
    /// </summary>
    /// <param name="isReady">Returns true if the scene shows its content.</param>
    protected void Open(Func<bool> isReady, params IEnumerator<Wait>[] steps) =>
        StartRoutine(RunSteps(isReady, steps));

    IEnumerator<Wait> RunSteps(Func<bool> isReady, IEnumerator<Wait>[] steps)
    {
        var scene = m_UIMgr.m_eCurScene;
        bool hasFailed = false;
        for (int i = 0; i < steps.Length && !hasFailed; i++)
        {
            var step = StartRoutine(steps[i]);
            yield return step;
            if (m_UIMgr.m_eCurScene != scene) yield break; // the player has left for another scene
            hasFailed = step is not { Failed: false };
        }
        if (!hasFailed && isReady()) yield break;
        m_UIMgr.AskRetry(TableManager.GetString(DoesNotOpen), this, () =>
        {
            Templates.Clear(); // a damaged file may have been replaced meanwhile
            Reopen();
        });
    }

    protected virtual void Reopen() => m_UIMgr.ChangeScene(m_UIMgr.m_eCurScene);

    /// <summary>Returns the parent node of temporary panels, above the pages and below the popups.</summary>
    public static Node GetInstantPanel() => UIInstantPanelWrapper.Instance.Node;

    /// <summary>
    /// Requests a list and waits until the reply has been handled. If it fails, the player must retry or sign out.
    /// </summary>
    public IEnumerator<Wait> LoadList(Func<ReqBase?> send)
    {
        while (true)
        {
            if (send() is not { } request) yield break; // cannot be requested without a session
            yield return Wait.For(request);
            if (request.Result is eResult.Success) yield break;
            bool retry = false;
            var question = CommonUtil.Format(ListFailed, NetBase.ErrorText(request.Result!.Value, ""));
            m_UIMgr.AskRetry(question, request, () => retry = true);
            yield return Wait.Until(() => retry);
        }
    }

    public Node? LoadPanel(string name) => PrefabLoader.GetPrefab(name)?.Instantiate(GetInstantPanel());

    /// <param name="name">The template of the message box.</param>
    public Panel_MessageDialog? ShowMessage(string message, MessageType type, MessageDialogCallBack? okYes = null,
        MessageDialogCallBack? noCancel = null, string yes = "", string no = "", string name = "Panel_MessageDialog")
    {
        var box = LoadPanel(name)?.Get<Panel_MessageDialog>();
        box?.SetMessage(message, type, okYes, noCancel, yes: yes, no: no);
        return box;
    }

    /// <summary>Shows why the game must restart. The button returns to the loading scene.</summary>
    public void ShowGotoLoading(string message) =>
        ShowMessage(message, MessageType.OK, static () => Stage.LoadScene("Scene_Loading"));

    public void ShowWaitMessage(bool show)
    {
        if (waitMessageDialog != null) waitMessageDialog.Destroy();
        waitMessageDialog = show ? LoadPanel("Panel_Wait") : null;
    }
}

/// <summary>Shows the message of each <see cref="EventSystem.Msg.GotoLoading"/> in its scene.</summary>
sealed class GotoLoadingListener : Component
{
    protected override void OnCreate() => Handler.RegListner(OnEvent, eType.GotoLoading);
    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    void OnEvent(EventSystem.Msg.Base msg) =>
        Get<SceneBase>()?.ShowGotoLoading(((EventSystem.Msg.GotoLoading)msg).message);
}
