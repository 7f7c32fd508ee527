using Game;

namespace Server;

/// <summary>A player among others.</summary>
sealed partial class Player : IPerson
{
    /// <summary>Rivals leave somebody alone who has been away for longer.</summary>
    static readonly TimeSpan patience = TimeSpan.FromDays(3);

    public Rivals Rivals => field ??= new(world.Glance<Calendar>(0), now, world.Language);

    public bool IsAround => now < LastSeen + patience;

    public bool HasPlayedThisWeek => now < LastSeen.AddDays(7);

    public IPerson? Find(long sid) => Rivals.Find(sid) ?? (sid > 0 && Other(sid) is { Card.HasName: true } other ? other : (IPerson?)null);

    /// <summary>Somebody else who must exist.</summary>
    public IPerson Known(long sid) => sid != Sid && Find(sid) is { } other ? other : throw new Refusal(eResult.NotExist);

    /// <summary>A person comes first: in earlier versions one could have the name of a rival in the other language.</summary>
    public IPerson? Called(string name) =>
        Find(Signpost.AccountOf(world, name)) ?? Array.Find(Rivals.All, rival => rival.IsCalled(name));

    public string Name => Card.Name;
    public int Level => Card.Level;
    public int Avatar => Card.Avatar;
    public DateTime LastSeen => Glance<Visits>() is { DaysPlayed: > 0 } visits ? visits.Last : Card.LastLogin;
    public int AltarPoint => (int)Glance<Purse>().Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_ALTAR_POINT);
    public int Power => Strength.Points(Team().Select(Described));
    public AccountInventoryRorazVO? Agent => Glance<Monsters>().List.Find(monster => monster.sid == Glance<Monsters>().Representative);

    /// <summary>The points of the player's strongest monsters together, wherever they stand.</summary>
    public int BestPower => PowerOfBest(Glance<Monsters>().List);

    /// <summary>The same of those who guard no land, and so can win some.</summary>
    public int SparePower
    {
        get
        {
            var guards = LandGuards();
            return PowerOfBest(Glance<Monsters>().List.Where(monster => !guards.Contains(monster.sid)));
        }
    }

    static int PowerOfBest(IEnumerable<AccountInventoryRorazVO> monsters) =>
        Strength.Points(monsters
            .Select(Described)
            .OrderByDescending(static monster => Strength.Of(monster).Strength)
            .Take(Decks.Size));

    /// <summary>The first altar deck that has a leader. Who has none is defended by their oldest monsters.</summary>
    public List<AccountInventoryRorazVO> Team()
    {
        var monsters = Glance<Monsters>().List;
        var deck = Glance<Decks>().Of(ERorazDeckType.Altar).Find(deck => deck.roraz1_inven_sid != 0);
        if (deck == null) Decks.Fill(deck = new(), [.. monsters.Select(monster => monster.sid)]);

        List<AccountInventoryRorazVO> team = [];
        foreach (var (sid, order) in Decks.Members(deck).Zip([deck.skill_order1, deck.skill_order2, deck.skill_order3, deck.skill_order4]))
            if (monsters.Find(monster => monster.sid == sid) is { } monster)
            {
                team.Add(Json.Read<AccountInventoryRorazVO>(Json.Write(monster)));
                team[^1].skill_order = order;
                team[^1].repeat = deck.repeat;
            }
        return team;
    }
}
