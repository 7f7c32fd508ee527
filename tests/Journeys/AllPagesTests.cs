/*
 * Walks through Samples.All instead of naming pages, so a new sample is covered without a change
 * here. Visit shows a sample, lets it run, collects layout faults and tries the back key. The main
 * test does this in each language, first with ordinary and then with maximum values, and finally
 * looks for templates without a sample. The other test widens the window and searches for touch
 * areas that end at the column.
 */
using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>Checks every page, including those that are added later.</summary>
public sealed class AllPagesTests : Journey
{
    readonly LayoutFaults layoutFaults = new();

    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.Korean)]
    public void Every_page_opens_and_closes_and_fits_its_texts_even_with_maximum_values(Language language)
    {
        StartInLobby(language);
        foreach (bool usesMaxValues in (bool[])[false, true])
            foreach (var sample in Samples.All)
            {
                Player.UsesMaxValues = usesMaxValues;
                try { Visit(sample); }
                catch (Exception exception)
                {
                    // Fails with the sample's name and value mode, which the exception alone would
                    // not tell.
                    Assert.Fail($"{sample.Name}{(usesMaxValues ? ", maximum values" : "")}: {exception}");
                }
            }

        Assert.True(layoutFaults.Report.Count == 0, string.Join('\n', layoutFaults.Report));

        // a row is checked on its page, but every page needs its own sample
        var unseen = Templates.FindAll(Templates.Prefabs)
            .Where(static template => Enum.IsDefined(typeof(EUIPage), template.Name)
                ? Samples.All.All(sample => sample.Template != template.Name) : !template.Used);
        Assert.Empty(unseen.Select(static template => template.Path + " has no sample"));
    }

    [Fact]
    public void Widgets_that_take_taps_all_over_the_column_take_them_beside_it_too()
    {
        StartInLobby();
        Camera.SetWindowAspect(16f / 9);
        HashSet<string> tooNarrow = [];
        foreach (var sample in Samples.All)
        {
            Samples.Show(sample, Player);
            Player.Step();
            tooNarrow.UnionWith(Stage.Roots
                .SelectMany(static root => root.GetAllInChildren<Widget>(inactive: true))
                .Where(static widget => widget.Touch && widget.Get<IPointerTarget>() is not null)
                .Where(CoversOnlyColumn)
                .Select(widget => $"{widget.Node.GetInParents<UIBase>()?.Name ?? sample.Name}: {widget.Name}"));
        }
        Assert.Empty(tooNarrow);

        static bool CoversOnlyColumn(Widget widget)
        {
            // A TouchSize that is not set means that the widget's own size takes the taps.
            var touchSize = widget.TouchSize == default ? widget.Size : widget.TouchSize;
            // Only areas as wide as the column, narrower than the window and of full height count,
            // so ordinary buttons pass. A Wide component exempts a widget.
            return touchSize.X >= Camera.ColumnAspect * Camera.ScreenHeight && touchSize.X < Camera.ScreenWidth
                && touchSize.Y >= Camera.ScreenHeight && widget.Get<Wide>() is null;
        }
    }

    void Visit(Sample sample)
    {
        Samples.Show(sample, Player);
        // A sample whose template is no EUIPage gives null; it is still run and checked for
        // layout, but not for opening or closing.
        var page = Enum.TryParse<EUIPage>(sample.Template, out var number) ? Screens.FindUI(number) : null;
        Assert.True(page is null or { IsActivate: true }, "it did not open");
        RunFor(90 * GameHarness.FrameSeconds);
        layoutFaults.Check(sample.Name);
        if (page == null || page.Stays || Stage.SceneName != "Scene_Lobby") return;
        // One key press may close only something that lies on top of the page, so up to three are
        // allowed.
        for (int tries = 0; tries < 3 && page.IsActivate; tries++) Back();
        Assert.False(page.IsActivate, "the back key does not close it");
    }
}
