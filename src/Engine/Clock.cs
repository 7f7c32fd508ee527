namespace Engine;

/// <summary>
/// Game time and its speed. For a pause or slow motion, call RequestScale with a name and a time scale, and later
/// ReleaseScale with that name. The slowest request wins, so nested pauses can end in any order.
/// </summary>
public static class Clock
{
    public const float FixedStep = 0.02f;
    static readonly List<(string Name, float Scale)> requests = [];

    public static int Frame { get; private set; }
    /// <summary>Game seconds of this frame, and since the start.</summary>
    public static float Delta { get; private set; }
    public static double Time { get; private set; }
    public static float RealDelta { get; private set; }
    public static double RealTime { get; private set; }
    public static float Scale { get; private set; } = 1;

    public static void RequestScale(string name, float scale)
    {
        int index = IndexOf(name);
        if (index < 0) requests.Add((name, scale)); else requests[index] = (name, scale);
        UpdateScale();
    }

    public static void ReleaseScale(string name)
    {
        if (IndexOf(name) is >= 0 and var index) requests.RemoveAt(index);
        UpdateScale();
    }

    /// <summary>Ends all requests, also those of other callers.</summary>
    public static void ReleaseAll()
    {
        requests.Clear();
        UpdateScale();
    }

    static int IndexOf(string name)
    {
        int index = requests.Count - 1;
        while (index >= 0 && requests[index].Name != name) index--;
        return index;
    }

    static void UpdateScale()
    {
        Scale = requests.Count == 0 ? 1 : float.MaxValue;
        // not with Min(), which allocates: skills change the scale all the time
        foreach (var (_, scale) in requests) Scale = Math.Clamp(scale, 0, Scale);
    }

    /// <summary>
    /// Adds real time that passed without frames, for example while the computer was asleep. Countdowns advance by it,
    /// but nothing moves.
    /// </summary>
    public static void Skip(TimeSpan time) => RealTime += time.TotalSeconds;

    internal static void Advance(float seconds)
    {
        Frame++;
        RealDelta = seconds;
        RealTime += seconds;
        Delta = seconds * Scale;
        Time += Delta;
    }

    internal static void Reset()
    {
        requests.Clear();
        Frame = 0;
        Delta = 0;
        Time = 0;
        RealDelta = 0;
        RealTime = 0;
        Scale = 1;
    }
}
