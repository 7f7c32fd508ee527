using System.Numerics;
using Engine;

namespace Game;

/// <summary>What the battle's camera shows: the fight, or a scene between two fights.</summary>
public enum Framing { Fight, Field, Walk, Meeting, Taunt, Victory }

/// <summary>Moves and zooms the battle's camera, in real time, to keep the units in view or show a close-up.</summary>
public sealed class CameraControl : Component
{
    const float Distance = 60;
    const float FieldEdge = 8.4f;
    const float LookHeight = 1.3f;
    const float HalfScreen = Camera.ScreenHeight / 2;
    const float OutlineFraction = 0.0032f;
    /// <summary>
    /// Heights above the screen's centre, in interface units: of the fighters, of the unit in a close-up, and of its
    /// face in the timing circle.
    /// </summary>
    const float FighterHeight = -20, CloseUpHeight = 120, CircleHeight = 340;
    /// <summary>Bottom and top of the area that the HUD leaves free, in interface units.</summary>
    const float FreeBottom = -450, FreeTop = 485;
    /// <summary>Margin between a text and the units, as health bars and paws extend beyond a unit's box.</summary>
    const float TextMargin = 40;
    /// <summary>How high a unit's head rises in the clip of a skill, relative to its height.</summary>
    const float SkillLeap = 1.2f;
    /// <summary>Seconds after a close-up in which its skill still has something to show.</summary>
    const float Aftermath = 1.1f;

    /// <summary>How much ground is visible ahead of a team that walks to the next round.</summary>
    const float GroundAhead = 3.6f;
    /// <summary>How much wider the view is while two teams meet than while they fight.</summary>
    const float MeetingWidth = 1.2f;
    /// <summary>Maximum width of a fight, in heights of the view. Keeps it clear of the HUD at the sides.</summary>
    const float MaxFightWidth = 0.8f;
    /// <summary>Minimum of half the view's height for the winners, and the top of the area below a banner.</summary>
    const float VictorySize = 7.4f, BannerBottom = 330;

    /// <summary>Light outside a close-up: dark for a skill that the player times, brighter for others.</summary>
    static readonly Colour strongDim = new(0x62, 0x5E, 0x96);
    static readonly Colour weakDim = new(0x9A, 0x90, 0xC8);

    public float m_DampTime = 0.2f, m_ScreenEdgeBuffer = 0.2f, m_MinSize = 9;

    [Linked] Camera camera = null!, backdropCamera = null!;
    Vector2 middle, m_MoveVelocity, nudge;
    float m_ZoomSpeed, sinceNudge, sinceCloseUp = Aftermath;
    bool isCutting, isAimed;
    ulong defaultMask;
    UnitView? closeUpUnit;
    /// <summary>Bottom and top of the free area in this frame.</summary>
    float freeBottom = FreeBottom, freeTop = FreeTop;

    public Framing Framing { get; set; }

    /// <summary>True to show the whole ground without any units.</summary>
    public bool ShowsGroundOnly { get; set; }

    /// <summary>The x of the view's right and left edges. Units that enter start beyond them.</summary>
    public float Edge => camera.Node.LocalPosition.X + camera.Size * camera.Aspect;
    public float LeftEdge => camera.Node.LocalPosition.X - camera.Size * camera.Aspect;

    /// <summary>How far the ground has scrolled to the left. Beyond its edge it is mirrored or tiled.</summary>
    internal float BackdropScroll
    {
        get => backdropCamera.BackdropScroll;
        set => backdropCamera.BackdropScroll = value;
    }

    /// <summary>The distance from one clearing to the next.</summary>
    internal float GroundWidth => 2 * backdropCamera.Size * backdropCamera.Aspect;

    /// <summary>
    /// Fits the ground to the window's aspect ratio. A wide window also shows the land on both sides of a clearing,
    /// which moves the next clearing farther away.
    /// </summary>
    /// <param name="ahead">How far the ground still has to scroll until a clearing is in the middle.</param>
    internal void FitGround(float ahead)
    {
        float aspect = Camera.ColumnAspect * (Camera.IsWide ? 2 : 1);
        // an upright window can keep the wide ground until the team has arrived
        if (aspect == backdropCamera.OwnAspect || !Camera.IsWide && ahead > 0) return;
        BackdropScroll = (BackdropScroll + ahead) * aspect / backdropCamera.OwnAspect - ahead;
        backdropCamera.OwnAspect = aspect;
    }

    /// <summary>How close this close-up is, from 0 (no closer than usual) to 1.</summary>
    public float Closeness { get; private set; }

    /// <summary>Interface units per world unit.</summary>
    public float Zoom => HalfScreen / camera.Size;

    /// <summary>Converts a point in the world to interface units from the centre of the screen.</summary>
    public Vector2 ToScreen(Vector3 point) => (Project(point) - Project(camera.Node.LocalPosition)) * Zoom;

    /// <summary>Returns the point on the ground at a position on the screen, in interface units.</summary>
    public Vector3 ToGround(Vector2 screen)
    {
        var offset = (screen - ToScreen(default)) / Zoom;
        return new(offset.X, 0, offset.Y / camera.Node.Up.Z);
    }

    /// <summary>Keeps units from standing behind a text. Call it in every frame in which the text is there.</summary>
    public void KeepClearOf(Widget text)
    {
        float middle = text.Node.Position.Y;
        float half = text.Height / 2 + TextMargin;
        if (middle > 0) freeTop = Math.Min(freeTop, middle - half);
        else freeBottom = Math.Max(freeBottom, middle + half);
    }

    /// <summary>Jolts the camera down and to one side (-1, 0 or 1), by a fraction of half the view's height.</summary>
    public void Nudge(int direction, float strength)
    {
        nudge = new Vector2(direction, -0.6f) * strength;
        sinceNudge = 0;
    }

    /// <summary>
    /// Makes the camera jump to its target instead of gliding there. The size is limited immediately, as the view's
    /// edges are read before the jump.
    /// </summary>
    internal void Cut()
    {
        isCutting = true;
        camera.Size = Math.Min(camera.Size, backdropCamera.Size);
    }

    protected override void OnCreate()
    {
        camera.BackdropCamera = backdropCamera;
        defaultMask = camera.Mask;
        backdropCamera.Node.LocalPosition = new Vector3(0, LookHeight, 0) - backdropCamera.Node.Forward * Distance;
    }

    /// <summary>Half the width of a clearing, including its rim.</summary>
    float HalfClearingWidth => backdropCamera.Size * Camera.ColumnAspect;

    Vector2 Project(Vector3 point) => new(point.X, Vector3.Dot(point, camera.Node.Up));

    internal void Step(BattleView view, BattleManager battle)
    {
        UpdateCloseness(view.CloseUp, battle.SkillUse, view.Delta);
        var target = FrameUnits(view, battle);
        freeBottom = FreeBottom;
        freeTop = FreeTop;
        if (closeUpUnit is not null)
            target = Vector3.Lerp(target, FrameCloseUp(closeUpUnit, battle.SkillUse.Circle.IsOpen), Closeness);
        var targetCentre = target.AsVector2();
        var size = target.Z;
        if (isCutting)
        {
            middle = targetCentre;
            camera.Size = size;
            m_MoveVelocity = default;
            m_ZoomSpeed = 0;
            isCutting = false;
        }
        // zoom in slowly, otherwise the view would pulse with every step; the same once a round is decided
        float seconds = Clock.RealDelta;
        bool isOver = IsDecided(battle) && !view.IsDelayingEvents;
        float zoomLag = closeUpUnit is null && (size < camera.Size || isOver) ? 4 * m_DampTime : m_DampTime;
        middle.X = DampedSpring.Follow(middle.X, targetCentre.X, ref m_MoveVelocity.X, m_DampTime, seconds);
        middle.Y = DampedSpring.Follow(middle.Y, targetCentre.Y, ref m_MoveVelocity.Y, m_DampTime, seconds);
        float zoomed = DampedSpring.Follow(camera.Size, size, ref m_ZoomSpeed, zoomLag, seconds);
        camera.Size = Math.Min(backdropCamera.Size, zoomed);
        camera.Outline = camera.Size * OutlineFraction;
        camera.Mask = ShowsGroundOnly ? Layers.Mask("Sky") : defaultMask;
        var closeUpLight = Colour.Lerp(Colour.White, isAimed ? strongDim : weakDim, view.CloseUpDim);
        camera.Light = Colour.Lerp(closeUpLight, strongDim, view.SkillDim);

        // the jolt swings back and forth and dies down
        sinceNudge += seconds;
        var position = middle + nudge * (camera.Size * MathF.Exp(-11 * sinceNudge) * MathF.Cos(38 * sinceNudge));
        // stay within the painted backdrop
        Vector2 centre = Project(backdropCamera.Node.LocalPosition);
        Vector2 range = new Vector2(backdropCamera.Aspect, 1) * Math.Max(0, backdropCamera.Size - camera.Size);
        position = Vector2.Clamp(position - centre, -range, range);
        camera.Node.LocalPosition = backdropCamera.Node.LocalPosition + new Vector3(position.X, 0, 0)
            + camera.Node.Up * position.Y;
    }

    /// <summary>
    /// Sets how close a close-up is: closest for a skill that the player times, wider for an automatic one. An
    /// automatic one right after another close-up gets only the light, as the first skill's effects must stay visible.
    /// </summary>
    void UpdateCloseness(UnitView? next, SkillUse use, float seconds)
    {
        if (next is not null && next != closeUpUnit)
        {
            isAimed = use.IsAimed;
            Closeness = use.IsAimed ? 1 : sinceCloseUp < Aftermath ? 0 : 0.65f;
        }
        closeUpUnit = next;
        sinceCloseUp = next is null ? sinceCloseUp + seconds : 0;
    }

    /// <returns>The centre of the view (x and y) and half its height (z).</returns>
    Vector3 FrameCloseUp(UnitView unit, bool inCircle)
    {
        float size = Math.Max(unit.Height, 2 * unit.Radius) * 0.8f + 2.2f;
        var face = Project(unit.Home + (inCircle ? unit.ToFace : new(0, unit.Height * 0.55f, 0)));
        float y = face.Y - (inCircle ? CircleHeight : CloseUpHeight) / HalfScreen * size;
        // an opponent must stay below the text of its skill, even while it leaps
        float top = Project(unit.Home + new Vector3(0, SkillLeap * unit.Height, 0)).Y;
        if (unit.Facing < 0) y = Math.Max(y, top - FreeTop / HalfScreen * size);
        return new(face.X, y, size);
    }

    /// <returns>The centre of the view (x and y) and half its height (z).</returns>
    Vector3 FrameUnits(BattleView view, BattleManager battle)
    {
        var (low, high) = FindExtent(view);
        if (ShowsGroundOnly || Framing == Framing.Field || Framing == Framing.Fight && battle.ShowsWholeField
            || low.X > high.X) // no unit is framed
        {
            low = Project(new(-FieldEdge, 0, 0));
            high = Project(new(FieldEdge, 0, 0));
        }
        if (Framing == Framing.Walk) high.X += GroundAhead;
        if (Framing is Framing.Walk or Framing.Victory) freeTop = Math.Min(freeTop, BannerBottom);
        float sizeForWidth = ((high.X - low.X) / 2 + m_ScreenEdgeBuffer) / Math.Min(camera.Aspect, MaxFightWidth);
        float sizeForHeight = (high.Y - low.Y) * HalfScreen / (freeTop - freeBottom);
        if (Framing == Framing.Meeting) sizeForWidth *= MeetingWidth;
        float minSize = Framing == Framing.Victory ? VictorySize : m_MinSize;
        float size = Math.Clamp(Math.Max(sizeForWidth, sizeForHeight), minSize, backdropCamera.Size);
        float interfaceUnit = size / HalfScreen;
        // the horizon keeps its height, unless a unit would be behind the HUD
        float horizon = Project(new(0, LookHeight, 0)).Y - FighterHeight * interfaceUnit;
        float y = Math.Max(horizon, high.Y - freeTop * interfaceUnit);
        return new((low.X + high.X) / 2, Math.Min(y, low.Y - freeBottom * interfaceUnit), size);
    }

    bool IsFramed(UnitView unitView) => Framing switch
    {
        Framing.Walk => unitView is { VisibleOverride: true, Unit.IsMyTeam: true },
        Framing.Meeting or Framing.Taunt => unitView.Unit is { IsFriend: false, Hp: > 0 },
        _ => unitView.IsVisible,
    };

    static bool IsDecided(BattleManager battle) => battle.battleRoundEndChecker.battle_winType != eWinType.none;

    /// <summary>
    /// Returns the corners of a box around all units. A unit that is still walking in counts only up to the field's
    /// edge.
    /// </summary>
    (Vector2 Low, Vector2 High) FindExtent(BattleView view)
    {
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (int i = 0; i < view.UnitViews.Count; i++)
        {
            var unitView = view.UnitViews[i];
            if (!IsFramed(unitView)) continue;
            bool isBetweenFights = Framing is Framing.Walk or Framing.Meeting or Framing.Taunt;
            var feet = Project((isBetweenFights ? unitView.NextPosition : unitView.Home) with { Y = 0 });
            var edge = isBetweenFights || unitView.Unit.IsCompleteTeleport ? HalfClearingWidth : FieldEdge;
            low = Vector2.Min(low, new(Math.Max(-edge, feet.X - unitView.HalfWidth), feet.Y));
            float top = feet.Y + unitView.Height * camera.Node.Up.Y;
            high = Vector2.Max(high, new(Math.Min(edge, feet.X + unitView.HalfWidth), top));
        }
        return (low, high);
    }
}
