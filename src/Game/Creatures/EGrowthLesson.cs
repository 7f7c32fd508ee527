namespace Game;

/// <summary>The actions that the long lesson in the lobby asks for, with the step that each completes.</summary>
public enum EGrowthLesson { Grade = 6, Awakening, RollAgain, Skill, LeaderSkill, Card, Booster = 19 }
