using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>Strews a zone with creatures, boxes and traps by the rules of the deploy table. The server knows the same rules.</summary>
public static class Scatter
{
    /// <summary>A heart box holds up to so many more than its rule says.</summary>
    public const int MostAddedHearts = 99;
    const int PrivateRules = 1, PublicRules = 2, Tries = 40;
    /// <summary>The share of the zone along each border that stays empty: who walks there is about to leave.</summary>
    const double Margin = 0.02;

    /// <summary>What the player finds in the zone that a reply tells about: something else after every reply.</summary>
    public static List<DeployVO> Markers((int X, int Y) zone, ResAttackGetList told)
    {
        List<DeployVO> markers = [];
        foreach (var rule in Rules(told.area_condition == (int)EAreaType.Private))
        {
            if (LeftOf(told.info_list, KindOf(rule)) is { deploy_count: 0 }) continue;
            var choices = Choices(rule);
            for (int i = rule._deploy_count_min; i < rule._deploy_count_max; i++)
                if (Make($"{Guid.NewGuid()}", KindOf(rule), choices, zone, Dice.Source) is { } marker)
                    markers.Add(marker);
        }
        return markers;
    }

    /// <summary>The markers of the server, which shine.</summary>
    public static IEnumerable<DeployVO> Placed(List<DeployVO> placed)
    {
        foreach (var marker in placed)
        {
            marker.isSpecial = true;
            yield return Rated(marker);
        }
    }

    /// <summary>Whoever comes into the field sees a creature a few steps ahead, unless the zone or the land ends there.</summary>
    public static void SendOneToMeet(List<DeployVO> markers, Vector3 player, (int X, int Y) zone)
    {
        var ahead = Coordinates.FromWorld(player + new Vector3(Dice.Roll(-4f, 4), 0, 38));
        if (LocationManager.ZoneOf(ahead) != zone || ahead != ahead.OnMap || !Country.Terrain.IsDry(ahead)) return;
        if (markers.Find(static one => one is { type: DeployVO.eType.Roraz, isSpecial: false }) is { } wild)
            (wild.latitude, wild.longitude) = ahead;
    }

    public static IEnumerable<table_deploy_info.Data.Values> Rules(bool isPrivate) =>
        table_deploy_info.Data._list.Where(rule => rule._select_type == (isPrivate ? PrivateRules : PublicRules));

    /// <summary>The rules number their kinds one higher than the markers, for they have two for creatures in the open.</summary>
    public static DeployVO.eType KindOf(table_deploy_info.Data.Values rule) => (DeployVO.eType)Math.Max(1, rule._deploy_type - 1);

    public static DeployInfoVO? LeftOf(List<DeployInfoVO> left, DeployVO.eType kind) => left.Find(one => one.deploy_type == (int)kind + 1);

    /// <summary>The keys among which a rule chooses: of creatures, of an item, or numbers of hearts.</summary>
    public static int[] Choices(table_deploy_info.Data.Values rule) => rule._deploy_type switch
    {
        DeployInfoVO.DEPLOY_TYPE_RORAZ_GROUP => Group(rule._deploy_key),
        DeployInfoVO.DEPLOY_TYPE_ITEM_HART => [.. Enumerable.Range(rule._deploy_key, MostAddedHearts + 1)],
        _ => [rule._deploy_key],
    };

    public static int[] Group(int group) =>
        [.. table_roraz.Data._list.Where(row => row._select_group == group && row._gps_deploy_key > 0).Select(static row => row._key)];

    /// <summary>Nothing when there is nothing to choose from, or no ground to stand on.</summary>
    public static DeployVO? Make(string uuid, DeployVO.eType kind, int[] choices, (int X, int Y) zone, Random chance)
    {
        if (choices.Length == 0 || FreePlace(zone, chance) is not { } place) return null;
        var marker = new DeployVO { uuid = uuid, deploy_type = (int)kind, deploy_key = choices[chance.Next(choices.Length)] };
        (marker.latitude, marker.longitude) = place;
        return Rated(marker);
    }

    static Coordinates? FreePlace((int X, int Y) zone, Random chance)
    {
        for (int i = 0; i < Tries; i++)
        {
            var place = Coordinates.tileToWorldPos(zone.X + Share(), zone.Y + Share(), LocationManager._fieldZoneZoomLevel);
            if (place == place.OnMap && Country.Terrain.IsDry(place)) return place;
        }
        return null;

        double Share() => Margin + chance.NextDouble() * (1 - 2 * Margin);
    }

    /// <summary>Gives a creature its power and its mileage, which follow from its highest grade.</summary>
    public static DeployVO Rated(DeployVO marker)
    {
        marker.finishDeserialize();
        if (marker.table_values is not { } row) return marker;
        int power = SystemValues.PowerPerGrade * row._max_grade;
        marker.roraz_power_max = marker.roraz_power_current = power + power * SystemValues.FieldBonusPercent / 100;
        marker.roraz_point_max = row._gps_deploy_key;
        marker.roraz_point = SystemValues.CatchMileage[Math.Clamp(row._max_grade - 1, 0, SystemValues.CatchMileage.Length - 1)];
        return marker;
    }
}
