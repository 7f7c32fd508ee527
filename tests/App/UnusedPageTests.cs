/*
 * Keeps screens working that only tests open. They are fetched by page number or instantiated from
 * their prefabs and then driven through their click handlers, with Frames letting animations run
 * between the steps.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests.App;

/// <summary>Pages and panels that the game itself never opens.</summary>
public sealed class UnusedPageTests : ScreenTest
{
    [Fact]
    public void The_notice_of_the_beta_test_is_created_again_after_it_was_closed()
    {
        var notice = Screens.GetUI(EUIPage.UIPopupCBTNotice)!;
        notice.Show(true);
        notice.Node.GetInChildren<UICustomButton>()!.Click();
        Assert.True(GameManagerContainer.Instance.isCBTPopupOpened);
        // Closing must discard the instance, so that the next request creates a new one.
        Assert.NotSame(notice, Screens.GetUI(EUIPage.UIPopupCBTNotice));
    }

    [Theory]
    [InlineData("Skylar", true)]
    [InlineData("하늘", true)]
    [InlineData("S", false)]
    [InlineData("Sky lar", false)]
    [InlineData("xDAMNx", false)]
    public void The_older_summoner_page_accepts_only_valid_names(string name, bool passes)
    {
        // The banned word is in lower case and "xDAMNx" must be refused, so the check has to
        // ignore case and look inside the name.
        Table_Ban.Data._list.Add(new() { _van_name = "damn" });
        var panel = PrefabLoader.GetPrefab("Panel_SelectCharacter")!
            .Instantiate(SceneBase.GetInstantPanel())
            .Get<Panel_SelectCharacter>()!;
        Frames();
        // A summoner's button is told from the others by the standee below it.
        var summoners = panel.Node.GetAllInChildren<UICustomButton>()
            .Where(static one => one.Node.GetInChildren<Standee>() != null)
            .ToList();
        panel.Click_Character1();
        // The chosen view slides in over many frames, so the position is tested only after 70 of
        // them.
        Frames(70);
        Assert.True(summoners[0].Node.LocalPosition.X < -1900, "the other summoner is still visible");
        panel.Node.GetInChildren<TextInput>()!.Value = name;
        // Completing without a prior check must not mark the name as verified.
        panel.Click_Complete();
        Assert.False(panel.verify_name, "a name was accepted without a check");
        panel.Click_VerifyName();
        Assert.Equal(passes, panel.verify_name);
        panel.Click_Back();
        Frames(40);
        // Going back returns the summoner to about -250; the range allows for rounding at the end
        // of the slide.
        Assert.InRange(summoners[0].Node.LocalPosition.X, -251, -249);
    }

    [Fact]
    public void Signing_in_hides_the_login_buttons_until_it_fails()
    {
        var panel = PrefabLoader.GetPrefab("Panel_Login")!.Instantiate(SceneBase.GetInstantPanel())
            .Get<Panel_Login>()!;
        Frames();
        // Two login buttons and no waiting sign; the sign-in swaps them for one sign, and the
        // failure brings them back along with one dialog.
        Assert.Equal((2, 0), Shown());
        panel.Click_Login();
        Assert.Equal((0, 1), Shown());
        panel.LoginFailed();
        Assert.Equal((2, 0), Shown());
        Assert.Single(Stage.FindAll<Panel_MessageDialog>());

        (int Buttons, int WaitingSigns) Shown() =>
            (panel.Node.GetAllInChildren<Label>().Count(static label => label.Text is "Sign in" or "Play as guest"),
                Stage.FindAll<Panel_Wait>().Count);
    }
}
