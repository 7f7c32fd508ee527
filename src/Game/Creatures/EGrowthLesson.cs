namespace Game;

/// <summary>How far the long lesson of the lobby has come once the player has done this.</summary>
public enum EGrowthLesson { Grade = 6, Awakening, RollAgain, Skill, LeaderSkill, Card, Booster = 19 }
