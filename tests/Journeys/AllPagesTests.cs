using Desktop;
using Engine;
using Game;
using Workbench;

namespace Tests.Journeys;

/// <summary>Watches over every page there is, and every one to come.</summary>
public sealed class AllPagesTests : Journey
{
    readonly LayoutFaults layoutFaults = new();

    [Theory]
    [InlineData(Language.English)]
    [InlineData(Language.Korean)]
    public void Every_page_opens_filled_and_overfull_fits_its_texts_and_closes(Language language)
    {
        StartInLobby(language);
        foreach (bool overfull in (bool[])[false, true])
            foreach (var sample in Samples.All)
            {
                Player.UsesMaxValues = overfull;
                try { Visit(sample); }
                catch (Exception fault) { Assert.Fail($"{sample.Name}{(overfull ? ", overfull" : "")}: {fault}"); }
            }

        Assert.True(layoutFaults.Report.Count == 0, string.Join('\n', layoutFaults.Report));

        // a row is seen on its page; a page needs a sample of its own
        var unseen = Templates.FindAll(Templates.Prefabs).Where(static template => template.Path.Count('/') > 1)
            .Where(static template => Enum.IsDefined(typeof(EUIPage), template.Name)
                ? Samples.All.All(sample => sample.Template != template.Name) : !template.Used);
        Assert.Empty(unseen.Select(static template => template.Path + " has no sample"));
    }

    [Fact]
    public void What_takes_taps_all_over_the_column_takes_them_beside_it_too()
    {
        StartInLobby();
        Camera.SetWindowAspect(16f / 9);
        HashSet<string> narrow = [];
        foreach (var sample in Samples.All)
        {
            Samples.Show(sample, Player);
            Player.Step();
            narrow.UnionWith(Stage.Roots
                .SelectMany(static root => root.GetAllInChildren<Widget>(inactive: true))
                .Where(static widget => widget.Touch && widget.Get<IPointerTarget>() is not null && EndsInTheWindow(widget))
                .Select(widget => $"{widget.Node.GetInParents<UIBase>()?.Name ?? sample.Name}: {widget.Name}"));
        }
        Assert.Empty(narrow);

        static bool EndsInTheWindow(Widget widget)
        {
            var taken = widget.TouchSize == default ? widget.Size : widget.TouchSize;
            return taken.X >= Camera.ColumnAspect * Camera.ScreenHeight && taken.X < Camera.ScreenWidth
                && taken.Y >= Camera.ScreenHeight && widget.Get<Wide>() is null;
        }
    }

    void Visit(Sample sample)
    {
        Samples.Show(sample, Player);
        var page = Enum.TryParse<EUIPage>(sample.Template, out var number) ? Screens.FindUI(number) : null;
        Assert.True(page is null or { IsActivate: true }, "it did not open");
        RunFor(90 * GameHarness.FrameSeconds);
        layoutFaults.Check(sample.Name);
        if (page == null || page.Stays || Stage.SceneName != "Scene_Lobby") return;
        for (int tries = 0; tries < 3 && page.IsActivate; tries++) Back();
        Assert.False(page.IsActivate, "the back key does not close it");
    }
}
