using static Game.AccountMailboxVO;

namespace Game;

/// <summary>A mail and its attachment.</summary>
public partial class CMailData
{
    public string m_strMessage = "", m_strExpireDate = "";
    /// <summary>Icon and name of the attachment.</summary>
    public string m_strIconName = "", m_strRewardName = "";
    /// <summary>The name of the sender or attacker; empty if the mail has none.</summary>
    public string m_strAttackerName = "";
    public int m_nAttackerLevel;
    public EPlayerType m_ePlayer;
    public string m_strKingAreaName = "";
    /// <summary>When the danger to land ends; in the mail about its loss, when the danger began.</summary>
    public string m_strGuardTime = "";
    /// <summary>True if the winner can take the land without beating its guards again.</summary>
    public bool m_bTakenAtOnce;
    public bool m_bReceive;
    public long m_nSID;
    public int m_nIndex, m_nMailType, m_nItemType, m_nItemKey, m_nItemValue;
    public long m_nRorazSID;
    public int m_nRorazKey, m_nAwakening;
    public EMailCategoty m_eCategory;
    public EMailItemType m_eItemType;

    public CMailData() { }

    public CMailData(AccountMailboxVO vo)
    {
        m_nSID = vo.sid;
        m_nMailType = vo.mailbox_type;
        m_nItemType = vo.mailbox_item_type;
        m_nItemKey = vo.mailbox_item_key;
        m_nItemValue = (int)vo.mailbox_item_value;
        m_strExpireDate = vo.expire_date;
        m_strMessage = vo.message;
        m_strKingAreaName = vo.king_area_name;
        if (m_nMailType is MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL or MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD)
            m_strGuardTime = vo.message;
        m_bTakenAtOnce = vo.is_taken_at_once;
        m_ePlayer = (EPlayerType)vo.avatar_key;
        m_strAttackerName = vo.account_name;
        m_nAttackerLevel = vo.account_level;
        m_nRorazSID = vo.roraz_inven_sid;
        m_nRorazKey = vo.roraz_key;
        m_nAwakening = vo.awakening;
        m_bReceive = vo.receive != 0;
        m_eCategory = GetCategoty();
        m_eItemType = GetItemType();
        SetMessage();
    }

    public bool IsRevenge() => m_nMailType == MAILBOX_TYPE_BATTLE_DEFENSE_FAIL;

    public bool IsBattleSuceess() => m_nMailType is
        MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS or MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS_ONLINE or MAILBOX_TYPE_BATTLE_RANK_DEFENSE_SUCCESS;

    /// <summary>True if the mail has an attachment to collect.</summary>
    public bool HasAttachment =>
        m_nMailType is not (MAILBOX_TYPE_FRIEND_REQUEST or MAILBOX_TYPE_NORMAL_REWARD_ABS_RANK_RETURN)
        && (m_eCategory <= EMailCategoty.Friend
            || m_nMailType == MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS && m_nItemType > 0 || IsPaidBack);

    /// <summary>True if the player's tree or building on another's land was removed and is refunded.</summary>
    public bool IsPaidBack => m_nMailType is MAILBOX_TYPE_KING_FAMILY_OUT_OWNER or MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY
        && m_nItemType != 0;

    bool IsSeedBack => IsPaidBack && m_nItemType == MAILBOX_ITEM_TYPE_ITEM;

    /// <summary>True if the mail warns about land that is still in danger.</summary>
    public bool IsWarning =>
        m_nMailType == MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL && !CommonUtil.IsEndTime(m_strGuardTime);

    /// <summary>Returns the tab for the mail. Rewards are normal mail, including those from the territory.</summary>
    public EMailCategoty GetCategoty() => m_nMailType switch
    {
        MAILBOX_TYPE_FRIEND_REQUEST or MAILBOX_TYPE_FRIEND_USED => EMailCategoty.Friend,
        >= MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS and <= MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL => EMailCategoty.Battle,
        >= MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS and <= MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY => EMailCategoty.Brakka,
        _ => EMailCategoty.Normal,
    };

    /// <summary>Sets the icon and name of the attachment, and returns its kind.</summary>
    public EMailItemType GetItemType()
    {
        switch (m_nItemType)
        {
            case MAILBOX_ITEM_TYPE_RORAZ:
                if (DataManager.Instance.GetBaseRoraz(m_nItemKey) is { } roraz)
                {
                    m_strIconName = roraz.m_strIconName;
                    m_strRewardName = roraz.m_strName;
                }
                return EMailItemType.Roraz;
            case MAILBOX_ITEM_TYPE_ITEM:
                if (DataManager.Instance.GetBaseItem(m_nItemKey) is { } item)
                {
                    m_strIconName = item.strIcon;
                    m_strRewardName = item.strName;
                }
                return EMailItemType.Item;
        }
        var goods = CommonUtil.GetRewardGoods(m_nItemType);
        if (goods != EGoodsType.None)
        {
            m_strIconName = goods.ToString();
            m_strRewardName = CommonUtil.GetGoodsString(goods);
        }
        return EMailItemType.Goods;
    }
}

/// <summary>The tabs of the mailbox.</summary>
public enum EMailCategoty { Normal, Friend, Battle, Brakka, MAX }

public enum EMailItemType { None, Goods, Roraz, Item }
