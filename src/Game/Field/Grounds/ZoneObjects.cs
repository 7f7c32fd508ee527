using System.Numerics;
using Engine;

namespace Game;

/// <summary>The trees and buildings of the zone in which the player stands. What a new list names again stays as it is.</summary>
public class ZoneObjects : Component
{
    public const int Tree = 1, Decoration = 2, Landmark = 3;

    /// <summary>Stands for the number of Diri's tree.</summary>
    public const long DarkTree = -1;

    readonly Dictionary<long, GroundThing> things = [];

    public UIBuildingNameSpawner Names = null!;

    public GroundThing? this[long sid] => things.GetValueOrDefault(sid);

    /// <param name="darkTree">Where Diri's tree grows, if it does.</param>
    public void Show(List<AccountZoneObjVO> records, Vector3? darkTree)
    {
        foreach (long sid in things.Keys
            .Where(sid => sid == DarkTree ? darkTree is null : !records.Exists(record => record.sid == sid))
            .ToList())
        {
            Release(sid)!.Node.Destroy();
        }
        if (darkTree is { } place && this[DarkTree] is null) Keep(DarkTree, KolvaTree.Create(Node, place, isDark: true));

        Names.DespawnAll();
        long me = DataManager.Instance.GetAccount().nSid;
        foreach (var record in records)
        {
            var thing = this[record.sid] ?? Keep(record.sid, Make(record));
            if (thing is KolvaTree tree) tree.SetHidden(record.hidden_flag == 1 && record.account_sid == me);
            if (thing is not Building building) continue;
            building.Angle = record.deploy_angle_y;
            if (record.deploy_name != "") Names.Spawn(building, record.deploy_name);
        }
    }

    public void Clear() => Show([], null);

    /// <summary>Hands a thing over, so that it can outlast its record.</summary>
    public GroundThing? Release(long sid) => things.Remove(sid, out var thing) ? thing : null;

    GroundThing? Make(AccountZoneObjVO record)
    {
        var place = new Coordinates(record.deploy_lat, record.deploy_lon).ToWorld();
        return record.deploy_type == Tree ? KolvaTree.Create(Node, place) : Building.Create(Node, record.deploy_key, place);
    }

    GroundThing? Keep(long sid, GroundThing? thing)
    {
        if (thing != null)
        {
            things[sid] = thing;
            thing.Sid = sid;
        }
        return thing;
    }
}
