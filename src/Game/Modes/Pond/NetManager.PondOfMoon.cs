/*
 * Defines the messages of the Moon Pond and the NetManager methods that fill and send them. Each
 * request names its reply event, its server path and a string of flags in the base constructor,
 * and the event class ties request and reply together so that a handler can read both. The Request
 * methods return the request they have sent, which lets a caller attach a follow-up or wait for
 * the reply. A run uses the match list first, then the battle start, which needs the opponent's
 * sid from that list.
 */
namespace Game;

// Messages never contain the day of a run: the server keeps it.

public class ReqMoonPondGetInfo() : ReqBase<CResMoonPondGetInfo>("moonPond/get_moonPond_info.do", "t|");

/// <summary>The player's records, and the best player of the day before.</summary>
public class ResMoonPondGetInfo : ResBase
{
    public long account_sid;
    /// <summary>
    /// The first two become the player's high score and maximum in the pond record; the game count
    /// is subtracted from the daily challenges to get those left.
    /// </summary>
    public int moonpond_chainPoint, moonpond_maxChainPoint, moonpond_backday_maxChainCount, moonpond_today_gameCount;

    /// <summary>True if a run was left in a battle that had cost a challenge, which has been refunded.</summary>
    public bool moonpond_isUndone;

    /// <summary>The wins of a run that was left without ending it, and the coins just paid for them.</summary>
    public long moonpond_paidChain, moonpond_paidCoins;

    public long mbackday_account_sid;
    public string mbackday_account_name = "";
    public int mbackday_account_level, mbackday_avatar_key;
    /// <summary>
    /// Narrowed to int when it is stored. A score of 0 makes the main page show that there is no
    /// winner.
    /// </summary>
    public long mbackday_maxChainCount;
    public List<AccountDeckVO> deck_list = [];
}

public class CResMoonPondGetInfo : ResponseEvent<ReqMoonPondGetInfo, ResMoonPondGetInfo>;

public class ReqMoonPondDailyMissionList() : ReqBase<CResMoonPondDailyMissionList>("moonPond/moonPondDailyMissionList.do");

public class ResMoonPondDailyMissionList : ResBase
{
    /// <summary>
    /// The mission_level is the key of a system table row, not a number of wins; PondMission looks
    /// up the wins and the reward in that row.
    /// </summary>
    public int mission_level, clear_count;
    public bool clear_yn;
}

public class CResMoonPondDailyMissionList : ResponseEvent<ReqMoonPondDailyMissionList, ResMoonPondDailyMissionList>;

public class ReqMoonPondDailyMissionReSet() : ReqBase<CResMoonPondDailyMissionReSet>("moonPond/moonPondDailyMissionReSet.do", "g");

public class ResMoonPondDailyMissionReSet : ResBase
{
    /// <summary>
    /// Both are stored as they come: the key of the mission, and the progress towards it.
    /// </summary>
    public int mission_level, complete_count;
}

public class CResMoonPondDailyMissionReSet : ResponseEvent<ReqMoonPondDailyMissionReSet, ResMoonPondDailyMissionReSet>;

public class ReqMoonPondMatchList() : ReqBase<CResMoonPondMatchList>("moonPond/moonPond_matchList.do", "g")
{
    public int deck_type, battle_searchCount;
}

public class ResMoonPondMatchList : ResBase
{
    /// <summary>
    /// The handler takes the first entry as the opponent, and does nothing if the list is empty.
    /// </summary>
    public List<AccountMoonPondMatchVO> match_list = [];
    public int deck_type;
    /// <summary>
    /// The first list is the opponent's deck, and its first member also decides the opponent's
    /// bOrderRepeat.
    /// </summary>
    public List<AccountInventoryRorazVO> match_roraz1 = [], match_roraz2 = [], match_roraz3 = [];
}

public class CResMoonPondMatchList : ResponseEvent<ReqMoonPondMatchList, ResMoonPondMatchList>;

public class ReqMoonPondBattleStart() : ReqBase<CResMoonPondBattleStart>("moonPond/moonPond_battle_start.do", "g|t|r|")
{
    public long target_sid;
}

public class ResMoonPondBattleStart : ResBase
{
    public long account_sid;
}

public class CResMoonPondBattleStart : ResponseEvent<ReqMoonPondBattleStart, ResMoonPondBattleStart>;

public class ReqMoonPondBattleFinish() : ReqBase<CResMoonPondBattleFinish>("moonPond/moonPond_battle_finish.do", "g|t")
{
    /// <summary>1 after a win, otherwise 2.</summary>
    public int battle_result;

    [AtMost(50)] public List<AccountInventoryVO> recive_item_list = [];
    public long recive_coin;
    public int moonpond_chainpoint;
}

public class ResMoonPondBattleFinish : ResBase
{
    public long receive_reward;
    public int moonpond_chainPoint, moonpond_maxChainPoint, moonpond_backday_maxChainCount, moonpond_today_gameCount;
    public AccountInventoryAddItemVO add_item = new();
}

public class CResMoonPondBattleFinish : ResponseEvent<ReqMoonPondBattleFinish, ResMoonPondBattleFinish>;

public class ReqMoonPondBattleRevive() : ReqBase<CResMoonPondBattleRevive>("moonPond/moonPond_battle_revive.do", "g|t|r|")
{
    public long target_sid;
    /// <summary>
    /// These repeat what the client has in its pond record: the high score, the mission key and the
    /// mission's progress.
    /// </summary>
    public int moonpond_chainPoint, mission_level, clear_count;
}

public class ResMoonPondBattleRevive : ResBase
{
    public long moonPond_gameCount, account_sid;
}

public class CResMoonPondBattleRevive : ResponseEvent<ReqMoonPondBattleRevive, ResMoonPondBattleRevive>;

public class ReqMoonPondSavePoint() : ReqBase<CResMoonPondSavePoint>("moonPond/moonPond_savepoint.do", "g|t|r|")
{
    /// <summary>
    /// The reply does not repeat this count, so the handler reads it back from the request for the
    /// mission's progress and the result page.
    /// </summary>
    public int moonpond_chainpoint;

    /// <summary>Whether the latest round was won, and whether its time had run out.</summary>
    public bool win, time_over;
}

public class ResMoonPondSavePoint : ResBase
{
    public int mission_level;
    public AccountInventoryAddItemVO add_item = new();
    /// <summary>
    /// The last name is spelt with a small c, unlike in the other replies, so a search for one
    /// spelling misses the other.
    /// </summary>
    public int moonpond_maxChainPoint, moonpond_today_gamecount;
}

public class CResMoonPondSavePoint : ResponseEvent<ReqMoonPondSavePoint, ResMoonPondSavePoint>;

public partial class NetManager
{
    public ReqMoonPondGetInfo RequestPondInfo() => Send(new ReqMoonPondGetInfo());

    public ReqMoonPondDailyMissionList RequestPondMission() => Send(new ReqMoonPondDailyMissionList());

    public ReqMoonPondDailyMissionReSet RequestPondChallengeReset() => Send(new ReqMoonPondDailyMissionReSet());

    /// <summary>
    /// The deck index counts from 0 and is sent as an offset: index 2 goes out as
    /// DECK_TYPE_MOONPOND_1 + 2. The reply's handler subtracts the same constant, so both must
    /// change together.
    /// </summary>
    public ReqMoonPondMatchList RequestPondFindMatchList(int findCount, int deckIndex) =>
        Send(new ReqMoonPondMatchList
        {
            deck_type = AccountDeckVO.DECK_TYPE_MOONPOND_1 + deckIndex, battle_searchCount = findCount,
        });

    public ReqMoonPondBattleStart RequestPondBattleStart(long matchUserSID) =>
        Send(new ReqMoonPondBattleStart { target_sid = matchUserSID });

    /// <summary>
    /// The winType is sent unchanged as battle_result, so a caller that holds a bool must turn it
    /// into 1 or 2 first.
    /// </summary>
    public ReqMoonPondBattleFinish RequestPondBattleFinish(int winType, int winCount) =>
        Send(new ReqMoonPondBattleFinish { battle_result = winType, moonpond_chainpoint = winCount });

    /// <summary>
    /// The result page passes 0 as the opponent's sid, because it retries the battle that was just
    /// lost.
    /// </summary>
    public ReqMoonPondBattleRevive RequestPondBattleRetry(long matchUserSID, int successiveWinCount, int missionKey,
        int completeCount) =>
        Send(new ReqMoonPondBattleRevive
        {
            target_sid = matchUserSID,
            moonpond_chainPoint = successiveWinCount,
            mission_level = missionKey,
            clear_count = completeCount,
        });
}
