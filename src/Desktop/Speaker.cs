using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Makes the sound of the stage's audio sources. Without a sound device it stays silent and the game goes on.</summary>
sealed class Speaker : IDisposable
{
    sealed class Voice
    {
        public int Starts;
        public Music? Music;
        public Sound? Sound;
    }

    const float LongClip = 10; // seconds from which a clip is read from its file while it plays

    readonly string folder;
    readonly bool works;
    readonly Dictionary<string, float> lengths = [];
    readonly Dictionary<string, Sound> sounds = [];
    readonly Dictionary<AudioSource, Voice> voices = [];
    readonly List<AudioSource> silent = [];

    public Speaker(string folder)
    {
        this.folder = folder;
        AudioSource.ClipLength = Length;
        if (MayHaveSound()) Raylib.InitAudioDevice();
        works = Raylib.IsAudioDeviceReady();
        if (!works) Journal.Warning("no sound device: the game is silent");
    }

    /// <summary>On a Linux without any sound the system's library would fill the terminal with complaints.</summary>
    static bool MayHaveSound() => !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
        || Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is { } folder && Directory.Exists(Path.Combine(folder, "pulse"));

    string FileOf(string clip) => Path.Combine(folder, clip + ".wav");

    float Length(string clip)
    {
        if (lengths.TryGetValue(clip, out float length)) return length;
        return lengths[clip] = clip == "" || clip.Contains("..") ? 0 : WaveLength(FileOf(clip));
    }

    /// <summary>Reads the two numbers that matter from the file's head.</summary>
    static float WaveLength(string file)
    {
        if (!File.Exists(file)) return 0;
        using var reader = new BinaryReader(File.OpenRead(file));
        if (reader.BaseStream.Length < 44) return 0;
        reader.BaseStream.Position = 28;
        int bytesPerSecond = reader.ReadInt32();
        return bytesPerSecond <= 0 ? 0 : (reader.BaseStream.Length - 44f) / bytesPerSecond;
    }

    public void Update()
    {
        if (!works) return;
        var sources = AudioSource.All;
        for (int i = 0; i < sources.Count; i++)
        {
            var source = sources[i];
            if (!voices.TryGetValue(source, out var voice))
            {
                if (!source.IsPlaying) continue;
                voices.Add(source, voice = new());
            }
            if (source.IsPlaying && voice.Starts != source.Starts) Start(source, voice);
            if (voice.Music is { } music)
            {
                Raylib.SetMusicVolume(music, source.Volume);
                Raylib.UpdateMusicStream(music);
            }
            else if (voice.Sound is { } sound)
            {
                Raylib.SetSoundVolume(sound, source.Volume);
                if (source.Loop && source.IsPlaying && !Raylib.IsSoundPlaying(sound)) Raylib.PlaySound(sound);
            }
        }
        foreach (var source in voices.Keys) if (!source.IsPlaying) silent.Add(source);
        foreach (var source in silent)
        {
            Stop(voices[source]);
            voices.Remove(source);
        }
        silent.Clear();
    }

    void Start(AudioSource source, Voice voice)
    {
        Stop(voice);
        voice.Starts = source.Starts;
        if (Length(source.Clip) >= LongClip)
        {
            var music = Raylib.LoadMusicStream(FileOf(source.Clip));
            music.Looping = source.Loop;
            voice.Music = music;
            Raylib.SetMusicPitch(music, source.Pitch);
            Raylib.PlayMusicStream(music);
            return;
        }
        if (!sounds.TryGetValue(source.Clip, out var clip)) sounds.Add(source.Clip, clip = Raylib.LoadSound(FileOf(source.Clip)));
        var sound = Raylib.LoadSoundAlias(clip); // several sources may play the same clip
        voice.Sound = sound;
        Raylib.SetSoundPitch(sound, source.Pitch);
        Raylib.SetSoundVolume(sound, source.Volume);
        Raylib.PlaySound(sound);
    }

    static void Stop(Voice voice)
    {
        if (voice.Music is { } music) { Raylib.StopMusicStream(music); Raylib.UnloadMusicStream(music); }
        if (voice.Sound is { } sound) { Raylib.StopSound(sound); Raylib.UnloadSoundAlias(sound); }
        (voice.Music, voice.Sound) = (null, null);
    }

    public void Dispose()
    {
        if (!works) return;
        foreach (var voice in voices.Values) Stop(voice);
        foreach (var sound in sounds.Values) Raylib.UnloadSound(sound);
        Raylib.CloseAudioDevice();
    }
}
