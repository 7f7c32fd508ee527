/*
 * Registers samples of the mailbox: an empty one, and one for each tab below MAX with a mail for
 * each entry of the type list. Open shows the popup, lets its own request pass, swaps the contents
 * of the shared mail list and then clicks the tab. CreateMail derives a mail's fields from its
 * type and its place in the list, so that neighbouring mails differ.
 */
using Game;
using static Game.AccountMailboxVO;

namespace Workbench;

sealed class MailSamples : Samples
{
    [KeyOf<QZO.TBL.table_decoopt>] const int ParkBench = 1003;

    /// <summary>
    /// The position matters, because CreateMail receives it as index. The repeated
    /// MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL stands at 10 and 11, which gives is_taken_at_once once
    /// as true and once as false.
    /// </summary>
    static readonly int[] types =
    [
        MAILBOX_TYPE_NORMAL_REWARD_ATTEND, MAILBOX_TYPE_NORMAL_REWARD_ALTAR_RANK, MAILBOX_TYPE_KING_REWARD_KING_ACC_KOLVA,
        MAILBOX_TYPE_FRIEND_REQUEST, MAILBOX_TYPE_FRIEND_USED,
        MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL, MAILBOX_TYPE_BATTLE_DEFENSE_FAIL_ONLINE,
        MAILBOX_TYPE_BATTLE_DEFENSE_REVENGE, MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL,
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL, MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL,
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD,
        MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS, MAILBOX_TYPE_KING_FAMILY_OUT_OWNER, MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY,
    ];

    public MailSamples()
    {
        Add(nameof(EUIPage.UIMailBox), static () => Open([], EMailCategoty.Normal), "empty");
        for (var tab = EMailCategoty.Normal; tab < EMailCategoty.MAX; tab++)
        {
            // The lambda runs after the loop has ended, when the loop variable itself would
            // already be MAX, so it needs its own copy.
            var open = tab;
            Add(nameof(EUIPage.UIMailBox), () => Open(types.Select(CreateMail), open), tab.ToString());
        }
    }

    static void Open(IEnumerable<CMailData> mails, EMailCategoty tab)
    {
        Screens.OpenPopup(EUIPage.UIMailBox);
        Player.Step(); // the page requests the mail when it opens
        Data.GetMailList().Clear();
        Data.GetMailList().AddRange(mails);
        Data.Changed(EData.Mail); // the first tab is open already
        // The tab's enum value serves as the child index, so the buttons must stand in the order
        // of EMailCategoty.
        Screens.FindUI(EUIPage.UIMailBox)!.Node.GetInChildren<Choice>()!.Node.Children[(int)tab].Get<UICustomButton>()!.Click();
    }

    static CMailData CreateMail(int type, int index)
    {
        int amount = UsesMaxValues ? 99_999 : 12;
        // Needs at least four roraz in the inventory.
        var agent = Data.GetInvenRorazList()[index % 4];
        // battles store coins as the item's type, and mana as its key
        var (itemType, itemKey) = type is >= MAILBOX_TYPE_BATTLE_DEFENSE_SUCCESS
            and <= MAILBOX_TYPE_BATTLE_RANK_DEFENSE_FAIL
            ? (UsesMaxValues ? amount : 600, 16)
            : type == MAILBOX_TYPE_KING_FAMILY_OUT_OWNER ? (MAILBOX_ITEM_TYPE_COIN, ParkBench)
            : type == MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY ? (MAILBOX_ITEM_TYPE_ITEM, Attack_Item.Seed)
            : type == MAILBOX_TYPE_FRIEND_USED ? (MAILBOX_ITEM_TYPE_HART, 5)
            : index == 0 ? (MAILBOX_ITEM_TYPE_ITEM, CRorazData.AwakeningFruit) : (MAILBOX_ITEM_TYPE_KOLVA, 0);
        // The mail expires in 35 minutes for index 0, 435 for 1, 1635 for 2 and 35 again for 3,
        // because index % 3 is taken before the multiplications.
        return new(new()
        {
            sid = index + 1, mailbox_type = type, mailbox_item_type = itemType, mailbox_item_key = itemKey, mailbox_item_value = amount,
            expire_date = $"{CommonUtil.GetNowDate().AddMinutes(35 + index % 3 * index * 400):yyyy-MM-dd HH:mm:ss}",
            avatar_key = index % 5 + 1, account_level = 31,
            account_name = UsesMaxValues ? GameHarness.LongestName : "HoneyPot",
            message = $"{CommonUtil.GetNowDate().AddHours(19.9):yyyy-MM-dd HH:mm:ss}",
            king_area_name = type is >= MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS
                and <= MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY or MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD
                ? "Copperford"
                : "",
            roraz_inven_sid = agent.m_nSID, roraz_key = agent.m_nKey, is_taken_at_once = index % 2 == 0,
        });
    }
}
