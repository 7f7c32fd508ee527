using System.Numerics;
using Engine;
using Game.Country;

namespace Game;

/// <summary>Shows a craft under a walker's feet while they are on open water, which does not stop them.</summary>
public sealed class Afloat : Component
{
    const float CheckInterval = 0.1f, LaunchSeconds = 0.25f;

    [Linked] Node craft = null!;
    [Linked] Particles ripples = null!;

    Landscape ground = null!;
    double checkDue;

    public bool IsOnWater { get; private set; }

    protected override void OnStart() => ground = Stage.Find<Landscape>()!;

    protected override void OnUpdate()
    {
        if (Clock.Time < checkDue || !LocationManager.IsOriginSet) return;
        checkDue = Clock.Time + CheckInterval;
        if (IsOnWater != ground.IsOpenWater(Node.Position)) Toggle();
    }

    void Toggle()
    {
        IsOnWater = !IsOnWater;
        Tween.Stop(craft);
        craft.SetActive(true);
        if (IsOnWater)
        {
            Tween.Scale(craft, Vector3.One, LaunchSeconds).From(new(0.01f)).With(Ease.OutBack);
            ripples.Play();
        }
        else
        {
            Tween.Scale(craft, new(0.01f), LaunchSeconds).Then(() => craft.SetActive(false));
            ripples.End(); // otherwise they would remain on the shore
        }
    }
}
