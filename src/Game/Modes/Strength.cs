using QZO.TBL;

namespace Game;

/// <summary>What a player has to expect of a fight.</summary>
public enum EOdds { Hard, Even, Easy }

/// <summary>The one scale of all teams, in the altar's points. <c>./test balance rivals</c> holds it against real battles.</summary>
public static class Strength
{
    [Text(Count = 3)] const int FirstWord = 108060;

    /// <summary>The altar's points with which everybody begins.</summary>
    public const int FirstPoints = 1000;

    /// <summary>A team of this strength has the points with which everybody begins.</summary>
    const double Beginner = 182;

    /// <summary>So many points more are e times the strength.</summary>
    const double Scale = 4800;

    /// <summary>Among teams of all kinds a lead of so many points wins ten of eleven battles.</summary>
    public const double TenToOne = 780;

    /// <summary>Of three easy fights two are won at least, of three hard ones one at most.</summary>
    const double Easy = 0.65, Hard = 0.35;

    /// <summary>A creature's strength, and for how many it counts in its team.</summary>
    public readonly record struct Share(double Strength, int Count);

    const double PerSkillLevel = 0.008;

    const int MostMembers = 4;

    /// <summary>An empty place costs a team half its share: the others use their skills more often.</summary>
    const double EmptyPlace = 0.5;

    /// <summary>Of each class: the weight of its common creatures in grade 1.</summary>
    static readonly Dictionary<int, double> plain = table_roraz.Data._list.Where(kind => kind is { _grade: 1, _roraz_rarity: 1 })
        .GroupBy(kind => (int)kind._roraz_class).ToDictionary(kinds => kinds.Key, kinds => kinds.Average(Weight));

    // a static constructor has the tables read no sooner than they are needed
    static Strength() { }

    static double Weight(double attack, double defence, double health) => Math.Sqrt(attack * Math.Sqrt(defence * health));

    static double Weight(table_roraz.Data.Values kind) => Weight(kind._base_atk, kind._base_def, kind._base_hp);

    /// <summary>A defender counts double: the others last as long as it does.</summary>
    static Share Of(int kind, double weight, int skill) =>
        new(100 * weight / plain[kind] * (1 + PerSkillLevel * (skill - 1)), kind == (int)ERorazClass.Defender ? 2 : 1);

    /// <summary>Without awakening and cards. A common creature in grade 1 has 100.</summary>
    public static Share Of(table_roraz.Data.Values kind, int skill) => Of(kind._roraz_class, Weight(kind), skill);

    public static Share Of(CRorazData monster)
    {
        var own = monster.m_cStat;
        var cards = monster.m_cAddStat;
        return Of((int)monster.m_eClass, Weight(own.nAtk + cards.nAtk, own.nDef + cards.nDef, own.nHP + cards.nHP),
            monster.m_nSkillLevel + monster.m_nAddSkillLevel);
    }

    /// <summary>By the mean of its members; 0 for nobody. Only teams of one size compare.</summary>
    public static int Points(List<Share> team) => team.Sum(one => one.Strength * one.Count) is > 0 and var sum
        ? (int)(FirstPoints + Scale * Math.Log(sum / team.Sum(one => one.Count) / Beginner)) : 0;

    /// <param name="places">Those that the team leaves empty weaken it.</param>
    public static int Points(IEnumerable<CRorazData> team, int places = MostMembers)
    {
        List<Share> shares = [.. team.Select(Of)];
        if (shares.Count == 0) return 0;
        double filled = shares.Sum(one => one.Count);
        int empty = Math.Max(0, places - shares.Count);
        return Points(shares) + (int)(EmptyPlace * Scale * Math.Log(filled / (filled + empty)));
    }

    /// <summary>As it enters a battle.</summary>
    public static int Points(Team team) =>
        Points(team.Slots.OfType<CRorazData>().Where(static roraz => roraz.m_nKey != 0))
        + PointsOf(team.DecoBonuses.Concat(team.DeckBonuses));

    /// <summary>What the bonuses of a battle for land add, in hundredths of a percent by the name of their buff.</summary>
    public static int PointsOf(IEnumerable<KeyValuePair<string, int>> bonuses) => (int)(Scale
        * bonuses.Sum(bonus => Math.Log(1 + bonus.Value / 1e4) * bonus.Key switch
        {
            "roraz_atk_def_hp_r" => 1,
            "roraz_atk_r" or "roraz_atk_spd" => 0.5,
            "roraz_def_r" or "roraz_max_hp_r" or "roraz_cri_r" or "roraz_eva_r" => 0.25,
            "roraz_atk_range_r" => 5, // in hundredths of a metre
            _ => 0.1, // it helps against some opponents only
        }));

    /// <summary>The chance to win.</summary>
    public static double Chance(int ours, int theirs, double tenToOne = TenToOne) => 1 / (1 + Math.Pow(10, (theirs - ours) / tenToOne));

    public static EOdds Odds(int ours, int theirs) => Chance(ours, theirs) switch
    {
        < Hard => EOdds.Hard,
        > Easy => EOdds.Easy,
        _ => EOdds.Even,
    };

    /// <summary>The word for it, in its colour.</summary>
    public static string Word(this EOdds odds) => TextTint.Of(TableManager.GetString(FirstWord + (int)odds), odds switch
    {
        EOdds.Hard => "warning",
        EOdds.Easy => "good",
        _ => "ink",
    });
}
