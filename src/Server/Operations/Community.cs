using Game;

namespace Server.Operations;

static class CommunityOperations
{
    public static ResCommunityFriendList Friends(Player player, ReqCommunityFriendList request)
    {
        var friends = player.Read<Friends>();
        return new()
        {
            grandmaster_point = Altar.GrandmasterPoint,
            friendList = [.. friends.Since.Keys.Select(friend => player.Other(friend).AsFriendOf(player))],
            inven_sid = player.Read<Monsters>().Representative,
            used_count = friends.Used,
            my_point = player.AltarPoint,
        };
    }
}
