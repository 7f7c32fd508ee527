namespace Engine;

/// <summary>Plays a clip by name. It only keeps the state; the desktop program reads it and makes the sound.</summary>
public class AudioSource : Component
{
    static readonly List<AudioSource> all = [];
    public static IReadOnlyList<AudioSource> All => all;
    /// <summary>Length of a clip in seconds, or 0 when there is none of that name.</summary>
    public static Func<string, float> ClipLength = static _ => 0;

    public string Clip = "";
    public float Volume = 1, Pitch = 1;
    /// <summary>For ducking: a factor on Volume, below 1 while another sound should stand out.</summary>
    public float DuckingGain = 1;
    public bool Loop;
    /// <summary>In seconds. A loop does not reset it.</summary>
    public float Position { get; private set; }
    /// <summary>Seconds of the clip that are still to come; 0 or less once it has played to its end.</summary>
    public float Remaining => ClipLength(Clip) - Position;
    public bool IsPlaying { get; private set; }
    /// <summary>Counts the calls of Play, so that the program notices when the same clip is restarted.</summary>
    public int Starts { get; private set; }

    /// <param name="from">Where to start, in seconds, for example to resume a loop where it was stopped.</param>
    public void Play(float from = 0)
    {
        Position = from;
        Starts++;
        IsPlaying = ClipLength(Clip) > 0;
    }

    public void Stop() => IsPlaying = false;

    protected override void OnCreate() => all.Add(this);
    protected override void OnDisabled() => Stop();
    protected override void OnDestroy() => all.Remove(this);

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        Position += Clock.RealDelta * Pitch;
        if (!Loop && Remaining <= 0) IsPlaying = false;
    }
}
