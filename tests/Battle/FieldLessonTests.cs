using Game;

namespace Tests.Battle;

public sealed class FieldLessonTests : BattleTest
{
    /// <summary>Nobody can steer this battle, and the road goes on only after a win.</summary>
    [Fact]
    public void The_hill_is_won_within_a_minute_whatever_the_luck() => Assert.All(Enumerable.Range(0, 6), static seed =>
        Assert.True(BattleSimulation.Fight(BattleSetup.FieldLesson() with { Seed = seed })
            is { Won: true, Seconds: < 60 }));
}
