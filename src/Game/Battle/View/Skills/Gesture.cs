using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Animates a skill. The root of each skill's effect is a gesture with its settings. All who use the skill share one
/// gesture, so whatever belongs to a single use must be kept in that use's routine.
/// </summary>
public abstract class Gesture : Component
{
    /// <summary>An effect for each target, if any, and the size of the element's effect on an enemy.</summary>
    public string Mark = "";
    public float Force = 0.72f;
    /// <summary>Played at the skill's hit, in addition to the sound of its kind and element.</summary>
    public string Sound = "";

    /// <summary>The name of the effect whose root it is.</summary>
    public string EffectName { get; internal set; } = "";

    /// <summary>The names of further effects that it plays. An empty name stands for none.</summary>
    public virtual IEnumerable<string> OtherEffects => [Mark];

    internal SkillShow Host = null!;
    protected static BattleView View => BattleView.Instance;

    /// <summary>Called when the skill has begun and starts to wind up.</summary>
    internal virtual void OnWindUp(SkillCast cast) { }
    /// <summary>Called when the skill's clip reaches its hit.</summary>
    internal virtual void OnClipReachedHit(SkillCast cast) { }
    /// <summary>Called when the battle logic reaches a target after the clip's hit. An item has no caster.</summary>
    internal virtual void OnTargetReached(UnitView? caster, UnitView target) { }

    /// <summary>Called when the hit arrives at a target in the view.</summary>
    internal virtual void OnTargetHit(UnitView? caster, UnitView target)
    {
        bool isEnemy = caster is not null && caster.Facing != target.Facing;
        if (isEnemy && Force > 0) Play(caster!.Element.Strike, target, Force);
        if (Mark != "") Play(Mark, target);
    }

    protected Routine? Start(IEnumerator<Wait> steps) => Host.StartRoutine(steps);

    /// <summary>Plays an effect on the ground below a unit, scaled to fit the unit.</summary>
    protected static void Play(string effect, UnitView unitView, float size = 1) =>
        View.Effects.Play(effect, unitView.Feet with { Y = 0 }, unitView.EffectScale * size);

    /// <summary>Calls a method in every frame for some seconds of view time, with the progress from 0 to 1.</summary>
    protected Wait Animate(float seconds, Action<float> step) => Host.Animate(seconds, step);
    protected Wait After(float seconds) => Animate(seconds, static _ => { });

    /// <summary>Moves an effect in an arc to a target, which may move, and stops it there.</summary>
    protected Wait Fly(string effect, int facing, Vector3 from, Func<Vector3> to, float seconds, float height,
        Ease ease = Ease.Linear)
    {
        var flying = View.Effects.Play(effect, from, size: 1, facing);
        return Animate(seconds, progress =>
        {
            flying?.Position = Arc(from, to(), height, ease.At(progress));
            if (progress == 1) flying?.Stop();
        });
    }

    /// <summary>The height of a jump at a progress from 0 to 1: rises from 0 to 1 and falls again.</summary>
    internal static float Hop(float progress) => 4 * progress * (1 - progress);
    internal static Vector3 Arc(Vector3 from, Vector3 to, float height, float progress) =>
        Vector3.Lerp(from, to, progress) + new Vector3(0, height * Hop(progress), 0);

    /// <summary>The targets that the skill has reached so far, those closest to the caster first.</summary>
    protected static IEnumerable<(int Index, UnitView Target)> NearestFirst(SkillCast cast) =>
        cast.Targets.OrderBy(target => Math.Abs(target.Home.X - cast.Caster.Home.X)).ToList().Index();
}
