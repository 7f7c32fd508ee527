/*
 * Checks how the player's decks are grouped, edited and marked, and which set bonuses they get.
 * The constructor gives nine monsters the same number as key and sid, so a digit in a test stands
 * for both. Most tests work on their own CInvenDeckData and the last one on the decks in Data, but
 * the marks are set on the monsters of the shared inventory, which therefore has to be filled
 * first.
 */
using Game;
using QZO.TBL;
using static Game.AccountDeckVO;

namespace Tests;

public sealed class DeckTests : StoreTest
{
    readonly CInvenDeckData decks = new();

    public DeckTests()
    {
        // 1 to 4 belong to set 5, the others to none; all are of line 133
        for (int key = 1; key <= 9; key++)
            AddRows<table_roraz.Data.Values>([new()
            {
                // The cost equals the key, so a deck of 8 and 3 costs 11.
                _key = key, _base_roraz = 133, _set_key = key < 5 ? 5 : 0, _deck_cost = (byte)key,
            }]);
        Data.InitInventory(new()
        {
            roraz_list = [.. Enumerable.Range(1, 9).Select(sid => new AccountInventoryRorazVO { sid = sid, roraz_key = sid })],
        });
    }

    /// <summary>
    /// Places without a given member get 0, which means empty.
    /// </summary>
    static AccountDeckVO Deck(long sid, int type, params long[] members) => new()
    {
        sid = sid, deck_type = type, repeat = true, skill_order2 = 1,
        roraz1_inven_sid = members.ElementAtOrDefault(0), roraz2_inven_sid = members.ElementAtOrDefault(1),
        roraz3_inven_sid = members.ElementAtOrDefault(2), roraz4_inven_sid = members.ElementAtOrDefault(3),
    };

    [Fact]
    public void Decks_are_grouped_by_type_and_the_castle_deck_is_kept()
    {
        const int UnknownType = 7;
        // Within a group the decks keep the order of the list, hence "1 7" although 7 has the
        // lower type. The deck of unknown type is dropped. The castle deck isn't in the list but
        // exists anyway, and gets its sid 9 from UpdateCroud.
        decks.InitDeck(
        [
            Deck(1, DECK_TYPE_NORMAL_2, 7), Deck(2, DECK_TYPE_ARENA_2), Deck(3, DECK_TYPE_ATTACK), Deck(4, UnknownType),
            Deck(5, DECK_TYPE_MOONPOND_4), Deck(6, DECK_TYPE_MAHA_1), Deck(7, DECK_TYPE_NORMAL_1),
        ]);
        var castle = decks.GetDeck(ERorazDeckType.Croud, 0)!;
        castle.UpdateCroud(new() { sid = 9, voRoraz1 = new() { sid = 1 }, voRoraz10 = new() { sid = 2 } });
        string SidsOf(int type) =>
            string.Join(' ', decks.GetDeckList((ERorazDeckType)type)!.Select(deck => deck.nSID));
        Assert.Equal("1 7,6,3,2,9,5", string.Join(',', Enumerable.Range(0, 6).Select(SidsOf)));
        Assert.Equal((null, 5, null),
            (decks.GetDeck(4), decks.GetDeck(5)!.nSID, decks.GetDeck(ERorazDeckType.Stage, 2)));
        Assert.Equal([7, 0, 0, 0], decks.GetDeck(1)!.listRorazSid);
        Assert.Equal([0, 1, 0, 0], decks.GetDeck(1)!.listSkillOrder);

        // An empty list removes the other groups, whose list is then null, but the castle deck
        // remains the same object with its members: voRoraz1 at index 0 and voRoraz10 at index 9.
        decks.InitDeck([]);
        Assert.Null(decks.GetDeckList(ERorazDeckType.Stage));
        Assert.Same(castle, decks.GetDeck(ERorazDeckType.Croud, 0));
        Assert.Equal([1, 0, 0, 0, 0, 0, 0, 0, 0, 2], castle.listRorazSid);
    }

    [Fact]
    public void Editing_a_deck_marks_its_members_and_emptying_it_removes_the_marks()
    {
        decks.InitDeck([Deck(1, 1, 1, 2)]);
        // A separate object with the same sid: UpdateDeck has to find the stored deck by it. The
        // marks must move from 1 and 2 to 8 and 3.
        var edited = new CRorazDeckData { nSID = 1 };
        edited.SetMembers(8, 0, 3);
        decks.UpdateDeck(ERorazDeckType.Stage, edited);
        var deck = decks.GetDeck(1)!;
        Assert.Equal([8, 0, 3, 0], deck.listRorazSid);
        Assert.Equal([3, 8], Marked());
        Assert.Equal((11, false, false), (deck.Cost, deck.IsEmpty(), deck.IsEmptyLeader()));

        decks.DeckAllClear();
        Assert.Empty(Marked());
        // Clearing keeps four empty places in the member list, but leaves no entries in the skill
        // order.
        Assert.Equal((0, true, true, 4, 0),
            (deck.Cost, deck.IsEmpty(), deck.IsEmptyLeader(), deck.listRorazSid.Count, deck.listSkillOrder.Count));

        static IEnumerable<long> Marked() =>
            Data.GetInvenRorazList().Where(roraz => roraz.m_bInsertDeck).Select(roraz => roraz.m_nSID).Order();
    }

    /// <summary>
    /// At least three members must match the code by set key (5) or by base (133). Slots keep their
    /// real positions, so "1 6 0 7" gives 0, 1 and 3. Sid 99 isn't in the inventory, which leaves
    /// only two matches. With 1 for the leader the bonus goes to slot 0 alone, and is lost if that
    /// place is empty.
    /// </summary>
    [Theory]
    //          code of the set, excluded decks, 0 for all members or 1 for the leader, members, slots with the bonus
    [InlineData(5, 0, 0, "1 2 3 0", "0 1 2")]
    [InlineData(5, 0, 1, "1 2 3 0", "0")]
    [InlineData(5, 0, 1, "0 1 2 3", "")]
    [InlineData(5, 0, 2, "1 2 3 0", "")]
    [InlineData(5, 2, 0, "1 2 3 0", "")] // not in adventures
    [InlineData(5, 11, 0, "1 2 3 6", "0 1 2 3")]
    [InlineData(5, 0, 0, "1 2 0 0", "")]
    [InlineData(5, 0, 0, "1 2 6 7", "")]
    [InlineData(133, 0, 0, "1 6 0 7", "0 1 3")]
    [InlineData(133, 0, 0, "1 6 99 0", "")]
    public void Three_monsters_of_a_set_get_its_bonus(int code, int excluded, int useCha, string members, string slots)
    {
        AddRows<table_setdeck.Data.Values>([new() { _key = 40, _deck_cd = code, _ex_key = excluded, _use_cha = useCha }]);
        decks.InitDeck([Deck(1, 1, [.. members.Split(' ').Select(long.Parse)])]);
        var deck = decks.GetDeck(1)!;
        deck.CheckSetEffect();
        // The second call must rebuild the effects and not add them again.
        deck.CheckSetEffect();
        Assert.Equal(slots == "" ? [] : [$"40: {slots}"],
            deck.listSetDeckEffect.Select(effect => $"{effect.nTblKey}: {string.Join(' ', effect.listApplySlot)}"));
    }

    /// <summary>
    /// Codes 1 to 3 all exclude stage decks, while 0 excludes none, so the set then counts in all
    /// types.
    /// </summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(1, ERorazDeckType.Stage)]
    [InlineData(2, ERorazDeckType.Stage)]
    [InlineData(3, ERorazDeckType.Stage)]
    [InlineData(11, ERorazDeckType.Altar)]
    [InlineData(14, ERorazDeckType.Croud)]
    public void A_set_counts_in_every_deck_type_that_it_does_not_exclude(int excluded, ERorazDeckType? excludedType)
    {
        AddRows<table_setdeck.Data.Values>([new() { _key = 40, _deck_cd = 5, _ex_key = excluded }]);
        List<CRorazData?> family = [new(1, 1), new(2, 2), new(3, 3)];
        // The same list serves all calls, so Find has to clear it: otherwise the count would grow
        // beyond 1.
        List<SDeckSetEffect> effects = [];
        Assert.All(Enum.GetValues<ERorazDeckType>(), type =>
        {
            SDeckSetEffect.Find(family, type, effects);
            Assert.Equal(type == excludedType ? 0 : 1, effects.Count);
        });
    }

    [Fact]
    public void A_new_skill_order_keeps_the_members_of_a_territory_deck()
    {
        decks.AddBrakkaDeck(new() { deck_index = 4, kingdeck_key = 1001, deck_name = "Hill", roraz1_inven_sid = 6 });
        // Name, guard flag and skill order are taken over, while member 6 and key 1001 stay,
        // although this record has neither.
        decks.UpdateBrakkaDeck(new() { deck_index = 4, deck_name = "Dale", use_deck = true, skill_order1 = 2 },
            onlySkillOrder: true);
        var deck = decks.GetBrakkaDeck(4)!;
        Assert.Equal(("Dale", 1001, true, 2, 6),
            (deck.strDeckName, deck.nKey, deck.bGuard, deck.listSkillOrder[0], deck.listRorazSid[0]));
        // Now the members are taken over too, and as the record has none, the deck becomes empty.
        decks.UpdateBrakkaDeck(new() { deck_index = 4 }, onlySkillOrder: false);
        Assert.True(deck.IsEmpty());
        Assert.Null(decks.GetBrakkaDeck(5));
    }

    [Fact]
    public void Members_of_the_castle_deck_and_of_new_guards_are_marked_immediately()
    {
        // Sets up the decks first, because the crowd information is written into the castle deck.
        Data.InitRorazDeck([]);
        Data.InitCroudInfo(new() { roraz_list = new() { sid = 9, voRoraz1 = new() { sid = 1 } } });
        Assert.True(Data.GetInvenRoraz(1)!.m_bInsertDeck);

        Data.InitBrakkaDeck([new() { deck_index = 4, roraz1_inven_sid = 2 }]);
        Data.UpdateBrakkaDeckGuard(4);
        // Guards have a mark of their own, separate from m_bInsertDeck.
        Assert.True(Data.GetInvenRoraz(2)!.m_bInGuardDeck);
    }
}
