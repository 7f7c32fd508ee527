using System.Globalization;

namespace Game;

/// <summary>Helpers that the whole game shares.</summary>
public static partial class CommonUtil
{
    /// <summary>
    /// Returns the current time of the server, which applies to all dates of the game. It is DateTime.MinValue until
    /// the server has sent it, so that nothing has begun or ended.
    /// </summary>
    public static DateTime GetNowDate() =>
        Date(DataManager.Instance.SERVER_TIME)?.AddSeconds(DataManager.Instance.SERVER_LAST_TIME) ?? DateTime.MinValue;

    /// <summary>Returns the whole seconds until a date, negative once it is past.</summary>
    public static int GetRemainTime(string date) => Seconds(GetNowDate(), Date(date));

    /// <summary>Returns the whole seconds since a date.</summary>
    public static int GetLastTime(string date) => Seconds(Date(date), GetNowDate());

    /// <summary>Returns the whole seconds between two dates.</summary>
    public static int GetTotalTime(string startDate, string endDate) => Seconds(Date(startDate), Date(endDate));

    /// <summary>Returns the whole seconds until a time in milliseconds since 1970 on the server's clock.</summary>
    public static int GetRemainTimeFromMilliSeconds(long time) =>
        (int)(time / 1000.0 - (GetNowDate() - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>Returns true if a date has been reached; false if it is not a date.</summary>
    public static bool IsEndTime(string endDate) => Date(endDate) <= GetNowDate();

    /// <summary>Returns 1 for Sunday to 7 for Saturday.</summary>
    public static int GetNowDayOfWeek() => (int)GetNowDate().DayOfWeek + 1;

    /// <summary>Returns a time of day in seconds.</summary>
    public static int GetTimeSpanStringToInt(string date) =>
        TimeSpan.TryParse(date, CultureInfo.InvariantCulture, out var time)
            ? time.Hours * 3600 + time.Minutes * 60 + time.Seconds
            : 0;

    internal static DateTime? Date(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date) ? date : null;

    static int Seconds(DateTime? from, DateTime? to) => (int)((to - from)?.TotalSeconds ?? 0);
}
