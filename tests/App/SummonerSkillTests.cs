/*
 * Checks the limits on the points a player can assign to a skill before confirming.
 */
using Engine;
using Game;

namespace Tests.App;

public sealed class SummonerSkillTests : ScreenTest
{
    [Theory]
    [InlineData(10, new[] { 1, 1, 1 }, "2")] // no further than the highest level
    [InlineData(10, new[] { -1 }, "1")]
    [InlineData(1, new[] { 1 }, "1")]
    [InlineData(10, new[] { 0 }, "1")]
    public void Points_are_limited_by_the_unspent_ones_and_the_maximum_skill_level(
        int unspentPoints, int[] steps, string shown)
    {
        var account = DataManager.Instance.GetAccount();
        account.nSkillPoint = unspentPoints;
        // The skill is at level 3 of 5, so two points fit. Three steps up from the initial 1
        // therefore stop at 2, and a single unspent point keeps it at 1.
        account.listSkillLevel.Add(3);
        var popup = Screens.GetUI<UIPopupCharSkillUp>()!;
        popup.Open(index: 0, skillKey: 0, maxLevel: 5);
        foreach (int step in steps) popup.OnClickSkillPoint(step);
        Assert.Contains(popup.Node.GetAllInChildren<Label>(), label => label.FontSize == 64 && label.Text == shown);
    }
}
