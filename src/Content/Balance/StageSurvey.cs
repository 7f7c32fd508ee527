using Game;

namespace Content;

/// <summary>All adventure stages with the player's team; some also with an older one or without a tap.</summary>
sealed class StageSurvey(Career career) : ISurvey
{
    /// <summary>The number of first stages that barely harm a new account's team and need no tap to win.</summary>
    public const int EasyStages = 5;
    /// <summary>The number of stages at the start of each chapter in which three stars are easy to get.</summary>
    const int EasyStarStages = 3;

    /// <param name="WithoutTap">The battle without a tap; null if not tested.</param>
    /// <param name="WithPreviousTeam">The battle with the previous chapter's final team; null if not tested.</param>
    sealed record Line(CStageData Stage, Party Party, Trial Trial, Trial? WithoutTap, Trial? WithPreviousTeam);

    readonly List<Line> lines =
        [.. career.Stages.Select((entry, number) => Plan(career, entry.Stage, entry.Party, number))];

    public IEnumerable<Trial> Trials =>
    [
        .. lines.Select(line => line.Trial),
        .. lines.Select(line => line.WithoutTap ?? line.WithPreviousTeam).OfType<Trial>(),
    ];

    static Line Plan(Career career, CStageData stage, Party party, int number)
    {
        // The first chapter of a world is easy. The others end in a close battle, which needs more seeds to measure.
        var needsUpgrades = stage.nChapter > 1 && stage.nStage == career.ChapterLength;
        var seeds = Trial.Seeds * (needsUpgrades ? 4 : 1);
        if (number == career.Stages.Count - 1) party = party.WithMaxSkills;
        return new(stage, party, new(With(party), seeds),
            WithoutTap: number < EasyStages ? new(With(party)) { IsManual = true } : null,
            WithPreviousTeam: needsUpgrades
                ? new(With(career.AtEndOf(number / career.ChapterLength)), seeds)
                : null);

        // players take a helper to a close battle, whose leader skill works even on auto
        Func<BattleSetup> With(Party mine) => () =>
            BattleSetup.Adventure(stage.nKey, mine.Team()) with
            {
                Helper = needsUpgrades ? mine.Helper.ToRorazData() : null,
            };
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"stage",-22}{Party.Heading} {Trial.Heading} clock");
        List<string> outOfRange = [];
        foreach (var (number, (stage, party, trial, withoutTap, withPreviousTeam)) in lines.Index())
        {
            var bossMark = stage.IsExistBoss ? " boss" : "";
            var name = $"world {(int)stage.eType}, {stage.nChapter}-{stage.nStage}{bossMark}";
            var comparison = withoutTap != null ? $"  without a tap {withoutTap}"
                : withPreviousTeam != null ? $"  with the previous team{withPreviousTeam}"
                : "";
            Console.WriteLine($"{name,-22}{party} {trial} {trial.ClockUsed,5:0%}{comparison}");
            var wins = number == lines.Count - 1 ? TargetRange.LastBossWins
                : withPreviousTeam != null ? TargetRange.ChapterBossWins
                : stage.eType switch
                {
                    EWorldType.Maniac => TargetRange.ThirdWorldWins,
                    EWorldType.Hard => TargetRange.SecondWorldWins,
                    _ => null,
                };
            outOfRange.AddRange(Check(name, stage, trial, wins));
            if (number <= EasyStages)
            {
                var health = number < EasyStages ? TargetRange.HealthInFirstStages : TargetRange.HealthInSixthStage;
                outOfRange.AddRange(health.Check(name, trial.Health));
            }
            if (withoutTap != null)
                outOfRange.AddRange(TargetRange.WinsWithoutTap.Check(name, withoutTap.Wins));
            if (withPreviousTeam != null)
            {
                var target = stage.eType == EWorldType.Normal
                    ? TargetRange.WinsWithPreviousTeam
                    : TargetRange.LaterWinsWithPreviousTeam;
                outOfRange.AddRange(target.Check(name, withPreviousTeam.Wins));
            }
        }
        return outOfRange;
    }

    /// <summary>Checks a battle with waves against the target ranges that all of them have in common.</summary>
    public static IEnumerable<string> Check(string name, CStageData stage, Trial trial, TargetRange? wins = null) =>
    [
        .. (stage.IsExistBoss ? TargetRange.BossDuration : TargetRange.Duration).Check(name, trial.Seconds),
        .. (wins ?? (stage.IsExistBoss ? TargetRange.BossWins : TargetRange.Wins)).Check(name, trial.Wins),
        .. (stage.nStage is > 0 and <= EasyStarStages ? TargetRange.ClockUsed with { Min = 0 } : TargetRange.ClockUsed)
            .Check(name, trial.ClockUsed),
    ];
}
