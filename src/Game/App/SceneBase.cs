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

    /// <summary>Asks for a list and waits until it has been handled. When it fails the player chooses: once more, or out.</summary>
    /// <param name="ready">What the reply has begun and the scene needs too.</param>
    protected IEnumerator<Wait> LoadList<TReply>(Action request, Func<bool>? ready = null) where TReply : ResponseEvent
    {
        for (eResult? result = null; result != eResult.Success;)
        {
            result = null;
            // the handlers listened before, so they are through when this one hears
            EventManager.Instance.AddListener<TReply>(reply => result = reply.Payload.result, once: true);
            request();
            yield return Wait.Until(() => result is not null);
            if (result == eResult.Success) break;
            bool bAgain = false;
            m_UIMgr.AskRetry(NetBase.ErrorText(result!.Value, ""), () => bAgain = true);
            yield return Wait.Until(() => bAgain);
        }
        if (ready is not null) yield return Wait.Until(ready);
    }

    public Node? LoadPanel(string name) => PrefabLoader.GetPrefab(name)?.Instantiate(GetInstantPanel());

    public void ShowWaitMessage(bool show)
    {
        if (waitMessageDialog != null) waitMessageDialog!.Destroy();
        waitMessageDialog = show ? LoadPanel("Panel_Wait") : null;
    }
}
