using static Game.GameSoundManager;

namespace Game;

/// <summary>The sounds of a battle. The view plays each of them at the moment when it shows the event.</summary>
public static class BattleSounds
{
    /// <summary>True while a battle is shown. A battle without a view is silent.</summary>
    public static bool IsEnabled { get; set; }

    /// <summary>Plays a sound that is named in a table. An empty name is silent.</summary>
    public static void Play(string? name, float pitch = 1)
    {
        if (IsEnabled) Instance.PlaySFX(name, pitch: pitch);
    }

    public static void Play(GameSound sound, float pitch = 1)
    {
        if (IsEnabled) Instance.PlaySFX(sound, pitch: pitch);
    }

    /// <summary>Played in addition to the hit sound.</summary>
    public static void PlayCritical() => Play(GameSound.battle_critical);

    /// <summary>Played instead of the hit sound.</summary>
    public static void PlayDodge() => Play(GameSound.battle_dodge);

    /// <summary>Played instead of the hit sound.</summary>
    public static void PlayShield() => Play(GameSound.battle_shield);

    public static void PlayFall() => Play(GameSound.battle_down);
    public static void PlayDisappearance() => Play(GameSound.battle_gone);
    public static void PlayRevival() => Play("skill_heal_light");
    public static void PlayRoundStart() => Play(GameSound.battle_round);

    /// <summary>Stops the music at the last hit, and plays a held chord before the fanfare.</summary>
    public static void PlayLastHit()
    {
        if (!IsEnabled) return;
        Instance.StopMusic();
        Play(GameSound.battle_verdict);
    }

    /// <summary>Plays the fanfare of the result, and starts the music of the result page.</summary>
    public static void PlayResult(GameSound fanfare)
    {
        if (!IsEnabled) return;
        Play(fanfare);
        Instance.PlayMusic(GameMusic.bgm_rest, 1);
    }

    /// <summary>Plays the winner's own voice at a higher pitch.</summary>
    public static void PlayCheer(UnitView winner) => Play(winner.Unit.TableInfo._roraz_sound, pitch: 1.15f);

    public static void PlayRoundEnd(bool won) => Play(won ? GameSound.battle_round_end : GameSound.battle_round_lost);
}
