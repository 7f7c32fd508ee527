namespace Game;

public enum eSpiritGrade { none, good, perfect }

/// <summary>
/// The ring that closes after a tap on a portrait. The timing of a second tap is the accuracy of the skill, and
/// several perfect ones in a row make it stronger.
/// </summary>
public sealed class TimingCircle
{
    public const float fDuration = 3, PerfectFrom = 0.405f, PerfectUntil = 0.445f;
    const float NearBandFrom = 0.35f, LessonAccuracy = 0.437f, BonusPerCombo = 0.05f;
    public const int MaxCombo = 5;

    float fAccumTime;

    /// <summary>True while it waits for its tap.</summary>
    public bool IsOpen { get; private set; }
    /// <summary>How far the ring has closed, from 0 to 1.</summary>
    public float Progress => fAccumTime / fDuration;
    /// <summary>How far the last ring had closed at the tap, from 0 to 1; 0 without a tap.</summary>
    public float fAccuracy { get; private set; }
    public eSpiritGrade Grade { get; private set; }
    /// <summary>Number of perfect taps in a row. After the fifth, it starts again at 1.</summary>
    public int nSpiritCombo { get; private set; }
    /// <summary>The fraction that the combo adds to the damage and duration of the current skill.</summary>
    public float ComboBonus => nSpiritCombo * BonusPerCombo;

    /// <summary>True if a lesson has opened it: the ring waits in the golden band, and any tap is perfect.</summary>
    public bool IsUsedTutorial { get; private set; }
    public bool IsNearBand => Progress > NearBandFrom;
    /// <summary>True while a lesson explains the ring, which stands still meanwhile.</summary>
    public bool IsPaused;

    public void Open(bool tutorial = false)
    {
        IsOpen = true;
        IsUsedTutorial = tutorial;
        IsPaused = false;
        fAccumTime = 0;
        Grade = eSpiritGrade.none;
    }

    public void Step(float seconds)
    {
        if (!IsOpen || IsPaused) return;
        fAccumTime += seconds;
        if (IsUsedTutorial) fAccumTime = Math.Min(fAccumTime, LessonAccuracy * fDuration);
        else if (fAccumTime > fDuration) SetAccuracy(0);
    }

    public void OnClickSpirit() { if (IsOpen) SetAccuracy(IsUsedTutorial ? LessonAccuracy : Progress); }

    /// <summary>Closes it without a grade, if it is still open: the skill can no longer be used.</summary>
    public void Cancel() => IsOpen = false;

    public void ResetCombo() => nSpiritCombo = 0;

    void SetAccuracy(float progress)
    {
        IsOpen = false;
        fAccuracy = progress;
        Grade = progress switch
        {
            <= 0 or >= 1 => eSpiritGrade.none,
            >= PerfectFrom and < PerfectUntil => eSpiritGrade.perfect,
            _ => eSpiritGrade.good,
        };
        nSpiritCombo = Grade == eSpiritGrade.perfect ? nSpiritCombo % MaxCombo + 1 : 0;
    }
}
