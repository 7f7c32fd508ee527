using Engine;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// Shows skills: the element gathers around the user and bursts out, and the skill's <see cref="Gesture"/> carries it
/// to the targets.
/// </summary>
public sealed class SkillShow : Component
{
    readonly Dictionary<string, Gesture?> gestures = [];
    BattleEffect? glow, gathering;
    UnitView? glowing;

    static BattleView View => BattleView.Instance;

    /// <summary>Returns the gesture of a skill's effect; null for any other effect.</summary>
    public Gesture? GestureOf(string effect)
    {
        if (gestures.TryGetValue(effect, out var gesture)) return gesture;
        gesture = View.Effects.Sample(effect)?.Get<Gesture>();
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
    internal void Gather(UnitView? user)
    {
        gathering?.Stop();
        gathering = user is null ? null : View.Effects.Play(user.Element.Gather, user, size: user.EffectScale);
    }

    protected override void OnCreate()
    {
        BattleEvents.Raised += OnBattleEvent;
        View.ReachedHit += OnReachedHit;
        View.Shown += OnShown;
        View.Begins += () =>
        {
            StopAllRoutines();
            glowing = null;
            glow = null;
            gathering = null;
        };
    }

    protected override void OnDestroy() => BattleEvents.Raised -= OnBattleEvent;

    void OnBattleEvent(BattleEvent e)
    {
        if (e.Kind != SkillHits) return;
        var user = View.Find(e.Source);
        if (View.Cast is not { HasReachedHit: false } cast || cast.Caster != user)
            GestureOf(e.Amount)?.OnTargetReached(user, View.Of(e.Unit!));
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

    void OnReachedHit(SkillCast cast)
    {
        Gather(null);
        var user = cast.Caster;
        if (!user.IsVisible || user.HasFallen || GestureOf(cast.Row._key) is not { } gesture) return;
        BattleSounds.Play(cast.Row._skill_sound);
        BattleSounds.Play(gesture.Sound);
        View.Effects.Play(user.Element.Burst, user.Feet with { Y = 0 }, user.EffectScale);
        gesture.OnReachedHit(cast);
    }

    /// <summary>Shows golden rings around a unit while its timing circle is open.</summary>
    protected override void OnUpdate()
    {
        var aiming = BattleManager.Existing is { SkillUse.Circle.IsOpen: true } ? View.CloseUp : null;
        if (aiming == glowing) return;
        glow?.Stop();
        glowing = aiming;
        glow = glowing is null
            ? null
            : View.Effects.Play("ef_autospirit", glowing, size: glowing.EffectScale);
    }
}
