namespace Game;

/// <summary>The altar, a friendly match, the field and their lessons: one round decides.</summary>
public sealed class DuelChecker : BattleRoundEndChecker;
