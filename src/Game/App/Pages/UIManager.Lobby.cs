using Engine;

namespace Game;

// The lobby around the pages: its frame, the back key and Enter, what opens when the player arrives.
public partial class UIManager
{
    [Text] const int TextAskQuit = 80038;
    [Text]
    static readonly Dictionary<EGuideType, int> firstGuidePages = new()
    {
        [EGuideType.Croud] = 9140, [EGuideType.PondMoon] = 9150, [EGuideType.MahaClan] = 9160, [EGuideType.PlaySummon] = 9170,
    };

    readonly bool[] m_bGuideOpened = new bool[(int)EGuideType.MAX];

    public RankNews RankNews { get; private set; } = new();

    /// <summary>The guide of that kind waits to be shown, or was shown in this run.</summary>
    public void SetGuideOpened(EGuideType type, bool opened) => m_bGuideOpened[(int)type] = opened;

    public void ResetLobbyUI()
    {
        ShowFrame(EUIPage.UILobby, EUIPage.UIMyInfo, EUIPage.UIMenuTop, EUIPage.UIMenuBottom);
        if (FindUI(EUIPage.UILobby) is UILobby lobby) lobby.SetEffectToggle(true);
    }

    void PageShownInLobby(UIBase page)
    {
        if (m_cSceneReturn is not null && page is UIInven bag) bag.ShowPopupRorazInfo(m_cSceneReturn);
        GetUI<UIMenuBottom>()?.SetButtonTab(page.Tab);
        if (FindUI(EUIPage.UILobby) is UILobby { IsActivate: true } lobby) lobby.SetEffectToggle(m_listUIPage.Count == 0);
    }

    // ---- the back key and Enter

    protected override void OnUpdate()
    {
        if (Keys.Typed.Contains('\n')) CloseMessage();
        if (!Keys.Pressed(Key.Back) || m_eCurScene != eSCENE_TYPE.LOBBY || m_bTutorial || !ProcEscape()) return;
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OKCANCEL);
        info.strMessage = TableManager.GetString(TextAskQuit);
        info.strButton1 = TableManager.GetString(ButtonWords.Quit);
        info.strButton2 = TableManager.GetString(ButtonWords.KeepPlaying);
        info.cbButtons[0] = OnCallbackEscape;
        LoadPopup(info);
    }

    /// <summary>
    /// In every scene. The key that has brought the message up, or belongs to a line of text, does not count; nor does one
    /// in a lesson, which waits for a tap.
    /// </summary>
    void CloseMessage()
    {
        var top = m_uiPopup is { IsActivate: true } ? m_uiPopup : m_bTutorial ? null : Uppermost;
        if (top is { OnlyTells: true } && Clock.Frame > top.Opened && TextInput.Focused is null) ProcEscape();
    }

    /// <summary>Closes what lies on top; true when there was nothing to close.</summary>
    public bool ProcEscape()
    {
        if (m_uiPopup is { IsActivate: true })
        {
            if (m_uiPopup.Closable) m_uiPopup.Hide();
            return false;
        }
        if (IsOpen(EUIPage.UIPopupAltarStartEff) || IsOpen(EUIPage.UILoading)) return false;
        if (Uppermost is not { } top) return true;
        Close(top);
        return false;
    }

    /// <summary>What the back key closes next.</summary>
    public UIBase? Uppermost
    {
        get
        {
            var closable = m_dicUIPage.Values.Where(static page => page != null && page is { IsActivate: true, Stays: false });
            return OpenBook.IsSpread ? OpenBook.Uppermost(closable)
                : closable.MaxBy(static page => (page.Stands, page.Get<Panel>()?.Depth, page.Number));
        }
    }

    /// <summary>As the back key does.</summary>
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

    // ---- what was put off until the lobby starts

    public void SetReservePage(EUIPage uiPage) => m_eReservePage = uiPage;
    public void SetOpeningPopup(EUIPage uiPage) => m_eOpeningPopup = uiPage;

    public void MoveReservePage()
    {
        var reserved = m_eReservePage;
        m_eReservePage = EUIPage.MAX;
        if (reserved == EUIPage.MAX || m_bTutorial) return;
        if (reserved == EUIPage.UIAltarReady) UIAltarReady.OpenFromAltar(DataManager.Instance.GetMatchPlayer()!);
        else ShowUIPage(reserved, true);
    }

    public void CheckOpeningPopup()
    {
        var opening = m_eOpeningPopup;
        m_eOpeningPopup = EUIPage.MAX;
        if (opening != EUIPage.MAX && !m_bTutorial) GetUI(opening)?.Show(true);
    }

    // ---- guides

    public void ShowMessagePopup(int txtID) => GetUI<UIPopupMessage>()?.Open(txtID, EGuideType.None);

    /// <summary>Opens a guide the first time in a run, unless the player has had enough of it.</summary>
    public void ShowGuidePopup(EGuideType type)
    {
        if (m_bGuideOpened[(int)type] || GameManagerContainer.Instance.m_SettingInfo.IsGuideHide(type)) return;
        m_bGuideOpened[(int)type] = true;
        GetUI<UIPopupMessage>(EUIPage.UIPopupGuide)?.Open(firstGuidePages.GetValueOrDefault(type), type);
    }

    /// <summary>Offers advice after a defeat. A lesson gives its own: then the defeat is forgotten.</summary>
    public void ShowArasGuide()
    {
        ref bool pending = ref m_bGuideOpened[(int)EGuideType.Ravarude];
        if (m_bTutorial) pending = false;
        if (!pending || GameManagerContainer.Instance.m_SettingInfo.IsGuideRavarudeHide) return;
        pending = false;
        GetUI<UIPopupRavarudeGuide>()?.Open(ResourceManager.AssetBundleServerURL + "guide.html");
    }
}
