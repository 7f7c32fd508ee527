using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Leads the player's team from one clearing to the next. The team walks on the spot while the ground passes below it, and with the
/// ground whatever hangs on <see cref="Roadside"/>.
/// </summary>
public sealed partial class Way : Component
{
    /// <summary>Shares of the way's time in which it gathers speed and comes to rest.</summary>
    const float GentleStart = 0.14f, GentleStop = 0.2f;
    /// <summary>The speed below which nobody walks, in units a second, and how fast the walking clip plays.</summary>
    const float Standing = 0.5f, Haste = 1.5f;
    const float Outside = 5;
    /// <summary>From island to island: how high, and how often a second.</summary>
    const float HopHeight = 1.3f, HopsASecond = 2.2f;

    /// <summary>One of the team. A scene may lead it away from its place.</summary>
    public sealed class Walker(UnitPicture picture, float joined)
    {
        Vector3? from = picture.Seen == true ? picture.Home : null;
        Vector3 place;
        bool walks;
        float hopping;

        public UnitPicture Picture => picture;
        /// <summary>How far a scene has led it from its place in the team.</summary>
        public Vector3 Away;

        /// <param name="inPlace">The share of the way after which the team is in its order.</param>
        internal void Step(float share, float inPlace, float passed, float seconds)
        {
            var goal = picture.NextPlace;
            float there = Ease.OutSine.At((share - joined) / Math.Max(0.1f, inPlace - joined));
            from ??= goal with { X = Math.Min(goal.X - Outside, View.Camera.LeftEdge - picture.Radius) };
            var next = Vector3.Lerp(from.Value, goal, there);
            bool moves = passed + Math.Abs(next.X - place.X) > Standing * seconds;
            if (moves != walks || !picture.IsActing)
                picture.Act(moves ? RorazAnimationType.move : RorazAnimationType.idle, Haste, float.PositiveInfinity);
            place = next;
            walks = moves;
            picture.Seen = true;
            picture.Spot = place + Away;
            if (View.Ground.IsIsland && (moves || hopping > 0)) Hop(HopsASecond * seconds, moves);
        }

        void Hop(float step, bool goesOn)
        {
            hopping = hopping + step < 1 ? hopping + step : goesOn ? hopping + step - 1 : 0;
            picture.Offset.Y = HopHeight * Gesture.Hop(hopping);
        }
    }

    readonly List<Walker> team = [];
    float length, inPlace, share;

    static BattleView View => BattleView.Instance;

    /// <summary>The front one first.</summary>
    public IReadOnlyList<Walker> Team => team;
    public bool IsUnderWay { get; private set; }
    /// <summary>How much of its time is over, from 0 to 1.</summary>
    public float Share => share;
    /// <summary>How much of the ground has yet to pass.</summary>
    public float Ahead => IsUnderWay ? (1 - Gone(share)) * length : 0;
    /// <summary>Seconds that it has left. They are guessed from what the rules have yet to do, and may come to be more.</summary>
    public float Left;
    /// <summary>What stands or lies by the way. It stays there while a round is fought, and passes on the next way.</summary>
    public Node Roadside => field ??= new(nameof(Roadside), Node);

    /// <param name="distance">How much ground passes.</param>
    /// <param name="inOrder">The share of the way after which all walk in their places.</param>
    public void SetOff(float distance, float seconds, float inOrder)
    {
        Rest();
        DropPassed();
        length = distance;
        Left = seconds;
        inPlace = inOrder;
        share = 0;
        IsUnderWay = true;
    }

    /// <summary>Ends the way, and gives the team back to the rules.</summary>
    public void Rest()
    {
        StopAllRoutines();
        foreach (var walker in team) walker.Picture.Release();
        team.Clear();
        IsUnderWay = false;
    }

    /// <summary>Leaves nothing by the way: another battle begins.</summary>
    public void Clear()
    {
        Rest();
        Roadside.DestroyChildren();
        Carry();
    }

    protected override void OnUpdate()
    {
        float seconds = View.Delta;
        if (!IsUnderWay || seconds == 0) return;
        Gather();
        float before = Gone(share);
        share += (1 - share) * Math.Min(1, seconds / Math.Max(Left -= seconds, 0.001f));
        float passed = (Gone(share) - before) * length;
        View.Ground.Pass(passed);
        Roadside.LocalPosition -= new Vector3(passed, 0, 0);
        foreach (var walker in team) walker.Step(share, inPlace, passed, seconds);
        Carry();
    }

    /// <summary>How much of the ground has passed.</summary>
    static float Gone(float share)
    {
        const float speed = 1 / (1 - (GentleStart + GentleStop) / 2);
        return share < GentleStart ? speed * share * share / (2 * GentleStart)
            : share < 1 - GentleStop ? speed * (share - GentleStart / 2)
            : 1 - speed * (1 - share) * (1 - share) / (2 * GentleStop);
    }

    /// <summary>Whoever fights on comes along, also a reserve that has only just been called.</summary>
    void Gather()
    {
        team.RemoveAll(static walker => !Comes(walker.Picture.Unit));
        foreach (var unit in BattleManager.Instance.Mine.Lineup)
            if (Comes(unit) && View.Of(unit) is { HasFallen: false } picture && !IsIn(picture)) Join(picture);
    }

    /// <summary>Behind all who walk in front of it: their portraits may have another order.</summary>
    void Join(UnitPicture picture) =>
        team.Insert(team.FindLastIndex(one => one.Picture.NextPlace.X > picture.NextPlace.X) + 1, new(picture, share));

    static bool Comes(Roraz unit) => unit != null && !unit.IsFriend && unit.Hp > 0;

    bool IsIn(UnitPicture picture)
    {
        foreach (var walker in team) if (walker.Picture == picture) return true;
        return false;
    }
}
