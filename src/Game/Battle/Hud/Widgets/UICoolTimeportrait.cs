using System.Numerics;
using Engine;

namespace Game;

/// <summary>A head that travels from its side's edge to the middle while its skill cools down.</summary>
public sealed class UICoolTimeportrait : UnitWidget
{
    /// <summary>From the middle of the screen. Those who have arrived queue up, so that none is hidden.</summary>
    const float Start = 484, End = 134, Queue = 52;
    const float Gliding = 5, Arrived = 1.22f;

    [Linked] FaceTile face = null!;

    float distance = Start, charge;

    protected override void SetDataPortait(Roraz unit) => face.Show(unit.RorazData);

    public override void Follow(float seconds)
    {
        Node.SetActive(!Picture.HasFallen && !Owner_roraz.IsUsedFriendSkill && Owner_roraz.activeSkill != null);
        if (Charge < charge) distance = Start;
        charge = Charge;
        float glide = Math.Min(1, Gliding * Clock.RealDelta);
        distance = float.Lerp(distance, float.Lerp(Start, End + Queue * CountAhead(), charge), glide);
        Node.LocalPosition = new(-Picture.Facing * distance, 0, 0);
        Node.LocalScale = Vector3.Lerp(Node.LocalScale, new(charge < 1 ? 1 : Arrived), glide);
    }

    /// <summary>How many of its side will have cooled down before it.</summary>
    int CountAhead()
    {
        var count = 0;
        var own = Left(Owner_roraz);
        var isEarlier = true;
        foreach (var other in Owner_roraz.Side.Lineup)
            if (other == Owner_roraz) isEarlier = false;
            else if (other is { IsAlive: true, IsUsedFriendSkill: false }
                && (Left(other) < own || Left(other) == own && isEarlier))
                count++;
        return count;

        static float Left(Roraz unit) => unit.activeSkill is { } skill ? Math.Max(0, skill.fCurrCoolTime) : float.MaxValue;
    }
}
