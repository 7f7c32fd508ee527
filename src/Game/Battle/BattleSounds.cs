using static Game.GameSoundManager;

namespace Game;

public enum BlowWeight { Light, Medium, Heavy, Boss }

/// <summary>What a battle sounds like, for whoever shows one. Each is called at the moment that the picture shows it.</summary>
public static class BattleSounds
{
    static readonly string[] elements = ["", "skill_hit_fire", "skill_hit_water", "skill_hit_wood", "skill_hit_light", "skill_hit_dark"];

    public static BlowWeight Weight(int grade, bool boss = false) => boss ? BlowWeight.Boss : (BlowWeight)Math.Clamp((grade - 1) / 2, 0, 2);

    /// <summary>A blow lands: the striker's weight, and the squeak of the struck or, for a skill, its element.</summary>
    public static void Blow(BlowWeight weight, EAttribute element = EAttribute.None)
    {
        BattleShow.Sound(GameSound.battle_common_1 + (int)weight);
        if (element is >= EAttribute.Fire and <= EAttribute.Dark) BattleShow.Sound(elements[(int)element]);
        else BattleShow.Sound(GameSound.battle_damage_1 + Math.Min((int)weight, (int)BlowWeight.Heavy));
    }

    /// <summary>Together with the blow.</summary>
    public static void Critical() => BattleShow.Sound(GameSound.battle_critical);

    /// <summary>In place of the blow.</summary>
    public static void Dodge() => BattleShow.Sound(GameSound.battle_dodge);

    /// <summary>In place of the blow.</summary>
    public static void Shield() => BattleShow.Sound(GameSound.battle_shield);

    public static void Fall() => BattleShow.Sound(GameSound.battle_down);
    public static void RoundBegins() => BattleShow.Sound(GameSound.battle_round);
    public static void RoundEnds() => BattleShow.Sound(GameSound.battle_round_end);
}
