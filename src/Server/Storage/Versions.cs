namespace Server;

/// <summary>The migrations of the database.</summary>
static class Versions
{
    /// <summary>The SQL that upgrades each version (the index) to the next.</summary>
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
        // the first three decks of the pond had four members, instead of one, two and three
        """
        UPDATE document SET body = CAST(json_remove(CAST(body AS TEXT),
            '$.List[12].roraz2_inven_sid', '$.List[12].roraz3_inven_sid', '$.List[12].roraz4_inven_sid',
            '$.List[13].roraz3_inven_sid', '$.List[13].roraz4_inven_sid', '$.List[14].roraz4_inven_sid',
            '$.List[12].skill_order2', '$.List[12].skill_order3', '$.List[12].skill_order4',
            '$.List[13].skill_order3', '$.List[13].skill_order4', '$.List[14].skill_order4') AS BLOB)
        WHERE kind = 'decks' AND json_valid(CAST(body AS TEXT))
        """,
        // rivals were stored as accounts, and are now computed
        """
        DELETE FROM document WHERE kind = 'absolute-ranking' OR owner IN (SELECT owner FROM document WHERE kind = 'profile'
            AND CASE WHEN json_valid(CAST(body AS TEXT)) THEN json_extract(CAST(body AS TEXT), '$.NameKey') END > 0)
        """,
        // Profile.Changes had the names of ERefreshType as keys, and now has their numbers
        """
        UPDATE document SET body = CAST(replace(replace(replace(replace(replace(replace(CAST(body AS TEXT),
            '"MAIL":', '"0":'), '"EVENT":', '"1":'), '"DIC_RORAZ":', '"2":'), '"ACHIEVEMENT":', '"3":'), '"FRIEND":', '"4":'), '"ALL":', '"5":') AS BLOB)
        WHERE kind = 'profile'
        """,
        """
        ALTER TABLE document ADD COLUMN sum INTEGER;
        UPDATE document SET sum = CASE WHEN json_valid(CAST(body AS TEXT)) THEN checksum(kind, owner, CAST(body AS BLOB)) ELSE 0 END
        """,
        // adds an index of logins and names; until then every profile was searched
        """
        WITH found(text, account) AS (
            SELECT substr(CAST(body AS TEXT), instr(CAST(body AS TEXT), '"Login":"') + 9), owner FROM document WHERE kind = 'profile'
            UNION ALL SELECT substr(CAST(body AS TEXT), instr(CAST(body AS TEXT), '"Name":"') + 8), owner FROM document WHERE kind = 'profile')
        INSERT OR IGNORE INTO document SELECT 'signpost', signpost(substr(text, 1, instr(text, '"') - 1)), '{"Account":' || account || '}', 0 FROM found
            WHERE instr(text, '"') > 1;
        UPDATE document SET sum = checksum(kind, owner, CAST(body AS BLOB)) WHERE kind = 'signpost'
        """,
        // players' homes are now part of their standings
        "DELETE FROM document WHERE kind = 'homes'",
        // runs that were left in state 4 had paid for their next battle, so they end like resting ones (1)
        """
        UPDATE document SET sum = NULL, body = CAST(json_set(CAST(body AS TEXT), '$.Run.State', 1) AS BLOB)
            WHERE kind = 'pond' AND CASE sum WHEN checksum(kind, owner, CAST(body AS BLOB))
                THEN json_extract(CAST(body AS TEXT), '$.Run.State') END = 4;
        UPDATE document SET sum = checksum(kind, owner, CAST(body AS BLOB)) WHERE sum IS NULL
        """,
        // the collection book no longer counts achievements
        "DELETE FROM document WHERE kind = 'achievements'",
        // the latest report of a battle was stored in full, and now as a hash
        """
        UPDATE document SET sum = NULL, body = CAST(json_set(CAST(body AS TEXT),
                '$.Report', digest(json_extract(CAST(body AS TEXT), '$.Report'))) AS BLOB)
            WHERE kind = 'battle' AND CASE sum WHEN checksum(kind, owner, CAST(body AS BLOB))
                THEN json_extract(CAST(body AS TEXT), '$.Report') END <> '';
        UPDATE document SET sum = checksum(kind, owner, CAST(body AS BLOB)) WHERE sum IS NULL
        """,
    ];
}
