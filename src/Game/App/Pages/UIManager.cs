using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Manages all pages. A page is created from its template on first use, placed under one of the three layers of the
/// scene's interface, and discarded with the scene. A stack of pages leads back to the lobby.
/// </summary>
public partial class UIManager : SingletonBehaviour<UIManager>, INetScreen, IDataScreen
{
    const int DepthBelowToasts = (int)EUIPage.UIPopupToast - 1;

    readonly Dictionary<EUIPage, UIBase> m_dicUIPage = [];
    readonly List<EUIPage> m_listUIPage = [];
    Node? m_goRootPage, m_goRootAbove, m_goRootTop;
    UIPopup? m_uiPopup;
    UIAlarm? m_uiAlarm;
    UIConnectServer? m_uiConnect;
    UILoading? m_uiLoading;
    EUIPage m_eCurrentPage = EUIPage.MAX;

    public EUIPage m_eReservePage = EUIPage.MAX, m_eOpeningPopup = EUIPage.MAX;
    public EBattleType m_eCurrBattleType = EBattleType.Adventure;
    /// <summary>
    /// The scene that was last requested, which may still be loading. The running one is
    /// <see cref="GameManagerContainer.currentSceneType"/>.
    /// </summary>
    public eSCENE_TYPE m_eCurScene = eSCENE_TYPE.SPLASH;
    /// <summary>True if the account has no nickname yet.</summary>
    public bool bNoNickname;
    /// <summary>True while a lesson is running, in any scene.</summary>
    public bool m_bTutorial;
    public EGoodsType m_eDirectGoodsShop = EGoodsType.None;
    public Vector3 m_vecPageScrollPoint;
    public CSceneReturn? m_cSceneReturn;
    /// <summary>The last choice in each sort popup, kept across scenes.</summary>
    public readonly Dictionary<(EUIPage Popup, bool ForHelpers), (int Menu, int Order)> m_dicSortChoice = [];

    public override void Init()
    {
        INetScreen.Current = this;
        IDataScreen.Current = this;
    }

    protected override void OnDestroy()
    {
        Clear();
        Log.Info("Destroy UIManager..");
    }

    /// <summary>Discards the scene's pages, models and effects.</summary>
    public void Clear()
    {
        if (UIModelCreator.Existing is { } models) models.Clear();
        m_dicUIPage.Clear();
        m_listUIPage.Clear();
        if (EffectManager.Existing is { } effects) effects.ClearEffectObject();
    }

    /// <summary>Connects the manager to the interface of a scene that has just started.</summary>
    public void SetRoot()
    {
        Clear();
        var root = Stage.Find("GUIRoot(Clone)") ?? Stage.Find("GUIRoot");
        if (root == null) root = PrefabLoader.GetPrefab("GUIRoot")?.Instantiate();
        if (root == null) return;
        m_goRootPage = root.Child("UIPage");
        m_goRootAbove = root.Child("AboveUI");
        m_goRootTop = root.Child("TopArea");
        m_uiPopup = GetUI<UIPopup>();
        m_uiAlarm = GetUI<UIAlarm>();
        m_uiConnect = GetUI<UIConnectServer>();
        m_uiLoading = GetUI<UILoading>();
        if (m_uiLoading != null) m_uiLoading.Show(false);
        m_goRootAbove?.SetLayer(Layers.TopUI);
        m_goRootTop?.SetLayer(Layers.TopUI);
    }

    // ---- pages

    public Dictionary<EUIPage, UIBase>.ValueCollection Pages => m_dicUIPage.Values;

    /// <summary>Returns a page, creating it if necessary; null if it has no template.</summary>
    public UIBase? GetUI(EUIPage uiPage) => FindUI(uiPage) ?? LoadUI(uiPage);
    public T? GetUI<T>(EUIPage uiPage) where T : UIBase => GetUI(uiPage) as T;

    /// <summary>Returns the page whose number has the same name as its class, creating it if necessary.</summary>
    public T? GetUI<T>() where T : UIBase => GetUI<T>(Enum.Parse<EUIPage>(typeof(T).Name));

    /// <summary>Opens a popup from a menu.</summary>
    public void OpenPopup(EUIPage uiPage) => GetUI(uiPage)?.Show(true);

    /// <summary>Returns a page if it has been created, otherwise null.</summary>
    public UIBase? FindUI(EUIPage uiPage) =>
        m_dicUIPage.TryGetValue(uiPage, out var page) && page != null ? page : null;
    public bool IsOpen(EUIPage uiPage) => FindUI(uiPage) is { IsActivate: true };

    /// <summary>True if a popup is open, apart from toasts and overlays.</summary>
    public bool IsAnyPopupOpen
    {
        get
        {
            if (m_uiPopup != null && m_uiPopup.IsActivate) return true; // also after a logout, which forgets all pages
            foreach (var page in m_dicUIPage.Values)
                if (page != null
                    && page.IsActivate
                    && page is { Stays: false, Stands: not EUILayer.Page } and not UIPopupToast)
                {
                    return true;
                }
            return false;
        }
    }

    public UIBase? LoadUI(EUIPage uiPage)
    {
        if (PrefabLoader.GetPrefab(uiPage.ToString()) is not { } template) return null;
        var node = template.Instantiate(m_goRootPage);
        if (node.Get<UIBase>() is not { } page)
        {
            Logger.WarnOnce($"the template of {uiPage} has no page component");
            node.Destroy();
            return null;
        }
        if (GetUIParent(page.Stands) is { } layer && layer != node.Parent)
        {
            node.SetParent(layer);
            node.SetLayer(layer.Layer);
        }
        // within a layer, a higher page number is on top; pages numbered after MAX stay below toasts and questions
        if (node.Get<Panel>() is { Depth: 0 } panel)
            panel.Depth = uiPage < EUIPage.MAX ? (int)uiPage : DepthBelowToasts;
        page.Number = uiPage;
        return m_dicUIPage[uiPage] = page;
    }

    public Node? GetUIParent(EUILayer layer) => layer switch
    {
        EUILayer.Top => m_goRootTop,
        EUILayer.Above => m_goRootAbove,
        _ => m_goRootPage,
    };

    /// <summary>Destroys a page. The next request creates it again.</summary>
    public void RemoveUI(EUIPage uiPage)
    {
        if (m_dicUIPage.Remove(uiPage, out var page)) page.Node.Destroy();
        m_listUIPage.Remove(uiPage);
    }

    /// <summary>Shows a page instead of the current one.</summary>
    /// <param name="stack">True to put it on the stack, so that later pages lead back to it.</param>
    public void ShowUIPage(EUIPage uiPage, bool stack)
    {
        if (GetUI(uiPage) is not { } page) return;
        HideUI();
        m_eCurrentPage = uiPage;
        page.Show(true);
        HideTopMenu();
        if (stack) SetStackPageProc(uiPage);
        var scene = GameManagerContainer.Instance.currentSceneType;
        if (scene == eSCENE_TYPE.LOBBY) OnPageShownInLobby(page);
        else if (scene == eSCENE_TYPE.GOOGLEMAP) OnPageShownOnMap(page);
    }

    public void HideUI(EUIPage uiPage) { if (FindUI(uiPage) is { } page) page.Show(false); }
    public void HideUI() => HideUI(m_eCurrentPage);
    public void HideTopMenu() => HideUI(EUIPage.UIMenuTop);

    /// <summary>Puts a page on top of the stack, so that the next page leads back to it.</summary>
    public void SetStackPageProc(EUIPage uiPage)
    {
        m_listUIPage.Remove(uiPage);
        m_listUIPage.Add(uiPage);
    }

    /// <summary>Closes a page and shows the last one on the stack, or else the frame of the lobby or map.</summary>
    public void SetBackButtonProcess(EUIPage uiPage)
    {
        m_listUIPage.Remove(uiPage);
        if (m_listUIPage.Count > 0)
        {
            ShowUIPage(m_listUIPage[^1], stack: false);
            return;
        }
        HideUI(uiPage);
        m_cSceneReturn = null; // the player has gone home, so do not lead them back to their territory
        if (m_eCurScene == eSCENE_TYPE.GOOGLEMAP) ResetGoogleUI(); else ResetLobbyUI();
    }

    public void HideAllUI(bool stackClear)
    {
        HideAll(static _ => true);
        if (stackClear) m_listUIPage.Clear();
    }

    public void HideAllPopup() => HideAll(static page => page.Stands == EUILayer.Above);

    /// <summary>Hides the selected pages, but not system messages, the connecting overlay and tutorials.</summary>
    void HideAll(Func<UIBase, bool> isSelected)
    {
        foreach (var page in m_dicUIPage.Values.Where(page => page != null && isSelected(page)).ToArray())
            if (page is UIPopup popup) popup.HidePopup(EPopupID.Notice);
            else if (page is not (UIConnectServer or UILobbyTutorial)) page.Show(false);
    }

    void ShowFrame(params ReadOnlySpan<EUIPage> pages)
    {
        foreach (var page in pages) GetUI(page)?.Show(true);
        m_eCurrBattleType = EBattleType.Adventure;
        m_eCurrentPage = EUIPage.MAX;
    }

    public EUIPage GetCurrentPage() => m_eCurrentPage;
    public eSCENE_TYPE GetCurrentScene() => m_eCurScene;

    // ---- for the data and the network

    EBattleType IDataScreen.CurrBattleType => m_eCurrBattleType;
    bool INetScreen.Tutorial => m_bTutorial;
}
