namespace Game;

/// <summary>Handles the replies of the altar and the absolute ranking.</summary>
public class NetAltar() : NetBase(ENetAPI_ID.ALTAR)
{
    [Text] const int RankingIsOpen = 724;

    static CPlayerAccount Account => Data.GetAccount();
    static UIAltarResult ResultPage => Screens.GetUI<UIAltarResult>(EUIPage.UIAltarResult)!;

    protected override void Handlers()
    {
        On<CResAltarGetInfo>(OnRecvAltarInfo);
        On<CResAltarFindOpponent>(OnRecvFindPlayer);
        On<CResAltarBattleStart>(static cEvent => OnRecvBattleStart(cEvent.data));
        On<CResAltarBattleFinish>(OnRecvAltarEnd);
        On<CResAltarBattleDraw>(OnRecvAltarDraw);
        On<CResAltarBattleRestart>(OnRecvAltarReplay);
        On<CResAbsRankList>(OnRecvAbsRankList);
        On<CResAbsRankBattleStart>(static cEvent => OnRecvBattleStart(cEvent.data));
        On<CResAbsRankBattleFinish>(OnRecvAbsRankBattleFinish);
        On<CResAbsRankReturn>(OnRecvAbsRankReturn);
    }

    static CUserAccount Opponent(ResAltarFindOpponent found)
    {
        var cUser = new CUserAccount();
        cUser.SetOpponent(found);
        return cUser;
    }

    void OnRecvAltarInfo(CResAltarGetInfo cEvent)
    {
        var info = cEvent.data;
        if (!Succeeded(info)) return;
        Account.UpdateAltarRanking((int)info.alter_point, info.rankingPvpAltarKey, (int)info.ranking);
        Account.UpdateGoods(EGoodsType.ManaPiece, (int)info.mana_bit);
        Account.UpdateGoods(EGoodsType.AltarTicket, (int)info.ticket, (int)info.ticket_max);
        Account.SetAltarFindCount(info.find_count);
        Account.nAbsoluteRank = info.my_abs_rank;
        Data.Changed(EData.Account | EData.Goods);
        if (info is { is_exist_opponent: true, opponent.result: eResult.Success }) UIAltarReady.OpenFromAltar(Opponent(info.opponent));
        else Screens.ShowUIPage(EUIPage.UIAltar, true);
    }

    void OnRecvFindPlayer(CResAltarFindOpponent cEvent)
    {
        GameSoundManager.Instance.DestroySound(GameSoundManager.GameSound.ef_scan);
        if (Succeeded(cEvent.data)) UIAltarReady.Open(EBattleType.Altar, Opponent(cEvent.data));
        else if (Screens.IsOpen(EUIPage.UIAltarReady)) Screens.SetBackButtonProcess(EUIPage.UIAltarReady);
    }

    static void OnRecvBattleStart(ResBase data)
    {
        if (Succeeded(data)) UIAltarReady.SetBattleStartAnimation();
    }

    void OnRecvAltarEnd(CResAltarBattleFinish cEvent)
    {
        var (data, bWon) = (cEvent.data, cEvent.request.win);
        if (!Succeeded(data)) return;
        var before = AltarStanding.Of(Account);
        Account.UpdateAltarRanking((int)data.resAltarInfo.alter_point, data.resAltarInfo.rankingPvpAltarKey, (int)data.resAltarInfo.ranking);
        Data.Changed(EData.Account);
        if (bWon && AltarRules.WinsMissing == 0) Screens.ShowActionMessage(TableManager.GetString(RankingIsOpen));
        Screens.SetGuideOpened(EGuideType.Ravarude, !bWon);
        Screens.RankNews.AfterAltarBattle(AltarRules.WinsMissing);
        if (bWon) ResultPage.SetResult(EAltarResult.Win, before, data.receive_mana, data.receive_coin);
        else ResultPage.SetResult(EAltarResult.Lose, before, -data.lost_mana, -data.lost_coin);
    }

    void OnRecvAltarDraw(CResAltarBattleDraw cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Screens.SetGuideOpened(EGuideType.Ravarude, true);
        ResultPage.SetResult(EAltarResult.Draw, AltarStanding.Of(Account), 0, 0);
    }

    void OnRecvAltarReplay(CResAltarBattleRestart cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        Screens.SetReservePage(EUIPage.UIAltarReady);
        Screens.ChangeScene(eSCENE_TYPE.LOBBY); // which forgets the opponent
        Data.SetMatchPlayer(Opponent(cEvent.data), ERorazDeckType.Altar);
    }

    void OnRecvAbsRankBattleFinish(CResAbsRankBattleFinish cEvent)
    {
        if (!Succeeded(cEvent.data)) return;
        var (nOld, bWon) = (Account.nAbsoluteRank, cEvent.request.win);
        if (bWon) Account.nAbsoluteRank = (int)cEvent.data.my_ranking;
        Data.Changed(EData.Account);
        Screens.RankNews.AfterRankBattle(bWon, nOld, Account.nAbsoluteRank);
        ResultPage.SetAbsoluteResult(bWon ? EAltarResult.Win : EAltarResult.Lose, nOld);
    }

    void OnRecvAbsRankList(CResAbsRankList cEvent)
    {
        if (!Arrived(cEvent)) return;
        Account.nAbsoluteRank = (int)cEvent.data.my_ranking;
        Data.InitAbsoluteRankingList(cEvent.data.grandmaster_point, cEvent.data.rank_list);
    }

    void OnRecvAbsRankReturn(CResAbsRankReturn cEvent)
    {
        if (Succeeded(cEvent.data)) cEvent.request.Sequel = Net.RequestAbsRankingList();
    }
}
