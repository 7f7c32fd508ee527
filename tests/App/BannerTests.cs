using Engine;
using Game;

namespace Tests.App;

public sealed class BannerTests : OnScreen
{
    readonly List<string> opened = [];
    readonly Action<Uri> before = Device.Browse;

    public BannerTests() => Device.Browse = page => opened.Add(page.AbsoluteUri);

    public override void Dispose()
    {
        base.Dispose();
        Device.Browse = before;
    }

    [Theory]
    [InlineData("https://example.com/news?id=7", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/xterm", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void Links_of_the_event_page_open_only_web_pages(string link, bool opens)
    {
        var banner = Screens.GetUI<UIPopupBanner>(EUIPage.UIPopupBanner)!;
        banner.Show(true);
        var view = banner.Node.GetInChildren<WebView>()!;
        string events = view.Url;
        Assert.Contains("event.html?dummy=", events);

        view.Load(ResourceManager.AssetBundleServerURL + "event_loading.html?" + link);
        Assert.Equal(opens ? [link] : [], opened);
        if (link != "") Assert.Equal(events, view.Url);
    }
}
