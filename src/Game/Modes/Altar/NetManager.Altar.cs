namespace Game;

public class ReqAltarGetInfo() : ReqBase<CResAltarGetInfo>("altar/get_altar_info.do", "t|at");

/// <summary>The player's altar state, with the opponent that an earlier search found.</summary>
public class ResAltarGetInfo : ResBase
{
    public long ranking, alter_point, mana_bit, ticket, ticket_max;
    public bool is_exist_opponent;
    public int find_count, rankingPvpAltarKey;
    public ResAltarFindOpponent opponent = new();
    public int my_abs_rank;

    /// <summary>True if an abandoned battle was booked as lost. The next two fields are what it has cost.</summary>
    public bool has_forfeited;
    public long lost_mana, lost_coin;
}

public class CResAltarGetInfo : ResponseEvent<ReqAltarGetInfo, ResAltarGetInfo>;

public class ReqAltarFindOpponent() : ReqBase<CResAltarFindOpponent>("altar/find_opponent.do", "g")
{
    /// <summary>The number of this search, from 1.</summary>
    public int search_count;
}

/// <summary>An opponent: a player (<c>roraz</c>), or a bot (<c>aiRoraz</c>) whose name may be a text key.</summary>
public class ResAltarFindOpponent : ResBase
{
    public string account_name = "";
    public long nick_name_sid;
    public int account_level, account_character, rankingPvpAltarKey;
    public long alter_point, mana_bit, coin, sid;
    /// <summary>The points that a win would bring.</summary>
    public long won_point;
    /// <summary>The cost of a defeat for a player who can pay it.</summary>
    public long lost_mana, lost_coin, lost_point;
    public List<AccountInventoryRorazVO> roraz = [];
    public List<AiRorazVO> aiRoraz = [];
    public bool offline, bot;
    /// <summary>True if the player has paid for a rematch with this opponent.</summary>
    public bool is_paid_for;
}

public class CResAltarFindOpponent : ResponseEvent<ReqAltarFindOpponent, ResAltarFindOpponent>;

/// <summary>Starts the battle against the current opponent, whom the server remembers.</summary>
public class ReqAltarBattleStart() : ReqBase<CResAltarBattleStart>("altar/battle_start.do", "g|t|r|at");

public class ResAltarBattleStart : ResBase;

public class CResAltarBattleStart : ResponseEvent<ReqAltarBattleStart, ResAltarBattleStart>;

public class ReqAltarBattleFinish() : ReqBase<CResAltarBattleFinish>("altar/battle_finish.do", "g|ranking|t")
{
    public long deck_sid, target_account_sid;
    public bool win;
    public long battle_time;
}

public class ResAltarBattleFinish : ResBase
{
    public long receive_mana, lost_mana, receive_coin, lost_coin;
    public int daily_ranking_add_point;
    public ResAltarGetInfo resAltarInfo = new();
    public long total_win_count;

    /// <summary>The change by this battle alone: attacks by others may have changed the points meanwhile.</summary>
    public int point_change;

    public override void finishDeserialize() => resAltarInfo.finishDeserialize();
}

public class CResAltarBattleFinish : ResponseEvent<ReqAltarBattleFinish, ResAltarBattleFinish>;

public class ReqAltarBattleDraw() : ReqBase<CResAltarBattleDraw>("altar/battle_draw.do", "g|t|r|at");

public class ResAltarBattleDraw : ResBase;

public class CResAltarBattleDraw : ResponseEvent<ReqAltarBattleDraw, ResAltarBattleDraw>;

public class ReqAltarBattleRestart() : ReqBase<CResAltarBattleRestart>("altar/battle_restart.do", "g|t|r|at")
{
    public long target_sid;
    public bool bot;
}

public class ResAltarBattleRestart : ResAltarFindOpponent;

public class CResAltarBattleRestart : ResponseEvent<ReqAltarBattleRestart, ResAltarBattleRestart>;

// The absolute ranking of the best altar players

public class ReqAbsRankList() : ReqBase<CResAbsRankList>("absrank/abs_rank_list.do");

public class ResAbsRankList : ResBase
{
    public long my_ranking;
    /// <summary>The better rank that the player can take back now; 0 if there is none.</summary>
    public int lost_ranking;
    public List<AccountAbsRankVO> rank_list = [];
    public int grandmaster_point;
}

public class CResAbsRankList : ResponseEvent<ReqAbsRankList, ResAbsRankList>;

public class ReqAbsRankBattleStart() : ReqBase<CResAbsRankBattleStart>("absrank/battle_start.do")
{
    public long target_account_sid;
}

public class ResAbsRankBattleStart : ResBase;

public class CResAbsRankBattleStart : ResponseEvent<ReqAbsRankBattleStart, ResAbsRankBattleStart>;

public class ReqAbsRankBattleFinish() : ReqBase<CResAbsRankBattleFinish>("absrank/battle_finish.do")
{
    public long target_account_sid;
    public bool win;
    public long deck_sid;
}

public class ResAbsRankBattleFinish : ResBase
{
    public long my_ranking;
}

public class CResAbsRankBattleFinish : ResponseEvent<ReqAbsRankBattleFinish, ResAbsRankBattleFinish>;

public class ReqAbsRankReturn() : ReqBase<CResAbsRankReturn>("absrank/abs_rank_return.do");

public class ResAbsRankReturn : ResBase
{
    public long my_ranking;
}

public class CResAbsRankReturn : ResponseEvent<ReqAbsRankReturn, ResAbsRankReturn>;

// Markers around the altar. These requests have the same path as ReqAltarGetInfo, whose reply contains no markers.

public class ReqDeploy() : ReqBase<CResDeploy>("altar/get_altar_info.do", "t|at");

public class ResDeploy : ResBase { public List<DeployVO> list_deploy = []; }

public class CResDeploy : ResponseEvent<ReqDeploy, ResDeploy>;

public class ReqDeployInfo() : ReqBase<CResDeployInfo>("altar/get_altar_info.do", "t|at");

public class ResDeployInfo : ResBase { public List<DeployInfoVO> list_deploy = []; }

public class CResDeployInfo : ResponseEvent<ReqDeployInfo, ResDeployInfo>;

public partial class NetManager
{
    public ReqAltarGetInfo RequestAltarInfo() => Send(new ReqAltarGetInfo());

    /// <summary>Searches for the next opponent, after this many searches since the last battle.</summary>
    public void RequestAltarFindUser(int searchCount)
    {
        GameSoundManager.Instance.PlaySFX(GameSoundManager.GameSound.ef_scan);
        Send(new ReqAltarFindOpponent { search_count = searchCount + 1 });
    }

    public ReqAltarBattleStart RequestAltarBattleStart() => Send(new ReqAltarBattleStart());

    public ReqAltarBattleDraw RequestAltarBattleDraw() => Send(new ReqAltarBattleDraw());

    public ReqAltarBattleRestart RequestAltarReplay(long sid, bool aiBot) =>
        Send(new ReqAltarBattleRestart { target_sid = sid, bot = aiBot });

    public ReqAbsRankList RequestAbsRankingList(bool blocksInput = true) => Send(new ReqAbsRankList(), blocksInput);

    public ReqAbsRankBattleStart RequestAbsBattleStart(long targetSID) =>
        Send(new ReqAbsRankBattleStart { target_account_sid = targetSID });

    public ReqAbsRankReturn RequestAbsReturnRanking() => Send(new ReqAbsRankReturn());
}
