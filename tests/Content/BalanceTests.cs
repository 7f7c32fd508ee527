using Content;
using Game;

namespace Tests;

/// <summary>What a newcomer is promised. <c>./test balance</c> fights everything else.</summary>
public sealed class BalanceTests : StoreTest
{
    public BalanceTests() => RealTables.Load();

    [Fact]
    public void The_starters_win_five_stages_without_a_tap_and_feel_the_sixth()
    {
        foreach (var number in Enumerable.Range(1, StageSurvey.Gentle + 1))
        {
            BattleOrder Order() => BattleOrder.Adventure(WorldRule.Key(1, 1, number), Party.Starters.Team());
            var gentle = number <= StageSurvey.Gentle;
            var onAuto = new Trial(Order, seeds: gentle ? 3 : 6).Fight();
            Assert.Empty((gentle ? Aim.Unharmed : Aim.Felt).Check($"stage {number}", onAuto.Health));
            Assert.Empty(Aim.Wins.Check($"stage {number}", onAuto.Wins));
            if (gentle)
                Assert.Empty(Aim.WinsUntouched.Check($"stage {number}",
                    new Trial(Order, seeds: 2) { Untouched = true }.Fight().Wins));
        }
    }
}
