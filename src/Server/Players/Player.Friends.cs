using Game;

namespace Server;

[Stored("friends")]
sealed class Friends
{
    /// <summary>When each friend was added, by sid.</summary>
    public Dictionary<long, DateTime> Since = [];

    /// <summary>When rivals will accept the player's friend requests, by sid.</summary>
    public Dictionary<long, DateTime> Answers = [];

    /// <summary>How often others have borrowed the representative monster.</summary>
    public int Used;
}

sealed partial class Player
{
    public IEnumerable<IPerson> AllFriends => Read<Friends>().Since.Keys.Select(Find).OfType<IPerson>();

    public int MaxFriends => TableManager.GetAccountLevel(Level)?._friend_max ?? 0;

    public bool HasRoomForFriend => ReadOrBlank<Friends>().Since.Count < MaxFriends;

    public bool IsFriendOf(IPerson other) => Read<Friends>().Since.ContainsKey(other.Sid);

    /// <summary>The hearts that both get when one borrows the other's representative monster.</summary>
    public int HeartsWith(IPerson other) => IsFriendOf(other) ? SystemValues.FriendHearts : SystemValues.HelperHearts;

    public bool HasRequestFrom(IPerson other) =>
        ReadOrBlank<Mailbox>().List.Exists(mail => IsRequest(mail, other) && IsVisible(mail));

    static bool IsRequest(AccountMailboxVO mail) => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_FRIEND_REQUEST;

    static bool IsRequest(AccountMailboxVO mail, IPerson from) => IsRequest(mail) && mail.Sender == from.Sid;

    /// <summary>Makes two people friends, for both sides, and removes the requests between them.</summary>
    public void Befriend(IPerson other)
    {
        if (!Edit<Friends>().Since.TryAdd(other.Sid, now)) return;
        Edit<Friends>().Answers.Remove(other.Sid);
        if (Edit<Mailbox>().List.RemoveAll(mail => IsRequest(mail, other)) > 0) MarkChanged(ERefreshType.MAIL);
        MarkChanged(ERefreshType.FRIEND);
        (other as Player)?.Befriend(this);
    }
}
