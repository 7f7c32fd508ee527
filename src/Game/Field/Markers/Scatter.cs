using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>
/// Places creatures, boxes and traps in a zone by the rules of the deploy table. The server checks finds by the same
/// rules.
/// </summary>
public static class Scatter
{
    /// <summary>The maximum number of hearts in a box, beyond the number in its rule.</summary>
    public const int MaxAddedHearts = 99;
    const int PrivateRules = 1, PublicRules = 2, MaxTries = 40;
    /// <summary>Fraction of the zone that stays empty at each border, as players there are about to leave.</summary>
    const double Margin = 0.02;

    /// <summary>Generates random markers for the zone of a reply. They are different after every reply.</summary>
    public static List<DeployVO> GenerateMarkers((int X, int Y) zone, ResAttackGetList reply)
    {
        List<DeployVO> markers = [];
        foreach (var rule in Rules(reply.area_condition == (int)EAreaType.Private))
        {
            if (FindRemaining(reply.info_list, KindOf(rule)) is { deploy_count: 0 }) continue;
            var choices = Choices(rule);
            // a rule places the difference of its two numbers, not a random number between them
            for (int i = rule._deploy_count_min; i < rule._deploy_count_max; i++)
                if (CreateMarker($"{Guid.NewGuid()}", KindOf(rule), choices, zone, Dice.Source) is { } marker)
                    markers.Add(marker);
        }
        return markers;
    }

    /// <summary>Prepares the markers that the server has placed. They glow.</summary>
    public static IEnumerable<DeployVO> PreparePlaced(List<DeployVO> placed)
    {
        foreach (var marker in placed)
        {
            marker.isSpecial = true;
            yield return SetStrength(marker);
        }
    }

    /// <summary>
    /// Moves one creature to 38 m north of the entering player, where the camera looks at first. Does nothing if that
    /// is in the water or in another zone.
    /// </summary>
    public static void MoveOneAhead(List<DeployVO> markers, Vector3 player, (int X, int Y) zone)
    {
        var ahead = Coordinates.FromWorld(player + new Vector3(Dice.Roll(-4f, 4), 0, 38));
        if (LocationManager.ZoneOf(ahead) != zone || ahead != ahead.OnMap || !Country.Terrain.IsDry(ahead)) return;
        if (markers.Find(static one => one is { type: DeployVO.eType.Roraz, isSpecial: false }) is { } wild)
            (wild.latitude, wild.longitude) = ahead;
    }

    public static IEnumerable<table_deploy_info.Data.Values> Rules(bool isPrivate) =>
        table_deploy_info.Data._list.Where(rule => rule._select_type == (isPrivate ? PrivateRules : PublicRules));

    /// <summary>Returns the type of a rule's markers. Rule types 1 and 2 both place visible creatures.</summary>
    public static DeployVO.eType KindOf(table_deploy_info.Data.Values rule) =>
        (DeployVO.eType)Math.Max(1, rule._deploy_type - 1);

    public static DeployInfoVO? FindRemaining(List<DeployInfoVO> remaining, DeployVO.eType kind) =>
        remaining.Find(one => one.deploy_type == (int)kind + 1);

    /// <summary>Returns what a rule picks from: a group's creatures, numbers of hearts, or a single key.</summary>
    public static int[] Choices(table_deploy_info.Data.Values rule) => rule._deploy_type switch
    {
        DeployInfoVO.DEPLOY_TYPE_RORAZ_GROUP => CreaturesOfGroup(rule._deploy_key),
        DeployInfoVO.DEPLOY_TYPE_ITEM_HART => [.. Enumerable.Range(rule._deploy_key, MaxAddedHearts + 1)],
        _ => [rule._deploy_key],
    };

    public static int[] CreaturesOfGroup(int group) =>
        [.. table_roraz.Data._list.Where(row => row._select_group == group && row._gps_deploy_key > 0)
            .Select(static row => row._key)];

    /// <summary>Creates a marker at a random dry position. Null if there is none, or nothing to choose from.</summary>
    public static DeployVO? CreateMarker(string uuid, DeployVO.eType kind, int[] choices, (int X, int Y) zone, Random random)
    {
        if (choices.Length == 0 || FindFreePosition(zone, random) is not { } position) return null;
        var marker = new DeployVO
        {
            uuid = uuid, deploy_type = (int)kind, deploy_key = choices[random.Next(choices.Length)],
        };
        (marker.latitude, marker.longitude) = position;
        return SetStrength(marker);
    }

    static Coordinates? FindFreePosition((int X, int Y) zone, Random random)
    {
        for (int i = 0; i < MaxTries; i++)
        {
            var position = Coordinates.tileToWorldPos(zone.X + RandomFraction(), zone.Y + RandomFraction(),
                LocationManager._fieldZoneZoomLevel);
            if (position == position.OnMap && Country.Terrain.IsDry(position)) return position;
        }
        return null;

        double RandomFraction() => Margin + random.NextDouble() * (1 - 2 * Margin);
    }

    /// <summary>Sets a creature's power and mileage by its highest grade. Returns the same marker.</summary>
    public static DeployVO SetStrength(DeployVO marker)
    {
        marker.finishDeserialize();
        if (marker.table_values is not { } row) return marker;
        int power = SystemValues.PowerPerGrade * row._max_grade;
        marker.roraz_power_max = marker.roraz_power_current = power + power * SystemValues.FieldBonusPercent / 100;
        marker.roraz_point_max = row._gps_deploy_key;
        marker.roraz_point =
            SystemValues.CatchMileage[Math.Clamp(row._max_grade - 1, 0, SystemValues.CatchMileage.Length - 1)];
        return marker;
    }
}
