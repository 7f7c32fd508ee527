using Engine;
using QZO.TBL;
using static Game.BattleEventKind;

namespace Game;

/// <summary>
/// Lets every skill be seen: its element gathers at its user and breaks out, and its gesture takes it to whom it
/// reaches.
/// </summary>
public sealed class SkillShow : Component
{
    readonly Dictionary<string, Gesture?> gestures = [];
    BattleEffect? glow, gathering;
    UnitPicture? glowing;

    static BattleView View => BattleView.Instance;

    /// <summary>The gesture of a skill's effect; none for any other effect.</summary>
    public Gesture? GestureOf(string effect)
    {
        if (gestures.TryGetValue(effect, out var gesture)) return gesture;
        gesture = View.Effects.Sample(effect)?.Get<Gesture>();
        if (gesture is not null)
        {
            gesture.Thing = effect;
            gesture.Show = this;
        }
        return gestures[effect] = gesture;
    }

    public Gesture? GestureOf(int skillKey) => GestureOf(table_roraz_skill_action.Data.GetItem(skillKey)?._invoke_effect_1 ?? "");

    /// <summary>Its element draws together around a unit, until a skill breaks out or this is called for nobody.</summary>
    internal void Gather(UnitPicture? user)
    {
        gathering?.Stop();
        gathering = user is null ? null : View.Effects.Play(user.Element.Gather, user, size: user.Fit);
    }

    protected override void OnCreate()
    {
        BattleEvents.Heard += Hear;
        View.BreaksOut += BreakOut;
        View.Shown += Show;
        View.Begins += () =>
        {
            StopAllRoutines();
            glowing = null;
            glow = null;
            gathering = null;
        };
    }

    protected override void OnDestroy() => BattleEvents.Heard -= Hear;

    void Hear(BattleEvent e)
    {
        if (e.Kind != SkillHits) return;
        var user = View.Find(e.Source);
        if (View.Cast is not { HasBrokenOut: false } cast || cast.Caster != user) GestureOf(e.Amount)?.Reach(user, View.Of(e.Unit!));
    }

    void Show(BattleEvent e, UnitPicture? unit)
    {
        if (unit is null) return;
        if (e.Kind == SkillCalled && unit.Unit.IsFriend) StartRoutine(HelperEntrance.Play(this, unit));
        else if (e.Kind == SkillHits && unit.IsSeen) GestureOf(e.Amount)?.Land(View.Find(e.Source), unit);
        else if (e.Kind == SkillBegins && View.Cast is { HasBrokenOut: false } cast && cast.Caster == unit)
        {
            Gather(unit);
            GestureOf(e.Amount)?.Prepare(cast);
        }
    }

    void BreakOut(SkillCast cast)
    {
        Gather(null);
        var user = cast.Caster;
        if (!user.IsSeen || user.HasFallen || GestureOf(cast.Row._key) is not { } gesture) return;
        BattleSounds.Play(cast.Row._skill_sound);
        BattleSounds.Play(gesture.Sound);
        View.Effects.Play(user.Element.Burst, user.Feet with { Y = 0 }, user.Fit);
        gesture.BreakOut(cast);
    }

    /// <summary>Who waits for the player's touch stands in golden rings.</summary>
    protected override void OnUpdate()
    {
        var aiming = BattleManager.Existing is { SkillUse.Circle.IsOpen: true } ? View.CloseUp : null;
        if (aiming == glowing) return;
        glow?.Stop();
        glow = (glowing = aiming) is null ? null : View.Effects.Play("ef_autospirit", glowing, size: glowing.Fit);
    }
}
