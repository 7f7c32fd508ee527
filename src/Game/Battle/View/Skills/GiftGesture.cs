using System.Numerics;
using Engine;

namespace Game;

/// <summary>The skill's thing opens above the head of each whom it helps, the nearest first.</summary>
public sealed class GiftGesture : Gesture
{
    const float Apart = 0.1f, Above = 1.1f;

    /// <summary>Seconds from its opening until it works.</summary>
    public float Opens = 0.4f;

    internal override void BreakOut(SkillCast cast)
    {
        foreach (var (i, target) in NearestFirst(cast))
        {
            target.LandIn(i * Apart + Opens);
            Start(Give(target, i * Apart));
        }
    }

    IEnumerator<Wait> Give(UnitPicture target, float delay)
    {
        yield return After(delay);
        View.Effects.Play(Thing, target, new Vector3(0, target.Height + Above, 0), size: 1);
    }
}
