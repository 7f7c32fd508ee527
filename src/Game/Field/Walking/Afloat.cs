using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>Nothing stops a walker: where the land ends, a craft comes up under their feet.</summary>
public sealed class Afloat : Component
{
    const float LookEvery = 0.1f, Launch = 0.25f;

    [Linked] Node craft = null!;
    [Linked] Particles ripples = null!;

    Landscape ground = null!;
    double lookDue;

    public bool IsOnWater { get; private set; }

    protected override void OnStart() => ground = Stage.Find<Landscape>()!;

    protected override void OnUpdate()
    {
        if (Clock.Time < lookDue || !LocationManager.IsOriginSet) return;
        lookDue = Clock.Time + LookEvery;
        if (IsOnWater != ground.IsOpenWater(Node.Position)) Turn();
    }

    void Turn()
    {
        IsOnWater = !IsOnWater;
        Tween.Stop(craft);
        craft.SetActive(true);
        if (IsOnWater)
        {
            Tween.Scale(craft, Vector3.One, Launch).From(new(0.01f)).With(Ease.OutBack);
            ripples.Play();
        }
        else
        {
            Tween.Scale(craft, new(0.01f), Launch).Then(() => craft.SetActive(false));
            ripples.End(); // they would lie on the shore
        }
    }
}
