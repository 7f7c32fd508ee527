namespace Game;

// The codes that end in "|" ask for a start time that replies no longer carry.

public class ReqCrowdGetInfo() : ReqBase<CResCrowdGetInfo>("crowd/get_crowd_info.do", "t|");

/// <summary>The player's state in the season, the top ranker with their deck, and the castellans.</summary>
public class ResCrowdGetInfo : ResBase
{
    /// <summary>A run broke off in its first room, and what it had cost has been given back.</summary>
    public bool is_undone;

    /// <summary>A saved run has ended with its season: the rooms that it had won, and what they have paid.</summary>
    public int paid_rooms, paid_coins;

    public long season_id, account_sid, crowd_ranking;

    /// <summary>How far the open run has come, 0 when none is open.</summary>
    public long crowd_point;

    public long crowd_maxPoint, crowd_gameCount, backWeek_maxCount, lost_second, saveCount;
    public long topRanker_id, topRanker_maxPoint;
    public string topRanker_name = "";
    public long topRanker_level, topRanker_avatar_key;

    public AccountCrowdDeckRorazVO topRankerigras_list = new(), roraz_list = new();
    public List<AccountCrowdRankVO> rankList = [];
}

public class CResCrowdGetInfo : ResponseEvent<ReqCrowdGetInfo, ResCrowdGetInfo>;

public class ReqCrowdRankerInfo() : ReqBase<CResCrowdRankerInfo>("crowd/crowd_rankerInfo.do", "t|")
{
    public long target_sid;
    public int season_id;

    /// <summary>The master's place in the list of all seasons.</summary>
    public int Index { get; init; }
}

public class ResCrowdRankerInfo : ResBase
{
    public long account_sid;
    public AccountCrowdDeckRorazVO roraz_list = new();
}

public class CResCrowdRankerInfo : ResponseEvent<ReqCrowdRankerInfo, ResCrowdRankerInfo>;

public class ReqCrowdNowRankingList() : ReqBase<CResCrowdNowRankingList>("crowd/crowd_nowRankingList.do");

public class ResCrowdNowRankingList : ResBase
{
    public List<AccountCrowdRankVO> rank_list = [];
}

public class CResCrowdNowRankingList : ResponseEvent<ReqCrowdNowRankingList, ResCrowdNowRankingList>;

public class ReqCrowdNowPlayerInfo() : ReqBase<CResCrowdNowPlayerInfo>("crowd/crowd_nowPlayerInfo.do")
{
    public long target_sid;
    public int season_id;
}

public class ResCrowdNowPlayerInfo : ResCrowdRankerInfo;

public class CResCrowdNowPlayerInfo : ResponseEvent<ReqCrowdNowPlayerInfo, ResCrowdNowPlayerInfo>;

public class ReqCrowdMatchList() : ReqBase<CResCrowdMatchList>("crowd/crowd_matchList.do");

/// <summary>The opponents of a run, met from the end of the list.</summary>
public class ResCrowdMatchList : ResBase
{
    // account_name is a number on the wire
    public long account_sid, account_name, account_level, ranking;
    public AccountCrowdMatchVO matchVO = new();
    public List<AccountCrowdMatchVO> match_list = [];
}

public class CResCrowdMatchList : ResponseEvent<ReqCrowdMatchList, ResCrowdMatchList>;

/// <summary>The whole deck, 0 for an empty slot.</summary>
public class ReqInvenUpdateCrowdDeck() : ReqBase<CResInvenUpdateCrowdDeck>("crowd/update_CrowdDeck.do")
{
    public long roraz1_crowd_sid, roraz2_crowd_sid, roraz3_crowd_sid, roraz4_crowd_sid, roraz5_crowd_sid;
    public long roraz6_crowd_sid, roraz7_crowd_sid, roraz8_crowd_sid, roraz9_crowd_sid, roraz10_crowd_sid;
}

public class ResInvenUpdateCrowdDeck : ResBase
{
    public AccountCrowdDeckVO deckVo = new();
    public int update_deck_index = -1, update_switch_deck_index = -1;

    public override void finishDeserialize() => deckVo.finishDeserialize();
}

public class CResInvenUpdateCrowdDeck : ResponseEvent<ReqInvenUpdateCrowdDeck, ResInvenUpdateCrowdDeck>;

public class ReqCrowdBattleStart() : ReqBase<CResCrowdBattleStart>("crowd/crowd_battle_start.do", "g|t|r|")
{
    public long target_sid;
}

/// <summary>The monsters of the next opponent.</summary>
public class ResCrowdBattleStart : ResBase
{
    public long account_sid;
    public List<AccountInventoryRorazVO> roraz = [];
}

public class CResCrowdBattleStart : ResponseEvent<ReqCrowdBattleStart, ResCrowdBattleStart>;

public class ReqCrowdBattleNextStart() : ReqBase<CResCrowdBattleNextStart>("crowd/crowd_battle_nextStart.do", "g|t|r|")
{
    public long target_sid;

    /// <summary>The spell items used since the last report.</summary>
    [AtMost(50)] public List<AccountInventoryVO> use_item_list = [];

    public long lost_second;
    public int access_point;
}

public class ResCrowdBattleNextStart : ResCrowdBattleStart
{
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>Battles of the run that are finished.</summary>
    public long crowd_gamecount;
}

public class CResCrowdBattleNextStart : ResponseEvent<ReqCrowdBattleNextStart, ResCrowdBattleNextStart>;

public class ReqCrowdBattleFinish() : ReqBase<CResCrowdBattleFinish>("crowd/crowd_battle_finish.do", "g|t")
{
    /// <summary>0 when the run ends outside a battle.</summary>
    public long target_account_sid;

    public bool win;

    /// <summary>Seconds used.</summary>
    public long battle_time;

    [AtMost(50)] public List<AccountInventoryVO> use_item_list = [];
}

public class ResCrowdBattleFinish : ResBase
{
    public long receive_CrowdCoin;
    public int crowd_ranking;
    public long crowd_gamecount;
    public List<AccountInventoryVO> use_item_list = [];
}

public class CResCrowdBattleFinish : ResponseEvent<ReqCrowdBattleFinish, ResCrowdBattleFinish>;

public class ReqCrowdBattleContinue() : ReqBase<CResCrowdBattleContinue>("crowd/crowd_battle_continue.do", "g|t|r|")
{
    public long target_sid;
}

public class ResCrowdBattleContinue : ResCrowdBattleStart;

public class CResCrowdBattleContinue : ResponseEvent<ReqCrowdBattleContinue, ResCrowdBattleContinue>;

public class ReqCrowdContinueCancel() : ReqBase<CResCrowdContinueCancel>("crowd/crowd_continue_cancel.do", "g|t|r|")
{
    public long target_sid;
}

public class ResCrowdContinueCancel : ResBase
{
    public long account_sid;
    /// <summary>For the rooms that were won.</summary>
    public long receive_CrowdCoin;
}

public class CResCrowdContinueCancel : ResponseEvent<ReqCrowdContinueCancel, ResCrowdContinueCancel>;

public class ReqCrowdBattleRevive() : ReqBase<CResCrowdBattleRevive>("crowd/crowd_battle_revive.do", "g|t|r|");

public class ResCrowdBattleRevive : ResBase
{
    public long crowdcoin_count;

    /// <summary>Despite its name the revives of the run, from which their price follows.</summary>
    public long account_sid;
}

public class CResCrowdBattleRevive : ResponseEvent<ReqCrowdBattleRevive, ResCrowdBattleRevive>;

public class ReqCrowdBattleDraw() : ReqBase<CResCrowdBattleDraw>("crowd/crowd_battle_draw.do", "g|t|r|");

public class ResCrowdBattleDraw : ResBase;

public class CResCrowdBattleDraw : ResponseEvent<ReqCrowdBattleDraw, ResCrowdBattleDraw>;

public partial class NetManager
{
    public ReqCrowdGetInfo RequestCroudInitialize() => Send(new ReqCrowdGetInfo());

    public ReqCrowdRankerInfo RequestCroudFindCastellan(long userSID, int seasonID, int index) =>
        Send(new ReqCrowdRankerInfo { target_sid = userSID, season_id = seasonID, Index = index });

    public ReqCrowdNowRankingList RequestCroudRankingList() => Send(new ReqCrowdNowRankingList());

    public ReqCrowdNowPlayerInfo RequestFindCroudRanker(int season, long sid) =>
        Send(new ReqCrowdNowPlayerInfo { target_sid = sid, season_id = season });

    public ReqCrowdMatchList RequestCroudMatchingList() => Send(new ReqCrowdMatchList());

    public ReqInvenUpdateCrowdDeck RequestCroudDeckUpdate(List<long> listDeckRoraz) => Send(new ReqInvenUpdateCrowdDeck
    {
        roraz1_crowd_sid = listDeckRoraz[0],
        roraz2_crowd_sid = listDeckRoraz[1],
        roraz3_crowd_sid = listDeckRoraz[2],
        roraz4_crowd_sid = listDeckRoraz[3],
        roraz5_crowd_sid = listDeckRoraz[4],
        roraz6_crowd_sid = listDeckRoraz[5],
        roraz7_crowd_sid = listDeckRoraz[6],
        roraz8_crowd_sid = listDeckRoraz[7],
        roraz9_crowd_sid = listDeckRoraz[8],
        roraz10_crowd_sid = listDeckRoraz[9],
    });

    public ReqCrowdBattleStart RequestCroudBattleStart(long targetUserSID) =>
        Send(new ReqCrowdBattleStart { target_sid = targetUserSID });

    public ReqCrowdBattleFinish RequestCroudBattleFinish(long targetUserSID, long battleTime, bool win,
        List<AccountInventoryVO>? used = null) =>
        Send(new ReqCrowdBattleFinish
        {
            target_account_sid = targetUserSID, win = win, battle_time = battleTime, use_item_list = used ?? [],
        });

    public ReqCrowdBattleContinue RequestCroudBattleContinue(long targetUserSID) =>
        Send(new ReqCrowdBattleContinue { target_sid = targetUserSID });

    public ReqCrowdContinueCancel RequestCroudContinueCancel(long targetUserSID) =>
        Send(new ReqCrowdContinueCancel { target_sid = targetUserSID });

    public ReqCrowdBattleRevive RequestCroudBattleRevive() => Send(new ReqCrowdBattleRevive());
}
