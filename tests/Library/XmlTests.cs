/*
 * Checks the cursor-like QzXmlReader and the TXmlSerializer, which turns records into XML files
 * and back. The navigation and value tests share one small document, and since xUnit creates a new
 * instance for each case, the reader starts at the page element every time. File tests write into
 * the temporary folder of the base class.
 */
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

    /// <summary>
    /// The steps of "a/./b/.." lead to a, a, b and a, so the path succeeds. In "/page/a/b/../../c"
    /// the second ".." would reach the root element, so it fails although c exists. After a failure
    /// the reader is at page, where it began.
    /// </summary>
    [Theory]
    [InlineData("/page/a/b", true, "b")]
    [InlineData("/page/a/b/../../c", false, "page")]
    [InlineData("a/../c", false, "page")]
    [InlineData("a/./b/..", true, "a")]
    [InlineData("a/..", false, "page")]
    [InlineData("none/b", false, "page")]
    [InlineData("a[", false, "page")]
    [InlineData("", false, "page")]
    public void A_path_leads_to_an_element_but_never_back_to_the_root(string path, bool found, string name) =>
        Assert.Equal((found, name), (reader.Goto(path), reader.GetCurrentNodeName()));

    [Fact]
    public void Only_elements_of_the_same_name_count_as_siblings()
    {
        // The document has two a elements followed by c, so the second NextSibling fails instead
        // of moving to c. Parent fails as well, because the parent is the root, and neither
        // failure moves the reader.
        Assert.True(reader.FirstChild("a"));
        Assert.True(reader.NextSibling());
        Assert.False(reader.NextSibling());
        Assert.False(reader.Parent());
        Assert.Equal("a", reader.GetCurrentNodeName());
    }

    [Fact]
    public void Invalid_values_are_reported_or_read_as_defaults()
    {
        reader.Goto("/page/a");
        Assert.True(reader.ReadAttribute("at", out Vector3 position));
        Assert.Equal(new(1, 2, 3), position);
        // Two numbers do not make a Vector3, so the read reports false.
        Assert.False(reader.ReadAttribute("short", out position));
        Assert.Equal((7, 0, ""),
            (reader.ReadAttrAsInt("n"), reader.ReadAttrAsInt("none"), reader.ReadAttrAsString("none")));
        reader.FirstChild("b");
        // The text "5" is no truth value: ReadAsBool falls back to false, whereas Read throws.
        Assert.Equal((5, 5f, false), (reader.ReadAsInt(), reader.ReadAsFloat(), reader.ReadAsBool()));
        Assert.Throws<FormatException>(() => reader.Read(out bool _));
        Assert.Equal(0, QzXmlReader.FromString("<broken").ReadAsInt());
    }

    [Fact]
    public void External_entities_are_not_loaded()
    {
        // The file really exists, so an entity that was loaded would put its text into the result.
        // The serializer has to throw here, since Record.Exception returns null otherwise.
        Write("secret", "secret");
        string xml = $"{Head}<!DOCTYPE page [<!ENTITY e SYSTEM '{folder}/secret'>]><page>&e;</page>";
        Assert.Equal("", QzXmlReader.FromString(xml).ReadAsString());
        Assert.DoesNotContain("secret",
            Record.Exception(() => new TXmlSerializer<Page>().Deserialize(xml))!.ToString().Replace(folder, ""));
    }

    public record Page { public string Title = ""; public List<int> Numbers = []; }

    [Fact]
    public void A_written_record_can_be_read_by_both_XML_readers()
    {
        var file = Path.Combine(folder, "page.xml");
        Assert.True(TXmlSerializer<Page>.WriteFile(file, new() { Title = "가 & <b>", Numbers = [1, 2] }));
        var page = TXmlSerializer<Page>.ReadFile(file)!;
        Assert.Equal("가 & <b>", page.Title);
        Assert.Equal([1, 2], page.Numbers);
        Assert.DoesNotContain("xmlns", File.ReadAllText(file));
        Assert.Equal("Page", new QzXmlReader(file).GetCurrentNodeName());

        // XML 1.0 does not allow the character U+0001, so this write fails. It must leave the page
        // written before intact, which the next line reads again.
        Assert.False(TXmlSerializer<Page>.WriteFile(file, new() { Title = "\u0001" }));
        Assert.Equal("가 & <b>", TXmlSerializer<Page>.ReadFile(file)!.Title);
        Write("page.xml", "<Page><Title>");
        Assert.Null(TXmlSerializer<Page>.ReadFile(file));
    }
}
