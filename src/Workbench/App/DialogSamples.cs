using Game;

namespace Workbench;

sealed class DialogSamples : Samples
{
    [Text] const int Title = 61, Confirm = 128, TooMuch = 60, Quit = 80038, NoLand = 81124, Guide = 9140;

    public DialogSamples()
    {
        Pages(EUIPage.UIConnectServer, EUIPage.UIPopupDim);
        Add("UIPopup", static () => Screens.LoadPopupLackGoods(EGoodsType.Coin));
        Add("UIAlarm", static () => Screens.ShowActionMessage(Words(Quit, NoLand)));
        Add("UIPopupGuide", static () =>
        {
            Screens.SetGuideOpened(EGuideType.PondMoon, false);
            Screens.ShowGuidePopup(EGuideType.PondMoon);
        });
        Add("UIPopupMessage", static () => Screens.ShowMessagePopup(Guide));
        Page<UIPopupToast>(before: static page => page.SetMessage(Words(NoLand), null));
        Page<UIPopupGoodsConfirm>(after: static page => page.Open(Words(TooMuch), EGoodsType.Kolva, UsesMaxValues ? 999_999 : 1200));
        Page<UIPopupConfirm>(after: static page =>
        {
            page.SetTitle(Words(Title));
            page.SetSpriteIcon("Kolva");
            page.SetValue(UsesMaxValues ? 999_999 : 30);
            page.SetMessage(Words(TooMuch));
            page.SetConfirmName(Words(Confirm));
        });
        Panel<Panel_MessageDialog>("Panel_MessageDialog",
            static box => box.SetMessage(Words(Quit, TooMuch), MessageType.OK));
        Panel<Panel_MessageDialog>("Panel_MessageDialog", static box =>
        {
            box.SetMessage(Words(Quit), MessageType.YESNO);
            box.Show(true, autoDestroy: false);
        }, "question");
        Panel<Panel_OnlyMessageDialog>("Panel_OnlyMessageDialog",
            static box => box.SetMessage(Words(Quit, TooMuch), null));
        Panel<Panel_Wait>("Panel_Wait");
    }
}
