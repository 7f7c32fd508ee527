using Engine;

namespace Game;

/// <summary>
/// The takes of one effect, NAME, NAME~2 and NAME~3. They play in shuffled order, so that what is heard often is never
/// quite the same.
/// </summary>
public sealed class SoundTakes(string clip)
{
    public const int Most = 3;

    /// <summary>Seconds within which the same effect again would only be louder.</summary>
    const double AtOnce = 0.03;

    readonly string[] clips = [.. Enumerable.Range(0, Most)
        .Select(take => Name(clip, take))
        .Where(take => AudioSource.ClipLength(take) > 0)];
    string last = "";
    int played;
    double started = double.NegativeInfinity;

    public static string Name(string clip, int take) => take == 0 ? clip : $"{clip}~{take + 1}";

    /// <summary>The clip to play now, or null when the effect has only just started.</summary>
    /// <param name="isFirst">It is the first take, whosever turn it were.</param>
    public string? Next(bool isFirst = false)
    {
        if (Clock.RealTime - started < AtOnce) return null;
        started = Clock.RealTime;
        if (isFirst) return last = clip;
        if (played++ % clips.Length == 0)
        {
            // a new round never begins with the take that has just been heard
            do Dice.Source.Shuffle(clips);
            while (clips.Length > 1 && clips[0] == last);
        }
        return last = clips[(played - 1) % clips.Length];
    }
}
