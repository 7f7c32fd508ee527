using Engine;
using Game;

namespace Tests.App;

public sealed class NicknameTests : ScreenTest
{
    readonly ScriptedServer server = new(ScriptedServer.Silence, ScriptedServer.Silence, ScriptedServer.Silence);
    readonly UIPopupNickname popup;

    public NicknameTests()
    {
        WebAgent.url = server.Address;
        popup = Screens.GetUI<UIPopupNickname>()!;
        popup.SetData(2);
        popup.Show(true);
        Frames();
    }

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }

    static void Type(string keys)
    {
        foreach (char key in keys) Keys.Type(key);
        Frames();
    }

    /// <summary>Types another name and has it checked.</summary>
    void Enter(string name)
    {
        Screens.ShowConnect(false); // whatever was asked before
        Stage.Find<TextInput>()!.IsFocused = true;
        Frames();
        Type(new string('\b', 12) + name);
        popup.OnClickDuplicationCheck();
        Frames();
    }

    void Answer(eResult result)
    {
        Screens.ShowConnect(false);
        popup.SetNicknameError(result != eResult.Success, result);
    }

    /// <summary>
    /// Presses a button, which leaves the field and so ends what an input method was composing; some have shown it to
    /// the player alone.
    /// </summary>
    static void Press(string button, string unfinished = "")
    {
        var at = Stage.Find(button)!.Position;
        Pointer.Report(new(at.X, at.Y), true);
        Frames();
        if (TextInput.Focused == null) Stage.Find<TextInput>()!.Finish(unfinished);
        Frames();
        Pointer.Report(new(at.X, at.Y), false);
        Frames();
    }

    string FirstRequest(string path)
    {
        string? found = null;
        WebAgentTests.StepUntil(() => (found = server.Requests.FirstOrDefault(request => request.Contains(path))) is not null);
        return found!;
    }

    /// <summary>They travel side by side: the last one sent may be the first to arrive.</summary>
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
    public void Only_letters_digits_and_syllables_are_asked_for(string refused)
    {
        Enter(refused);
        Screens.HideAllUI(false);
        popup.Show(true);
        Enter("가Z9");
        Assert.Contains("가Z9", System.Text.RegularExpressions.Regex.Unescape(FirstRequest("check_name.do")));
        Assert.Single(server.Requests);
    }

    [Fact]
    public void A_refusal_is_closed_by_Enter_and_keeps_keys_from_the_name()
    {
        Enter("two words");
        var refusal = Stage.Find<UIPopup>()!;
        Frames();
        Assert.True(refusal.IsActivate);
        Type("x");
        Assert.Equal("two words", Stage.Find<TextInput>()!.Value);
        Type("\n");
        Assert.False(refusal.IsActivate);
        Frames();
        Type("\b");
        Assert.Equal("two word", Stage.Find<TextInput>()!.Value);
    }

    [Theory]
    [InlineData("x")]
    [InlineData("\b")]
    public void An_edit_takes_back_the_pass(string edit)
    {
        Enter("Clover");
        Answer(eResult.Success);
        Type(edit + "\n");

        Enter("Daisy");
        Answer(eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
    }

    [Fact]
    public void Enter_sends_only_a_name_that_has_passed_and_no_key_counts_after_that()
    {
        Type("Mina\n");
        Enter("Mina");
        Answer(eResult.Success);
        Type("\nx");
        Type("\n\b");
        PressBack();
        Assert.Contains("Mina", FirstRequest("update_character_info.do"));
        Assert.Equal(("Mina", true), (Stage.Find<TextInput>()!.Value, popup.IsActivate));
        AssertRequests(2);
        Screens.ShowConnect(false);
        Type("x");
        Assert.Equal("Minax", Stage.Find<TextInput>()!.Value);
    }

    [Fact]
    public void A_syllable_that_a_click_ends_belongs_to_the_name()
    {
        Type("하늘");
        Press("SmallButton", "이");
        Answer(eResult.Success);
        Press("Button", "빛"); // nobody has checked that name yet
        Press("SmallButton");
        Answer(eResult.Success);
        Press("Button");
        string sent = FirstRequest("update_character_info.do");
        Assert.Contains("하늘이빛", System.Text.RegularExpressions.Regex.Unescape(sent));
        AssertRequests(3);
    }

    [Fact]
    public void Done_sends_no_name_that_is_unchecked_or_taken()
    {
        Type("Clover");
        Press("Button");
        Enter("Clover");
        Answer(eResult.NicknameDuplication);
        Press("Button");
        Enter("Daisy");
        Answer(eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
        AssertRequests(3);
    }
}
