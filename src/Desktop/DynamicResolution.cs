namespace Desktop;

/// <summary>
/// Decides whether the 3D world in a wide window is drawn at half resolution, for slow machines. Judges the average
/// frame time of each second, counting only frames with a 3D view at the normal frame rate. Every scene and every
/// window size starts with a new instance.
/// </summary>
sealed class DynamicResolution
{
    const double MaxFrameTime = 1 / 55.0, RequiredRatio = 0.9;
    const int FirstTrialSeconds = 10;

    double time;
    double previousFrame = double.MaxValue;
    double fullFrameTime;
    int frames, fastSeconds;
    /// <summary>Fast seconds in a row at half resolution after which full resolution is tried again.</summary>
    int trialSeconds;
    bool isWarmedUp, hasNoEffect;

    public bool IsOn { get; private set; }

    /// <summary>Counts a frame and its duration.</summary>
    public void AddFrame(double seconds)
    {
        // a single long frame has probably loaded something, so it does not count fully
        time += Math.Min(seconds, 2 * previousFrame);
        previousFrame = seconds;
        frames++;
        if (time < 1) return;
        if (isWarmedUp) Evaluate(time / frames);
        isWarmedUp = true;
        time = 0;
        frames = 0;
    }

    void Evaluate(double frameTime)
    {
        bool isFast = frameTime <= MaxFrameTime;
        if (hasNoEffect) return;
        if (!IsOn && isFast) fastSeconds++;
        else if (!IsOn)
        {
            // full resolution got too slow again soon: stay at half for twice as long
            trialSeconds = fastSeconds < trialSeconds ? 2 * trialSeconds : FirstTrialSeconds;
            IsOn = true;
            fastSeconds = 0;
            fullFrameTime = frameTime;
        }
        else if (fullFrameTime > 0 && !isFast && frameTime > fullFrameTime * RequiredRatio)
        {
            IsOn = false;
            hasNoEffect = true;
        }
        else
        {
            fullFrameTime = 0; // only the first second at half resolution decides whether it helps
            fastSeconds = isFast ? fastSeconds + 1 : 0;
            if (fastSeconds == trialSeconds)
            {
                IsOn = false;
                fastSeconds = 0;
            }
        }
    }
}
