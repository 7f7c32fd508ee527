/*
 * Puts a difficult name into the server's replies, opens each sample page and checks the glyphs
 * that are drawn. Rename edits the replies, CheckNames inspects the labels of the current page,
 * and faults and pagesSeen collect the results over all pages, so that one run reports every
 * fault.
 */
using System.Text;
using System.Text.Json.Nodes;
using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>Tests names with unusual characters. This server rejects them, but another one may send them.</summary>
public sealed class OddNamesTests : Journey
{
    /// <summary>
    /// The first letter marks the name: labels are found by it. The brackets look like markup and
    /// must appear literally.
    /// </summary>
    const string NameStart = "Ж[-][FF0000]";
    static readonly string oddName =
        NameStart + "{0}{#128 שלום مرحبا \u202E🙂👩‍👩‍👧 e\u0301\u0301 <b>\\n%s" + new string('W', 200);

    /// <summary>Pages of each feature that must show the name. Otherwise the test would prove nothing.</summary>
    static readonly EUIPage[] pagesWithNames =
    [
        EUIPage.UILobby, EUIPage.UICommunity, EUIPage.UIMailBox, EUIPage.UIPopupRanking, EUIPage.UIAltarReady,
        EUIPage.UICastellanOfCroud, EUIPage.UIAbsoluteRanking,
        EUIPage.UIPopupFieldWelcome, EUIPage.UIPopupBrakkaAreaMove, EUIPage.UIPopupBrakkaIntegratedManagement, EUIPage.UIPopupAreaName,
    ];

    readonly UiDrawList drawList = new();
    readonly SortedSet<string> faults = [], pagesSeen = [];

    [Fact]
    public void On_every_page_a_name_is_shown_as_written_and_fits_its_box()
    {
        using var network = new FlakyNetwork { EditReply = Rename };
        StartInLobby();
        Player.UsesMaxValues = true;
        // This name does not pass through Rename and has to be escaped here.
        GameHarness.NameOverride = TextMarks.Escape(oddName);
        Player.FrameDelta = 0.1f;
        foreach (var sample in Samples.All)
        {
            Samples.Show(sample, Player);
            RunFor(sample.Seconds > 1 ? 1 : 0.3f);
            CheckNames(sample.Template);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Empty(pagesWithNames.Select(static page => $"{page}").Except(pagesSeen));
    }

    [Fact]
    public void Typed_text_is_shown_as_typed()
    {
        StartInLobby();
        Press("Friends");
        Press("Find a friend");
        Type(NameStart);
        Assert.StartsWith(NameStart, ShownTextOf(TextInput.Focused!.Label!));
    }

    /// <summary>
    /// The override is static and would otherwise reach the tests that run next.
    /// </summary>
    public override void Dispose()
    {
        GameHarness.NameOverride = null;
        base.Dispose();
    }

    /// <summary>
    /// Walks through arrays and objects at any depth. Null and empty texts stay as they are, and
    /// the key must contain "name" in lower case, as "nickname" does.
    /// </summary>
    static void Rename(JsonNode? answer)
    {
        if (answer is JsonArray list) foreach (var item in list) Rename(item);
        if (answer is not JsonObject record) return;
        // ToArray makes a copy, because the record is changed inside the loop.
        foreach (var (key, value) in record.ToArray())
            if (value is not JsonValue leaf) Rename(value);
            else if (leaf.TryGetValue(out string? text) && text != "" && key.Contains("name")) record[key] = oddName;
    }

    void CheckNames(string page)
    {
        drawList.Fill(~0ul);
        foreach (var label in drawList.Items
            .Select(static item => item.Component)
            .OfType<Label>()
            .Where(static label => label.Text.Contains(NameStart[0])))
        {
            string owner = label.Node.GetInParents<UIBase>()?.Number.ToString() ?? page;
            // A label that is too narrow may shorten the name, so the ellipsis is not part of the
            // comparison.
            string shown = ShownTextOf(label).TrimEnd('…');
            pagesSeen.Add(owner);
            int start = shown.IndexOf(NameStart[0]);
            // Accepts the whole start or a shortened one: "Ж[-]" passes, but "Ж{0}" fails, because
            // the brackets were taken for markup. If the first letter itself was cut off, there is
            // nothing to compare.
            if (start >= 0 && !shown[start..].StartsWith(NameStart) && !NameStart.StartsWith(shown[start..]))
                faults.Add($"{owner}/{label.Name} shows {shown}");
            // One unit of tolerance for rounding. The width may not exceed 1080 even in a wider
            // label, and a label lower than one line is allowed the height of that line.
            if (label.TextSize.X > Math.Min(label.Width + 1, 1080)
                || label.TextSize.Y > Math.Max(label.Height, label.FittedSize * Fonts.LineHeight) + 1)
            {
                faults.Add($"{owner}/{label.Name} takes {label.TextSize}");
            }
        }
    }

    /// <summary>
    /// Reads the glyphs and not the label's text, so it returns what is really drawn.
    /// </summary>
    static string ShownTextOf(Label label) => string.Concat(label.Glyphs.Select(static glyph => new Rune(glyph.Rune)));
}
