/*
 * Covers the line-up of units and the flight of projectiles, from the throw to the damage. Each
 * shot test adds units at fixed x positions, throws through the ProjectileManager, then advances
 * time or broadcasts a hit itself. The outcome is read from DamagedUnits, which lists damage
 * events in the order they happened, so a wrong order fails like a wrong victim.
 */
using EventSystem;
using EventSystem.Msg;
using Game;

namespace Tests.Battle;

/// <summary>The positions of units, and shots, also during a close-up.</summary>
public sealed class FormationAndShotTests : BattlefieldTest
{
    string DamagedUnits =>
        string.Join(' ', EventsOf(BattleEventKind.Damage).Select(static e => $"{e.Unit!.Name}:{e.Amount}"));

    [Fact]
    public void Units_line_up_by_class_with_the_lowest_in_front()
    {
        var units = ((byte[])[3, 1, 2, 1])
            .Select(unitClass => AddAlly(setRow: row => row._roraz_class = unitClass)).Append(AddEnemy()).ToList();
        // The classes 3, 1, 2, 1 take the places 4, 1, 3, 2, counted back from -2.5; of the two
        // units of class 1, the one added first stands in front.
        Assert.Equal([-5.5f, -2.5f, -4.5f, -3.5f, 2.5f],
            units.Select(static unit => Battle.Terrain.GetRorazTerrainPos(unit).X));
    }

    /// <summary>
    /// In the fast rows a step is longer than the gap between the enemies at 2 and 3, so hits must
    /// be found along the path and sorted by distance, not just looked up at the shot's new
    /// position.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0, 1, "theirs1:100")] // without a speed, it is a normal attack
    [InlineData(40, false, 0, 5, "theirs1:200")] // 3 units a frame
    [InlineData(40, true, 0, 5, "theirs1:200 theirs0:200 theirs2:200")]
    [InlineData(8, false, 200, 1, "theirs1:200 theirs0:200")]
    public void A_shot_passes_allies_and_hits_the_first_enemy_or_several_if_it_pierces_or_has_a_hit_range(
        float speed, bool piercing, int hitRange, float scale, string damagedUnits)
    {
        var thrower = AddAlly(-6, skill: new() { _skill_type = "skill_melee_normal", _hit_range = hitRange });
        AddAlly(-4);
        foreach (float x in (float[])[3, 2, 8]) AddEnemy(x);
        Battle.TimeScaler.DefaultTimeScale = scale;
        Battle.ProjectileManager.ThrowProjectile(thrower, new("", speed, Damage: 2, Piercing: piercing));
        Seconds(3);
        Assert.Equal(damagedUnits, DamagedUnits);
        Assert.Empty(Battle.ProjectileManager.Projectiles);
    }

    [Theory]
    [InlineData(0, "theirs2:100")]
    [InlineData(8, "theirs2:200")]
    public void An_aimed_shot_passes_all_other_units_and_never_deals_pure_damage(float speed, string damagedUnits)
    {
        var thrower = AddAlly(-6, skill: new() { _skill_type = "skill_melee_normal", _hit_range = 900 });
        foreach (float x in (float[])[-2, 0, 2, 4]) AddEnemy(x);
        // The third enemy, at 2, lies behind two others. Neither piercing nor the hit range of 900
        // may add victims, and the factor of 2 must still give 200 in spite of Pure.
        var target = Battle.Opponent.Igrases[2];
        Battle.ProjectileManager.ThrowProjectile(thrower,
            new("", speed, Damage: 2, Piercing: true, Pure: true, Target: target));
        Seconds(3);
        Assert.Equal(damagedUnits, DamagedUnits);
    }

    [Theory]
    [InlineData(100, 1)] // always at least 1
    [InlineData(130, 30)]
    public void A_ProjectileHited_message_deals_attack_minus_defence(int attack, int damage)
    {
        var thrower = AddAlly(-6, row => row._base_atk = attack);
        Battle.ProjectileManager.ThrowProjectile(thrower, new("", Target: AddEnemy()));
        // No time passes here: the message alone causes the damage, by subtraction and not by the
        // squared formula.
        Handler.Broadcast(new ProjectileHited(Battle.ProjectileManager.Projectiles[0]));
        Assert.Equal($"theirs0:{damage}", DamagedUnits);
    }

    [Fact]
    public void Shots_pause_during_a_close_up_and_an_erasing_shot_destroys_others()
    {
        var mine = AddAlly(-3);
        var theirs = AddEnemy(3);
        Battle.ProjectileManager.ThrowProjectile(theirs, new(""));
        Battle.ProjectileManager.ThrowProjectile(mine, new("", 5, "buff_stun", 100, Damage: 1, Erases: true));
        Battle.FocusOnSkillTarget(mine);
        Seconds(3);
        Assert.Equal([3, -3], Battle.ProjectileManager.Projectiles.Select(static shot => shot.Node.Position.X));
        // Passing null ends the close-up, and the shots fly on from where they stopped.
        Battle.FocusOnSkillTarget(null);
        Seconds(1.5f);
        // One entry means that the enemy's shot never arrived. The stun is checked soon after the
        // hit, while it still lasts.
        Assert.Equal(("theirs0:100", true), (DamagedUnits, theirs.HasStatusEffect(Roraz.eDebuff.buff_stun)));
    }
}
