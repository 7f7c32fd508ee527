using static Game.GameSoundManager;

namespace Game;

/// <summary>What a battle sounds like, for whoever shows one. Each is called at the moment that the picture shows it.</summary>
public static class BattleSounds
{
    /// <summary>Somebody watches; a battle that nobody sees is silent too.</summary>
    public static bool On { get; set; }

    /// <summary>A sound that a table names, if it names one.</summary>
    public static void Play(string? name, float pitch = 1)
    {
        if (On) Instance.PlaySFX(name, pitch: pitch);
    }

    public static void Play(GameSound sound, float pitch = 1)
    {
        if (On) Instance.PlaySFX(sound, pitch: pitch);
    }

    /// <summary>Together with the blow.</summary>
    public static void Critical() => Play(GameSound.battle_critical);

    /// <summary>In place of the blow.</summary>
    public static void Dodge() => Play(GameSound.battle_dodge);

    /// <summary>In place of the blow.</summary>
    public static void Shield() => Play(GameSound.battle_shield);

    public static void Fall() => Play(GameSound.battle_down);
    public static void Gone() => Play(GameSound.battle_gone);
    public static void Revive() => Play("skill_heal_light");
    public static void RoundBegins() => Play(GameSound.battle_round);

    /// <summary>Ends the music with the last blow. A held chord waits for the fanfare.</summary>
    public static void Decided()
    {
        if (!On) return;
        Instance.StopMusic();
        Play(GameSound.battle_verdict);
    }

    /// <summary>Plays the fanfare of the result, and under it begins the music of the page that follows.</summary>
    public static void Finish(GameSound fanfare)
    {
        if (!On) return;
        Play(fanfare);
        Instance.PlayMusic(GameMusic.bgm_rest, 1);
    }

    /// <summary>A winner's own voice, higher for joy.</summary>
    public static void Cheer(UnitPicture winner) => Play(winner.Unit.TableInfo._roraz_sound, pitch: 1.15f);

    public static void RoundEnds(bool won) => Play(won ? GameSound.battle_round_end : GameSound.battle_round_lost);
}
