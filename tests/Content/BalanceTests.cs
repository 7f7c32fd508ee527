/*
 * Fights stages 1 to 6 with the starters on the real tables and compares health and wins with the
 * ranges in TargetRange.
 */
using Content;
using Game;

namespace Tests;

/// <summary>Tests the first stages with a new account. <c>./workbench balance</c> tests all other battles.</summary>
public sealed class BalanceTests : StoreTest
{
    public BalanceTests() => RealTables.Load();

    [Fact]
    public void The_first_five_stages_need_no_tap_and_the_sixth_costs_health()
    {
        foreach (var number in Enumerable.Range(1, StageSurvey.EasyStages + 1))
        {
            // A function and not a value, so that a trial can build a new setup for each fight.
            BattleSetup Setup() => BattleSetup.Adventure(WorldRule.Key(1, 1, number), Party.Starters.Team());
            var isEasy = number <= StageSurvey.EasyStages;
            var onAuto = new Trial(Setup, seeds: isEasy ? 3 : 6).Fight();
            var health = isEasy ? TargetRange.HealthInFirstStages : TargetRange.HealthInSixthStage;
            Assert.Empty(health.Check($"stage {number}", onAuto.Health));
            Assert.Empty(TargetRange.Wins.Check($"stage {number}", onAuto.Wins));
            // Only the easy stages must also be won in manual mode.
            if (isEasy)
                Assert.Empty(TargetRange.WinsWithoutTap.Check($"stage {number}",
                    new Trial(Setup, seeds: 2) { IsManual = true }.Fight().Wins));
        }
    }
}
