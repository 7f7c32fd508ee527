using Engine;

namespace Game;

/// <summary>Brings the pictures and words of an effect to life: they jump in, beat, sway, and fade in the end.</summary>
public sealed class Lively : Component
{
    const float Fade = 0.25f;

    /// <summary>Seconds in which it grows to its size, and after which it goes; 0 stays.</summary>
    public float In = 0.25f, Stay;
    /// <summary>Share by which it grows and shrinks, and degrees to each side.</summary>
    public float Beat, Sway;
    /// <summary>Times a second.</summary>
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
        if (Stay > 0 && widget != null) widget.Alpha = Math.Clamp((Stay - age) / Fade, 0, 1);
    }
}
