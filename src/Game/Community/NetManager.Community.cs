/*
 * Defines the messages of the community requests and the NetManager methods that send them. A
 * request class names its address and fields, a Res class holds the reply's data, and a CRes class
 * pairs the two, so that a handler can read reply.request beside reply.data. The methods fill in a
 * request, send it and return it, which lets the caller add Then or wait for it. Lasting changes
 * are made by the handlers in NetCommunity, while pages use Then for their own next step.
 */
namespace Game;

public class ReqCommunityFriendList() : ReqBase<CResCommunityFriendList>("community/friendList.do");

/// <summary>
/// NetCommunity copies the single values into the player's account and passes friendList to
/// DataManager.
/// </summary>
public class ResCommunityFriendList : ResBase
{
    /// <summary>The altar points at which a Master becomes a Grandmaster.</summary>
    public long grandmaster_point;

    /// <summary>
    /// Starts as an empty list, so code that loops over it does not meet null in a fresh object.
    /// </summary>
    public List<AccountFriendVO> friendList = [];

    /// <summary>The sid of the envoy, which is the monster that the player offers to others; 0 for none.</summary>
    public long inven_sid;

    /// <summary>
    /// used_count tells how often the envoy was used, as UICommunity shows it. my_point and
    /// grandmaster_point go together into SetAltarPointWithGrandPoint.
    /// </summary>
    public int used_count, my_point;
}

public class CResCommunityFriendList : ResponseEvent<ReqCommunityFriendList, ResCommunityFriendList>;

public class ReqCommunityFindFriend() : ReqBase<CResCommunityFindFriend>("community/findFriend.do")
{
    /// <summary>
    /// The search popup trims the name and does not send an empty one or the player's own.
    /// </summary>
    public string account_name = "";
}

/// <summary>The player found. If there is none, their friend_account_sid is 0.</summary>
public class ResCommunityFindFriend : ResBase
{
    public long grandmaster_point;
    public AccountFriendVO find_vo = new();

    /// <summary>True if a friend request to the player who was found is pending.</summary>
    public bool mailbox;

    /// <summary>
    /// Has the same effect as mailbox in the search popup: either one stops a second request.
    /// </summary>
    public bool friend;
}

public class CResCommunityFindFriend : ResponseEvent<ReqCommunityFindFriend, ResCommunityFindFriend>;

public class ReqCommunityRequestFriend() : ReqBase<CResCommunityRequestFriend>("community/requestFriend.do")
{
    public long friend_account_sid;
}

public class ResCommunityRequestFriend : ResBase
{
    public bool mailbox, friend;
}

public class CResCommunityRequestFriend : ResponseEvent<ReqCommunityRequestFriend, ResCommunityRequestFriend>;

public class ReqCommunityDeleteFriend() : ReqBase<CResCommunityDeleteFriend>("community/deleteFriend.do")
{
    public long friend_account_sid;
}

/// <summary>
/// Has no fields, so the handler learns from the request which friend to remove.
/// </summary>
public class ResCommunityDeleteFriend : ResBase;

public class CResCommunityDeleteFriend : ResponseEvent<ReqCommunityDeleteFriend, ResCommunityDeleteFriend>;

public class ReqCommunityChangeRoraz() : ReqBase<CResCommunityChangeRoraz>("community/changeRoraz.do")
{
    /// <summary>
    /// The sid of an owned monster. After a successful reply the handler copies it from here to
    /// nAgentRorazSID.
    /// </summary>
    public long inven_sid;
}

public class ResCommunityChangeRoraz : ResBase;

public class CResCommunityChangeRoraz : ResponseEvent<ReqCommunityChangeRoraz, ResCommunityChangeRoraz>;

public class ReqCommunityRepresentRorazDetail() : ReqBase<CResCommunityRepresentRorazDetail>("community/represent_roraz_detail.do")
{
    /// <summary>
    /// account_sid names the owner and later leads the handler to the friend or helper to update;
    /// represent_roraz_sid names their monster.
    /// </summary>
    public long account_sid, represent_roraz_sid;
}

public class ResCommunityRepresentRorazDetail : ResBase
{
    /// <summary>
    /// CommonUtil.GetRorazInfo turns this into the game's own data and can return null. Helpers
    /// then falls back on the monster from the list.
    /// </summary>
    public AccountInventoryRorazVO roraz = new();
}

public class CResCommunityRepresentRorazDetail : ResponseEvent<ReqCommunityRepresentRorazDetail, ResCommunityRepresentRorazDetail>;

public class ReqCommunityFriendBattle() : ReqBase<CResCommunityFriendBattle>("community/friendBattle.do");

/// <summary>
/// Adds no data to the result; success alone makes NetCommunity start the battle animation.
/// </summary>
public class ResCommunityFriendBattle : ResBase;

public class CResCommunityFriendBattle : ResponseEvent<ReqCommunityFriendBattle, ResCommunityFriendBattle>;

public partial class NetManager
{
    /// <param name="blocksInput">True to block input until the reply arrives.</param>
    public ReqCommunityFriendList RequestFriendList(bool blocksInput = true) =>
        SendForList(new ReqCommunityFriendList(), EData.Friends, blocksInput);

    /// <summary>
    /// NetCommunity has no handler for this reply, so the caller must take the player found from it
    /// with Then.
    /// </summary>
    public ReqCommunityFindFriend RequestFindFriend(string nickname) =>
        Send(new ReqCommunityFindFriend { account_name = nickname });

    /// <summary>
    /// Success does not add anyone to the local friends; a new friend appears with a later friend
    /// list.
    /// </summary>
    public ReqCommunityRequestFriend RequestFriend(long sid) =>
        Send(new ReqCommunityRequestFriend { friend_account_sid = sid });

    public ReqCommunityDeleteFriend RequestDeleteFriend(long sid) =>
        Send(new ReqCommunityDeleteFriend { friend_account_sid = sid });

    public ReqCommunityChangeRoraz RequestChangeAgent(long sid) =>
        Send(new ReqCommunityChangeRoraz { inven_sid = sid });

    /// <summary>
    /// Both arguments are of type long, so the compiler does not notice if they are swapped: the
    /// owner comes first, then the monster.
    /// </summary>
    public ReqCommunityRepresentRorazDetail RequestUserRorazDetail(long userSID, long rorazSID) =>
        Send(new ReqCommunityRepresentRorazDetail { account_sid = userSID, represent_roraz_sid = rorazSID });

    public ReqCommunityFriendBattle RequestFriendlyBattle() => Send(new ReqCommunityFriendBattle());
}
