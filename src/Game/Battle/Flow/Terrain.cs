using System.Numerics;

namespace Game;

/// <summary>The battlefield, a flat rectangle with the player's side at negative x, and its formations.</summary>
public sealed class Terrain : SingletonBehaviour<Terrain>
{
    const float FrontRankX = 2.5f;

    readonly Dictionary<Roraz, Vector3> rorazPosMap = [];

    /// <summary>The edges of the field. The top has the smaller z.</summary>
    public readonly float fLeft = -8, fTop = -4.5f, fRight = 8, fBottom = 4.5f;

    /// <summary>Clears the positions of the last battle.</summary>
    public override void Init() => rorazPosMap.Clear();

    public bool IsInBounds(Vector3 position) => Clamp(position) == position;
    public bool IsInProjectileBounds(Vector3 position) => Clamp(position, 1) == position;

    public Vector3 Clamp(Vector3 position, float margin = 0) => new(
        Math.Clamp(position.X, fLeft - margin, fRight + margin),
        position.Y,
        Math.Clamp(position.Z, fTop - margin, fBottom + margin));

    public Vector3 GetRorazStartPosition(ePlayerType side) => new(Sign(side) * 0.5f, 0, 0);
    public Vector3 GetSummonerPosition(ePlayerType side) => new(Sign(side) * (fRight + 1), 0, Sign(side) * fTop);

    /// <summary>Returns the angles, in degrees, at which something at one position faces another.</summary>
    public static Vector3 GetDirection(Vector3 own, Vector3 target) =>
        new(0, float.RadiansToDegrees(MathF.Atan2(target.X - own.X, target.Z - own.Z)), 0);

    /// <summary>Gives each unit of a side its position in the formation. Helpers have none.</summary>
    public void RegistRoraz(List<Roraz> lineup)
    {
        foreach (var unit in lineup)
        {
            if (unit.IsFriend) continue;
            unit.orderByClass = RankIn(lineup, unit);
            rorazPosMap[unit] = PositionOf(unit, unit.orderByClass);
        }
    }

    /// <summary>Returns the unit's position in the formation, or the edge of its side if it has none.</summary>
    public Vector3 GetRorazTerrainPos(Roraz unit) =>
        rorazPosMap.TryGetValue(unit, out var position) ? position : new(unit.IsMyTeam ? fLeft : fRight, 0, 0);

    /// <summary>Returns the position that a unit will have when its side lines up again.</summary>
    public static Vector3 NextPosition(Roraz unit) => PositionOf(unit, RankIn(unit.Side.Lineup, unit));

    /// <summary>Returns the unit's rank from the front, from 0: sorted by class, with defenders in front.</summary>
    static int RankIn(List<Roraz> lineup, Roraz unit)
    {
        int ownIndex = lineup.IndexOf(unit), rank = 0;
        for (int i = 0; i < lineup.Count; i++)
        {
            if (lineup[i].IsFriend) continue;
            if (lineup[i].Class < unit.Class || lineup[i].Class == unit.Class && i < ownIndex) rank++;
        }
        return rank;
    }

    static Vector3 PositionOf(Roraz unit, int rank) => new(Sign(unit.PlayerType) * (FrontRankX + rank), 0, 0);

    public void Remove(Roraz unit) => rorazPosMap.Remove(unit);

    static int Sign(ePlayerType side) => side switch { ePlayerType._1 => -1, ePlayerType._2 => 1, _ => 0 };
}
