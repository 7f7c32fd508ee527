using System.Numerics;
using Engine;

namespace Game;

/// <summary>What the battle's camera frames: those who fight, or a moment between their fights.</summary>
public enum Framing { Fight, Field, Way, Meeting, Dare, Victory }

/// <summary>
/// The rig of the battle's camera. It slides and zooms, in real time, to keep those who stand in view or to close in on
/// one.
/// </summary>
public sealed class CameraControl : Component
{
    const float Distance = 60;
    const float FieldEdge = 8.4f;
    const float LookHeight = 1.3f;
    const float HalfScreen = Camera.ScreenHeight / 2;
    const float OutlineShare = 0.0032f;
    /// <summary>Interface units above the middle: where fighters stand, the star of a close-up, and a face in the timing circle.</summary>
    const float FightersAt = -20, StarAt = 120, CircleAt = 340;
    /// <summary>The lower and upper end of what the overlay leaves free, in interface units.</summary>
    const float FreeBottom = -450, FreeTop = 485;
    /// <summary>Between words and fighters: a bar floats above a head, and paws reach in front of a place.</summary>
    const float Apart = 40;
    /// <summary>How high a head comes in the clip of a skill, in heights of its creature.</summary>
    const float Leaping = 1.2f;
    /// <summary>Seconds after a close-up in which its skill is still at work.</summary>
    const float Aftermath = 1.1f;

    /// <summary>The ground that is seen ahead of a team on its way to the next round.</summary>
    const float WayAhead = 3.6f;
    /// <summary>How much wider the picture is while two teams meet than while they fight.</summary>
    const float MeetingWidth = 1.2f;
    /// <summary>How far the fighters may spread, in heights of the picture, clear of what lies at the sides.</summary>
    const float WidestFight = 0.8f;
    /// <summary>Half the picture's height for the winners, and what a banner above them leaves free.</summary>
    const float VictorySize = 7.4f, UnderBanner = 330;

    /// <summary>The light around a close-up: deep for the player's own skill, less so for those that come by themselves.</summary>
    static readonly Colour deepDusk = new(0x62, 0x5E, 0x96);
    static readonly Colour lightDusk = new(0x9A, 0x90, 0xC8);

    public float m_DampTime = 0.2f, m_ScreenEdgeBuffer = 0.2f, m_MinSize = 9;

    [Linked] Camera camera = null!, painter = null!;
    Vector2 middle, m_MoveVelocity, nudge;
    float m_ZoomSpeed, sinceNudge, sinceCloseUp = Aftermath;
    bool cuts, isAimed;
    ulong everybody;
    UnitPicture? star;
    /// <summary>What is free in this frame.</summary>
    float freeBottom = FreeBottom, freeTop = FreeTop;

    public Framing Framing { get; set; }

    /// <summary>Shows the whole ground and nobody on it.</summary>
    public bool ShowsGroundOnly { get; set; }

    /// <summary>The x of the right and the left edge of the picture: whoever enters starts beyond them.</summary>
    public float Edge => camera.Node.LocalPosition.X + camera.Size * camera.Aspect;
    public float LeftEdge => camera.Node.LocalPosition.X - camera.Size * camera.Aspect;

    /// <summary>
    /// How far the ground has moved to the left. In an upright window it goes on as its own mirror image.
    /// </summary>
    internal float Passed { get => painter.Passed; set => painter.Passed = value; }
    /// <summary>The distance from one clearing to the next.</summary>
    internal float GroundWidth => 2 * painter.Size * painter.Aspect;

    /// <summary>
    /// Fits the ground to the shape of the window: a wide one also shows the land on both sides of the clearing, which
    /// moves the next clearing farther away.
    /// </summary>
    /// <param name="ahead">How much of the ground has yet to pass until a clearing lies in the middle.</param>
    internal void FitGround(float ahead)
    {
        float aspect = Camera.ColumnAspect * (Camera.IsWide ? 2 : 1);
        // an upright window can do with the wide ground until the team is there
        if (aspect == painter.OwnAspect || !Camera.IsWide && ahead > 0) return;
        Passed = (Passed + ahead) * aspect / painter.OwnAspect - ahead;
        painter.OwnAspect = aspect;
    }

    /// <summary>How much of the way it goes toward the star of this close-up.</summary>
    public float Closeness { get; private set; }

    /// <summary>How many interface units a unit of the world is long.</summary>
    public float Zoom => HalfScreen / camera.Size;

    /// <summary>Where a point of the world is seen, in interface units.</summary>
    public Vector2 ToScreen(Vector3 point) => (Flat(point) - Flat(camera.Node.LocalPosition)) * Zoom;

    /// <summary>The point of the ground that is seen there.</summary>
    public Vector3 ToGround(Vector2 screen)
    {
        var way = (screen - ToScreen(default)) / Zoom;
        return new(way.X, 0, way.Y / camera.Node.Up.Z);
    }

    /// <summary>Nobody stands behind these words in the next picture. Call it for as long as they are there.</summary>
    public void KeepClearOf(Widget words)
    {
        float middle = words.Node.Position.Y;
        float half = words.Height / 2 + Apart;
        if (middle > 0) freeTop = Math.Min(freeTop, middle - half);
        else freeBottom = Math.Max(freeBottom, middle + half);
    }

    /// <summary>A jolt along a blow, by a share of half the picture's height.</summary>
    public void Nudge(int way, float share)
    {
        nudge = new Vector2(way, -0.6f) * share;
        sinceNudge = 0;
    }

    /// <summary>The camera jumps to its goal instead of gliding there. Its edges are asked for before it does.</summary>
    internal void Cut()
    {
        cuts = true;
        camera.Size = Math.Min(camera.Size, painter.Size);
    }

    protected override void OnCreate()
    {
        camera.Painter = painter;
        everybody = camera.Mask;
        painter.Node.LocalPosition = new Vector3(0, LookHeight, 0) - painter.Node.Forward * Distance;
    }

    /// <summary>How far the clearing and its rim go to each side.</summary>
    float Reach => painter.Size * Camera.ColumnAspect;

    Vector2 Flat(Vector3 point) => new(point.X, Vector3.Dot(point, camera.Node.Up));

    internal void Step(BattleView view, BattleManager battle)
    {
        Follow(view.CloseUp, battle.SkillUse, view.Delta);
        var wanted = Frame(view, battle);
        freeBottom = FreeBottom;
        freeTop = FreeTop;
        if (star is not null) wanted = Vector3.Lerp(wanted, CloseOn(star, battle.SkillUse.Circle.IsOpen), Closeness);
        var goal = wanted.AsVector2();
        var size = wanted.Z;
        if (cuts)
        {
            middle = goal;
            camera.Size = size;
            m_MoveVelocity = default;
            m_ZoomSpeed = 0;
            cuts = false;
        }
        // it closes in slowly, or the picture would swell and shrink with every step; and once all is decided and seen
        float seconds = Clock.RealDelta;
        bool isOver = IsDecided(battle) && !view.IsBehind;
        float zoomLag = star is null && (size < camera.Size || isOver) ? 4 * m_DampTime : m_DampTime;
        middle.X = Smooth.Follow(middle.X, goal.X, ref m_MoveVelocity.X, m_DampTime, seconds);
        middle.Y = Smooth.Follow(middle.Y, goal.Y, ref m_MoveVelocity.Y, m_DampTime, seconds);
        camera.Size = Math.Min(painter.Size, Smooth.Follow(camera.Size, size, ref m_ZoomSpeed, zoomLag, seconds));
        camera.Outline = camera.Size * OutlineShare;
        camera.Mask = ShowsGroundOnly ? Layers.Mask("Sky") : everybody;
        camera.Light = Colour.Lerp(Colour.Lerp(Colour.White, isAimed ? deepDusk : lightDusk, view.Dusk), deepDusk, view.Night);

        sinceNudge += seconds;
        var at = middle + nudge * (camera.Size * MathF.Exp(-11 * sinceNudge) * MathF.Cos(38 * sinceNudge));
        // never beyond what has been painted
        Vector2 centre = Flat(painter.Node.LocalPosition);
        Vector2 room = new Vector2(painter.Aspect, 1) * Math.Max(0, painter.Size - camera.Size);
        at = Vector2.Clamp(at - centre, -room, room);
        camera.Node.LocalPosition = painter.Node.LocalPosition + new Vector3(at.X, 0, 0) + camera.Node.Up * at.Y;
    }

    /// <summary>
    /// The player's own skill is seen from close by, those that come by themselves from farther off. One that follows on the heels of
    /// another gets only the light: what the first has done is still to be seen.
    /// </summary>
    void Follow(UnitPicture? next, SkillUse use, float seconds)
    {
        if (next is not null && next != star)
        {
            isAimed = use.IsAimed;
            Closeness = use.IsAimed ? 1 : sinceCloseUp < Aftermath ? 0 : 0.65f;
        }
        star = next;
        sinceCloseUp = next is null ? sinceCloseUp + seconds : 0;
    }

    /// <returns>The middle of the picture, and half its height.</returns>
    Vector3 CloseOn(UnitPicture unit, bool inCircle)
    {
        float size = Math.Max(unit.Height, 2 * unit.Radius) * 0.8f + 2.2f;
        var face = Flat(unit.Home + (inCircle ? unit.ToFace : new(0, unit.Height * 0.55f, 0)));
        float y = face.Y - (inCircle ? CircleAt : StarAt) / HalfScreen * size;
        // the words of an opponent's skill are above it, also while it leaps
        float top = Flat(unit.Home + new Vector3(0, Leaping * unit.Height, 0)).Y;
        if (unit.Facing < 0) y = Math.Max(y, top - FreeTop / HalfScreen * size);
        return new(face.X, y, size);
    }

    Vector3 Frame(BattleView view, BattleManager battle)
    {
        var (low, high) = FindExtent(view);
        if (ShowsGroundOnly || Framing == Framing.Field || Framing == Framing.Fight && battle.ShowsWholeField || low.X > high.X)
        {
            low = Flat(new(-FieldEdge, 0, 0));
            high = Flat(new(FieldEdge, 0, 0));
        }
        if (Framing == Framing.Way) high.X += WayAhead;
        if (Framing is Framing.Way or Framing.Victory) freeTop = Math.Min(freeTop, UnderBanner);
        float wide = ((high.X - low.X) / 2 + m_ScreenEdgeBuffer) / Math.Min(camera.Aspect, WidestFight);
        float tall = (high.Y - low.Y) * HalfScreen / (freeTop - freeBottom);
        if (Framing == Framing.Meeting) wide *= MeetingWidth;
        float size = Math.Clamp(Math.Max(wide, tall), Framing == Framing.Victory ? VictorySize : m_MinSize, painter.Size);
        float unit = size / HalfScreen;
        // the horizon stays where it is, unless somebody would stand behind the overlay
        float y = Math.Max(Flat(new(0, LookHeight, 0)).Y - FightersAt * unit, high.Y - freeTop * unit);
        return new((low.X + high.X) / 2, Math.Min(y, low.Y - freeBottom * unit), size);
    }

    bool IsFramed(UnitPicture picture) => Framing switch
    {
        Framing.Way => picture is { Seen: true, Unit.IsMyTeam: true },
        Framing.Meeting or Framing.Dare => picture.Unit is { IsFriend: false, Hp: > 0 },
        _ => picture.IsSeen,
    };

    static bool IsDecided(BattleManager battle) => battle.battleRoundEndChecker.battle_winType != eWinType.none;

    /// <summary>The corners between which the units are seen. Who is still walking in is not waited for.</summary>
    (Vector2 Low, Vector2 High) FindExtent(BattleView view)
    {
        var low = new Vector2(float.MaxValue);
        var high = new Vector2(float.MinValue);
        for (int i = 0; i < view.Pictures.Count; i++)
        {
            var picture = view.Pictures[i];
            if (!IsFramed(picture)) continue;
            bool isLed = Framing is Framing.Way or Framing.Meeting or Framing.Dare;
            var feet = Flat((isLed ? picture.NextPlace : picture.Home) with { Y = 0 });
            var edge = isLed || picture.Unit.IsCompleteTeleport ? Reach : FieldEdge;
            low = Vector2.Min(low, new(Math.Max(-edge, feet.X - picture.Span), feet.Y));
            high = Vector2.Max(high, new(Math.Min(edge, feet.X + picture.Span), feet.Y + picture.Height * camera.Node.Up.Y));
        }
        return (low, high);
    }
}
