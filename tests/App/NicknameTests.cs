using Engine;
using Game;

namespace Tests.App;

public sealed class NicknameTests : OnScreen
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

    /// <summary>Types another name and pauses, upon which the server is asked about it.</summary>
    void Enter(string name)
    {
        Screens.ShowConnect(false); // whatever was asked before
        Type(new string('\b', 12) + name);
        Frames(40);
    }

    void Answer(eResult result)
    {
        Screens.ShowConnect(false);
        popup.SetNicknameError(result != eResult.Success, result);
    }

    /// <summary>
    /// Presses Done, which leaves the field and so ends what an input method was composing; some have shown it to the player alone.
    /// </summary>
    void PressDone(string unfinished, eResult? answer = null)
    {
        var done = Stage.Find("Button")!.Position;
        Pointer.Report(new(done.X, done.Y), true);
        Frames();
        if (answer is { } earlier) Answer(earlier);
        if (TextInput.Focused == null) Stage.Find<TextInput>()!.Finish(unfinished);
        Frames();
        Pointer.Report(new(done.X, done.Y), false);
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
        popup.OnClickDuplicationCheck();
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
        Type("\n");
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
    public void Letters_count_until_the_name_is_sent_and_no_key_after_that()
    {
        Enter("Min");
        Type("a"); // while that question is on its way
        Frames(40);
        Answer(eResult.Success);
        Type("\nx");
        Type("\n\b");
        PressBack();
        Assert.Contains("Mina", FirstRequest("update_character_info.do"));
        Assert.Equal(("Mina", true), (Stage.Find<TextInput>()!.Value, popup.IsActivate));
        AssertRequests(3);
        Screens.ShowConnect(false);
        Type("x");
        Assert.Equal("Minax", Stage.Find<TextInput>()!.Value);
    }

    [Fact]
    public void An_answer_counts_only_for_the_name_that_was_asked_for()
    {
        Enter("Clover");
        Type("s");
        Answer(eResult.Success);
        Type("\n");

        Enter("Daisy");
        Answer(eResult.NicknameDuplication);
        Type("\n");
        Answer(eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
    }

    [Theory]
    [InlineData("하늘", "이", false)]
    [InlineData("하늘", "이", true)]
    [InlineData("하늘이", "", false)]
    public void Done_sends_a_name_whose_last_syllable_it_ends_or_that_nobody_has_checked_yet(string typed, string unfinished,
        bool isAnsweredLate)
    {
        Type(typed);
        if (unfinished != "") Frames(40);
        if (unfinished != "" && !isAnsweredLate) Answer(eResult.Success);
        PressDone(unfinished, isAnsweredLate ? eResult.Success : null);
        Answer(eResult.Success);
        Assert.Contains("하늘이", System.Text.RegularExpressions.Regex.Unescape(FirstRequest("update_character_info.do")));
    }

    [Fact]
    public void Done_sends_no_name_that_is_taken_or_has_changed_since()
    {
        Type("Clover");
        PressDone("");
        Answer(eResult.NicknameDuplication);
        Enter("Daisy");
        Answer(eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
        AssertRequests(3);
    }
}
