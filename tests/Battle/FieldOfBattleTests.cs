/*
 * Checks where units stand, whom a projectile hits and what a close-up does to shots in flight.
 * The tests place units at chosen x positions, throw a shot through the ProjectileManager and let
 * time pass with Seconds. Struck then turns the damage events into text, so both the victims and
 * their order are compared.
 */
using EventSystem;
using EventSystem.Msg;
using Game;

namespace Tests.Battle;

/// <summary>Places, shots and the camera.</summary>
public sealed class FieldOfBattleTests : BattlefieldTest
{
    string Struck => string.Join(' ', Told(BattleEventKind.Damage).Select(static e => $"{e.Unit!.Name}:{e.Amount}"));

    [Fact]
    public void Lower_classes_stand_in_front()
    {
        // Ranks are sorted from the front at -2.5 backwards in steps of 1, and equal ones keep the
        // order in which they were added. The other side mirrors this at 2.5.
        var units = ((byte[])[3, 1, 2, 1]).Select(rank => Mine(shape: row => row._roraz_class = rank)).Append(Theirs()).ToList();
        Assert.Equal([-5.5f, -2.5f, -4.5f, -3.5f, 2.5f], units.Select(static unit => Battle.Terrain.GetRorazTerrainPos(unit).X));
    }

    [Theory]
    [InlineData(0, false, 0, 1, "theirs1:100")]
    [InlineData(40, false, 0, 5, "theirs1:200")] // 3 units a frame
    [InlineData(40, true, 0, 5, "theirs1:200 theirs0:200 theirs2:200")]
    [InlineData(8, false, 200, 1, "theirs1:200 theirs0:200")]
    public void A_shot_passes_its_own_side_and_hits_the_first_enemy_on_its_way(float speed, bool piercing, int blast,
        float scale, string struck)
    {
        var thrower = Mine(-6, skill: new() { _skill_type = "skill_melee_normal", _hit_range = blast });
        Mine(-4);
        // Names follow the order of adding, so theirs1 at 2 is nearest, before theirs0 at 3 and
        // theirs2 at 8.
        foreach (float x in (float[])[3, 2, 8]) Theirs(x);
        Battle.TimeScaler.DefaultTimeScale = scale;
        Battle.ProjectileManager.ThrowProjectile(thrower, new("", speed, Damage: 2, Piercing: piercing));
        Seconds(3);
        Assert.Equal(struck, Struck);
        Assert.Empty(Battle.ProjectileManager.Projectiles);
    }

    [Theory]
    [InlineData(0, "theirs2:100")]
    [InlineData(8, "theirs2:200")]
    public void An_aimed_shot_flies_through_all_others_and_is_no_pure_damage(float speed, string struck)
    {
        var thrower = Mine(-6, skill: new() { _skill_type = "skill_melee_normal", _hit_range = 900 });
        foreach (float x in (float[])[-2, 0, 2, 4]) Theirs(x);
        var target = Battle.Opponent.Igrases[2];
        Battle.ProjectileManager.ThrowProjectile(thrower,
            new("", speed, Damage: 2, Piercing: true, Pure: true, Target: target));
        Seconds(3);
        Assert.Equal(struck, Struck);
    }

    /// <summary>
    /// This path subtracts: 130 - 100 = 30, and 100 - 100 is raised to 1.
    /// </summary>
    [Theory]
    [InlineData(100, 1)]
    [InlineData(130, 30)]
    public void A_reported_hit_does_attack_less_defence(int attack, int damage)
    {
        var thrower = Mine(-6, row => row._base_atk = attack);
        Battle.ProjectileManager.ThrowProjectile(thrower, new("", Target: Theirs()));
        Handler.Broadcast(new ProjectileHited(Battle.ProjectileManager.Projectiles[0]));
        Assert.Equal($"theirs0:{damage}", Struck);
    }

    [Fact]
    public void Shots_stand_still_in_a_close_up_and_an_erasing_one_takes_others_out_of_the_air()
    {
        var mine = Mine(-3);
        var theirs = Theirs(3);
        Battle.ProjectileManager.ThrowProjectile(theirs, new(""));
        Battle.ProjectileManager.ThrowProjectile(mine, new("", 5, "buff_stun", 100, Damage: 1, Erases: true));
        Battle.FocusOnSkillTarget(mine);
        Seconds(3);
        // Neither shot has moved after 3 s, although one has a speed of 5.
        Assert.Equal([3, -3], Battle.ProjectileManager.Projectiles.Select(static shot => shot.Node.Position.X));
        Battle.FocusOnSkillTarget(null);
        // At a speed of 5, 1.5 s cover 7.5 units, enough for the 6 between the two units. The
        // enemy's shot must be gone, or it would add a second entry.
        Seconds(1.5f);
        Assert.Equal(("theirs0:100", true), (Struck, theirs.HasStatusEffect(Roraz.eDebuff.buff_stun)));
    }
}
