using Engine;
using GalderEvent;

namespace Game;

/// <summary>Base of every scene's script: binds the interface to the scene, and shows panels that belong to no page.</summary>
public abstract class SceneBase : Component
{
    Node? waitMessageDialog;

    protected UIManager m_UIMgr = null!;
    protected NetManager m_NetMgr = null!;

    /// <summary>Every scene calls this first when it starts.</summary>
    public virtual void InitScene()
    {
        (m_UIMgr, m_NetMgr) = (UIManager.Instance, NetManager.Instance);
        m_UIMgr.SetRoot();
    }

    /// <summary>The parent of panels that come and go, above the pages and below the popups.</summary>
    public static Node GetInstantPanel() => UIInstantPanelWrapper.Instance.Node;

    /// <summary>Sends a request and waits until its reply has been handled. While none comes the session ends, and with it the scene.</summary>
    protected static IEnumerator<Wait> Ask<TReply>(Action request, Action<TReply>? heard = null) where TReply : ResponseEvent
    {
        bool answered = false;
        // the handlers listened before, so they are through when this one hears
        EventManager.Instance.AddListener<TReply>(reply =>
        {
            heard?.Invoke(reply);
            answered = true;
        }, once: true);
        request();
        yield return Wait.Until(() => answered);
    }

    /// <summary>Asks for a list and waits until it has been handled. When it fails the player chooses: once more, or out.</summary>
    /// <param name="ready">What the reply has begun and the scene needs too.</param>
    protected IEnumerator<Wait> LoadList<TReply>(Action request, Func<bool>? ready = null) where TReply : ResponseEvent
    {
        while (true)
        {
            var result = eResult.Null;
            yield return StartRoutine(Ask<TReply>(request, reply => result = reply.Payload.result));
            if (result == eResult.Success) break;
            bool bAgain = false;
            m_UIMgr.AskRetry(NetBase.ErrorText(result, ""), () => bAgain = true);
            yield return Wait.Until(() => bAgain);
        }
        if (ready is not null) yield return Wait.Until(ready);
    }

    public Node? LoadPanel(string name) => PrefabLoader.GetPrefab(name)?.Instantiate(GetInstantPanel());

    /// <param name="name">One of the templates of message boxes.</param>
    public Panel_MessageDialog? ShowMessage(string message, MessageType type, MessageDialogCallBack? okYes = null, MessageDialogCallBack? noCancel = null,
        string strYes = "", string strNo = "", string name = "Panel_MessageDialog")
    {
        var box = LoadPanel(name)?.Get<Panel_MessageDialog>();
        box?.SetMessage(message, type, okYes, noCancel, strYes: strYes, strNo: strNo);
        return box;
    }

    public void ShowWaitMessage(bool show)
    {
        if (waitMessageDialog != null) waitMessageDialog!.Destroy();
        waitMessageDialog = show ? LoadPanel("Panel_Wait") : null;
    }
}
