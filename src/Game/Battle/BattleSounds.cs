using static Game.GameSoundManager;

namespace Game;

public enum BlowWeight { Light, Medium, Heavy, Boss }

/// <summary>What a battle sounds like, for whoever shows one. Each is called at the moment that the picture shows it.</summary>
public static class BattleSounds
{
    static readonly string[] elements = ["", "skill_hit_fire", "skill_hit_water", "skill_hit_wood", "skill_hit_light", "skill_hit_dark"];

    /// <summary>Somebody watches; a battle that nobody sees is silent too.</summary>
    public static bool On { get; set; }

    /// <summary>A sound that a table names, if it names one.</summary>
    public static void Play(string? name)
    {
        if (On && !Skills.IsNone(name)) Instance.PlaySFX(name!);
    }

    public static void Play(GameSound sound)
    {
        if (On) Instance.PlaySFX(sound);
    }

    public static BlowWeight Weight(int grade, bool boss = false) => boss ? BlowWeight.Boss : (BlowWeight)Math.Clamp((grade - 1) / 2, 0, 2);

    /// <summary>A blow lands: the striker's weight, and the squeak of the struck or, for a skill, its element.</summary>
    public static void Blow(BlowWeight weight, EAttribute element = EAttribute.None)
    {
        Play(GameSound.battle_common_1 + (int)weight);
        if (element is >= EAttribute.Fire and <= EAttribute.Dark) Play(elements[(int)element]);
        else Play(GameSound.battle_damage_1 + Math.Min((int)weight, (int)BlowWeight.Heavy));
    }

    /// <summary>Together with the blow.</summary>
    public static void Critical() => Play(GameSound.battle_critical);

    /// <summary>In place of the blow.</summary>
    public static void Dodge() => Play(GameSound.battle_dodge);

    /// <summary>In place of the blow.</summary>
    public static void Shield() => Play(GameSound.battle_shield);

    public static void Fall() => Play(GameSound.battle_down);
    public static void RoundBegins() => Play(GameSound.battle_round);
    public static void RoundEnds() => Play(GameSound.battle_round_end);
}
