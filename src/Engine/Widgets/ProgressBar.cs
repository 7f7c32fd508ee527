using System.Numerics;

namespace Engine;

/// <summary>Shows a value from 0 to 1 as the length of its child sprite "Fill".</summary>
public class ProgressBar : Widget
{
    float value;
    Sprite? fill;

    public float Value
    {
        get => value;
        set
        {
            this.value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            UpdateBar();
        }
    }

    protected override void OnCreate() => UpdateBar();
    protected override void OnResized() => UpdateBar();

    protected virtual void UpdateBar()
    {
        fill ??= Node.Child("Fill")?.Get<Sprite>();
        if (fill != null) Lengthen(fill, value);
    }

    /// <summary>Shortens the bar instead of clipping it, so that it keeps its round ends.</summary>
    protected void Lengthen(Sprite bar, float fraction)
    {
        float full = Size.X - 2 * Inset;
        bar.Size.X = Math.Max(full * fraction, bar.Size.Y);
        bar.Enabled = fraction > 0;
        bar.Node.LocalPosition = bar.Node.LocalPosition with { X = (bar.Size.X - full) / 2 };
    }

    /// <summary>Space between the bar's edge and its filling.</summary>
    public float Inset = 6;
}

/// <summary>A bar whose value follows the pointer; its child "Knob" sits at the value.</summary>
public class Slider : ProgressBar, IPointerTarget
{
    public event Action<float>? Changed;
    public Slider() => Touch = true;
    public bool TakesDrag => true;

    public void Press(bool down) { if (down) Follow(); }
    public void Drag(Vector2 delta) => Follow();

    void Follow()
    {
        float before = Value;
        Value = Node.ToLocal(new(Pointer.Position, 0)).X / Math.Max(Size.X, 1) + 0.5f;
        if (Value != before) Changed?.Invoke(Value);
    }

    protected override void UpdateBar()
    {
        base.UpdateBar();
        if (Node.Child("Knob") is { } knob)
            knob.LocalPosition = knob.LocalPosition with { X = (Value - 0.5f) * Size.X };
    }
}
