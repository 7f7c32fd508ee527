using System.Numerics;
using Engine;

namespace Game;

/// <summary>The skill's thing flies from head to head. Whoever is reached again later gets another, and does not wait for it.</summary>
public sealed class SendGesture : Gesture
{
    const float Follows = 0.09f, SkyHeight = 6.4f;

    public float Flight = 0.4f, Height = 1.6f;
    /// <summary>How many fly to each target, one behind the other.</summary>
    public int Count = 1;
    /// <summary>An effect in the sky above the targets, from which the things fall, while night lies on the field.</summary>
    public string Sky = "";

    public override IEnumerable<string> OtherEffects => [Mark, Sky];

    internal override void BreakOut(SkillCast cast)
    {
        if (cast.Targets.Count == 0) return;
        var user = cast.Caster;
        var from = user.Crown;
        var delay = 0f;
        if (Sky != "")
        {
            // clear of the farthest lane's heads, yet within the picture when the camera is close
            float height = SkyHeight + 0.4f * cast.Targets.Max(static target => target.Lane);
            from = new(cast.Targets.Average(static target => target.Home.X) - user.Facing * 3, height, 0);
            delay = 0.25f;
            View.Effects.Play(Sky, from, size: 1, user.Facing);
            Over(1.6f, static share => View.Night = Math.Min(1, 2 * Hop(share)));
        }
        foreach (var (i, target) in NearestFirst(cast))
        {
            target.LandIn(delay + i * SkillCast.NextBlow + Flight);
            for (int one = 0; one < Count; one++) Start(Send(user, from, target, delay + i * SkillCast.NextBlow + one * Follows));
        }
    }

    internal override void Reach(UnitPicture? user, UnitPicture target)
    {
        if (user is not null) Start(Send(user, user.Crown, target, 0));
    }

    IEnumerator<Wait> Send(UnitPicture user, Vector3 from, UnitPicture target, float delay)
    {
        if (delay > 0) yield return After(delay);
        Fly(Thing, user.Facing, from, () => target.Crown, Flight, Height);
    }
}
