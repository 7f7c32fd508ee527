using System.Numerics;
using Engine;

namespace Game;

/// <summary>The trees and buildings of the player's zone. Those that a new list contains again are kept.</summary>
public class ZoneObjects : Component
{
    public const int Tree = 1, Decoration = 2, Landmark = 3;

    /// <summary>Sid that stands for Diri's tree, which has no server record.</summary>
    public const long DarkTree = -1;

    readonly Dictionary<long, ZoneObject> objects = [];

    public UIBuildingNameSpawner Names = null!;

    public ZoneObject? this[long sid] => objects.GetValueOrDefault(sid);

    /// <param name="darkTree">Position of Diri's tree; null if there is none.</param>
    public void Show(List<AccountZoneObjVO> records, Vector3? darkTree)
    {
        foreach (long sid in objects.Keys
            .Where(sid => sid == DarkTree ? darkTree is null : !records.Exists(record => record.sid == sid))
            .ToList())
        {
            Release(sid)!.Node.Destroy();
        }
        if (darkTree is { } position && this[DarkTree] is null)
            Store(DarkTree, KolvaTree.Create(Node, position, isDark: true));

        Names.DespawnAll();
        long me = DataManager.Instance.GetAccount().nSid;
        foreach (var record in records)
        {
            var zoneObject = this[record.sid] ?? Store(record.sid, Create(record));
            if (zoneObject is KolvaTree tree) tree.SetHidden(record.hidden_flag == 1 && record.account_sid == me);
            if (zoneObject is not Building building) continue;
            building.Angle = record.deploy_angle_y;
            if (record.deploy_name != "") Names.Spawn(building, record.deploy_name);
        }
    }

    public void Clear() => Show([], null);

    /// <summary>Removes an object from the zone without destroying it, so that it can still be animated.</summary>
    public ZoneObject? Release(long sid) => objects.Remove(sid, out var zoneObject) ? zoneObject : null;

    ZoneObject? Create(AccountZoneObjVO record)
    {
        var position = new Coordinates(record.deploy_lat, record.deploy_lon).ToWorld();
        return record.deploy_type == Tree
            ? KolvaTree.Create(Node, position)
            : Building.Create(Node, record.deploy_key, position);
    }

    ZoneObject? Store(long sid, ZoneObject? zoneObject)
    {
        if (zoneObject != null)
        {
            objects[sid] = zoneObject;
            zoneObject.Sid = sid;
        }
        return zoneObject;
    }
}
