using Engine;
using Game;

namespace Tests.App;

public class PopupTests : OnScreen
{
    readonly UIPopup popup;
    public PopupTests() => popup = Screens.GetUI<UIPopup>(EUIPage.UIPopup)!;

    string Shown => popup.IsActivate ? popup.Node.GetAllInChildren<Label>().First(l => l.Wrap).Text : "";

    static SPopupInfo Request(string message, EPopupID kind, CallbackFunc? pressed = null)
    {
        var info = CommonUtil.GetPopupInfo(kind, EPopupType.OK);
        info.strMessage = message;
        info.cbButtons[0] = pressed;
        return info;
    }

    [Fact]
    public void A_system_message_goes_first_and_the_notice_comes_back_after_it()
    {
        Screens.LoadPopup(Request("notice", EPopupID.Notice));
        Screens.LoadPopup(Request("system", EPopupID.System));
        Assert.Equal("system", Shown);
        popup.OnButtonPress(0);
        Assert.Equal("notice", Shown);
        popup.OnButtonClose();
        Assert.Equal("", Shown);
    }

    [Fact]
    public void A_button_may_open_the_next_message()
    {
        Screens.LoadPopup(Request("first", EPopupID.Notice, _ => Screens.LoadPopup(Request("second", EPopupID.Notice))));
        popup.OnButtonPress(0);
        Assert.Equal("second", Shown);
    }

    [Fact]
    public void The_end_of_the_session_takes_the_place_of_every_other_message()
    {
        Screens.LoadPopup(Request("one", EPopupID.System));
        Screens.LoadPopup(Request("two", EPopupID.System));
        Screens.SetLogout("session expired");
        Assert.Equal("session expired", Shown);
        popup.OnButtonPress(0);
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }
}
