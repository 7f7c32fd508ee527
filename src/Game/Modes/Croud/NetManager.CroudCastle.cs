namespace Game;

// A "|" at the end of the codes has no effect.

public class ReqCrowdGetInfo() : ReqBase<CResCrowdGetInfo>("crowd/get_crowd_info.do", "t|");

/// <summary>The player's season, the castle's latest owners, and the deck of the current one.</summary>
public class ResCrowdGetInfo : ResBase
{
    /// <summary>True if a run was left in its first room. Its price has been refunded.</summary>
    public bool is_undone;

    /// <summary>The rooms and coins of a saved run that was paid when its season ended; otherwise 0.</summary>
    public int paid_rooms, paid_coins;

    public long season_id, account_sid, crowd_ranking;

    /// <summary>The rooms won in the open run; 0 if there is none.</summary>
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

    /// <summary>The owner's index in <see cref="DataManager.GetCastellanList"/>.</summary>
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

/// <summary>The opponents of a run. The player meets them from the end of the list.</summary>
public class ResCrowdMatchList : ResBase
{
    // account_name is a number on the wire
    public long account_sid, account_name, account_level, ranking;
    public AccountCrowdMatchVO matchVO = new();
    public List<AccountCrowdMatchVO> match_list = [];
}

public class CResCrowdMatchList : ResponseEvent<ReqCrowdMatchList, ResCrowdMatchList>;

/// <summary>The sids of the whole deck; 0 for an empty slot.</summary>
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

/// <summary>The monsters of the next opponent; none if a boss waits there.</summary>
public class ResCrowdBattleStart : ResBase
{
    public long account_sid;
    public List<AccountInventoryRorazVO> roraz = [];
}

public class CResCrowdBattleStart : ResponseEvent<ReqCrowdBattleStart, ResCrowdBattleStart>;

public class ReqCrowdBattleNextStart() : ReqBase<CResCrowdBattleNextStart>("crowd/crowd_battle_nextStart.do", "g|t|r|")
{
    public long target_sid;

    /// <summary>The potions and scrolls used since the last report.</summary>
    [AtMost(50)] public List<AccountInventoryVO> use_item_list = [];

    public long lost_second;
    public int access_point;
}

public class ResCrowdBattleNextStart : ResCrowdBattleStart
{
    public List<AccountInventoryVO> use_item_list = [];

    /// <summary>The rooms won in this run.</summary>
    public long crowd_gamecount;
}

public class CResCrowdBattleNextStart : ResponseEvent<ReqCrowdBattleNextStart, ResCrowdBattleNextStart>;

public class ReqCrowdBattleFinish() : ReqBase<CResCrowdBattleFinish>("crowd/crowd_battle_finish.do", "g|t")
{
    /// <summary>The opponent; 0 for a boss, or if the run ends outside a battle.</summary>
    public long target_account_sid;

    public bool win;

    /// <summary>The seconds used so far in the run.</summary>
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
    /// <summary>The coins for the rooms that were won.</summary>
    public long receive_CrowdCoin;
}

public class CResCrowdContinueCancel : ResponseEvent<ReqCrowdContinueCancel, ResCrowdContinueCancel>;

public class ReqCrowdBattleRevive() : ReqBase<CResCrowdBattleRevive>("crowd/crowd_battle_revive.do", "g|t|r|");

public class ResCrowdBattleRevive : ResBase
{
    public long crowdcoin_count;

    /// <summary>Despite its name, the number of revivals in this battle.</summary>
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
