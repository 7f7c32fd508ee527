namespace Server;

/// <summary>The forms that the server's file has had.</summary>
static class Versions
{
    /// <summary>For each version from 0, the statement that makes the next one of it.</summary>
    public static readonly string[] Steps =
    [
        """
        CREATE TABLE IF NOT EXISTS document (kind TEXT NOT NULL, owner INTEGER NOT NULL, body BLOB NOT NULL, PRIMARY KEY (kind, owner));
        UPDATE document SET kind = CASE kind
            WHEN 'Server.World+Numbers' THEN 'numbers'
            WHEN 'Server.Profile' THEN 'profile'
            WHEN 'Server.Purse' THEN 'purse'
            WHEN 'Server.DayPurse' THEN 'purse-day'
            WHEN 'Server.Monsters' THEN 'monsters'
            WHEN 'Server.Bag' THEN 'bag'
            WHEN 'Server.Book' THEN 'book'
            WHEN 'Server.Decks' THEN 'decks'
            WHEN 'Server.Friends' THEN 'friends'
            WHEN 'Server.Mailbox' THEN 'mailbox'
            WHEN 'Server.DayMissions' THEN 'missions-day'
            WHEN 'Game.KingMyInfoVO' THEN 'record'
            WHEN 'Server.Operations.AbsoluteRanking+Places' THEN 'absolute-ranking'
            WHEN 'Server.Operations.AccountOperations+Attendance' THEN 'attendance'
            WHEN 'Server.Operations.AdventureOperations+Journey' THEN 'adventure'
            WHEN 'Server.Operations.CroudOperations+Castle' THEN 'castle'
            WHEN 'Server.Operations.MahaOperations+Opened' THEN 'maha'
            WHEN 'Server.Operations.MahaOperations+Visits' THEN 'maha-day'
            WHEN 'Server.Operations.MakingOperations+Workshop' THEN 'workshop'
            WHEN 'Server.Operations.MoonPondOperations+Pond' THEN 'pond'
            WHEN 'Server.Operations.MoonPondOperations+PondDay' THEN 'pond-day'
            WHEN 'Server.Operations.ShopOperations+Shelves' THEN 'shop-day'
            WHEN 'Server.Operations.TerritoryOperations+GuardDecks' THEN 'guard-decks'
            ELSE kind END
        """,
    ];
}
