using System.Numerics;
using Library;
using QizoUtilities;
using QizoUtilities.Muvrel_Xml;

namespace Tests.Library;

public class XmlTests : TempFolder
{
    const string Head = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>";

    readonly QzXmlReader reader = QzXmlReader.FromString(Head
        + "<page><a at='1,2,3' short='1,2' n='7'><b>5</b></a><a/><c yes='TRUE'/></page>");

    [Theory]
    [InlineData("/page/a/b", true, "b")]
    [InlineData("/page/a/b/../../c", false, "page")]
    [InlineData("a/../c", false, "page")]
    [InlineData("a/./b/..", true, "a")]
    [InlineData("a/..", false, "page")]
    [InlineData("none/b", false, "page")]
    [InlineData("a[", false, "page")]
    [InlineData("", false, "page")]
    public void Paths_lead_to_elements_but_never_back_to_the_top(string path, bool found, string name) =>
        Assert.Equal((found, name), (reader.Goto(path), reader.GetCurrentNodeName()));

    [Fact]
    public void Siblings_are_those_of_the_same_name()
    {
        Assert.True(reader.FirstChild("a"));
        Assert.True(reader.NextSibling());
        Assert.False(reader.NextSibling());
        Assert.False(reader.Parent());
        Assert.Equal("a", reader.GetCurrentNodeName());
    }

    [Fact]
    public void Values_are_read_or_told_to_be_none()
    {
        reader.Goto("/page/a");
        Assert.True(reader.ReadAttribute("at", out Vector3 at));
        Assert.Equal(new(1, 2, 3), at);
        Assert.False(reader.ReadAttribute("short", out at));
        Assert.Equal((7, 0, ""), (reader.ReadAttrAsInt("n"), reader.ReadAttrAsInt("none"), reader.ReadAttrAsString("none")));
        reader.FirstChild("b");
        Assert.Equal((5, 5f, false), (reader.ReadAsInt(), reader.ReadAsFloat(), reader.ReadAsBool()));
        Assert.Throws<FormatException>(() => reader.Read(out bool _));
        Assert.Equal(0, QzXmlReader.FromString("<broken").ReadAsInt());
    }

    [Fact]
    public void Entities_fetch_no_files()
    {
        Write("secret", "secret");
        string xml = $"{Head}<!DOCTYPE page [<!ENTITY e SYSTEM '{folder}/secret'>]><page>&e;</page>";
        Assert.Equal("", QzXmlReader.FromString(xml).ReadAsString());
        Assert.DoesNotContain("secret",
            Record.Exception(() => new TXmlSerializer<Page>().Deserialize(xml))!.ToString().Replace(folder, ""));
    }

    public record Page { public string Title = ""; public List<int> Numbers = []; }

    [Fact]
    public void A_written_record_is_read_again_here_and_elsewhere()
    {
        var file = Path.Combine(folder, "page.xml");
        Assert.True(TXmlSerializer<Page>.WriteFile(file, new() { Title = "가 & <b>", Numbers = [1, 2] }));
        var page = TXmlSerializer<Page>.ReadFile(file)!;
        Assert.Equal("가 & <b>", page.Title);
        Assert.Equal([1, 2], page.Numbers);
        Assert.DoesNotContain("xmlns", File.ReadAllText(file));
        Assert.Equal("Page", new QzXmlReader(file).GetCurrentNodeName());

        Assert.False(TXmlSerializer<Page>.WriteFile(file, new() { Title = "\u0001" }));
        Assert.Equal("가 & <b>", TXmlSerializer<Page>.ReadFile(file)!.Title);
        Write("page.xml", "<Page><Title>");
        Assert.Null(TXmlSerializer<Page>.ReadFile(file));
    }
}
