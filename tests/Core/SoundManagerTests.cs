/*
 * Checks which sounds play, how loud they are and when their audio sources go away. No audio is
 * needed: ClipLength is replaced by a function that gives each clip a length, and the tests let
 * frames pass and read AudioSource.All. Options supplies the switches and volumes in percent, 30
 * for music and 50 for effects, so full music has volume 0.3 and a plain effect 0.5.
 */
using Engine;
using Game;
using Tests.Engine;
using static Game.GameSoundManager;

namespace Tests.Core;

public sealed class SoundManagerTests : StageTest
{
    const float Second = 1;
    readonly List<string> lookedUp = [];
    static GameSoundManager Manager => Instance;
    /// <summary>
    /// Clips are known by their path; only the part after the last slash is compared.
    /// </summary>
    static string[] Playing => [.. AudioSource.All.Where(s => s.IsPlaying).Select(s => s.Clip.Split('/')[^1])];

    public SoundManagerTests()
    {
        AudioSource.ClipLength = clip =>
        {
            lookedUp.Add(clip);
            // A length of 0 means that the clip doesn't exist. Names with ~ are further takes of a
            // sound; without them the tests know which clip will play.
            return clip.Contains("none") || clip.Contains('~') ? 0 : 0.5f;
        };
    }

    [Fact]
    public void New_music_fades_in_while_the_old_fades_out_even_while_the_game_is_paused()
    {
        Manager.PlayMusic(GameMusic.bgm_lobby, 1);
        Frames(80);
        Assert.Equal(0.3f, Manager.GetMusicVolume(), 0.001f);

        Manager.PlayMusic("bgm_altar", 0.5f);
        Frames(32);
        Assert.Equal(["bgm_lobby", "bgm_altar"], Playing);
        // The new piece aims for 0.3 * 0.5 = 0.15 and is near it already, while the old one has
        // fallen below half of its 0.3.
        Assert.InRange(Manager.GetMusicVolume(), 0.12f, 0.14f);
        Assert.InRange(AudioSource.All[0].Volume, 0.11f, 0.13f);

        Clock.RequestScale("pause", 0);
        // With the game's time stopped the fade still has to finish, so it can't depend on the
        // scaled clock.
        Frames(32);
        Assert.Equal(["bgm_altar"], Playing);
        Assert.Equal(0.15f, Manager.GetMusicVolume(), 0.001f);
        Assert.Equal(GameMusic.bgm_altar, Manager.last_musicid);

        Manager.PlayMusic(GameMusic.None, 1);
        Frames(64);
        Assert.Empty(Playing);
        // None ends the music but is not remembered as the last piece.
        Assert.Equal(GameMusic.bgm_altar, Manager.last_musicid);
    }

    [Fact]
    public void Music_that_is_turned_on_again_resumes_the_piece_of_the_scene()
    {
        bool on = true;
        // The function reads the local variable, so changing it changes the setting; SwitchMusic
        // then applies it.
        Options = () => (on, 30, true, 50);
        AudioSource.ClipLength = static _ => 10;
        Manager.PlayMusic("bgm_stage_fire", 1);
        Frames(64 * 4);
        on = false;
        // Taken before the fade-out. The music has to resume here, not where the fade-out ended.
        var stopPosition = AudioSource.All[0].Position;
        Manager.SwitchMusic();
        Frames(64);
        Assert.Empty(Playing);
        Manager.PlayMusic("bgm_lobby", 1); // the scene changes while the music is off
        Manager.PlayMusic("bgm_stage_fire", 1);
        on = true;
        Manager.SwitchMusic();
        Assert.Equal(["bgm_stage_fire"], Playing);
        Assert.Equal(stopPosition, AudioSource.All[0].Position);
    }

    [Fact]
    public void Music_that_is_stopped_while_it_fades_in_fades_out_immediately()
    {
        Manager.PlayMusic(GameMusic.bgm_title, 1);
        Frames(32);
        Manager.StopMusic();
        // Fewer frames than the fade-in had already run, so stopping doesn't wait for the
        // one-second fade.
        Frames(30);
        Assert.Empty(Playing);
    }

    [Fact]
    public void An_effect_is_destroyed_when_it_has_ended_and_a_looping_one_when_it_is_stopped()
    {
        Manager.PlaySFX(GameSound.ef_star, add_volume_ratio: 1);
        Manager.PlaySFX(GameSound.lastsong, loop: true);
        // The added ratio of 1 doubles the usual 0.5.
        Assert.Equal(1, AudioSource.All[0].Volume);
        Assert.Equal(0.5f, AudioSource.All[1].Volume);

        // Two steps of a second each are more than the half second of the star sound, while the
        // loop goes on.
        Frames(2, Second);
        Assert.Equal("Bundle/Sounds/lastsong", Assert.Single(AudioSource.All).Clip);
        Frames();
        Manager.DestroySound(GameSound.lastsong);
        Frames(8);
        Assert.InRange(Assert.Single(AudioSource.All).Volume, 0.2f, 0.3f); // a hard cut would click
        Frames(8);
        Assert.Empty(AudioSource.All);
    }

    [Fact]
    public void A_monster_that_is_heard_alone_always_gives_its_full_call()
    {
        // Every take exists here, so only isAlone can be the reason that the plain clip is chosen
        // six times.
        AudioSource.ClipLength = static _ => 0.5f;
        for (int i = 0; i < 6; i++)
        {
            Manager.PlaySFX("roraz_beast_A1", isAlone: true);
            Frames(3);
        }
        Assert.Equal(Enumerable.Repeat("roraz_beast_A1", 6), Playing);
    }

    [Fact]
    public void Takes_play_in_shuffled_order_and_equal_sounds_at_the_same_time_play_once()
    {
        // Takes exist for the common sound but not for the damage sound, which therefore has to
        // repeat its single clip.
        AudioSource.ClipLength = static clip => clip.Contains("damage") && clip.Contains('~') ? 0 : 0.5f;
        BattleSounds.IsEnabled = true;
        for (int i = 0; i < 4; i++)
        {
            // Eight requests within the same frame have to give one sound, so four rounds give 4
            // damage sounds and not 32.
            for (int units = 0; units < 8; units++)
            {
                BattleSounds.Play(GameSound.battle_common_2);
                BattleSounds.Play(GameSound.battle_damage_2);
            }
            Frames(3);
        }
        string[] hits = [.. Playing.Where(static clip => clip.Contains("common"))];
        // Sorted, because the order of the first three is random; each take must occur once before
        // one is repeated.
        Assert.Equal(["battle_common_2", "battle_common_2~2", "battle_common_2~3"], hits[..3].Order());
        // A new shuffle must not begin with the take that was just heard.
        Assert.NotEqual(hits[2], hits[3]);
        Assert.Equal(4, Playing.Count(clip => clip == "battle_damage_2"));
    }

    [Fact]
    public void With_too_many_effects_those_closest_to_their_end_stop_but_never_a_loop()
    {
        Manager.PlaySFX(GameSound.lastsong, loop: true);
        for (int i = 0; i < MaxEffects + 2; i++)
        {
            Manager.PlaySFX($"effect{i}");
            // Each effect starts a frame after the one before. As their lengths are equal, the
            // oldest is the closest to its end.
            Frames();
        }
        // The first two effects had to stop for the two above the limit. The loop plays on and
        // doesn't count towards MaxEffects.
        Assert.Equal(["lastsong", .. Enumerable.Range(2, MaxEffects).Select(i => $"effect{i}")], Playing);
    }

    [Fact]
    public void Music_is_ducked_during_a_jingle_even_while_the_game_is_paused()
    {
        Manager.PlayMusic(GameMusic.bgm_lobby, 1);
        Frames(80);
        var music = AudioSource.All[0];
        Clock.RequestScale("pause", 0);
        Manager.PlaySFX(GameSound.ef_win);
        Frames(15);
        Assert.InRange(music.DuckingGain, 0, 0.2f);
        Frames(120);
        // Ducking has a gain of its own that returns to 1, so the volume set by the fade stays at
        // 0.3.
        Assert.Equal((1, 0.3f), (music.DuckingGain, MathF.Round(music.Volume, 3)));
    }

    [Fact]
    public void A_popup_plays_its_sound_when_it_appears_but_not_when_it_is_only_created()
    {
        var box = new Node("box").Add<SoundOnShow>().Node;
        // Hidden before a frame has run, as with a popup that is created in advance.
        box.SetActive(false);
        Frames(3);
        Assert.Empty(Playing);
        box.SetActive(true);
        Frames(6);
        Assert.Equal(["snd_ui_open"], Playing);
    }

    [Fact]
    public void Missing_and_disabled_sounds_create_no_audio_source()
    {
        Manager.PlaySFX("none");
        Manager.PlaySFX("none");
        // Two requests but one lookup: it is remembered that the clip is missing.
        Assert.Equal(["Bundle/Sounds/none"], lookedUp);
        // Blank names, "0" and null mean silence and are not even looked up.
        foreach (string? silent in new[] { "  ", "", "0", null }) Manager.PlaySFX(silent);
        Assert.Single(lookedUp);

        Options = static () => (false, 30, false, 50);
        Manager.PlaySFX("ef_star");
        Manager.PlayMusic("bgm_lobby", 1);
        Assert.Null(Manager.PlaySFX(GameSound.snd_ui_btn));
        Assert.Empty(AudioSource.All);
    }
}
