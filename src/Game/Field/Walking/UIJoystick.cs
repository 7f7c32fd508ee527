using System.Numerics;
using Engine;

namespace Game;

/// <summary>The stick on the screen. W, A, S, D and the arrow keys move it too.</summary>
public sealed class UIJoystick : Component, IPointerTarget
{
    /// <summary>How far the knob can move, as a fraction of the stick's height.</summary>
    const float KnobRange = 0.3f;

    static UIJoystick? activeStick;

    [Linked] Sprite joystickImage = null!;

    /// <summary>True if the knob moves within a circle, false if within a square.</summary>
    public bool isNormalize = true;
    bool isPressed;

    /// <summary>Position of the knob, each axis from -1 to 1.</summary>
    public Vector2 position { get; private set; }

    /// <summary>Direction of the visible stick, of length 1; zero while it rests or if there is none.</summary>
    public static Vector2 Direction =>
        activeStick != null && activeStick.position.LengthSquared() > 0.0001f
            ? Vector2.Normalize(activeStick.position)
            : default;

    bool IPointerTarget.TakesDrag => true;
    void IPointerTarget.Press(bool down) => isPressed = down;

    protected override void OnEnabled() => activeStick = this;

    protected override void OnDisabled()
    {
        isPressed = false;
        position = default;
        if (ReferenceEquals(activeStick, this)) activeStick = null;
    }

    protected override void OnUpdate()
    {
        float radius = Get<Widget>()!.Size.Y * KnobRange;
        var input = isPressed ? (Pointer.Position - Node.Position.AsVector2()) / radius
            : new(Axis(Key.D, Key.Right) - Axis(Key.A, Key.Left), Axis(Key.W, Key.Up) - Axis(Key.S, Key.Down));
        position = isNormalize ? input / Math.Max(1, input.Length()) : Vector2.Clamp(input, -Vector2.One, Vector2.One);
        joystickImage.Node.LocalPosition = new(position * radius, 0);
        joystickImage.Colour = isPressed ? new(222, 222, 222, 255) : Colour.White;
    }

    static int Axis(Key letter, Key arrow) =>
        TextInput.Focused == null && (Keys.Held(letter) || Keys.Held(arrow)) ? 1 : 0;
}
