/*
 * Checks the nickname popup: which names are sent for checking, when a name may be submitted, and
 * how keys, clicks and an input method interact. The server records requests but answers none of
 * them; Enter requests a check and Answer then passes its result straight to the popup. A name may
 * be submitted only after its check succeeded and as long as it is unchanged. The tests finally
 * look at the recorded requests.
 */
using Engine;
using Game;

namespace Tests.App;

public sealed class NicknameTests : ScreenTest
{
    const string CheckButton = "SmallButton", DoneButton = "Button";
    readonly ScriptedServer server = new(ScriptedServer.Silence, ScriptedServer.Silence, ScriptedServer.Silence);
    readonly UIPopupNickname popup;

    public NicknameTests()
    {
        WebAgent.url = server.Address;
        popup = Screens.GetUI<UIPopupNickname>()!;
        popup.SetData((int)EPlayerType.Kai);
        popup.Show(true);
        Frames();
    }

    public override void Dispose()
    {
        // The screen is taken down first, while the server that it may still be talking to exists.
        base.Dispose();
        server.Dispose();
    }

    static void Type(string keys)
    {
        foreach (char key in keys) Keys.Type(key);
        Frames();
    }

    /// <summary>Types another name and requests its check.</summary>
    void Enter(string name)
    {
        Screens.ShowConnect(false); // the overlay of an earlier request
        Stage.Find<TextInput>()!.IsFocused = true;
        Frames();
        // Twelve backspaces empty the field, which is enough for the names used here.
        Type(new string('\b', 12) + name);
        popup.OnClickDuplicationCheck();
        Frames();
    }

    /// <summary>
    /// Stands in for the server's reply: it removes the overlay that blocks input and hands the
    /// result to the popup.
    /// </summary>
    void Answer(eResult result)
    {
        Screens.ShowConnect(false);
        popup.SetNicknameError(result != eResult.Success, result);
    }

    /// <summary>
    /// Presses a button, which takes the focus from the text field. An input method then completes the text that it
    /// was composing, which the field may not have received yet.
    /// </summary>
    static void Press(string button, string composedText = "")
    {
        var position = Stage.Find(button)!.Position;
        Pointer.Report(new(position.X, position.Y), true);
        Frames();
        // The text is completed between press and release, so the click is handled with the whole
        // name. If the field kept its focus, nothing is completed.
        if (TextInput.Focused == null) Stage.Find<TextInput>()!.Finish(composedText);
        Frames();
        Pointer.Report(new(position.X, position.Y), false);
        Frames();
    }

    string FirstRequest(string path)
    {
        string? found = null;
        WebAgentTests.StepUntil(() => (found = server.Requests.FirstOrDefault(request => request.Contains(path))) is not null);
        return found!;
    }

    /// <summary>Checks the number of requests. They are sent in parallel, so the last one may arrive first.</summary>
    void AssertRequests(int count)
    {
        WebAgentTests.StepUntil(() => server.Requests.Count >= count);
        Assert.Equal(count, server.Requests.Count);
    }

    [Theory]
    [InlineData("two words")]
    [InlineData("under_score")]
    [InlineData("Zoë")]
    [InlineData("ㄱㄴㄷ")]
    public void Only_names_of_letters_digits_and_syllables_are_sent_to_the_server(string invalidName)
    {
        // The invalid names contain a space, an underscore, an accented letter and single Hangul
        // letters. Hiding all pages removes the error message but also the popup, which is
        // therefore shown again.
        Enter(invalidName);
        Screens.HideAllUI(stackClear: false);
        popup.Show(true);
        Enter("가Z9");
        Assert.Contains("가Z9", System.Text.RegularExpressions.Regex.Unescape(FirstRequest("check_name.do")));
        Assert.Single(server.Requests);
    }

    [Fact]
    public void Enter_closes_an_error_message_and_typing_is_blocked_until_then()
    {
        Enter("two words");
        var error = Stage.Find<UIPopup>()!;
        Frames();
        Assert.True(error.IsActivate);
        // The key is dropped, not queued: the name is still unchanged after the message was
        // closed, and only the later backspace edits it.
        Type("x");
        Assert.Equal("two words", Stage.Find<TextInput>()!.Value);
        Type("\n");
        Assert.False(error.IsActivate);
        Frames();
        Type("\b");
        Assert.Equal("two word", Stage.Find<TextInput>()!.Value);
    }

    [Theory]
    [InlineData("x")]
    [InlineData("\b")]
    public void An_edited_name_must_be_checked_again(string edit)
    {
        Enter("Clover");
        Answer(eResult.Success);
        // Enter must send nothing here, as the edit cancels the check. FirstRequest returns the
        // earliest submission, so a wrongly sent name would be found instead of "Daisy".
        Type(edit + "\n");

        Enter("Daisy");
        Answer(eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
    }

    [Fact]
    public void Enter_submits_only_a_checked_name_and_ignores_keys_until_the_reply()
    {
        Type("Mina\n");
        Enter("Mina");
        Answer(eResult.Success);
        // The first Enter submits. The keys after it and the back key come while the reply is
        // outstanding, so they must neither edit the name, send it again nor close the popup.
        Type("\nx");
        Type("\n\b");
        PressBack();
        Assert.Contains("Mina", FirstRequest("update_character_info.do"));
        Assert.Equal(("Mina", true), (Stage.Find<TextInput>()!.Value, popup.IsActivate));
        // One check and one submission; the Enter before the check sent nothing.
        AssertRequests(2);
        Screens.ShowConnect(false);
        Type("x");
        Assert.Equal("Minax", Stage.Find<TextInput>()!.Value);
    }

    [Fact]
    public void A_syllable_that_is_completed_by_a_click_belongs_to_the_name()
    {
        Type("하늘");
        // The click completes "하늘이", which is then checked. The next click adds "빛", so that name
        // needs its own check before the done button submits it: two checks and one submission.
        Press(CheckButton, "이");
        Answer(eResult.Success);
        Press(DoneButton, "빛"); // this name has not been checked yet
        Press(CheckButton);
        Answer(eResult.Success);
        Press(DoneButton);
        string sent = FirstRequest("update_character_info.do");
        Assert.Contains("하늘이빛", System.Text.RegularExpressions.Regex.Unescape(sent));
        AssertRequests(3);
    }

    [Fact]
    public void The_done_button_submits_no_unchecked_or_taken_name()
    {
        Type("Clover");
        Press(DoneButton);
        Enter("Clover");
        Answer(eResult.NicknameDuplication);
        Press(DoneButton);
        Enter("Daisy");
        Answer(eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
        // Two checks and one submission. The presses on the done button for the unchecked and the
        // taken name added none.
        AssertRequests(3);
    }
}
