using System.Numerics;
using Engine;

namespace Game;

/// <summary>The rig of the battle's camera. It slides and zooms, in real time, to keep those who stand in view or to close in on one.</summary>
public sealed class CameraControl : Component
{
    const float Distance = 60, FieldEdge = 8.4f, FarSize = 11, LookHeight = 1.3f, HalfScreen = 960, OutlineShare = 0.0032f;
    /// <summary>Interface units above the middle: where fighters stand, the star of a close-up, and a face in the timing circle.</summary>
    const float FightersAt = -20, StarAt = 120, CircleAt = 340;

    /// <summary>The light around a close-up: deep for the player's own skill, less so for those that come by themselves.</summary>
    static readonly Colour deepDusk = new(0x62, 0x5E, 0x96), lightDusk = new(0x9A, 0x90, 0xC8);

    public float m_DampTime = 0.2f, m_ScreenEdgeBuffer = 0.2f, m_MinSize = 9.5f;

    [Linked] Camera camera = null!, painter = null!;
    Vector2 middle, m_MoveVelocity, nudge;
    float m_ZoomSpeed, sinceNudge;
    bool cuts, isAimed;

    /// <summary>Interface units for one of the world.</summary>
    public float Zoom => HalfScreen / camera.Size;

    /// <summary>Where a point of the world is seen, in interface units.</summary>
    public Vector2 ToScreen(Vector3 point) => (Flat(point) - Flat(camera.Node.LocalPosition)) * Zoom;

    /// <summary>The point of the ground that is seen there.</summary>
    public Vector3 ToGround(Vector2 screen)
    {
        var way = (screen - ToScreen(default)) / Zoom;
        return new(way.X, 0, way.Y / camera.Node.Up.Z);
    }

    /// <summary>A jolt along a blow, by a share of half the picture's height.</summary>
    public void Nudge(int way, float share) => (nudge, sinceNudge) = (new Vector2(way, -0.6f) * share, 0);

    /// <summary>The next picture is there at once.</summary>
    internal void Cut() => cuts = true;

    protected override void OnCreate()
    {
        camera.Painter = painter;
        painter.Node.LocalPosition = new Vector3(0, LookHeight, 0) - painter.Node.Forward * Distance;
    }

    /// <summary>How far the scenery goes to each side.</summary>
    float Reach => painter.Size * painter.Aspect;

    Vector2 Flat(Vector3 point) => new(point.X, Vector3.Dot(point, camera.Node.Up));

    internal void Step(BattleView view, BattleManager battle)
    {
        if (view.CloseUp is not null) isAimed = battle.SkillUse.IsAimed || isAimed && battle.SkillUse.Caster is null;
        var (goal, size) = view.CloseUp is { } star ? CloseOn(star, battle.SkillUse.Circle.IsOpen) : Frame(view, battle);
        if (cuts) (middle, camera.Size, m_MoveVelocity, m_ZoomSpeed, cuts) = (goal, size, default, 0, false);
        // it follows a fight that draws together at leisure, or every step would make it breathe
        float seconds = Clock.RealDelta, zoomLag = size < camera.Size && view.CloseUp is null ? 4 * m_DampTime : m_DampTime;
        middle.X = Smooth.Follow(middle.X, goal.X, ref m_MoveVelocity.X, m_DampTime, seconds);
        middle.Y = Smooth.Follow(middle.Y, goal.Y, ref m_MoveVelocity.Y, m_DampTime, seconds);
        camera.Size = Smooth.Follow(camera.Size, size, ref m_ZoomSpeed, zoomLag, seconds);
        camera.Outline = camera.Size * OutlineShare;
        camera.Light = Colour.Lerp(Colour.Lerp(Colour.White, isAimed ? deepDusk : lightDusk, view.Dusk), deepDusk, view.Night);

        sinceNudge += seconds;
        var at = middle + nudge * (camera.Size * MathF.Exp(-11 * sinceNudge) * MathF.Cos(38 * sinceNudge));
        // never beyond what has been painted
        Vector2 centre = Flat(painter.Node.LocalPosition), room = new Vector2(camera.Aspect, 1) * Math.Max(0, painter.Size - camera.Size);
        at = Vector2.Clamp(at - centre, -room, room);
        camera.Node.LocalPosition = painter.Node.LocalPosition + new Vector3(at.X, 0, 0) + camera.Node.Up * at.Y;
    }

    /// <summary>The player's own skill is seen from close by; those that come by themselves, again and again, from farther off.</summary>
    (Vector2 Middle, float Size) CloseOn(UnitPicture star, bool inCircle)
    {
        float size = Math.Max(star.Height, 2 * star.Radius) * 0.8f + (isAimed ? 2.2f : 5);
        var face = Flat(star.Home + new Vector3(0, star.Height * 0.55f, 0));
        return (face - new Vector2(0, (inCircle ? CircleAt : StarAt) / HalfScreen * size), size);
    }

    (Vector2 Middle, float Size) Frame(BattleView view, BattleManager battle)
    {
        var (left, right) = battle.Framing == eFraming.WholeField ? (-FieldEdge, FieldEdge) : FindExtent(view);
        float least = battle.Framing == eFraming.Fighters ? m_MinSize : FarSize;
        float size = Math.Clamp(((right - left) / 2 + m_ScreenEdgeBuffer) / camera.Aspect, least, painter.Size);
        return (Flat(new((left + right) / 2, LookHeight, 0)) - new Vector2(0, FightersAt / HalfScreen * size), size);
    }

    /// <summary>Between which two x the units are seen. Who is still walking in is not waited for.</summary>
    (float Left, float Right) FindExtent(BattleView view)
    {
        var (left, right) = (float.MaxValue, float.MinValue);
        for (int i = 0; i < view.Pictures.Count; i++)
        {
            if (view.Pictures[i] is not { IsSeen: true } picture) continue;
            float x = picture.Home.X, edge = picture.Unit.IsCompleteTeleport ? Reach : FieldEdge;
            (left, right) = (Math.Min(left, Math.Max(-edge, x - picture.Span)), Math.Max(right, Math.Min(edge, x + picture.Span)));
        }
        return left < right ? (left, right) : (-FieldEdge, FieldEdge);
    }
}
