namespace Content;

/// <summary>The range in which a result should be.</summary>
sealed record TargetRange(string Quantity, float Min, float Max, string Format = "0%")
{
    // The duration of a battle at normal speed, from the first banner to the result.
    public static readonly TargetRange Duration = new("seconds", 40, 90, "0");
    public static readonly TargetRange BossDuration = Duration with { Max = 150 };

    // With the team that a player has at that point.
    public static readonly TargetRange Wins = new("wins", 0.75f, 1);
    public static readonly TargetRange BossWins = Wins with { Min = 0.5f };
    public static readonly TargetRange RivalWins = new("wins", 0.3f, 0.9f);

    // From the second world on, each stage requires a few more upgrades, and the third world takes weeks. If a chapter
    // were easy up to its boss, the boss would be a wall. A player who is stuck for days can still pay for a revival.
    public static readonly TargetRange SecondWorldWins = Wins with { Min = 0.3f };
    public static readonly TargetRange ThirdWorldWins = Wins with { Min = 0.15f };

    /// <summary>Against a boss that ends a chapter and requires upgrades, with a helper. Some may take days.</summary>
    public static readonly TargetRange ChapterBossWins = new("wins", 0.15f, 0.9f);

    /// <summary>
    /// Against the last boss of the adventure, with all skills at their highest level. Beating it is meant to take
    /// weeks of daily attempts. Also used for the last boss of the castle.
    /// </summary>
    public static readonly TargetRange LastBossWins = new("wins", 0.05f, 0.3f);

    /// <summary>Against a rival that the game shows as a hard, even or easy opponent.</summary>
    public static readonly TargetRange HardFight = new("wins", 0, 0.45f);
    public static readonly TargetRange EvenFight = new("wins", 0.35f, 0.7f);
    public static readonly TargetRange EasyFight = new("wins", 0.75f, 1);

    /// <summary>For a new account at the altar: a beginner wins most matches.</summary>
    public static readonly TargetRange FirstMatches = new("wins", 0.65f, 0.85f);

    // Cleared rooms of the castle without reserves and potions, for a new account and for the team that ends the
    // adventure.
    public static readonly TargetRange NewAccountRooms = new("rooms", 2, 4, "0.0");
    public static readonly TargetRange FinalTeamRooms = NewAccountRooms with { Min = 8, Max = 15 };

    /// <summary>
    /// For three stars, a battle must be won in half of the time limit. The team that a player has there just manages
    /// this; a weaker one does not.
    /// </summary>
    public static readonly TargetRange ClockUsed = new("fraction of the time limit", 0.2f, 0.5f);

    /// <summary>
    /// Against the last boss of a chapter, with the team that ended the previous one. The second range is for later
    /// worlds, where a new grade takes longer than a chapter.
    /// </summary>
    public static readonly TargetRange WinsWithPreviousTeam = new("wins with the previous team", 0, 0.4f);
    public static readonly TargetRange LaterWinsWithPreviousTeam = WinsWithPreviousTeam with { Max = 0.7f };

    // For the team of a new account, in the first five stages and in the sixth.
    public static readonly TargetRange HealthInFirstStages = new("health left", 0.7f, 1);
    public static readonly TargetRange HealthInSixthStage = new("health left", 0.25f, 0.6f);
    public static readonly TargetRange WinsWithoutTap = new("wins without a tap", 1, 1);

    // The chance to catch a creature on the first account level, with an empty and with a full gauge.
    public static readonly TargetRange CatchChance = new("chance", 0.15f, 0.65f);
    public static readonly TargetRange FullGaugeCatchChance = CatchChance with { Min = 0.6f, Max = 0.95f };

    /// <summary>For a creature or skill in duels of equal teams. Rare creatures should be near the top.</summary>
    public static readonly TargetRange DuelWins = new("wins", 0.4f, 0.62f);
    public static readonly TargetRange ClassDuelWins = DuelWins with { Min = 0.45f, Max = 0.55f };

    /// <summary>For teams with three of a kind: a set makes up for the limited choice.</summary>
    public static readonly TargetRange SetWins = new("wins", 0.45f, 0.65f);

    /// <summary>For a player with perfect timing against an equal team on auto.</summary>
    public static readonly TargetRange PerfectTiming = new("wins", 0.78f, 0.88f);
    /// <summary>How many more battles a good tap wins than a missed one.</summary>
    public static readonly TargetRange TapGain = new("more wins than a missed ring", 0.02f, 0.1f);

    /// <summary>Against the same team without a certain skill. A useless skill wins half at most.</summary>
    public static readonly TargetRange SkillWins = new("wins against the same team without it", 0.55f, 1);

    /// <summary>
    /// For a leader skill, in teams that suit it, against equal teams without it. Each should be the best choice for
    /// some team, and none should win battles on its own.
    /// </summary>
    public static readonly TargetRange LeaderSkillWins = SkillWins with { Min = 0.54f, Max = 0.68f };

    /// <summary>Returns a message if the result is outside the range, and nothing otherwise.</summary>
    public IEnumerable<string> Check(string name, float value) => value >= Min && value <= Max ? []
        : [$"{name}: {Quantity} {value.ToString(Format)}, should be {Min.ToString(Format)} to {Max.ToString(Format)}"];
}
