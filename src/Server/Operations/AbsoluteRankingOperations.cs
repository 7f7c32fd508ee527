using Game;

namespace Server.Operations;

/// <summary>A player's challenges in the absolute ranking; see <see cref="Ladder"/>.</summary>
static class AbsoluteRankingOperations
{
    const int RoundsToWin = 2;

    public static ResAbsRankList List(Player player, ReqAbsRankList request)
    {
        var ladder = Ladder.Of(player);
        player.Edit<Climber>().Reach = FindChallengeable(player);
        return new()
        {
            my_ranking = ladder.RankOf(player),
            lost_ranking = player.IsNewDaySince(player.Read<Climber>().ReturnDay) ? LostRank(player) : 0,
            grandmaster_point = Altar.GrandmasterPoint,
            rank_list = [.. ladder.List.Select(player.Find).OfType<IPerson>().Select(person => new AccountAbsRankVO
            {
                account_sid = person.Sid,
                rank = ladder.RankOf(person),
                account_name = person.Name,
                avatar_key = person.Avatar,
                account_level = person.Level,
                point = person.AltarPoint,
            })],
        };
    }

    /// <summary>The sids that the player can challenge now, with their ranks.</summary>
    static Dictionary<long, int> FindChallengeable(Player player)
    {
        var ladder = Ladder.Of(player);
        return Ladder.ChallengeableRanks(ladder.RankOf(player))
            .Where(rank => rank <= ladder.List.Count)
            .ToDictionary(rank => ladder.List[rank - 1]);
    }

    /// <summary>Starts a challenge against an opponent from the last list, even if ranks have changed since.</summary>
    public static ResAbsRankBattleStart Start(Player player, ReqAbsRankBattleStart request)
    {
        RefusedException.ThrowIf(
            player.Count(AccountGoodsVO.GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT) < SystemValues.WinsForRankingBattles);
        var climber = player.Edit<Climber>();
        RefusedException.ThrowIf(
            !climber.Reach.TryGetValue(player.FindRequired(request.target_account_sid).Sid, out climber.Goal),
            eResult.AltarAbsRankOutOfReach);
        player.RequireDeck(ERorazDeckType.Altar);
        player.BeginBattle(EBattleType.RankBattle, request.target_account_sid);
        return new();
    }

    /// <summary>
    /// Books a challenge. The winner gets the loser's rank or a higher one. If the loser has dropped out of the
    /// ranking since, the rank that they had counts.
    /// </summary>
    [Report]
    public static ResAbsRankBattleFinish Finish(Player player, ReqAbsRankBattleFinish request)
    {
        player.EndBattle(EBattleType.RankBattle, request.target_account_sid, request.win ? RoundsToWin : 0);
        player.DeckThatFought(request.deck_sid, ERorazDeckType.Altar);
        var ladder = player.World.Edit<Ladder>(0);
        var defender = player.FindRequired(request.target_account_sid);
        int defenderRank = ladder.RankOf(defender);
        if (defenderRank != 0 && defender is Player person) ladder.NoteDefence(person, player, holds: !request.win);
        if (request.win)
        {
            int rankAtStake = defenderRank != 0 ? defenderRank : player.Read<Climber>().Goal;
            ladder.MoveUp(player, ladder.RankWon(player, rankAtStake));
        }
        return new() { my_ranking = ladder.RankOf(player) };
    }

    /// <summary>The rank that was lost in a defence; 0 if the player is as high again by now.</summary>
    static int LostRank(Player player)
    {
        int lost = player.Read<Climber>().LostPlace;
        int current = Ladder.Of(player).RankOf(player);
        return current > 0 && current <= lost ? 0 : lost;
    }

    /// <summary>Moves the player back to the rank that was lost in a defence. This is possible once a day.</summary>
    public static ResAbsRankReturn Return(Player player, ReqAbsRankReturn request)
    {
        var climber = player.Edit<Climber>();
        var ladder = player.World.Edit<Ladder>(0);
        int lostRank = LostRank(player);
        RefusedException.ThrowIf(!player.IsNewDaySince(climber.ReturnDay), eResult.AltarAbsRankReturnAlreadyReceive);
        RefusedException.ThrowIf(lostRank == 0, eResult.AltarAbsRankReturnNoneRecode);
        ladder.MoveUp(player, lostRank);
        climber.LostPlace = 0;
        climber.ReturnDay = player.Today;
        player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN, itemKey: lostRank);
        return new() { my_ranking = lostRank };
    }
}
