using Game;

namespace Server.Operations;

/// <summary>The ranking in which a won challenge takes the loser's place.</summary>
static class AbsoluteRanking
{
    [Stored("absolute-ranking")]
    sealed class Places
    {
        /// <summary>Accounts, the best first.</summary>
        public List<long> List = [];
    }

    /// <summary>It begins with the computer's players in the order of their altar points.</summary>
    static List<long> List(Player player)
    {
        var places = player.World.Glance<Places>(0);
        if (places.List.Count > 0) return places.List;
        places = player.World.Edit<Places>(0);
        places.List.AddRange(Altar.Ranking(player).Where(other => other.IsComputer).Select(other => other.Sid));
        return places.List;
    }

    /// <summary>0 for who is not ranked.</summary>
    public static int PlaceOf(Player player) => List(player).IndexOf(player.Sid) + 1;

    public static ResAbsRankList Ranking(Player player, ReqAbsRankList request) => new()
    {
        my_ranking = PlaceOf(player),
        grandmaster_point = Altar.GrandmasterPoint,
        rank_list = [.. List(player).Select((sid, place) =>
        {
            var profile = player.World.Glance<Profile>(sid);
            return new AccountAbsRankVO
            {
                account_sid = sid,
                rank = place + 1,
                account_name = profile.CalledName,
                avatar_key = profile.Avatar,
                account_level = profile.Level,
                point = player.Other(sid).AltarPoint,
            };
        })],
    };
}
