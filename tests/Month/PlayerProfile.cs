namespace Tests.Month;

/// <summary>How much a simulated player plays each day.</summary>
/// <param name="Areas">How many areas the player wants to own.</param>
/// <param name="SummonInterval">Days from one card summon to the next; 0 for never.</param>
/// <param name="StagesAfterWeek">The target range of stages won after a week. StagesAfterMonth is the same after a
/// month.</param>
/// <param name="ChapterDays">The intended day for the last stage of each chapter, in all worlds.</param>
sealed record PlayerProfile(string Name, int Stages, int Fortresses, int AltarBattles, int RankBattles, int PondRuns, int Catches, int Areas,
    int SummonInterval, Range StagesAfterWeek, Range StagesAfterMonth, int[] ChapterDays)
{
    public bool SkipsLessons { get; init; }

    // The first monster is fully grown after the lessons, so from the second world on only the others have to grow. No
    // boss should stop a player for a week, which brings the later chapters forward.
    static readonly PlayerProfile beginner = new("beginner", Stages: 10, Fortresses: 1, AltarBattles: 3, RankBattles: 0, PondRuns: 0, Catches: 0,
        Areas: 0, SummonInterval: 0, 22..60, 45..90, ChapterDays: [1, 3, 4, 6, 8, 13, 18, 22, 34]);

    public static readonly PlayerProfile[] All =
    [
        beginner,
        beginner with { Name = "hasty", SkipsLessons = true },
        new("keen", Stages: 18, Fortresses: 3, AltarBattles: 3, RankBattles: 1, PondRuns: 1, Catches: 5, Areas: 5, SummonInterval: 7,
            35..70, 70..90, ChapterDays: [1, 2, 3, 4, 7, 10, 14, 19, 28]),
    ];
}
