/*
 * Checks how web content reaches the player: what WebPage.Read extracts from HTML, and what a
 * WebView does with a failed page and with links. The constructor puts a recorder in place of
 * Device.OpenUri, so a test sees which addresses would go to the browser while none is opened.
 */
using Engine;
using Game;

namespace Tests.App;

public sealed class BannerTests : ScreenTest
{
    readonly List<string> opened = [];

    public BannerTests() => Device.OpenUri = page => opened.Add(page.AbsoluteUri);

    /// <summary>
    /// Tags vanish, list items get a dot and pre is dropped. A section in the player's language
    /// wins, even without a headline; if there is none, the other is read.
    /// </summary>
    [Theory]
    [InlineData("<h1>Hi</h1><p>One <b>and</b>\n two &amp; three</p><ul><li>Four</li></ul><pre>no</pre>",
        Language.Korean, "Hi", "One and two & three\n\n· Four")]
    [InlineData("<section><h1>안녕</h1><p>하나</p></section><section lang=\"en\"><p>One</p></section>", Language.Korean, "안녕", "하나")]
    [InlineData("<section><h1>안녕</h1><p>하나</p></section><section lang=\"en\"><p>One</p></section>", Language.English, "", "One")]
    [InlineData("<section><p>하나</p></section>", Language.English, "", "하나")]
    public void A_web_page_is_read_in_the_players_language(
        string html, Language language, string headline, string text) =>
        Assert.Equal(new(headline, text), WebPage.Read(html, language));

    [Fact]
    public void A_page_that_cannot_be_loaded_can_be_opened_in_the_browser()
    {
        // Nothing is expected to listen on port 1, so loading fails without leaving the machine.
        const string Nowhere = "http://127.0.0.1:1/notice.html";
        var notice = Screens.GetUI<UIPopupNotice>()!;
        notice.Url = Nowhere;
        notice.Show(true);
        var view = notice.Node.GetInChildren<WebView>()!;
        // The button appears only once loading has failed, which takes an unknown number of
        // frames.
        WebAgentTests.StepUntil(() => view.Node.GetInChildren<UICustomButton>() is not null);
        view.OnClickOpen();
        Assert.Equal([Nowhere], opened);
    }

    [Theory]
    [InlineData("https://example.com/news?id=7", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/usr/bin/xterm", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("", false)]
    public void Links_of_the_event_page_open_only_web_pages(string link, bool opens)
    {
        var banner = Screens.GetUI<UIPopupBanner>()!;
        banner.Show(true);
        var view = banner.Node.GetInChildren<WebView>()!;
        string events = view.Url;
        Assert.Contains("event.html?dummy=", events);

        // The link is whatever follows the question mark; the view must stay on the event page
        // whether or not it is opened.
        view.Load(ResourceManager.AssetBundleServerURL + "event_loading.html?" + link);
        Assert.Equal(opens ? [link] : [], opened);
        if (link != "") Assert.Equal(events, view.Url); // without a link, it is a page like any other
    }
}
