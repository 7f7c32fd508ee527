/*
 * Shows the Maha clan page as it opens, after a click on "Enter", and with empty lists. The last
 * two act after the page is shown and first wait until UIConnectServer has closed.
 */
using Game;

namespace Workbench;

sealed class MahaSamples : Samples
{
    public MahaSamples()
    {
        AddPage<UIMahaClanMain>(static _ => Screens.SetGuideOpened(EGuideType.MahaClan, true));
        AddPage<UIMahaClanMain>(static _ => Screens.SetGuideOpened(EGuideType.MahaClan, true), static page =>
        {
            Player.Until(static () => !Screens.IsOpen(EUIPage.UIConnectServer));
            page.Node.FindBelow("Enter")!.Get<UICustomButton>()!.Click();
        }, "entered");
        AddPage<UIMahaClanMain>(static _ => Screens.SetGuideOpened(EGuideType.MahaClan, true), static _ =>
        {
            Player.Until(static () => !Screens.IsOpen(EUIPage.UIConnectServer));
            // Replaces the lists only after the wait, so that a pending reply does not fill them
            // again; CleanUp requests the real ones.
            Data.InitMahaClanList([], [], []);
            CleanUp = static () => Player.Ask(new ReqMahaList());
        }, "empty");
    }
}
