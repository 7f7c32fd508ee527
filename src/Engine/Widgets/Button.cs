using System.Numerics;

namespace Engine;

/// <summary>An invisible clickable area, with handlers from its template. Its child widgets draw the button.</summary>
public class Button : Widget, IPointerTarget
{
    public event Action? Clicked;
    /// <summary>Raised with true when it is pressed, and with false when it is released.</summary>
    public event Action<bool>? Pressed;
    /// <summary>Its scale while it is pressed; 1 for no change.</summary>
    public float PressScale = 0.93f;
    /// <summary>The handler that its template names, such as "OnClick(1)".</summary>
    public string Handler { get; internal set; } = "";
    public bool IsDown { get; private set; }
    Vector3 normalScale;
    Tween? bounce;

    public Button() => Touch = true;
    protected override void OnCreate() => normalScale = Node.LocalScale;

    public virtual void Press(bool isDown)
    {
        if (IsDown == isDown) return;
        IsDown = isDown;
        Bounce();
        Pressed?.Invoke(isDown);
    }

    /// <summary>Shrinks when pressed, and springs back when released.</summary>
    void Bounce()
    {
        bounce?.Stop();
        bounce = IsDown
            ? Tween.Scale(Node, normalScale * PressScale, 0.05f)
            : Tween.Scale(Node, normalScale, 0.25f).With(Ease.OutBack);
        bounce.InRealTime();
    }

    /// <summary>Keeps its full hit area while it is shrunk, so that a tap near its edge is still a click.</summary>
    public override bool Contains(Vector2 point)
    {
        float shrinkFactor = bounce is null ? 1 : Math.Min(1, Node.LocalScale.X / normalScale.X);
        return base.Contains(Vector2.Lerp(Node.Position.AsVector2(), point, shrinkFactor));
    }

    public virtual void Click() => Clicked?.Invoke();

    protected override void OnDisabled()
    {
        Press(false);
        if (bounce is null) return;
        bounce.Stop();
        bounce = null;
        Node.LocalScale = normalScale;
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
            ShowState();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowState();
    }

    void ShowState()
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
