using Engine;

namespace Game;

/// <summary>Layers of the interface from back to front: pages, popups, and what covers everything.</summary>
public enum EUILayer { Page, Above, Top }

/// <summary>The tabs of the lobby's menu from left to right.</summary>
public enum EMenuTab { Lobby, Collection, Decks, Bag, Workshop, Shop }

/// <summary>
/// Base of all pages and popups: the component on the root node of a page's template. A page declares which data it
/// <see cref="Shows"/> and updates itself in <see cref="Refresh"/>; code that changes data need not know which pages
/// are open.
/// </summary>
public abstract class UIBase : Component
{
    // set by the template
    public EUILayer Stands;
    public EMenuTab Tab;
    /// <summary>True if the back key does not close it: the frame around the pages, or an overlay.</summary>
    public bool Stays;
    /// <summary>True if it only informs the player, so that Enter closes it.</summary>
    public bool Tells;
    /// <summary>Where it opens in a wide window; by default, its width decides.</summary>
    public EOpening Opens;

    public EUIPage Number { get; internal set; }
    /// <summary>Number of the frame in which it was last shown.</summary>
    public int LastShownFrame { get; private set; }
    /// <summary>True if it is shown beside other pages in a wide window.</summary>
    public bool IsLeaf { get; private set; }
    /// <summary>The widget that darkens everything behind a popup; null if there is none.</summary>
    public Widget? Dim { get; private set; }

    long shownChangeCount;

    protected bool m_bInit, m_bShow;
    protected UIManager m_UIManager = null!;
    protected DataManager m_DataManager = null!;
    protected NetManager m_NetManager = null!;
    protected EffectManager m_EffManager = null!;
    protected GameSoundManager m_SoundManager = null!;

    /// <summary>True if it is shown and its node is active.</summary>
    public bool IsActivate => m_bShow && Node.Active;

    protected override void OnCreate()
    {
        Dim = Node.FindBelow("Dim")?.Get<Widget>();
        IsLeaf = OpenBook.IsLeaf(this);
        Init();
    }

    protected override void OnStart() => Node.SetActive(m_bShow);
    protected override void OnDestroy() => ExcuteDestroy();

    public virtual void Init()
    {
        if (!m_bInit)
        {
            m_bInit = true;
            m_bShow = false;
        }
        m_DataManager = DataManager.Instance;
        m_UIManager = UIManager.Instance;
        m_NetManager = NetManager.Instance;
        m_EffManager = EffectManager.Instance;
        m_SoundManager = GameSoundManager.Instance;
    }

    public virtual void Show(bool show)
    {
        if (show != IsActivate && Dim != null) Node.GetInParents<OpenBook>()?.UpdateDusk(this, show);
        m_bShow = show;
        Node.SetActive(show);
        if (!show) return;
        LastShownFrame = Clock.Frame;
        RefreshNow();
    }

    /// <summary>The topics of player data that the page shows.</summary>
    protected virtual EData Shows => EData.None;

    /// <summary>Updates the page when it is shown, and at most once per frame after its data has changed.</summary>
    protected virtual void Refresh() { }

    protected sealed override void OnLateUpdate()
    {
        if (Shows != EData.None && m_DataManager.CountChanges(Shows) != shownChangeCount) RefreshNow();
    }

    void RefreshNow()
    {
        if (this == null) return; // a caller has shown a page that is already destroyed
        Refresh();
        shownChangeCount = m_DataManager.CountChanges(Shows);
    }

    /// <summary>Handles the close button of a popup.</summary>
    public virtual void OnClickClose() => Show(false);

    /// <summary>Handles the back button of a page.</summary>
    public virtual void OnClickBackButton() => m_UIManager.SetBackButtonProcess(Number);

    /// <summary>True for a message without a question, which Enter closes.</summary>
    public virtual bool ClosesOnEnter => Tells;

    /// <summary>Called before a popup is closed with the back key.</summary>
    public virtual void EscapeProc() { }
    public virtual void ExcuteDestroy() { }
}
