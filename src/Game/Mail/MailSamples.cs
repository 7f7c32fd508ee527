/*
 * Fills the mailbox popup with made-up mails, once with none and once for each tab. Open replaces
 * the content of the shared mail list, opens the popup and clicks a tab. Mail builds its data
 * through the constructor of CMailData, so tabs and texts follow from the type as they do for mail
 * from the server.
 */
using Game;
using static Game.AccountMailboxVO;

namespace Desktop;

sealed class MailSamples : Samples
{
    /// <summary>
    /// The position counts: Mail derives the sid, attachment, face and expiry from it, and only the
    /// first entry gets an item.
    /// </summary>
    static readonly int[] types =
    [
        MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK, MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA,
        MAILBOX_TYPE_FRIEND_REQUEST, MAILBOX_TYPE_FRIEND_USED,
        MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE, MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL,
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS, MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL, MAILBOX_TYPE_KING_FAMILY_OUT_OWNER, MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY,
    ];

    public MailSamples()
    {
        Add(nameof(EUIPage.UIMailBox), static () => Open([], EMailCategoty.Normal), "empty");
        for (var eTab = EMailCategoty.Normal; eTab < EMailCategoty.MAX; eTab++)
        {
            // The lambda needs its own copy, as it would otherwise share the loop variable, which
            // ends at MAX.
            var eOpen = eTab;
            Add(nameof(EUIPage.UIMailBox), () => Open(types.Select(Mail), eOpen), eTab.ToString());
        }
    }

    static void Open(IEnumerable<CMailData> mails, EMailCategoty eTab)
    {
        // Select is lazy, so the mails are built by AddRange, after this.
        Data.GetMailList().Clear();
        Data.GetMailList().AddRange(mails);
        Screens.OpenPopup(EUIPage.UIMailBox);
        // The tab's enum value is the index of its button, so both must keep the same order.
        Screens.FindUI(EUIPage.UIMailBox)!.Node.GetInChildren<Choice>()!.Node.Children[(int)eTab].Get<UICustomButton>()!.Click();
    }

    static CMailData Mail(int nType, int nIndex)
    {
        int nAmount = Overfull ? 99_999 : 12;
        var agent = Data.GetInvenRorazList()[nIndex % 4];
        // Battle mails carry coins and mana pieces here, such as 600 and 16, and a used friend's
        // mail carries 5 hearts as its key.
        var (nItemType, nItemKey) = nType is >= MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS and <= MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL ? (Overfull ? nAmount : 600, 16)
            : nType == MAILBOX_TYPE_FRIEND_USED ? (MAILBOX_ITEM_TYPE_HART, 5)
            : nIndex == 0 ? (MAILBOX_ITEM_TYPE_ITEM, CRorazData.AwakeningFruit) : (MAILBOX_ITEM_TYPE_KOLVA, 0);
        return new(new()
        {
            sid = nIndex + 1, mailbox_type = nType, mailbox_item_type = nItemType, mailbox_item_key = nItemKey, mailbox_item_value = nAmount,
            expire_date = $"{CommonUtil.GetNowDate().AddMinutes(35 + nIndex % 3 * nIndex * 400):yyyy-MM-dd HH:mm:ss}",
            avatar_key = nIndex % 5 + 1, account_level = 31, account_name = Overfull ? Visitor.LongestName : "HoneyPot",
            king_area_name = nType is >= MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS and <= MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY ? "Copperford" : "",
            roraz_inven_sid = agent.m_nSID, roraz_key = agent.m_nKey,
        });
    }
}
