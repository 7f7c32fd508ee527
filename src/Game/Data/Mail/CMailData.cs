/*
 * Turns one mailbox record from the server into what the mailbox shows: a tab, an attachment with
 * icon and name, and a finished text. The constructor copies the raw fields first and then derives
 * the category, the attachment and the message from them, in that order. The derived values are
 * stored, not computed on reading, so changing a raw field later has no effect on them until the
 * matching method runs again. GetItemType also writes the icon and reward name, which the message
 * texts for rewards then use.
 */
using static Game.AccountMailboxVO;

namespace Game;

/// <summary>One mail with what hangs on it.</summary>
public class CMailData
{
    /// <summary>
    /// The message starts as the server's text, and SetMessage overwrites it for the mail types
    /// that it knows.
    /// </summary>
    public string m_strMessage = "", m_strExpireDate = "";
    /// <summary>Icon and name of the attachment.</summary>
    public string m_strIconName = "", m_strRewardName = "";
    /// <summary>Who sent the mail, or fought.</summary>
    public string m_strAttackerName = "";
    /// <summary>
    /// In the two kinds of friend mail, this level and the name above are the arguments of the
    /// text, level first.
    /// </summary>
    public int m_nAttackerLevel;
    public EPlayerType m_ePlayer;
    public string m_strKingAreaName = "";
    public bool m_bReceive;
    public long m_nSID;
    /// <summary>
    /// m_nItemKey is a table key for monsters and items, but ABS_RANK_RETURN mail puts it straight
    /// into its text. The constructor does not set m_nIndex.
    /// </summary>
    public int m_nIndex, m_nMailType, m_nItemType, m_nItemKey, m_nItemValue;
    public long m_nRorazSID;
    public int m_nRorazKey, m_nAwakening;
    public EMailCategoty m_eCategory;
    public EMailItemType m_eItemType;

    /// <summary>
    /// Derives nothing, so the category stays Normal and the attachment None, the zero values of
    /// their enums.
    /// </summary>
    public CMailData() { }

    public CMailData(AccountMailboxVO vo)
    {
        (m_nSID, m_nMailType) = (vo.sid, vo.mailbox_type);
        (m_nItemType, m_nItemKey, m_nItemValue) = (vo.mailbox_item_type, vo.mailbox_item_key, (int)vo.mailbox_item_value);
        (m_strExpireDate, m_strMessage, m_strKingAreaName) = (vo.expire_date, vo.message, vo.king_area_name);
        (m_ePlayer, m_strAttackerName, m_nAttackerLevel) = ((EPlayerType)vo.avatar_key, vo.account_name, vo.account_level);
        (m_nRorazSID, m_nRorazKey, m_nAwakening) = (vo.roraz_inven_sid, vo.roraz_key, vo.awakening);
        m_bReceive = vo.receive != 0;
        // Depends on m_nMailType alone. Battle and Brakka are inclusive number ranges, so a new
        // mail type numbered between their bounds lands in that tab without any change to the
        // switch.
        m_eCategory = GetCategoty();
        // Must run before SetMessage: it fills m_strRewardName, and Reward would otherwise build
        // its second line with an empty name.
        m_eItemType = GetItemType();
        SetMessage();
    }

    /// <summary>
    /// True for the plain lost defence only; the online and rank defeats have types of their own
    /// and give false.
    /// </summary>
    public bool IsRevenge() => m_nMailType == MAILBOX_TYPE_BATTLE_DEFENSE_FAIL;

    /// <summary>
    /// Wins in king battles are not counted here, although they are defences too.
    /// </summary>
    public bool IsBattleSuceess() => m_nMailType is
        MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS or MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS_ONLINE or MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS;

    /// <summary>Rewards are normal mail, also those of the territory.</summary>
    public EMailCategoty GetCategoty() => m_nMailType switch
    {
        MAILBOX_TYPE_FRIEND_REQUEST or MAILBOX_TYPE_FRIEND_USED => EMailCategoty.Friend,
        >= MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS and <= MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL => EMailCategoty.Battle,
        >= MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS and <= MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY => EMailCategoty.Brakka,
        _ => EMailCategoty.Normal,
    };

    /// <summary>Finds the attachment's icon and name, and tells its kind.</summary>
    public EMailItemType GetItemType()
    {
        // The kind follows from m_nItemType even if the table lookup fails; an unknown key only
        // leaves the icon and name as they were, which is empty for a new mail.
        switch (m_nItemType)
        {
            case MAILBOX_ITEM_TYPE_RORAZ:
                if (DataManager.Instance.GetBaseRoraz(m_nItemKey) is { } roraz) (m_strIconName, m_strRewardName) = (roraz.m_strIconName, roraz.m_strName);
                return EMailItemType.Roraz;
            case MAILBOX_ITEM_TYPE_ITEM:
                if (DataManager.Instance.GetBaseItem(m_nItemKey) is { } item) (m_strIconName, m_strRewardName) = (item.strIcon, item.strName);
                return EMailItemType.Item;
        }
        // Whatever is neither a monster nor an item ends up here, so the result is Goods even when
        // no goods type matches; None is never returned.
        var eGoods = CommonUtil.GetRewardGoods(m_nItemType);
        // The icon's name is the name of the enum member, so renaming a member of EGoodsType also
        // changes the icon that is asked for.
        if (eGoods != EGoodsType.None) (m_strIconName, m_strRewardName) = (eGoods.ToString(), CommonUtil.GetGoodsString(eGoods));
        return EMailItemType.Goods;
    }

    /// <summary>Most kinds of mail have their own text; the others keep what the server wrote.</summary>
    public void SetMessage() => m_strMessage = m_nMailType switch
    {
        MAILBOX_TYPE_NORMAL_REWARD_STAGE_STAR => Reward(41),
        MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK => Reward(40),
        MAILBOX_TYPE_NORMAL_REWARD_ATTEND => Reward(37),
        MAILBOX_TYPE_NORMAL_REWARD_DAILY_RANK => Reward(39),
        MAILBOX_TYPE_NORMAL_REWARD_HOT_TIME => Reward(38),
        MAILBOX_TYPE_NORMAL_REWARD_CROWD_RANK => Reward(93),
        MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK => Reward(95),
        MAILBOX_TYPE_NORMAL_REWARD_MOONPOND => Reward(99),
        MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN => CommonUtil.Format(489, m_nItemKey),
        MAILBOX_TYPE_NORMAL_BUY_PURCHASING or MAILBOX_TYPE_NORMAL_BUY_PACKAGE => Reward(55),
        MAILBOX_TYPE_NORMAL_BUY_SHOP => Reward(54),
        MAILBOX_TYPE_NORMAL_TUTORIAL => Reward(42),
        MAILBOX_TYPE_FRIEND_REQUEST => CommonUtil.Format(44, m_nAttackerLevel, m_strAttackerName),
        MAILBOX_TYPE_FRIEND_USED => CommonUtil.Format(361, m_nAttackerLevel, m_strAttackerName),
        MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS or MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS_ONLINE => TableManager.GetString(45),
        MAILBOX_TYPE_BATTLE_DEFENSE_FAIL => TableManager.GetString(46),
        MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE => TableManager.GetString(47),
        MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE => TableManager.GetString(385),
        MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS => TableManager.GetString(97),
        MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL => TableManager.GetString(98),
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS => TableManager.GetString(81090),
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL => TableManager.GetString(81091),
        MAILBOX_TYPE_KING_FAMILY_OUT_OWNER => TableManager.GetString(81092),
        MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY => TableManager.GetString(81093),
        MAILBOX_TYPE_KING_REWARD_KING => TableManager.GetString(81187),
        MAILBOX_TYPE_KING_REWARD_KING_ACC_COIN => TableManager.GetString(81188),
        MAILBOX_TYPE_KING_REWARD_KING_DAILY_COIN => TableManager.GetString(81189),
        MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA => TableManager.GetString(81190),
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS_REWARD => TableManager.GetString(81198),
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD => TableManager.GetString(81199),
        MAILBOX_TYPE_KING_REWARD_TODAY_MISSION => Reward(81340),
        _ => m_strMessage,
    };

    /// <summary>
    /// Joins two texts with a line break. Attendance mail, for example, gets string 37, then text
    /// 36 with the reward's name filled in.
    /// </summary>
    string Reward(int nKey) => TableManager.GetString(nKey) + "\n" + CommonUtil.Format(36, m_strRewardName);
}

/// <summary>The tabs of the mailbox.</summary>
public enum EMailCategoty { Normal, Friend, Battle, Brakka, MAX }

public enum EMailItemType { None, Goods, Roraz, Item }
