using System.Numerics;
using Engine;
using static Game.BattleEventKind;

namespace Game;

/// <summary>Lets blows, dodges, heals and falls be felt: pose, flash, sparks, dust, camera and sound, all from the same frame.</summary>
public sealed class Blows : Component
{
    const float UsualHold = 0.07f, HeavyHold = 0.13f, ShortHold = 0.03f;

    static readonly string[] sparks =
        [
            "ef_Allhit_001_none", "ef_Allhit_001_fire", "ef_Allhit_001_water", "ef_Allhit_001_wood",
            "ef_Allhit_001_light", "ef_Allhit_001_dark",
        ];
    static readonly string[] colours = ["white", "fire", "water", "wood", "light", "dark"];

    static BattleView View => BattleView.Instance;

    public static Colour ColourOf(EAttribute element) => Colour.Names.GetValueOrDefault(colours[(int)element], Colour.White);

    protected override void OnCreate() => View.Shown += Show;

    static void Show(BattleEvent e, UnitPicture? unit)
    {
        if (unit is not { IsSeen: true }) return;
        switch (e.Kind)
        {
            case Strikes: Swing(unit); break;
            case Blow when (e.Flags & BlowFlags.Dot) != 0 && unit.Health > 0:
                unit.Struck(ColourOf(e.Element), hold: 0, force: 0.35f);
                break;
            case Blow: Land(e, unit, View.Find(e.Source)); break;
            case Dodge:
                View.Effects.Play("ef_battle_dodge", unit.Feet);
                unit.HopAside();
                BattleSounds.Dodge();
                break;
            case Resisted:
                View.Effects.Play("ef_battle_shield", unit, Front(unit));
                BattleSounds.Shield();
                break;
            case BattleEventKind.Heal when e.Amount > 0: View.Effects.Play("ef_Allhill_001", unit, size: 1.8f); break;
            case Cries: BattleSounds.Play(unit.Unit.TableInfo._die_sound); break;
            case Fall: BattleSounds.Fall(); break;
            case Gone:
                View.Effects.Play("ef_battle_gone", unit.Feet, unit.Radius * 1.6f);
                BattleSounds.Gone();
                break;
            case Revive:
                View.Effects.Play("ef_Allbuff_001", unit);
                BattleSounds.Revive();
                break;
        }
    }

    /// <summary>From its feet to where blows meet it.</summary>
    static Vector3 Front(UnitPicture unit) => new(unit.Facing * unit.Radius * 0.45f, unit.Height * 0.42f, -unit.Radius * 0.4f);

    static void Swing(UnitPicture unit)
    {
        BattleSounds.Play(unit.Unit.TableInfo._skill_sound);
        BattleSounds.Play(unit.Unit.TableInfo._roraz_sound);
        if (unit.Unit.IsRanged) return;
        View.Effects.Play(unit.Facing > 0 ? "ef_battle_swing_right" : "ef_battle_swing_left",
            unit.Feet + Front(unit) * new Vector3(3.5f, 1, 2));
    }

    static void Land(in BattleEvent e, UnitPicture struck, UnitPicture? striker)
    {
        bool isSkill = (e.Flags & BlowFlags.Skill) != 0;
        bool isCritical = (e.Flags & BlowFlags.Critical) != 0;
        bool isHeavy = isCritical || struck.Health <= 0;
        float hold = isHeavy ? HeavyHold : UsualHold;
        // a skill that runs through many must not stumble over each
        if (striker is { Unit.IsRanged: false } && Math.Abs(striker.Home.X - struck.Home.X) < striker.Radius + struck.Radius + 1)
            striker.Hold(isSkill ? ShortHold : hold);
        struck.Struck(ColourOf(e.Element), hold, isHeavy ? 1.5f : 1);
        struck.Flinch();
        struck.Push(new(-struck.Facing * (isHeavy ? 0.5f : 0.25f), 0, 0));

        var at = struck.Feet + Front(struck);
        View.Effects.Play(sparks[(int)e.Element], at, isSkill ? 2.4f : 1.9f);
        if (isHeavy || isSkill) View.Effects.Play("ef_battle_dust", struck.Feet with { Y = 0 });
        if (isCritical) View.Effects.Play("ef_battle_critical", at);
        View.Camera.Nudge(-struck.Facing, isHeavy ? 0.02f : 0.006f);

        BattleSounds.Play(isSkill ? e.Source?.activeSkill?.skillTableInfo._hit_sound : e.Source?.TableInfo._hit_sound);
        if (isCritical) BattleSounds.Critical();
    }
}
