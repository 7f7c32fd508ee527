using Engine;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// Shows skills: the element gathers around the caster and bursts out, and the skill's <see cref="Gesture"/> carries
/// it to the targets.
/// </summary>
public sealed class SkillShow : Component
{
    readonly Dictionary<string, Gesture?> gestures = [];
    BattleEffect? glowEffect, gatherEffect;
    UnitView? glowingUnit;

    static BattleView View => BattleView.Instance;

    /// <summary>Returns the gesture of a skill's effect; null for any other effect.</summary>
    public Gesture? GestureOf(string effect)
    {
        if (gestures.TryGetValue(effect, out var gesture)) return gesture;
        gesture = View.Effects.InstantiateHidden(effect)?.Get<Gesture>();
        if (gesture is not null)
        {
            gesture.EffectName = effect;
            gesture.Host = this;
        }
        return gestures[effect] = gesture;
    }

    public Gesture? GestureOf(int skillKey) =>
        GestureOf(table_roraz_skill_action.Data.GetItem(skillKey)?._invoke_effect_1 ?? "");

    /// <summary>Shows the element gathering around a unit, until a skill reaches its hit or null is passed.</summary>
    internal void Gather(UnitView? caster)
    {
        gatherEffect?.Stop();
        gatherEffect = caster is null
            ? null
            : View.Effects.Play(caster.Element.Gather, caster, size: caster.EffectScale);
    }

    protected override void OnCreate()
    {
        BattleEvents.Raised += OnBattleEvent;
        View.ClipReachedHit += OnClipReachedHit;
        View.Shown += OnShown;
        View.Begins += () =>
        {
            StopAllRoutines();
            glowingUnit = null;
            glowEffect = null;
            gatherEffect = null;
        };
    }

    protected override void OnDestroy() => BattleEvents.Raised -= OnBattleEvent;

    void OnBattleEvent(BattleEvent e)
    {
        if (e.Kind != SkillHits) return;
        var caster = View.Find(e.Source);
        // targets that a skill reaches before the clip's hit are in the cast, which shows them at that hit
        if (View.Cast is not { HasReachedHit: false } cast || cast.Caster != caster)
            GestureOf(e.Amount)?.OnTargetReached(caster, View.Of(e.Unit!));
    }

    void OnShown(BattleEvent e, UnitView? unit)
    {
        if (unit is null) return;
        if (e.Kind == SkillCalled && unit.Unit.IsFriend) StartRoutine(HelperEntrance.Play(this, unit));
        else if (e.Kind == SkillHits && unit.IsVisible) GestureOf(e.Amount)?.OnTargetHit(View.Find(e.Source), unit);
        else if (e.Kind == SkillBegins && View.Cast is { HasReachedHit: false } cast && cast.Caster == unit)
        {
            Gather(unit);
            GestureOf(e.Amount)?.OnWindUp(cast);
        }
    }

    void OnClipReachedHit(SkillCast cast)
    {
        Gather(null);
        var caster = cast.Caster;
        if (!caster.IsVisible || caster.HasFallen || GestureOf(cast.Row._key) is not { } gesture) return;
        BattleSounds.Play(cast.Row._skill_sound);
        BattleSounds.Play(gesture.Sound);
        View.Effects.Play(caster.Element.Burst, caster.Feet with { Y = 0 }, caster.EffectScale);
        gesture.OnClipReachedHit(cast);
    }

    /// <summary>Shows golden rings around a unit while its timing circle is open.</summary>
    protected override void OnUpdate()
    {
        var aiming = BattleManager.Existing is { SkillUse.Circle.IsOpen: true } ? View.CloseUp : null;
        if (aiming == glowingUnit) return;
        glowEffect?.Stop();
        glowingUnit = aiming;
        glowEffect = glowingUnit is null
            ? null
            : View.Effects.Play("ef_autospirit", glowingUnit, size: glowingUnit.EffectScale);
    }
}
