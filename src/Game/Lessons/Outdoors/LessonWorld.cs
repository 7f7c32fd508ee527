using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// What a lesson sets up in the field, and the walk between those things. Its origin is where the lesson begins,
/// looking north.
/// </summary>
public sealed class LessonWorld : Component
{
    /// <summary>In metres: how far from its goal a walk may stray beyond where it began.</summary>
    const float Leash = 25;
    const float CreatureScale = 3.4f, MarkScale = 9;

    Node props = null!;
    Node? mark;
    float farthest;

    public FieldAvatar Avatar { get; private set; } = null!;
    public GyroCamCtrl Eye { get; private set; } = null!;
    public UIGPSItemPackage Markers { get; private set; } = null!;
    public LocationManager Location { get; private set; } = null!;

    public FightField Fight => field ??= FightField.Create(Node);
    /// <summary>Where a walk leads, until it has ended.</summary>
    public Node? Goal { get; private set; }
    public GuideSearch Guide => props.GetOrAdd<GuideSearch>();
    public BuildingPlan Plan => props.GetOrAdd<BuildingPlan>();
    GridMesh Grid => (props.Child("GridMap") ?? new("GridMap", props)).GetOrAdd<GridMesh>();

    public void Open(Coordinates place, EPlayerType summoner, int companion)
    {
        Avatar = Stage.Find<FieldAvatar>()!;
        Eye = Stage.Find<GyroCamCtrl>()!;
        Markers = Stage.Find<UIGPSItemPackage>()!;
        Location = Stage.Find<LocationManager>()!;
        LocationManager.ResetOrigin();
        Location.MoveTo(place);
        Location.ShowFieldZoneEffect(false);
        Avatar.ShowSummoner(summoner);
        Avatar.ShowLead(companion);
        Markers.SetClickListener((marker, _) => WalkTo(marker.objMarker.Position));
        Stage.Find<FieldTaps>()!.Elsewhere = tap => WalkTo(tap.Point with { Y = 0 });
    }

    /// <summary>Takes everything away, and stands the player there.</summary>
    public void Clear(Vector3 stand)
    {
        if (props != null) props.Destroy();
        props = new("Props", Node);
        foreach (var marker in Markers.Markers.ToList()) Markers.RemoveMarkerData(marker);
        EndWalk();
        Eye.SetBuildCameraMode(false);
        Avatar.Jump(stand);
        Eye.degree = 0;
    }

    // ---- things

    public void AddMarker(DeployVO data, Vector3 place)
    {
        Clearing(place, 9);
        data.finishDeserialize();
        Markers.AddMarkerData(data);
        Markers.GetItem(data.uuid)!.objMarker.Position = place;
    }

    public Building AddBuilding(int decoKey, Vector3 place, float angle = 0) => Building.Create(props, decoKey, place, angle)!;
    public KolvaTree AddTree(Vector3 place, bool isDark) => KolvaTree.Create(props, place, isDark);

    /// <summary>One that lives there, and is not to be caught.</summary>
    public WildCreature AddCreature(int key, Vector3 place) =>
        WildCreature.Of(TableManager.GetRoraz(key)!, new("Home", Clearing(place, 5)) { LocalScale = new(CreatureScale) });

    /// <summary>A place from which the scenery keeps away.</summary>
    public Node Clearing(Vector3 place, float radius)
    {
        var node = new Node(nameof(Clearing), props) { Position = place };
        node.Add<Country.Clearing>().Radius = radius;
        return node;
    }

    /// <summary>The camera looks down on a site, which is a cell of the grid; without one it returns to the player.</summary>
    public void ShowSite(Vector3? site)
    {
        Eye.SetBuildCameraMode(site is not null);
        if (site is not { } middle) Grid.ShowGrid(default, 0);
        else
        {
            float cell = Location.BuildTileSize(Location.Place.longitude, Location.Place.latitude);
            Grid.ShowGrid(middle + new Vector3(-4.5f * cell, 0.15f, -5.5f * cell), cell);
            Eye.BuildCameraRound(middle);
        }
    }

    // ---- walking

    public bool IsSettingOff => Pointer.Pressed && Pointer.Over is not Button || UIJoystick.Direction != default;

    public float DistanceTo(Node thing) => Vector3.Distance(Avatar.Node.Position, thing.Position);

    public void Face(Vector3 place)
    {
        var way = place - Avatar.Node.Position;
        Eye.LookAlong(way);
    }

    /// <summary>Stick, keys and taps move the player, but not far astray. A mark stands over the goal.</summary>
    public void BeginWalk(Node to, float top)
    {
        EndWalk();
        Goal = to;
        mark = ResourceManager.LoadAttackOfBrakkaResources("pr_exmark", props)!;
        mark.Position = to.Position + Vector3.UnitY * top;
        mark.LocalScale = new(MarkScale);
        Tween.MoveY(mark, mark.LocalPosition.Y + 0.8f, 0.4f).PingPong();
        farthest = DistanceTo(to) + Leash;
        Avatar.IsSteered = true;
        Face(to.Position);
    }

    public void EndWalk()
    {
        Goal = null;
        if (mark != null) mark.Destroy();
        Avatar.IsSteered = false;
        Avatar.Stop();
    }

    void WalkTo(Vector3 point) { if (Goal != null) Avatar.WalkTo(point); }

    protected override void OnLateUpdate()
    {
        if (Goal is not { } goal || goal == null) return;
        if (DistanceTo(goal) > farthest) Avatar.Jump(goal.Position + Vector3.Normalize(Avatar.Node.Position - goal.Position) * farthest);
        // the goal comes back into view, unless the player is just looking around
        bool isSeen = Eye.Get<Camera>()!.WorldToViewport(goal.Position) is { Z: > 0, X: > 0.1f and < 0.9f };
        if (!isSeen && (!Pointer.IsDown || UIJoystick.Direction != default)) Face(goal.Position);
    }
}
