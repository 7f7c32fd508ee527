using QZO.TBL;

namespace Game;

/// <summary>How hard a battle will be for the player.</summary>
public enum EOdds { Hard, Even, Easy }

/// <summary>
/// The strength of all teams on one scale, in altar points. <c>./workbench balance rivals</c> compares it with
/// simulated battles.
/// </summary>
public static class Strength
{
    [Text(Count = 3)] const int FirstWord = 108060;

    /// <summary>The altar points with which every player starts.</summary>
    public const int StartPoints = 1000;

    /// <summary>The average strength of a team that is worth <see cref="StartPoints"/>.</summary>
    const double BeginnerStrength = 182;

    /// <summary>The lead in points of a team that is e times as strong.</summary>
    const double LogScale = 4800;

    /// <summary>A lead of this many points means odds of 10 to 1, on average over all kinds of teams.</summary>
    public const double TenToOne = 780;

    /// <summary>
    /// The chance to win above which a battle is easy, and the one below which it is hard. The first is high because
    /// elements and the kinds of skills, which the chance ignores, can decide a battle.
    /// </summary>
    const double EasyChance = 0.75, HardChance = 0.35;

    /// <summary>A monster's strength, and how many members it counts as in the average of its team.</summary>
    public readonly record struct Rating(double Strength, int Count);

    const double BonusPerSkillLevel = 0.008;

    const int MaxMembers = 4;

    /// <summary>An empty slot weakens a team by half its share, as the others use their skills more often.</summary>
    const double EmptySlotWeight = 0.5;

    /// <summary>The average weight of common monsters in grade 1, by class.</summary>
    static readonly Dictionary<int, double> baseWeights = table_roraz.Data._list
        .Where(kind => kind is { _grade: 1, _roraz_rarity: 1 })
        .GroupBy(kind => (int)kind._roraz_class)
        .ToDictionary(kinds => kinds.Key, kinds => kinds.Average(Weight));

    // without a static constructor, the field above could be initialised before the tables are loaded
    static Strength() { }

    static double Weight(double attack, double defence, double health) =>
        Math.Sqrt(attack * Math.Sqrt(defence * health));

    static double Weight(table_roraz.Data.Values kind) => Weight(kind._base_atk, kind._base_def, kind._base_hp);

    /// <summary>Rates a monster. A defender counts as two, because the others survive while it does.</summary>
    static Rating Of(ERorazClass monsterClass, double weight, int skillLevel) =>
        new(100 * weight / baseWeights[(int)monsterClass] * (1 + BonusPerSkillLevel * (skillLevel - 1)),
            monsterClass == ERorazClass.Defender ? 2 : 1);

    /// <summary>Rates a kind of monster without awakening and cards. A common one in grade 1 has about 100.</summary>
    public static Rating Of(table_roraz.Data.Values kind, int skillLevel) =>
        Of((ERorazClass)kind._roraz_class, Weight(kind), skillLevel);

    public static Rating Of(CRorazData monster)
    {
        var own = monster.m_cStat;
        var cards = monster.m_cAddStat;
        return Of(monster.m_eClass, Weight(own.nAtk + cards.nAtk, own.nDef + cards.nDef, own.nHP + cards.nHP),
            monster.m_nSkillLevel + monster.m_nAddSkillLevel);
    }

    /// <summary>Rates a team by its average member; 0 if empty. Only comparable between teams of equal size.</summary>
    public static int Points(List<Rating> team) => team.Sum(one => one.Strength * one.Count) is > 0 and var sum
        ? (int)(StartPoints + LogScale * Math.Log(sum / team.Sum(one => one.Count) / BeginnerStrength)) : 0;

    /// <param name="slotCount">The slots of the deck. Empty ones weaken the team.</param>
    public static int Points(IEnumerable<CRorazData> team, int slotCount = MaxMembers)
    {
        List<Rating> ratings = [.. team.Select(Of)];
        if (ratings.Count == 0) return 0;
        double filled = ratings.Sum(one => one.Count);
        int empty = Math.Max(0, slotCount - ratings.Count);
        return Points(ratings) + (int)(EmptySlotWeight * LogScale * Math.Log(filled / (filled + empty)));
    }

    /// <summary>Rates a team as it enters a battle, with the bonuses of a battle for land.</summary>
    public static int Points(Team team) =>
        Points(team.Slots.OfType<CRorazData>().Where(static roraz => roraz.m_nKey != 0))
        + BonusPoints(team.DecoBonuses.Concat(team.DeckBonuses));

    /// <summary>
    /// Returns the points that the bonuses of a battle for land add. The bonuses are in 1/10000, by the name of the
    /// buff.
    /// </summary>
    public static int BonusPoints(IEnumerable<KeyValuePair<string, int>> bonuses) => (int)(LogScale
        * bonuses.Sum(bonus => Math.Log(1 + bonus.Value / 1e4) * bonus.Key switch
        {
            "roraz_atk_def_hp_r" => 1,
            "roraz_atk_r" or "roraz_atk_spd" => 0.5,
            "roraz_def_r" or "roraz_max_hp_r" or "roraz_cri_r" or "roraz_eva_r" => 0.25,
            "roraz_atk_range_r" => 5, // in 1/100 m
            _ => 0.1, // the others only help against some opponents
        }));

    /// <summary>Returns the chance to win, from 0 to 1.</summary>
    public static double Chance(int ours, int theirs) => 1 / (1 + Math.Pow(10, (theirs - ours) / TenToOne));

    public static EOdds Odds(int ours, int theirs) => Chance(ours, theirs) switch
    {
        < HardChance => EOdds.Hard,
        > EasyChance => EOdds.Easy,
        _ => EOdds.Even,
    };

    /// <summary>Returns the word for the odds, in its colour.</summary>
    public static string Word(this EOdds odds)
    {
        string colour = odds switch
        {
            EOdds.Hard => "warning",
            EOdds.Easy => "good",
            _ => "ink",
        };
        return TextTint.Of(TableManager.GetString(FirstWord + (int)odds), colour);
    }
}
