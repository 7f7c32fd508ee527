namespace Desktop;

/// <summary>
/// Says when the world in a wide window is to have half its lines, because a machine is too slow for all of them.
/// It judges whole seconds, and only those in which the world was drawn. Every scene and every size of the window begins with a new one.
/// </summary>
sealed class HalfLines
{
    const double Enough = 1 / 55.0, WorthIt = 0.9;
    const int FirstTrial = 10;

    double time;
    double last = double.MaxValue;
    double before;
    int frames, calm, trial;
    bool isSettled, isVain;

    public bool IsOn { get; private set; }

    /// <summary>A frame has taken so many seconds.</summary>
    public void Count(double seconds)
    {
        time += Math.Min(seconds, 2 * last); // a single long one has loaded something
        last = seconds;
        frames++;
        if (time < 1) return;
        if (isSettled) Judge(time / frames);
        isSettled = true;
        time = 0;
        frames = 0;
    }

    void Judge(double frame)
    {
        bool isEnough = frame <= Enough;
        if (isVain) return;
        if (!IsOn && isEnough) calm++;
        else if (!IsOn)
        {
            trial = calm < trial ? 2 * trial : FirstTrial; // the last one has ended too early
            IsOn = true;
            calm = 0;
            before = frame;
        }
        else if (before > 0 && !isEnough && frame > before * WorthIt)
        {
            IsOn = false;
            isVain = true;
        }
        else
        {
            before = 0; // only its first second decides whether it helps
            calm = isEnough ? calm + 1 : 0;
            if (calm == trial)
            {
                IsOn = false;
                calm = 0;
            }
        }
    }
}
