using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Territory: the player's decks for it, and their record.</summary>
static class TerritoryOperations
{
    [KeyOf<table_deckshop>] const int PlainDeck = 1;

    static AccountKingDeckVO Guards(IPerson holder)
    {
        var deck = holder.Deck();
        return new()
        {
            account_sid = holder.Sid, deck_index = 1, kingdeck_key = PlainDeck, repeat = deck.repeat,
            voRoraz1 = deck.voRoraz1, roraz1_inven_sid = deck.voRoraz1.sid, skill_order1 = deck.skill_order1,
            voRoraz2 = deck.voRoraz2, roraz2_inven_sid = deck.voRoraz2.sid, skill_order2 = deck.skill_order2,
            voRoraz3 = deck.voRoraz3, roraz3_inven_sid = deck.voRoraz3.sid, skill_order3 = deck.skill_order3,
            voRoraz4 = deck.voRoraz4, roraz4_inven_sid = deck.voRoraz4.sid, skill_order4 = deck.skill_order4,
        };
    }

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
