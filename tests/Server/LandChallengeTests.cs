using System.Globalization;
using Game;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class LandChallengeTests : LandTest
{
    /// <summary>The leader guards alone, and is beaten by anybody.</summary>
    void HoldHomeWeakly()
    {
        LeaveOneAlone();
        Ask(Planting(home));
    }

    void LeaveOneAlone() => Arrange(player =>
    {
        var deck = player.Edit<GuardDecks>().List[0];
        deck.roraz1_inven_sid = deck.roraz2_inven_sid; // who has not grown
        deck.roraz2_inven_sid = deck.roraz3_inven_sid = deck.roraz4_inven_sid = 0;
    });

    /// <summary>Looks at home twice a day until its guards are beaten.</summary>
    KingAreaVO AwaitChallenge()
    {
        for (int look = 0; look < 200 && Area(home).owner_status != 3; look++) Pass(12);
        return Area(home);
    }

    void Pass(double hours)
    {
        Wait(hours);
        Login("id of Mara");
    }

    /// <summary>The scene of the fight asks for the stages too, and that must not end it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_fight_for_land_goes_on_or_costs_nothing_if_the_game_breaks_off(bool breaksOff)
    {
        var land = Held();
        long coins = Owned(GOODS_TYPE_COIN);
        Ask(Challenge(land));
        Assert.Null(Ask(new ReqAdventureGetStageList()).data.given_back);
        if (breaksOff) Login("id of Mara");
        Assert.Equal(breaksOff, Ask(new ReqAdventureGetStageList()).data.given_back is not null);
        Assert.Equal(coins - (breaksOff ? 0 : SystemValues.ChallengeCoins), Owned(GOODS_TYPE_COIN));
        Fight();
        Assert.Equal(breaksOff ? eResult.Failed : eResult.Success, Result(End(land, true)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_wins_a_land_after_a_friend_has_won_it_has_paid_nothing(bool wins)
    {
        var land = Held();
        long coins = Owned(GOODS_TYPE_COIN);
        Ask(Challenge(land));
        Enter("Lora");
        long lora = me;
        Beat(land);
        Login("id of Mara");
        var answer = Ask(End(land, wins)).data;
        int back = wins ? SystemValues.ChallengeCoins : 0;
        Assert.Equal((lora, back), (answer.kingarea.next_owner_account_sid, answer.coins_back));
        Assert.Equal(coins - SystemValues.ChallengeCoins + back, Owned(GOODS_TYPE_COIN));
    }

    [Fact]
    public void A_tower_that_a_friend_has_just_taken_is_not_lost_to_a_fight_against_the_guards_before_hers()
    {
        var square = TileOf(around.kingArea.First(area => area.area_condition == 1));
        var challenge = Challenge(square);
        var end = End(square, true);
        var taking = new ReqKingRandmarkPlant
        {
            deck_index = 1, area_x = square.X, area_y = square.Y, randmark_sid = challenge.zoneobj_sid,
        };
        Ask(challenge);
        Enter("Lora");
        long lora = me;
        Beat(square);
        Ask(taking);
        Login("id of Mara");
        var answer = Ask(end).data;
        Assert.Equal((lora, 0, (int)SystemValues.ChallengeCoins),
            (answer.kingarea.owner_account_sid, answer.kingarea.next_owner_account_sid, answer.coins_back));
        Assert.Equal((eResult.KingAlreadyZoneObject, eResult.KingNotEqualTree), (Result(taking), Result(challenge)));
    }

    [Fact]
    public void Land_stays_as_it_is_while_it_is_fought_for_also_when_a_newcomer_settles_there()
    {
        var land = Held();
        Ask(Challenge(land));
        var end = End(land, true);
        Join("Lora");
        Ask(new ReqKingMainInfo { start_x = land.X, start_y = land.Y, end_x = land.X, end_y = land.Y });
        Fight();
        Login("id of Mara");
        Assert.Equal(me, Ask(end).data.kingarea.next_owner_account_sid);
    }

    [Fact]
    public void Who_hides_a_tree_while_it_is_fought_for_keeps_it()
    {
        long mara = me;
        long seat = Ask(Planting(home)).data.tree_sid;
        Enter("Lora");
        Ask(Challenge(home));
        var end = End(home, true);
        Fight();
        Login("id of Mara");
        Ask(new ReqKingTreeHide { zoneObjectSid = seat });
        Login("id of Lora");
        var answer = Ask(end).data;
        Assert.Equal((mara, 0, (int)SystemValues.ChallengeCoins),
            (answer.kingarea.owner_account_sid, answer.kingarea.next_owner_account_sid, answer.coins_back));
    }

    [Fact]
    public void A_friends_tree_on_land_that_falls_leaves_what_she_has_seen_on_it()
    {
        HoldHomeWeakly();
        long seat = Area(home).owner_tree_sid;
        Arrange(static player => new Land(player, home).Edit().Tenure.AllowsFamily = true);
        Enter("Lora");
        var (lat, lon) = home.PointAt(0, 0);
        Ask(new ReqKingNormalTreePlant { lat = lat, lon = lon, king_tree_sid = seat });
        Login("id of Mara");
        Arrange(static player => new Land(player, home).Edit().Tenure.AllowsFamily = false); // nobody else joins
        AwaitChallenge();

        Wait(SystemValues.WarningHours);
        Login("id of Lora");
        int ripe = Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount;
        Wait(8);
        Login("id of Lora");
        long kolva = Owned(GOODS_TYPE_KOLVA);
        Login("id of Mara");
        Assert.NotEqual(me, Area(home).owner_account_sid);
        Login("id of Lora");
        Assert.Equal((4, kolva + 4), (ripe, Owned(GOODS_TYPE_KOLVA)));
    }

    [Fact]
    public void A_danger_that_began_by_a_clock_ahead_lasts_no_longer_than_others()
    {
        HoldHomeWeakly();
        long rival = AwaitChallenge().next_owner_account_sid;
        Pass(-24 * 40);
        var area = Area(home);
        Assert.Equal((rival, global::Server.Player.FormatTime(clock.Time.AddHours(SystemValues.WarningHours))),
            (area.next_owner_account_sid, area.guard_end_time));
        Assert.Equal(area.guard_end_time, Assert.Single(LandMails(me)).message);
        Pass(SystemValues.WarningHours);
        Assert.Equal(rival, Area(home).owner_account_sid);
    }

    [Fact]
    public void A_rival_who_has_beaten_the_guards_gives_warning_before_it_plants()
    {
        HoldHomeWeakly();
        var area = AwaitChallenge();
        var start = DateTime.Parse(area.guard_start_time, CultureInfo.InvariantCulture);
        var end = DateTime.Parse(area.guard_end_time, CultureInfo.InvariantCulture);
        Assert.Equal((me, true), (area.owner_account_sid, end > start.AddDays(1))); // who plays once a day sees it in time
        Assert.True(start >= new DateTime(2026, 3, 6, 12, 0, 0));

        Pass(SystemValues.WarningHours);
        Assert.Equal(area.next_owner_account_sid, Area(home).owner_account_sid);
        Assert.Equal([402, 416, 416], LandMails(me).Select(mail => mail.mailbox_type));
        Assert.Empty(Ask(new ReqKingAreaList()).data.kingareaList);
        Beat(home);
        Assert.Equal(me, Ask(Planting(home)).data.kingArea.owner_account_sid);
    }

    [Fact]
    public void A_rival_plants_where_the_tree_stood_however_near_its_holder_has_built()
    {
        LeaveOneAlone();
        var (lat, lon) = home.PointAt(0.5, 0.5);
        Arrange(player =>
        {
            var land = new Land(player, home);
            land.HandTo(player, 1, lat, lon);
            var free = home.PointAt(0.2, 0.2);
            var cottage = land.SetUp(Thing.Building, player.Sid, free.Lat, free.Lon);
            // as on the hill that earlier lessons gave away
            cottage.Lat = lat;
            cottage.Lon = lon;
            Assert.Single(land.Things.Select(static thing => AreaTile.CellAt(thing.Lat, thing.Lon)).Distinct());
        });
        long rival = AwaitChallenge().next_owner_account_sid;
        Pass(SystemValues.WarningHours);
        Assert.Equal(rival, Area(home).owner_account_sid);
        Assert.Equal([me, rival], Info(home).accountAreaZoneObj.Select(static thing => thing.account_sid));
    }

    [Fact]
    public void What_can_never_happen_does_not_hold_up_the_time()
    {
        HoldHomeWeakly();
        AwaitChallenge();
        Arrange(player => new Land(player, home).Edit().Tenure.Seat = 0);
        Pass(30);
        Arrange(player => Assert.Equal(player.Now, player.Read<Visits>().Settled));
    }

    /// <summary>Of so many lands with weak guards rivals would take several a day.</summary>
    [Fact]
    public void Rivals_spare_new_land_challenge_two_lands_a_day_and_take_two_from_who_is_away()
    {
        const int Many = 60;
        LeaveOneAlone();
        Arrange(static player =>
        {
            var guards = player.Edit<GuardDecks>().List[0];
            var free = Enumerable.Range(0, 1000)
                .Select(static east => home with { X = home.X + east })
                .Where(tile => new Land(player, tile) is { IsPublic: false, Things.Count: 0 })
                .Take(Many);
            foreach (var tile in free.ToList())
            {
                guards.use_deck = false; // the same stand in all of them
                new Land(player, tile).HandTo(player, guards.deck_index, tile.PointAt(0.5, 0.5).Lat, tile.PointAt(0.5, 0.5).Lon);
            }
        });
        int Held()
        {
            int count = 0;
            Arrange(player => count = player.Read<Holdings>().Held.Count);
            return count;
        }
        List<AccountMailboxVO> Warnings() =>
            LandMails(me).FindAll(static mail => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL);
        Pass(24 * SystemValues.LandGraceDays);
        Assert.Empty(LandMails(me));

        for (int day = 0; day < 3; day++) Pass(24);
        Assert.Equal([2, 2, 2, 2], Warnings().CountBy(static mail => mail.reg_date[..10]).Select(static day => day.Value));

        int before = Held();
        string peace = global::Server.Player.FormatTime(clock.Time.AddDays(3));
        Pass(24 * 10);
        Assert.Equal(before - 2, Held());
        Assert.All(Warnings(), mail => Assert.True(string.CompareOrdinal(mail.reg_date, peace) < 0));

        // nobody challenges land that is in danger already
        Arrange(static player => Land.Of(player).ForEach(land => land.MarkBeaten(player.Rivals.All[0], TimeSpan.FromDays(9))));
        int warnings = Warnings().Count;
        Pass(24 * 2);
        Assert.Equal(warnings, Warnings().Count);
    }

    [Fact]
    public void Guards_that_are_strengthened_in_time_keep_the_land()
    {
        HoldHomeWeakly();
        Assert.InRange(AwaitChallenge().hold_percent, 1, 50);
        Arrange(player =>
        {
            var deck = player.Edit<GuardDecks>().List[0];
            long Giant() => player.AddMonster(1021216).sid;
            deck.roraz1_inven_sid = Giant();
            deck.roraz2_inven_sid = Giant();
            deck.roraz3_inven_sid = Giant();
            deck.roraz4_inven_sid = Giant();
        });
        Assert.Equal(99, Area(home).hold_percent);
        Pass(SystemValues.WarningHours);
        Assert.Equal((me, 1), (Area(home).owner_account_sid, Area(home).guard_count));
        Assert.Equal([402, 401], LandMails(me).Select(mail => mail.mailbox_type));
    }

    /// <summary>The same two months twice, the second time beside monsters that the guards could never match.</summary>
    [Fact]
    public void Who_grows_loses_no_land_by_it()
    {
        const int Guard = 1021214, Giant = 1021216;
        static long[] Four(Player player, int kind) =>
            [.. Enumerable.Range(0, global::Server.Decks.Size).Select(_ => player.AddMonster(kind).sid)];

        Arrange(static player =>
        {
            player.World.Edit<global::Server.Calendar>(0).Seed = 3; // its rivals come often
            GuardDecks.SetMembers(player.Edit<GuardDecks>().List[0], Four(player, Guard));
        });
        Ask(Planting(home));
        var began = clock.Time;
        string asItWas = CopyOfRunningServer();
        var news = NewsOfTwoMonths();
        Assert.Contains(news, static mail => mail.Type == AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);

        server.Dispose();
        clock.Time = began;
        server = Start(asItWas);
        Login("id of Mara");
        Arrange(static player => Four(player, Giant));
        Assert.Equal(news, NewsOfTwoMonths());

        List<(int Type, string At)> NewsOfTwoMonths()
        {
            for (int day = 0; day < 60; day++) Pass(24);
            return LandMails(me).ConvertAll(static mail => (mail.mailbox_type, mail.reg_date));
        }
    }

    [Fact]
    public void Buildings_and_the_kind_of_a_deck_help_against_rivals_whoever_stands_in_it()
    {
        const int Cottage = 1032, LittleOnes = 1006, OfGradeSix = 1021216;
        int Bonus()
        {
            int points = 0;
            Arrange(player => points = new Land(player, home).BonusPoints);
            return points;
        }
        Arrange(player =>
        {
            var deck = player.Edit<GuardDecks>().List[0];
            deck.kingdeck_key = LittleOnes;
            GuardDecks.SetMembers(deck, [player.AddMonster(1221141).sid, 0, 0, 0]);
        });
        Ask(Planting(home));
        int ofDeck = Bonus();
        Assert.InRange(ofDeck, 660, 680);
        Arrange(player => player.Monsters.List[^1].roraz_key = OfGradeSix);
        Assert.Equal(ofDeck, Bonus());
        Ask(new ReqKingObjectPlant { decoopt_key = Cottage, lat = home.PointAt(0.8, 0.8).Lat, lon = home.PointAt(0.8, 0.8).Lon });
        Assert.InRange(Bonus() - ofDeck, 134, 151);
    }

    [Fact]
    public void Nobody_challenges_a_hidden_tree()
    {
        HoldHomeWeakly();
        Arrange(player => player.Set(GOODS_TYPE_KOLVA, 2000));
        for (int day = 0; day < 40; day++)
        {
            Ask(new ReqKingTreeHide { zoneObjectSid = Area(home).owner_tree_sid });
            Pass(24);
        }
        Assert.Empty(LandMails(me));
        Assert.Equal(3, AwaitChallenge().owner_status);
    }

    [Fact]
    public void Neighbours_join_an_open_family_and_pay_tax_until_they_are_sent_away()
    {
        Ask(Planting(home));
        Ask(new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y, agree = true });
        Pass(24 * 60);
        Assert.Equal(5, Info(home).accountAreaZoneObj.Count);
        Assert.Equal((1800, 1), (Ask(new ReqKingGetTax()).data.getTaxCoin, Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount));
        long coins = Owned(GOODS_TYPE_COIN);
        Ask(new ReqKingChangeFamilyRelease { king_area_x = home.X, king_area_y = home.Y, family_index = 2 });
        Assert.Equal(coins + 1800, Owned(GOODS_TYPE_COIN));
        Assert.Equal((0, 4), (Area(home).tree_sid_3, Info(home).accountAreaZoneObj.Count));
        Ask(new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y });
        Assert.Single(Info(home).accountAreaZoneObj);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void A_tree_on_a_rivals_land_goes_when_the_land_is_drawn_anew(bool isFoughtForSince, bool isHeldAnew)
    {
        bool IsHeldLater(AreaTile tile)
        {
            bool held = false;
            Arrange(player => held = new Land(player.At(player.Now.AddDays(29)), tile).Holder != null);
            return held;
        }
        var tile = Held(area => area.use_family && IsHeldLater(TileOf(area)) == isHeldAnew);
        JoinFamily(tile);
        Pass(8);
        int ripe = Assert.Single(Ask(new ReqKingAreaList()).data.kingareaList).area_kolva_count;
        Assert.True(ripe > 0);
        long kolva = Owned(GOODS_TYPE_KOLVA);
        if (isFoughtForSince)
        {
            Wait(24 * 29);
            Enter("Lora");
            Arrange(player => new Land(player, tile).Edit());
        }
        else // still before the day turns
            Arrange(player => clock.Time += new Land(player, tile).Lapses.AddMinutes(1) - player.Now);
        Login("id of Mara");
        Assert.Empty(Ask(new ReqKingAreaList()).data.kingareaList);
        var news = Assert.Single(LandMails(me));
        Assert.Equal((404, kolva + ripe), (news.mailbox_type, Owned(GOODS_TYPE_KOLVA)));
        Assert.Equal((isHeldAnew, Area(tile).owner_account_name), (news.account_name != "", news.account_name));
    }

    [Fact]
    public void A_land_that_is_joined_again_in_the_night_of_its_draw_is_listed_once()
    {
        bool AllowsFamilyLater(AreaTile tile)
        {
            bool allows = false;
            Arrange(player =>
            {
                var redrawn = new Land(player.At(new Land(player, tile).Lapses), tile);
                allows = redrawn.Holder != null && redrawn.Tenure.AllowsFamily;
            });
            return allows;
        }
        var tile = Held(area => area.use_family && AllowsFamilyLater(TileOf(area)));
        JoinFamily(tile);
        Arrange(player => clock.Time += new Land(player, tile).Lapses.AddMinutes(-1) - player.Now);
        Login("id of Mara");
        Wait(0.1);
        Enter("Lora"); // she is there first
        Arrange(player => new Land(player, tile).Edit());
        Login("id of Mara");
        JoinFamily(tile);
        Assert.Single(Ask(new ReqKingAreaList()).data.kingareaList);
        Assert.Equal(404, Assert.Single(LandMails(me)).mailbox_type);
    }

    void JoinFamily(AreaTile tile)
    {
        StandIn(tile);
        var (lat, lon) = tile.PointAt(0, 0);
        Ask(new ReqKingNormalTreePlant { lat = lat, lon = lon, king_tree_sid = Area(tile).owner_tree_sid });
    }
}
