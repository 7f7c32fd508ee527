using Game;
using QZO.TBL;

namespace Tests;

public sealed class LastingBonusTests : StoreTest
{
    const int Dewshell = 1021216, Forge = 1036, ChargeDeck = 1007, RoyalDeck = 1008;

    readonly CRorazData leader;

    public LastingBonusTests()
    {
        Desktop.Play.Prepare(Desktop.Options.Read([])!); // for the colours
        RealTables.Load();
        leader = new(Dewshell, 0);
    }

    static IEnumerable<LastingBonus> Deck(int kind) => LastingBonus.OfKind(table_deckshop.Data.GetItem(kind));

    [Fact]
    public void Of_two_who_give_the_same_the_earlier_is_told_to_be_in_vain()
    {
        var leads = LastingBonus.OfLeader(leader);
        Assert.Contains(leader.m_strName,
            LastingBonus.Note(LastingBonus.OfBuilding(Forge), [.. Deck(ChargeDeck), .. leads]));
        Assert.Contains(leader.m_strName, LastingBonus.Note(Deck(ChargeDeck), leads)); // although it gives more
        Assert.Equal("", LastingBonus.Note(Deck(RoyalDeck), leads)); // another kind of bonus

        Assert.Contains(leader.m_strName, LastingBonus.NoteOfHelper(leader, [.. Deck(ChargeDeck), .. leads]));
        Assert.Equal("", LastingBonus.NoteOfHelper(leader, Deck(RoyalDeck)));
    }

    [Fact]
    public void A_helpers_head_start_is_told_to_end_the_teams_warm_up_but_no_last_stand()
    {
        const int Emberfox = 1011121, Coalpaw = 1421121, Duskhorn = 1391511;
        CRorazData helper = new(Emberfox, 0), warmsUp = new(Coalpaw, 0), standsLast = new(Duskhorn, 0);
        Assert.Contains(warmsUp.m_strName, LastingBonus.NoteOfHelper(helper, LastingBonus.OfLeader(warmsUp)));
        Assert.Equal("", LastingBonus.NoteOfHelper(helper, LastingBonus.OfLeader(standsLast)));
    }

    [Fact]
    public void Of_two_sets_that_give_the_same_the_first_is_told_to_be_in_vain_and_beside_the_leader_both()
    {
        int[] attacks = [.. from row in table_setdeck.Data._list
                            where row._use_key_1 == "roraz_atk_r" && !SDeckSetEffect.IsForLeader(row)
                            select row._key];
        string set = DeckTexts.Describe([attacks[0]]);
        Assert.NotEqual(set, DeckTexts.Describe([attacks[0]], leader));
        Assert.EndsWith($"\n{set}", DeckTexts.Describe([attacks[0], attacks[0]]));
        Assert.NotEqual($"{set}\n{set}", DeckTexts.Describe([attacks[0], attacks[0]]));
    }

    [Fact]
    public void A_second_card_for_the_same_moment_of_battle_is_told()
    {
        const int Ambush = 1110021, Grit = 1110023, Might = 1110001, Mirror = 1160031;
        leader.SetOptionCard([Ambush, Might]);
        CardSlot free = new(leader, 2);
        Assert.Equal(Ambush, free.FindConflictingCard(Ambush + 10000)?.nKey);
        Assert.Null(free.FindConflictingCard(Grit));
        Assert.Null(free.FindConflictingCard(Might));
        Assert.Equal(Ambush, new CardSlot(leader, 3).FindConflictingCard(Mirror)?.nKey);

        leader.SetOptionCard([Ambush, 0, 0, Mirror]); // which does what the first does
        Assert.Equal(Mirror, new CardSlot(leader, 0).FindConflictingCard(Ambush + 10000)?.nKey);
        Assert.Null(new CardSlot(leader, 0).FindConflictingCard(Might));
    }
}
