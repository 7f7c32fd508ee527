using Game;

namespace Server.Operations;

/// <summary>The croud castle. A season lasts a week.</summary>
static class CroudOperations
{
    const int PastMasters = 3;
    static readonly DateTime firstSeason = new(2026, 1, 5);

    [Stored("castle")]
    sealed class Castle
    {
        /// <summary>The monsters in the ten places of the deck, 0 for none.</summary>
        public long[] Deck = new long[10];
    }

    static int Season(Player player) => (player.Today - firstSeason).Days / 7 + 1;

    public static ResCrowdGetInfo Info(Player player, ReqCrowdGetInfo request)
    {
        int season = Season(player);
        var masters = Altar.Ranking(player).Where(other => other.IsComputer).ToList();
        Player MasterOf(int past) => masters[past % masters.Count];
        return new()
        {
            season_id = season,
            account_sid = player.Sid,
            roraz_list = Deck(player, player.Own<Castle>().Deck),
            topRankerigras_list = masters.Count > 0 ? Deck(MasterOf(season - 1), [.. player.World.Glance<Monsters>(MasterOf(season - 1).Sid).List.Select(monster => monster.sid)]) : new(),
            rankList = masters.Count > 0 ? [.. Enumerable.Range(season - PastMasters, PastMasters).Select(past => Row(MasterOf(past), past))] : [],
        };
    }

    static AccountCrowdRankVO Row(Player player, int season)
    {
        var profile = player.World.Glance<Profile>(player.Sid);
        return new()
        {
            account_sid = player.Sid,
            season_id = season,
            account_name = profile.CalledName,
            account_level = profile.Level,
            avatar_key = profile.Avatar,
            ranking = 1,
        };
    }

    static AccountCrowdDeckRorazVO Deck(Player owner, long[] sids)
    {
        AccountInventoryRorazVO At(int place) => place < sids.Length && owner.World.Glance<Monsters>(owner.Sid).List.Find(monster => monster.sid == sids[place]) is { } monster ? monster : new();
        return new()
        {
            account_sid = owner.Sid,
            voRoraz1 = At(0),
            voRoraz2 = At(1),
            voRoraz3 = At(2),
            voRoraz4 = At(3),
            voRoraz5 = At(4),
            voRoraz6 = At(5),
            voRoraz7 = At(6),
            voRoraz8 = At(7),
            voRoraz9 = At(8),
            voRoraz10 = At(9),
        };
    }
}
