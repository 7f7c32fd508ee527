using System.Runtime.InteropServices;
using System.Buffers.Binary;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Plays the stage's audio sources. Without a sound device the game runs silently.</summary>
sealed class Speaker : IDisposable
{
    /// <summary>A short clip in memory, which several voices may play at the same time.</summary>
    sealed record Clip(Sound Sound)
    {
        public int VoiceCount;
        public double LastUsed;
    }

    /// <summary>Plays a clip from memory, or streams a file if there is no clip.</summary>
    sealed class Voice
    {
        public int Starts;
        public float Pitch = 1;
        public Clip? Clip;
        public Sound Sound;
        public Music Stream;
    }

    const float MinStreamLength = 10; // seconds; a clip of this length or more is streamed from its file
    const float UnloadDelay = 20; // seconds after which an unused clip is unloaded
    const int StreamBufferSize = 8192; // samples in a stream's buffer
    const int StreamInterval = 20; // milliseconds between two updates of the streams
    const double StallTimeout = 1; // seconds without a request for samples after which a device counts as stalled
    const double CheckInterval = 3; // seconds between two attempts to find a device, or to check its server
    const int CloseTimeout = 1000; // timeout in milliseconds, for the thread of the streams and for closing the device

    const float FadeTime = 0.6f; // seconds from full volume to silence

    readonly string folder;
    readonly Dictionary<string, float> lengths = [];
    readonly Dictionary<string, Clip> clips = [];
    readonly Dictionary<AudioSource, Voice> voices = [];
    // updated on their own thread, so that a long frame does not interrupt the music
    readonly List<Voice> streams = [];
    readonly Thread streamThread;
    readonly SoundServer server = new();
    volatile bool closing;
    bool hasDevice;
    float masterVolume = 1;
    double lastCheck, lastRequest;
    int requestCount;

    public Speaker(string folder)
    {
        this.folder = folder;
        AudioSource.ClipLength = LengthOf;
        if (OperatingSystem.IsLinux()) RequestLatency();
        Open();
        if (!hasDevice) Logger.Warning("no sound device: the game is silent");
        streamThread = new(UpdateStreams) { IsBackground = true, Name = "music" };
        streamThread.Start();
    }

    /// <summary>
    /// True if there may be a sound device. On Linux without one, the audio library would fill the terminal with
    /// errors.
    /// </summary>
    static bool MayHaveSound() => !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any()
        || (Environment.GetEnvironmentVariable("PULSE_SERVER") is { } server
            ? !server.StartsWith("unix:") || File.Exists(server[5..])
            : File.Exists($"{Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR")}/pulse/native"));

    /// <summary>
    /// Requests a latency of 60 ms from the sound server. By default it requests samples every 10 ms, and crackles on
    /// a busy machine.
    /// </summary>
    static void RequestLatency()
    {
        try { setenv("PULSE_LATENCY_MSEC", "60", 0); }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException) { }
    }

    [DllImport("libc", CharSet = CharSet.Ansi)] static extern int setenv(string name, string value, int overwrite);

    void Open()
    {
        lastCheck = Raylib.GetTime();
        if (!MayHaveSound()) return;
        server.Connect(Raylib.InitAudioDevice);
        lastRequest = Raylib.GetTime();
        Raylib.SetAudioStreamBufferSizeDefault(StreamBufferSize);
        hasDevice = Raylib.IsAudioDeviceReady() && CanPlay();
        if (hasDevice) MasterLimiter.Attach();
    }

    /// <summary>
    /// True if the device can play anything. The sound library reports every device after the first one as ready, even
    /// if it could not be opened, and playing on such a device crashes the game.
    /// </summary>
    static bool CanPlay()
    {
        var stream = Raylib.LoadAudioStream(44100, 16, 1);
        bool isValid = Raylib.IsAudioStreamValid(stream);
        Raylib.UnloadAudioStream(stream);
        return isValid;
    }

    /// <summary>
    /// Opens a new device after the sound server has ended. The old one waits for it forever and can't be closed, so
    /// it is abandoned. All sources that are playing start again on the new device.
    /// </summary>
    void Reopen()
    {
        Logger.Warning("the sound device was lost");
        StopAll();
        hasDevice = false;
        Open();
    }

    void StopAll()
    {
        foreach (var source in voices.Keys) Stop(source);
        foreach (var clip in clips.Values) Raylib.UnloadSound(clip.Sound);
        clips.Clear();
    }

    void UpdateStreams()
    {
        while (!closing)
        {
            lock (streams)
                for (int i = 0; i < streams.Count; i++) Raylib.UpdateMusicStream(streams[i].Stream);
            Thread.Sleep(StreamInterval);
        }
    }

    string FileOf(string clip) => Path.Combine(folder, clip + ".qoa");

    float LengthOf(string clip)
    {
        if (lengths.TryGetValue(clip, out float length)) return length;
        return lengths[clip] = clip == "" || clip.Contains("..") ? 0 : ReadLength(FileOf(clip));
    }

    /// <summary>Returns a clip's length in seconds, from the sample count and sample rate in its header.</summary>
    static float ReadLength(string path)
    {
        if (!File.Exists(path)) return 0;
        using var file = File.OpenRead(path);
        Span<byte> header = stackalloc byte[12];
        if (file.ReadAtLeast(header, header.Length, throwOnEndOfStream: false) < header.Length) return 0;
        int rate = BinaryPrimitives.ReadInt32BigEndian(header[8..]) & 0xFFFFFF;
        return rate == 0 ? 0 : (float)BinaryPrimitives.ReadInt32BigEndian(header[4..]) / rate;
    }

    /// <summary>Moves the master volume towards 0 or 1, as far as it fades in the given number of seconds.</summary>
    public void Fade(float target, float seconds)
    {
        if (!hasDevice || masterVolume == target) return;
        float step = seconds / FadeTime;
        masterVolume = Math.Clamp(target, masterVolume - step, masterVolume + step);
        Raylib.SetMasterVolume(masterVolume);
    }

    public void Update()
    {
        if (!hasDevice)
        {
            if (Raylib.GetTime() - lastCheck > CheckInterval) Open();
            return;
        }
        var sources = AudioSource.All;
        for (int i = 0; i < sources.Count; i++)
            if (sources[i] is { IsPlaying: true } source && voices.GetValueOrDefault(source)?.Starts != source.Starts)
                Start(source);
        bool isStalled = IsStalled();
        foreach (var (source, voice) in voices)
            if (source.IsPlaying) UpdateVoice(source, voice);
            else if (isStalled || !IsStillAudible(source, voice)) Stop(source);
        foreach (var (name, clip) in clips)
            if (clip.VoiceCount == 0 && Raylib.GetTime() - clip.LastUsed > UnloadDelay && clips.Remove(name))
                Raylib.UnloadSound(clip.Sound);
        if (!isStalled || Raylib.GetTime() - lastCheck < CheckInterval) return;
        lastCheck = Raylib.GetTime();
        if (server.HasEnded) Reopen();
    }

    /// <summary>
    /// True if the device has stopped requesting samples: it is suspended, for example while another user works on the
    /// computer, or has lost its server.
    /// </summary>
    bool IsStalled()
    {
        if (requestCount != MasterLimiter.RequestCount)
        {
            requestCount = MasterLimiter.RequestCount;
            lastRequest = Raylib.GetTime();
        }
        return Raylib.GetTime() - lastRequest > StallTimeout;
    }

    /// <summary>
    /// True if a clip is still audible although its source has ended: after a long frame the stage is ahead of the
    /// sound.
    /// </summary>
    static bool IsStillAudible(AudioSource source, Voice voice) =>
        voice.Clip is not null && source.Remaining <= 0 && Raylib.IsSoundPlaying(voice.Sound);

    static void UpdateVoice(AudioSource source, Voice voice)
    {
        if (voice.Clip is null)
        {
            Raylib.SetMusicVolume(voice.Stream, source.Volume * source.DuckingGain);
            if (voice.Pitch != source.Pitch) Raylib.SetMusicPitch(voice.Stream, source.Pitch);
        }
        else
        {
            Raylib.SetSoundVolume(voice.Sound, source.Volume * source.DuckingGain);
            if (voice.Pitch != source.Pitch) Raylib.SetSoundPitch(voice.Sound, source.Pitch);
        }
        voice.Pitch = source.Pitch;
    }

    void Start(AudioSource source)
    {
        Stop(source);
        var voice = voices[source] = new() { Starts = source.Starts };
        // only a stream can loop without a gap
        if (source.Loop || LengthOf(source.Clip) >= MinStreamLength)
        {
            voice.Stream = Raylib.LoadMusicStream(FileOf(source.Clip));
            voice.Stream.Looping = source.Loop;
            UpdateVoice(source, voice);
            Raylib.PlayMusicStream(voice.Stream);
            if (source.Position > 0) Raylib.SeekMusicStream(voice.Stream, source.Position % LengthOf(source.Clip));
            lock (streams) streams.Add(voice);
            return;
        }
        if (!clips.TryGetValue(source.Clip, out voice.Clip))
            clips.Add(source.Clip, voice.Clip = new(Raylib.LoadSound(FileOf(source.Clip))));
        voice.Clip.VoiceCount++;
        voice.Sound = Raylib.LoadSoundAlias(voice.Clip.Sound);
        UpdateVoice(source, voice);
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
        voice.Clip.VoiceCount--;
        voice.Clip.LastUsed = Raylib.GetTime();
    }

    public void Dispose()
    {
        closing = true;
        streamThread.Join(CloseTimeout);
        if (!hasDevice) return;
        // a device whose server has ended never closes: after the timeout the game ends without it
        Task.Run(() =>
        {
            StopAll();
            Raylib.CloseAudioDevice();
        }).Wait(CloseTimeout);
    }
}
