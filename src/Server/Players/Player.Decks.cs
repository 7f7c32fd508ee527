using Game;

namespace Server;

sealed partial class Player
{
    /// <summary>The monsters of a deck in the order of their places, to look at.</summary>
    public List<AccountInventoryRorazVO> MembersOf(AccountDeckVO deck) =>
        [.. Decks.Members(deck).Select(sid => Read<Monsters>().List.Find(monster => monster.sid == sid)).OfType<AccountInventoryRorazVO>()];

    /// <summary>Those who stand in a deck of any kind.</summary>
    public HashSet<long> DeckMembers() =>
    [
        .. Read<Decks>().List.SelectMany(Decks.Members), .. Read<Decks>().Castle,
        .. Read<GuardDecks>().List.SelectMany(GuardDecks.Members),
    ];

    /// <summary>Those who guard the player's land.</summary>
    public HashSet<long> LandGuards() =>
        [.. Glance<GuardDecks>().List.Where(static deck => deck.use_deck).SelectMany(GuardDecks.Members)];

    void LeaveDecks(long sid)
    {
        var decks = Own<Decks>();
        foreach (var deck in decks.List.Where(deck => Decks.Members(deck).Contains(sid)))
            Decks.SetMembers(deck, Decks.Without(sid, Decks.Members(deck)));
        decks.Castle = Decks.Without(sid, decks.Castle);
        foreach (var deck in Own<GuardDecks>().List) GuardDecks.Dismiss(deck, sid);
    }

    /// <summary>The player's level limits what the decks for stages, clans and the altar may cost.</summary>
    public bool CanAfford(AccountDeckVO deck) =>
        Decks.KindOf(deck) is not (ERorazDeckType.Stage or ERorazDeckType.MahaClan or ERorazDeckType.Altar)
        || MembersOf(deck).Sum(monster => Described(monster).GetDeckCost()) <= TableManager.GetAccountLevel(Card.Level)?._deck_cost_max;

    public bool CanFight(AccountDeckVO deck, Predicate<AccountInventoryRorazVO>? admits = null) =>
        deck.roraz1_inven_sid != 0 && CanAfford(deck) && (admits == null || MembersOf(deck).TrueForAll(admits));

    /// <summary>Refuses unless some deck of a kind can fight.</summary>
    public void NeedDeck(ERorazDeckType kind, Predicate<AccountInventoryRorazVO>? admits = null) =>
        Refusal.If(!Read<Decks>().Of(kind).Exists(deck => CanFight(deck, admits)));

    /// <summary>The deck that is said to have fought, if it can have.</summary>
    public AccountDeckVO DeckThatFought(long sid, ERorazDeckType kind, Predicate<AccountInventoryRorazVO>? admits = null)
    {
        var deck = Read<Decks>()[sid];
        Refusal.If(Decks.KindOf(deck) != kind || !CanFight(deck, admits));
        return deck;
    }
}
