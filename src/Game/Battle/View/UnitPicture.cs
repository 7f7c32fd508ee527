using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// A unit as it is seen: large, in a lane of its own and turned to the player, at times a little behind the rules.
/// The files beside this one tell how it keeps news back, where it stands and how it moves.
/// </summary>
public sealed partial class UnitPicture
{
    /// <summary>By how much models, and the effects that are measured by them, are enlarged.</summary>
    public const float Large = 2.4f;
    const float UsualExtent = 1.5f, Evening = 0.6f, BossSize = 1.7f, FlashTime = 0.02f, GlowTime = 0.2f;

    readonly BattleView view;
    readonly Figure figure;
    readonly Animator animator;
    /// <summary>The model's box, and how far its front and its tail are from its middle, all enlarged.</summary>
    readonly Vector3 extent, eye;
    readonly float enlarged, nose, rear;
    float sinceStruck = float.PositiveInfinity, struckHold, struckForce;
    Colour struckColour;

    internal UnitPicture(BattleView view, Roraz unit)
    {
        this.view = view;
        Unit = unit;
        Health = unit.Hp;
        Seen = view.IsOpen ? null : false;
        Node = new(unit.Name, view.Node);
        Body = ResourceManager.LoadRoraz(unit.TableInfo._model, Node, shadow: true) ?? new Node("nobody", Node);
        figure = Body.GetOrAdd<Figure>();
        animator = Body.GetOrAdd<Animator>();
        animator.Enabled = false;
        Node.SetActive(false);

        // the smallest and the largest come toward each other: all are seen, and none hides the others
        var bounds = figure.Model?.Bounds ?? new(default, new(UsualExtent));
        float own = Math.Max(unit.TableInfo._scale, 50) / 100f * (unit.IsBoss ? BossSize : 1);
        enlarged = Large * own * MathF.Pow(UsualExtent / Math.Max(bounds.High.Y, bounds.Size.X), Evening);
        extent = bounds.Size with { Y = bounds.High.Y } * enlarged;
        nose = bounds.High.Z * enlarged;
        rear = 0.55f * (bounds.High.X - bounds.Low.Z) * enlarged;
        eye = figure.Model?.IndexOf("eye_r") is int part and >= 0
            ? figure.Model.Places()[part].Translation * enlarged
            : extent * Vector3.UnitY / 2;
        figure.Caster = Body.FindBelow("body");
    }

    public Roraz Unit { get; }
    /// <summary>At its feet, neither turned nor scaled, and active while it is seen: what hangs here goes with it.</summary>
    public Node Node { get; }
    /// <summary>The model, with its parts and anchors below.</summary>
    public Node Body { get; }
    /// <summary>1 for those who face right, -1 for the opponents.</summary>
    public int Facing => Unit.IsMyTeam ? 1 : -1;

    public Element Element => Element.Of(Unit.Attribute);

    // These follow its place and size, but neither its pose nor a squash.
    public float Height => extent.Y * scale;
    public float Radius => (extent.X + extent.Z) / 4 * scale;
    /// <summary>The room that it needs to each side on the screen.</summary>
    public float Span => Math.Max(Radius, rear * scale);
    public Vector3 Feet => Node.LocalPosition;
    public Vector3 Breast => Feet + new Vector3(0, Height * 0.45f, 0);
    public Vector3 Head => Feet + new Vector3(0, Height, 0);
    /// <summary>From its feet to its face, which it turns half toward the player.</summary>
    public Vector3 ToFace => new Vector3(Facing * eye.Z / 2, eye.Y, -eye.Z / 2) * scale;
    /// <summary>Where things circle its head, where it lets go of what it throws, and where what is thrown meets it.</summary>
    public Vector3 Crown => Feet + new Vector3(0, Height * 0.93f, 0);
    public Vector3 Hand => Breast + new Vector3(Facing * Radius * 0.8f, Height * 0.1f, 0);
    public Vector3 Front => Breast + new Vector3(Facing * Radius * 0.5f, 0, 0);
    /// <summary>The size at which an effect that is made for a usual creature fits this one.</summary>
    public float Fit => (Height + 3 * Radius) / 4;
    /// <summary>In interface units.</summary>
    public Vector2 FeetOnScreen => view.Camera.ToScreen(Feet);
    public Vector2 HeadOnScreen => view.Camera.ToScreen(Head);

    // ---- what gestures and signs may set; each stays until it is set back

    /// <summary>Moves it off its place at once: a leap, a hover.</summary>
    public Vector3 Offset;
    /// <summary>Degrees about its middle: x rolls it forward, y whirls it.</summary>
    public Vector3 Spin;
    /// <summary>Times its own size, to which it glides.</summary>
    public float Scale = 1;
    /// <summary>Laid over it by its opacity.</summary>
    public Colour Skin = Colour.Clear;
    /// <summary>The speed of its standing and walking.</summary>
    public float Pace = 1;
    /// <summary>
    /// It stands here in place of where the rules have it, and glides back when this is taken away. A helper is seen
    /// only so.
    /// </summary>
    public Vector3? Spot;
    /// <summary>Whether it is seen, while that is not the rules' to say: they take a team off the field between two rounds.</summary>
    public bool? Seen;

    /// <summary>Gives it back to the rules.</summary>
    public void Release()
    {
        Land();
        Spin = default;
        Spot = null;
        Seen = null;
        StopActing();
    }

    /// <summary>Holds still, white and squashed, then springs back and glows.</summary>
    /// <param name="force">1 is a usual blow.</param>
    public void Struck(Colour glow, float hold, float force = 1)
    {
        sinceStruck = 0;
        struckHold = hold;
        struckForce = force;
        struckColour = Colour.Lerp(glow, Colour.White, 0.3f);
        Hold(hold);
    }

    /// <summary>Gives way as it lands, and springs back.</summary>
    public void Squash(float force)
    {
        sinceStruck = 0;
        struckHold = 0;
        struckForce = force;
        struckColour = Colour.Clear;
    }

    internal void Step(float seconds)
    {
        Appear(seconds);
        if (Node == null) return;
        Pose(seconds);
        Move(seconds);
        Shape();
        Paint();
        sinceStruck += seconds;
        holdLeft -= seconds;
    }

    void Shape()
    {
        float springing = Math.Clamp(sinceStruck - struckHold, 0, 1);
        float squash = struckForce * MathF.Exp(-9 * springing) * MathF.Cos(26 * springing);
        // it comes and goes as a beam of light: thin and tall
        float whole = Ease.OutBack.At(presence);
        float wide = (1 + 0.14f * squash) * whole;
        float high = (1 - 0.2f * squash) * (1.5f - 0.5f * whole);
        var middle = new Vector3(0, Height * 0.45f, 0);
        var turned = Turns.FromEuler(new(Spin.X, Facing * yaw + Spin.Y + whirl, Spin.Z));
        // opponents are mirrored: a creature's large part is on its right
        Body.LocalScale = new Vector3(Facing * wide, high, wide) * (enlarged * scale);
        Body.LocalRotation = turned;
        Body.LocalPosition = middle - Vector3.Transform(middle, turned);
        figure.Shadow = 0.9f / (1 + 0.35f * Math.Max(0, Feet.Y));
    }

    void Paint()
    {
        float glowing = (sinceStruck - struckHold - FlashTime) / GlowTime;
        var light = presence < 1 ? Colour.White.Fade(1 - presence * presence)
            : struckColour.A == 0 ? Colour.Clear
            : glowing < 0 ? Colour.White.Fade(0.55f * struckForce)
            : glowing < 1 ? struckColour.Fade(0.45f * (1 - glowing)) : Colour.Clear;
        figure.SetFlash(light.Over(Skin));
        // the star of a close-up keeps its light until the dusk has lifted
        figure.Glow = view.CloseUp == this ? 1 : view.CloseUp is null && view.Dusk > 0 ? figure.Glow : view.Night / 2;
    }
}
