/*
 * Turns server replies about altar and ranking battles into account changes and page changes.
 * RegisterHandlers ties each reply type to a handler, which checks the result before it uses the
 * data, stores what has changed in the shared account, and then opens or fills a page. Handlers
 * that report a finished battle read the old standing first, because the result page shows the
 * difference. Data.Changed comes after the account updates it announces, so that pages redraw from
 * the new values.
 */
namespace Game;

/// <summary>Handles the replies of the altar and the absolute ranking.</summary>
public class NetAltar() : NetBase(ENetAPI_ID.ALTAR)
{
    [Text] const int RankingIsOpen = 724;

    static CPlayerAccount Account => Data.GetAccount();
    static UIAltarResult ResultPage => Screens.GetUI<UIAltarResult>()!;

    protected override void RegisterHandlers()
    {
        On<CResAltarGetInfo>(OnRecvAltarInfo);
        On<CResAltarFindOpponent>(OnRecvFindPlayer);
        On<CResAltarBattleStart>(static reply =>
        {
            // A started altar battle uses up the found opponent. Without this, the altar page
            // would still offer the way back to them, and FindRival could ask about a paid
            // rematch. Ranking battles leave the field alone, as their opponent comes from the
            // list.
            if (reply.data.result == eResult.Success) Account.cAltarRival = null;
            OnRecvBattleStart(reply.data);
        });
        On<CResAltarBattleFinish>(OnRecvAltarEnd);
        On<CResAltarBattleDraw>(OnRecvAltarDraw);
        On<CResAltarBattleRestart>(OnRecvAltarReplay);
        On<CResAbsRankList>(OnRecvAbsRankList);
        On<CResAbsRankBattleStart>(static reply => OnRecvBattleStart(reply.data));
        On<CResAbsRankBattleFinish>(OnRecvAbsRankBattleFinish);
        On<CResAbsRankReturn>(OnRecvAbsRankReturn);
    }

    /// <summary>
    /// Returns true if a request has succeeded; otherwise shows why not. While the month's ranking is being settled,
    /// the altar is closed and the player returns to the lobby.
    /// </summary>
    static bool Succeeded(ResBase data)
    {
        // This calls the inherited overload with two parameters, so it does not recurse.
        if (data.result != eResult.AltarMonthReward) return Succeeded(data, "");
        Screens.Confirm(ErrorText(data.result, ""), static () => Screens.ChangeScene(eSCENE_TYPE.LOBBY));
        return false;
    }

    static CUserAccount CreateOpponent(ResAltarFindOpponent found)
    {
        var user = new CUserAccount();
        user.SetOpponent(found);
        return user;
    }

    /// <summary>
    /// Stores the whole altar state before it picks the page: the opponent's page if one is
    /// waiting, otherwise the altar's main page. The notice about a forfeited battle comes last,
    /// after the page has been requested.
    /// </summary>
    void OnRecvAltarInfo(CResAltarGetInfo reply)
    {
        var info = reply.data;
        if (!Succeeded(info)) return;
        Account.UpdateAltarRanking((int)info.alter_point, info.rankingPvpAltarKey, (int)info.ranking);
        Account.UpdateGoods(EGoodsType.ManaPiece, (int)info.mana_bit);
        Account.UpdateGoods(EGoodsType.AltarTicket, (int)info.ticket, (int)info.ticket_max);
        Account.SetAltarFindCount(info.find_count);
        Account.nAbsoluteRank = info.my_abs_rank;
        // An opponent counts only if the flag is set and the nested reply has its own Success;
        // otherwise null clears one left from earlier.
        Account.cAltarRival = info is { is_exist_opponent: true, opponent.result: eResult.Success }
            ? CreateOpponent(info.opponent)
            : null;
        Data.Changed(EData.Account | EData.Goods);
        if (Account.cAltarRival is { } rival) UIAltarReady.OpenFromAltar(rival);
        else Screens.ShowUIPage(EUIPage.UIAltar, stack: true);
        if (!info.has_forfeited) return;
        Screens.Notice(PendingBattleReport.DescribeAltarLoss(info.lost_coin, info.lost_mana));
        Net.RequestMissionList(); // the battle that was left counts for them
    }

    void OnRecvFindPlayer(CResAltarFindOpponent reply)
    {
        // Stops the sound that RequestAltarFindUser started. It comes before the check so that a
        // failed search falls silent too.
        GameSoundManager.Instance.DestroySound(GameSoundManager.GameSound.ef_scan);
        if (Succeeded(reply.data)) UIAltarReady.Open(EBattleType.Altar, CreateOpponent(reply.data));
        else if (Screens.IsOpen(EUIPage.UIAltarReady)) Screens.SetBackButtonProcess(EUIPage.UIAltarReady);
    }

    static void OnRecvBattleStart(ResBase data)
    {
        if (Succeeded(data)) UIAltarReady.SetBattleStartAnimation();
    }

    void OnRecvAltarEnd(CResAltarBattleFinish reply)
    {
        var data = reply.data;
        var won = reply.request.win;
        if (!Succeeded(data)) return;
        // Must be read before UpdateAltarRanking replaces the standing. The points are then
        // recalculated from the new total: if it is 990 and this battle brought 20, the page
        // starts from 970, even if the player had 1000 before an attack by someone else. A
        // standing of 0 points stays as it is.
        var before = AltarStanding.Of(Account);
        Account.UpdateAltarRanking((int)data.resAltarInfo.alter_point, data.resAltarInfo.rankingPvpAltarKey,
            (int)data.resAltarInfo.ranking);
        Data.Changed(EData.Account);
        // the page shows the change by this battle alone: others may have attacked meanwhile
        if (before.Points > 0) before = before with { Points = Account.nAltarPoint - data.point_change };
        // Only exactly 0 announces the opening. With one win more than required, WinsMissing is -1
        // and the message does not come again.
        if (won && AltarRules.WinsMissing == 0) Screens.ShowActionMessage(TableManager.GetString(RankingIsOpen));
        Screens.SetGuideOpened(EGuideType.Ravarude, !won);
        Screens.AbsoluteRankingNews.AfterAltarBattle(AltarRules.WinsMissing);
        // The account, the guide and the news are updated even if the battle scene is gone; only
        // the result page needs it.
        if (Scene_Game.Instance is null) return;
        // The reply gives losses as amounts, so a defeat passes them on with a minus sign.
        if (won) ResultPage.SetResult(EAltarResult.Win, before, data.receive_mana, data.receive_coin);
        else ResultPage.SetResult(EAltarResult.Lose, before, -data.lost_mana, -data.lost_coin);
    }

    /// <summary>
    /// A draw changes neither points nor goods here, so the current standing serves as the one
    /// before, with changes of 0.
    /// </summary>
    void OnRecvAltarDraw(CResAltarBattleDraw reply)
    {
        if (!Succeeded(reply.data)) return;
        Screens.SetGuideOpened(EGuideType.Ravarude, true);
        ResultPage.SetResult(EAltarResult.Draw, AltarStanding.Of(Account), 0, 0);
    }

    void OnRecvAltarReplay(CResAltarBattleRestart reply)
    {
        if (!Succeeded(reply.data)) return;
        Screens.SetReservePage(EUIPage.UIAltarReady);
        Screens.ChangeScene(eSCENE_TYPE.LOBBY); // this clears the opponent
        // Has to stay after ChangeScene, which would otherwise clear this opponent again.
        Data.SetMatchPlayer(CreateOpponent(reply.data), ERorazDeckType.Altar);
    }

    void OnRecvAbsRankBattleFinish(CResAbsRankBattleFinish reply)
    {
        if (!Succeeded(reply.data)) return;
        // Kept because a win overwrites the rank below, while both the news and the result page
        // compare with the old one. After a defeat the reply's rank is not used, so old and new
        // are equal.
        var old = Account.nAbsoluteRank;
        var won = reply.request.win;
        if (won) Account.nAbsoluteRank = (int)reply.data.my_ranking;
        Data.Changed(EData.Account);
        Screens.AbsoluteRankingNews.AfterRankBattle(won, old, Account.nAbsoluteRank);
        if (Scene_Game.Instance is null) return;
        ResultPage.SetAbsoluteResult(won ? EAltarResult.Win : EAltarResult.Lose, old);
    }

    void OnRecvAbsRankList(CResAbsRankList reply)
    {
        if (!Arrived(reply)) return;
        // Both ranks are stored before the list, so that whatever reads the new list finds the
        // ranks that belong to it.
        Account.nAbsoluteRank = (int)reply.data.my_ranking;
        Account.nLostAbsoluteRank = reply.data.lost_ranking;
        Data.InitAbsoluteRankingList(reply.data.grandmaster_point, reply.data.rank_list);
    }

    void OnRecvAbsRankReturn(CResAbsRankReturn reply)
    {
        // The rank in this reply is not read. The list is requested again instead, and its reply
        // brings the player's rank and the rank that can still be taken back.
        if (Succeeded(reply.data)) reply.request.FollowUp = Net.RequestAbsRankingList();
    }
}
