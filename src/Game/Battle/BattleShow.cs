/*
 * Turns battle events into effects and sounds while On is set. The setter of On subscribes Show,
 * which picks the reaction by the kind of event. Effects go through Spawn and sounds through the
 * Sound overloads, and these check On themselves, so other code can call them without asking
 * first. An effect from Effect ends by itself, but one from Hold has to be given back with
 * Release.
 */
using System.Numerics;
using Engine;
using static Game.GameSoundManager;

namespace Game;

/// <summary>The effects and sounds of a battle. While it is off, units load no model and nothing is shown or played.</summary>
public static class BattleShow
{
    /// <summary>
    /// Indexed by the number of the unit's attribute, so the order must match EAttribute, and a new
    /// attribute needs an entry here.
    /// </summary>
    static readonly string[] hitEffects =
        ["ef_Allhit_001_none", "ef_Allhit_001_fire", "ef_Allhit_001_water", "ef_Allhit_001_wood", "ef_Allhit_001_light", "ef_Allhit_001_dark"];

    /// <summary>Somebody watches. To be set before the units are made.</summary>
    public static bool On
    {
        get;
        set
        {
            // Removing a handler that is not there does nothing, so this makes sure that setting
            // On to true twice still leaves a single subscription. Otherwise each effect and sound
            // would come twice.
            BattleEvents.Heard -= Show;
            // An assignment, not a comparison: it stores the value and then tests it.
            if (field = value) BattleEvents.Heard += Show;
        }
    }

    /// <summary>An effect that ends by itself.</summary>
    public static Node? Effect(string name, Vector3 position, Vector3 angle = default) =>
        Spawn(name, BattleManager.Instance.Node, position, angle, isAutoDespawn: true);

    /// <summary>An effect that goes where its carrier goes, until it is released.</summary>
    public static Node? Hold(string name, Node carrier) => Spawn(name, carrier, carrier.Position, carrier.Euler, isAutoDespawn: false);

    /// <summary>
    /// Asks for the existing pools, which may be null, so that a release without pools only clears
    /// the reference. As the caller's variable becomes null, a second call does nothing.
    /// </summary>
    public static void Release(ref Node? effect)
    {
        if (effect != null && ObjectPools.Existing is { } pools) pools.Despawn(effect);
        effect = null;
    }

    /// <summary>
    /// The name may be null, for instance when a blow has no source, so IsNone is asked before it
    /// is played.
    /// </summary>
    public static void Sound(string? name)
    {
        if (On && !Skills.IsNone(name)) Instance.PlaySFX(name!);
    }

    public static void Sound(GameSound sound)
    {
        if (On) Instance.PlaySFX(sound);
    }

    static Node? Spawn(string name, Node parent, Vector3 position, Vector3 angle, bool isAutoDespawn)
    {
        // Callers must expect null: while the show is off or the name stands for no effect, this
        // is silent, but a name that can't be spawned is noted in the journal.
        if (!On || Skills.IsNone(name)) return null;
        var effect = ObjectPools.Instance.SpawnEffect(name, parent, position, angle, isAutoDespawn);
        if (effect == null) Journal.Once($"no effect \"{name}\"");
        return effect;
    }

    static void Show(BattleEvent e)
    {
        // The round events are handled before the check for a unit, because they may come without
        // one.
        if (e.Kind == BattleEventKind.RoundBegins) BattleSounds.RoundBegins();
        if (e.Kind == BattleEventKind.RoundEnds) BattleSounds.RoundEnds();
        if (e.Unit is not { } unit) return;
        switch (e.Kind)
        {
            case BattleEventKind.Arrives:
                // The unit has not appeared yet, so the effect is placed at its destination, not
                // at its present position as for Leaves.
                Effect("ef_teleport_in_001", unit.Destination, unit.Node.Euler);
                Sound(GameSound.ef_teleport_2);
                break;
            case BattleEventKind.Leaves:
                At(unit, "ef_teleport_out_001");
                Sound(GameSound.ef_teleport_1);
                break;
            case BattleEventKind.Strikes:
                Sound(unit.TableInfo._skill_sound);
                Sound(unit.TableInfo._roraz_sound);
                break;
            case BattleEventKind.Blow:
                // A blow by a skill sounds like the source's active skill, any other like the
                // source's normal attack. If the source or skill is missing, the name is null.
                Sound(e.Flags.HasFlag(BlowFlags.Skill) ? e.Source?.activeSkill?.skillTableInfo._hit_sound : e.Source?.TableInfo._hit_sound);
                if (e.Flags.HasFlag(BlowFlags.Critical)) BattleSounds.Critical();
                At(unit, hitEffects[(int)unit.Attribute]);
                break;
            case BattleEventKind.Dodge: BattleSounds.Dodge(); break;
            // An empty name means a resisted knock-back, which gets no sound.
            case BattleEventKind.Resisted when e.Name != "": BattleSounds.Shield(); break;
            case BattleEventKind.Heal: At(unit, "ef_AllHill_001"); break;
            case BattleEventKind.Fall: Sound(unit.TableInfo._die_sound); break;
            case BattleEventKind.SkillPulse when unit.activeSkill is { } skill: Effect(skill.EffectName, skill.Anchor.Position); break;
        }
    }

    static void At(Roraz unit, string effect) => Effect(effect, unit.Root_dummy.Position, unit.Node.Euler);
}
