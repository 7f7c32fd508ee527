/*
 * Registers samples of the banner, notice and announcement popups, one of them with two texts set
 * before it is shown.
 */
using Game;

namespace Workbench;

sealed class NoticeSamples : Samples
{
    [Text] const int PurseTitle = 61, PurseFull = 60;

    public NoticeSamples()
    {
        AddPages(EUIPage.UIPopupBanner, EUIPage.UIPopupCBTNotice);
        AddPage<UIPopupNoticing>(before: static page => page.SetNoticing(PurseTitle, PurseFull));
        Add("UIPopupNotice", static () => Screens.ShowWebPage("notice.html"));
    }
}
