using Engine;

namespace Game;

/// <summary>The page of current events, shown at every start until the player puts it away for the day.</summary>
public class UIPopupBanner : UIBase
{
    [Linked] WebView m_webView = null!;
    [Linked] Node m_goChecked = null!;
    bool m_bTodayHide;

    /// <summary>What follows this in the address of a page is to open in the browser.</summary>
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
        // a new address each time, so that it never comes from a cache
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
