using System.Numerics;
using Engine;

namespace Game;

/// <summary>An item flies out of its pouch at the edge of the screen, and opens above the head of each whom it reaches.</summary>
public sealed class ItemGesture : Gesture
{
    const float Flight = 0.45f, Height = 3;

    /// <summary>In interface units.</summary>
    public Vector2 Pouch = new(470, -482);
    /// <summary>
    /// What it does is shown only when it has arrived. A scroll that is read in the middle of a blow cannot keep that
    /// waiting.
    /// </summary>
    public bool Awaited = true;

    internal override void Reach(UnitPicture? user, UnitPicture target)
    {
        if (Awaited) target.LandIn(Flight);
        BattleSounds.Play(Sound);
        Fly(Thing, 1, View.Camera.ToGround(Pouch), () => target.Head + Vector3.UnitY, Flight, Height, Ease.OutSine);
    }
}
