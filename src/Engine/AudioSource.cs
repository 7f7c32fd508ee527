namespace Engine;

/// <summary>Plays a clip by name. The program reads the sources and makes the sound.</summary>
public class AudioSource : Component
{
    static readonly List<AudioSource> all = [];
    public static IReadOnlyList<AudioSource> All => all;
    /// <summary>Length of a clip in seconds, or 0 when there is none of that name.</summary>
    public static Func<string, float> ClipLength = static _ => 0;

    public string Clip = "";
    public float Volume = 1, Pitch = 1;
    /// <summary>The share of its volume that is heard; below 1 while another sound matters more.</summary>
    public float Share = 1;
    public bool Loop;
    public float Position { get; private set; }
    /// <summary>Seconds of the clip that are still to come; 0 or less once it has played to its end.</summary>
    public float Remaining => ClipLength(Clip) - Position;
    public bool IsPlaying { get; private set; }
    /// <summary>Counts the starts, so that the program hears a restart of the same clip.</summary>
    public int Starts { get; private set; }

    /// <param name="from">Seconds from the clip's beginning; a loop takes up where it was left.</param>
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
