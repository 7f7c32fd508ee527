using Engine;

namespace Game;

/// <summary>Time that runs out by itself: in words, or to the second where the page waits for it.</summary>
public class Countdown : Component
{
    [Text] const int DaysLeft = 337, HoursLeft = 338, MinutesLeft = 365;
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    public bool Digits;
    /// <summary>The key of a text in which the digits stand; 0 shows them alone.</summary>
    public int Words;

    [Linked] Label time = null!;

    double end;
    int shown;

    /// <summary>Raised once, when the time has run out.</summary>
    public event Action? Finished;

    public void Show(int seconds)
    {
        end = Clock.RealTime + seconds;
        Write(Math.Max(0, seconds));
    }

    protected override void OnUpdate()
    {
        int left = Math.Max(0, (int)Math.Ceiling(end - Clock.RealTime));
        if (left >= shown) return;
        Write(left);
        if (left == 0) Finished?.Invoke();
    }

    public static string InDigits(int seconds) => $"{seconds / Hour:00}:{seconds % Hour / Minute:00}:{seconds % Minute:00}";

    public static string InWords(int seconds) => seconds switch
    {
        >= Day => CommonUtil.Format(DaysLeft, seconds / Day),
        >= Hour => CommonUtil.Format(HoursLeft, seconds / Hour),
        _ => CommonUtil.Format(MinutesLeft, (seconds + Minute - 1) / Minute),
    };

    void Write(int seconds)
    {
        shown = seconds;
        if (!Digits) time.Text = InWords(seconds);
        else time.Text = Words == 0 ? InDigits(seconds) : CommonUtil.Format(Words, InDigits(seconds));
    }
}
