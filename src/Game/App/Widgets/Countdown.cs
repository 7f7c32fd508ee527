using Engine;

namespace Game;

/// <summary>A countdown that runs automatically, shown in words or as hours, minutes and seconds.</summary>
public class Countdown : Component
{
    [Text] const int DaysLeft = 337, HoursLeft = 338, MinutesLeft = 365;
    // in seconds
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    public bool Digits;
    /// <summary>Key of a text that contains the digits; 0 shows only the digits.</summary>
    public int Words;

    [Linked] Label time = null!;

    double endTime;
    int displayedSeconds;

    /// <summary>Raised once, when the time has run out.</summary>
    public event Action? Finished;

    public void Show(int seconds)
    {
        endTime = Clock.RealTime + seconds;
        UpdateText(Math.Max(0, seconds));
    }

    protected override void OnUpdate()
    {
        int remaining = Math.Max(0, (int)Math.Ceiling(endTime - Clock.RealTime));
        if (remaining >= displayedSeconds) return;
        UpdateText(remaining);
        if (remaining == 0) Finished?.Invoke();
    }

    public static string InDigits(int seconds) =>
        $"{seconds / Hour:00}:{seconds % Hour / Minute:00}:{seconds % Minute:00}";

    public static string InWords(int seconds) => seconds switch
    {
        >= Day => CommonUtil.Format(DaysLeft, seconds / Day),
        >= Hour => CommonUtil.Format(HoursLeft, seconds / Hour),
        _ => CommonUtil.Format(MinutesLeft, (seconds + Minute - 1) / Minute),
    };

    void UpdateText(int seconds)
    {
        displayedSeconds = seconds;
        if (!Digits) time.Text = InWords(seconds);
        else time.Text = Words == 0 ? InDigits(seconds) : CommonUtil.Format(Words, InDigits(seconds));
    }
}
