using Game;

namespace Tests.Battle;

public sealed class FieldLessonTests : BattleTest
{
    /// <summary>The player cannot control this battle, and the lessons continue only after a win.</summary>
    [Fact]
    public void The_first_battle_in_the_field_is_won_within_a_minute_with_any_seed() =>
        Assert.All(Enumerable.Range(0, 6), static seed =>
            Assert.True(BattleSimulation.Fight(BattleSetup.FieldLesson() with { Seed = seed })
                is { Won: true, Seconds: < 60 }));
}
