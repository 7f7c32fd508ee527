using Game;
using QZO.TBL;

namespace Server;

/// <summary>A player that the computer plays. Team, level and ranks follow from one figure, its <see cref="Power"/>.</summary>
sealed class Rival(Rivals rivals, int number) : IPerson
{
    /// <summary>
    /// Rivals are numbered from here on, far above the numbers that accounts and monsters get one by one.
    /// </summary>
    public const long FirstSid = 2_000_000_000;

    [Text(Count = 120)] public const int FirstName = 209000001;
    public const int LeastPower = 700, MostPower = 5100;

    /// <summary>The points shown lie up to so many beside the power, and find a new aim every few days.</summary>
    const int Form = 60, FormDays = 6;

    const int LongestAbsence = 20, MonstersPerRival = 100;

    /// <summary>Never Diri: the client would take a battle for land against that one for a battle that nobody books.</summary>
    static readonly int[] summoners = [1, 2, 3, 4, 5, 7, 8];

    public int Number => number;
    public long Sid => FirstSid + number;

    /// <summary>Names that are alike stand together in their list, so it is walked in long steps.</summary>
    public string Name => TableManager.GetString(NameKey, rivals.Language);

    int NameKey => FirstName + number * 37 % Rivals.Count;

    public bool IsCalled(string name) => IsText(NameKey, name);

    /// <summary>
    /// Whether a text of the tables is this name, in any language, as friends may play in different ones.
    /// </summary>
    public static bool IsText(int key, string name) =>
        Enum.GetValues<Engine.Language>().Any(
            language => TableManager.GetString(key, language).Equals(name, StringComparison.OrdinalIgnoreCase));

    public int Avatar => summoners[number % summoners.Length];

    public int Power { get; } = (int)(number - Rivals.SettledCount is > 0 and var companion
        ? 850 + 10 * companion + 4000 * Math.Pow((double)companion / Rivals.CompanionCount, 1.5) * (1 - Math.Exp(-rivals.Age / 45))
        : LeastPower + (MostPower - LeastPower) * Math.Pow((Rivals.SettledCount - number) / (Rivals.SettledCount - 1.0), 1.7));

    public int AltarPoint
    {
        get
        {
            double time = (rivals.Now - DateTime.UnixEpoch).TotalDays / FormDays + rivals.Chance(Purpose.Form, number, draw: 1);
            var spell = (int)Math.Floor(time);
            var part = time - Math.Floor(time);
            double form = double.Lerp(rivals.Chance(Purpose.Form, number, spell),
                rivals.Chance(Purpose.Form, number, spell + 1), part * part * (3 - 2 * part));
            return Power + (int)(Form * (2 * form - 1));
        }
    }

    /// <summary>By its power, or what the cost of its team needs.</summary>
    public int Level
    {
        get
        {
            var levels = table_account_level.Data._list;
            int cost = Roster.Plain(Power, Decks.Size, Taste(0)).Sum(kind => kind._deck_cost);
            return Math.Clamp((Power - 500) / 110, (levels.Find(level => level._deck_cost_max >= cost) ?? levels[^1])._key, levels.Count);
        }
    }

    /// <summary>Somewhere on the way to the next level.</summary>
    public int Exp => (int)(rivals.Chance(Purpose.Exp, number, Level) * (TableManager.GetAccountLevel(Level)?._next_exp ?? 0));

    public DateTime LastSeen => rivals.Now.AddHours(-LongestAbsence * rivals.Chance(Purpose.Seen, number, Rivals.DayOf(rivals.Now)));

    public AccountInventoryRorazVO Agent => Team()[0];

    public List<AccountInventoryRorazVO> Team() => Team(Power);

    /// <summary>A team of this rival that is worth so many points.</summary>
    /// <param name="variant">Another number gives other creatures; 0 those of its altar deck.</param>
    public List<AccountInventoryRorazVO> Team(int points, int size = Decks.Size, int variant = 0)
    {
        var team = Roster.Build(points, size, Taste(variant));
        foreach (var (place, monster) in team.Index())
        {
            monster.sid = Sid * MonstersPerRival + place;
            monster.account_sid = Sid;
            monster.skill_order = place < Decks.Size ? place + 1 : 0;
        }
        return team;
    }

    Func<int, double> Taste(int variant) => draw => rivals.Chance(Purpose.Team, number, draw == Roster.Favourite ? 0 : variant, draw);
}
