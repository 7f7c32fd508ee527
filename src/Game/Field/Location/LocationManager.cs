using System.Numerics;
using Engine;
using EventSystem;
using EventSystem.Msg;
using Game.Country;

namespace Game;

/// <summary>Ties the field's world to the earth: its origin, and the zone, which is the tile of the map that the player is in.</summary>
public sealed partial class LocationManager : Component
{
    public const int _fieldZoneZoomLevel = 15, BuildZoomLevel = 20;

    [Linked] Node goEffectFieldZone = null!;
    [Linked] public Landscape Ground = null!;

    public static bool IsOriginSet { get; private set; }

    /// <summary>Where the player is.</summary>
    public Coordinates Place { get; private set; }
    public (int X, int Y) Zone { get; private set; }
    /// <summary>The middle of the zone, on the ground, and its width.</summary>
    public Vector3 zoneCenterPos { get; private set; }
    public float _tileSize { get; private set; }

    /// <summary>The next place becomes the origin of the world.</summary>
    public static void ResetOrigin() => IsOriginSet = false;

    /// <summary>The first place sets origin and zone at once, so that nothing is ever placed without them.</summary>
    public void MoveTo(Coordinates place)
    {
        Place = place.OnMap;
        if (IsOriginSet) return;
        IsOriginSet = true;
        Coordinates.setWorldOrigin(Place);
        var avatar = Stage.Find<FieldAvatar>()!;
        Ground.Follows = avatar.Node;
        Ground.Companion = avatar.LeadBody;
        Ground.Viewer = Stage.Find<GyroCamCtrl>()!.Get<Camera>();
        Ground.SetOrigin(Place);
        UpdateFieldZonePos();
        Handler.Broadcast(new BrakkaFieldEvent(BrakkaFieldEvent.eEventType.LocationCheck));
    }

    /// <summary>Whether a point of the world lies in the zone, as the server will see it.</summary>
    public bool IsCheckFieldZone(Vector3 pos) => IsOriginSet && ZoneOf(Coordinates.FromWorld(pos)) == Zone;

    /// <summary>The nearest point of the zone with so much room around it, clear of houses, trees and water.</summary>
    public Vector3 RoomNear(Vector3 point, float radius) => Ground.NearestFree(point, radius, IsCheckFieldZone);

    /// <summary>The same beside the roads, or on one where there is room nowhere else.</summary>
    public Vector3 RoomBesideRoads(Vector3 point, float radius)
    {
        var found = Ground.NearestFree(point, radius, at => IsCheckFieldZone(at) && !Ground.IsOnRoad(at));
        return found == point ? RoomNear(point, radius) : found;
    }

    public static (int X, int Y) ZoneOf(Coordinates place) => place.OnMap.Rounded.Tile(_fieldZoneZoomLevel);

    /// <summary>Moves the zone to where the player is.</summary>
    public void UpdateFieldZonePos()
    {
        Zone = ZoneOf(Place);
        (zoneCenterPos, var size) = Measure(Zone, _fieldZoneZoomLevel);
        _tileSize = size.X;
        goEffectFieldZone.Position = zoneCenterPos;
        goEffectFieldZone.LocalScale = size with { Y = 1 };
    }

    public void ShowFieldZoneEffect(bool isShow) => goEffectFieldZone.SetActive(isShow);

    /// <summary>The middle of the cell on which something would be built at a place, and the cell's width.</summary>
    public Vector3 BuildTileMidPoint(double lon, double lat) => BuildTile(lon, lat).Middle;
    public float BuildTileSize(double lon, double lat) => BuildTile(lon, lat).Size.X;

    static (Vector3 Middle, Vector3 Size) BuildTile(double lon, double lat) =>
        Measure(Coordinates.worldToTilePos(lon, lat, BuildZoomLevel), BuildZoomLevel);

    static (Vector3 Middle, Vector3 Size) Measure((int X, int Y) tile, int zoom)
    {
        var northWest = Coordinates.tileToWorldPos(tile.X, tile.Y, zoom).ToWorld();
        var southEast = Coordinates.tileToWorldPos(tile.X + 1, tile.Y + 1, zoom).ToWorld();
        return ((northWest + southEast) / 2, Vector3.Abs(southEast - northWest));
    }
}
