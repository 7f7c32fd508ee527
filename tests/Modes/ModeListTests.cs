/*
 * Checks how server records become the lists behind the game modes: clans, helpers, friends, the
 * pond, areas and castle owners. The constructor fixes the clock and adds the table rows that the
 * records refer to by key. Each test then passes records to an Init, Update or Add method of Data
 * and reads the result through its getters. Records with unknown keys are part of several tests,
 * since the lists must cope with them.
 */
using Game;
using QZO.TBL;

namespace Tests;

public sealed class ModeListTests : StoreTest
{
    public ModeListTests()
    {
        // The clock stands at noon, which decides whether a dated clan is open.
        Data.SetCurrentTime("2026-03-01 12:00:00");
        AddRows<table_roraz.Data.Values>([new() { _key = 1001 }]);
        AddRows<table_mahatribe.Data.Values>(new() { _key = 5, _dungeon_available_value = 3 },
            new() { _key = 6, _dungeon_opne = 1, _dungeon_opne_type = 3 });
    }

    [Fact]
    public void Free_and_paid_clans_are_open_and_battles_of_today_reduce_the_entries()
    {
        // Clan 1 has 3 entries from its table row less two battles of 1, which leaves 1. Clan 3
        // shares the key 5 but keeps all 3, and it is open because its id is in the opened list.
        // The unknown key 99 still yields an entry, an empty one, whereas the records for 77 match
        // no clan and change nothing.
        Data.InitMahaClanList(
            [new() { id = 1, maha_key = 5 }, new() { id = 2, maha_key = 6 }, new() { id = 3, maha_key = 5 },
                new() { id = 4, maha_key = 99 }],
            opened: [new() { maha_id = 3 }, new() { maha_id = 77 }],
            daily:
            [
                new() { maha_key = 5, count = 1 }, new() { maha_key = 5, count = 1 },
                new() { maha_key = 77, count = 1 },
            ]);
        // the battles count for the first clan with their key
        Assert.Equal([(1, false, 1), (2, true, 0), (3, true, 3), (0, false, 0)],
            Data.GetMahaClanList().Select(clan => ((int)clan.m_nSID, clan.m_bOpen, clan.m_nCount)));
        Assert.Equal(EGoodsType.ManaPiece, Data.GetMahaClan(2)!.GetOpenGoods());
    }

    /// <summary>
    /// The second row is closed at noon although its last day is still ahead, because the end's
    /// time of day, 11:00, has passed. An end that cannot be parsed closes the clan, and so does a
    /// week_flag of 1 with the dates of the open first row.
    /// </summary>
    [Theory]
    [InlineData(0, "2026-02-01 10:00:00", "2026-03-09 13:00:00", true)]
    [InlineData(0, "2026-02-01 10:00:00", "2026-03-09 11:00:00", false)]
    [InlineData(0, "2026-03-02 10:00:00", "2026-03-09 13:00:00", false)]
    [InlineData(0, "2026-02-01 10:00:00", "2026-02-09 13:00:00", false)]
    [InlineData(0, "2026-02-01", "soon", false)]
    [InlineData(1, "2026-02-01 10:00:00", "2026-03-09 13:00:00", false)]
    public void A_dated_clan_closes_at_the_same_time_every_day(int weekly, string begin, string end, bool open) =>
        Assert.Equal(open, new CMahaClan(new()
        {
            maha_key = 5, week_flag = weekly, date_begin = begin, date_end = end,
        }).IsTimeEnable());

    [Fact]
    public void Players_without_a_monster_are_not_listed_as_helpers()
    {
        AccountFriendVO Player(long sid, int roraz) =>
            new() { friend_account_sid = sid, roraz_key = roraz, roraz_inven_sid = roraz == 0 ? 0 : sid * 10 };
        Data.SetHelper(new());
        // Player 2 has no monster and player 4 has one with an unknown key, so both are left out.
        // Entries of the second list are strangers and have bHelper set.
        Data.InitHelperList([Player(1, 1001), Player(2, 0), Player(4, 99)], [Player(3, 1001)]);
        Assert.Equal([(1, false), (3, true)], Data.GetHelperList().Select(user => ((int)user.nSid, user.bHelper)));
        Assert.Equal((0, 0), (Data.GetHelperUserID(), Data.GetHelperRorazID()));

        // The lookup uses the monster's inventory id, which is ten times the player's: 30 belongs
        // to player 3.
        Data.SetHelper(Data.GetHelperFromRoraz(30));
        Assert.Equal((3, 30), (Data.GetHelperUserID(), Data.GetHelperRorazID()));
        Assert.Null(Data.GetHelperFromRoraz(0));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_former_friend_is_listed_as_a_stranger(bool endedByPlayer)
    {
        static AccountFriendVO Friend(int sid) =>
            new() { friend_account_sid = sid, roraz_key = 1001, roraz_inven_sid = sid };
        AccountFriendVO[] friends = [Friend(1), Friend(2)];
        // Both calls get copies, so neither can alter the array that is read again below.
        Data.InitHelperList([.. friends], []);
        Data.InitFriendList(0, [.. friends]);
        // A friendship ends either by the player's own deletion or by a new friend list without
        // that friend. Both ways must update the helper list, which is not filled again here.
        if (endedByPlayer) Data.DeleteFriend(2); else Data.InitFriendList(0, [friends[0]]);
        Assert.Equal([(1, false), (2, true)],
            Data.GetHelperList().Select(static user => ((int)user.nSid, user.bHelper)));
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(4, 0)]
    public void The_pond_shows_how_many_challenges_are_left_today(int fought, int left)
    {
        // The limit is 3 a day, so one battle leaves 2; four battles would give -1 and must show
        // 0.
        AddRows<table_system_value.Data.Values>([new() { _key = 150, _value_1 = 3 }]);
        Data.InitPondOfMoonData(new() { moonpond_today_gameCount = fought, mbackday_avatar_key = 2 });
        var pond = Data.GetPondInfo();
        Assert.Equal((left, EPlayerType.Kai), (pond.nCurChallengeCount, pond.eWinnerAvata));
    }

    [Fact]
    public void An_update_changes_the_known_area_instead_of_adding_another()
    {
        // The names in the record count from 1 and aFamily from 0, so tree_account_name_4 ends up
        // at index 3.
        Data.UpdateBrakkaArea(new KingAreaVO
        {
            area_x = 1, area_y = 2, area_name = "Oak", area_condition = 2, tree_account_name_4 = "Ana",
            tree_avatar_key_4 = 3,
        });
        var area = Data.GetArea(1, 2)!;
        Assert.Equal(("Oak", EAreaType.Private, "Ana", EPlayerType.Ravarude),
            (area.strAreaName, area.eType, area.aFamily[3]!.strName, area.aFamily[3]!.ePlayerType));

        Data.UpdateBrakkaArea(new KingAreaJoinVO { area_x = 1, area_y = 2, sid = 8 });
        Data.AddBrakkaArea(new() { AREA_X = 1, AREA_Y = 2 });
        // Coordinates identify an area: the two later calls reach the same object. Values missing
        // from the newer records fall back to defaults, so the family slot is empty again.
        Assert.Same(area, Assert.Single(Data.GetBrakkaAreaList()));
        Assert.Equal((8, EAreaType.Public, "", EPlayerType.Ziro),
            (area.nLandMarkSid, area.eType, area.aFamily[3]!.strName, area.aFamily[3]!.ePlayerType));
        // slots that do not exist are ignored
        area.SetFamily(4, 1, 1, "Eve", 1, 1, 0, 0);
        area.SetFamily(-1, 1, 1, "Eve", 1, 1, 0, 0);
    }

    [Fact]
    public void Lists_are_refilled_in_place()
    {
        (System.Collections.IList List, Action<int> Fill)[] lists =
        [
            (Data.GetFriendList(), n => Data.InitFriendList(0, Some<AccountFriendVO>(n))),
            (Data.GetHelperList(), n => Data.InitHelperList([.. Enumerable.Range(0, n).Select(_ => Helper())], [])),
            (Data.GetMahaClanList(), n => Data.InitMahaClanList(Some<MahaVO>(n), [], [])),
            (Data.GetCastellanList(), n => Data.InitCastellanList(Some<AccountCrowdRankVO>(n))),
            (Data.GetCroudMatchList(), n => Data.InitCroudMatchUserList(Some<AccountCrowdMatchVO>(n))),
            (Data.GetBrakkaDeckList(), n => Data.InitBrakkaDeck([.. Enumerable.Range(0, n).Select(Deck)])),
        ];
        // A helper without a known monster would be left out and spoil the count.
        static AccountFriendVO Helper() => new() { roraz_key = 1001, roraz_inven_sid = 1 };
        static AccountKingDeckVO Deck(int index) => new() { deck_index = index };
        // Each list is fetched once, before it is filled, so a reference held elsewhere has to
        // show the new content. The falling counts 3, 2 and 0 would reveal entries left over from
        // the previous fill.
        foreach (var (list, fill) in lists)
            foreach (int count in (int[])[3, 2, 0])
            {
                fill(count);
                Assert.Equal(count, list.Count);
            }

        static List<T> Some<T>(int count) where T : new() => [.. Enumerable.Range(0, count).Select(_ => new T())];
    }

    [Fact]
    public void The_last_castle_owner_is_the_current_one()
    {
        // The records arrive out of order, yet index 2 yields season 3, so the list is sorted by
        // season. An index outside it gives null instead of throwing.
        Data.InitCastellanList(
            [new() { season_id = 3, account_sid = 30 }, new() { season_id = 1 }, new() { season_id = 2 }]);
        Assert.Equal(30, Data.GetCastellan(2)!.nSID);
        Assert.Null(Data.GetCastellan(3));
        Assert.Null(Data.GetCastellan(-1));
    }
}
