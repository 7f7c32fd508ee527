namespace Game;

/// <summary>The side that a skill's row aims at.</summary>
public enum eSkillTarget { none, enemy, exceptme_myteam, myteam }

/// <summary>The criterion by which targets are ranked.</summary>
public enum eSearchAnchor { none, distance, hp, attackpower, dodgerate }

/// <summary>Near puts the lowest value first, anything else the highest.</summary>
public enum eApplyAnchor { none, near, far }

public static class SkillTargets
{
    /// <summary>Returns the first units in the ranking that still fight. Ties keep their order.</summary>
    /// <param name="from">The position from which distances are measured.</param>
    public static List<Roraz> Rank(IEnumerable<Roraz> units, eSearchAnchor anchor, eApplyAnchor order, int count,
        System.Numerics.Vector3 from)
    {
        if (anchor is <= eSearchAnchor.none or > eSearchAnchor.dodgerate) return [];
        float sign = order == eApplyAnchor.near ? 1 : -1;
        return [.. units.Where(static unit => unit.IsFighting).OrderBy(unit => sign * anchor switch
        {
            eSearchAnchor.distance => (unit.Position - from).Length(),
            eSearchAnchor.hp => unit.HealthRatio,
            eSearchAnchor.attackpower => unit.AttackPower,
            _ => unit.DodgeRate,
        }).Take(count)];
    }
}
