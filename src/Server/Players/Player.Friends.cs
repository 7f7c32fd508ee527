using Game;

namespace Server;

[Stored("friends")]
sealed class Friends
{
    /// <summary>When each became a friend, by their number.</summary>
    public Dictionary<long, DateTime> Since = [];

    /// <summary>When the rivals whom the player has asked will say yes.</summary>
    public Dictionary<long, DateTime> Answers = [];

    /// <summary>How often others took the representative monster along.</summary>
    public int Used;
}

sealed partial class Player
{
    public IEnumerable<IPerson> AllFriends => Read<Friends>().Since.Keys.Select(Find).OfType<IPerson>();

    public int MostFriends => TableManager.GetAccountLevel(Level)?._friend_max ?? 0;

    public bool HasRoomForFriend => Glance<Friends>().Since.Count < MostFriends;

    public bool IsFriendOf(IPerson other) => Read<Friends>().Since.ContainsKey(other.Sid);

    /// <summary>What both get when one takes the other's agent along.</summary>
    public int HeartsWith(IPerson other) => IsFriendOf(other) ? SystemValues.FriendHearts : SystemValues.HelperHearts;

    public bool IsAskedBy(IPerson other) => Glance<Mailbox>().List.Exists(mail => IsRequest(mail, other) && IsAlive(mail));

    static bool IsRequest(AccountMailboxVO mail) => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST;

    static bool IsRequest(AccountMailboxVO mail, IPerson from) => IsRequest(mail) && mail.Sender == from.Sid;

    /// <summary>It answers all requests between the two.</summary>
    public void Befriend(IPerson other)
    {
        if (!Own<Friends>().Since.TryAdd(other.Sid, now)) return;
        Own<Friends>().Answers.Remove(other.Sid);
        if (Own<Mailbox>().List.RemoveAll(mail => IsRequest(mail, other)) > 0) Announce(ERefreshType.MAIL);
        Announce(ERefreshType.FRIEND);
        (other as Player)?.Befriend(this);
    }
}
