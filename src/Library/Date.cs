namespace QizoUtilities;

/// <summary>Formats durations.</summary>
public static class Date
{
    /// <summary>
    /// Returns a text such as "1d 1h 1m 1s" with the given units, without zero parts but the seconds.
    /// </summary>
    public static string GetString(ulong inSecond, string inStrDay, string inStrHour, string inStrMinute, string inStrSecond, bool isSpace)
    {
        (ulong Number, string Word)[] parts =
            [
                (inSecond / 86400, inStrDay), (inSecond / 3600 % 24, inStrHour), (inSecond / 60 % 60, inStrMinute),
                (inSecond % 60, inStrSecond),
            ];
        return string.Join(isSpace ? " " : "",
            parts.Where((part, i) => part.Number > 0 || i == 3).Select(part => part.Number + part.Word));
    }

    /// <summary>Returns minutes and seconds without the hours, such as "02:05".</summary>
    public static string Date2(ulong inSecond) => $"{inSecond / 60 % 60:00}:{inSecond % 60:00}";
}
