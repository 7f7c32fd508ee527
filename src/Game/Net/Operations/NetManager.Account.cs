using System.Globalization;
using Engine;

namespace Game;

public class ReqAccountLogin() : ReqBase<CResAccountLogin>("account/login.do", "g|i|d|t|r|s|b|bt|at|ranking|sr")
{
    public string account_id = "", onesignal_id = "", token = "";
}

public class ResAccountLogin : ResBase
{
    public long sid;
    public string account_id = "", account_name = "", account_create_date = "", account_last_login_date = "";
    public int account_blocked;
    public string account_blocked_date = "";
    public int avatar_key, account_level, account_exp_value, avatar_skill_key, account_exp_next_value;
    public int tutorial_preview_1, tutorial_preview_2, tutorial_preview_3, tutorial_preview_4;
    public int tutorial_normal, tutorial_altar, tutorial_making, tutorial_attack, tutorial_renew, tutorial_new_renew;
    public int tutorial_king_1, tutorial_king_2, tutorial_king_3;
    public int tutorial_new_brakka_go_1, tutorial_new_brakka_go_2, tutorial_how_to_brakka;
    public List<AccountEvtTutorialCompVO> evt_tutorial_complete = [];
    public string session = "";
    public int is_admin;

    public override void finishDeserialize()
    {
        if (account_name == "") account_name = sid.ToString(CultureInfo.InvariantCulture);
        if (result is eResult.Success or eResult.AccountNeedToCreateCharacter) Session.Begin(this);
    }
}

public class CResAccountLogin : ResponseEvent<ReqAccountLogin, ResAccountLogin>;

public class ReqConnectAccount() : ReqBase<CResConnectAccount>("account/connectAccount.do")
{
    public string account_id = "";
}

public class ResConnectAccount : ResBase;

public class CResConnectAccount : ResponseEvent<ReqConnectAccount, ResConnectAccount>;

public class ReqSessionCheck() : ReqBase<CResSessionCheck>("account/sessionCheck.do");

public class ResSessionCheck : ResBase;

public class CResSessionCheck : ResponseEvent<ReqSessionCheck, ResSessionCheck>;

public class ReqAccountUpdateCharacterInfo() : ReqBase<CResAccountUpdateCharacterInfo>("account/update_character_info.do")
{
    public string nick_name = "";
    public int character_key;
}

public class ResAccountUpdateCharacterInfo : ResBase;

public class CResAccountUpdateCharacterInfo : ResponseEvent<ReqAccountUpdateCharacterInfo, ResAccountUpdateCharacterInfo>;

public class ReqAccountCheckNickName() : ReqBase<CResAccountCheckNickName>("account/check_name.do")
{
    public string nick_name = "";
}

public class ResAccountCheckNickName : ResBase;

public class CResAccountCheckNickName : ResponseEvent<ReqAccountCheckNickName, ResAccountCheckNickName>;

public class ReqAccountLogout() : ReqBase<CResAccountLogout>("account/logout.do")
{
    public string account_id = "";
}

public class ResAccountLogout : ResBase;

public class CResAccountLogout : ResponseEvent<ReqAccountLogout, ResAccountLogout>;

public class ReqAttend() : ReqBase<CResAttend>("account/attend.do", "g");

public class ResAttend : ResBase
{
    public bool recv_reward;
    public int attend_recv_index, attend_key;
    public ResReward? resReward;
}

public class CResAttend : ResponseEvent<ReqAttend, ResAttend>;

public class ReqEventList() : ReqBase<CResEventList>("account/event_list.do");

public class ResEventList : ResBase
{
    public List<EventVO> event_list = [];
}

public class CResEventList : ResponseEvent<ReqEventList, ResEventList>;

public class ReqAccountUseBooster() : ReqBase<CResAccountUseBooster>("account/use_booster.do", "g|t|at|bt")
{
    public int use_item_key, use_item_count;
}

public class ResAccountUseBooster : ResBase
{
    public List<AccountInventoryVO> use_item_list = [];

    public override void finishDeserialize() => use_item_list.Store();
}

public class CResAccountUseBooster : ResponseEvent<ReqAccountUseBooster, ResAccountUseBooster>;

public class ReqRankingList() : ReqBase<CResRankingList>("account/ranking_list.do")
{
    public const int RANKING_TYPE_DAILY = 10, RANKING_TYPE_ALTAR = 20;

    public int ranking_type, list_count;
    public bool is_today;
}

public class ResRankingList : ResBase
{
    public List<RankingVO> rank_list = [];
    public int ranking, point;
    public long altar_grandmaster_count;
}

public class CResRankingList : ResponseEvent<ReqRankingList, ResRankingList>;

public class ReqRankingDeck() : ReqBase<CResRankingDeck>("account/ranking_deck.do", "g")
{
    public int ranking_type;
    public long target_account_sid;

    /// <summary>For the absolute ranking page: 0 prepares the battle against that player, anything else shows the deck.</summary>
    public int AbsViewDeck { get; init; }
}

public class ResRankingDeck : ResBase
{
    public AccountDeckRorazVO? deck_vo;
}

public class CResRankingDeck : ResponseEvent<ReqRankingDeck, ResRankingDeck>;

public class ReqMissionList() : ReqBase<CResMissionList>("account/mission_list.do", "g");

public class ResMissionItem : ResBase
{
    public int mission_sid, complete_count;
    public bool recv_reward;
}

public class ResMissionList : ResBase
{
    public List<ResMissionItem> list_mission = [];
    public Dictionary<int, ResMissionItem> map_mission = [];

    public override void finishDeserialize()
    {
        foreach (var mission in list_mission) map_mission[mission.mission_sid] = mission;
    }
}

public class CResMissionList : ResponseEvent<ReqMissionList, ResMissionList>;

public class ReqMissionAcquire() : ReqBase<CResMissionAcquire>("account/mission_acquire.do", "g")
{
    public const int MISSION_TYPE_STAGE = 1, MISSION_TYPE_ALTAR = 2, MISSION_TYPE_MAKING = 3, MISSION_TYPE_FORT = 4, MISSION_TYPE_KING = 5, MISSION_TYPE_POND = 6;

    public int mission_type;
}

public class ResMissionAcquire : ResBase;

public class CResMissionAcquire : ResponseEvent<ReqMissionAcquire, ResMissionAcquire>;

public class ReqTutorial() : ReqBase<CResTutorial>("account/set_tutorial.do")
{
    public const int
        TUTORIAL_TYPE_NORMAL = 1, TUTORIAL_TYPE_ALTAR = 2, TUTORIAL_TYPE_MAKING = 3, TUTORIAL_TYPE_ATTACK = 4, TUTORIAL_TYPE_RENEW = 5, TUTORIAL_TYPE_NEW_RENEW = 6,
        TUTORIAL_TYPE_KING_1 = 7, TUTORIAL_TYPE_KING_2 = 8, TUTORIAL_TYPE_KING_3 = 9,
        TUTORIAL_TYPE_NEW_BRAKKA_GO_1 = 10, TUTORIAL_TYPE_NEW_BRAKKA_GO_2 = 11, TUTORIAL_TYPE_HOW_TO_BRAKKA = 12,
        TUTORIAL_PREVIEW_1 = 5001, TUTORIAL_PREVIEW_2 = 5002, TUTORIAL_PREVIEW_3 = 5003, TUTORIAL_PREVIEW_4 = 5004;

    public int tutorial_type, complete_tutorial;
}

public class ResTutorial : ResBase
{
    public int tutorial_type, complete_tutorial;
    public bool recv_reward;
    public AccountMailboxVO? recv_mailBoxVo;
    public List<AccountInventoryAddItemVO> update_item_list = [];
    public AccountInventoryRorazVO? update_rorazVo;
}

public class CResTutorial : ResponseEvent<ReqTutorial, ResTutorial>;

public class ReqEventTutorial() : ReqBase<CResEventTutorial>("account/event_tutorial.do")
{
    public const int TUTORIAL_EVENT_HIGHIGRAS5 = 1;

    public int tutorial_type;
}

public class ResEventTutorial : ResBase
{
    public int tutorial_type;
    public ResReward? resReward;
    public AccountMailboxVO? recv_mailBoxVo;
    public bool recv_reward;
}

public class CResEventTutorial : ResponseEvent<ReqEventTutorial, ResEventTutorial>;

public partial class NetManager
{
    public ReqAccountLogin RequestLogin(string uniqueID) => Send(new ReqAccountLogin
    {
        account_id = uniqueID,
        onesignal_id = Prefs.GetText("ONESIGNAL"),
        token = Prefs.GetText("TOKEN"),
    }, covered: false);

    public ReqConnectAccount RequestConnectAccount(string uniqueID) =>
        Send(new ReqConnectAccount { account_id = uniqueID }, covered: false);

    public ReqSessionCheck RequestSessionCheck() => Send(new ReqSessionCheck());

    public ReqAccountUpdateCharacterInfo RequestCreateCharacter(int charKey, string nickname) =>
        Send(new ReqAccountUpdateCharacterInfo { nick_name = nickname, character_key = charKey });

    public ReqAccountCheckNickName RequestCheckNickname(string nickname) =>
        Send(new ReqAccountCheckNickName { nick_name = nickname });

    public ReqAccountLogout RequestLogout() => Send(new ReqAccountLogout());

    /// <summary>Not during a lesson.</summary>
    public ReqAttend? RequestAttend() => Tutorial ? null : Send(new ReqAttend());

    public ReqEventList? RequestEventList() => Session.IsHeld ? Send(new ReqEventList()) : null;

    public ReqAccountUseBooster RequestUseBuffItem(int key, int itemCount) =>
        Send(new ReqAccountUseBooster { use_item_key = key, use_item_count = itemCount });

    public ReqRankingList RequestRankingList(int rankType, bool today, int reqCount) =>
        Send(new ReqRankingList { ranking_type = rankType, list_count = reqCount, is_today = today });

    public ReqRankingDeck RequestRankingSlotDeck(int rankType, long sid, int absViewDeck) =>
        Send(new ReqRankingDeck { ranking_type = rankType, target_account_sid = sid, AbsViewDeck = absViewDeck });

    public ReqMissionList RequestMissionList() => Send(new ReqMissionList());

    public ReqMissionAcquire RequestMissionAcquire(int missionType) => Send(new ReqMissionAcquire { mission_type = missionType });

    public ReqTutorial RequestTutorialClear(int type, int clearNum) =>
        Send(new ReqTutorial { tutorial_type = type, complete_tutorial = clearNum }, covered: false);

    public ReqEventTutorial RequestEventTutorial(int type) => Send(new ReqEventTutorial { tutorial_type = type }, covered: false);
}
