using System.Numerics;
using Engine;

namespace Game;

/// <summary>The skill's thing leaves the user several times and sweeps over each enemy, who is struck as the first one passes.</summary>
public sealed class WaveGesture : Gesture
{
    const float Speed = 17, Follows = 0.11f, Beyond = 0.15f;

    public int Count = 3;

    internal override void BreakOut(SkillCast cast)
    {
        foreach (var (i, target) in NearestFirst(cast))
        {
            float way = Vector3.Distance(cast.Caster.Breast, target.Breast), seconds = Math.Max(way / Speed, SkillCast.FirstBlow + i * SkillCast.NextBlow);
            target.LandIn(seconds);
            Start(Sweep(cast.Caster, target, seconds));
        }
    }

    IEnumerator<Wait> Sweep(UnitPicture user, UnitPicture target, float seconds)
    {
        var from = user.Breast + new Vector3(user.Facing * user.Radius * 0.6f, 0, 0);
        var to = Vector3.Lerp(from, target.Breast, 1 + Beyond / seconds);
        for (int one = 0; one < Count; one++)
        {
            Fly(Thing, user.Facing, from, () => to, seconds + Beyond, height: 0);
            yield return After(Follows);
        }
    }
}
