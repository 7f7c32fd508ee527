/*
 * Checks the values that records derive in finishDeserialize: the type and monster of a map
 * marker, those of a player on the field, and the slot list of a deck. Monsters are looked up in
 * the static table_roraz, which is filled with the keys 100 and 200 before each test and emptied
 * afterwards.
 */
using Game;
using QZO.TBL;

namespace Tests;

public sealed class ValueTests : IDisposable
{
    public ValueTests()
    {
        // The table is shared, so rows left from elsewhere must go first.
        table_roraz.Data.Clear();
        table_roraz.Data.Add(new() { _key = 100 });
        table_roraz.Data.Add(new() { _key = 200 });
    }

    public void Dispose() => table_roraz.Data.Clear();

    [Theory]
    [InlineData(1, 100, DeployVO.eType.Roraz, 100)]
    [InlineData(1, 999, DeployVO.eType.Roraz, null)]
    [InlineData(2, 100, DeployVO.eType.Attack, 100)]
    [InlineData(4, 100, DeployVO.eType.ItemHeart, null)]
    [InlineData(7, 100, DeployVO.eType.Roraz, 100)]
    public void A_marker_knows_its_monster_unless_it_is_an_item(int kind, int key, DeployVO.eType type, int? monster)
    {
        var marker = new DeployVO { deploy_type = kind, deploy_key = key };
        marker.finishDeserialize();
        // Key 999 is not in the table and gives null. An ItemHeart gives null even though key 100
        // exists. Kind 7 is treated as Roraz.
        Assert.Equal((type, monster), (marker.type, marker.table_values?._key));
    }

    [Theory]
    [InlineData(1, AccountAttackBuiltVO.eType.Roraz, 100)]
    [InlineData(3, AccountAttackBuiltVO.eType.Trap, null)]
    [InlineData(6, AccountAttackBuiltVO.eType.DeckBattle, 200)]
    [InlineData(7, AccountAttackBuiltVO.eType.Roraz, 100)]
    public void A_player_on_the_field_shows_their_leading_monster(int kind, AccountAttackBuiltVO.eType type, int? monster)
    {
        var field =
            Json.Read<AccountAttackVO>(
                $$"""{"reg_time":"2026-01-02","built":[{"type_cd":{{kind}},"value":100,"base_roraz_key":200}]}""");
        field.finishDeserialize();
        // Kind 6 takes its monster from base_roraz_key, hence 200, while kinds 1 and 7 use value,
        // hence 100. A trap has none.
        Assert.Equal((type, monster), (field.built[0].type, field.built[0].table_values?._key));
    }

    [Fact]
    public void Decks_list_their_monsters_in_slot_order()
    {
        var reply =
            Json.Read<ResInvenUpdateCrowdDeck>(
                """{"deckVo":{"roraz1_crowd_sid":5,"roraz10_crowd_sid":7,"roraz_inven_sid_list":[1]}}""");
        reply.finishDeserialize();
        // The sent list [1] is replaced by one built from the ten slot fields, with 0 for slots
        // that were not sent.
        Assert.Equal([5L, 0, 0, 0, 0, 0, 0, 0, 0, 7], reply.deckVo.roraz_inven_sid_list);
        // Neither index was sent, and -1 keeps that apart from index 0.
        Assert.Equal((-1, -1), (reply.update_deck_index, reply.update_switch_deck_index));
    }
}
