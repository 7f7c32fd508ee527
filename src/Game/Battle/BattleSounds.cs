using static Game.GameSoundManager;

namespace Game;

/// <summary>What a battle sounds like, for whoever shows one. Each is called at the moment that the picture shows it.</summary>
public static class BattleSounds
{
    /// <summary>Somebody watches; a battle that nobody sees is silent too.</summary>
    public static bool On { get; set; }

    /// <summary>A sound that a table names, if it names one.</summary>
    public static void Play(string? name)
    {
        if (On && !Skills.IsNone(name)) Instance.PlaySFX(name!);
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
    public static void RoundBegins() => Play(GameSound.battle_round);

    /// <summary>The last blow has fallen: the music has nothing to drive any more.</summary>
    public static void Decided()
    {
        if (On) Instance.StopMusic();
    }

    /// <summary>With the word that tells how it ended.</summary>
    public static void Finish(GameSound fanfare)
    {
        Decided();
        Play(fanfare);
    }

    public static void RoundEnds(bool won) => Play(won ? GameSound.battle_round_end : GameSound.battle_round_lost);
}
