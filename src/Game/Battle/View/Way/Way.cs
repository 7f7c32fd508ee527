using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Leads the player's team from one clearing to the next. The team walks on the spot while the ground and everything
/// on <see cref="Roadside"/> scroll past.
/// </summary>
public sealed partial class Way : Component
{
    /// <summary>Fractions of the walk's duration in which it speeds up and slows down.</summary>
    const float SpeedUpFraction = 0.14f, SlowDownFraction = 0.2f;
    /// <summary>The speed in units per second below which a unit stands, and the speed of its clip.</summary>
    const float MinWalkSpeed = 0.5f, ClipSpeed = 1.5f;
    const float EntranceDistance = 5;
    /// <summary>Hops from island to island: their height, and how many per second.</summary>
    const float HopHeight = 1.3f, HopsPerSecond = 2.2f;

    /// <summary>A member of the team. A scene can move it away from its position in the team.</summary>
    /// <param name="joinedAt">The fraction of the walk after which it has joined the team.</param>
    public sealed class Walker(UnitView unitView, float joinedAt)
    {
        /// <summary>Where it stood after the fight. A unit that was not there walks in from outside.</summary>
        Vector3? from = unitView.VisibleOverride == true ? unitView.Home : null;
        Vector3 position;
        bool isWalking;
        float hopProgress;

        public UnitView UnitView => unitView;
        /// <summary>The offset from its position in the team, set by a scene.</summary>
        public Vector3 Offset;

        /// <param name="formedAt">The fraction of the walk after which the team is in formation.</param>
        /// <param name="scrolled">How far the ground has scrolled in this frame.</param>
        internal void Step(float progress, float formedAt, float scrolled, float seconds)
        {
            var target = unitView.NextPosition;
            float t = Ease.OutSine.At((progress - joinedAt) / Math.Max(0.1f, formedAt - joinedAt));
            from ??= target with { X = Math.Min(target.X - EntranceDistance, View.Camera.LeftEdge - unitView.Radius) };
            var next = Vector3.Lerp(from.Value, target, t);
            bool isMoving = scrolled + Math.Abs(next.X - position.X) > MinWalkSpeed * seconds;
            if (isMoving != isWalking || !unitView.IsPlayingOwnClip)
            {
                var clip = isMoving ? RorazAnimationType.move : RorazAnimationType.idle;
                unitView.PlayOwnClip(clip, ClipSpeed, float.PositiveInfinity);
            }
            position = next;
            isWalking = isMoving;
            unitView.VisibleOverride = true;
            unitView.PositionOverride = position + Offset;
            if (View.Ground.IsIsland && (isMoving || hopProgress > 0)) Hop(HopsPerSecond * seconds, isMoving);
        }

        void Hop(float step, bool isRepeated)
        {
            hopProgress += step;
            if (hopProgress >= 1) hopProgress = isRepeated ? hopProgress - 1 : 0;
            unitView.Offset.Y = HopHeight * Gesture.Hop(hopProgress);
        }
    }

    readonly List<Walker> team = [];
    float length, formationProgress, progress;

    static BattleView View => BattleView.Instance;

    /// <summary>From front to back.</summary>
    public IReadOnlyList<Walker> Team => team;
    public bool IsUnderWay { get; private set; }
    /// <summary>The fraction of the walk's duration that is over.</summary>
    public float Progress => progress;
    /// <summary>How far the ground still has to scroll.</summary>
    public float RemainingDistance => IsUnderWay ? (1 - ToDistanceFraction(progress)) * length : 0;
    /// <summary>Estimated seconds until the end of the walk. Can increase: it depends on the battle logic.</summary>
    public float SecondsLeft;
    /// <summary>Parent of everything beside the path. Stays during a round and scrolls off on the next walk.</summary>
    public Node Roadside => field ??= new(nameof(Roadside), Node);

    /// <param name="distance">How far the ground scrolls.</param>
    /// <param name="formedAt">The fraction of the walk after which the team is in formation.</param>
    public void SetOff(float distance, float seconds, float formedAt)
    {
        End();
        RemovePassed();
        length = distance;
        SecondsLeft = seconds;
        formationProgress = formedAt;
        progress = 0;
        IsUnderWay = true;
    }

    /// <summary>Ends the walk. The team follows the battle logic again.</summary>
    public void End()
    {
        StopAllRoutines();
        foreach (var walker in team) walker.UnitView.Release();
        team.Clear();
        IsUnderWay = false;
    }

    /// <summary>Ends the walk and removes everything beside the path, for a new battle.</summary>
    public void Clear()
    {
        End();
        Roadside.DestroyChildren();
        MoveGroundEffects();
    }

    protected override void OnUpdate()
    {
        float seconds = View.Delta;
        if (!IsUnderWay || seconds == 0) return;
        UpdateTeam();
        float previousFraction = ToDistanceFraction(progress);
        SecondsLeft -= seconds;
        progress += (1 - progress) * Math.Min(1, seconds / Math.Max(SecondsLeft, 0.001f));
        float scrolled = (ToDistanceFraction(progress) - previousFraction) * length;
        View.Ground.Scroll(scrolled);
        Roadside.LocalPosition -= new Vector3(scrolled, 0, 0);
        foreach (var walker in team) walker.Step(progress, formationProgress, scrolled, seconds);
        MoveGroundEffects();
    }

    /// <summary>Converts the fraction of the duration to the fraction of the distance.</summary>
    static float ToDistanceFraction(float progress)
    {
        const float speed = 1 / (1 - (SpeedUpFraction + SlowDownFraction) / 2);
        return progress < SpeedUpFraction ? speed * progress * progress / (2 * SpeedUpFraction)
            : progress < 1 - SlowDownFraction ? speed * (progress - SpeedUpFraction / 2)
            : 1 - speed * (1 - progress) * (1 - progress) / (2 * SlowDownFraction);
    }

    /// <summary>Updates the team to those who fight next, including a reserve that has just been called.</summary>
    void UpdateTeam()
    {
        team.RemoveAll(static walker => !FightsNext(walker.UnitView.Unit));
        foreach (var unit in BattleManager.Instance.Mine.Lineup)
            if (FightsNext(unit) && View.Of(unit) is { HasFallen: false } unitView && !IsInTeam(unitView))
                Join(unitView);
    }

    /// <summary>Inserts a unit by its place in the formation, which can differ from the portraits' order.</summary>
    void Join(UnitView unitView)
    {
        int index = team.FindLastIndex(one => one.UnitView.NextPosition.X > unitView.NextPosition.X) + 1;
        team.Insert(index, new(unitView, progress));
    }

    static bool FightsNext(Roraz unit) => unit != null && !unit.IsFriend && unit.Hp > 0;

    bool IsInTeam(UnitView unitView)
    {
        foreach (var walker in team) if (walker.UnitView == unitView) return true;
        return false;
    }
}
