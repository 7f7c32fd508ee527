using Game;

namespace Server;

sealed partial class Player
{
    /// <summary>Returns the monsters of a deck, in the order of their slots, for reading.</summary>
    public List<AccountInventoryRorazVO> MembersOf(AccountDeckVO deck) =>
        [.. Decks.Members(deck)
            .Select(sid => Read<Monsters>().List.Find(monster => monster.sid == sid))
            .OfType<AccountInventoryRorazVO>()];

    /// <summary>The sids of all monsters that are in a deck of any kind.</summary>
    public HashSet<long> DeckMembers() =>
    [
        .. Read<Decks>().List.SelectMany(Decks.Members), .. Read<Decks>().Castle,
        .. Read<GuardDecks>().List.SelectMany(GuardDecks.Members),
    ];

    /// <summary>The sids of all monsters that guard the player's land.</summary>
    public HashSet<long> LandGuards() =>
        [.. ReadOrBlank<GuardDecks>().List.Where(static deck => deck.use_deck).SelectMany(GuardDecks.Members)];

    void RemoveFromDecks(long sid)
    {
        var decks = Edit<Decks>();
        foreach (var deck in decks.List.Where(deck => Decks.Members(deck).Contains(sid)))
            Decks.SetMembers(deck, Decks.Without(sid, Decks.Members(deck)));
        decks.Castle = Decks.Without(sid, decks.Castle);
        foreach (var deck in Edit<GuardDecks>().List) GuardDecks.RemoveMonster(deck, sid);
    }

    /// <summary>True if the player's level allows a deck's cost. Only stages, clans and altar have a limit.</summary>
    public bool CanAfford(AccountDeckVO deck) =>
        Decks.KindOf(deck) is not (ERorazDeckType.Stage or ERorazDeckType.MahaClan or ERorazDeckType.Altar)
        || MembersOf(deck).Sum(monster => ToRorazData(monster).GetDeckCost())
            <= TableManager.GetAccountLevel(ProfileOrBlank.Level)?._deck_cost_max;

    public bool CanFight(AccountDeckVO deck, Predicate<AccountInventoryRorazVO>? admits = null) =>
        deck.roraz1_inven_sid != 0 && CanAfford(deck) && (admits == null || MembersOf(deck).TrueForAll(admits));

    /// <summary>Refuses the request unless a deck of this kind can fight.</summary>
    public void RequireDeck(ERorazDeckType kind, Predicate<AccountInventoryRorazVO>? admits = null) =>
        RefusedException.ThrowIf(!Read<Decks>().Of(kind).Exists(deck => CanFight(deck, admits)));

    /// <summary>Returns the deck that was used according to the client, or refuses if it cannot fight.</summary>
    public AccountDeckVO DeckThatFought(long sid, ERorazDeckType kind, Predicate<AccountInventoryRorazVO>? admits = null)
    {
        var deck = Read<Decks>()[sid];
        RefusedException.ThrowIf(Decks.KindOf(deck) != kind || !CanFight(deck, admits));
        return deck;
    }
}
