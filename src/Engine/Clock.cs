namespace Engine;

/// <summary>
/// The one owner of time. Whoever wants another speed asks for it by name and releases it again;
/// the slowest request holds, so pauses inside pauses end at the right speed in any order.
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

    public static void Ask(string name, float scale)
    {
        int at = IndexOf(name);
        if (at < 0) requests.Add((name, scale)); else requests[at] = (name, scale);
        Settle();
    }

    public static void Release(string name)
    {
        if (IndexOf(name) is >= 0 and var at) requests.RemoveAt(at);
        Settle();
    }

    /// <summary>Ends every request, whoever made it.</summary>
    public static void ReleaseAll()
    {
        requests.Clear();
        Settle();
    }

    static int IndexOf(string name)
    {
        int at = requests.Count - 1;
        while (at >= 0 && requests[at].Name != name) at--;
        return at;
    }

    static void Settle()
    {
        Scale = requests.Count == 0 ? 1 : float.MaxValue;
        foreach (var (_, scale) in requests) Scale = Math.Clamp(scale, 0, Scale);
    }

    /// <summary>
    /// Adds real time that passed without a frame, as when the machine slept: countdowns go on by it, but nothing
    /// moves.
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
