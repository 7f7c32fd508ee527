using Game;

namespace Server;

[Stored("friends")]
sealed class Friends
{
    /// <summary>When each became a friend, by their account.</summary>
    public Dictionary<long, DateTime> Since = [];

    /// <summary>How often others took the representative monster along.</summary>
    public int Used;
}

sealed partial class Player
{
    public int AltarPoint => (int)Glance<Purse>().Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_ALTAR_POINT);

    /// <summary>The monster that others may take along.</summary>
    public AccountInventoryRorazVO? Agent => Glance<Monsters>().List.Find(monster => monster.sid == Glance<Monsters>().Representative);

    /// <summary>This player as friends, helpers and searches show them.</summary>
    public AccountFriendVO AsFriendOf(Player other)
    {
        var profile = Card;
        var friend = new AccountFriendVO
        {
            sid = Sid,
            account_sid = other.Sid,
            friend_account_sid = Sid,
            reg_date = Text(other.Glance<Friends>().Since.GetValueOrDefault(Sid)),
            account_name = profile.CalledName,
            account_level = profile.Level,
            avatar_key = profile.Avatar,
            account_last_login_date = Text(profile.IsComputer ? now : profile.LastLogin),
            altar_point = AltarPoint,
        };
        if (Agent is { } monster)
        {
            (friend.roraz_key, friend.roraz_inven_sid, friend.awakening) = (monster.roraz_key, monster.sid, monster.awakening);
            friend.grade = TableManager.GetRoraz(monster.roraz_key)?._grade ?? 0;
        }
        return friend;
    }

    public void Befriend(Player other)
    {
        Own<Friends>().Since[other.Sid] = now;
        other.Own<Friends>().Since[Sid] = now;
        Announce(ERefreshType.FRIEND);
        other.Announce(ERefreshType.FRIEND);
    }
}
