namespace Game;

/// <summary>What achievements count. The server answers each with <c>Player.Progress</c>; none ever falls.</summary>
public enum Feat
{
    StagesWon = 1, LinesMet, Hatched, Caught, Grown, LinesAwakened, AltarWins, RankingWins, PondChain, CastleRooms, LandsHeld,
    Harvests, ThingsMade, FriendsHelped, DaysPlayed,
}
