using Engine;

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

    public Node? LoadPanel(string name) => PrefabLoader.GetPrefab(name)?.Instantiate(GetInstantPanel());

    public void ShowWaitMessage(bool show)
    {
        if (waitMessageDialog != null) waitMessageDialog!.Destroy();
        waitMessageDialog = show ? LoadPanel("Panel_Wait") : null;
    }
}
