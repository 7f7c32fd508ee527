using Engine;

namespace Tests.Engine;

public class TextInputTests : StageTest
{
    readonly TextInput field;
    readonly List<string> sent = [];

    public TextInputTests()
    {
        field = new Node("field").Add<TextInput>();
        field.Limit = 4;
        field.Submitted += () => sent.Add(field.Value);
        field.IsFocused = true;
        Frames();
    }

    void Type(string keys, string composition = "")
    {
        foreach (char key in keys) Keys.Type(key);
        Keys.Composition = composition;
        Frames();
    }

    [Fact]
    public void A_syllable_counts_while_it_is_composed()
    {
        List<string> seen = [];
        field.Changed += () => seen.Add(field.Value);
        foreach (string half in new[] { "ㅎ", "하", "한" }) Type("", half);
        Type("한", "ㄱ");
        Type("", "그");
        Type("", "ㄱ"); // the method has taken a backspace
        Type("");
        Type("\b");
        Assert.Equal(["ㅎ", "하", "한", "한ㄱ", "한그", "한ㄱ", "한", ""], seen);
    }

    [Fact]
    public void Enter_sends_the_finished_syllable_once()
    {
        Type("한", "글");
        Type("글\n");
        Type("");
        Assert.Equal(["한글"], sent);
    }

    [Fact]
    public void No_syllable_is_begun_beyond_the_limit()
    {
        Type("하나둘셋", "ㄴ");
        Assert.Equal(("하나둘셋", ""), (field.Value, Keys.Composition)); // or the next backspace would remove what nobody sees
    }

    [Fact]
    public void A_syllable_that_the_method_has_kept_to_itself_comes_after_the_player_has_left()
    {
        Type("하늘");
        field.IsFocused = false;
        field.Finish("이");
        Assert.Equal("하늘이", field.Value);
    }

    [Fact]
    public void What_was_composed_stays_when_the_player_goes_on_and_is_forgotten_with_the_text()
    {
        Type("한", "글");
        field.IsFocused = false;
        Assert.Equal("", Keys.Composition);
        Frames();
        field.IsFocused = true;
        Type("\b");
        Assert.Equal("한", field.Value);

        Type("", "글");
        field.Value = "";
        Frames();
        Assert.Equal("", field.Value);
    }
}
