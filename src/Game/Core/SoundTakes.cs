using Engine;

namespace Game;

/// <summary>
/// The takes of one effect: the clips NAME, NAME~2 and NAME~3. They play in shuffled order, so that a frequent effect
/// sounds slightly different each time.
/// </summary>
public sealed class SoundTakes(string clip)
{
    public const int MaxTakes = 3;

    /// <summary>Seconds in which a repeated effect is skipped, because it would only sound louder.</summary>
    const double MinInterval = 0.03;

    readonly string[] clips = [.. Enumerable.Range(0, MaxTakes)
        .Select(take => Name(clip, take))
        .Where(take => AudioSource.ClipLength(take) > 0)];
    string last = "";
    int playCount;
    double lastStart = double.NegativeInfinity;

    public static string Name(string clip, int take) => take == 0 ? clip : $"{clip}~{take + 1}";

    /// <summary>Returns the clip to play; null if the effect has only just started.</summary>
    /// <param name="usesFirstTake">Returns the first take, whichever would be next.</param>
    public string? Next(bool usesFirstTake = false)
    {
        if (Clock.RealTime - lastStart < MinInterval) return null;
        lastStart = Clock.RealTime;
        if (usesFirstTake) return last = clip;
        int index = playCount % clips.Length;
        playCount++;
        if (index == 0)
        {
            // a new round must not begin with the take that was played last
            do Dice.Source.Shuffle(clips);
            while (clips.Length > 1 && clips[0] == last);
        }
        return last = clips[index];
    }
}
