using Game;

namespace Server.Operations;

/// <summary>A player's moves on the <see cref="Ladder"/>.</summary>
static class AbsoluteRankingOperations
{
    const int RoundsToWin = 2;

    public static ResAbsRankList List(Player player, ReqAbsRankList request)
    {
        var ladder = Ladder.Of(player);
        player.Own<Climber>().Reach = Reach(player);
        return new()
        {
            my_ranking = ladder.PlaceOf(player),
            lost_ranking = player.IsOver(player.Read<Climber>().ReturnDay) ? LostPlace(player) : 0,
            grandmaster_point = Altar.GrandmasterPoint,
            rank_list = [.. ladder.List.Select(player.Find).OfType<IPerson>().Select(person => new AccountAbsRankVO
            {
                account_sid = person.Sid,
                rank = ladder.PlaceOf(person),
                account_name = person.Name,
                avatar_key = person.Avatar,
                account_level = person.Level,
                point = person.AltarPoint,
            })],
        };
    }

    static Dictionary<long, int> Reach(Player player)
    {
        var ladder = Ladder.Of(player);
        return Ladder.Window(ladder.PlaceOf(player))
            .Where(place => place <= ladder.List.Count)
            .ToDictionary(place => ladder.List[place - 1]);
    }

    /// <summary>Places may have moved since the player saw the list: whom it showed within reach may still be challenged.</summary>
    public static ResAbsRankBattleStart Start(Player player, ReqAbsRankBattleStart request)
    {
        Refusal.If(player.Count(AccountGoodsVO.GOODS_TYPE_ALTAR_TOTAL_WIN_COUNT) < SystemValues.WinsForRankingBattles);
        var climber = player.Own<Climber>();
        Refusal.If(!climber.Reach.TryGetValue(player.Known(request.target_account_sid).Sid, out climber.Goal),
            eResult.AltarAbsRankOutOfReach);
        player.NeedDeck(ERorazDeckType.Altar);
        player.BeginBattle(EBattleType.RankBattle, request.target_account_sid);
        return new();
    }

    /// <summary>The winner takes the place that the loser has by now; or had, if they have dropped out meanwhile.</summary>
    [Report]
    public static ResAbsRankBattleFinish Finish(Player player, ReqAbsRankBattleFinish request)
    {
        player.EndBattle(EBattleType.RankBattle, request.target_account_sid, request.win ? RoundsToWin : 0);
        player.DeckThatFought(request.deck_sid, ERorazDeckType.Altar);
        var ladder = player.World.Edit<Ladder>(0);
        var defender = player.Known(request.target_account_sid);
        int theirs = ladder.PlaceOf(defender);
        if (theirs != 0 && defender is Player person) ladder.NoteDefence(person, player, holds: !request.win);
        if (request.win)
            ladder.Rise(player, ladder.WorthOf(player, theirs != 0 ? theirs : player.Read<Climber>().Goal));
        return new() { my_ranking = ladder.PlaceOf(player) };
    }

    /// <summary>The place that the last lost defence has cost; 0 when the player stands as high again by now.</summary>
    static int LostPlace(Player player) =>
        player.Read<Climber>().LostPlace is var lost && Ladder.Of(player).PlaceOf(player) is > 0 and var own && own <= lost ? 0 : lost;

    /// <summary>Once a day a player may go back to the place that the last lost defence has cost.</summary>
    public static ResAbsRankReturn Return(Player player, ReqAbsRankReturn request)
    {
        var climber = player.Own<Climber>();
        var ladder = player.World.Edit<Ladder>(0);
        int place = LostPlace(player);
        Refusal.If(!player.IsOver(climber.ReturnDay), eResult.AltarAbsRankReturnAlreadyReceive);
        Refusal.If(place == 0, eResult.AltarAbsRankReturnNoneRecode);
        ladder.Rise(player, place);
        climber.LostPlace = 0;
        climber.ReturnDay = player.Today;
        player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN, itemKey: place);
        return new() { my_ranking = place };
    }
}
