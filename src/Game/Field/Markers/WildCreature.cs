using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using QZO.TBL;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>
/// How a creature lives around its marker: it potters about, looks up when the player comes near, greets them once they are
/// in reach, and gets out from under their feet.
/// </summary>
public sealed class WildCreature : Component
{
    /// <summary>In metres, and metres a second.</summary>
    const float Yard = 2, NoticeRange = 48, Shyness = 4, Stroll = 2.2f, Dash = 16;
    /// <summary>So many seconds ahead it sees where somebody is running.</summary>
    const float Foresight = 0.4f;
    const float VICTORY_PLAY_TIME = 10;

    RorazAnimator animator = null!;
    Clearing clearing = null!;
    string voice = "";
    bool hasGreeted, isFleeing;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static FieldAvatar? Walker => Field.transformAvatar != null ? Field.transformAvatar.Get<FieldAvatar>() : null;
    static Vector3 Player => Field.transformAvatar != null ? Field.transformAvatar.Position : default;

    Vector3 Home => Node.Parent!.Position;
    bool IsAway => Vector3.Distance(Node.Position, Home) > 1.5f * Yard;
    bool InReach => Vector3.Distance(Player, Home) <= Field.TOUCH_IN_METER;
    bool HasNoticed => Vector3.Distance(Player, Home) <= NoticeRange;

    public static WildCreature Of(table_roraz.Data.Values row, Node home)
    {
        var model = ResourceManager.LoadRoraz(row._key, home, shadow: true)!;
        model.Get<Figure>()!.FitInto(1.9f, 1.7f, onTheRight: false);
        var creature = new WildCreature
        {
            animator = model.Add<RorazAnimator>(),
            clearing = (Clearing)model.Add(new Clearing { Radius = 1, Enabled = false }),
            voice = row._gps_sound,
        };
        if (home.Get<SphereShape>() is { } touched)
        {
            // taps find it wherever it goes
            float scale = model.LocalScale.Y;
            model.Add(new SphereShape { Centre = touched.Centre / scale, Radius = touched.Radius / scale });
            touched.Destroy();
        }
        return (WildCreature)model.Add(creature);
    }

    protected override void OnEnabled()
    {
        if (!isFleeing) StartRoutine(Live());
    }

    /// <summary>At home it has room. Where it steps aside to, stalls and hedges duck for it.</summary>
    protected override void OnUpdate() => clearing.Enabled = IsAway;

    IEnumerator<Wait> Live()
    {
        for (double bored = Clock.Time + Dice.Roll(1, VICTORY_PLAY_TIME); ;)
        {
            animator.KeepPlaying(idle);
            yield return Wait.Frame;
            hasGreeted &= InReach;
            if (HasNoticed) Node.TurnTowards(Player - Node.Position);
            if (IsInTheWay()) yield return StartRoutine(StepAside());
            else if (InReach && !hasGreeted) yield return StartRoutine(FindCharacter());
            else if (IsAway && !Meets(Home - Node.Position, Shyness + 1)) yield return StartRoutine(Go(Home, Stroll));
            else if (Clock.Time > bored)
            {
                var spot = Home + new Vector3(Dice.Roll(-Yard, Yard), 0, Dice.Roll(-Yard, Yard));
                yield return StartRoutine(HasNoticed || Dice.Roll(0, 3) == 0 ? Play(win) : Go(spot, Stroll));
                bored = Clock.Time + (HasNoticed ? VICTORY_PLAY_TIME : Dice.Roll(2f, 5));
            }
        }
    }

    /// <summary>Summoner or companion are here, or will be in a moment: as if they stood and it ran towards them.</summary>
    bool IsInTheWay(float room = Shyness) => Walker is { } walker && Meets(walker.Speed * -Foresight, room);

    /// <summary>Whether this way leads it so near to one of the two.</summary>
    bool Meets(Vector3 way, float room)
    {
        var (from, until) = (Node.Position.Down(), (Node.Position + way).Down());
        return Walker is { } walker && (IsNear(walker.Body) || IsNear(walker.LeadBody));

        bool IsNear(Node who) => who.ActiveInTree && who.Position.Down() is var at
            && Vector2.Distance(at, Flat.Nearest(at, from, until)) < room;
    }

    /// <summary>It leaves the path of those who run, and goes away from those who stand.</summary>
    IEnumerator<Wait> StepAside()
    {
        animator.PlayAnimation(move, 1.6f);
        while (IsInTheWay(Shyness + 0.5f) && Walker is { } walker && Camera.Main is { } eye)
        {
            // rather to the left or before the two than to the right, where the screen ends, or behind them
            var way = Node.Position - walker.LeadBody.Position - Vector3.Cross(eye.Node.Right, Vector3.UnitY);
            if (walker.Speed != default)
            {
                // rather homeward, or whoever runs after it would drive it out of reach
                way += 0.5f * (Home - Node.Position);
                var side = Vector3.Cross(walker.Speed, Vector3.UnitY);
                way = Vector3.Dot(way, side) < 0 ? -side : side;
                // whoever crosses before the companion also runs ahead, or the two would run through each other
                if (Vector3.Dot(way, Node.Position - walker.LeadBody.Position) < 0) way += 1.5f * walker.Speed;
            }
            Node.TurnTowards(way);
            Node.Position += Vector3.Normalize(way) * Dash * Clock.Delta;
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> FindCharacter()
    {
        hasGreeted = true;
        GameSoundManager.Instance.PlaySFX(voice, isAlone: true);
        var mark = ResourceManager.LoadAttackOfBrakkaResources("pr_exmark", Node)!;
        mark.LocalPosition = new(0, Get<Figure>()!.Model?.Bounds.Size.Y + 0.15f ?? 1, 0);
        Tween.Scale(mark, new(0.7f), 0.3f).From(new(0.01f)).With(Ease.OutBack);
        mark.DestroyAfter(1.2f);
        return Play(win);
    }

    IEnumerator<Wait> Play(RorazAnimationType clip)
    {
        animator.PlayAnimation(clip);
        for (double end = Clock.Time + animator.GetAnimLength(clip) - 0.1f; Clock.Time < end && !IsInTheWay();)
        {
            if (HasNoticed) Node.TurnTowards(Player - Node.Position);
            yield return Wait.Frame;
        }
    }

    IEnumerator<Wait> Go(Vector3 goal, float speed)
    {
        animator.PlayAnimation(move, speed > Stroll ? 1.6f : 0.8f);
        for (var way = goal - Node.Position; way.Length() > speed * Clock.Delta; way = goal - Node.Position)
        {
            if (!isFleeing && IsInTheWay()) yield break;
            Node.TurnTowards(way);
            Node.Position += Vector3.Normalize(way) * speed * Clock.Delta;
            yield return Wait.Frame;
        }
    }

    public void RunAway(Action then)
    {
        isFleeing = true;
        StopAllRoutines();
        StartRoutine(Escape(then));
    }

    /// <summary>Not before the player can see it.</summary>
    IEnumerator<Wait> Escape(Action then)
    {
        yield return Wait.Until(static () => Field.TakesTaps);
        var way = Vector3.Normalize(Node.Position - Player + Node.Right * 0.5f);
        yield return StartRoutine(Go(Node.Position + 25 * way, Dash));
        then();
    }

    protected override void OnDisabled()
    {
        if (isFleeing && this != null) Node.GetInParents<UIGPSItem>()?.Vanish(0.3f);
    }
}
