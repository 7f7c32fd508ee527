using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The objects that a lesson places in the field, and the player's walk between them. The origin is where the lesson
/// begins, looking north.
/// </summary>
public sealed class LessonWorld : Component
{
    /// <summary>How much farther from the goal than at the start the player may walk, in metres.</summary>
    const float MaxDetour = 25;
    const float CreatureScale = 3.4f, MarkScale = 9;

    Node props = null!;
    Node? mark;
    float maxDistance;

    public FieldAvatar Avatar { get; private set; } = null!;
    public GyroCamCtrl CameraControl { get; private set; } = null!;
    public UIGPSItemPackage Markers { get; private set; } = null!;
    public LocationManager Location { get; private set; } = null!;

    public FightField Fight => field ??= FightField.Create(Node);
    /// <summary>The goal of the current walk; null if there is none.</summary>
    public Node? Goal { get; private set; }
    public GuideSearch Guide => props.GetOrAdd<GuideSearch>();
    public BuildingPlan Plan => props.GetOrAdd<BuildingPlan>();
    GridMesh Grid => (props.Child("GridMap") ?? new("GridMap", props)).GetOrAdd<GridMesh>();

    public void Open(Coordinates location, EPlayerType summoner, int companion)
    {
        Avatar = Stage.Find<FieldAvatar>()!;
        CameraControl = Stage.Find<GyroCamCtrl>()!;
        Markers = Stage.Find<UIGPSItemPackage>()!;
        Location = Stage.Find<LocationManager>()!;
        LocationManager.ResetOrigin();
        Location.MoveTo(location);
        Location.ShowFieldZoneEffect(false);
        Avatar.ShowSummoner(summoner);
        Avatar.ShowLead(companion);
        Markers.SetClickListener((marker, _) => WalkTo(marker.objMarker.Position));
        Stage.Find<FieldTaps>()!.UnhandledTap = tap => WalkTo(tap.Point with { Y = 0 });
    }

    /// <summary>Removes all objects, and places the player.</summary>
    public void Clear(Vector3 position)
    {
        if (props != null) props.Destroy();
        props = new("Props", Node);
        foreach (var marker in Markers.Markers.ToList()) Markers.RemoveMarkerData(marker);
        EndWalk();
        CameraControl.SetBuildCameraMode(false);
        Avatar.Teleport(position);
        CameraControl.degree = 0;
    }

    // ---- things

    public void AddMarker(DeployVO data, Vector3 position)
    {
        AddClearing(position, 9);
        data.finishDeserialize();
        Markers.AddMarkerData(data);
        Markers.GetItem(data.uuid)!.objMarker.Position = position;
    }

    public Building AddBuilding(int decoKey, Vector3 position, float angle = 0) =>
        Building.Create(props, decoKey, position, angle)!;
    public KolvaTree AddTree(Vector3 position, bool isDark) => KolvaTree.Create(props, position, isDark);

    /// <summary>Adds a creature that can't be caught.</summary>
    public WildCreature AddCreature(int key, Vector3 position) =>
        WildCreature.Of(TableManager.GetRoraz(key)!,
            new("Home", AddClearing(position, 5)) { LocalScale = new(CreatureScale) });

    /// <summary>Adds an area that the scenery keeps free.</summary>
    public Node AddClearing(Vector3 position, float radius)
    {
        var node = new Node(nameof(Country.Clearing), props) { Position = position };
        node.Add<Country.Clearing>().Radius = radius;
        return node;
    }

    /// <summary>Shows a building site (a grid cell) from above; null returns the camera to the player.</summary>
    public void ShowSite(Vector3? site)
    {
        CameraControl.SetBuildCameraMode(site is not null);
        if (site is not { } middle) Grid.ShowGrid(default, 0);
        else
        {
            float cell = Location.BuildTileSize(Location.Position.longitude, Location.Position.latitude);
            // the site is one of the four cells in the middle
            Grid.ShowGrid(middle + new Vector3(-4.5f * cell, 0.15f, -5.5f * cell), cell);
            CameraControl.BuildCameraRound(middle);
        }
    }

    // ---- walking

    public bool IsSettingOff => Pointer.Pressed && Pointer.Over is not Button || UIJoystick.Direction != default;

    public float DistanceTo(Node thing) => Vector3.Distance(Avatar.Node.Position, thing.Position);

    public void Face(Vector3 target)
    {
        var direction = target - Avatar.Node.Position;
        CameraControl.LookAlong(direction);
    }

    /// <summary>Marks the goal and lets the player walk there, or elsewhere nearby, by stick, keys and taps.</summary>
    public void BeginWalk(Node goal, float markHeight)
    {
        EndWalk();
        Goal = goal;
        mark = ResourceManager.LoadAttackOfBrakkaResources("pr_exmark", props)!;
        mark.Position = goal.Position + Vector3.UnitY * markHeight;
        mark.LocalScale = new(MarkScale);
        Tween.MoveY(mark, mark.LocalPosition.Y + 0.8f, 0.4f).PingPong();
        maxDistance = DistanceTo(goal) + MaxDetour;
        Avatar.IsSteered = true;
        Face(goal.Position);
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
        var goal = Goal;
        if (goal == null) return;
        if (DistanceTo(goal) > maxDistance)
            Avatar.Teleport(goal.Position + Vector3.Normalize(Avatar.Node.Position - goal.Position) * maxDistance);
        // turn the camera back to the goal, unless the player is just looking around
        bool isSeen = CameraControl.Get<Camera>()!.WorldToViewport(goal.Position) is { Z: > 0, X: > 0.1f and < 0.9f };
        if (!isSeen && (!Pointer.IsDown || UIJoystick.Direction != default)) Face(goal.Position);
    }
}
