/*
 * Defines the messages for adventure stages and the collection book, and the NetManager methods
 * that send them. A request names its reply event and its address; the event pairs that request
 * with the reply data, so a handler can read both. The sending methods return the request at once,
 * while the game data changes only later, when a handler such as those in NetAdventure receives
 * the event.
 */
namespace Game;

public class ReqAdventureGetStageList() : ReqBase<CResAdventureGetStageList>("adventure/get_stagelist.do");

public class ResAdventureGetStageList : ResBase
{
    public bool is_receive_star_reward;
    /// <summary>
    /// OnRecvStageList uses only entries whose clear_flag is 1. If it accepts none, it enables the
    /// first stage.
    /// </summary>
    public List<AccountStageVO> stage_list = [];

    /// <summary>The refund for anything paid but not used when the game was closed; null if there is none.</summary>
    public ResReward? given_back;
}

public class CResAdventureGetStageList : ResponseEvent<ReqAdventureGetStageList, ResAdventureGetStageList>;

public class ReqAdventureGetHelperList() : ReqBase<CResAdventureGetHelperList>("adventure/get_helper_list.do");

public class ResAdventureGetHelperList : ResBase
{
    public List<AccountFriendVO> friendList = [], noFriendList = [];
}

public class CResAdventureGetHelperList : ResponseEvent<ReqAdventureGetHelperList, ResAdventureGetHelperList>;

public class ReqAdventureStageStart() : ReqBase<CResAdventureStageStart>("adventure/stage_start.do", "g|t|r|bt")
{
    /// <summary>
    /// OnRecvStageStart reads both back from the request: the stage becomes the selected one, and
    /// the helper is looked up if the server reports it missing.
    /// </summary>
    public long stage_key, friend_sid;
}

/// <summary>
/// Has no fields of its own, so success or failure is all that the handler learns from it.
/// </summary>
public class ResAdventureStageStart : ResBase;

public class CResAdventureStageStart : ResponseEvent<ReqAdventureStageStart, ResAdventureStageStart>;

public class ReqAdventureReceiveReward() : ReqBase<CResAdventureReceiveReward>("adventure/receive_reward.do");

public class ResAdventureReceiveReward : ResBase
{
    /// <summary>
    /// Carries the star reward, which goes to the mailbox and not directly to the account.
    /// </summary>
    public AccountMailboxVO mailboxVo = new();
}

public class CResAdventureReceiveReward : ResponseEvent<ReqAdventureReceiveReward, ResAdventureReceiveReward>;

public class ReqAdventureStageFinish() : ReqBase<CResAdventureStageFinish>("adventure/stage_finish.do", "g")
{
    /// <summary>
    /// The handler uses deck_sid again to show the team on the result page.
    /// </summary>
    public long deck_sid, stage_key;
    /// <summary>
    /// The result page takes the outcome from here, as the reply has no field for it.
    /// </summary>
    public bool win;

    /// <summary>The whole seconds left on the battle clock.</summary>
    public long battle_time;
}

public class ResAdventureStageFinish : ResBase
{
    public bool is_first_clear;

    /// <summary>True for the first victory in the last stage of a difficulty, which has a reward of its own.</summary>
    public bool ends_road;
    public int receive_coin, receive_exp, receive_kolva, receive_star;
    public int character_level;
    public int daily_ranking_add_point;
    /// <summary>
    /// These two lists fill only the result page, as found rewards and as bonus. StoreRewards works
    /// from the three lists below, so a reward that is only listed here is shown but not stored by
    /// it.
    /// </summary>
    public List<ResReward> receive_reward_list = [], receive_roulette_reward_list = [];
    /// <summary>
    /// The monsters that fought, each with its new state in rorazVo.
    /// </summary>
    public List<ResInvenUpgradeRorazExp> upgrade_roraz_list = [];
    /// <summary>
    /// The monsters won, as opposed to the team above.
    /// </summary>
    public List<AccountInventoryRorazVO> update_roraz_list = [];
    public List<AccountInventoryAddItemVO> update_item_list = [];
}

public class CResAdventureStageFinish : ResponseEvent<ReqAdventureStageFinish, ResAdventureStageFinish>;

public class ReqAdventureStageRevival() : ReqBase<CResAdventureStageRevival>("adventure/stage_revival.do", "g|t|r|bt")
{
    /// <summary>
    /// Filled from AdventureStage, which is 0 during battles of other modes.
    /// </summary>
    public long stage_key;
}

public class ResAdventureStageRevival : ResBase
{
    public int revival_count;
}

public class CResAdventureStageRevival : ResponseEvent<ReqAdventureStageRevival, ResAdventureStageRevival>;

// The collection book

public class ReqDictionaryList() : ReqBase<CResDictionaryList>("dictionary/get_dictionary_list.do");

public class ResDictionaryList : ResBase
{
    public List<AccountDictionaryVO> dictionary_list = [];
}

public class CResDictionaryList : ResponseEvent<ReqDictionaryList, ResDictionaryList>;

public class ReqDictionaryReceive() : ReqBase<CResDictionaryReceive>("dictionary/receive_dictionary.do", "g")
{
    /// <summary>
    /// The values for reward_type. They start at 1, and RequestArchiveRorazReward sends its
    /// typeIndex unchanged, so a zero-based index would ask for the wrong reward.
    /// </summary>
    public const int REWARD_INIT = 1, REWARD_MAX_GRADE = 2, REWARD_MAX_AWAKENING = 3;

    public int dic_key, reward_type;
}

public class ResDictionaryReceive : ResBase
{
    public ResReward reward = new();
}

public class CResDictionaryReceive : ResponseEvent<ReqDictionaryReceive, ResDictionaryReceive>;

public partial class NetManager
{
    public ReqAdventureGetStageList RequestStageList() => Send(new ReqAdventureGetStageList());

    /// <summary>
    /// Also called by ReportMissingHelper, to replace a list that is out of date.
    /// </summary>
    public ReqAdventureGetHelperList RequestHelperList() => Send(new ReqAdventureGetHelperList());

    /// <summary>
    /// Checks neither deck nor price; StageAdmission.CanEnter does that. The battle scene opens in
    /// OnRecvStageStart.
    /// </summary>
    public ReqAdventureStageStart RequestStageStart(long stageKey, long friendSid) =>
        Send(new ReqAdventureStageStart { stage_key = stageKey, friend_sid = friendSid });

    public ReqAdventureReceiveReward RequestStageReward() => Send(new ReqAdventureReceiveReward());

    /// <summary>Revives the team in the current battle.</summary>
    public ReqAdventureStageRevival RequestStageRevival() =>
        Send(new ReqAdventureStageRevival { stage_key = DataManager.Instance.AdventureStage });

    public ReqDictionaryList RequestArchiveRorazList() => Send(new ReqDictionaryList());

    public ReqDictionaryReceive RequestArchiveRorazReward(int key, int typeIndex) =>
        Send(new ReqDictionaryReceive { dic_key = key, reward_type = typeIndex });
}
