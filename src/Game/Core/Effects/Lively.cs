using Engine;

namespace Game;

/// <summary>Animates the images and texts of an effect: they pop in, beat like a heart, sway, and fade out.</summary>
public sealed class Lively : Component
{
    const float FadeTime = 0.25f;

    /// <summary>Seconds until it has grown to its full size, and until it has faded out; 0 to stay.</summary>
    public float In = 0.25f, Stay;
    /// <summary>How much a beat changes the size, as a fraction, and the sway in degrees to each side.</summary>
    public float Beat, Sway;
    /// <summary>Beats and sways per second.</summary>
    public float Pace = 1;

    Widget? widget;
    float age;

    protected override void OnEnabled()
    {
        widget = Get<Widget>();
        age = 0;
        Show();
    }

    protected override void OnUpdate()
    {
        age += Clock.RealDelta;
        Show();
    }

    void Show()
    {
        float wave = MathF.Sin(age * Pace * MathF.Tau);
        Node.LocalScale = new((In > 0 ? Ease.OutBack.At(age / In) : 1) * (1 + Beat * wave));
        Node.LocalEuler = new(0, 0, Sway * wave);
        if (Stay > 0 && widget != null) widget.Alpha = Math.Clamp((Stay - age) / FadeTime, 0, 1);
    }
}
