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

    /// <summary>The monster that represents a player by now, even if the client still knows another.</summary>
    public static ResCommunityRepresentRorazDetail Agent(Player player, ReqCommunityRepresentRorazDetail request) =>
        new() { roraz = player.Known(request.account_sid).Agent ?? throw new Refusal(eResult.NotExistRoraz) };

    /// <summary>A battle with a friend takes a ticket, brings nothing and reports no end.</summary>
    public static ResCommunityFriendBattle Battle(Player player, ReqCommunityFriendBattle request)
    {
        player.NeedDeck(ERorazDeckType.Altar);
        player.Pay(AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET, 1);
        player.BeginBattle(EBattleType.Friendly, 0);
        return new();
    }
}
