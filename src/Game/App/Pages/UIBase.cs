using Engine;

namespace Game;

/// <summary>The layers of the interface from back to front: pages, the popups above them, and what covers everything.</summary>
public enum EUILayer { Page, Above, Top }

/// <summary>The tabs of the lobby's menu from left to right.</summary>
public enum EMenuTab { Lobby, Collection, Decks, Bag, Workshop, Shop }

/// <summary>
/// Base of every page: the component on the top node of a page's template. A page says what it <see cref="Shows"/> and
/// fills itself in <see cref="Refresh"/>; nobody else needs to know that it is open.
/// </summary>
public abstract class UIBase : Component
{
    // set by the template
    public EUILayer Stands;
    public EMenuTab Tab;
    /// <summary>The back key leaves it alone: a frame around the pages, or an overlay.</summary>
    public bool Stays;
    /// <summary>Its only button says that the player has seen it.</summary>
    public bool Tells;
    /// <summary>In a wide window, if its width does not tell.</summary>
    public EOpening Opens;

    public EUIPage Number { get; internal set; }
    /// <summary>The frame in which it was last shown.</summary>
    public int Opened { get; private set; }
    /// <summary>Stands in a row with others where the window is wide.</summary>
    public bool IsLeaf { get; private set; }
    /// <summary>What darkens everything behind a popup.</summary>
    public Widget? Dim { get; private set; }

    long changesShown;

    protected bool m_bInit, m_bShow;
    protected UIManager m_UIManager = null!;
    protected DataManager m_DataManager = null!;
    protected NetManager m_NetManager = null!;
    protected EffectManager m_EffManager = null!;
    protected GameSoundManager m_SoundManager = null!;

    /// <summary>Shown and active.</summary>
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
        if (show != IsActivate && Dim != null) Node.GetInParents<OpenBook>()?.MoveDusk(this, show);
        m_bShow = show;
        Node.SetActive(show);
        if (!show) return;
        Opened = Clock.Frame;
        RefreshNow();
    }

    /// <summary>The player's data that stands on the page.</summary>
    protected virtual EData Shows => EData.None;

    /// <summary>Fills the page: whenever it is shown, and once in every frame in which what it shows has changed.</summary>
    protected virtual void Refresh() { }

    protected sealed override void OnLateUpdate()
    {
        if (Shows != EData.None && m_DataManager.CountChanges(Shows) != changesShown) RefreshNow();
    }

    void RefreshNow()
    {
        if (this == null) return;
        Refresh();
        changesShown = m_DataManager.CountChanges(Shows);
    }

    /// <summary>What the cross of a popup does.</summary>
    public virtual void OnClickClose() => Show(false);

    /// <summary>What the arrow of a page does.</summary>
    public virtual void OnClickBackButton() => m_UIManager.SetBackButtonProcess(Number);

    /// <summary>A message that asks for nothing: Enter closes it.</summary>
    public virtual bool OnlyTells => Tells;

    /// <summary>The back key is about to hide the page.</summary>
    public virtual void EscapeProc() { }
    public virtual void ExcuteDestroy() { }
}
