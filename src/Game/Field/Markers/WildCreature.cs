using System.Numerics;
using Engine;
using Engine.Models;
using Game.Country;
using QZO.TBL;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>
/// The behaviour of a creature around its marker. It wanders about, looks at the player when they come near, greets
/// them within reach, and gets out of their way.
/// </summary>
public sealed class WildCreature : Component
{
    /// <summary>Distances in metres, speeds in metres per second.</summary>
    const float RoamRadius = 2, NoticeRange = 48, MinPlayerDistance = 4, WalkSpeed = 2.2f, RunSpeed = 16;
    /// <summary>How many seconds ahead it predicts where the player runs.</summary>
    const float PredictionSeconds = 0.4f;
    /// <summary>Seconds between win animations while the player is near; also the longest initial delay.</summary>
    const float VICTORY_PLAY_TIME = 10;

    RorazAnimator animator = null!;
    Clearing clearing = null!;
    string voice = "";
    bool hasGreeted, isFleeing;

    static BrakkaAttackContainer Field => BrakkaAttackContainer.Instance;
    static FieldAvatar? Walker => Field.transformAvatar != null ? Field.transformAvatar.Get<FieldAvatar>() : null;
    static Vector3 Player => Field.transformAvatar != null ? Field.transformAvatar.Position : default;

    Vector3 Home => Node.Parent!.Position;
    bool IsAway => Vector3.Distance(Node.Position, Home) > 1.5f * RoamRadius;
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
        if (home.Get<SphereShape>() is { } collider)
        {
            // the collider moves along with the creature
            float scale = model.LocalScale.Y;
            model.Add(new SphereShape { Centre = collider.Centre / scale, Radius = collider.Radius / scale });
            collider.Destroy();
        }
        return (WildCreature)model.Add(creature);
    }

    protected override void OnEnabled()
    {
        if (!isFleeing) StartRoutine(RunBehaviour());
    }

    /// <summary>Clears scenery around the creature, except at its marker, which has enough space anyway.</summary>
    protected override void OnUpdate() => clearing.Enabled = IsAway;

    IEnumerator<Wait> RunBehaviour()
    {
        for (double nextActivity = Clock.Time + Dice.Roll(1, VICTORY_PLAY_TIME); ;)
        {
            animator.KeepPlaying(idle);
            yield return Wait.Frame;
            hasGreeted &= InReach;
            if (HasNoticed) Node.TurnTowards(Player - Node.Position);
            if (IsInTheWay()) yield return StartRoutine(StepAside());
            else if (InReach && !hasGreeted) yield return StartRoutine(FindCharacter());
            else if (IsAway && !ComesNear(Home - Node.Position, MinPlayerDistance + 1))
                yield return StartRoutine(MoveTo(Home, WalkSpeed));
            else if (Clock.Time > nextActivity)
            {
                var destination = Home + new Vector3(Dice.Roll(-RoamRadius, RoamRadius), 0,
                    Dice.Roll(-RoamRadius, RoamRadius));
                yield return StartRoutine(
                    HasNoticed || Dice.Roll(0, 3) == 0 ? Play(win) : MoveTo(destination, WalkSpeed));
                nextActivity = Clock.Time + (HasNoticed ? VICTORY_PLAY_TIME : Dice.Roll(2f, 5));
            }
        }
    }

    /// <summary>
    /// True if the summoner or the companion is too near, or will be soon. Their movement is applied to the creature
    /// in reverse.
    /// </summary>
    bool IsInTheWay(float distance = MinPlayerDistance) =>
        Walker is { } walker && ComesNear(walker.Velocity * -PredictionSeconds, distance);

    /// <summary>True if moving by this offset would bring it too near to the summoner or the companion.</summary>
    bool ComesNear(Vector3 offset, float distance)
    {
        var start = Node.Position.ToGround();
        var end = (Node.Position + offset).ToGround();
        return Walker is { } walker && (IsNear(walker.Body) || IsNear(walker.LeadBody));

        bool IsNear(Node node) => node.ActiveInTree && node.Position.ToGround() is var position
            && Vector2.Distance(position, Flat.NearestOnSegment(position, start, end)) < distance;
    }

    /// <summary>Leaves the path of a running player, or moves away from a standing one.</summary>
    IEnumerator<Wait> StepAside()
    {
        animator.PlayAnimation(move, 1.6f);
        while (IsInTheWay(MinPlayerDistance + 0.5f) && Walker is { } walker && Camera.Main is { } camera)
        {
            // Seen from the camera, the companion is right of the summoner. The creature prefers to move left, as the
            // screen ends on the right, and towards the camera.
            var direction = Node.Position - walker.LeadBody.Position - Vector3.Cross(camera.Node.Right, Vector3.UnitY);
            if (walker.Velocity != default)
            {
                // partly towards its marker, otherwise a player who runs after it would drive it out of reach
                direction += 0.5f * (Home - Node.Position);
                var side = Vector3.Cross(walker.Velocity, Vector3.UnitY);
                direction = Vector3.Dot(direction, side) < 0 ? -side : side;
                // if it crosses in front of the companion, it also runs ahead, so that they do not collide
                if (Vector3.Dot(direction, Node.Position - walker.LeadBody.Position) < 0)
                    direction += 1.5f * walker.Velocity;
            }
            Node.TurnTowards(direction);
            Node.Position += Vector3.Normalize(direction) * RunSpeed * Clock.Delta;
            yield return Wait.Frame;
        }
    }

    /// <summary>Greets the player with its voice, an exclamation mark and a win animation.</summary>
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

    IEnumerator<Wait> MoveTo(Vector3 target, float speed)
    {
        animator.PlayAnimation(move, speed > WalkSpeed ? 1.6f : 0.8f);
        for (var offset = target - Node.Position;
            offset.Length() > speed * Clock.Delta;
            offset = target - Node.Position)
        {
            if (!isFleeing && IsInTheWay()) yield break;
            Node.TurnTowards(offset);
            Node.Position += Vector3.Normalize(offset) * speed * Clock.Delta;
            yield return Wait.Frame;
        }
    }

    public void RunAway(Action then)
    {
        isFleeing = true;
        StopAllRoutines();
        StartRoutine(Escape(then));
    }

    /// <summary>Runs away, but not before the player can see it.</summary>
    IEnumerator<Wait> Escape(Action then)
    {
        yield return Wait.Until(static () => Field.TakesTaps);
        var direction = Vector3.Normalize(Node.Position - Player + Node.Right * 0.5f);
        yield return StartRoutine(MoveTo(Node.Position + 25 * direction, RunSpeed));
        then();
    }

    protected override void OnDisabled()
    {
        // its escape ends here, before it could remove the marker
        if (isFleeing && this != null) Node.GetInParents<UIGPSItem>()?.Vanish(0.3f);
    }
}
