using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Shows every screen. A page is made from its template when it is first asked for, stands under one of three layers
/// of the scene's interface, and is forgotten with its scene. A stack of pages leads back to the lobby.
/// </summary>
public partial class UIManager : SingletonBehaviour<UIManager>, INetScreen, IDataScreen
{
    const int UnderNews = (int)EUIPage.UIPopupToast - 1;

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
    /// The scene that was asked for last, which may still be loading. The one that runs is
    /// <see cref="GameManagerContainer.currentSceneType"/>.
    /// </summary>
    public eSCENE_TYPE m_eCurScene = eSCENE_TYPE.SPLASH;
    /// <summary>The account has no nickname yet.</summary>
    public bool bNoNickname;
    /// <summary>A tutorial runs in the lobby.</summary>
    public bool m_bTutorial;
    public EGoodsType m_eDirectGoodsShop = EGoodsType.None;
    public Vector3 m_vecPageScrollPoint;
    public CSceneReturn? m_cSceneReturn;
    /// <summary>What was last chosen in each sort popup; it outlasts their scenes.</summary>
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

    /// <summary>Forgets the pages of the scene.</summary>
    public void Clear()
    {
        if (UIModelCreator.Existing is { } models) models.Clear();
        m_dicUIPage.Clear();
        m_listUIPage.Clear();
        if (EffectManager.Existing is { } effects) effects.ClearEffectObject();
    }

    /// <summary>Binds the manager to the interface of the scene that has begun.</summary>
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

    /// <summary>The page, made now when the scene has none yet; nothing when it has no template.</summary>
    public UIBase? GetUI(EUIPage uiPage) => FindUI(uiPage) ?? LoadUI(uiPage);
    public T? GetUI<T>(EUIPage uiPage) where T : UIBase => GetUI(uiPage) as T;

    /// <summary>The page whose number is named as its class.</summary>
    public T? GetUI<T>() where T : UIBase => GetUI<T>(Enum.Parse<EUIPage>(typeof(T).Name));

    /// <summary>Opens a popup from a menu.</summary>
    public void OpenPopup(EUIPage uiPage) => GetUI(uiPage)?.Show(true);

    /// <summary>The page if the scene has it already.</summary>
    public UIBase? FindUI(EUIPage uiPage) => m_dicUIPage.TryGetValue(uiPage, out var page) && page != null ? page : null;
    public bool IsOpen(EUIPage uiPage) => FindUI(uiPage) is { IsActivate: true };

    /// <summary>Something lies above the pages that wants an answer.</summary>
    public bool IsAnyPopupOpen
    {
        get
        {
            foreach (var page in m_dicUIPage.Values)
                if (page != null
                    && page.IsActivate
                    && page is (UIPopup or { Stays: false, Stands: not EUILayer.Page }) and not UIPopupToast)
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
            Journal.Once($"the template of {uiPage} has no page component");
            node.Destroy();
            return null;
        }
        if (GetUIParent(page.Stands) is { } layer && layer != node.Parent)
        {
            node.SetParent(layer);
            node.SetLayer(layer.Layer);
        }
        // within a layer later numbers lie above, whichever opened first; the new ones leave room for news and questions
        if (node.Get<Panel>() is { Depth: 0 } panel) panel.Depth = uiPage < EUIPage.MAX ? (int)uiPage : UnderNews;
        page.Number = uiPage;
        return m_dicUIPage[uiPage] = page;
    }

    public Node? GetUIParent(EUILayer layer) => layer switch
    {
        EUILayer.Top => m_goRootTop,
        EUILayer.Above => m_goRootAbove,
        _ => m_goRootPage,
    };

    /// <summary>Ends a page, so that the next request makes it afresh.</summary>
    public void RemoveUI(EUIPage uiPage)
    {
        if (m_dicUIPage.Remove(uiPage, out var page)) page.Node.Destroy();
        m_listUIPage.Remove(uiPage);
    }

    /// <summary>Shows a page in place of the current one. On the stack it is where later pages lead back to.</summary>
    public void ShowUIPage(EUIPage uiPage, bool stack)
    {
        if (GetUI(uiPage) is not { } page) return;
        HideUI();
        m_eCurrentPage = uiPage;
        page.Show(true);
        HideTopMenu();
        if (stack) SetStackPageProc(uiPage);
        if (GameManagerContainer.Instance.currentSceneType == eSCENE_TYPE.LOBBY) PageShownInLobby(page);
        else if (m_eCurScene == eSCENE_TYPE.GOOGLEMAP) PageShownOnMap(page);
    }

    public void HideUI(EUIPage uiPage) { if (FindUI(uiPage) is { } page) page.Show(false); }
    public void HideUI() => HideUI(m_eCurrentPage);
    public void HideTopMenu() => HideUI(EUIPage.UIMenuTop);

    /// <summary>The next page leads back to this one.</summary>
    public void SetStackPageProc(EUIPage uiPage)
    {
        m_listUIPage.Remove(uiPage);
        m_listUIPage.Add(uiPage);
    }

    /// <summary>Closes a page and shows the one it covered, or the lobby.</summary>
    public void SetBackButtonProcess(EUIPage uiPage)
    {
        m_listUIPage.Remove(uiPage);
        if (m_listUIPage.Count > 0)
        {
            ShowUIPage(m_listUIPage[^1], false);
            return;
        }
        HideUI(uiPage);
        m_cSceneReturn = null; // whoever goes home by hand has ended the visit
        if (m_eCurScene == eSCENE_TYPE.GOOGLEMAP) ResetGoogleUI(); else ResetLobbyUI();
    }

    public void HideAllUI(bool stackClear)
    {
        HideAll(static _ => true);
        if (stackClear) m_listUIPage.Clear();
    }

    public void HideAllPopup() => HideAll(static page => page.Stands == EUILayer.Above);

    /// <summary>
    /// What the system has to say stays until it is answered, the connecting overlay until the server has, and a lesson
    /// to its end.
    /// </summary>
    void HideAll(Func<UIBase, bool> which)
    {
        foreach (var page in m_dicUIPage.Values.Where(page => page != null && which(page)).ToArray())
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
