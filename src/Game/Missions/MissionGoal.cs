namespace Game;

/// <summary>What daily missions count. The server reports it with <c>Player.AdvanceMissions</c>.</summary>
public enum MissionGoal
{
    StageCleared = 1, AltarBattle, Crafted, FortressBeaten, HelperBattle, AllMissions, CroudRoom, AltarWon,
}
