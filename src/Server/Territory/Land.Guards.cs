using Game;
using QZO.TBL;

namespace Server;

// The guards that a challenger has to beat.
sealed partial class Land
{
    [KeyOf<table_deckshop>] const int FieldDeck = 1, HillDeck = 2, RoyalDeck = 1008;

    /// <summary>
    /// The team with which Diri guards land without an owner: a little weaker than the player's best free monsters,
    /// and different in each area. Empty if the land has an owner.
    /// </summary>
    public List<AccountInventoryRorazVO> DirisTeam() =>
        Owner != null ? [] : viewer.Rivals.All[0].Team(DirisPoints, variant: Tile.Number); // any rival could build it

    /// <summary>
    /// The strength of Diri's team. It is lower for a player without any land: they can only try the area where they
    /// are, whatever team is there.
    /// </summary>
    int DirisPoints => viewer.SparePower - SystemValues.KeeperHandicap
        - (viewer.Read<Holdings>().Held.Count == 0 ? SystemValues.FirstLandHandicap : 0);

    /// <summary>The owner's deck with its monsters.</summary>
    public AccountKingDeckVO Guards() =>
        Owner switch { Player player => Guards(player), Rival rival => Guards(rival), _ => new() };

    public int GuardPoints => Owner is Player player
        ? Strength.Points(Guards(player).Slots().OfType<CRorazData>())
        : Owner?.Power ?? 0;

    /// <summary>The strength that the owner's buildings and type of deck add, as they do in real battles.</summary>
    public int BonusPoints
    {
        get
        {
            var bonuses = new CBrakkaKingBuff();
            foreach (var thing in Things.Where(thing => thing.Kind == Thing.Building && thing.Owner == Tenure.Holder))
                bonuses.AddDecoKey_Mine(thing.Key);
            bonuses.AddBrakkaDeckKey_Mine(Guards().kingdeck_key);
            return Strength.BonusPoints(bonuses.decoBuffDict.Concat(bonuses.brakkaDeckBuffDict));
        }
    }

    /// <summary>The chance of a challenger to beat the guards.</summary>
    public double WinChanceOf(IPerson challenger) => Strength.Chance(challenger.Power, GuardPoints + BonusPoints);

    /// <summary>
    /// The chance, in percent, that the guards as they are now win the rematch against the rival who has beaten them.
    /// 0 if there is none.
    /// </summary>
    int HoldPercent =>
        IsBeaten && IsMine && viewer.Find(Tenure.Winner) is Rival rival
            ? Math.Clamp((int)Math.Round(100 - 100 * WinChanceOf(rival)), 1, 99)
            : 0;

    AccountKingDeckVO Guards(Player owner)
    {
        var deck = Json.Read<AccountKingDeckVO>(Json.Write(GuardDeck(owner.ReadOrBlank<GuardDecks>()) ?? new()));
        AccountInventoryRorazVO Member(long sid) =>
            owner.ReadOrBlank<Monsters>().List.Find(monster => monster.sid == sid) ?? new();
        deck.voRoraz1 = Member(deck.roraz1_inven_sid);
        deck.voRoraz2 = Member(deck.roraz2_inven_sid);
        deck.voRoraz3 = Member(deck.roraz3_inven_sid);
        deck.voRoraz4 = Member(deck.roraz4_inven_sid);
        deck.deck_name = Name;
        return deck;
    }

    AccountKingDeckVO Guards(Rival owner)
    {
        var team = owner.Team(owner.Power, variant: Tile.Number);
        return new()
        {
            account_sid = owner.Sid, deck_index = 1, deck_name = Name, use_deck = true,
            kingdeck_key = owner.Power > SystemValues.RoyalDeckMinStrength
                ? RoyalDeck
                : owner.Power > SystemValues.HillDeckMinStrength ? HillDeck : FieldDeck,
            voRoraz1 = team[0], roraz1_inven_sid = team[0].sid, skill_order1 = team[0].skill_order,
            voRoraz2 = team[1], roraz2_inven_sid = team[1].sid, skill_order2 = team[1].skill_order,
            voRoraz3 = team[2], roraz3_inven_sid = team[2].sid, skill_order3 = team[2].skill_order,
            voRoraz4 = team[3], roraz4_inven_sid = team[3].sid, skill_order4 = team[3].skill_order,
        };
    }
}
