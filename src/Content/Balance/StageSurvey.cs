using Game;

namespace Content;

/// <summary>The adventure: every stage with the team that comes to it, and some also with less than that.</summary>
sealed class StageSurvey(Career career) : ISurvey
{
    /// <summary>So many stages leave a new account's team unharmed, and are won without a tap.</summary>
    public const int Gentle = 5;
    /// <summary>A chapter's first stages give their stars away.</summary>
    const int Restful = 3;

    /// <param name="Idle">Without a tap.</param>
    /// <param name="Ungrown">With the team that ended the chapter before.</param>
    sealed record Line(CStageData Stage, Party Party, Trial Trial, Trial? Idle, Trial? Ungrown);

    readonly List<Line> lines = [.. career.Stages.Select((at, number) => Plan(career, at.Stage, at.Party, number))];

    public IEnumerable<Trial> Trials =>
        [.. lines.Select(line => line.Trial), .. lines.Select(line => line.Idle ?? line.Ungrown).OfType<Trial>()];

    static Line Plan(Career career, CStageData stage, Party party, int number)
    {
        // The first chapter of a world is a rest. The others end in a battle whose outcome is open, which takes more seeds to tell.
        var asksForGrowth = stage.nChapter > 1 && stage.nStage == career.ChapterLength;
        var seeds = Trial.Seeds * (asksForGrowth ? 4 : 1);
        if (number == career.Stages.Count - 1) party = party.Mastered;
        return new(stage, party, new(With(party), seeds),
            Idle: number < Gentle ? new(With(party)) { Untouched = true } : null,
            Ungrown: asksForGrowth ? new(With(career.AtEndOf(number / career.ChapterLength)), seeds) : null);

        // nobody goes alone to an open battle, and a helper's leader skill counts even on auto
        Func<BattleOrder> With(Party mine) => () =>
            BattleOrder.Adventure(stage.nKey, mine.Team()) with { Helper = asksForGrowth ? mine.Helper.Hatch() : null };
    }

    public IEnumerable<string> Report()
    {
        Console.WriteLine($"\n{"stage",-22}{Party.Heading} {Trial.Heading} clock");
        List<string> strays = [];
        foreach (var (number, (stage, party, trial, idle, ungrown)) in lines.Index())
        {
            var name = $"world {(int)stage.eType}, {stage.nChapter}-{stage.nStage}{(stage.IsExistBoss ? " boss" : "")}";
            var beside = idle != null ? $"  without a tap {idle}" : ungrown != null ? $"  without growth{ungrown}" : "";
            Console.WriteLine($"{name,-22}{party} {trial} {trial.ClockUsed,5:0%}{beside}");
            var wins = number == lines.Count - 1 ? Aim.LastBossWins
                : ungrown != null ? Aim.WallWins
                : stage.eType switch
                {
                    EWorldType.Maniac => Aim.LastWorldWins,
                    EWorldType.Hard => Aim.LaterWins,
                    _ => null,
                };
            strays.AddRange(Check(name, stage, trial, wins));
            if (number <= Gentle)
                strays.AddRange((number < Gentle ? Aim.Unharmed : Aim.Felt).Check(name, trial.Health));
            if (idle != null)
                strays.AddRange(Aim.WinsUntouched.Check(name, idle.Wins));
            if (ungrown != null)
            {
                var aim = stage.eType == EWorldType.Normal ? Aim.WinsWithoutGrowth : Aim.WinsWithLittleGrowth;
                strays.AddRange(aim.Check(name, ungrown.Wins));
            }
        }
        return strays;
    }

    /// <summary>The aims of every battle of waves.</summary>
    public static IEnumerable<string> Check(string name, CStageData stage, Trial trial, Aim? wins = null) =>
    [
        .. (stage.IsExistBoss ? Aim.BossLength : Aim.Length).Check(name, trial.Seconds),
        .. (wins ?? (stage.IsExistBoss ? Aim.BossWins : Aim.Wins)).Check(name, trial.Wins),
        .. (stage.nStage is > 0 and <= Restful ? Aim.ClockUsed with { Least = 0 } : Aim.ClockUsed).Check(name, trial.ClockUsed),
    ];
}
