namespace Game;

/// <summary>What the missions of the day count. The server counts them with <c>Player.Did</c>.</summary>
public enum Deed { StageCleared = 1, AltarBattle, Crafted, FortressBeaten, HelperBattle, AllMissions, CroudRoom, AltarWon }
