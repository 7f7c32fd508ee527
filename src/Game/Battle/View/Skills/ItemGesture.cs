using System.Numerics;
using Engine;

namespace Game;

/// <summary>An item flies from its slot at the edge of the screen to the head of each target.</summary>
public sealed class ItemGesture : Gesture
{
    const float Flight = 0.45f, Height = 3;

    /// <summary>The position of the item's slot, in interface units from the centre of the screen.</summary>
    public Vector2 Pouch = new(470, -482);
    /// <summary>
    /// True if the target shows the result only when the item arrives. False for a scroll that is triggered by a hit,
    /// as that hit must not be delayed.
    /// </summary>
    public bool Awaited = true;

    internal override void OnTargetReached(UnitView? caster, UnitView target)
    {
        if (Awaited) target.DelayEvents(Flight);
        BattleSounds.Play(Sound);
        Fly(EffectName, 1, View.Camera.ToGround(Pouch), () => target.Head + Vector3.UnitY,
            Flight, Height, Ease.OutSine);
    }
}
