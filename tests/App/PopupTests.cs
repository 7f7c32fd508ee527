/*
 * Tests how messages and questions displace, queue behind and close one another. Requests go in
 * through the UIManager, either as ready popup data or through helpers such as Notice and
 * AskRetry, and the tests then press buttons on the popup or type Enter. ShownMessage turns the
 * popup's state into one string, so a test reads as a sequence of requests, presses and expected
 * texts. A few tests cover dialogs with pages of their own, stacking order and the removal of
 * pages.
 */
using Engine;
using Game;

namespace Tests.App;

public class PopupTests : ScreenTest
{
    readonly UIPopup popup;
    public PopupTests() => popup = Screens.GetUI<UIPopup>()!;

    /// <summary>
    /// Gives an empty string while the popup is closed, so one comparison covers both the text and
    /// the visibility. The message is recognised as the first label that wraps; a wrapping label
    /// placed before it in the template would be read instead.
    /// </summary>
    string ShownMessage => popup.IsActivate ? popup.Node.GetAllInChildren<Label>().First(l => l.Wrap).Text : "";

    /// <summary>
    /// The callback goes into slot 0, the same index that the tests pass to OnButtonPress. Without
    /// a callback the button merely dismisses the message.
    /// </summary>
    static SPopupInfo Request(string message, EPopupID kind, CallbackFunc? pressed = null)
    {
        var info = CommonUtil.GetPopupInfo(kind, EPopupType.OK);
        info.strMessage = message;
        info.cbButtons[0] = pressed;
        return info;
    }

    [Fact]
    public void A_system_message_interrupts_a_notice_which_returns_afterwards()
    {
        Screens.LoadPopup(Request("notice", EPopupID.Notice));
        Screens.LoadPopup(Request("system", EPopupID.System));
        Assert.Equal("system", ShownMessage);
        popup.OnButtonPress(0);
        Assert.Equal("notice", ShownMessage);
        popup.OnButtonClose();
        Assert.Equal("", ShownMessage);
    }

    /// <summary>
    /// Each interruption puts the notice back in waiting. If it were stored again without being
    /// taken out, a copy would still appear after the single close at the end.
    /// </summary>
    [Fact]
    public void A_notice_that_was_interrupted_twice_is_closed_once()
    {
        Screens.LoadPopup(Request("notice", EPopupID.Notice));
        for (int i = 0; i < 2; i++)
        {
            Screens.LoadPopup(Request("system", EPopupID.System));
            popup.OnButtonPress(0);
        }
        popup.OnButtonClose();
        Assert.Equal("", ShownMessage);
    }

    /// <summary>
    /// The closed-server message comes second, so it must first displace an ordinary notice. It
    /// then has to survive both ways of hiding and a new question.
    /// </summary>
    [Fact]
    public void Nothing_hides_or_replaces_the_message_of_a_closed_server()
    {
        Screens.Notice("notice");
        Screens.SetSystemCheck(true, "", "closed");
        Screens.HideAllPopup();
        Screens.HideAllUI(stackClear: true);
        Screens.AskRetry("failed", this, static () => { });
        Assert.Equal("closed", ShownMessage);
    }

    /// <summary>
    /// Fail registers a list once through OfferRetry and, if it is needed, again through AskRetry
    /// with the same key. One press must retry both lists in the order of their failure, and a list
    /// registered twice only once, so all four rows expect "mails friends" and no further question.
    /// </summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void One_question_covers_all_failed_lists(bool isFirstNeeded, bool isSecondNeeded)
    {
        List<string> retried = [];
        void Fail(string list, bool isNeeded)
        {
            Screens.OfferRetry($"no {list}", list, () => retried.Add(list));
            if (isNeeded) Screens.AskRetry($"no {list}", list, () => retried.Add(list));
        }
        Fail("mails", isFirstNeeded);
        Fail("friends", isSecondNeeded);
        popup.OnButtonPress(0);
        Assert.Equal(("mails friends", ""), (string.Join(' ', retried), ShownMessage));
    }

    [Fact]
    public void A_notice_that_was_hidden_with_all_popups_does_not_come_back()
    {
        Screens.Notice("old");
        Screens.HideAllPopup();
        Screens.LoadPopup(Request("system", EPopupID.System));
        popup.OnButtonPress(0);
        Assert.Equal("", ShownMessage);
    }

    /// <summary>
    /// The second message is requested from inside the first one's button callback. Closing the
    /// first must not take the second down with it.
    /// </summary>
    [Fact]
    public void A_button_can_open_another_message()
    {
        Screens.LoadPopup(Request("first", EPopupID.Notice, _ => Screens.LoadPopup(Request("second", EPopupID.Notice))));
        popup.OnButtonPress(0);
        Assert.Equal("second", ShownMessage);
    }

    [Fact]
    public void Enter_closes_a_message_but_does_not_answer_a_question()
    {
        bool isAgreed = false;
        void Agree() => isAgreed = true;
        // Each row pairs a page with one way to tell something and one way to ask something on it.
        // The last question takes no callback, so for that row only the page staying open is
        // checked.
        foreach (var (page, showMessage, askQuestion) in new (EUIPage, Action, Action)[]
        {
            (EUIPage.UIPopup, () => Screens.Notice("told"), () => Screens.Confirm("asked", Agree)),
            (EUIPage.UIPopupInvenConfirm, static () => UIPopupInvenConfirm.Notice("told"), () => UIPopupInvenConfirm.ConfirmIrreversible(0, "", 0, Agree)),
            (EUIPage.UIPopupAttackDialog, static () => BrakkaAttackContainer.Instance.Notice(0),
                () => BrakkaAttackContainer.Instance.Confirm(0, 0, Agree)),
            (EUIPage.UIPopupBrakkaMsg, static () => UIPopupBrakkaMsg.Open("told"), static () => UIPopupBrakkaMsg.Lack(EGoodsType.Coin)),
        })
        {
            // The page is part of both tuples only so that a failure names the row it came from.
            Assert.Equal((page, false), (page, StaysAfterEnter(showMessage)));
            Assert.Equal((page, true), (page, StaysAfterEnter(askQuestion)));
            // The question is still open here, and would otherwise be there when the next row
            // begins.
            Screens.HideAllPopup();

            bool StaysAfterEnter(Action open)
            {
                open();
                Frames();
                Assert.True(Screens.IsOpen(page));
                Keys.Type('\n');
                Frames();
                return Screens.IsOpen(page);
            }
        }
        Assert.False(isAgreed);
    }

    /// <summary>
    /// The amount is the one part left unset. A label with empty text among the children would
    /// still take up room in the layout.
    /// </summary>
    [Fact]
    public void A_confirmation_without_an_amount_leaves_no_gap_for_one()
    {
        var confirm = Screens.GetUI<UIPopupConfirm>()!;
        confirm.Show(true);
        confirm.SetTitle("title");
        confirm.SetMessage("question");
        confirm.SetConfirmName("button");
        Assert.DoesNotContain(confirm.Node.GetAllInChildren<Label>(), static label => label.Text == "");
    }

    [Fact]
    public void A_lesson_waits_for_a_tap_on_its_message()
    {
        UIPopupBrakkaMsg.Open("told");
        Frames();
        // Outside a tutorial the same Enter closes this message, as the test of the Enter key
        // shows, so this flag alone makes the difference.
        Screens.m_bTutorial = true;
        Keys.Type('\n');
        Frames();
        Assert.True(Screens.IsOpen(EUIPage.UIPopupBrakkaMsg));
    }

    /// <summary>
    /// Two system messages are pending, so the logout has to get past both of them. Its button must
    /// then lead to the loading scene instead of bringing one of them back.
    /// </summary>
    [Fact]
    public void The_end_of_the_session_replaces_every_other_message()
    {
        Screens.LoadPopup(Request("one", EPopupID.System));
        Screens.LoadPopup(Request("two", EPopupID.System));
        Screens.SetLogout("session expired");
        Assert.Equal("session expired", ShownMessage);
        popup.OnButtonPress(0);
        Assert.Equal(eSCENE_TYPE.LOADING, Screens.GetCurrentScene());
    }

    [Theory]
    [InlineData(EUIPage.UIPopupSkillOrder, EUIPage.UIPopupNotice)]
    [InlineData(EUIPage.UIPopupBrakkaObjectM, EUIPage.UIPopupBrakkaMarket)]
    [InlineData(EUIPage.UIPopupAttend, EUIPage.UIPopupBreakEgg)]
    public void A_popup_opens_on_top_of_one_that_is_already_open(EUIPage first, EUIPage next)
    {
        Screens.OpenPopup(first);
        Screens.OpenPopup(next);
        Frames();
        Pointer.Report(default, true);
        Frames();
        // The order is judged by what the pointer hits: the page that owns the node under it must
        // be the one opened last.
        Assert.Equal(next, Pointer.Over!.Node.GetInParents<UIBase>()!.Number);
    }

    [Fact]
    public void A_page_is_on_the_layer_of_its_template_and_is_destroyed_when_it_is_removed()
    {
        var options = Screens.GetUI(EUIPage.UIOption)!;
        Assert.Equal(("AboveUI", Layers.TopUI), (options.Node.Parent!.Name, options.Node.Children[0].Layer));
        Screens.RemoveUI(EUIPage.UIOption);
        // The search includes inactive nodes, so a page that was only hidden would be found and
        // fail the test.
        Assert.True(Stage.Find<UIOption>(inactive: true) == null);
    }
}
