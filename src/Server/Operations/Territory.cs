using Game;

namespace Server.Operations;

/// <summary>The player's record page.</summary>
static class TerritoryOperations
{
    /// <summary>The player's record. What is not counted as it happens is counted here.</summary>
    public static ResKingMyInfo Record(Player player, ReqKingMyInfo request)
    {
        var record = player.Own<Record>();
        record.account_sid = player.Sid;
        record.inven_roraz_count = player.Read<Monsters>().List.Count;
        record.my_friend_count = player.Read<Friends>().Since.Count;
        record.my_max_friend_count = TableManager.GetAccountLevel(player.Card.Level)?._friend_max ?? 0;
        return new() { kingmyInfo = record };
    }
}
