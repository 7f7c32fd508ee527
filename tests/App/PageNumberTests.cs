using Game;

namespace Tests.App;

public class PageNumberTests
{
    /// <summary>The pages before MAX are fixed: one more among them would move those that follow it.</summary>
    const int Fixed = 160;

    [Fact]
    public void Every_page_has_a_number_of_its_own_and_new_ones_come_behind_MAX()
    {
        Assert.DoesNotContain(Enum.GetNames<EUIPage>().GroupBy(Enum.Parse<EUIPage>), static same => same.Count() > 1);
        Assert.Equal(Fixed, Enum.GetValues<EUIPage>().Count(static page => page < EUIPage.MAX));
    }
}
