using Engine;

namespace Game;

/// <summary>The page of current events, shown when its text has changed, and at every start if the player wants it.</summary>
public class UIPopupBanner : UIBase
{
    const string ReadText = "NEWS_READ";

    [Linked] WebView m_webView = null!;
    [Linked] Node m_goChecked = null!;
    bool m_bTodayHide;
    string text = "";

    /// <summary>Never from a cache.</summary>
    static string Address => $"{ResourceManager.AssetBundleServerURL}event.html?dummy={Guid.NewGuid()}";

    /// <summary>What follows this in the address of a page is to open in the browser.</summary>
    static string LinkPrefix => ResourceManager.AssetBundleServerURL + "event_loading.html?";

    /// <summary>Opens it, unless the player has read all of it.</summary>
    public static IEnumerator<Wait> ShowNews()
    {
        var loading = WebPage.Load(Address, Device.Language);
        yield return Wait.For(loading);
        if (loading.Result is not { Text: not "" } page || page.Text == Prefs.GetText(ReadText)) yield break;
        if (UIManager.Instance.GetUI<UIPopupBanner>() is not { } banner) yield break;
        banner.text = page.Text;
        banner.Show(true);
    }

    public override void Init()
    {
        base.Init();
        m_webView.Loaded += OnLoaded;
    }

    public override void Show(bool show)
    {
        base.Show(show);
        if (!show) return;
        SetHideToday(true);
        m_webView.Load(Address);
    }

    void OnLoaded(string url)
    {
        if (url.Length <= LinkPrefix.Length || !url.StartsWith(LinkPrefix, StringComparison.Ordinal)) return;
        Device.OpenWebPage(url[LinkPrefix.Length..]);
        m_webView.GoBack();
    }

    public void OnClickHideToday() => SetHideToday(!m_bTodayHide);

    void SetHideToday(bool hide) => m_goChecked.SetActive(m_bTodayHide = hide);

    public override void OnClickClose()
    {
        GameManagerContainer.Instance.m_SettingInfo.SetBannerHideDay(m_bTodayHide ? Device.WallClock.GetLocalNow().Day : 0);
        CommonUtil.SaveSettingFile();
        Prefs.Set(ReadText, m_bTodayHide ? text : "");
        Show(false);
    }
}
