using Engine;

namespace Game;

/// <summary>Plays the music, one piece at a time with fades, and sound effects.</summary>
public sealed class GameSoundManager : Component
{
    /// <summary>The pieces of music, each named after its clip.</summary>
    public enum GameMusic
    {
        None, bgm_title, bgm_lobby, bgm_stage_all, bgm_stage_fire, bgm_stage_forest, bgm_stage_water, bgm_stage_light,
        bgm_stage_darkness, bgm_altar, bgm_chapter_boss, bgm_capture, bgm_explore, bgm_shop, bgm_rest,
    }

    /// <summary>The sound effects, each named after its clip.</summary>
    public enum GameSound
    {
        battle_common_1, battle_common_2, battle_common_3, battle_common_4, battle_damage_1, battle_damage_2,
        battle_damage_3, battle_shoot_1, battle_shoot_2, battle_shoot_3, ef_attack, ef_attain, ef_battle, ef_bg_1,
        ef_bg_2, ef_bg_3, ef_bg_4, ef_bg_5, ef_capture_fail, ef_capture_success, ef_item_bless, ef_item_eye,
        ef_item_water, ef_itembox, ef_levelup, ef_lock, ef_teleport_1, ef_teleport_2, ef_win, ef_lose, ef_notice,
        ef_roulette, ef_scan, ef_skill, ef_star, ef_start, ef_touch, ef_trapbox, ef_popup, ef_popup_auto,
        ef_popup_one, ef_change, ef_hatching, ef_ui_title, ef_variance, ef_vs, snd_ui_battle, snd_ui_btn,
        snd_ui_skill, snd_ui_slot, snd_ui_spirit_select, roraz_beast_A1, roraz_beast_A2, roraz_beast_A3,
        roraz_beast_D1, roraz_beast_D2, roraz_beast_D3, roraz_bird_A1, roraz_bird_A2, roraz_bird_A3, roraz_bird_D1,
        roraz_bird_D2, roraz_bird_D3, roraz_insect_A1, roraz_insect_A2, roraz_insect_A3, roraz_insect_D1,
        roraz_insect_D2, roraz_insect_D3, roraz_simian_A1, roraz_simian_A2, roraz_simian_A3, roraz_simian_D1,
        roraz_simian_D2, roraz_simian_D3, roraz_snake_A1, roraz_snake_A2, roraz_snake_A3, roraz_snake_D1,
        roraz_snake_D2, roraz_snake_D3, roraz_vegetable_A1, roraz_vegetable_A2, roraz_vegetable_A3,
        roraz_vegetable_D1, roraz_vegetable_D2, roraz_vegetable_D3, ef_hatching_2, ef_appear_1, ef_appear_2,
        ef_appear_3, ef_stamp, battle_down, battle_shoot_4, battle_shoot_5, battle_shoot_6, battle_shoot_7,
        roraz_monster_A1, roraz_monster_A2, roraz_monster_A3, roraz_monster_D1, roraz_monster_D2, roraz_monster_D3,
        roraz_female_A1, roraz_female_A2, roraz_female_A3, roraz_female_D1, roraz_female_D2, roraz_female_D3,
        ef_maching, ef_win2, lastsong, startsong, ef_zz1, ef_zz2, ef_zz3, ef_zz4, ef_zz5, ef_zz6, ef_zz7,
        // added later
        battle_critical, battle_dodge, battle_shield, battle_round, battle_round_end, ef_gradeup, ef_coin, ef_gate,
        snd_ui_open, battle_round_lost, snd_ui_ready, snd_ui_ring, ef_step, ef_heart, battle_gone, battle_verdict,
        ef_rustle,
    }

    const string MusicTag = "MusicEffect", EffectTag = "SoundEffect";

    /// <summary>Maximum number of simultaneous effects; looping ones do not count. More would be too loud.</summary>
    public const int MaxEffects = 12;

    /// <summary>Gain of the music during a jingle, and the seconds in which it fades down and back up.</summary>
    const float DuckedGain = 0.15f, DuckTime = 0.15f, RecoverTime = 1.2f;

    static GameSoundManager? _instance;

    /// <summary>
    /// The player's settings: music on or off and its volume (0 to 30), effects on or off and their volume (0 to 50).
    /// </summary>
    public static Func<(bool IsBGM, int musicVolume, bool IsSFX, int soundVolume)> Options = static () =>
        (true, 30, true, 50);

    public GameMusic last_musicid;
    Node? mCurrentMusic;

    /// <summary>The piece that the scene has requested, even if music is off, and the one that is playing.</summary>
    (string Name, float VolumeRate) requested = ("", 1), playing;

    /// <summary>Visible pages with their own music. The latest one is played.</summary>
    readonly List<(Component Page, GameMusic Music)> pageMusic = [];
    bool hasPageMusicChanged;

    /// <summary>Position in seconds at which each piece was stopped, and from which it resumes.</summary>
    readonly Dictionary<string, float> positions = [];
    readonly Dictionary<GameSound, Node> mSFXList = [];
    readonly Dictionary<string, string?> mAudioData = [];
    readonly Dictionary<string, SoundTakes> takes = [];
    readonly List<AudioSource> effects = [];
    AudioSource? jingle;
    float musicGain = 1;

    public static GameSoundManager Instance
    {
        get
        {
            if (_instance != null) return _instance;
            _instance = Stage.Find<GameSoundManager>();
            if (_instance != null) return _instance;
            var node = new Node("_GameSoundManager");
            node.KeepAcrossScenes();
            return _instance = node.Add<GameSoundManager>();
        }
    }

    protected override void OnCreate() => _instance = this;

    public void Init() => last_musicid = GameMusic.None;

    // ---- music

    public void PlayMusic(GameMusic musicid, float volumeRate) =>
        PlayMusic(musicid == GameMusic.None ? "" : musicid.ToString(), volumeRate);

    /// <summary>Plays a piece that is named by a table; an empty name stops the music.</summary>
    public void PlayMusic(string clipName, float volumeRate)
    {
        requested = (clipName ?? "", volumeRate);
        if (pageMusic.Count == 0) StartMusic(requested);
    }

    /// <summary>Plays a page's own music instead of the scene's, until <see cref="StopPageMusic"/>.</summary>
    public void PlayPageMusic(Component page, GameMusic music)
    {
        StopPageMusic(page); // also marks the music as changed
        pageMusic.Add((page, music));
    }

    public void StopPageMusic(Component page)
    {
        pageMusic.RemoveAll(one => ReferenceEquals(one.Page, page));
        hasPageMusicChanged = true;
    }

    void PlayCurrentMusic() => StartMusic(pageMusic.Count > 0 ? (pageMusic[^1].Music.ToString(), 1) : requested);

    void StartMusic((string Name, float VolumeRate) piece)
    {
        if (!Options().IsBGM || mCurrentMusic != null && playing == piece) return;
        EndMusic();
        playing = piece;
        var (clipName, volumeRate) = piece;
        if (clipName == "") return;
        bool isBuiltIn = clipName == nameof(GameMusic.bgm_title);
        var clip = LoadAudio(isBuiltIn ? "Sounds/BGM/bgm_title" : clipName, !isBuiltIn);
        if (clip is null) Log.Info($"no music \"{clipName}\"");
        float from = positions.GetValueOrDefault(clip ?? "");
        var source = NewSource(MusicTag, clip, loop: true, volume: 0, pitch: 1, from);
        mCurrentMusic = source.Node;
        last_musicid = Enum.TryParse(clipName, out GameMusic id) ? id : GameMusic.None;
        StartRoutine(FadeIn(source, volumeRate));
    }

    public void StopMusic()
    {
        requested = ("", 1);
        EndMusic();
    }

    /// <summary>Applies the player's music setting: starts the current piece, or stops it.</summary>
    public void SwitchMusic()
    {
        if (Options().IsBGM) PlayCurrentMusic();
        else EndMusic();
    }

    void EndMusic()
    {
        if (mCurrentMusic != null && mCurrentMusic!.Get<AudioSource>() is { } source)
        {
            // the music of the last wave always starts from the beginning
            if (playing.Name != nameof(GameMusic.bgm_chapter_boss)
                && AudioSource.ClipLength(source.Clip) is > 0 and var length)
            {
                positions[source.Clip] = source.Position % length;
            }
            StartRoutine(FadeOut(source, 0.35f));
        }
        mCurrentMusic = null;
    }

    IEnumerator<Wait> FadeIn(AudioSource source, float volumeRate)
    {
        // ends if the music is replaced meanwhile: then it only fades out
        while (source != null && mCurrentMusic == source.Node)
        {
            float volume = Options().musicVolume * 0.01f * volumeRate;
            source.Volume = Math.Min(source.Volume + Clock.RealDelta * 0.25f, volume);
            if (source.Volume >= volume) yield break;
            yield return Wait.Frame;
        }
    }

    static IEnumerator<Wait> FadeOut(AudioSource source, float perSecond)
    {
        while (source != null)
        {
            source.Volume -= Clock.RealDelta * perSecond;
            if (source.Volume <= 0) source.Node.Destroy();
            yield return Wait.Frame;
        }
    }

    public float GetMusicVolume() => mCurrentMusic != null ? mCurrentMusic!.Get<AudioSource>()!.Volume : 0;

    public void SetMusicVolume(float volume)
    {
        if (mCurrentMusic != null) mCurrentMusic!.Get<AudioSource>()!.Volume = volume;
    }

    /// <summary>True for jingles. The music is ducked while they play, because their musical key differs.</summary>
    static bool IsJingle(GameSound sound) => sound is GameSound.ef_win or GameSound.ef_win2 or GameSound.ef_lose or GameSound.ef_levelup
        or GameSound.ef_gradeup or GameSound.ef_capture_success or GameSound.ef_appear_2 or GameSound.ef_appear_3;

    protected override void OnUpdate()
    {
        if (hasPageMusicChanged) PlayCurrentMusic();
        hasPageMusicChanged = false;
        bool isJinglePlaying = jingle != null && jingle!.IsPlaying;
        if (!isJinglePlaying && musicGain == 1) return;
        float change = Clock.RealDelta / (isJinglePlaying ? -DuckTime : RecoverTime);
        musicGain = Math.Clamp(musicGain + change, DuckedGain, 1);
        for (int i = 0; i < Node.Children.Count; i++)
            if (Node.Children[i] is { Tag: MusicTag } music) music.Get<AudioSource>()!.DuckingGain = musicGain;
    }

    // ---- effects

    /// <summary>
    /// Plays an effect. Returns null if effects are off, the clip is missing, or the same effect has only just
    /// started.
    /// </summary>
    /// <param name="add_volume_ratio">0 plays at the player's volume, 1 twice as loud.</param>
    /// <param name="isAudioSelfDestory">Destroys the node when the sound has ended.</param>
    public Node? PlaySFX(GameSound soundid, bool loop = false, float pitch = 1, float add_volume_ratio = 0, bool isAudioSelfDestory = true)
    {
        if (!Options().IsSFX) return null;
        bool isBuiltIn = soundid == GameSound.snd_ui_btn;
        if (LoadAudio(isBuiltIn ? "Sounds/UI/snd_ui_btn" : soundid.ToString(), !isBuiltIn) is not { } clip)
        {
            Log.Info($"no sound \"{soundid}\"");
            return null;
        }
        if (StartEffect(clip, loop, pitch, add_volume_ratio, isAudioSelfDestory) is not { } source) return null;
        if (loop && mSFXList.GetValueOrDefault(soundid) == null) mSFXList[soundid] = source.Node;
        if (IsJingle(soundid)) jingle = source;
        return source.Node;
    }

    /// <summary>Plays an effect that is named by a table; an empty name and "0" mean none.</summary>
    /// <param name="isAlone">Plays a monster's full call. The other takes are softer, for battles.</param>
    public void PlaySFX(string? source, bool loop = false, float pitch = 1, float add_volume_ratio = 0, bool isAlone = false)
    {
        if (!Options().IsSFX || string.IsNullOrWhiteSpace(source) || source == "0") return;
        if (LoadAudio(source, true) is { } clip) StartEffect(clip, loop, pitch, add_volume_ratio, true, isAlone);
        else Log.Info($"no sound \"{source}\"");
    }

    AudioSource? StartEffect(string clip, bool loop, float pitch, float add_volume_ratio, bool isAudioSelfDestory,
        bool isAlone = false)
    {
        if (!takes.TryGetValue(clip, out var clipTakes)) takes[clip] = clipTakes = new(clip);
        if ((loop ? clip : clipTakes.Next(isAlone)) is not { } take) return null;
        var source =
            NewSource(EffectTag, take, loop, (add_volume_ratio * 0.01f + 0.01f) * Options().soundVolume, pitch);
        if (isAudioSelfDestory) source.Node.Add<AudioSelfDestory>();
        if (!loop) MakeRoomFor(source);
        return source;
    }

    /// <summary>Stops the effect that is closest to its end if there are too many.</summary>
    void MakeRoomFor(AudioSource source)
    {
        effects.RemoveAll(static effect => effect == null || !effect.IsPlaying);
        if (effects.Count >= MaxEffects) effects.MinBy(static effect => effect.Remaining)!.Stop();
        effects.Add(source);
    }

    /// <summary>Fades out a looping effect within a quarter of a second. A hard cut would click.</summary>
    public void DestroySound(GameSound soundId)
    {
        if (mSFXList.Remove(soundId, out var node)) StartRoutine(FadeOut(node.Get<AudioSource>()!, 2));
    }

    // ---- music and effects

    AudioSource NewSource(string tag, string? clip, bool loop, float volume, float pitch, float from = 0)
    {
        var source = new Node(tag, Node) { Tag = tag }.Add<AudioSource>();
        source.Clip = clip ?? "";
        source.Loop = loop;
        source.Volume = volume;
        source.Pitch = pitch;
        if (tag == MusicTag) source.DuckingGain = musicGain;
        source.Play(from);
        return source;
    }

    /// <summary>Returns a clip's full name; null if there is no such clip. The result is cached.</summary>
    /// <param name="assetbundle">True for a clip in the downloaded content, false for one of the program.</param>
    public string? LoadAudio(string source, bool assetbundle)
    {
        if (mAudioData.TryGetValue(source, out var clip)) return clip;
        clip = assetbundle ? "Bundle/Sounds/" + source : source;
        return mAudioData[source] = AudioSource.ClipLength(clip) > 0 ? clip : null;
    }

    public void StopEffects()
    {
        for (int i = 0; i < Node.Children.Count; i++)
            if (Node.Children[i] is { Tag: EffectTag } effect) effect.Get<AudioSource>()!.Stop();
    }
}
