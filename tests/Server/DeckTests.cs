/*
 * Checks the requests that change a player's decks: putting in, swapping and removing monsters,
 * ordering skills, resetting, and the separate deck of the castle. The constructor joins Mara
 * before each test and keeps the sid and the members of her first normal deck. The tests then send
 * requests and read the outcome from the reply, from a new login or from the stored state. After a
 * second player joins, the two fields still belong to Mara, which the test of ownership relies on.
 */
using Game;
using Server;
using static Game.AccountDeckVO;

namespace Tests.Server;

public sealed class DeckTests : ServerTest
{
    const int Costly = 8012526;

    readonly long deck;
    /// <summary>
    /// The members of slots 0 to 3 as they were at the start; it is not updated when a request
    /// changes the deck.
    /// </summary>
    readonly long[] team;

    public DeckTests()
    {
        Join("Mara");
        deck = Deck(DECK_TYPE_NORMAL_1).sid;
        team = Decks.Members(Deck(DECK_TYPE_NORMAL_1));
    }

    long NewMonster(int key)
    {
        long sid = 0;
        Arrange(player => sid = player.AddMonster(key).sid);
        return sid;
    }

    static ReqInvenUpdateDeck PutRequest(long deck, int slot, long monster) =>
        new() { deck_sid = deck, roraz_position = slot, roraz_inven_sid = monster };

    [Fact]
    public void Members_of_a_deck_can_be_swapped_added_and_removed_which_clears_the_order_of_skills()
    {
        // This monster already stands in slot 2, so the two slots trade places and the reply names
        // both.
        var swapped = Ask(PutRequest(deck, 0, team[2])).data;
        Assert.Equal([team[2], team[1], team[0], team[3]], Decks.Members(swapped.deckVo));
        Assert.Equal((0, 2, 0),
            (swapped.update_deck_index, swapped.update_switch_deck_index, swapped.deckVo.skill_order1));

        long newcomer = NewMonster(1011122);
        Assert.Equal(-1, Ask(PutRequest(deck, 1, newcomer)).data.update_switch_deck_index);
        // The newcomer has pushed this monster out of slot 1, so there is nothing left to remove.
        Assert.Equal(eResult.NotExistRoraz,
            Result(new ReqInvenRemoveDeck { deck_sid = deck, roraz_position = 1, roraz_inven_sid = team[1] }));
        Ask(new ReqInvenRemoveDeck { deck_sid = deck, roraz_position = 3, roraz_inven_sid = team[3] });
        // Sent after the last change of members, since such a change clears the order.
        Ask(new ReqInvenUpdateDeckSkillOrder { deck_sid = deck, skill_order2 = 2, skill_order3 = 1, repeat = true });

        // A new login shows what was saved and not merely what was replied.
        Login("id of Mara");
        var saved = envelope.resInvenDeckList!.deck_list[0];
        Assert.Equal([team[2], newcomer, team[0], 0], Decks.Members(saved));
        Assert.Equal((0, 2, 1, 0, true),
            (saved.skill_order1, saved.skill_order2, saved.skill_order3, saved.skill_order4, saved.repeat));

        Ask(new ReqInvenResetDeck { deck_sid = deck });
        Assert.Equal((0, false, team[0]),
            (Decks.Members(Deck(1)).Sum(), Deck(1).repeat, Deck(DECK_TYPE_ARENA_1).roraz1_inven_sid));
        Ask(new ReqInvenUpdateCrowdDeck { roraz1_crowd_sid = team[0] });
        long guard = Ask(new ReqKingDeckList()).data.deck_list[0].roraz1_inven_sid;
        Ask(new ReqInvenResetAllDeck());
        Arrange(static player => Assert.Equal([0], player.Read<Decks>().List.SelectMany(Decks.Members).Distinct()));
        Assert.Equal(0, Ask(new ReqCrowdGetInfo()).data.roraz_list.voRoraz1.sid);
        // Resetting all decks spares this one. The comparison with 0 keeps two empty slots from
        // passing as an unchanged guard.
        Assert.Equal((true, guard), (guard != 0, Ask(new ReqKingDeckList()).data.deck_list[0].roraz1_inven_sid));
    }

    [Fact]
    public void A_deck_takes_only_its_owners_monsters_and_only_into_its_slots()
    {
        // The four types are consecutive numbers and hold 1 to 4 monsters, so slot 2 is outside
        // the second type below.
        Assert.Equal([1, 2, 3, 4], Enumerable.Range(DECK_TYPE_MOONPOND_1, 4)
            .Select(type => Decks.Members(Deck(type)).Count(member => member != 0)));
        ReqInvenUpdateDeck[] outside =
        [
            PutRequest(deck, -1, team[0]), PutRequest(deck, 4, team[0]),
            PutRequest(Deck(DECK_TYPE_MOONPOND_2).sid, 2, team[3]),
        ];
        Assert.All(outside, request => Assert.Equal(eResult.Failed, Result(request)));
        Join("Lora");
        // A foreign deck is answered with NotExist, a foreign monster with NotExistRoraz.
        Assert.Equal(eResult.NotExist, Result(PutRequest(deck, 0, Deck(1).roraz1_inven_sid)));
        Assert.Equal(eResult.NotExistRoraz, Result(PutRequest(Deck(1).sid, 0, team[0])));
        Assert.Equal(eResult.NotExistRoraz, Result(new ReqInvenUpdateCrowdDeck { roraz10_crowd_sid = team[0] }));
    }

    /// <summary>Each of these monsters costs 10, and level 1 allows 26.</summary>
    [Theory]
    [InlineData(DECK_TYPE_NORMAL_2, eResult.Failed)]
    [InlineData(DECK_TYPE_ARENA_2, eResult.Failed)]
    [InlineData(DECK_TYPE_MAHA_2, eResult.Failed)]
    [InlineData(DECK_TYPE_MOONPOND_4, eResult.Success)]
    [InlineData(DECK_TYPE_ATTACK, eResult.Success)]
    public void The_level_limits_the_cost_of_some_kinds_of_decks(int type, eResult thirdResult)
    {
        // The costs add up to 10, 20 and then 30. Only 30 is above 26, so the third request
        // decides.
        Ask(PutRequest(Deck(type).sid, 0, NewMonster(Costly)));
        Ask(PutRequest(Deck(type).sid, 1, NewMonster(Costly)));
        Assert.Equal(thirdResult, Result(PutRequest(Deck(type).sid, 2, NewMonster(Costly))));
        Assert.Equal(thirdResult == eResult.Success, Deck(type).roraz3_inven_sid != 0);
    }

    /// <summary>
    /// A turn of 0 means that none is set. Other turns must differ and lie between 1 and the count
    /// of members, which is 3 here.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 0, 0)] // the same turn twice
    [InlineData(5, 0, 0, 0)]
    [InlineData(-1, 0, 0, 0)]
    [InlineData(1, 2, 3, 4)] // the deck has only three members
    public void An_invalid_order_of_skills_is_refused(
        int first, int second, int third, int fourth) =>
        Assert.Equal(eResult.Failed, Result(new ReqInvenUpdateDeckSkillOrder
        {
            deck_sid = Deck(DECK_TYPE_MOONPOND_3).sid, skill_order1 = first, skill_order2 = second,
            skill_order3 = third, skill_order4 = fourth,
        }));

    [Fact]
    public void The_castle_deck_takes_only_one_monster_of_each_kind()
    {
        // Duplicates do not fail the request: the first monster of a kind keeps its slot, and the
        // later ones are saved as 0.
        var request = new ReqInvenUpdateCrowdDeck
        {
            roraz1_crowd_sid = team[0], roraz2_crowd_sid = team[0],
            roraz3_crowd_sid = NewMonster(1021216), // of the same kind
            roraz10_crowd_sid = team[1],
        };
        var saved = Ask(request).data.deckVo;
        Assert.Equal((team[0], 0, 0, team[1]),
            (saved.roraz1_crowd_sid, saved.roraz2_crowd_sid, saved.roraz3_crowd_sid, saved.roraz10_crowd_sid));
        Assert.Equal(team[1], Ask(new ReqCrowdGetInfo()).data.roraz_list.voRoraz10.sid);
    }
}
