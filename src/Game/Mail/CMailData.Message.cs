/*
 * Chooses the text that a mail shows, from its type and its other fields. SetMessage takes the
 * first case that matches: special cases stand above the two tables, and a type in neither table
 * keeps the message it came with. The order matters, as MAILBOX_TYPE_KING_FAMILY_OUT_OWNER is also
 * a key of eventTexts and would otherwise lose its longer texts. The constructor of CMailData
 * calls SetMessage last, because the reward texts need the name that GetItemType stores.
 */
using static Game.AccountMailboxVO;

namespace Game;

public partial class CMailData
{
    /// <summary>
    /// YouReceived makes the second line of the reward texts. RankIsBack is formatted with
    /// m_nItemKey, which in that mail is a plain number and not the key of an item.
    /// </summary>
    [Text] const int YouReceived = 36, RankIsBack = 489, WantsToBeFriends = 44, FoughtWithYourRoraz = 361;
    /// <summary>
    /// InDangerSince follows LandTaken only if m_strGuardTime is not empty. The range [5..^3] turns
    /// "yyyy-MM-dd HH:mm:ss" into "MM-dd HH:mm". BuildingRemoved needs a key above 0; with 0, the
    /// mail gets its text from eventTexts.
    /// </summary>
    [Text] const int LandTaken = 81199, InDangerSince = 105023, BuildingRemoved = 105056;
    /// <summary>
    /// A refund of type MAILBOX_ITEM_TYPE_ITEM matches IsSeedBack first, so HereIsItsPrice is added
    /// only for other refunds. Both types that IsPaidBack accepts need an entry in eventTexts, as
    /// the seed case reads it without a check.
    /// </summary>
    [Text] const int HereIsItsSeed = 105058, HereIsItsPrice = 105059;

    /// <summary>The texts that say why a reward was sent, by type of mail.</summary>
    [Text]
    static readonly Dictionary<int, int> rewardTexts = new()
    {
        [MAILBOX_TYPE_NORMAL_REWARD_STAGE_STAR] = 41,
        [MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK] = 40,
        [MAILBOX_TYPE_NORMAL_REWARD_ATTEND] = 37,
        [MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK] = 39,
        [MAILBOX_TYPE_NORMAL_REWARD_HOT_TIME] = 38,
        [MAILBOX_TYPE_NORMAL_REWARD_CROWD_RANK] = 93,
        [MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK] = 95,
        [MAILBOX_TYPE_NORMAL_REWARD_MOONPOND] = 99,
        [MAILBOX_TYPE_NORMAL_REWARD_MISSIONS] = 100,
        [MAILBOX_TYPE_NORMAL_BUY_PURCHASING] = 55,
        [MAILBOX_TYPE_NORMAL_BUY_PACKAGE] = 55,
        [MAILBOX_TYPE_NORMAL_BUY_SHOP] = 54,
        [MAILBOX_TYPE_NORMAL_TUTORIAL] = 42,
        [MAILBOX_TYPE_KING_REWARD_TODAY_MISSION] = 81340,
    };

    /// <summary>The texts that report an event, by type of mail.</summary>
    [Text]
    static readonly Dictionary<int, int> eventTexts = new()
    {
        [MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS] = 45,
        [MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS_ONLINE] = 45,
        [MAILBOX_TYPE_BATTLE_DEFENSE_FAIL] = 46,
        [MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE] = 47,
        [MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE] = 385,
        [MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS] = 97,
        [MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL] = 98,
        [MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS] = 81090,
        [MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL] = 81091,
        [MAILBOX_TYPE_KING_FAMILY_OUT_OWNER] = 81092,
        [MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY] = 81093,
        [MAILBOX_TYPE_KING_REWARD_KING] = 81187,
        [MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN] = 81188,
        [MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN] = 81189,
        [MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA] = 81190,
        [MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS_REWARD] = 81198,
    };

    /// <summary>Sets the text for the type of the mail. Types without one keep the message from the server.</summary>
    public void SetMessage() => m_strMessage = m_nMailType switch
    {
        MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN => CommonUtil.Format(RankIsBack, m_nItemKey),
        MAILBOX_TYPE_FRIEND_REQUEST => CommonUtil.Format(WantsToBeFriends, m_nAttackerLevel, m_strAttackerName),
        MAILBOX_TYPE_FRIEND_USED => CommonUtil.Format(FoughtWithYourRoraz, m_nAttackerLevel, m_strAttackerName),
        _ when IsSeedBack =>
            TableManager.GetString(eventTexts[m_nMailType]) + " " + TableManager.GetString(HereIsItsSeed),
        MAILBOX_TYPE_KING_FAMILY_OUT_OWNER when m_nItemKey > 0 =>
            CommonUtil.Format(BuildingRemoved, Decorations.Name(m_nItemKey))
            + (IsPaidBack ? " " + TableManager.GetString(HereIsItsPrice) : ""),
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD => CommonUtil.Format(LandTaken, m_strAttackerName)
            + (m_strGuardTime == ""
                ? ""
                : " " + CommonUtil.Format(InDangerSince, m_strGuardTime[5..^3])), // month to minute
        _ when rewardTexts.TryGetValue(m_nMailType, out int reason) => TableManager.GetString(reason) + "\n"
            + CommonUtil.Format(YouReceived, m_strRewardName),
        _ when eventTexts.TryGetValue(m_nMailType, out int text) => TableManager.GetString(text),
        _ => m_strMessage,
    };
}
