using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The altar (the arena): battles for points against opponents who have about as many.</summary>
static class AltarOperations
{
    const int RecentOpponents = 5, DailyPointsWon = 30, DailyPointsLost = 10;

    public static ResAltarGetInfo Info(Player player, ReqAltarGetInfo request)
    {
        SettleAbandoned(player);
        var reply = DescribeAltar(player);
        if (player.Read<Duels>().Forfeit is not { } forfeit) return reply;
        reply.has_forfeited = true;
        reply.lost_mana = forfeit.Mana;
        reply.lost_coin = forfeit.Coins;
        player.Edit<Duels>().Forfeit = null;
        return reply;
    }

    /// <summary>
    /// Returns the opponent who was found and not fought yet; null if none. If their account no longer exists, the
    /// next search is free.
    /// </summary>
    static IPerson? FoundOpponent(Player player)
    {
        long found = player.Read<Duels>().Opponent;
        var opponent = player.Find(found);
        if (found == 0 || opponent != null) return opponent;
        player.Edit<Duels>().Opponent = 0;
        player.Set(GOODS_TYPE_ALTAR_FIND_COUNT, 0);
        return null;
    }

    static ResAltarGetInfo DescribeAltar(Player player)
    {
        var opponent = FoundOpponent(player);
        return new()
        {
            result = eResult.Success,
            ranking = Altar.Ranking(player).Mine.Rank,
            alter_point = player.AltarPoint,
            rankingPvpAltarKey = Altar.GradeKey(player.AltarPoint),
            mana_bit = player.Count(GOODS_TYPE_MANABIT),
            ticket = player.Count(GOODS_TYPE_ALTAR_TICKET),
            ticket_max = player.MaxOf(GOODS_TYPE_ALTAR_TICKET),
            find_count = (int)player.Count(GOODS_TYPE_ALTAR_FIND_COUNT),
            my_abs_rank = Ladder.Of(player).RankOf(player),
            is_exist_opponent = opponent != null,
            opponent = opponent != null ? DescribeOpponent<ResAltarFindOpponent>(player, opponent) : new(),
        };
    }

    static T DescribeOpponent<T>(Player player, IPerson opponent) where T : ResAltarFindOpponent, new()
    {
        var duels = player.Read<Duels>();
        var (lostMana, lostCoins) = Altar.Penalty(duels.Points);
        int rating = Altar.Rating(player);
        return new()
        {
            result = eResult.Success,
            sid = opponent.Sid,
            account_name = opponent.Name,
            account_level = opponent.Level,
            account_character = opponent.Avatar,
            alter_point = duels.Points,
            rankingPvpAltarKey = Altar.GradeKey(duels.Points),
            mana_bit = duels.Prize.Mana,
            coin = duels.Prize.Coins,
            lost_mana = lostMana,
            lost_coin = lostCoins,
            won_point = Altar.PointsAfter(rating, duels.Points, duels.StreakAfter(won: true)) - rating,
            lost_point = rating - Altar.PointsAfter(rating, duels.Points, duels.StreakAfter(won: false)),
            roraz = Altar.TeamAgainst(rating, opponent),
            offline = true,
            is_paid_for = duels.IsPaidFor,
        };
    }

    static T SetOpponent<T>(Player player, IPerson opponent, AccountMailboxVO? grudge = null, bool isPaidFor = false)
        where T : ResAltarFindOpponent, new()
    {
        SettleAbandoned(player);
        var duels = player.Edit<Duels>();
        duels.Opponent = opponent.Sid;
        duels.Points = opponent.AltarPoint;
        duels.Victor = 0;
        duels.Grudge = grudge;
        duels.IsPaidFor = isPaidFor;
        return DescribeOpponent<T>(player, opponent);
    }

    /// <summary>Finds an opponent. The first search after a battle is free, each further one costs mana.</summary>
    public static ResAltarFindOpponent Find(Player player, ReqAltarFindOpponent request)
    {
        if (player.Count(GOODS_TYPE_ALTAR_FIND_COUNT) > 0)
            player.Pay(GOODS_TYPE_MANABIT, Altar.SearchPrice(player.AltarPoint));
        player.Add(GOODS_TYPE_ALTAR_FIND_COUNT, 1);

        var duels = player.Edit<Duels>();
        var opponent = Rivals.Pick(Altar.Opponents(player, duels.LastFound), ServerRandom.Source.NextDouble());
        duels.LastFound = [.. duels.LastFound.TakeLast(RecentOpponents - 1), opponent.Sid];
        return SetOpponent<ResAltarFindOpponent>(player, opponent);
    }

    /// <summary>
    /// Lets the player fight the winner of the last battle again, for Kolva. If that battle was a revenge, the rematch
    /// is one too.
    /// </summary>
    public static ResAltarBattleRestart Rematch(Player player, ReqAltarBattleRestart request)
    {
        long victor = player.Read<Duels>().Victor;
        RefusedException.ThrowIf(victor == 0 || victor != request.target_sid, eResult.AltarNoneOpponent);
        player.Pay(GOODS_TYPE_KOLVA, SystemValues.AltarReplayPrice);
        return SetOpponent<ResAltarBattleRestart>(
            player, player.FindRequired(victor), player.Read<Duels>().Grudge, isPaidFor: true);
    }

    /// <summary>
    /// Sets the next opponent: the one who has beaten the player's defence according to a mail. The mail is kept until
    /// the battle starts.
    /// </summary>
    public static ResMailboxRevenge Revenge(Player player, ReqMailboxRevenge request)
    {
        var mail = player.Mail(request.mailbox_key, AccountMailboxVO.MAILBOX_TYPE_BATTLE_DEFENSE_FAIL);
        // the client does not ask before this replaces a rematch, so the price of that is refunded
        if (player.Read<Duels>() is { Opponent: not 0, IsPaidFor: true })
            player.Add(GOODS_TYPE_KOLVA, SystemValues.AltarReplayPrice);
        var reply = SetOpponent<ResMailboxRevenge>(player, player.FindRequired(mail.Sender), mail);
        reply.receive_mailbox_sid = mail.sid;
        return reply;
    }

    public static ResAltarBattleStart Start(Player player, ReqAltarBattleStart request)
    {
        if (FoundOpponent(player) == null) return new() { result = eResult.AltarNoneOpponent };
        var duels = player.Edit<Duels>();
        player.RequireDeck(ERorazDeckType.Altar);
        player.Pay(GOODS_TYPE_ALTAR_TICKET, 1);
        player.Set(GOODS_TYPE_ALTAR_FIND_COUNT, 0);
        player.BeginBattle(EBattleType.Altar, duels.Opponent);
        if (duels.Grudge is { } grudge && player.DeleteMail(grudge.sid)) player.MarkChanged(ERefreshType.MAIL);
        duels.Opponent = 0;
        return new();
    }

    /// <summary>Books a battle. If a month ends during it, it counts for the new one.</summary>
    [Report]
    public static ResAltarBattleFinish Finish(Player player, ReqAltarBattleFinish request)
    {
        player.DeckThatFought(request.deck_sid, ERorazDeckType.Altar);
        return Book(player, request.target_account_sid, request.win);
    }

    /// <summary>Books a draw, which counts as a defeat.</summary>
    [Report]
    public static ResAltarBattleDraw Draw(Player player, ReqAltarBattleDraw request)
    {
        Book(player, player.Read<Battle>().Key, won: false);
        return new();
    }

    /// <summary>
    /// If the player has closed the game during an altar battle, books it as lost. This is only called when they
    /// return to the altar, get a new opponent or start another battle, so that the client can report the real result
    /// first. The player is told at the altar.
    /// </summary>
    internal static void SettleAbandoned(Player player)
    {
        if (player.Read<Battle>() is not { Type: EBattleType.Altar } battle) return;
        var loss = Book(player, battle.Key, won: false);
        player.Edit<Duels>().Forfeit = new() { Mana = loss.lost_mana, Coins = loss.lost_coin };
    }

    static ResAltarBattleFinish Book(Player player, long opponent, bool won)
    {
        player.EndBattle(EBattleType.Altar, opponent, won ? 1 : 0);
        var duels = player.Edit<Duels>();
        if (player.Find(opponent) is Player defender)
            Defence.QueueAttack(defender, player, holds: !won, isRevenge: duels.Grudge != null);
        duels.Streak = duels.StreakAfter(won);
        duels.Victor = won ? 0 : opponent;
        duels.HasFought = true;
        int rating = Altar.Rating(player);
        int points = Altar.PointsAfter(rating, duels.Points, duels.Streak);
        player.Set(GOODS_TYPE_ALTAR_POINT, points);

        var reply = new ResAltarBattleFinish
        {
            daily_ranking_add_point = won ? DailyPointsWon : DailyPointsLost,
            point_change = points - rating,
        };
        if (won)
        {
            reply.receive_mana = duels.Prize.Mana;
            reply.receive_coin = player.Boosted(duels.Prize.Coins, GOODS_TYPE_BOOSTER_BATTLE);
            player.Add(GOODS_TYPE_MANABIT, reply.receive_mana);
            player.Add(GOODS_TYPE_COIN, reply.receive_coin);
            player.Add(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT, 1);
            player.Edit<Record>().altar_win_count++;
            player.AdvanceMissions(MissionGoal.AltarWon);
        }
        else
        {
            (reply.lost_mana, reply.lost_coin) = Altar.TakePenalty(player, duels.Points);
            player.Edit<Record>().altar_lose_count++;
        }
        player.Add(GOODS_TYPE_DAILY_RANKING_POINT, reply.daily_ranking_add_point);
        player.AdvanceMissions(MissionGoal.AltarBattle);
        reply.total_win_count = player.Count(GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT);
        reply.resAltarInfo = DescribeAltar(player);
        return reply;
    }
}
