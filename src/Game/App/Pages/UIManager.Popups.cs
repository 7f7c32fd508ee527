namespace Game;

// Messages, shops and overlays that any page can open.
public partial class UIManager
{
    [Text] const int TryAgain = 827, PurseTitle = 61, PurseFull = 60;
    const int GoodsWarningLimit = 1_500_000_000;

    public void LoadPopup(SPopupInfo info)
    {
        if (info.eID == EPopupID.System) ShowLoading(false); // it would cover the question
        if (m_uiPopup != null) m_uiPopup.ShowPopup(info);
    }

    public void ShowConnect(bool active)
    {
        if (m_uiLoading is { IsActivate: true } || m_uiConnect == null) return;
        m_uiConnect.Show(active);
    }

    public void ShowLoading(bool active)
    {
        if (m_uiLoading == null) return;
        if (m_uiConnect is { IsActivate: true }) m_uiConnect.Show(false);
        m_uiLoading.Show(active);
        if (active) m_uiLoading.SetLoading(m_eReservePage);
    }

    public void ShowActionMessage(string msg, bool isBrakkaKing = false)
    {
        if (m_uiAlarm == null) m_uiAlarm = GetUI<UIAlarm>();
        if (m_uiAlarm == null) return;
        if (!m_uiAlarm.IsActivate) m_uiAlarm.Show(true);
        m_uiAlarm.AddAlarm(msg, isBrakkaKing);
    }

    public void Notice(string message)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = message;
        LoadPopup(info);
    }

    string unreadReports = "";

    /// <summary>
    /// Reports something that ended while the player was away. Several reports share one popup, because a new message
    /// of the same kind would push out the previous one.
    /// </summary>
    public void ShowReport(string report)
    {
        if (m_uiPopup != null && m_uiPopup.IsShowing(unreadReports))
        {
            m_uiPopup.HidePopup(EPopupID.Notice);
            report = $"{unreadReports}\n\n{report}";
        }
        unreadReports = report;
        Notice(report);
    }

    /// <summary>Asks a question. The only button agrees; closing the popup declines.</summary>
    public void Confirm(int question, Action agreed, int? button = null) =>
        Confirm(TableManager.GetString(question), agreed, button);

    public void Confirm(string question, Action agreed, int? button = null)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        if (button is { } text) info.strButton1 = TableManager.GetString(text);
        info.strMessage = question;
        info.cbButtons[0] = _ => agreed();
        LoadPopup(info);
    }

    public void ShowError(string text) => Notice(text);

    /// <summary>Shows one of the game's own web pages.</summary>
    public void ShowWebPage(string file)
    {
        if (GetUI<UIPopupNotice>() is not { } notice) return;
        notice.Url = ResourceManager.AssetBundleServerURL + file;
        notice.Show(true);
    }

    /// <summary>
    /// Tells the player which goods they lack. If a shop sells them, a button leads there, except during battles.
    /// </summary>
    public void LoadPopupLackGoods(EGoodsType type)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = TableManager.GetString(CommonUtil.GetLackGoodsStringID(type));
        info.nButtonData[0] = (int)type;
        if (m_eCurScene != eSCENE_TYPE.GAME
            && type is EGoodsType.Coin or EGoodsType.Kolva or EGoodsType.Banana or EGoodsType.Heart or EGoodsType.Craft)
        {
            info.strButton1 =
                TableManager.GetString(type == EGoodsType.Banana ? ButtonWords.Refill : ButtonWords.ToTheShop);
            info.cbButtons[0] = m_eCurScene == eSCENE_TYPE.ATTACK ? _ => LeaveForShop(type) : OpenShopPage;
            info.strMessage = BrakkaAttackContainer.Instance.WithLeaveWarning(info.strMessage);
        }
        LoadPopup(info);
    }

    /// <summary>
    /// Returns true if the player is close to the limit for a kind of goods. A popup then leads to a page where they
    /// can be spent.
    /// </summary>
    public bool CheckGoodsCaution(EGoodsType type, EUIPage moveUIPage)
    {
        if (DataManager.Instance.GetGoodsCount(type) < GoodsWarningLimit) return false;
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strTitle = TableManager.GetString(PurseTitle);
        info.strMessage = TableManager.GetString(PurseFull);
        info.strButton1 = TableManager.GetString(ButtonWords.ToTheWorkshop);
        info.cbButtons[0] = OnCallbackMovePage;
        info.nButtonData[0] = (int)moveUIPage;
        LoadPopup(info);
        return true;
    }

    void OnCallbackMovePage(int uiPageType)
    {
        if (uiPageType != (int)EUIPage.MAX) ShowUIPage((EUIPage)uiPageType, stack: true);
    }

    public void OpenShopPage(int goodsType)
    {
        var type = (EGoodsType)goodsType;
        switch (type)
        {
            case EGoodsType.Coin or EGoodsType.Kolva or EGoodsType.Heart:
                HideAllPopup();
                UIShopGoods.Open(type);
                break;
            case EGoodsType.Banana:
                OpenPopup(EUIPage.UIPopupPurchase);
                break;
            case EGoodsType.Craft:
                HideAllPopup();
                ShowUIPage(EUIPage.UIShop, stack: true);
                break;
        }
    }

    /// <summary>Shows why the server is closed. The only button quits the game.</summary>
    /// <param name="check">False if the server is open; nothing happens then.</param>
    public void SetSystemCheck(bool check, string title, string msg)
    {
        if (!check) return;
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OK);
        info.bHideClose = true;
        info.strTitle = title;
        info.strMessage = msg;
        info.cbButtons[0] = OnCallbackEscape;
        LoadPopup(info);
    }

    /// <summary>
    /// A note with the server's address. At the title, the failure is rarely temporary, and players on a friend's
    /// server know whom to ask.
    /// </summary>
    static string UnreachableServerNote
    {
        get
        {
            string server = new Uri(WebAgent.url).Authority;
            return "\n\n" + CommonUtil.ByLanguage($"서버({server})가 응답하지 않아요.", $"The server at {server} isn't responding.");
        }
    }

    /// <summary>Ends the session, says why, and returns to the loading scene. Replaces all other popups.</summary>
    public void SetLogout(string msg)
    {
        GamePlayer.Instance.Logout();
        if (m_uiPopup == null) { ChangeScene(eSCENE_TYPE.LOADING); return; }
        m_uiPopup.HideAllPopup();
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OK);
        info.bHideClose = true;
        info.strMessage = msg
            + (m_eCurScene == eSCENE_TYPE.LOADING ? UnreachableServerNote : PendingBattleReport.StillCountsNote);
        info.cbButtons[0] = _ => ChangeScene(eSCENE_TYPE.LOADING);
        LoadPopup(info);
    }
}
