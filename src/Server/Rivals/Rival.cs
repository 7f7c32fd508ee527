using Game;
using QZO.TBL;

namespace Server;

/// <summary>
/// A computer-controlled player (bot). Its team, level and ranks are computed from one number, its
/// <see cref="Power"/>.
/// </summary>
sealed class Rival(Rivals rivals, int number) : IPerson
{
    /// <summary>Rivals have sids above this, far from those that accounts and monsters get one by one.</summary>
    public const long FirstSid = 2_000_000_000;

    [Text(Count = 120)] public const int FirstName = 209000001;
    public const int MinPower = 700, MaxPower = 5100;

    /// <summary>How far the altar points drift from the power, and in how many days they reach a new value.</summary>
    const int PointDrift = 60, DriftDays = 6;

    const int MaxAbsenceHours = 20, MonstersPerRival = 100;

    /// <summary>Avatars of rivals, without Diri (6): she stands for land without an owner.</summary>
    static readonly int[] summoners = [1, 2, 3, 4, 5, 7, 8];

    /// <summary>
    /// The order in which the classes use their skills. Heals take longest to be ready, and all later skills wait for
    /// them.
    /// </summary>
    static readonly ERorazClass[] skillTurns =
        [ERorazClass.Attacker, ERorazClass.LongRange, ERorazClass.Defender, ERorazClass.Supporter];

    public int Number => number;
    public long Sid => FirstSid + number;

    public string Name => TableManager.GetString(NameKey, rivals.Language);

    /// <summary>The table's first 30 names are the most varied; steps of 37 spread them over all rivals.</summary>
    int NameKey => FirstName + number * 37 % Rivals.Count;

    public bool IsCalled(string name) => IsText(NameKey, name);

    /// <summary>True if a table's text equals a name in any language: friends may play in different ones.</summary>
    public static bool IsText(int key, string name) =>
        Enum.GetValues<Engine.Language>().Any(
            language => TableManager.GetString(key, language).Equals(name, StringComparison.OrdinalIgnoreCase));

    public int Avatar => summoners[number % summoners.Length];

    // settled rivals go from MaxPower down to MinPower; companions grow with the age of the world, most of it in the
    // first 45 days of play
    public int Power { get; } = (int)(number - Rivals.SettledCount is > 0 and var companion
        ? 850 + 10 * companion + 4000 * Math.Pow((double)companion / Rivals.CompanionCount, 1.5) * (1 - Math.Exp(-rivals.Age / 45))
        : MinPower + (MaxPower - MinPower) * Math.Pow((Rivals.SettledCount - number) / (Rivals.SettledCount - 1.0), 1.7));

    public int AltarPoint
    {
        get
        {
            double time = (rivals.Now - DateTime.UnixEpoch).TotalDays / DriftDays
                + rivals.Chance(Purpose.Form, number, roll: 1);
            var period = (int)Math.Floor(time);
            var fraction = time - Math.Floor(time);
            double drift = double.Lerp(rivals.Chance(Purpose.Form, number, period),
                rivals.Chance(Purpose.Form, number, period + 1), fraction * fraction * (3 - 2 * fraction));
            return Power + (int)(PointDrift * (2 * drift - 1));
        }
    }

    /// <summary>The level that fits its power, but high enough for the deck cost of its team.</summary>
    public int Level
    {
        get
        {
            var levels = table_account_level.Data._list;
            int cost = Roster.ChooseMonsters(Power, Decks.Size, RandomFor(0)).Sum(kind => kind._deck_cost);
            var lowest = levels.Find(level => level._deck_cost_max >= cost) ?? levels[^1];
            return Math.Clamp((Power - 500) / 110, lowest._key, levels.Count);
        }
    }

    /// <summary>A random part of what the next level takes.</summary>
    public int Exp =>
        (int)(rivals.Chance(Purpose.Exp, number, Level) * (TableManager.GetAccountLevel(Level)?._next_exp ?? 0));

    public DateTime LastSeen =>
        rivals.Now.AddHours(-MaxAbsenceHours * rivals.Chance(Purpose.Seen, number, Rivals.DayNumber(rivals.Now)));

    public AccountInventoryRorazVO Representative => Team()[0];

    public List<AccountInventoryRorazVO> Team() => Team(Power);

    /// <summary>Returns a team of this rival with the given strength.</summary>
    /// <param name="variant">Each number gives other monsters; 0 gives those of the altar team.</param>
    public List<AccountInventoryRorazVO> Team(int points, int size = Decks.Size, int variant = 0)
    {
        var team = Roster.Build(points, size, RandomFor(variant));
        foreach (var (slot, monster) in team.Index())
        {
            monster.sid = Sid * MonstersPerRival + slot;
            monster.account_sid = Sid;
            monster.skill_order = 1 + Array.IndexOf(skillTurns, Player.ToRorazData(monster).m_eClass);
        }
        return team;
    }

    Func<int, double> RandomFor(int variant) =>
        roll => rivals.Chance(Purpose.Team, number, roll == Roster.Favourite ? 0 : variant, roll);
}
