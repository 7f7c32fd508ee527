using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game.Country;

namespace Game;

/// <summary>Connects the flat world with the earth. Stores its origin and the zone, the player's map tile.</summary>
public sealed partial class LocationManager : Component
{
    public const int _fieldZoneZoomLevel = 15, BuildZoomLevel = 20;

    [Linked] Node goEffectFieldZone = null!;
    [Linked] public Landscape Ground = null!;

    public static bool IsOriginSet { get; private set; }

    /// <summary>Where the player is.</summary>
    public Coordinates Position { get; private set; }
    public (int X, int Y) Zone { get; private set; }
    /// <summary>The centre of the zone, on the ground.</summary>
    public Vector3 zoneCenterPos { get; private set; }
    /// <summary>Width of the zone in metres.</summary>
    public float _tileSize { get; private set; }

    /// <summary>Makes the next position that is passed to <see cref="MoveTo"/> the origin of the world.</summary>
    public static void ResetOrigin() => IsOriginSet = false;

    /// <summary>
    /// Sets the player's position. The first one also sets origin and zone, so that nothing is placed without them.
    /// </summary>
    public void MoveTo(Coordinates position)
    {
        Position = position.OnMap;
        if (IsOriginSet) return;
        IsOriginSet = true;
        Coordinates.setWorldOrigin(Position);
        var avatar = Stage.Find<FieldAvatar>()!;
        Ground.Walker = avatar.Node;
        Ground.Companion = avatar.LeadBody;
        Ground.Camera = Stage.Find<GyroCamCtrl>()!.Get<Camera>();
        Ground.SetOrigin(Position);
        UpdateFieldZonePos();
        Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.LocationCheck));
    }

    /// <summary>True if a point of the world is in the zone. Rounds it first, as requests do.</summary>
    public bool IsCheckFieldZone(Vector3 pos) => IsOriginSet && ZoneOf(Coordinates.FromWorld(pos)) == Zone;

    /// <summary>
    /// Returns the nearest point of the zone with this much space around it, without houses, trees and water; the
    /// point itself if there is none.
    /// </summary>
    public Vector3 NearestFreePoint(Vector3 point, float radius) =>
        Ground.NearestFree(point, radius, IsCheckFieldZone);

    /// <summary>Returns the nearest free point that is also away from the zone's trees and buildings.</summary>
    public Vector3 NearestMarkerPoint(Vector3 point, float radius) =>
        Ground.NearestFree(point, radius,
            candidate => IsCheckFieldZone(candidate) && !Clearing.Covers(candidate.ToGround(), 0));

    /// <summary>Returns the nearest free point of the zone beside the roads, or on one if there is no other.</summary>
    public Vector3 NearestFreePointOffRoad(Vector3 point, float radius)
    {
        var found = Ground.NearestFree(point, radius,
            candidate => IsCheckFieldZone(candidate) && !Ground.IsOnRoad(candidate));
        return found == point ? NearestFreePoint(point, radius) : found;
    }

    public static (int X, int Y) ZoneOf(Coordinates position) => position.OnMap.Rounded.Tile(_fieldZoneZoomLevel);

    /// <summary>Makes the map tile that the player is in the new zone.</summary>
    public void UpdateFieldZonePos()
    {
        Zone = ZoneOf(Position);
        (zoneCenterPos, var size) = Measure(Zone, _fieldZoneZoomLevel);
        _tileSize = size.X;
        goEffectFieldZone.Position = zoneCenterPos;
        goEffectFieldZone.LocalScale = size with { Y = 1 };
    }

    public void ShowFieldZoneEffect(bool isShow) => goEffectFieldZone.SetActive(isShow);

    /// <summary>Returns the centre of the building cell at a position.</summary>
    public Vector3 BuildTileMidPoint(double lon, double lat) => MeasureBuildingCell(lon, lat).Middle;
    /// <summary>Returns the width of the building cell at a position, in metres.</summary>
    public float BuildTileSize(double lon, double lat) => MeasureBuildingCell(lon, lat).Size.X;

    static (Vector3 Middle, Vector3 Size) MeasureBuildingCell(double lon, double lat) =>
        Measure(Coordinates.worldToTilePos(lon, lat, BuildZoomLevel), BuildZoomLevel);

    static (Vector3 Middle, Vector3 Size) Measure((int X, int Y) tile, int zoom)
    {
        var northWest = Coordinates.tileToWorldPos(tile.X, tile.Y, zoom).ToWorld();
        var southEast = Coordinates.tileToWorldPos(tile.X + 1, tile.Y + 1, zoom).ToWorld();
        return ((northWest + southEast) / 2, Vector3.Abs(southEast - northWest));
    }
}
