namespace Content;

/// <summary>Between which bounds a figure should lie.</summary>
sealed record Aim(string What, float Least, float Most, string Format = "0%")
{
    // At normal speed, from the first banner to the result.
    public static readonly Aim Length = new("seconds", 40, 90, "0");
    public static readonly Aim BossLength = Length with { Most = 150 };

    // With the team that a player has there.
    public static readonly Aim Wins = new("wins", 0.75f, 1);
    public static readonly Aim BossWins = Wins with { Least = 0.5f };
    public static readonly Aim RivalWins = new("wins", 0.3f, 0.9f);

    // From the second world on each stage asks for a little more growth, and the third is the work of weeks: a chapter
    // that waves its guests through to its boss is a wall. Whom a stage holds up for days can still pay for a revival.
    public static readonly Aim LaterWins = Wins with { Least = 0.3f };
    public static readonly Aim LastWorldWins = Wins with { Least = 0.15f };

    /// <summary>
    /// Against a boss that ends a chapter and asks for growth, with a helper: some are meant to hold a player up for
    /// days.
    /// </summary>
    public static readonly Aim WallWins = new("wins", 0.15f, 0.9f);

    /// <summary>
    /// Against the last boss, with all skills mastered. Beating it is meant to take weeks of daily tries.
    /// </summary>
    public static readonly Aim LastBossWins = new("wins", 0.05f, 0.3f);

    /// <summary>Against a rival of whom the page says so.</summary>
    public static readonly Aim HardFight = new("wins", 0, 0.45f);
    public static readonly Aim EvenFight = new("wins", 0.35f, 0.7f);
    public static readonly Aim EasyFight = new("wins", 0.75f, 1);

    /// <summary>Of a new account at the altar: a beginner mostly wins.</summary>
    public static readonly Aim FirstMatches = new("wins", 0.65f, 0.85f);

    // In the castle without reserves and potions: of a new account, and of the team that ends the adventure.
    public static readonly Aim FirstRooms = new("rooms", 2, 4, "0.0");
    public static readonly Aim LastRooms = FirstRooms with { Least = 8, Most = 15 };

    /// <summary>Three stars take at most half of the time. That team just earns them; a weaker one does not.</summary>
    public static readonly Aim ClockUsed = new("share of the time limit", 0.2f, 0.5f);

    /// <summary>
    /// Against the last boss of a chapter, with the team that beat the one before. From the second world on a grade
    /// takes longer than a chapter.
    /// </summary>
    public static readonly Aim WinsWithoutGrowth = new("wins without growth", 0, 0.4f);
    public static readonly Aim WinsWithLittleGrowth = WinsWithoutGrowth with { Most = 0.7f };

    // Of a new account's team, in the first five stages and in the sixth.
    public static readonly Aim Unharmed = new("health left", 0.7f, 1);
    public static readonly Aim Felt = new("health left", 0.25f, 0.6f);
    public static readonly Aim WinsUntouched = new("wins without a tap", 1, 1);

    // Of a catch, by the kind of creature: before the fight, and with a full gauge.
    public static readonly Aim FirstChances = new("chance", 0.15f, 0.65f);
    public static readonly Aim FullGauge = FirstChances with { Least = 0.6f, Most = 0.95f };

    /// <summary>Of the duels between equals in which a creature or a skill takes part. Rare ones are meant to be near the top.</summary>
    public static readonly Aim FairShare = new("wins", 0.4f, 0.62f);
    public static readonly Aim FairClass = FairShare with { Least = 0.45f, Most = 0.55f };

    /// <summary>Of teams with three of a kind: a set makes up for the free choice that it costs.</summary>
    public static readonly Aim FairSet = new("wins", 0.45f, 0.65f);

    /// <summary>Of who times every skill perfectly, against an even team on auto; and by how much any tap is better than none.</summary>
    public static readonly Aim PerfectTiming = new("wins", 0.78f, 0.88f);
    public static readonly Aim TapGain = new("more wins than a missed ring", 0.02f, 0.1f);

    /// <summary>Of a team against its likeness that does without one skill. A skill that does nothing wins half at most.</summary>
    public static readonly Aim Helps = new("wins against the same team without it", 0.55f, 1);

    /// <summary>
    /// The same for a leader skill, in the teams that it is made for: each is somebody's best choice, and none wins by
    /// itself.
    /// </summary>
    public static readonly Aim Leads = Helps with { Least = 0.54f, Most = 0.68f };

    /// <summary>A line if the figure strays, or none.</summary>
    public IEnumerable<string> Check(string who, float figure) => figure >= Least && figure <= Most ? []
        : [$"{who}: {What} {figure.ToString(Format)}, should be {Least.ToString(Format)} to {Most.ToString(Format)}"];
}
