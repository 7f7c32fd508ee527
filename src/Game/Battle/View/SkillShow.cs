using Engine;

namespace Game;

/// <summary>A skill's user stands in a glow until its effect breaks out; a status shows for a moment as it takes hold.</summary>
public sealed class SkillShow : Component
{
    UnitPicture? glowing;
    BattleEffect? glow;

    static BattleView View => BattleView.Instance;

    protected override void OnCreate()
    {
        View.BreaksOut += BreakOut;
        View.Shown += Show;
        View.Begins += () => (glowing, glow) = (null, null);
    }

    static void BreakOut(SkillCast cast)
    {
        BattleSounds.Play(cast.Row._skill_sound);
        if (cast.Skill is not ShotSkill && cast.Caster.IsSeen) View.Effects.Play(cast.Skill.EffectName, cast.Caster.Feet);
    }

    static void Show(BattleEvent e, UnitPicture? unit)
    {
        if (e.Kind == BattleEventKind.BuffOn && unit!.IsSeen && Skills.Is<StatusEffect>(e.Name)) View.Effects.Play("ef_Alldebuff_001", unit);
    }

    protected override void OnUpdate()
    {
        if (View.CloseUp == glowing) return;
        glow?.Stop();
        glow = (glowing = View.CloseUp) is null ? null : View.Effects.Play("ef_autospirit", glowing);
    }
}
