using Game;

namespace Server.Operations;

/// <summary>A player's challenges in the absolute ranking; see <see cref="Ladder"/>.</summary>
static class AbsoluteRankingOperations
{
    const int RoundsToWin = 2;

    public static ResAbsRankList List(Player player, ReqAbsRankList request)
    {
        var ladder = Ladder.Of(player);
        player.Edit<Climber>().Reach = ChallengeableNow(player);
        return new()
        {
            my_ranking = ladder.RankOf(player),
            lost_ranking = player.IsOver(player.Read<Climber>().ReturnDay) ? LostPlace(player) : 0,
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

    /// <summary>The sids of those whom the player can challenge now, with their places.</summary>
    static Dictionary<long, int> ChallengeableNow(Player player)
    {
        var ladder = Ladder.Of(player);
        return Ladder.ChallengeablePlaces(ladder.RankOf(player))
            .Where(place => place <= ladder.List.Count)
            .ToDictionary(place => ladder.List[place - 1]);
    }

    /// <summary>Starts a challenge against anybody whom the last list offered, even if places have changed.</summary>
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
    /// Books a challenge. The winner gets the loser's place or a higher one. If the loser has dropped out of the
    /// ranking since, the place that they had counts.
    /// </summary>
    [Report]
    public static ResAbsRankBattleFinish Finish(Player player, ReqAbsRankBattleFinish request)
    {
        player.EndBattle(EBattleType.RankBattle, request.target_account_sid, request.win ? RoundsToWin : 0);
        player.DeckThatFought(request.deck_sid, ERorazDeckType.Altar);
        var ladder = player.World.Edit<Ladder>(0);
        var defender = player.FindRequired(request.target_account_sid);
        int defendersPlace = ladder.RankOf(defender);
        if (defendersPlace != 0 && defender is Player person) ladder.NoteDefence(person, player, holds: !request.win);
        if (request.win)
        {
            int atStake = defendersPlace != 0 ? defendersPlace : player.Read<Climber>().Goal;
            ladder.MoveUp(player, ladder.PlaceWon(player, atStake));
        }
        return new() { my_ranking = ladder.RankOf(player) };
    }

    /// <summary>The place that was lost in a defence; 0 if the player is as high again by now.</summary>
    static int LostPlace(Player player) =>
        player.Read<Climber>().LostPlace is var lost
            && Ladder.Of(player).RankOf(player) is > 0 and var current
            && current <= lost
                ? 0
                : lost;

    /// <summary>Moves the player back to the place that was lost in a defence. This is possible once a day.</summary>
    public static ResAbsRankReturn Return(Player player, ReqAbsRankReturn request)
    {
        var climber = player.Edit<Climber>();
        var ladder = player.World.Edit<Ladder>(0);
        int place = LostPlace(player);
        RefusedException.ThrowIf(!player.IsOver(climber.ReturnDay), eResult.AltarAbsRankReturnAlreadyReceive);
        RefusedException.ThrowIf(place == 0, eResult.AltarAbsRankReturnNoneRecode);
        ladder.MoveUp(player, place);
        climber.LostPlace = 0;
        climber.ReturnDay = player.Today;
        player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN, itemKey: place);
        return new() { my_ranking = place };
    }
}
