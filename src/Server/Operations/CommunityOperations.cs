using Game;

namespace Server.Operations;

static class CommunityOperations
{
    /// <summary>The player's friends. Whoever has played last stands first.</summary>
    public static ResCommunityFriendList Friends(Player player, ReqCommunityFriendList request) => new()
    {
        grandmaster_point = Altar.GrandmasterPoint,
        friendList = [.. player.AllFriends.OrderByDescending(static friend => friend.LastSeen).Select(friend => friend.AsFriendOf(player))],
        inven_sid = player.Read<Monsters>().Representative,
        used_count = player.Read<Friends>().Used,
        my_point = player.AltarPoint,
    };

    public static ResCommunityFindFriend Find(Player player, ReqCommunityFindFriend request) =>
        player.Called(request.account_name.Trim()) is { } found && found.Sid != player.Sid
            ? new()
            {
                grandmaster_point = Altar.GrandmasterPoint, find_vo = found.AsFriendOf(player),
                friend = player.IsFriendOf(found), mailbox = HasAsked(player, found)
            }
            : new();

    static bool HasAsked(Player player, IPerson other) =>
        other is Player human ? human.IsAskedBy(player) : player.Read<Friends>().Answers.ContainsKey(other.Sid);

    /// <summary>Asking a friend, or asking twice, changes nothing. Rivals who are yet to answer count as friends for the room.</summary>
    public static ResCommunityRequestFriend Ask(Player player, ReqCommunityRequestFriend request)
    {
        var other = player.Known(request.friend_account_sid);
        var friends = player.Read<Friends>();
        if (player.IsFriendOf(other) || HasAsked(player, other))
            return new() { friend = player.IsFriendOf(other), mailbox = HasAsked(player, other) };
        Refusal.If(friends.Since.Count + friends.Answers.Count >= player.MostFriends, eResult.CommunityFriendMaxOverRequest);
        Refusal.If(other is Player { HasRoomForFriend: false }, eResult.CommunityFriendMaxOverResponse);
        if (other is Player human) human.SendMail(AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST).From(player);
        else Company.Ask(player, (Rival)other);
        return new();
    }

    /// <summary>While either list is full the request stays in the mailbox.</summary>
    public static ResMailboxFriendAgree Agree(Player player, ReqMailboxFriendAgree request)
    {
        var asker = player.Known(player.Mail(request.mailbox_key, AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST).Sender);
        var reply = new ResMailboxFriendAgree
        {
            request_max_over = asker is Player { HasRoomForFriend: false },
            response_max_over = !player.HasRoomForFriend
        };
        if (reply.request_max_over || reply.response_max_over) return reply;
        player.Befriend(asker);
        reply.friend = asker.AsFriendOf(player);
        return reply;
    }

    public static ResCommunityDeleteFriend Part(Player player, ReqCommunityDeleteFriend request)
    {
        if (player.Own<Friends>().Since.Remove(request.friend_account_sid) && player.Find(request.friend_account_sid) is Player other)
        {
            other.Own<Friends>().Since.Remove(player.Sid);
            other.Announce(ERefreshType.FRIEND);
        }
        return new();
    }

    public static ResCommunityChangeRoraz ChooseAgent(Player player, ReqCommunityChangeRoraz request)
    {
        player.Monsters.Representative = player.Monster(request.inven_sid).sid;
        return new();
    }

    /// <summary>The monster that represents a player by now, even if the client still knows another.</summary>
    public static ResCommunityRepresentRorazDetail Agent(Player player, ReqCommunityRepresentRorazDetail request) =>
        new() { roraz = player.Known(request.account_sid).Agent ?? throw new Refusal(eResult.NotExistRoraz) };

    /// <summary>A battle with a friend takes a ticket, brings nothing and reports no end.</summary>
    public static ResCommunityFriendBattle Battle(Player player, ReqCommunityFriendBattle request)
    {
        player.NeedDeck(ERorazDeckType.Altar);
        player.BeginBattle(EBattleType.Friendly, 0);
        player.Stake(AccountMailboxVO.MAILBOX_ITEM_TYPE_ALTAR_TICKET, 1);
        return new();
    }
}
