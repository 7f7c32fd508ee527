using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// What a skill does, as a movement. Each skill's effect is one of these with its numbers, and inside it the skill's own thing.
/// One gesture serves all who use the skill: what belongs to a single use lives in that use's routine.
/// </summary>
public abstract class Gesture : Component
{
    /// <summary>An effect on each whom it reaches, and the size of its element around a struck enemy.</summary>
    public string Mark = "";
    public float Force = 0.72f;
    /// <summary>Heard beside the sound of its kind and element, as it breaks out.</summary>
    public string Sound = "";

    /// <summary>The name of the effect whose root it is.</summary>
    public string Thing { get; internal set; } = "";

    /// <summary>Those that it names besides; an empty name is none.</summary>
    public virtual IEnumerable<string> OtherEffects => [Mark];

    internal SkillShow Show = null!;
    protected static BattleView View => BattleView.Instance;

    /// <summary>The rules have begun the skill, and its clip winds up.</summary>
    internal virtual void Prepare(SkillCast cast) { }
    /// <summary>The clip has come to its hit.</summary>
    internal virtual void BreakOut(SkillCast cast) { }
    /// <summary>The rules reach somebody after that. An item has no user.</summary>
    internal virtual void Reach(UnitPicture? user, UnitPicture target) { }

    /// <summary>The picture has come to the target.</summary>
    internal virtual void Land(UnitPicture? user, UnitPicture target)
    {
        if (user is not null && user.Facing != target.Facing && Force > 0) Play(user.Element.Strike, target, Force);
        if (Mark != "") Play(Mark, target);
    }

    protected Routine? Start(IEnumerator<Wait> steps) => Show.StartRoutine(steps);

    /// <summary>An effect that is measured by a creature, at its feet.</summary>
    protected static void Play(string effect, UnitPicture at, float size = 1) =>
        View.Effects.Play(effect, at.Feet with { Y = 0 }, at.Fit * size);

    /// <summary>Calls with a share from 0 to 1 in each frame of so many of the picture's seconds.</summary>
    protected Wait Over(float seconds, Action<float> step) => Show.Over(seconds, step);
    protected Wait After(float seconds) => Over(seconds, static _ => { });

    /// <summary>Carries an effect on an arc to a place that may move, and ends it there.</summary>
    protected Wait Fly(string effect, int facing, Vector3 from, Func<Vector3> to, float seconds, float height, Ease ease = Ease.Linear)
    {
        var flying = View.Effects.Play(effect, from, size: 1, facing);
        return Over(seconds, share =>
        {
            flying?.Place = Arc(from, to(), height, ease.At(share));
            if (share == 1) flying?.Stop();
        });
    }

    /// <summary>From 0 up to 1 and down again, like something thrown.</summary>
    internal static float Hop(float share) => 4 * share * (1 - share);
    internal static Vector3 Arc(Vector3 from, Vector3 to, float height, float share) =>
        Vector3.Lerp(from, to, share) + new Vector3(0, height * Hop(share), 0);

    /// <summary>Those whom a skill has reached so far, the nearest first.</summary>
    protected static IEnumerable<(int Index, UnitPicture Target)> NearestFirst(SkillCast cast) =>
        cast.Targets.OrderBy(target => Math.Abs(target.Home.X - cast.Caster.Home.X)).ToList().Index();
}
