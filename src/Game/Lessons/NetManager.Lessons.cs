/*
 * Defines two tutorial requests with their responses, and the NetManager methods that send them.
 * Each request gives its server path to the base class and names its response event there, and the
 * event ties both types together again. Both are sent without blocking input, so a lesson can play
 * on while the answer is pending.
 */
namespace Game;

public class ReqTutorial() : ReqBase<CResTutorial>("account/set_tutorial.do")
{
    public const int
        TUTORIAL_TYPE_NORMAL = 1, TUTORIAL_TYPE_ALTAR = 2, TUTORIAL_TYPE_MAKING = 3, TUTORIAL_TYPE_ATTACK = 4,
        TUTORIAL_TYPE_RENEW = 5, TUTORIAL_TYPE_NEW_RENEW = 6,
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
    /// <summary>
    /// Sends both numbers as they are: the type selects the tutorial, clearNum is the progress
    /// reached in it.
    /// </summary>
    public ReqTutorial RequestTutorialClear(int type, int clearNum) =>
        Send(new ReqTutorial { tutorial_type = type, complete_tutorial = clearNum }, blocksInput: false);

    /// <summary>
    /// Carries the type alone, since this request has no field for progress.
    /// </summary>
    public ReqEventTutorial RequestEventTutorial(int type) =>
        Send(new ReqEventTutorial { tutorial_type = type }, blocksInput: false);
}
