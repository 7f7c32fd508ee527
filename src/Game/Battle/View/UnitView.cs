using System.Numerics;
using Engine;
using Engine.Models;

namespace Game;

/// <summary>
/// Shows a unit: enlarged, in a lane of its own, turned toward the player, and at times a little behind the battle
/// logic. The other files of this class delay its events, position it and play its clips.
/// </summary>
public sealed partial class UnitView
{
    /// <summary>The scale of models, before their own size counts, and the default scale of effects.</summary>
    public const float DefaultScale = 2.4f;
    const float AverageExtent = 1.5f, SizeCompression = 0.6f, BossScale = 1.7f, FlashTime = 0.02f, GlowTime = 0.2f;

    readonly BattleView view;
    readonly Figure figure;
    readonly Animator animator;
    /// <summary>Size of the model's bounding box, and the position of its right eye, both scaled.</summary>
    readonly Vector3 extent, eye;
    /// <summary>The model's scale, and how far its front and its tail are from its centre, scaled.</summary>
    readonly float modelScale, frontLength, tailLength;
    float sinceHit = float.PositiveInfinity, hitFreeze, hitForce;
    Colour hitColour;

    internal UnitView(BattleView view, Roraz unit)
    {
        this.view = view;
        Unit = unit;
        Health = unit.Hp;
        VisibleOverride = view.IsRoundRunning ? null : false;
        Node = new(unit.Name, view.Node);
        Body = ResourceManager.LoadRoraz(unit.TableInfo._model, Node, shadow: true) ?? new Node("nobody", Node);
        figure = Body.GetOrAdd<Figure>();
        animator = Body.GetOrAdd<Animator>();
        animator.Enabled = false;
        Node.SetActive(false);

        // sizes are evened out: small units stay visible, and large ones do not hide the others
        var bounds = figure.Model?.Bounds ?? new(default, new(AverageExtent));
        float own = Math.Max(unit.TableInfo._scale, 50) / 100f * (unit.IsBoss ? BossScale : 1);
        float largest = Math.Max(bounds.High.Y, bounds.Size.X);
        modelScale = DefaultScale * own * MathF.Pow(AverageExtent / largest, SizeCompression);
        extent = bounds.Size with { Y = bounds.High.Y } * modelScale;
        frontLength = bounds.High.Z * modelScale;
        // its width counts too, as it stands turned halfway toward the player
        tailLength = 0.55f * (bounds.High.X - bounds.Low.Z) * modelScale;
        eye = figure.Model?.IndexOf("eye_r") is int part and >= 0
            ? figure.Model.PartTransforms()[part].Translation * modelScale
            : extent * Vector3.UnitY / 2;
        figure.ShadowCaster = Body.FindBelow("body");
    }

    public Roraz Unit { get; }
    /// <summary>A node at its feet, neither rotated nor scaled, active while it is visible.</summary>
    public Node Node { get; }
    /// <summary>The model, with its parts and anchors below.</summary>
    public Node Body { get; }
    /// <summary>1 for the player's units, which face right; -1 for the opponents.</summary>
    public int Facing => Unit.IsMyTeam ? 1 : -1;

    public Element Element => Element.Of(Unit.Attribute);

    // These follow its position and size, but neither its pose nor a squash.
    public float Height => extent.Y * scale;
    public float Radius => (extent.X + extent.Z) / 4 * scale;
    /// <summary>How far it extends to each side on the screen, in world units.</summary>
    public float HalfWidth => Math.Max(Radius, tailLength * scale);
    public Vector3 Feet => Node.LocalPosition;
    public Vector3 Chest => Feet + new Vector3(0, Height * 0.45f, 0);
    public Vector3 Head => Feet + new Vector3(0, Height, 0);
    /// <summary>The offset from its feet to its face, which is turned halfway toward the player.</summary>
    public Vector3 ToFace => new Vector3(Facing * eye.Z / 2, eye.Y, -eye.Z / 2) * scale;
    /// <summary>The points where effects circle its head, where its shots start, and where shots hit it.</summary>
    public Vector3 Crown => Feet + new Vector3(0, Height * 0.93f, 0);
    public Vector3 Hand => Chest + new Vector3(Facing * Radius * 0.8f, Height * 0.1f, 0);
    public Vector3 Front => Chest + new Vector3(Facing * Radius * 0.5f, 0, 0);
    /// <summary>The scale at which an effect made for an average creature fits this one.</summary>
    public float EffectScale => (Height + 3 * Radius) / 4;
    /// <summary>Positions on the screen, in interface units from its centre.</summary>
    public Vector2 FeetOnScreen => view.Camera.ToScreen(Feet);
    public Vector2 HeadOnScreen => view.Camera.ToScreen(Head);

    // ---- set by gestures and signs, which must also reset them

    /// <summary>Added to its position without smoothing, for example in a leap.</summary>
    public Vector3 Offset;
    /// <summary>Rotation around its centre, in degrees: x rolls it forward, y spins it.</summary>
    public Vector3 Spin;
    /// <summary>Multiplies its size. Changes are smoothed.</summary>
    public float Scale = 1;
    /// <summary>Blended over the model by its alpha.</summary>
    public Colour Tint = Colour.Clear;
    /// <summary>Speed of its looping clips, such as idling and walking.</summary>
    public float LoopSpeed = 1;
    /// <summary>
    /// Replaces its position in the battle logic; when set to null, it moves back smoothly. A helper is only visible
    /// while this is set.
    /// </summary>
    public Vector3? PositionOverride;
    /// <summary>Replaces its visibility in the battle logic, which takes teams off the field between rounds.</summary>
    public bool? VisibleOverride;

    /// <summary>Resets its offset, spin, overrides and own clip, so that it follows the battle logic again.</summary>
    public void Release()
    {
        Land();
        Spin = default;
        PositionOverride = null;
        VisibleOverride = null;
        StopOwnClip();
    }

    /// <summary>Freezes it, white and squashed; then it springs back and glows.</summary>
    /// <param name="force">1 for a normal hit.</param>
    public void PlayHit(Colour glow, float freeze, float force = 1)
    {
        sinceHit = 0;
        hitFreeze = freeze;
        hitForce = force;
        hitColour = Colour.Lerp(glow, Colour.White, 0.3f);
        Freeze(freeze);
    }

    /// <summary>Squashes it as it lands, and lets it spring back.</summary>
    public void Squash(float force)
    {
        sinceHit = 0;
        hitFreeze = 0;
        hitForce = force;
        hitColour = Colour.Clear;
    }

    internal void Step(float seconds)
    {
        UpdateVisibility(seconds);
        if (Node == null) return;
        UpdateClip(seconds);
        UpdatePosition(seconds);
        UpdateTransform();
        UpdateColours();
        sinceHit += seconds;
        freezeTimeLeft -= seconds;
    }

    void UpdateTransform()
    {
        float springTime = Math.Clamp(sinceHit - hitFreeze, 0, 1);
        float squash = hitForce * MathF.Exp(-9 * springTime) * MathF.Cos(26 * springTime);
        // while it appears or disappears it is thin and tall, like a beam of light
        float appeared = Ease.OutBack.At(visibility);
        float width = (1 + 0.14f * squash) * appeared;
        float height = (1 - 0.2f * squash) * (1.5f - 0.5f * appeared);
        var middle = new Vector3(0, Height * 0.45f, 0);
        var rotation = Rotations.FromEuler(new(Spin.X, Facing * yaw + Spin.Y + logicYaw, Spin.Z));
        // opponents are mirrored, otherwise the tail or wing on a model's right would point at the enemy
        Body.LocalScale = new Vector3(Facing * width, height, width) * (modelScale * scale);
        Body.LocalRotation = rotation;
        Body.LocalPosition = middle - Vector3.Transform(middle, rotation);
        figure.Shadow = 0.9f / (1 + 0.35f * Math.Max(0, Feet.Y));
    }

    void UpdateColours()
    {
        float glowProgress = (sinceHit - hitFreeze - FlashTime) / GlowTime;
        var light = visibility < 1 ? Colour.White.MultiplyAlpha(1 - visibility * visibility)
            : hitColour.A == 0 ? Colour.Clear
            : glowProgress < 0 ? Colour.White.MultiplyAlpha(0.55f * hitForce)
            : glowProgress < 1 ? hitColour.MultiplyAlpha(0.45f * (1 - glowProgress)) : Colour.Clear;
        figure.SetFlash(light.Over(Tint));
        // after a close-up, its unit stays bright until the others are no longer dimmed
        figure.Glow = view.CloseUp == this ? 1
            : view.CloseUp is null && view.CloseUpDim > 0 ? figure.Glow
            : view.SkillDim / 2;
    }
}
