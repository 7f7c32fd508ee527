using Engine;

namespace Game;

// The frame around the pages, the back and Enter keys, and what opens when the player arrives in the lobby.
public partial class UIManager
{
    [Text] const int AskQuit = 80038;
    [Text]
    static readonly Dictionary<EGuideType, int> firstGuidePages = new()
    {
        [EGuideType.Croud] = 9140, [EGuideType.PondMoon] = 9150, [EGuideType.MahaClan] = 9160, [EGuideType.PlaySummon] = 9170,
    };

    readonly bool[] m_bGuideOpened = new bool[(int)EGuideType.MAX];

    public AbsoluteRankingNews AbsoluteRankingNews { get; private set; } = new();

    /// <summary>
    /// Marks a guide as already shown in this run. For the guide of Ravarude, true has another meaning: it is due and
    /// will be shown in the lobby.
    /// </summary>
    public void SetGuideOpened(EGuideType type, bool opened) => m_bGuideOpened[(int)type] = opened;

    public void ResetLobbyUI()
    {
        ShowFrame(EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom);
        if (FindUI(EUIPage.UILobby) is UILobby lobby) lobby.SetEffectToggle(true);
    }

    void OnPageShownInLobby(UIBase page)
    {
        if (m_cSceneReturn is not null && page is UIInven bag) bag.ShowPopupRorazInfo(m_cSceneReturn);
        GetUI<UIMenuBottom>()?.SetButtonTab(page.Tab);
        if (FindUI(EUIPage.UILobby) is UILobby { IsActivate: true } lobby)
            lobby.SetEffectToggle(m_listUIPage.Count == 0);
    }

    // ---- the back key and Enter

    protected override void OnUpdate()
    {
        if (Keys.Typed.Contains('\n')) CloseMessage();
        if (!Keys.Pressed(Key.Back) || m_eCurScene != eSCENE_TYPE.LOBBY || m_bTutorial || !ProcEscape()) return;
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OKCANCEL);
        info.strMessage = TableManager.GetString(AskQuit);
        info.strButton1 = TableManager.GetString(ButtonWords.Quit);
        info.strButton2 = TableManager.GetString(ButtonWords.KeepPlaying);
        info.cbButtons[0] = OnCallbackEscape;
        LoadPopup(info);
    }

    /// <summary>
    /// Closes the top message after Enter was pressed, in any scene. Ignores the frame in which the message has
    /// opened, and keys typed into a text field. During a tutorial, only the system popup can be closed.
    /// </summary>
    void CloseMessage()
    {
        var top = m_uiPopup is { IsActivate: true } ? m_uiPopup : m_bTutorial ? null : TopPage;
        if (top is { ClosesOnEnter: true } && Clock.Frame > top.LastShownFrame && TextInput.Focused is null)
            ProcEscape();
    }

    /// <summary>Closes the topmost popup or page. Returns true if there was nothing to close.</summary>
    public bool ProcEscape()
    {
        if (m_uiPopup is { IsActivate: true })
        {
            if (m_uiPopup.Closable) m_uiPopup.Hide();
            return false;
        }
        if (IsOpen(EUIPage.UIPopupAltarStartEff) || IsOpen(EUIPage.UILoading)) return false;
        if (TopPage is not { } top) return true;
        Close(top);
        return false;
    }

    /// <summary>The page or popup that the back key closes next; null if there is none.</summary>
    public UIBase? TopPage
    {
        get
        {
            var closable =
                m_dicUIPage.Values.Where(static page => page != null && page is { IsActivate: true, Stays: false });
            return OpenBook.IsSpread ? OpenBook.FindTopmost(closable)
                : closable.MaxBy(static page => (page.Stands, page.Get<Panel>()?.Depth, page.Number));
        }
    }

    /// <summary>Closes a page or popup as the back key does.</summary>
    public void Close(UIBase page)
    {
        if (page.Stands == EUILayer.Page) page.OnClickBackButton();
        else
        {
            page.EscapeProc();
            page.Show(false);
        }
    }

    void OnCallbackEscape(int _) => GameManagerContainer.Instance.ProcessShutdown(0);

    // ---- pages to open when the lobby starts

    public void SetReservePage(EUIPage uiPage) => m_eReservePage = uiPage;
    public void SetOpeningPopup(EUIPage uiPage) => m_eOpeningPopup = uiPage;

    public void MoveReservePage()
    {
        var reserved = m_eReservePage;
        m_eReservePage = EUIPage.MAX;
        if (reserved == EUIPage.MAX || m_bTutorial) return;
        if (reserved == EUIPage.UIAltarReady) UIAltarReady.OpenFromAltar(DataManager.Instance.GetMatchPlayer()!);
        else ShowUIPage(reserved, stack: true);
    }

    public void CheckOpeningPopup()
    {
        var opening = m_eOpeningPopup;
        m_eOpeningPopup = EUIPage.MAX;
        if (opening != EUIPage.MAX && !m_bTutorial) GetUI(opening)?.Show(true);
    }

    // ---- guides

    public void ShowMessagePopup(int txtID) => GetUI<UIPopupMessage>()?.Open(txtID, EGuideType.None);

    /// <summary>Opens a guide once per run, unless the player has hidden it.</summary>
    public void ShowGuidePopup(EGuideType type)
    {
        if (m_bGuideOpened[(int)type] || GameManagerContainer.Instance.m_SettingInfo.IsGuideHide(type)) return;
        m_bGuideOpened[(int)type] = true;
        GetUI<UIPopupMessage>(EUIPage.UIPopupGuide)?.Open(firstGuidePages.GetValueOrDefault(type), type);
    }

    /// <summary>Shows the guide after a defeat. It is dropped during a tutorial, which gives its own advice.</summary>
    public void ShowArasGuide()
    {
        ref bool pending = ref m_bGuideOpened[(int)EGuideType.Ravarude];
        if (m_bTutorial) pending = false;
        if (!pending || GameManagerContainer.Instance.m_SettingInfo.IsGuideRavarudeHide) return;
        pending = false;
        GetUI<UIPopupRavarudeGuide>()?.Open(ResourceManager.AssetBundleServerURL + "guide.html");
    }
}
