/*
 * Checks the texts that warn when one lasting bonus takes the place of another, and the search for
 * conflicting cards. The bonus tests gather the bonuses of one source, pass them on together with
 * those that come later, and look for the leader's name in the text; an empty text means that
 * nothing is replaced. The conflict test fills the leader's card slots instead and asks a CardSlot
 * what stands in the way of a card.
 */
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
        // Set here and not in a field initializer, which would run before the tables are loaded.
        leader = new(Dewshell, 0);
    }

    static IEnumerable<LastingBonus> Deck(int kind) => LastingBonus.OfKind(table_deckshop.Data.GetItem(kind));

    [Fact]
    public void Pages_warn_about_a_bonus_that_a_later_one_of_the_same_kind_replaces()
    {
        var leaderBonus = LastingBonus.OfLeader(leader);
        Assert.Contains(leader.m_strName,
            LastingBonus.GetWarning(LastingBonus.OfBuilding(Forge), [.. Deck(ChargeDeck), .. leaderBonus]));
        Assert.Contains(leader.m_strName, LastingBonus.GetWarning(Deck(ChargeDeck), leaderBonus)); // although it is weaker
        Assert.Equal("", LastingBonus.GetWarning(Deck(RoyalDeck), leaderBonus)); // another kind of bonus

        Assert.Contains(leader.m_strName, LastingBonus.GetHelperWarning(leader, [.. Deck(ChargeDeck), .. leaderBonus]));
        Assert.Equal("", LastingBonus.GetHelperWarning(leader, Deck(RoyalDeck)));
    }

    [Fact]
    public void A_helpers_bonus_replaces_the_teams_bonus_for_the_start_but_not_the_one_for_low_health()
    {
        const int Emberfox = 1011121, Coalpaw = 1421121, Duskhorn = 1391511;
        CRorazData helper = new(Emberfox, 0), atStart = new(Coalpaw, 0), atLowHealth = new(Duskhorn, 0);
        Assert.Contains(atStart.m_strName, LastingBonus.GetHelperWarning(helper, LastingBonus.OfLeader(atStart)));
        Assert.Equal("", LastingBonus.GetHelperWarning(helper, LastingBonus.OfLeader(atLowHealth)));
    }

    [Fact]
    public void A_set_has_a_warning_if_a_later_set_or_the_leader_replaces_its_bonus()
    {
        int[] attackSets = [.. from row in table_setdeck.Data._list
                            where row._use_key_1 == "roraz_atk_r" && !SDeckSetEffect.IsForLeader(row)
                            select row._key];
        string set = DeckTexts.DescribeSets([attackSets[0]]);
        Assert.NotEqual(set, DeckTexts.DescribeSets([attackSets[0]], leader));
        // Of two equal sets the later one keeps its plain text and the earlier one gets the
        // warning, so the whole differs from two plain lines but still ends with one.
        Assert.EndsWith($"\n{set}", DeckTexts.DescribeSets([attackSets[0], attackSets[0]]));
        Assert.NotEqual($"{set}\n{set}", DeckTexts.DescribeSets([attackSets[0], attackSets[0]]));
    }

    [Fact]
    public void A_card_conflicts_with_another_for_the_same_moment_of_battle()
    {
        const int Ambush = 1110021, Grit = 1110023, Might = 1110001, Mirror = 1160031;
        const int NextGrade = 10000; // added to a card's key: the same card in the next grade
        leader.SetOptionCard([Ambush, Might]);
        CardSlot freeSlot = new(leader, 2);
        // The key 1110021 + 10000 = 1120021 differs from the one in slot 0, and the cards conflict
        // all the same.
        Assert.Equal(Ambush, freeSlot.FindConflictingCard(Ambush + NextGrade)?.nKey);
        Assert.Null(freeSlot.FindConflictingCard(Grit));
        Assert.Null(freeSlot.FindConflictingCard(Might));
        Assert.Equal(Ambush, new CardSlot(leader, 3).FindConflictingCard(Mirror)?.nKey);

        leader.SetOptionCard([Ambush, 0, 0, Mirror]); // the mirror copies the first card
        // Slot 0 is the one to be filled, so its Ambush does not count; the conflict is with the
        // copy that the mirror in slot 3 would make.
        Assert.Equal(Mirror, new CardSlot(leader, 0).FindConflictingCard(Ambush + NextGrade)?.nKey);
        Assert.Null(new CardSlot(leader, 0).FindConflictingCard(Might));
    }
}
