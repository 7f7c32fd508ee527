namespace Game;

/// <summary>A single round: at the altar, in friendly matches, in the field and in lessons.</summary>
public sealed class DuelChecker : BattleRoundEndChecker;
