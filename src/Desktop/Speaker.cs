using System.Runtime.InteropServices;
using System.Buffers.Binary;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Makes the sound of the stage's audio sources. Without a sound device it stays silent and the game goes on.</summary>
sealed class Speaker : IDisposable
{
    /// <summary>A short clip in memory, which several voices may play at once.</summary>
    sealed record Clip(Sound Sound)
    {
        public int Voices;
        public double Used;
    }

    /// <summary>Plays a clip from memory or, without one, a stream from its file.</summary>
    sealed class Voice
    {
        public int Starts;
        public float Pitch = 1;
        public Clip? Clip;
        public Sound Sound;
        public Music Stream;
    }

    const float LongClip = 10; // seconds from which a clip is read from its file while it plays
    const float Kept = 20; // seconds for which a clip that nobody plays stays in memory
    const int StreamAhead = 8192; // samples read at a time
    const int Reading = 20; // milliseconds between two looks at the streams
    const double Dumb = 1; // seconds in which a device asks for no sound before its server is looked for
    const double Patience = 3; // seconds between two looks for a device or its server
    const int Farewell = 1000; // milliseconds that a device has to close

    const float FadeTime = 0.6f; // seconds from full sound to silence

    readonly string folder;
    readonly Dictionary<string, float> lengths = [];
    readonly Dictionary<string, Clip> clips = [];
    readonly Dictionary<AudioSource, Voice> voices = [];
    readonly List<Voice> streams = []; // read by a thread of their own, so that a long frame does not cut the music
    readonly Thread reader;
    readonly SoundServer server = new();
    volatile bool closing;
    bool works;
    float loudness = 1;
    double tried, asked;
    int questions;

    public Speaker(string folder)
    {
        this.folder = folder;
        AudioSource.ClipLength = Length;
        if (OperatingSystem.IsLinux()) AskForLatency();
        Open();
        if (!works) Journal.Warning("no sound device: the game is silent");
        reader = new(ReadStreams) { IsBackground = true, Name = "music" };
        reader.Start();
    }

    /// <summary>On a Linux without any sound the system's library would fill the terminal with complaints.</summary>
    static bool MayHaveSound() => !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any()
        || (Environment.GetEnvironmentVariable("PULSE_SERVER") is { } server ? !server.StartsWith("unix:") || File.Exists(server[5..])
            : File.Exists($"{Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR")}/pulse/native"));

    /// <summary>The sound server else asks for more every 10 ms, and crackles on a busy machine.</summary>
    static void AskForLatency()
    {
        try { setenv("PULSE_LATENCY_MSEC", "60", 0); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc", CharSet = CharSet.Ansi)] static extern int setenv(string name, string value, int overwrite);

    void Open()
    {
        tried = Raylib.GetTime();
        if (!MayHaveSound()) return;
        server.Connect(Raylib.InitAudioDevice);
        asked = Raylib.GetTime();
        Raylib.SetAudioStreamBufferSizeDefault(StreamAhead);
        works = Raylib.IsAudioDeviceReady() && TakesSound();
        if (works) Mastering.Begin();
    }

    /// <summary>
    /// Whether the device can play anything. The sound library itself calls every device after the first one ready, even
    /// when it could not be opened, and playing on such a one crashes the game.
    /// </summary>
    static bool TakesSound()
    {
        var trial = Raylib.LoadAudioStream(44100, 16, 1);
        bool taken = Raylib.IsAudioStreamValid(trial);
        Raylib.UnloadAudioStream(trial);
        return taken;
    }

    /// <summary>
    /// The sound server has gone and the device waits for it for ever. It cannot be closed, so it is left behind;
    /// all that should sound starts again on a new one.
    /// </summary>
    void Reopen()
    {
        Journal.Warning("the sound device was lost");
        Silence();
        works = false;
        Open();
    }

    void Silence()
    {
        foreach (var source in voices.Keys) Stop(source);
        foreach (var clip in clips.Values) Raylib.UnloadSound(clip.Sound);
        clips.Clear();
    }

    void ReadStreams()
    {
        while (!closing)
        {
            lock (streams)
                for (int i = 0; i < streams.Count; i++) Raylib.UpdateMusicStream(streams[i].Stream);
            Thread.Sleep(Reading);
        }
    }

    string FileOf(string clip) => Path.Combine(folder, clip + ".qoa");

    float Length(string clip)
    {
        if (lengths.TryGetValue(clip, out float length)) return length;
        return lengths[clip] = clip == "" || clip.Contains("..") ? 0 : Seconds(FileOf(clip));
    }

    /// <summary>Reads the two numbers that matter from the file's head: its samples, and how many are in a second.</summary>
    static float Seconds(string path)
    {
        if (!File.Exists(path)) return 0;
        using var file = File.OpenRead(path);
        Span<byte> head = stackalloc byte[12];
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length) return 0;
        int rate = BinaryPrimitives.ReadInt32BigEndian(head[8..]) & 0xFFFFFF;
        return rate == 0 ? 0 : (float)BinaryPrimitives.ReadInt32BigEndian(head[4..]) / rate;
    }

    /// <summary>Brings the whole game's sound so many seconds nearer to 0 or 1.</summary>
    public void Fade(float goal, float seconds)
    {
        if (!works || loudness == goal) return;
        float step = seconds / FadeTime;
        loudness = Math.Clamp(goal, loudness - step, loudness + step);
        Raylib.SetMasterVolume(loudness);
    }

    public void Update()
    {
        if (!works)
        {
            if (Raylib.GetTime() - tried > Patience) Open();
            return;
        }
        var sources = AudioSource.All;
        for (int i = 0; i < sources.Count; i++)
            if (sources[i] is { IsPlaying: true } source && voices.GetValueOrDefault(source)?.Starts != source.Starts) Start(source);
        bool isDumb = IsDumb();
        foreach (var (source, voice) in voices)
            if (source.IsPlaying) Follow(source, voice);
            else if (isDumb || !RingsOut(source, voice)) Stop(source);
        foreach (var (name, clip) in clips)
            if (clip.Voices == 0 && Raylib.GetTime() - clip.Used > Kept && clips.Remove(name)) Raylib.UnloadSound(clip.Sound);
        if (!isDumb || Raylib.GetTime() - tried < Patience) return;
        tried = Raylib.GetTime();
        if (server.HasGone) Reopen();
    }

    /// <summary>
    /// The device has stopped asking for sound: it is held, as while somebody else uses the machine, or has lost its
    /// server.
    /// </summary>
    bool IsDumb()
    {
        if (questions != Mastering.Questions)
        {
            questions = Mastering.Questions;
            asked = Raylib.GetTime();
        }
        return Raylib.GetTime() - asked > Dumb;
    }

    /// <summary>After a long frame the stage is ahead of the speaker: what has ended there is still heard to its end.</summary>
    static bool RingsOut(AudioSource source, Voice voice) =>
        voice.Clip is not null && source.Remaining <= 0 && Raylib.IsSoundPlaying(voice.Sound);

    static void Follow(AudioSource source, Voice voice)
    {
        if (voice.Clip is null)
        {
            Raylib.SetMusicVolume(voice.Stream, source.Volume * source.Share);
            if (voice.Pitch != source.Pitch) Raylib.SetMusicPitch(voice.Stream, source.Pitch);
        }
        else
        {
            Raylib.SetSoundVolume(voice.Sound, source.Volume * source.Share);
            if (voice.Pitch != source.Pitch) Raylib.SetSoundPitch(voice.Sound, source.Pitch);
        }
        voice.Pitch = source.Pitch;
    }

    void Start(AudioSource source)
    {
        Stop(source);
        var voice = voices[source] = new() { Starts = source.Starts };
        // only a stream starts over without a gap
        if (source.Loop || Length(source.Clip) >= LongClip)
        {
            voice.Stream = Raylib.LoadMusicStream(FileOf(source.Clip));
            voice.Stream.Looping = source.Loop;
            Raylib.SetMusicVolume(voice.Stream, 0);
            Raylib.PlayMusicStream(voice.Stream);
            if (source.Position > 0) Raylib.SeekMusicStream(voice.Stream, source.Position % Length(source.Clip));
            lock (streams) streams.Add(voice);
            return;
        }
        if (!clips.TryGetValue(source.Clip, out voice.Clip))
            clips.Add(source.Clip, voice.Clip = new(Raylib.LoadSound(FileOf(source.Clip))));
        voice.Clip.Voices++;
        voice.Sound = Raylib.LoadSoundAlias(voice.Clip.Sound);
        Follow(source, voice);
        Raylib.PlaySound(voice.Sound);
    }

    void Stop(AudioSource source)
    {
        if (!voices.Remove(source, out var voice)) return;
        if (voice.Clip is null)
        {
            lock (streams) streams.Remove(voice);
            Raylib.UnloadMusicStream(voice.Stream);
            return;
        }
        Raylib.UnloadSoundAlias(voice.Sound);
        voice.Clip.Voices--;
        voice.Clip.Used = Raylib.GetTime();
    }

    public void Dispose()
    {
        closing = true;
        reader.Join(Farewell);
        if (!works) return;
        // a device whose server has gone never closes: the game ends without it
        Task.Run(() =>
        {
            Silence();
            Raylib.CloseAudioDevice();
        }).Wait(Farewell);
    }
}
