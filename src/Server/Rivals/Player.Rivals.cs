using Game;

namespace Server;

// A player as others see them, in rankings, friend lists and battles.
sealed partial class Player : IPerson
{
    /// <summary>Rivals leave a player alone who has been away for longer than this.</summary>
    static readonly TimeSpan maxAbsence = TimeSpan.FromDays(3);

    /// <summary>The most points that altar battles can add to the rating of a team.</summary>
    const int MaxAltarBonus = 700;

    public Rivals Rivals => field ??= new(world.ReadOrBlank<Calendar>(0), now, world.Language);

    public bool IsActive => now < LastSeen + maxAbsence;

    public bool HasPlayedThisWeek => now < LastSeen.AddDays(7);

    public IPerson? Find(long sid) =>
        Rivals.Find(sid) ?? (sid > 0 && Other(sid) is { ProfileOrBlank.HasName: true } other ? other : (IPerson?)null);

    /// <summary>Returns another player or rival, or refuses the request if there is none with this sid.</summary>
    public IPerson FindRequired(long sid) =>
        sid != Sid && Find(sid) is { } other ? other : throw new RefusedException(eResult.NotExist);

    /// <summary>
    /// Finds a player or rival by name. Players come first: in earlier versions, a player could choose the name that a
    /// rival has in the other language.
    /// </summary>
    public IPerson? FindByName(string name) =>
        Find(AccountIndex.AccountOf(world, name)) ?? Array.Find(Rivals.All, rival => rival.IsCalled(name));

    public string Name => ProfileOrBlank.Name;
    public int Level => ProfileOrBlank.Level;
    public int Avatar => ProfileOrBlank.Avatar;
    public DateTime LastSeen =>
        ReadOrBlank<Visits>() is { DaysPlayed: > 0 } visits ? visits.Last : ProfileOrBlank.LastLogin;
    public int AltarPoint => (int)ReadOrBlank<Purse>().Counts.GetValueOrDefault(AccountGoodsVO.GOODS_TYPE_ALTAR_POINT);

    /// <summary>
    /// The rating of the team, or the altar points if they are higher: those come from real battles, which also depend
    /// on what a rating ignores. They only help up to a limit, as another team may have won them.
    /// </summary>
    public int Power
    {
        get
        {
            int rating = Strength.Points(Team().Select(ToRorazData));
            return Math.Clamp(AltarPoint, rating, rating + MaxAltarBonus);
        }
    }

    public AccountInventoryRorazVO? Representative =>
        ReadOrBlank<Monsters>().List.Find(monster => monster.sid == ReadOrBlank<Monsters>().Representative);

    /// <summary>The strength of the best team that the player could make, whatever is in the decks.</summary>
    public int BestPower => PowerOfBest(ReadOrBlank<Monsters>().List);

    /// <summary>Like <see cref="BestPower"/>, but without monsters that guard land and so cannot win more.</summary>
    public int SparePower
    {
        get
        {
            var guards = LandGuards();
            return PowerOfBest(ReadOrBlank<Monsters>().List.Where(monster => !guards.Contains(monster.sid)));
        }
    }

    static int PowerOfBest(IEnumerable<AccountInventoryRorazVO> monsters) =>
        Strength.Points(monsters
            .Select(ToRorazData)
            .OrderByDescending(static monster => Strength.Of(monster).Strength)
            .Take(Decks.Size));

    /// <summary>The first altar deck that has a leader; without one, the player's oldest monsters.</summary>
    public List<AccountInventoryRorazVO> Team()
    {
        var monsters = ReadOrBlank<Monsters>().List;
        var deck = ReadOrBlank<Decks>().Of(ERorazDeckType.Altar).Find(deck => deck.roraz1_inven_sid != 0);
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
