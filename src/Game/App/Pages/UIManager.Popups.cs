namespace Game;

// Messages, shops and overlays that any screen may ask for.
public partial class UIManager
{
    [Text] const int TextTryAgain = 827, TextSignOut = 857, TextPurseTitle = 61, TextPurseFull = 60;
    const int GoodsCaution = 1_500_000_000;

    public void LoadPopup(SPopupInfo info)
    {
        if (info.eID == EPopupID.System) ShowLoading(false); // it would lie above the question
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

    string unread = "";

    /// <summary>
    /// Tells what has ended while the player was away. Such news share a popup: one after another, they would push each
    /// other out.
    /// </summary>
    public void TellNews(string news)
    {
        if (m_uiPopup != null && m_uiPopup.Says(unread))
        {
            m_uiPopup.HidePopup(EPopupID.Notice);
            news = $"{unread}\n\n{news}";
        }
        Notice(unread = news);
    }

    /// <summary>Asks a question; its one button agrees, the cross does not.</summary>
    public void Confirm(int question, Action agreed, int? button = null) => Confirm(TableManager.GetString(question), agreed, button);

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

    /// <summary>Tells that goods of a kind are missing and leads to where they are sold, except from a battle.</summary>
    public void LoadPopupLackGoods(EGoodsType type)
    {
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strMessage = TableManager.GetString(CommonUtil.GetLackGoodsStringID(type));
        info.nButtonData[0] = (int)type;
        if (m_eCurScene != eSCENE_TYPE.GAME
            && type is EGoodsType.Coin or EGoodsType.Kolva or EGoodsType.Banana or EGoodsType.Heart or EGoodsType.Craft)
        {
            info.strButton1 = TableManager.GetString(type == EGoodsType.Banana ? ButtonWords.Refill : ButtonWords.ToTheShop);
            info.cbButtons[0] = m_eCurScene == eSCENE_TYPE.ATTACK ? _ => LeaveForShop(type) : OpenShopPage;
            info.strMessage = BrakkaAttackContainer.Instance.WithLoss(info.strMessage);
        }
        LoadPopup(info);
    }

    /// <summary>True when the player holds so much of a kind that more would be lost; a popup leads to where it is spent.</summary>
    public bool CheckGoodsCaution(EGoodsType type, EUIPage moveUIPage)
    {
        if (DataManager.Instance.GetGoodsCount(type) < GoodsCaution) return false;
        var info = CommonUtil.GetPopupInfo(EPopupID.Notice, EPopupType.OK);
        info.strTitle = TableManager.GetString(TextPurseTitle);
        info.strMessage = TableManager.GetString(TextPurseFull);
        info.strButton1 = TableManager.GetString(ButtonWords.ToTheWorkshop);
        info.cbButtons[0] = OnCallbackMovePage;
        info.nButtonData[0] = (int)moveUIPage;
        LoadPopup(info);
        return true;
    }

    void OnCallbackMovePage(int uiPageType)
    {
        if (uiPageType != (int)EUIPage.MAX) ShowUIPage((EUIPage)uiPageType, true);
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
                ShowUIPage(EUIPage.UIShop, true);
                break;
        }
    }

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

    /// <summary>At the title it is no short trouble: whoever plays on a friend's server can ask there.</summary>
    static string WhoIsSilent
    {
        get
        {
            string server = new Uri(WebAgent.url).Authority;
            return "\n\n" + CommonUtil.ByLanguage($"서버({server})가 답하지 않아요.", $"The server at {server} does not answer.");
        }
    }

    /// <summary>The session is gone: says why, and leads back to the beginning. Takes the place of every other popup.</summary>
    public void SetLogout(string msg)
    {
        GamePlayer.Instance.Logout();
        if (m_uiPopup == null) { ChangeScene(eSCENE_TYPE.LOADING); return; }
        m_uiPopup.HideAllPopup();
        var info = CommonUtil.GetPopupInfo(EPopupID.System, EPopupType.OK);
        info.bHideClose = true;
        info.strMessage = msg + (m_eCurScene == eSCENE_TYPE.LOADING ? WhoIsSilent : UnansweredFinish.Promise);
        info.cbButtons[0] = _ => ChangeScene(eSCENE_TYPE.LOADING);
        info.strButton1 = CommonUtil.ByLanguage("확인", "OK");
        LoadPopup(info);
    }
}
