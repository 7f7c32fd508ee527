/*
 * Registers samples of the general message, confirmation, toast, guide and waiting dialogs. Each
 * entry opens its dialog through Screens or fills a page or panel with texts picked by number, and
 * some amounts rise to 999,999 when maximum values are asked for.
 */
using Game;

namespace Workbench;

sealed class DialogSamples : Samples
{
    [Text] const int PurseTitle = 61, OK = 128, PurseFull = 60, AskQuit = 80038, NoLand = 81124, Guide = 9140;

    public DialogSamples()
    {
        AddPages(EUIPage.UIConnectServer, EUIPage.UIPopupDim);
        Add("UIPopup", static () => Screens.LoadPopupLackGoods(EGoodsType.Coin));
        Add("UIAlarm", static () => Screens.ShowActionMessage(ChooseText(AskQuit, NoLand)));
        Add("UIPopupGuide", static () =>
        {
            // The opened mark is cleared before the guide is requested, so one left by an earlier
            // showing does not carry over.
            Screens.SetGuideOpened(EGuideType.PondMoon, false);
            Screens.ShowGuidePopup(EGuideType.PondMoon);
        });
        Add("UIPopupMessage", static () => Screens.ShowMessagePopup(Guide));
        AddPage<UIPopupToast>(before: static page => page.SetMessage(ChooseText(NoLand), null));
        AddPage<UIPopupGoodsConfirm>(after: static page =>
            page.Open(ChooseText(PurseFull), EGoodsType.Kolva, UsesMaxValues ? 999_999 : 1200));
        AddPage<UIPopupConfirm>(after: static page =>
        {
            page.SetTitle(ChooseText(PurseTitle));
            page.SetSpriteIcon("Kolva");
            page.SetValue(UsesMaxValues ? 999_999 : 30);
            page.SetMessage(ChooseText(PurseFull));
            page.SetConfirmName(ChooseText(OK));
        });
        AddPanel<Panel_MessageDialog>("Panel_MessageDialog",
            static box => box.SetMessage(ChooseText(AskQuit, PurseFull), MessageType.OK));
        // A second sample of the same panel, this time with two answers; the variant name
        // "question" tells it from the one above.
        AddPanel<Panel_MessageDialog>("Panel_MessageDialog", static box =>
        {
            box.SetMessage(ChooseText(AskQuit), MessageType.YESNO);
            box.Show(true, autoDestroy: false);
        }, "question");
        AddPanel<Panel_OnlyMessageDialog>("Panel_OnlyMessageDialog",
            static box => box.SetMessage(ChooseText(AskQuit, PurseFull), null));
        AddPanel<Panel_Wait>("Panel_Wait");
    }
}
