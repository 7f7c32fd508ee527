/*
 * Defines the mailbox calls to the server and the NetManager methods that send them. Each call has
 * a request class that names its path, a Res class for the reply's fields, and a CRes class that
 * pairs the two, so that a handler can read the request next to its answer. The sending methods
 * fill in the request and return it, while the answer comes later as the CRes type.
 * RequestMailList alone checks the login first and returns null without one, so its callers must
 * accept null.
 */
namespace Game;

/// <summary>
/// UIMailbox passes 0 for both page and count on opening, which asks for the whole mailbox in one
/// reply.
/// </summary>
public class ReqMailboxGetMailboxList() : ReqBase<CResMailboxGetMailboxList>("mailbox/get_mailbox_list.do", "t")
{
    /// <summary>The index and size of the requested page. A count of 0 requests all mails.</summary>
    public int page, count;
}

public class ResMailboxGetMailboxList : ResBase
{
    public List<AccountMailboxVO> mailboxList = [];
    public int totalCount, pageCount;
}

public class CResMailboxGetMailboxList : ResponseEvent<ReqMailboxGetMailboxList, ResMailboxGetMailboxList>;

/// <summary>One attachment that was received.</summary>
public class ResMailboxItem : ResBase
{
    public int mailbox_item_type, mailbox_item_key;
    public long mailbox_item_value;
}

/// <summary>What was received from one or more mails.</summary>
public abstract class ResMailboxReceived : ResBase
{
    public long receive_coin, receive_kolva, receive_manabit, receive_heart, receive_banana, receive_altar_ticket;
    public long receive_crowd_coin;
    public List<ResMailboxItem> receive_mail = [];
    public List<AccountInventoryRorazVO> update_roraz_list = [];
    public List<AccountInventoryVO> update_item_list = [];
}

public class ReqMailboxReceiveMailbox() : ReqBase<CResMailboxReceiveMailbox>("mailbox/receive_mailbox.do", "g")
{
    /// <summary>
    /// Filled from the mailSid of RequestMailRecv, so it takes a mail's sid despite its name.
    /// </summary>
    public long mailbox_key;
}

public class ResMailboxReceiveMailbox : ResMailboxReceived
{
    public long receive_mailbox_sid;
}

public class CResMailboxReceiveMailbox : ResponseEvent<ReqMailboxReceiveMailbox, ResMailboxReceiveMailbox>;

public class ReqMailboxAllReceiveMailbox() : ReqBase<CResMailboxAllReceiveMailbox>("mailbox/all_receive_mailbox.do", "g")
{
    /// <summary>
    /// RequestMailRecvAll derives these from the tab by adding 1, so tab 0 is sent as 1,
    /// MAILBOX_GROUP_NORMAL. The order of the tabs and these numbers must change together.
    /// </summary>
    public const int MAILBOX_GROUP_NORMAL = 1, MAILBOX_GROUP_FRIEND = 2, MAILBOX_GROUP_DEFENSE = 3;
    public const int MAILBOX_GROUP_BRAKKA = 4;

    public int mailbox_group;
}

public class ResMailboxAllReceiveMailbox : ResMailboxReceived
{
    /// <summary>
    /// A list, because one call can cover several mails. The reply for a single mail uses the same
    /// name for one long, so the field can't move up to ResMailboxReceived.
    /// </summary>
    public List<long> receive_mailbox_sid = [];
}

public class CResMailboxAllReceiveMailbox : ResponseEvent<ReqMailboxAllReceiveMailbox, ResMailboxAllReceiveMailbox>;

public class ReqMailboxRevenge() : ReqBase<CResMailboxRevenge>("mailbox/revenge.do")
{
    public long mailbox_key;
}

/// <summary>The player who attacked, as the opponent of an altar battle.</summary>
public class ResMailboxRevenge : ResAltarFindOpponent
{
    public long receive_mailbox_sid;

    /// <summary>
    /// Runs Finish on the inherited roraz. The base method isn't called from here.
    /// </summary>
    public override void finishDeserialize() => roraz.Finish();
}

public class CResMailboxRevenge : ResponseEvent<ReqMailboxRevenge, ResMailboxRevenge>;

public class ReqMailboxFriendAgree() : ReqBase<CResMailboxFriendAgree>("mailbox/friend_agree.do")
{
    public long mailbox_key;
}

public class ResMailboxFriendAgree : ResBase
{
    /// <summary>True if the friend list of the player who asked, or of the one who accepts, is full.</summary>
    public bool request_max_over, response_max_over;

    public AccountFriendVO friend = new();
}

public class CResMailboxFriendAgree : ResponseEvent<ReqMailboxFriendAgree, ResMailboxFriendAgree>;

public partial class NetManager
{
    /// <param name="blocksInput">True to block input until the reply arrives.</param>
    public ReqMailboxGetMailboxList? RequestMailList(int page, int count, bool blocksInput) =>
        Session.isLogin
            ? SendForList(new ReqMailboxGetMailboxList { page = page, count = count }, EData.Mail, blocksInput)
            : null;

    public ReqMailboxReceiveMailbox RequestMailRecv(long mailSid) =>
        Send(new ReqMailboxReceiveMailbox { mailbox_key = mailSid });

    public ReqMailboxRevenge RequestMailRevenge(long mailSid) => Send(new ReqMailboxRevenge { mailbox_key = mailSid });

    /// <param name="tab">An <see cref="EMailCategoty"/>.</param>
    public ReqMailboxAllReceiveMailbox RequestMailRecvAll(int tab) =>
        Send(new ReqMailboxAllReceiveMailbox { mailbox_group = tab + 1 });

    /// <summary>
    /// Answers one request. UIMailbox disables its button for receiving all when a tab holds
    /// nothing but friend requests, so those go through here singly.
    /// </summary>
    public ReqMailboxFriendAgree RequestMailFriendAgree(long mailSid) =>
        Send(new ReqMailboxFriendAgree { mailbox_key = mailSid });
}
