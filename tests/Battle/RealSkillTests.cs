/*
 * Runs the skills from the real tables in simulated battles to find any that do nothing. The test
 * picks one creature for each combination of skill name and class, and one of each class as a
 * helper, and Works plays a battle for each of them and judges it by the events raised.
 */
using Game;
using QZO.TBL;

namespace Tests.Battle;

public class RealSkillTests : StoreTest
{
    [Fact]
    public void Every_skill_of_a_monster_or_a_helper_has_an_effect()
    {
        RealTables.Load();
        var creatures = table_roraz.Data._list.Where(static row => row._grade == 1).ToList();
        var skillOwners = creatures
            .DistinctBy(static row => (table_roraz_skill.Data.GetItem(row._skill_key)!._name_key, row._roraz_class));
        var helpers = creatures.DistinctBy(static row => row._roraz_class);
        // Assert.All passes on an empty list, so this guards against tables without suitable rows.
        Assert.NotEmpty(skillOwners);
        Assert.All(skillOwners, row => Assert.True(Works(row._key, asHelper: false), $"the skill of {row._model}"));
        Assert.All(helpers, row => Assert.True(Works(row._key, asHelper: true), $"{row._model} as a helper"));
    }

    /// <summary>True if within ten seconds the skill hits a unit, and causes damage or gives its buff.</summary>
    static bool Works(int key, bool asHelper)
    {
        var setup = BattleSetup.Adventure(10010101, Team.Of(key, key)) with { Helper = asHelper ? new(key, 0) : null };
        var simulation = new BattleSimulation(setup);
        simulation.Run(() => simulation.Battle.IsFighting);
        // Takes the last unit in both cases, so a helper has to stand at the end of the list.
        var caster = simulation.Battle.Mine.Igrases[^1];
        // Keeps the enemies alive until the skill has had its effect.
        foreach (var enemy in caster.Enemies) enemy.fCurrHealth = enemy.fCurrMaxHealth = 100000;
        List<BattleEvent> events = [];
        BattleEvents.Raised += events.Add;
        caster.activeSkill!.OnEnter();
        float end = simulation.Seconds + 10;
        simulation.Run(() => simulation.Seconds > end);
        // Removes the handler added above, as delegates with the same list and method are equal.
        BattleEvents.Raised -= events.Add;
        return events.Exists(e => e.Kind == BattleEventKind.SkillHits && e.Source == caster) && events.Exists(e =>
            e.Kind == BattleEventKind.Damage && e.Source == caster && e.Flags.HasFlag(DamageFlags.Skill) ||
            e.Kind == BattleEventKind.BuffOn && e.Source == caster
                && e.Name == caster.activeSkill.skillTableInfo._buff_type_1);
    }
}
