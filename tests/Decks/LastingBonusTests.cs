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

    static string Note(IEnumerable<LastingBonus> source, IEnumerable<LastingBonus> others) => LastingBonus.Note(source, others);
    static IEnumerable<LastingBonus> Deck(int kind) => LastingBonus.OfKind(table_deckshop.Data.GetItem(kind));
    static IEnumerable<LastingBonus> Forges(int count) => LastingBonus.OfBuildings(Forge, Enumerable.Repeat(Forge, count - 1));

    [Fact]
    public void Of_two_who_give_the_same_the_weaker_is_told_to_be_in_vain()
    {
        var leads = LastingBonus.OfLeader(leader);
        Assert.Contains(leader.m_strName, Note(Forges(1), leads));
        Assert.Equal("", Note(leads, Forges(1)));
        Assert.Equal("", Note(Deck(ChargeDeck), leads));
        Assert.NotEqual("", Note(leads, Deck(ChargeDeck)));
        Assert.Equal("", Note(Deck(RoyalDeck), leads)); // another kind of bonus

        Assert.NotEqual("", Note(LastingBonus.OfLeader(leader, lent: true), leads));
        Assert.Equal("", Note(leads, LastingBonus.OfLeader(leader, lent: true)));
    }

    [Fact]
    public void Buildings_add_up_and_a_leader_grows()
    {
        Assert.Equal("", Note(Forges(2), LastingBonus.OfLeader(leader)));
        leader.SetSkillLevel(1, 6);
        Assert.NotEqual("", Note(Forges(2), LastingBonus.OfLeader(leader)));
    }

    [Fact]
    public void A_second_card_for_the_same_moment_of_battle_is_told()
    {
        const int Ambush = 1110021, Grit = 1110023, Might = 1110001;
        leader.SetOptionCard([Ambush, Might]);
        CardPlace free = new(leader, 2);
        Assert.Equal(Ambush, free.RivalOf(Ambush + 10000)?.nKey);
        Assert.Null(free.RivalOf(Grit));
        Assert.Null(free.RivalOf(Might));
    }
}
