using System.Numerics;
using Engine;

namespace Game;

/// <summary>The stick on the screen. W, A, S, D and the arrow keys move it too.</summary>
public sealed class UIJoystick : Component, IPointerTarget
{
    /// <summary>How far the knob goes, as a share of the stick's height.</summary>
    const float Reach = 0.3f;

    static UIJoystick? shown;

    [Linked] Sprite joystickImage = null!;

    /// <summary>Keeps the knob in a circle rather than in a square.</summary>
    public bool isNormalize = true;
    bool isPressed;

    /// <summary>Each axis from -1 to 1.</summary>
    public Vector2 position { get; private set; }

    /// <summary>Where the stick on the screen points, one unit long; nothing while it rests or there is none.</summary>
    public static Vector2 Direction =>
        shown != null && shown.position.LengthSquared() > 0.0001f ? Vector2.Normalize(shown.position) : default;

    bool IPointerTarget.TakesDrag => true;
    void IPointerTarget.Press(bool down) => isPressed = down;

    protected override void OnEnabled() => shown = this;

    protected override void OnDisabled()
    {
        isPressed = false;
        position = default;
        if (ReferenceEquals(shown, this)) shown = null;
    }

    protected override void OnUpdate()
    {
        float radius = Get<Widget>()!.Size.Y * Reach;
        var asked = isPressed ? (Pointer.Position - Node.Position.AsVector2()) / radius
            : new(Axis(Key.D, Key.Right) - Axis(Key.A, Key.Left), Axis(Key.W, Key.Up) - Axis(Key.S, Key.Down));
        position = isNormalize ? asked / Math.Max(1, asked.Length()) : Vector2.Clamp(asked, -Vector2.One, Vector2.One);
        joystickImage.Node.LocalPosition = new(position * radius, 0);
        joystickImage.Colour = isPressed ? new(222, 222, 222, 255) : Colour.White;
    }

    static int Axis(Key letter, Key arrow) => TextInput.Focused == null && (Keys.Held(letter) || Keys.Held(arrow)) ? 1 : 0;
}
