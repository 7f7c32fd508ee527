namespace Game;

/// <summary>Whom a skill's row aims at.</summary>
public enum eSkillTarget { none, enemy, exceptme_myteam, myteam }

/// <summary>What targets are ranked by.</summary>
public enum eSearchAnchor { none, distance, hp, attackpower, dodgerate }

/// <summary>Near takes the lowest first; anything else the highest.</summary>
public enum eApplyAnchor { none, near, far }

public static class SkillTargets
{
    /// <summary>The first so many that still fight; equal ones stay in the order of their side.</summary>
    /// <param name="from">Where distances are measured from.</param>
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
