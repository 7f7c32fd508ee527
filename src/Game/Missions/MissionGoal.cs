namespace Game;

/// <summary>What daily missions count. The server counts it with <c>Player.AdvanceMissions</c>.</summary>
public enum MissionGoal
{
    StageCleared = 1, AltarBattle, Crafted, FortressBeaten, HelperBattle, AllMissions, CroudRoom, AltarWon,
}
