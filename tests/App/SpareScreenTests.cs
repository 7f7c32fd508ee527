/*
 * Drives two screens through their own click handlers: a notice that must be replaced by a new
 * instance after it was read, and a login panel whose controls give way to a waiting sign.
 */
using Engine;
using Game;

namespace Tests.App;

/// <summary>Screens to which nothing leads yet.</summary>
public sealed class SpareScreenTests : OnScreen
{
    [Fact]
    public void The_notice_of_the_test_version_is_read_once_and_made_afresh()
    {
        var notice = Screens.GetUI(EUIPage.UIPopupCBTNotice)!;
        notice.Show(true);
        notice.Node.GetInChildren<UICustomButton>()!.Click();
        Assert.True(GameManagerContainer.Instance.isCBTPopupOpened);
        Assert.NotSame(notice, Screens.GetUI(EUIPage.UIPopupCBTNotice));
    }

    [Fact]
    public void Signing_in_hides_the_ways_to_do_so_until_it_fails()
    {
        var panel = PrefabLoader.GetPrefab("Panel_Login")!.Instantiate(SceneBase.GetInstantPanel()).Get<Panel_Login>()!;
        Frames();
        // The pair counts the visible login choices and the waiting signs. It goes from (2, 0) to
        // (0, 1) during the sign-in and back after the failure, which also opens one dialog.
        Assert.Equal((2, 0), Shown());
        panel.Click_Login();
        Assert.Equal((0, 1), Shown());
        panel.LoginFailed();
        Assert.Equal((2, 0), Shown());
        Assert.Single(Stage.FindAll<Panel_MessageDialog>());

        (int, int) Shown() => (panel.Node.GetAllInChildren<Label>().Count(static label => label.Text is "Sign in" or "Play as guest"),
            Stage.FindAll<Panel_Wait>().Count);
    }
}
