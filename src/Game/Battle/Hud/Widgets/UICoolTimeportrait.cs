using System.Numerics;
using Engine;

namespace Game;

/// <summary>A face that moves from its side's edge to the middle while the unit's skill cools down.</summary>
public sealed class UICoolTimeportrait : UnitWidget
{
    /// <summary>Distances from the screen's centre, in interface units. Faces that have arrived queue up.</summary>
    const float Start = 484, End = 134, QueueSpacing = 52;
    const float GlideRate = 5, ArrivedScale = 1.22f;

    [Linked] FaceTile face = null!;

    float distance = Start, charge;

    protected override void SetDataPortait(Roraz unit) => face.Show(unit.RorazData);

    public override void Follow(float seconds)
    {
        Node.SetActive(!UnitView.HasFallen && !Owner_roraz.IsUsedFriendSkill && Owner_roraz.activeSkill != null);
        if (Charge < charge) distance = Start;
        charge = Charge;
        float glide = Math.Min(1, GlideRate * Clock.RealDelta);
        distance = float.Lerp(distance, float.Lerp(Start, End + QueueSpacing * CountAhead(), charge), glide);
        Node.LocalPosition = new(-UnitView.Facing * distance, 0, 0);
        Node.LocalScale = Vector3.Lerp(Node.LocalScale, new(charge < 1 ? 1 : ArrivedScale), glide);
    }

    /// <summary>Returns how many units of its side will have cooled down before it.</summary>
    int CountAhead()
    {
        var count = 0;
        var own = CooldownLeft(Owner_roraz);
        var isEarlier = true;
        foreach (var other in Owner_roraz.Side.Lineup)
            if (other == Owner_roraz) isEarlier = false;
            else if (other is { IsAlive: true, IsUsedFriendSkill: false }
                && (CooldownLeft(other) < own || CooldownLeft(other) == own && isEarlier))
                count++;
        return count;

        static float CooldownLeft(Roraz unit) =>
            unit.activeSkill is { } skill ? Math.Max(0, skill.fCurrCoolTime) : float.MaxValue;
    }
}
