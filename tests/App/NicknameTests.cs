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

    void Check(string name)
    {
        Type(new string('\b', 12) + name);
        popup.OnClickDuplicationCheck();
    }

    string FirstRequest(string path)
    {
        string? found = null;
        WebAgentTests.StepUntil(() => (found = server.Requests.FirstOrDefault(request => request.Contains(path))) is not null);
        return found!;
    }

    [Theory]
    [InlineData("two words")]
    [InlineData("under_score")]
    [InlineData("Zoë")]
    [InlineData("ㄱㄴㄷ")]
    public void Only_letters_digits_and_syllables_are_asked_for(string refused)
    {
        Check(refused);
        Screens.HideAllUI(false);
        popup.Show(true);
        Check("가Z9");
        Assert.Contains("가Z9", System.Text.RegularExpressions.Regex.Unescape(FirstRequest("check_name.do")));
        Assert.Single(server.Requests);
    }

    [Theory]
    [InlineData("x")]
    [InlineData("\b")]
    public void An_edit_takes_back_the_pass(string edit)
    {
        Check("Clover");
        popup.SetNicknameError(false, eResult.Success);
        Type(edit + "\n");

        Check("Daisy");
        popup.SetNicknameError(false, eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
    }

    [Fact]
    public void An_answer_counts_only_for_the_name_that_was_asked_for()
    {
        Check("Clover");
        Type("s");
        popup.SetNicknameError(false, eResult.Success);
        Type("\n");

        Check("Daisy");
        popup.SetNicknameError(true, eResult.NicknameDuplication);
        Type("\n");
        popup.SetNicknameError(false, eResult.Success);
        Type("\n");
        Assert.Contains("Daisy", FirstRequest("update_character_info.do"));
    }
}
