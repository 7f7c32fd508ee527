namespace Tests.Month;

/// <summary>How much somebody plays in the one sitting of each day.</summary>
/// <param name="Areas">How many they would like to hold.</param>
/// <param name="SummonEvery">Days from one card summon to the next; 0 for never.</param>
/// <param name="StagesOfWeek">Between which bounds the stages won should lie after a week, and after a month.</param>
/// <param name="ChapterDays">On which day each chapter's last stage is meant to be won, through all worlds.</param>
sealed record Temper(string Name, int Stages, int Fortresses, int AltarBattles, int RankBattles, int PondRuns, int Catches, int Areas,
    int SummonEvery, Range StagesOfWeek, Range StagesOfMonth, int[] ChapterDays)
{
    public bool SkipsLessons { get; init; }

    // The first friend leaves the lessons in its last grade, so that from the second world on only the others have to
    // grow; and no boss is meant to hold anybody up for a week, which brings the chapters behind it forward.
    static readonly Temper beginner = new("beginner", Stages: 10, Fortresses: 1, AltarBattles: 3, RankBattles: 0, PondRuns: 0, Catches: 0,
        Areas: 0, SummonEvery: 0, 22..60, 45..90, ChapterDays: [1, 3, 4, 6, 8, 13, 18, 22, 34]);

    public static readonly Temper[] All =
    [
        beginner,
        beginner with { Name = "hasty", SkipsLessons = true },
        new("keen", Stages: 18, Fortresses: 3, AltarBattles: 3, RankBattles: 1, PondRuns: 1, Catches: 5, Areas: 5, SummonEvery: 7,
            35..70, 70..90, ChapterDays: [1, 2, 3, 4, 7, 10, 14, 19, 28]),
    ];
}
