using Game;
using QZO.TBL;

namespace Server;

/// <summary>The one scale of all teams, in the altar's points. <c>./test balance rivals</c> holds it against real battles.</summary>
static class Strength
{
    /// <summary>A team of this strength has the points with which everybody begins.</summary>
    const double Beginner = 160;

    /// <summary>So many points more are e times the strength.</summary>
    const double Scale = 4300;

    /// <summary>A lead of so many points wins ten of eleven battles.</summary>
    const double TenToOne = 400;

    const double PerSkillLevel = 0.008;

    /// <summary>Of each class: the weight of its common creatures in grade 1.</summary>
    static readonly Dictionary<int, double> plain = table_roraz.Data._list.Where(kind => kind is { _grade: 1, _roraz_rarity: 1 })
        .GroupBy(kind => (int)kind._roraz_class).ToDictionary(kinds => kinds.Key, kinds => kinds.Average(Weight));

    // a static constructor has the tables read no sooner than they are needed
    static Strength() { }

    static double Weight(double attack, double defence, double health) => Math.Sqrt(attack * Math.Sqrt(defence * health));

    static double Weight(table_roraz.Data.Values kind) => Weight(kind._base_atk, kind._base_def, kind._base_hp);

    static double Of(int kind, double weight, int skill) => 100 * weight / plain[kind] * (1 + PerSkillLevel * (skill - 1));

    /// <summary>Without awakening and cards. A common creature in grade 1 has 100.</summary>
    public static double Of(table_roraz.Data.Values kind, int skill) => Of(kind._roraz_class, Weight(kind), skill);

    public static double Of(CRorazData monster)
    {
        var (own, cards) = (monster.m_cStat, monster.m_cAddStat);
        return Of((int)monster.m_eClass, Weight(own.nAtk + cards.nAtk, own.nDef + cards.nDef, own.nHP + cards.nHP), monster.m_nSkillLevel);
    }

    /// <summary>By the mean of its members; 0 for nobody. Only teams of one size compare.</summary>
    public static int Points(IEnumerable<double> strengths) =>
        strengths.DefaultIfEmpty().Average() is > 0 and var mean ? (int)(Altar.FirstPoints + Scale * Math.Log(mean / Beginner)) : 0;

    /// <param name="places">Those that the team leaves empty count as nothing.</param>
    public static int Points(IEnumerable<AccountInventoryRorazVO> team, int places = Decks.Size)
    {
        List<double> strengths = [.. team.Select(monster => Of(Player.Described(monster)))];
        return Points(strengths.Concat(new double[Math.Max(0, places - strengths.Count)]));
    }

    /// <summary>The chance to win.</summary>
    public static double Chance(int ours, int theirs) => 1 / (1 + Math.Pow(10, (theirs - ours) / TenToOne));
}
