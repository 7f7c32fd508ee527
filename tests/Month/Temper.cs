namespace Tests.Month;

/// <summary>How much somebody plays in the one sitting of each day.</summary>
/// <param name="Areas">How many they would like to hold.</param>
/// <param name="StagesOfWeek">Between which bounds the stages won should lie after a week, and after a month.</param>
sealed record Temper(string Name, int Stages, int Fortresses, int AltarBattles, int RankBattles, int PondRuns, int Catches, int Areas,
    Range StagesOfWeek, Range StagesOfMonth)
{
    public static readonly Temper[] All =
    [
        new("beginner", Stages: 10, Fortresses: 1, AltarBattles: 3, RankBattles: 0, PondRuns: 0, Catches: 0, Areas: 0, 22..49, 60..89),
        new("keen", Stages: 18, Fortresses: 3, AltarBattles: 3, RankBattles: 1, PondRuns: 1, Catches: 5, Areas: 5, 38..65, 89..90),
    ];
}
