using Engine;

namespace Game;

/// <summary>The web page with current events, shown at every start until the player hides it for the day.</summary>
public class UIPopupBanner : UIBase
{
    [Linked] WebView m_webView = null!;
    [Linked] Node m_goChecked = null!;
    bool m_bTodayHide;

    /// <summary>Prefix of links that open in the browser. The rest of the address is the target.</summary>
    static string LinkPrefix => ResourceManager.AssetBundleServerURL + "event_loading.html?";

    public override void Init()
    {
        base.Init();
        m_webView.Loaded += OnLoaded;
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        SetHideToday(false);
        // a new address each time, to bypass caches
        m_webView.Load($"{ResourceManager.AssetBundleServerURL}event.html?dummy={Guid.NewGuid()}");
    }

    void OnLoaded(string url)
    {
        if (url.Length <= LinkPrefix.Length || !url.StartsWith(LinkPrefix, StringComparison.Ordinal)) return;
        Device.OpenWebPage(url[LinkPrefix.Length..]);
        m_webView.GoBack();
    }

    public void OnClickHideToday() => SetHideToday(!m_bTodayHide);

    void SetHideToday(bool hide)
    {
        m_bTodayHide = hide;
        m_goChecked.SetActive(hide);
    }

    public override void OnClickClose()
    {
        GameManagerContainer.Instance.m_SettingInfo.SetBannerHideDay(m_bTodayHide ? Device.WallClock.GetLocalNow().Day : 0);
        CommonUtil.SaveSettingFile();
        Show(false);
    }
}
