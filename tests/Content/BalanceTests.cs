using Content;
using Game;

namespace Tests;

/// <summary>What a newcomer is promised. <c>./workbench balance</c> fights everything else.</summary>
public sealed class BalanceTests : StoreTest
{
    public BalanceTests() => RealTables.Load();

    [Fact]
    public void The_starters_win_five_stages_without_a_tap_and_feel_the_sixth()
    {
        foreach (var number in Enumerable.Range(1, StageSurvey.EasyStages + 1))
        {
            BattleSetup Setup() => BattleSetup.Adventure(WorldRule.Key(1, 1, number), Party.Starters.Team());
            var gentle = number <= StageSurvey.EasyStages;
            var onAuto = new Trial(Setup, seeds: gentle ? 3 : 6).Fight();
            var health = gentle ? TargetRange.HealthInFirstStages : TargetRange.HealthInSixthStage;
            Assert.Empty(health.Check($"stage {number}", onAuto.Health));
            Assert.Empty(TargetRange.Wins.Check($"stage {number}", onAuto.Wins));
            if (gentle)
                Assert.Empty(TargetRange.WinsWithoutTap.Check($"stage {number}",
                    new Trial(Setup, seeds: 2) { IsManual = true }.Fight().Wins));
        }
    }
}
