using Game;

namespace Server.Operations;

static class CommunityOperations
{
    /// <summary>Returns the player's friends, the one who played last first.</summary>
    public static ResCommunityFriendList Friends(Player player, ReqCommunityFriendList request) => new()
    {
        grandmaster_point = Altar.GrandmasterPoint,
        friendList = [.. player.AllFriends
            .OrderByDescending(static friend => friend.LastSeen)
            .Select(friend => friend.AsFriendOf(player))],
        inven_sid = player.Read<Monsters>().Representative,
        used_count = player.Read<Friends>().Used,
        my_point = player.AltarPoint,
    };

    public static ResCommunityFindFriend Find(Player player, ReqCommunityFindFriend request) =>
        player.FindByName(request.account_name.Trim()) is { } found && found.Sid != player.Sid
            ? new()
            {
                grandmaster_point = Altar.GrandmasterPoint, find_vo = found.AsFriendOf(player),
                friend = player.IsFriendOf(found), mailbox = HasSentRequest(player, found)
            }
            : new();

    /// <summary>True if the player has already sent a friend request that is not answered yet.</summary>
    static bool HasSentRequest(Player player, IPerson other) =>
        other is Player human ? human.HasRequestFrom(player) : player.Read<Friends>().Answers.ContainsKey(other.Sid);

    /// <summary>
    /// Sends a friend request, unless the two are friends or it was sent already. Rivals who have yet to answer count
    /// towards the limit of friends.
    /// </summary>
    public static ResCommunityRequestFriend SendRequest(Player player, ReqCommunityRequestFriend request)
    {
        var other = player.FindRequired(request.friend_account_sid);
        var friends = player.Read<Friends>();
        if (player.IsFriendOf(other) || HasSentRequest(player, other))
            return new() { friend = player.IsFriendOf(other), mailbox = HasSentRequest(player, other) };
        RefusedException.ThrowIf(friends.Since.Count + friends.Answers.Count >= player.MaxFriends,
            eResult.CommunityFriendMaxOverRequest);
        RefusedException.ThrowIf(other is Player { HasRoomForFriend: false }, eResult.CommunityFriendMaxOverResponse);
        if (other is Player human) human.SendMail(AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST).From(player);
        else RivalFriends.SendRequestToRival(player, (Rival)other);
        return new();
    }

    /// <summary>Accepts a friend request. While either list is full, it stays in the mailbox.</summary>
    public static ResMailboxFriendAgree Agree(Player player, ReqMailboxFriendAgree request)
    {
        var mail = player.Mail(request.mailbox_key, AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST);
        var sender = player.FindRequired(mail.Sender);
        var reply = new ResMailboxFriendAgree
        {
            request_max_over = sender is Player { HasRoomForFriend: false },
            response_max_over = !player.HasRoomForFriend
        };
        if (reply.request_max_over || reply.response_max_over) return reply;
        player.Befriend(sender);
        reply.friend = sender.AsFriendOf(player);
        return reply;
    }

    public static ResCommunityDeleteFriend RemoveFriend(Player player, ReqCommunityDeleteFriend request)
    {
        if (player.Edit<Friends>().Since.Remove(request.friend_account_sid)
            && player.Find(request.friend_account_sid) is Player other)
        {
            other.Edit<Friends>().Since.Remove(player.Sid);
            other.MarkChanged(ERefreshType.FRIEND);
        }
        return new();
    }

    public static ResCommunityChangeRoraz SetRepresentative(Player player, ReqCommunityChangeRoraz request)
    {
        player.Monsters.Representative = player.Monster(request.inven_sid).sid;
        return new();
    }

    /// <summary>Returns a person's current representative monster. The client may still show an older one.</summary>
    public static ResCommunityRepresentRorazDetail Representative(
        Player player, ReqCommunityRepresentRorazDetail request)
    {
        var monster = player.FindRequired(request.account_sid).Representative;
        return new() { roraz = monster ?? throw new RefusedException(eResult.NotExistRoraz) };
    }

    /// <summary>Starts a battle with a friend. It costs a ticket and has no reward, so no end is reported.</summary>
    public static ResCommunityFriendBattle Battle(Player player, ReqCommunityFriendBattle request)
    {
        player.RequireDeck(ERorazDeckType.Altar);
        player.BeginBattle(EBattleType.Friendly, 0);
        player.PayForBattle(AccountMailboxVO.MAILBOX_ITEM_TYPE_ALTAR_TICKET, 1);
        return new();
    }
}
