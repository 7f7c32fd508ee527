using System.Numerics;

namespace Game;

/// <summary>The battlefield: a flat rectangle with the player's side on negative x, and where each unit stands on it.</summary>
public sealed class Terrain : SingletonBehaviour<Terrain>
{
    const float FrontRank = 2.5f;

    readonly Dictionary<Roraz, Vector3> rorazPosMap = [];

    /// <summary>The edges of the field, where the top has the smaller z.</summary>
    public readonly float fLeft = -8, fTop = -4.5f, fRight = 8, fBottom = 4.5f;

    /// <summary>Forgets the last battle's places.</summary>
    public override void Init() => rorazPosMap.Clear();

    public bool IsInBounds(Vector3 position) => Clamp(position) == position;
    public bool IsInProjectileBounds(Vector3 position) => Clamp(position, 1) == position;

    public Vector3 Clamp(Vector3 position, float margin = 0) =>
        new(Math.Clamp(position.X, fLeft - margin, fRight + margin), position.Y, Math.Clamp(position.Z, fTop - margin, fBottom + margin));

    public Vector3 GetRorazStartPosition(ePlayerType side) => new(Sign(side) * 0.5f, 0, 0);
    public Vector3 GetSummonerPosition(ePlayerType side) => new(Sign(side) * (fRight + 1), 0, Sign(side) * fTop);

    /// <summary>The angles by which something at one place faces another.</summary>
    public static Vector3 GetDirection(Vector3 own, Vector3 target) =>
        new(0, float.RadiansToDegrees(MathF.Atan2(target.X - own.X, target.Z - own.Z)), 0);

    /// <summary>Lines one side up. A helper has no place in the line.</summary>
    public void RegistRoraz(List<Roraz> line)
    {
        foreach (var unit in line)
        {
            if (unit.IsFriend) continue;
            unit.orderByClass = RankIn(line, unit);
            rorazPosMap[unit] = PlaceOf(unit, unit.orderByClass);
        }
    }

    /// <summary>Whoever has no place in the line belongs at the edge of its side.</summary>
    public Vector3 GetRorazTerrainPos(Roraz unit) =>
        rorazPosMap.TryGetValue(unit, out var place) ? place : new(unit.IsMyTeam ? fLeft : fRight, 0, 0);

    /// <summary>Where a unit will stand once its side lines up anew.</summary>
    public static Vector3 NextPlace(Roraz unit) => PlaceOf(unit, RankIn(unit.Side.Lineup, unit));

    /// <summary>By class, defenders in front.</summary>
    static int RankIn(List<Roraz> line, Roraz unit)
    {
        int own = line.IndexOf(unit), rank = 0;
        for (int i = 0; i < line.Count; i++)
            if (!line[i].IsFriend && (line[i].Class < unit.Class || line[i].Class == unit.Class && i < own)) rank++;
        return rank;
    }

    static Vector3 PlaceOf(Roraz unit, int rank) => new(Sign(unit.PlayerType) * (FrontRank + rank), 0, 0);

    public void Forget(Roraz unit) => rorazPosMap.Remove(unit);

    static int Sign(ePlayerType side) => side switch { ePlayerType._1 => -1, ePlayerType._2 => 1, _ => 0 };
}
