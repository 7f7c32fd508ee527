namespace Game;

public enum eSpiritGrade { none, good, perfect }

/// <summary>
/// The ring that closes after a tap on a portrait. The moment of the second tap is the accuracy of the skill,
/// and perfect ones in a row make it stronger.
/// </summary>
public sealed class TimingCircle
{
    public const float fDuration = 3, PerfectFrom = 0.405f, PerfectUntil = 0.445f;
    const float LessonFrom = 0.35f, LessonAccuracy = 0.437f, BonusPerCombo = 0.05f;
    public const int LongestCombo = 5;

    float fAccumTime;

    /// <summary>It waits for its tap.</summary>
    public bool IsOpen { get; private set; }
    /// <summary>How far the ring has closed, from 0 to 1.</summary>
    public float Progress => fAccumTime / fDuration;
    /// <summary>Of the last circle: 0 when nobody has tapped.</summary>
    public float fAccuracy { get; private set; }
    public eSpiritGrade Grade { get; private set; }
    /// <summary>Perfect taps in a row. After the fifth the count begins anew.</summary>
    public int nSpiritCombo { get; private set; }
    /// <summary>What the combo adds to the damage and time of the skill that begins now.</summary>
    public float ComboBonus => nSpiritCombo * BonusPerCombo;

    /// <summary>Opened by a lesson: the ring waits on its mark, and its tap is perfect.</summary>
    public bool IsUsedTutorial { get; private set; }
    public bool IsNearMark => Progress > LessonFrom;
    /// <summary>The ring stands still while a lesson explains it.</summary>
    public bool IsHeld;

    public void Open(bool tutorial = false)
    {
        IsOpen = true;
        IsUsedTutorial = tutorial;
        IsHeld = false;
        fAccumTime = 0;
        Grade = eSpiritGrade.none;
    }

    public void Step(float seconds)
    {
        if (!IsOpen || IsHeld) return;
        fAccumTime += seconds;
        if (IsUsedTutorial) fAccumTime = Math.Min(fAccumTime, LessonAccuracy * fDuration);
        else if (fAccumTime > fDuration) SetAccuracy(0);
    }

    public void OnClickSpirit() { if (IsOpen) SetAccuracy(IsUsedTutorial ? LessonAccuracy : Progress); }

    /// <summary>Without a grade: nobody is left to use the skill, or to use it on.</summary>
    public void Cancel() => IsOpen = false;

    public void ResetCombo() => nSpiritCombo = 0;

    void SetAccuracy(float val)
    {
        IsOpen = false;
        fAccuracy = val;
        Grade = val switch
        {
            <= 0 or >= 1 => eSpiritGrade.none,
            >= PerfectFrom and < PerfectUntil => eSpiritGrade.perfect,
            _ => eSpiritGrade.good,
        };
        nSpiritCombo = Grade == eSpiritGrade.perfect ? nSpiritCombo % LongestCombo + 1 : 0;
    }
}
