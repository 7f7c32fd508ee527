/*
 * Checks the rules for guard decks: swapping and moving members, the order of their skills, limits
 * on attribute and cost, and what can change while a deck is in use. Each test starts with one
 * filled deck, whose members the constructor keeps in slot order. GuardDecks.Add gives the account
 * more decks, and requests built by PutRequest and RemoveRequest then change them. The steps
 * within a test build on each other, so the expected decks depend on the requests before them.
 */
using Game;
using QZO.TBL;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class GuardDeckTests : ServerTest
{
    /// <summary>
    /// First and Second are positions in the account's list of decks, while FieldDeck and FireDeck
    /// are the kinds passed to GuardDecks.Add. An added deck takes the next free index.
    /// </summary>
    const int First = 1, Second = 2, FieldDeck = 1, FireDeck = 1001;

    readonly long[] team;

    public GuardDeckTests()
    {
        Join("Mara");
        team = Members(First);
    }

    /// <summary>
    /// Asks the server anew at each call. An empty slot appears as 0, and a missing or doubled
    /// index fails in Single.
    /// </summary>
    long[] Members(int index) =>
        GuardDecks.Members(Ask(new ReqKingDeckList()).data.deck_list.Single(deck => deck.deck_index == index));

    /// <summary>
    /// Gives the player the first kind in the table that meets the condition. First throws if there
    /// is none.
    /// </summary>
    long NewMonster(Func<CBaseRoraz, bool> wanted)
    {
        long sid = 0;
        Arrange(player => sid = player.AddMonster(table_roraz.Data._list.First(row => wanted(new(row._key)))._key).sid);
        return sid;
    }

    static ReqKingUpdateDeck PutRequest(int deck, int slot, long monster) =>
        new() { deck_index = deck, roraz_position = slot, roraz_inven_sid = monster };
    static ReqKingDeckRemoveRoraz RemoveRequest(int deck, int slot, long monster) =>
        new() { deck_index = deck, roraz_position = slot, roraz_inven_sid = monster };

    [Fact]
    public void A_monster_swaps_places_in_its_guard_deck_and_leaves_it_for_another()
    {
        Arrange(player => GuardDecks.Add(player, FieldDeck));
        // Moving the member of slot 2 to slot 0 sends the old one back to slot 2. Only one deck
        // changes, so the reply has just one.
        Assert.Equal([team[2], team[1], team[0], team[3]],
            GuardDecks.Members(Assert.Single(Ask(PutRequest(First, 0, team[2])).data.deckVo)));

        var touched = Ask(PutRequest(Second, 3, team[1])).data.deckVo
            .OrderBy(deck => deck.deck_index)
            .Select(GuardDecks.Members);
        // The moved monster leaves a 0 in slot 1 of its old deck, so both decks are in the reply.
        // They are sorted first, as their order is not part of the check.
        Assert.Equal([[team[2], 0, team[0], team[3]], [0, 0, 0, team[1]]], touched);

        // Slot 1 has just become empty, so it cannot be given a turn.
        Assert.Equal(eResult.Failed, Result(new ReqKingUpdateDeckSkillOrder { deck_index = First, skill_order2 = 1 }));
        var ordered = Ask(new ReqKingUpdateDeckSkillOrder
        {
            deck_index = First, skill_order1 = 2, skill_order4 = 1, repeat = true,
        }).data.deckVo;
        Assert.Equal((2, 1, true), (ordered.skill_order1, ordered.skill_order4, ordered.repeat));
        // In order: a deck that does not exist, a slot beyond the last, no monster, and a monster
        // that is in another slot than the one named.
        Assert.Equal([eResult.NotExist, eResult.Failed, eResult.NotExistRoraz, eResult.NotExistRoraz],
            [
                Result(PutRequest(3, 0, team[0])), Result(PutRequest(First, 4, team[0])),
                Result(PutRequest(First, 0, 0)), Result(RemoveRequest(First, 0, team[0])),
            ]);

        // members keep their turns when another leaves or two swap places; a new one gets the free turn
        Ask(RemoveRequest(First, 3, team[3]));
        Ask(PutRequest(First, 3, team[3]));
        // Slot 0 had turn 2 and slot 3 turn 1. The monster put back into slot 3 received the free
        // turn 1 again, and this move takes turn 2 along from slot 0 to slot 1.
        var kept = Assert.Single(Ask(PutRequest(First, 1, team[2])).data.deckVo);
        Assert.Equal((0, 2, 0, 1, true),
            (kept.skill_order1, kept.skill_order2, kept.skill_order3, kept.skill_order4, kept.repeat));
    }

    [Fact]
    public void A_guard_deck_admits_only_its_attribute_and_costs_up_to_its_limit()
    {
        Arrange(player => GuardDecks.Add(player, FireDeck));
        Assert.Equal(eResult.Failed,
            Result(PutRequest(Second, 0, NewMonster(roraz => roraz.m_eAttribute == EAttribute.Water))));
        Ask(PutRequest(Second, 0, NewMonster(roraz => roraz.m_eAttribute == EAttribute.Fire)));

        Arrange(player => GuardDecks.Add(player, FieldDeck));
        // Fills deck 3, the second one added, with costs of 7 + 7 + 7 + 3 = 24.
        foreach (var (slot, cost) in new[] { 7, 7, 7, 3 }.Index())
            Ask(PutRequest(3, slot, NewMonster(roraz => roraz.m_nDeckCost == cost)));
        // The replaced monster no longer counts: 21 + 6 = 27 is too much, while 21 + 5 = 26 is
        // accepted, so the limit is 26.
        Assert.Equal(eResult.Failed, Result(PutRequest(3, 3, NewMonster(roraz => roraz.m_nDeckCost == 6))));
        Ask(PutRequest(3, 3, NewMonster(roraz => roraz.m_nDeckCost == 5)));
    }

    [Fact]
    public void Guards_can_be_recalled_for_coins_but_their_leader_cannot()
    {
        Arrange(player =>
        {
            GuardDecks.Add(player, FieldDeck);
            GuardDecks.Of(player)[First].use_deck = true;
        });
        long unused = NewMonster(roraz => roraz.m_nDeckCost == 3);
        long coins = Owned(GOODS_TYPE_COIN);
        // Moving to another deck, replacing, swapping and removing the leader in slot 0 are all
        // refused while the deck is in use.
        eResult[] results =
        [
            Result(PutRequest(Second, 0, team[1])), Result(PutRequest(First, 1, unused)),
            Result(PutRequest(First, 1, team[2])), Result(RemoveRequest(First, 0, team[0])),
        ];
        Assert.All(results, result => Assert.Equal(eResult.KingInUseDeck, result));

        Ask(RemoveRequest(First, 1, team[1]));
        Assert.Equal(coins - SystemValues.RecallGuardCoins, Goods(GOODS_TYPE_COIN));
        // The recalled guard left its slot empty, and an empty slot may be filled even in a deck
        // that is in use.
        Ask(PutRequest(First, 1, unused));
        // Takes all coins, so the next recall fails for its price and, as the last check shows,
        // leaves the guard in place.
        Arrange(player => player.Pay(GOODS_TYPE_COIN, player.Count(GOODS_TYPE_COIN)));
        Assert.Equal(eResult.NotEnoughCoin, Result(RemoveRequest(First, 2, team[2])));
        Assert.Equal([team[0], unused, team[2], team[3]], Members(First));
    }
}
