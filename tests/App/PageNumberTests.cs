using Game;

namespace Tests.App;

public class PageNumberTests
{
    /// <summary>Number of the pages before MAX. Another one among them would renumber those that follow it.</summary>
    const int FixedPageCount = 160;

    [Fact]
    public void Every_page_has_a_unique_number_and_new_ones_follow_MAX()
    {
        Assert.DoesNotContain(Enum.GetNames<EUIPage>().GroupBy(Enum.Parse<EUIPage>), static same => same.Count() > 1);
        Assert.Equal(FixedPageCount, Enum.GetValues<EUIPage>().Count(static page => page < EUIPage.MAX));
    }
}
