using Engine;

namespace Game;

/// <summary>Base of every page: the component on the top node of a page's template.</summary>
public abstract class UIBase : Component
{
    protected bool m_bInit, m_bShow;
    protected UIManager m_UIManager = null!;
    protected DataManager m_DataManager = null!;
    protected NetManager m_NetManager = null!;
    protected EffectManager m_EffManager = null!;
    protected GameSoundManager m_SoundManager = null!;

    /// <summary>Shown and active.</summary>
    public bool IsActivate => m_bShow && Node.Active;

    protected override void OnCreate() => Init();
    protected override void OnStart() => Node.SetActive(m_bShow);
    protected override void OnDestroy() => ExcuteDestroy();

    public virtual void Init()
    {
        if (!m_bInit) (m_bInit, m_bShow) = (true, false);
        m_DataManager = DataManager.Instance;
        m_UIManager = UIManager.Instance;
        m_NetManager = NetManager.Instance;
        m_EffManager = EffectManager.Instance;
        m_SoundManager = GameSoundManager.Instance;
    }

    public virtual void Show(bool bShow)
    {
        m_bShow = bShow;
        Node.SetActive(bShow);
    }

    /// <summary>The back key is about to hide the page.</summary>
    public virtual void EscapeProc() { }
    public virtual void ExcuteDestroy() { }
}
