/*
 * Turns the events that BattleView raises through Shown into visible and audible feedback.
 * OnCreate subscribes OnShown, which drops events without a visible unit and picks a reaction by
 * event kind; swings and full hits go on to ShowSwing and ShowHit. No state is kept between
 * events: everything is read from the event and the unit views, and only views, effects, camera
 * and sounds are touched.
 */
using System.Numerics;
using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Shows hits, dodges, heals and falls with poses, flashes, effects, camera jolts and sounds.</summary>
public sealed class Blows : Component
{
    const float NormalFreeze = 0.07f, HeavyFreeze = 0.13f, SkillFreeze = 0.03f;

    /// <summary>
    /// Indexed by the number of the EAttribute value, like the colours below, so both arrays must
    /// keep the order of that enum.
    /// </summary>
    static readonly string[] sparks =
        [
            "ef_Allhit_001_none", "ef_Allhit_001_fire", "ef_Allhit_001_water", "ef_Allhit_001_wood",
            "ef_Allhit_001_light", "ef_Allhit_001_dark",
        ];
    static readonly string[] colours = ["white", "fire", "water", "wood", "light", "dark"];

    static BattleView View => BattleView.Instance;

    public static Colour ColourOf(EAttribute element) =>
        Colour.Names.GetValueOrDefault(colours[(int)element], Colour.White);

    protected override void OnCreate() => View.Shown += OnShown;

    static void OnShown(BattleEvent e, UnitView? unit)
    {
        if (unit is not { IsVisible: true }) return;
        switch (e.Kind)
        {
            case Strikes: ShowSwing(unit); break;
            // Damage over time that leaves health only tints the unit, without freeze or push. If
            // it takes the last health, this condition fails and the next case shows it as a heavy
            // hit.
            case Damage when (e.Flags & DamageFlags.Dot) != 0 && unit.Health > 0:
                unit.PlayHit(ColourOf(e.Element), freeze: 0, force: 0.35f);
                break;
            case Damage: ShowHit(e, unit, View.Find(e.Source)); break;
            case Dodge:
                View.Effects.Play("ef_battle_dodge", unit.Feet);
                unit.HopAside();
                BattleSounds.PlayDodge();
                break;
            case Resisted:
                View.Effects.Play("ef_battle_shield", unit, HitOffset(unit));
                BattleSounds.PlayShield();
                break;
            case BattleEventKind.Heal when e.Amount > 0: View.Effects.Play("ef_Allhill_001", unit, size: 1.8f); break;
            case Cries: BattleSounds.Play(unit.Unit.TableInfo._die_sound); break;
            case Fall: BattleSounds.PlayFall(); break;
            case Gone:
                // Played at a fixed position, because an effect that follows a unit stops once
                // that unit is no longer visible.
                View.Effects.Play("ef_battle_gone", unit.Feet, unit.Radius * 1.6f);
                BattleSounds.PlayDisappearance();
                break;
            case Revive:
                View.Effects.Play("ef_Allbuff_001", unit);
                BattleSounds.PlayRevival();
                break;
        }
    }

    /// <summary>The offset from a unit's feet to the point where hits land.</summary>
    static Vector3 HitOffset(UnitView unit) =>
        new(unit.Facing * unit.Radius * 0.45f, unit.Height * 0.42f, -unit.Radius * 0.4f);

    static void ShowSwing(UnitView unit)
    {
        BattleSounds.Play(unit.Unit.TableInfo._skill_sound);
        BattleSounds.Play(unit.Unit.TableInfo._roraz_sound);
        if (unit.Unit.IsRanged) return;
        // The multiplication is per component: the swing lies 0.45 * 3.5 = 1.575 radii ahead of
        // the feet, at the usual hit height.
        View.Effects.Play(unit.Facing > 0 ? "ef_battle_swing_right" : "ef_battle_swing_left",
            unit.Feet + HitOffset(unit) * new Vector3(3.5f, 1, 2));
    }

    static void ShowHit(in BattleEvent e, UnitView struck, UnitView? striker)
    {
        bool isSkill = (e.Flags & DamageFlags.Skill) != 0;
        bool isCritical = (e.Flags & DamageFlags.Critical) != 0;
        bool isHeavy = isCritical || struck.Health <= 0;
        // The struck unit gets this full value even from a skill; only the striker's freeze is
        // shortened.
        float freeze = isHeavy ? HeavyFreeze : NormalFreeze;
        // shorter for a skill: one that runs through many enemies must not stop at each
        if (striker is { Unit.IsRanged: false }
            && Math.Abs(striker.Home.X - struck.Home.X) < striker.Radius + struck.Radius + 1)
            striker.Freeze(isSkill ? SkillFreeze : freeze);
        struck.PlayHit(ColourOf(e.Element), freeze, isHeavy ? 1.5f : 1);
        struck.Flinch();
        // The minus sign pushes the unit against its facing: with Facing 1, a heavy hit moves it
        // by -0.5 in X.
        struck.Push(new(-struck.Facing * (isHeavy ? 0.5f : 0.25f), 0, 0));

        var position = struck.Feet + HitOffset(struck);
        View.Effects.Play(sparks[(int)e.Element], position, isSkill ? 2.4f : 1.9f);
        if (isHeavy || isSkill) View.Effects.Play("ef_battle_dust", struck.Feet with { Y = 0 });
        if (isCritical) View.Effects.Play("ef_battle_critical", position);
        View.Camera.Nudge(-struck.Facing, isHeavy ? 0.02f : 0.006f);

        // Read from the event's source, not from the striker's view, so the sound does not depend
        // on that view being found.
        BattleSounds.Play(isSkill ? e.Source?.activeSkill?.skillTableInfo._hit_sound : e.Source?.TableInfo._hit_sound);
        if (isCritical) BattleSounds.PlayCritical();
    }
}
