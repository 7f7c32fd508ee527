namespace Game;

/// <summary>One line of a ranking.</summary>
/// <param name="Rank">The rank from 1; 0 for a player without one.</param>
/// <param name="Score">The points, or another number that is ranked; null if only the order counts.</param>
/// <param name="Grade">If it is None, the player's face is shown in place of an emblem.</param>
public sealed record RankingEntry(int Rank, long? Score, EAltarGrade Grade = EAltarGrade.None);

/// <summary>The content of a ranking page: the player's own entry, and the best ones.</summary>
public sealed record RankingList(RankingEntry Mine, IEnumerable<(CUserAccount User, RankingEntry Entry)> Best);

/// <summary>When a ranking pays its rewards: every day, every Monday, or on the first of every month.</summary>
public enum ESeason { Day, Week, Month }

public static class RankingSeasons
{
    public static bool BeginsOn(this ESeason season, DateTime day) =>
        season switch { ESeason.Week => day.DayOfWeek == DayOfWeek.Monday, ESeason.Month => day.Day == 1, _ => true };

    public static int SecondsLeft(this ESeason season)
    {
        var next = DataManager.Instance.Today.AddDays(1);
        while (!season.BeginsOn(next)) next = next.AddDays(1);
        return (int)(next.AddSeconds(DataManager.DailyResetSecond) - CommonUtil.GetNowDate()).TotalSeconds;
    }
}
