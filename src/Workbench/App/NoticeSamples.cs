using Game;

namespace Workbench;

sealed class NoticeSamples : Samples
{
    [Text] const int Title = 61, TooMuch = 60;

    public NoticeSamples()
    {
        AddPages(EUIPage.UIPopupBanner, EUIPage.UIPopupCBTNotice);
        AddPage<UIPopupNoticing>(before: static page => page.SetNoticing(Title, TooMuch));
        Add("UIPopupNotice", static () => Screens.ShowWebPage("notice.html"));
    }
}
