using System.Numerics;

namespace Engine;

/// <summary>A touch area that calls what its template binds to it. What it looks like are the widgets below it.</summary>
public class Button : Widget, IPointerTarget
{
    public event Action? Clicked;
    public event Action<bool>? Pressed;
    /// <summary>How far it gives way under the pointer; 1 does not move.</summary>
    public float PressScale = 0.93f;
    /// <summary>What its template has bound to it, as written there.</summary>
    public string Handler { get; internal set; } = "";
    public bool IsDown { get; private set; }
    Vector3 rest;
    Tween? bounce;

    public Button() => Touch = true;
    protected override void OnCreate() => rest = Node.LocalScale;

    public virtual void Press(bool isDown)
    {
        if (IsDown == isDown) return;
        IsDown = isDown;
        Bounce();
        Pressed?.Invoke(isDown);
    }

    /// <summary>Gives way at once and springs back.</summary>
    void Bounce()
    {
        bounce?.Stop();
        bounce = IsDown ? Tween.Scale(Node, rest * PressScale, 0.05f) : Tween.Scale(Node, rest, 0.25f).With(Ease.OutBack);
        bounce.InRealTime();
    }

    public virtual void Click() => Clicked?.Invoke();

    protected override void OnDisabled()
    {
        Press(false);
        if (bounce is null) return;
        bounce.Stop();
        Node.LocalScale = rest;
    }
}

/// <summary>A button with two states; shows its child "On" or "Off".</summary>
public class Toggle : Button
{
    bool isOn;
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get => isOn;
        set
        {
            isOn = value;
            Show();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Show();
    }

    void Show()
    {
        Node.Child("On")?.SetActive(isOn);
        Node.Child("Off")?.SetActive(!isOn);
    }

    public override void Click()
    {
        IsOn = !isOn;
        base.Click();
        Changed?.Invoke(isOn);
    }
}

/// <summary>Fills its child sprite "Fill" by a value from 0 to 1.</summary>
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
            Show();
        }
    }

    protected override void OnCreate() => Show();
    protected override void OnResized() => Show();

    protected virtual void Show()
    {
        fill ??= Node.Child("Fill")?.Get<Sprite>();
        if (fill != null) Lengthen(fill, value);
    }

    /// <summary>A sliced bar keeps its round ends: it gets shorter instead of being cut.</summary>
    protected void Lengthen(Sprite bar, float share)
    {
        float full = Size.X - 2 * Inset;
        bar.Size.X = Math.Max(full * share, bar.Size.Y);
        bar.Enabled = share > 0;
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
    public void Drag(Vector2 way) => Follow();

    void Follow()
    {
        float before = Value;
        Value = Node.ToLocal(new(Pointer.Position, 0)).X / Math.Max(Size.X, 1) + 0.5f;
        if (Value != before) Changed?.Invoke(Value);
    }

    protected override void Show()
    {
        base.Show();
        if (Node.Child("Knob") is { } knob) knob.LocalPosition = knob.LocalPosition with { X = (Value - 0.5f) * Size.X };
    }
}

/// <summary>One line of text that the player types, checked character by character.</summary>
public class TextInput : Widget, IPointerTarget
{
    static TextInput? focused;
    string value = "";
    int composed; // letters at its end that an input method may still change

    public int Limit = 24;
    /// <summary>Answers the character to take, or 0 to refuse it; asked about Enter too.</summary>
    public Func<string, int, char, char>? Validate;
    public event Action? Changed, Submitted;
    /// <summary>Shown while nothing is typed.</summary>
    public string Hint = "";
    public bool Locked;
    public Label? Label;

    public TextInput() => Touch = true;

    public static TextInput? Focused => focused != null && focused.IsActiveAndEnabled ? focused : null;
    public bool IsFocused
    {
        get => ReferenceEquals(Focused, this);
        set
        {
            if (value != IsFocused) (focused, Keys.Composition) = (value ? this : null, "");
            Show();
        }
    }

    /// <summary>With what is still being composed: it is what the player sees.</summary>
    public string Value
    {
        get => value;
        set
        {
            if (composed > 0) (composed, Keys.Composition) = (0, "");
            Take(value ?? "");
        }
    }

    void Take(string text)
    {
        if (value == text) return;
        value = text;
        Show();
        Changed?.Invoke();
    }

    public void Click() { if (!Locked) IsFocused = true; }
    protected override void OnCreate() { Label ??= Node.GetInChildren<Label>(true); Show(); }
    protected override void OnDisabled() { if (ReferenceEquals(focused, this)) focused = null; }

    protected override void OnUpdate()
    {
        string now = value[..^composed];
        if (!IsFocused || Locked)
        {
            composed = 0;
            return;
        }
        foreach (char typed in Keys.Typed)
        {
            if (typed is '\n')
            {
                composed = 0;
                Take(now);
                if (Validate?.Invoke(now, now.Length, typed) == 0) continue;
                IsFocused = false;
                Submitted?.Invoke();
                return;
            }
            if (typed == '\b') { if (now.Length > 0) now = now[..^1]; continue; }
            now = Add(now, typed);
        }
        string whole = Keys.Composition.Aggregate(now, Add);
        composed = whole.Length - now.Length;
        Take(whole);
        bool caret = Clock.RealTime % 1 < 0.5;
        if (caret != caretShown) { caretShown = caret; Show(); }
    }

    string Add(string text, char typed)
    {
        char taken = Validate?.Invoke(text, text.Length, typed) ?? typed;
        return taken != 0 && text.Length < Limit ? text + taken : text;
    }

    bool caretShown;

    void Show()
    {
        if (Label == null) return;
        bool empty = value == "" && !IsFocused;
        string caret = !IsFocused ? "" : caretShown ? "|" : "[00000000]|[-]"; // a hidden one keeps its place
        Label.Text = empty ? Hint : TextMarks.Escape(value) + caret;
        Label.Alpha = empty ? 0.5f : 1;
    }
}
