/*
 * Runs battles for altar points, from the search for an opponent to the booking of the result.
 * Find picks an opponent, or Rematch takes the last victor again, and both store the choice in
 * Duels. Start needs that choice, takes a ticket and begins the battle. Finish ends it, moves
 * points, mana and coins, and after a defeat remembers the victor for Rematch. Info shows the
 * current state and also closes the reply of Finish.
 */
using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The altar: battles for points against players who have about as many.</summary>
static class AltarOperations
{
    /// <summary>
    /// A defeat earns daily ranking points too, only fewer. Remembered limits how many recent
    /// opponents the search skips.
    /// </summary>
    const int Nearest = 8, Remembered = 5, DailyPointsWon = 30, DailyPointsLost = 10;

    [Stored("altar")]
    sealed class Duels
    {
        /// <summary>Who was found and not yet fought, and who won the last battle; 0 for nobody.</summary>
        public long Opponent, Victor;

        /// <summary>
        /// Sids with the oldest first, at most Remembered of them.
        /// </summary>
        public List<long> LastFound = [];

        /// <summary>Wins in a row; losses count below 0.</summary>
        public int Streak;
    }

    /// <summary>
    /// FindIndex counts from 0 and gives -1 for a player who is not in the ranking, so the rank
    /// starts at 1, and 0 means unranked.
    /// </summary>
    public static ResAltarGetInfo Info(Player player, ReqAltarGetInfo request)
    {
        long opponent = player.Read<Duels>().Opponent;
        return new()
        {
            result = eResult.Success,
            ranking = Altar.Ranking(player).FindIndex(other => other.Sid == player.Sid) + 1,
            alter_point = player.AltarPoint,
            rankingPvpAltarKey = Altar.Grade(player.AltarPoint),
            mana_bit = player.Count(GOODS_TYPE_MANABIT),
            ticket = player.Count(GOODS_TYPE_ALTAR_TICKET),
            ticket_max = player.Most(GOODS_TYPE_ALTAR_TICKET),
            find_count = (int)player.Count(GOODS_TYPE_ALTAR_FIND_COUNT),
            my_abs_rank = AbsoluteRanking.PlaceOf(player),
            is_exist_opponent = opponent != 0,
            opponent = opponent != 0 ? Introduce<ResAltarFindOpponent>(player.Other(opponent)) : new(),
        };
    }

    /// <summary>
    /// It is generic so that Find and Rematch can fill their own reply types alike. The mana and
    /// coins are the stakes that follow from the opponent's points, not what the opponent owns.
    /// </summary>
    static T Introduce<T>(Player opponent) where T : ResAltarFindOpponent, new()
    {
        var (mana, coins) = Altar.Stakes(opponent.AltarPoint);
        return new()
        {
            result = eResult.Success,
            sid = opponent.Sid,
            account_name = opponent.Card.CalledName,
            account_level = opponent.Card.Level,
            account_character = opponent.Card.Avatar,
            alter_point = opponent.AltarPoint,
            rankingPvpAltarKey = Altar.Grade(opponent.AltarPoint),
            mana_bit = mana,
            coin = coins,
            roraz = Rivals.Team(opponent),
            offline = true,
        };
    }

    /// <summary>The first search after a battle is free, each further one costs mana.</summary>
    public static ResAltarFindOpponent Find(Player player, ReqAltarFindOpponent request)
    {
        // The count is read before it is raised: at 0 the search is free, from 1 on it costs mana.
        // Start sets it back to 0.
        if (player.Count(GOODS_TYPE_ALTAR_FIND_COUNT) > 0) player.Pay(GOODS_TYPE_MANABIT, Altar.SearchPrice(player.AltarPoint));
        player.Add(GOODS_TYPE_ALTAR_FIND_COUNT, 1);

        var duels = player.Own<Duels>();
        int points = Altar.Rating(player);
        var others = Altar.Ranking(player).Where(other => other.Sid != player.Sid && !duels.LastFound.Contains(other.Sid));
        // The distance is absolute, so with a rating of 1000, rivals at 970 and 1030 are equally
        // near.
        var opponent = Rivals.OneOfNearest(others, Nearest, other => Math.Abs(other.AltarPoint - points))
            ?? throw new Refusal(eResult.AltarNoneOpponent);
        // Keeps the last four and adds the new one: 1, 2, 3, 4, 5 and then 6 become 2, 3, 4, 5, 6.
        duels.LastFound = [.. duels.LastFound.TakeLast(Remembered - 1), opponent.Sid];
        (duels.Opponent, duels.Victor) = (opponent.Sid, 0);
        return Introduce<ResAltarFindOpponent>(opponent);
    }

    /// <summary>After a defeat the same opponent can be had again, for Kolva.</summary>
    public static ResAltarBattleRestart Rematch(Player player, ReqAltarBattleRestart request)
    {
        var duels = player.Own<Duels>();
        // The test for 0 is needed as well, because a request for sid 0 would otherwise match when
        // there is no victor.
        Refusal.If(duels.Victor == 0 || duels.Victor != request.target_sid, eResult.AltarNoneOpponent);
        // Victor is cleared below, so a defeat allows one rematch; losing that one sets it again
        // in Finish.
        player.Pay(GOODS_TYPE_KOLVA, SystemValues.AltarReplayPrice);
        (duels.Opponent, duels.Victor) = (duels.Victor, 0);
        return Introduce<ResAltarBattleRestart>(player.Other(duels.Opponent));
    }

    public static ResAltarBattleStart Start(Player player, ReqAltarBattleStart request)
    {
        var duels = player.Own<Duels>();
        // Refuses before the ticket is paid.
        Refusal.If(duels.Opponent == 0, eResult.AltarNoneOpponent);
        player.NeedDeck(ERorazDeckType.Altar);
        player.Pay(GOODS_TYPE_ALTAR_TICKET, 1);
        player.Set(GOODS_TYPE_ALTAR_FIND_COUNT, 0);
        player.BeginBattle(EBattleType.Altar, duels.Opponent);
        // Cleared only after BeginBattle has used it. Another battle then needs a new Find or
        // Rematch.
        duels.Opponent = 0;
        return new();
    }

    /// <summary>A win brings the stakes, a defeat costs half of them.</summary>
    [Report]
    public static ResAltarBattleFinish Finish(Player player, ReqAltarBattleFinish request)
    {
        bool won = request.win;
        player.EndBattle(EBattleType.Altar, request.target_account_sid, won ? 1 : 0);
        player.DeckThatFought(request.deck_sid, ERorazDeckType.Altar);
        var opponent = player.Other(request.target_account_sid);
        var duels = player.Own<Duels>();
        // A change of fortune starts a new streak: 3 becomes 4 after a win but -1 after a defeat,
        // and -2 becomes 1 after a win.
        duels.Streak = won ? Math.Max(duels.Streak, 0) + 1 : Math.Min(duels.Streak, 0) - 1;
        duels.Victor = won ? 0 : opponent.Sid;
        // Must follow the streak update, since the new streak goes into the points.
        player.Set(GOODS_TYPE_ALTAR_POINT, Altar.PointsAfter(Altar.Rating(player), opponent.AltarPoint, duels.Streak));

        var reply = new ResAltarBattleFinish { daily_ranking_add_point = won ? DailyPointsWon : DailyPointsLost };
        var (mana, coins) = Altar.Stakes(opponent.AltarPoint);
        if (won)
        {
            (reply.receive_mana, reply.receive_coin) = (mana, player.Boosted(coins, GOODS_TYPE_BOOSTER_BATTLE));
            player.Add(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, 1);
            player.Own<Record>().altar_win_count++;
            player.Did(Deed.AltarWon);
        }
        else
        {
            // The loss is capped by what the player has: with a stake of 100, half is 50, but a
            // player with 30 loses 30.
            reply.lost_mana = Math.Min(mana / 2, player.Count(GOODS_TYPE_MANABIT));
            reply.lost_coin = Math.Min(coins / 2, player.Count(GOODS_TYPE_COIN));
            player.Own<Record>().altar_lose_count++;
        }
        // Only the received or the lost amounts were set above and the others are still 0, so one
        // sum serves both results.
        player.Add(GOODS_TYPE_MANABIT, reply.receive_mana - reply.lost_mana);
        player.Add(GOODS_TYPE_COIN, reply.receive_coin - reply.lost_coin);
        player.Add(GOODS_TYPE_DAILY_RANKING_POINT, reply.daily_ranking_add_point);
        // Counts for wins and defeats alike. Info is called after all bookings, so that the reply
        // carries the new balances and rank.
        player.Did(Deed.AltarBattle);
        (reply.total_win_count, reply.resAltarInfo) = (player.Count(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT), Info(player, new()));
        return reply;
    }
}
