/*
 * Checks how XML templates become nodes with components. The first class builds a page from a
 * string, then reads the linked fields of its nested Screen component and the captured log.
 * Content mistakes met while building end up in that log and the page still opens. The second
 * class writes the XML to a temporary folder and runs the static check, which returns its faults
 * instead. In both, the file and line in the message are what counts.
 */
using Engine;

namespace Tests.Engine;

public class TemplateTests : StageTest
{
    /// <summary>
    /// Serves as the target of is="Screen" in the XML. OnCreate copies the title's text, so a label
    /// linked only after creation would leave "none" there.
    /// </summary>
    class Screen : Component
    {
        [Linked] public Label? title;
        public Node[]? tabs;
        public readonly List<string> Calls = [];
        public string TitleAtCreation = "";
        protected override void OnCreate() => TitleAtCreation = title?.Text ?? "none";
        void OnClick(int index) => Calls.Add("click " + index);
        void OnSwitch(int index, bool on) => Calls.Add($"switch {index} {on}");
    }

    /// <summary>
    /// Templates find a component by name, so the names in this assembly must be registered before
    /// the first Build.
    /// </summary>
    static TemplateTests() => ComponentNames.Register(typeof(TemplateTests).Assembly);

    readonly List<string> log = [];
    /// <summary>
    /// Logger.Write is static, so each test instance redirects it to its own list.
    /// </summary>
    public TemplateTests() => Logger.Write = log.Add;

    static Node Build(string xml) => Templates.Read("Page", xml, "Page.xml").Instantiate();

    [Fact]
    public void Fields_are_linked_before_the_creation_hook_and_handlers_take_constants()
    {
        var screen = Build("""
            <panel is="Screen" size="1000 1000">
              <label field="title" text="Hello" size="p-100 80" pos="L+50 T-20"/>
              <node field="tabs[1]"/>
              <button name="go" click="OnClick(7)" size="100"/>
              <toggle name="sound" change="OnSwitch(2)" size="100"/>
            </panel>
            """).Get<Screen>()!;
        Assert.Equal("Hello", screen.TitleAtCreation);
        // "p-100" means the parent's size less 100, so 1000 gives 900.
        Assert.Equal(900, screen.title!.Size.X);
        // Positions refer to centres. Left edge: -500 + 50, plus half the width of 900, is 0. Top
        // edge: 500 - 20, less half the height of 80, is 440.
        Assert.Equal((0f, 440f), (screen.title.Node.LocalPosition.X, screen.title.Node.LocalPosition.Y));
        // An index in the XML sizes the array: tabs[1] alone makes it two long.
        Assert.Equal(2, screen.tabs!.Length);
        screen.Node.Child("go")!.Get<Button>()!.Click();
        screen.Node.Child("sound")!.Get<Toggle>()!.Click();
        Assert.Equal(["click 7", "switch 2 True"], screen.Calls);
        Assert.Empty(log);
    }

    [Fact]
    public void Invalid_content_is_reported_with_file_and_line_and_the_screen_still_opens()
    {
        Templates.LoadTheme("""<theme><style name="slipped" fontSize="big"/></theme>""");
        var node = Build("""
            <panel is="Screen">
              <label field="nothing" text="x"/>
              <button click="NoSuchHandler"/>
              <sprite size="10" colour="no colour"/>
              <mystery/>
              <label style="slipped"/>
              <label text="still here"/>
            </panel>
            """);
        Assert.Equal("still here", node.Children[^1].Get<Label>()!.Text);
        Assert.Equal([2, 3, 4, 5, 6], log.Select(line => int.Parse(line.Split(':')[2])));
    }
}

public class TemplateCheckTests : TempFolder
{
    [Theory]
    [InlineData("<panel is=\"Screen\">\n<label field=\"title\"/>\n", 3, "end of file")]
    [InlineData("<panel is=\"Screen\"/>", 1, "needs a link to its field \"title\"")]
    [InlineData("<panel is=\"Screen\">\n<label field=\"title\" fontSize=\"big\"/>\n</panel>", 2, "fontSize=\"big\"")]
    [InlineData("<panel is=\"Screen\">\n<label field=\"title\" text=\"@임무\"/>\n</panel>", 2, "an English half")]
    [InlineData("<panel is=\"Screen\">\n<label field=\"title\"/>\n<use template=\"Kit/None\"/>\n</panel>", 3, "no template")]
    [InlineData("<panel is=\"Screen\">\n<label field=\"title\"/>\n<use template=\"Page\"/>\n</panel>", 3, "uses itself")]
    [InlineData("<panel is=\"Screen\">\n<label field=\"title\" text=\"odd\"/>\n</panel>", 2, "looked at")]
    public void The_template_check_reports_file_and_line(string xml, int line, string message)
    {
        // Mentioning TemplateTests in typeof does not run its static constructor, so the names are
        // registered here too.
        ComponentNames.Register(typeof(TemplateTests).Assembly);
        Stage.Reset();
        Write("Page.xml", xml);
        Templates.Folder = folder;
        // Templates keeps static state and each case writes a different Page.xml, so it is cleared
        // before the check.
        Templates.Clear();
        var fault = Assert.Single(Templates.Check("Page", c => c is Label { Text: "odd" } ? "looked at" : null));
        Assert.StartsWith($"Page.xml:{line}: ", fault);
        Assert.Contains(message, fault);
        // The check must leave no nodes behind on the stage.
        Assert.Empty(Stage.TopNodes);
    }
}
