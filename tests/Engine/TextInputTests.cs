/*
 * Drives one focused text field with a limit of four characters through simulated keys and an
 * input method's composition. Type queues finished characters, sets the syllable still being
 * composed and runs the stage, and the tests then compare the field's value, its Changed and
 * Submitted events and what is left of the composition. Each call to Type stands for one update.
 */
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
    public void A_syllable_is_part_of_the_value_while_it_is_being_composed()
    {
        List<string> values = [];
        field.Changed += () => values.Add(field.Value);
        foreach (string half in new[] { "ㅎ", "하", "한" }) Type("", half);
        // The finished syllable and the next composed letter arrive in the same update, so Changed
        // must report 한ㄱ once and not 한 in between.
        Type("한", "ㄱ");
        Type("", "그");
        Type("", "ㄱ"); // the input method has handled a backspace itself
        Type("");
        Type("\b");
        Assert.Equal(["ㅎ", "하", "한", "한ㄱ", "한그", "한ㄱ", "한", ""], values);
    }

    [Fact]
    public void Enter_submits_the_finished_syllable_once()
    {
        Type("한", "글");
        // The syllable is delivered together with Enter, so the submitted value must contain it
        // once, neither missing nor doubled.
        Type("글\n");
        Type("");
        Assert.Equal(["한글"], sent);
    }

    [Fact]
    public void No_syllable_is_composed_beyond_the_length_limit()
    {
        Type("하나둘셋", "ㄴ");
        // a composed letter would be invisible, and the next backspace would remove it
        Assert.Equal(("하나둘셋", ""), (field.Value, Keys.Composition));
    }

    [Fact]
    public void A_syllable_that_the_input_method_delivers_late_is_added_after_the_field_has_lost_focus()
    {
        Type("하늘");
        field.IsFocused = false;
        field.Finish("이");
        Assert.Equal("하늘이", field.Value);
    }

    [Fact]
    public void Composed_letters_are_kept_when_the_field_loses_focus_and_discarded_when_its_text_is_replaced()
    {
        Type("한", "글");
        field.IsFocused = false;
        Assert.Equal("", Keys.Composition);
        Frames();
        field.IsFocused = true;
        // The backspace shows that 글 was kept: it takes 글 away and leaves 한. Had 글 been dropped,
        // the field would now be empty.
        Type("\b");
        Assert.Equal("한", field.Value);

        Type("", "글");
        field.Value = "";
        Frames();
        Assert.Equal("", field.Value);
    }
}
