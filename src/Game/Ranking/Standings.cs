namespace Game;

/// <summary>One line of a ranking.</summary>
/// <param name="Place">0 for who has none.</param>
/// <param name="Figure">None where only the order counts.</param>
/// <param name="Grade">None shows the face in place of an emblem.</param>
public sealed record Standing(int Place, long? Figure, EAltarGrade Grade = EAltarGrade.None);

/// <summary>A ranking as its page shows it: the player's own line, and the best.</summary>
public sealed record Standings(Standing Mine, IEnumerable<(CUserAccount User, Standing Standing)> Best);

/// <summary>How long a ranking runs until it pays: to the next day, the next Monday, or the next first of a month.</summary>
public enum ESeason { Day, Week, Month }

public static class RankingSeasons
{
    public static bool BeginsOn(this ESeason season, DateTime day) =>
        season switch { ESeason.Week => day.DayOfWeek == DayOfWeek.Monday, ESeason.Month => day.Day == 1, _ => true };

    public static int SecondsLeft(this ESeason season)
    {
        var next = DataManager.Instance.Today.AddDays(1);
        while (!season.BeginsOn(next)) next = next.AddDays(1);
        return (int)(next.AddSeconds(DataManager.ResetAt) - CommonUtil.GetNowDate()).TotalSeconds;
    }
}
