/*
 * Declares the requests and replies of the field, and the NetManager methods that send them. A
 * request class names its server path and, as its type argument, the event that the reply raises.
 * The event class ties request and reply together, so a handler such as those in NetAttack can
 * read both. Some replies override finishDeserialize to pass on the items and creatures they
 * bring, which handlers then need not do. Capture requests take the zone's area from
 * BrakkaAttackContainer at the moment of sending.
 */
using System.Globalization;

namespace Game;

/// <summary>
/// UIAttackField keeps the latest instance, and NetAttack compares a reply's request with it to
/// recognize outdated lists. The position also tells NetAttack which zone a reply is about.
/// </summary>
public class ReqAttackGetList() : ReqBase<CResAttackGetList>("attack/get_attack_list.do", "g|t")
{
    public double user_latitude, user_longitude;
}

/// <summary>The player's surroundings: the zone, its owner and guards, and markers placed by the server.</summary>
public class ResAttackGetList : ResBase
{
    public long mileage;
    /// <summary>The markers that the server has placed. The client generates all others.</summary>
    public List<DeployVO> deployVoList = [];
    public KingAreaVO? kingArea;
    /// <summary>
    /// May be null, in which case NetAttack puts an empty object in its place.
    /// </summary>
    public ResAttackTodayMissionInfo? todayMissionInfo;
    public List<AccountZoneObjVO> accountZoneObj = [];
    public List<AccountInventoryRorazVO> roraz = [];
    public string area_name = "";
    public int area_condition;
    public long power, max_power, stamina;
    /// <summary>Seconds until the field can be reset for free.</summary>
    public int remain_reset_time;
    /// <summary>
    /// Remaining boxes and traps by type. Replies to opened boxes and traps bring a new list that
    /// replaces this one.
    /// </summary>
    public List<DeployInfoVO> info_list = [];
    public KingAreaJoinVO? king_area_join;
    public List<KingAreaJoinDetailVO> king_area_join_detail = [];
    public List<AccountZoneObjVO> accountAreaZoneObj = [];
    public List<AccountInventoryRorazVO> userRoraz = [];
    public List<AiRorazVO> aiRoraz = [];
    public int fairy_count;

    /// <summary>
    /// Finishes only the player's deck and the placed markers. The other lists reach the handler as
    /// they were received.
    /// </summary>
    public override void finishDeserialize()
    {
        roraz.Finish();
        deployVoList.Finish();
    }
}

public class CResAttackGetList : ResponseEvent<ReqAttackGetList, ResAttackGetList>;

/// <summary>
/// The reply brings no markers, so UIAttackField.ResetField requests the list again once it has
/// arrived.
/// </summary>
public class ReqAttackResetList() : ReqBase<CResAttackResetList>("attack/reset_attack_list.do", "g|t|st")
{
    public double user_latitude, user_longitude;
}

public class ResAttackResetList : ResBase
{
    public long mileage;
    public AccountAttackVO? attackVO;
    public List<AccountInventoryRorazVO> roraz = [];

    public override void finishDeserialize()
    {
        roraz.Finish();
        attackVO?.finishDeserialize();
    }
}

public class CResAttackResetList : ResponseEvent<ReqAttackResetList, ResAttackResetList>;

public class ReqAttackBattleStart() : ReqBase<CResAttackBattleStart>("attack/battle_start.do")
{
    public long user_account_sid;
}

public class ResAttackBattleStart : ResBase
{
    /// <summary>
    /// The new total, not the cost of the battle. NetAttack passes it on as the water count.
    /// </summary>
    public long stamina;
}

public class CResAttackBattleStart : ResponseEvent<ReqAttackBattleStart, ResAttackBattleStart>;

public class ReqAttackBattleFinish() : ReqBase<CResAttackBattleFinish>("attack/battle_finish.do")
{
    public long user_account_sid, battle_time;
    public bool win;
}

/// <summary>
/// Stores nothing by itself, unlike the replies that override finishDeserialize. NetAttack adds
/// both lists as a reward, and only if the request reported a win.
/// </summary>
public class ResAttackBattleFinish : ResBase
{
    public List<AccountInventoryRorazVO> update_roraz_list = [];
    public List<AccountInventoryAddItemVO> update_item_list = [];
}

public class CResAttackBattleFinish : ResponseEvent<ReqAttackBattleFinish, ResAttackBattleFinish>;

public class ReqAttackGetUserDeck() : ReqBase<CResAttackGetUserDeck>("attack/get_user_deck.do")
{
    public long user_account_sid;
}

public class ResAttackGetUserDeck : ResBase
{
    public int power;
    public AccountVO? account;
    public List<AccountInventoryRorazVO> roraz = [];
}

public class CResAttackGetUserDeck : ResponseEvent<ReqAttackGetUserDeck, ResAttackGetUserDeck>;

public class ReqAttackUseItem() : ReqBase<CResAttackUseItem>("attack/use_item.do", "g|t")
{
    public long item_key;
}

public class ResAttackUseItem : ResBase
{
    /// <summary>
    /// NetAttack compares use_item_key with Attack_Item.Water to decide whether the heal effect and
    /// cooldown apply.
    /// </summary>
    public long use_item_key, recovery_stamina;
    public List<AccountInventoryVO> use_item_list = [];
    public long power, max_power, stamina;

    public override void finishDeserialize() => use_item_list.Store();
}

public class CResAttackUseItem : ResponseEvent<ReqAttackUseItem, ResAttackUseItem>;

/// <summary>
/// The path is a parameter so that ReqAttackCaptureRoraz2 can use another one. Both raise the same
/// event, so NetAttack.OnResponseCapture handles either request.
/// </summary>
public class ReqAttackCaptureRoraz(string path) : ReqBase<CResAttackCaptureRoraz>(path, "g|st")
{
    public int king_area_x, king_area_y;
    public string uuid = "";
    /// <summary>
    /// Must be set before sending: the reply's handler reads the marker's uuid and type from it.
    /// </summary>
    public DeployVO? data;

    public ReqAttackCaptureRoraz() : this("attack/capture_roraz.do") { }
}

public class ReqAttackCaptureRoraz2() : ReqAttackCaptureRoraz("attack/capture_roraz2.do")
{
    public int add_rating;
    /// <summary>True if the creature was out of the player's reach, which makes it harder to catch.</summary>
    public bool from_afar;
}

/// <summary>
/// Extends the reply for boxes, as a catch can bring the same rewards and totals, and adds the
/// creature and a list of markers.
/// </summary>
public class ResAttackCaptureRoraz : ResAttackCaptureItem
{
    public List<DeployVO> deployVO = [];
    public AccountInventoryRorazVO? add_roraz;

    /// <summary>
    /// The base call is needed to store the reward items. The creature is then added to the
    /// inventory if there is one and a sink is present, so the handler only marks it as unseen and
    /// shows it.
    /// </summary>
    public override void finishDeserialize()
    {
        base.finishDeserialize();
        if (add_roraz != null) IEnvelopeSink.Current?.AddInvenRoraz(add_roraz);
    }
}

public class CResAttackCaptureRoraz : ResponseEvent<ReqAttackCaptureRoraz, ResAttackCaptureRoraz>;

/// <summary>Opens a box or a trap. The two requests differ only in the event that their reply raises.</summary>
public abstract class CaptureRequest<TEvent>() : ReqBase<TEvent>("attack/capture_item.do", "g")
    where TEvent : ResponseEvent, new()
{
    public int king_area_x, king_area_y;
    /// <summary>
    /// Must be set before sending, as NetAttack finds the marker and chooses the popup by it.
    /// </summary>
    public DeployVO? data;
}

public class ReqAttackCaptureItem : CaptureRequest<CResAttackCaptureItem>;

public class ReqAttackCaptureTrap : CaptureRequest<CResAttackCaptureTrap>;

public class ResAttackCaptureItem : ResBase
{
    public long mileage, reward_catch_key, reward_mileage_key;
    public int reward_mileage, reward_catch_point, reward_heart_point, daily_ranking_add_point;
    public ResReward? resReward;
    /// <summary>
    /// For a recovery box, null means that the player got energy instead of a bottle of water.
    /// </summary>
    public AccountInventoryAddItemVO? add_item;
    public long power, max_power, stamina;
    /// <summary>How many boxes and traps can still be found today.</summary>
    public List<DeployInfoVO> info_list = [];

    public override void finishDeserialize()
    {
        // Both rewards are optional, and a null one is skipped along with its lists.
        resReward?.item_list.ForEach(static item => item.update_list_item.Store());
        add_item?.update_list_item.Store();
    }
}

public class CResAttackCaptureItem : ResponseEvent<ReqAttackCaptureItem, ResAttackCaptureItem>;

public class CResAttackCaptureTrap : ResponseEvent<ReqAttackCaptureTrap, ResAttackCaptureItem>;

/// <summary>Takes an object by its id alone. The game does not send this, and the server refuses it.</summary>
public class ReqAttackCaptureOutsideItem()
    : ReqBase<CResAttackCaptureOutsideItem>("attack/capture_outside_item.do", "g")
{
    public string built_id = "";
}

public class ResAttackCaptureOutsideItem : ResBase
{
    public long mileage, reward_catch_key, reward_mileage_key;
    public int reward_mileage, reward_catch_point, reward_heart_point, daily_ranking_add_point;
    public ResReward? resReward;
    public AccountAttackVO? attackVO;
    public AccountInventoryAddItemVO? add_item;
    public List<AccountInventoryVO> update_item_list = [];

    public override void finishDeserialize()
    {
        resReward?.finishDeserialize();
        attackVO?.finishDeserialize();
        add_item?.update_list_item.Store();
        update_item_list.Store();
    }
}

public class CResAttackCaptureOutsideItem : ResponseEvent<ReqAttackCaptureOutsideItem, ResAttackCaptureOutsideItem>;

/// <summary>Asks the server to process due events of the field. It does so before every request anyway.</summary>
public class ReqBrakkaScheduler() : ReqBase<CResBrakkaScheduler>("attack/brakkaScheduler.do", "g|t")
{
    public int reqSecond;
}

public class ResBrakkaScheduler : ResBase
{
    public int success;
    public string exGetMessage = "";
}

public class CResBrakkaScheduler : ResponseEvent<ReqBrakkaScheduler, ResBrakkaScheduler>;

public class ReqAttackArBattleStart() : ReqBase<CResAttackArBattleStart>("attack/attack_ar_battle_start.do", "g")
{
    public int account_sid;
}

public class ResAttackArBattleStart : ResBase
{
    public long today_rewardgold, today_max_rewardgold;
}

public class CResAttackArBattleStart : ResponseEvent<ReqAttackArBattleStart, ResAttackArBattleStart>;

public class ReqAttackArBattleFinish() : ReqBase<CResAttackArBattleFinish>("attack/attack_ar_battle_finish.do", "g")
{
    public long account_sid, reward_gold;

    /// <summary>A random number that distinguishes this battle from another one with the same reward.</summary>
    public int battle;
}

public class ResAttackArBattleFinish : ResBase
{
    public long account_sid, today_rewardgold, receive_gold;
}

public class CResAttackArBattleFinish : ResponseEvent<ReqAttackArBattleFinish, ResAttackArBattleFinish>;

/// <summary>Today's field missions, as contained in the marker list.</summary>
public class ResAttackTodayMissionInfo : ResBase
{
    /// <summary>
    /// Values of result_type. NetAttack announces a mission only for RESULT_COMPLETE.
    /// </summary>
    public const int RESULT_COMPLETE = 1, RESULT_NOT_COMPLETE = 2, RESULT_ALREADY_COMPLETE = 3;

    public int result_type;
    public bool today_mission_complete;
    public int today_complete_mission_type, mission_capture_roraz, mission_find_giftbox, mission_remove_tree;
}

public class ReqAttackTodayMissionInfo()
    : ReqBase<CResAttackTodayMissionInfo>("attack/get_today_mission_info.do", "g|t|st");

public class CResAttackTodayMissionInfo : ResponseEvent<ReqAttackTodayMissionInfo, ResAttackTodayMissionInfo>;

public class ReqAttackTodayMissionResult()
    : ReqBase<CResAttackTodayMissionResult>("attack/set_today_mission_complete.do", "g|t|st")
{
    /// <summary>
    /// The values are 1, 2 and 4, so code must not count through them or expect a 3.
    /// </summary>
    public const int MISSION_TYPE_CAPTURE_RORAZ = 1, MISSION_TYPE_SELECT_GIFT_BOX = 2, MISSION_TYPE_REMOVE_TREE = 4;

    public int complete_mission_type;

    /// <summary>A number that distinguishes this win over Diri from the next one.</summary>
    public int battle;
}

/// <summary>
/// Adds nothing, but being a ResAttackTodayMissionInfo, it can replace Field.todayMissionInfo as it
/// is.
/// </summary>
public class ResAttackTodayMissionResult : ResAttackTodayMissionInfo;

public class CResAttackTodayMissionResult : ResponseEvent<ReqAttackTodayMissionResult, ResAttackTodayMissionResult>;

public partial class NetManager
{
    /// <summary>
    /// Does not block input, since the player crosses zone borders while walking. The caller has to
    /// keep the returned request as ListRequest if its reply is to be shown.
    /// </summary>
    public ReqAttackGetList requestGettAttackList(float latitude, float longitude) =>
        SendFromField(new ReqAttackGetList { user_latitude = latitude, user_longitude = longitude }, blocksInput: false);

    public ReqAttackResetList requestResetAttackList(double latitude, double longitude) =>
        SendFromField(new ReqAttackResetList { user_latitude = latitude, user_longitude = longitude });

    /// <summary>
    /// Uses Send, so NetAttack has to recognize this request and the next one by type.
    /// </summary>
    public ReqAttackBattleStart RequestAttackBattleStart() => Send(new ReqAttackBattleStart(), blocksInput: false);

    public ReqAttackBattleFinish RequestAttackBattleResult(long accountSid, long battleTime, bool win) =>
        Send(new ReqAttackBattleFinish { user_account_sid = accountSid, battle_time = battleTime, win = win });

    public ReqAttackGetUserDeck RequestAttackBattleDeckInfo(long userAccountSid) =>
        Send(new ReqAttackGetUserDeck { user_account_sid = userAccountSid });

    /// <summary>
    /// The key must be a whole number in text form, as anything else throws here. The invariant
    /// culture keeps the device's language from affecting the parsing.
    /// </summary>
    public ReqAttackUseItem requestUseItem(string itemKey) =>
        SendFromField(new ReqAttackUseItem { item_key = long.Parse(itemKey, CultureInfo.InvariantCulture) });

    /// <summary>
    /// The handler looks up the marker by the uuid in data, so built_id should name the same
    /// object.
    /// </summary>
    public void requestCapture(string built_id, DeployVO data)
    {
        var (x, y) = BrakkaAttackContainer.Instance.ZoneArea;
        SendFromField(new ReqAttackCaptureRoraz { king_area_x = x, king_area_y = y, uuid = built_id, data = data });
    }

    /// <param name="add_rating">How well the capture fight went, 0 to 80.</param>
    public ReqBase requestCapture2(string built_id, DeployVO data, int add_rating)
    {
        // The area and from_afar come from the field's current state, not from the arguments. Call
        // this while the caught creature is still the current marker, as curMarkerIsTouchOn refers
        // to that one. In reach means from_afar is false.
        var field = BrakkaAttackContainer.Instance;
        var (x, y) = field.ZoneArea;
        return SendFromField(new ReqAttackCaptureRoraz2
        {
            king_area_x = x, king_area_y = y, uuid = built_id, data = data, add_rating = add_rating,
            from_afar = !field.curMarkerIsTouchOn,
        });
    }

    public void requestCaptureItemBox(string built_id, DeployVO data) => Open(new ReqAttackCaptureItem(), data);

    public void requestCaptureTrap(string built_id, DeployVO data) => Open(new ReqAttackCaptureTrap(), data);

    /// <summary>
    /// Common part of boxes and traps. The event type follows from the request, so the same steps
    /// lead to the handler registered for either.
    /// </summary>
    void Open<TEvent>(CaptureRequest<TEvent> request, DeployVO data) where TEvent : ResponseEvent, new()
    {
        (request.king_area_x, request.king_area_y) = BrakkaAttackContainer.Instance.ZoneArea;
        request.data = data;
        SendFromField(request);
    }

    public ReqAttackArBattleStart RequestSummonPlayBattleStart() =>
        Send(new ReqAttackArBattleStart(), blocksInput: false);

    /// <summary>
    /// The type is one of the MISSION_TYPE constants. The reply carries the whole mission state,
    /// which then replaces the one in the field.
    /// </summary>
    public ReqAttackTodayMissionResult RequestAttackTodayMissionResult(int missionType) =>
        SendFromField(new ReqAttackTodayMissionResult { complete_mission_type = missionType });
}
