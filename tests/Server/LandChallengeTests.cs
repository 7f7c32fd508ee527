/*
 * Tests how areas change hands, both in battles that a player fights and through rivals, whose
 * attacks come to light as the clock moves on. Each test begins where the LandTest constructor
 * ends, with Mara logged in at home, and then mixes requests, direct edits of server data through
 * Arrange and jumps of the shared clock. The requests and accountSid belong to whoever logged in
 * last, so tests store ids and balances before they switch between Mara and Lora. What happened
 * during an absence is checked after a new login, which is why ComeBackAfter moves the clock and
 * logs in, and AwaitChallenge repeats that until the guards of home are beaten.
 */
using System.Globalization;
using Game;
using Server;
using static Game.AccountGoodsVO;

namespace Tests.Server;

public sealed class LandChallengeTests : LandTest
{
    /// <summary>Takes home with only one weak guard, which any rival beats.</summary>
    void HoldHomeWeakly()
    {
        LeaveOneWeakGuard();
        Ask(PlantRequest(home));
    }

    /// <summary>
    /// Works on the first deck, the one that PlantRequest names by default. Only one of the four
    /// places stays filled, so the strength of the guards is that of a single monster.
    /// </summary>
    void LeaveOneWeakGuard() => Arrange(player =>
    {
        var deck = player.Edit<GuardDecks>().List[0];
        // The second place must be copied before the next statement clears it.
        deck.roraz1_inven_sid = deck.roraz2_inven_sid; // a monster that was never improved
        deck.roraz2_inven_sid = deck.roraz3_inven_sid = deck.roraz4_inven_sid = 0;
    });

    /// <summary>Comes back twice a day until the guards of home are beaten.</summary>
    KingAreaVO AwaitChallenge()
    {
        // The status is checked before each wait, so no time passes if the guards are beaten
        // already. Visits are 12 hours apart and the warning lasts more than a day, so the loop
        // stops before the land is handed over. The limit of 200 visits, or 100 days, ends the
        // loop if no rival wins; the caller then gets an area with another status.
        for (int visit = 0; visit < 200 && Area(home).owner_status != GuardsAreBeaten; visit++) ComeBackAfter(12);
        return Area(home);
    }

    /// <summary>
    /// Always logs in as Mara, whoever was playing before. Negative hours turn the clock back.
    /// </summary>
    void ComeBackAfter(double hours)
    {
        WaitHours(hours);
        Login("id of Mara");
    }

    /// <summary>The battle scene also requests the stages, which must not end the battle.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_battle_for_land_is_refunded_and_ended_only_if_the_game_was_closed(bool isClosed)
    {
        var land = OwnedArea();
        long coins = Owned(GOODS_TYPE_COIN);
        Ask(ChallengeRequest(land));
        // The first request for the stages comes during the battle and must report nothing given
        // back.
        Assert.Null(Ask(new ReqAdventureGetStageList()).data.given_back);
        // A new login is what tells the server that the game was closed; the next request for the
        // stages then reports the refund.
        if (isClosed) Login("id of Mara");
        Assert.Equal(isClosed, Ask(new ReqAdventureGetStageList()).data.given_back is not null);
        // The price is missing from the balance while the battle is open, and the balance is back
        // at its old value once the battle was refunded.
        Assert.Equal(coins - (isClosed ? 0 : SystemValues.ChallengeCoins), Owned(GOODS_TYPE_COIN));
        PassTime();
        // A refunded battle no longer exists, so even a claimed win is refused. Otherwise the
        // player could win land without paying.
        Assert.Equal(isClosed ? eResult.Failed : eResult.Success, Result(EndRequest(land, true)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_challenge_for_land_that_another_player_has_won_meanwhile_is_refunded_only_after_a_win(bool wins)
    {
        var land = OwnedArea();
        long coins = Owned(GOODS_TYPE_COIN);
        Ask(ChallengeRequest(land));
        JoinAtHome("Lora");
        // The id is kept here because the login as Mara replaces accountSid.
        long lora = accountSid;
        Beat(land);
        Login("id of Mara");
        var answer = Ask(EndRequest(land, wins)).data;
        // A loss costs the coins in any case. A win that comes too late is paid back, since Lora
        // stays the next owner.
        int refund = wins ? SystemValues.ChallengeCoins : 0;
        Assert.Equal((lora, refund), (answer.kingarea.next_owner_account_sid, answer.coins_back));
        Assert.Equal(coins - SystemValues.ChallengeCoins + refund, Owned(GOODS_TYPE_COIN));
    }

    [Fact]
    public void A_tower_just_taken_is_not_lost_to_a_battle_against_the_previous_guards()
    {
        var square = TileOf(around.kingArea.First(area => area.area_condition == Public));
        // Both battle requests are built before Lora arrives, because they read the tree id of the
        // area at that moment. Built later, they would name her guards instead of the previous
        // ones.
        var challenge = ChallengeRequest(square);
        var end = EndRequest(square, true);
        // Lora sends this request to occupy the tower after her win, and Mara sends the same one
        // again at the end, when it must be refused.
        var taking = new ReqKingRandmarkPlant
        {
            deck_index = 1, area_x = square.X, area_y = square.Y, randmark_sid = challenge.zoneobj_sid,
        };
        Ask(challenge);
        JoinAtHome("Lora");
        long lora = accountSid;
        Beat(square);
        Ask(taking);
        Login("id of Mara");
        var answer = Ask(end).data;
        // Mara beat guards that are gone, so Lora stays the owner, nobody is next in line, and
        // Mara gets her coins back.
        Assert.Equal((lora, 0, (int)SystemValues.ChallengeCoins),
            (answer.kingarea.owner_account_sid, answer.kingarea.next_owner_account_sid, answer.coins_back));
        // The old challenge still names the previous guards, so it is refused as well and cannot
        // start a battle against Lora.
        Assert.Equal((eResult.KingAlreadyZoneObject, eResult.KingNotEqualTree), (Result(taking), Result(challenge)));
    }

    [Fact]
    public void Land_is_not_regenerated_during_a_battle_for_it_even_if_a_new_player_gets_a_home_there()
    {
        var land = OwnedArea();
        Ask(ChallengeRequest(land));
        var end = EndRequest(land, true);
        // Lora uses Join and then loads this one area, because the first area that a new player
        // loads becomes her home. That is the strongest reason for the server to change the land
        // in the middle of the battle.
        Join("Lora");
        Ask(new ReqKingMainInfo { start_x = land.X, start_y = land.Y, end_x = land.X, end_y = land.Y });
        PassTime();
        Login("id of Mara");
        // The end request holds the tree id from before Lora's visit, and the win still counts.
        Assert.Equal(accountSid, Ask(end).data.kingarea.next_owner_account_sid);
    }

    [Fact]
    public void A_tree_that_is_hidden_during_a_battle_for_it_is_not_lost()
    {
        long mara = accountSid;
        long seat = Ask(PlantRequest(home)).data.tree_sid;
        JoinAtHome("Lora");
        Ask(ChallengeRequest(home));
        // Built while the tree is still visible, so that Lora ends the battle that she began.
        var end = EndRequest(home, true);
        PassTime();
        Login("id of Mara");
        Ask(new ReqKingTreeHide { zoneObjectSid = seat });
        Login("id of Lora");
        var answer = Ask(end).data;
        // Hiding the tree cancels the effect of the win: Mara stays the owner without a next
        // owner, and Lora is refunded.
        Assert.Equal((mara, 0, (int)SystemValues.ChallengeCoins),
            (answer.kingarea.owner_account_sid, answer.kingarea.next_owner_account_sid, answer.coins_back));
    }

    [Fact]
    public void A_friend_gets_the_ripe_Kolva_of_her_tree_when_the_land_is_lost()
    {
        HoldHomeWeakly();
        long seat = Area(home).owner_tree_sid;
        // The family is open only while Lora plants, so hers is the one tree besides Mara's.
        Arrange(static player => new Land(player, home).Edit().Tenure.AllowsFamily = true);
        JoinAtHome("Lora");
        var (lat, lon) = home.PointAt(0, 0);
        Ask(new ReqKingNormalTreePlant { lat = lat, lon = lon, king_tree_sid = seat });
        Login("id of Mara");
        // so that nobody else joins
        Arrange(static player => new Land(player, home).Edit().Tenure.AllowsFamily = false);
        AwaitChallenge();

        WaitHours(SystemValues.WarningHours);
        Login("id of Lora");
        int ripe = Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount;
        WaitHours(8);
        Login("id of Lora");
        // The balance is read after the wait but before Mara's login, which brings the loss into
        // effect. The difference at the end is therefore what the loss itself gave to Lora.
        long kolva = Owned(GOODS_TYPE_KOLVA);
        Login("id of Mara");
        Assert.NotEqual(accountSid, Area(home).owner_account_sid);
        Login("id of Lora");
        // Lora harvested 4 Kolva herself before the loss, and another 4 reach her without a
        // harvest.
        Assert.Equal((4, kolva + 4), (ripe, Owned(GOODS_TYPE_KOLVA)));
    }

    [Fact]
    public void A_danger_to_land_lasts_no_longer_if_it_began_while_the_clock_was_ahead()
    {
        HoldHomeWeakly();
        long rival = AwaitChallenge().next_owner_account_sid;
        // Going back 40 days would leave the end of the warning more than a month ahead. The
        // server must instead count the warning from the present time, with the same rival.
        ComeBackAfter(-24 * 40);
        var area = Area(home);
        Assert.Equal((rival, global::Server.Player.FormatTime(clock.Time.AddHours(SystemValues.WarningHours))),
            (area.next_owner_account_sid, area.guard_end_time));
        // There is still a single mail, and its message must show the corrected end, not the one
        // it was sent with.
        Assert.Equal(area.guard_end_time, Assert.Single(LandMails(accountSid)).message);
        ComeBackAfter(SystemValues.WarningHours);
        Assert.Equal(rival, Area(home).owner_account_sid);
    }

    [Fact]
    public void A_rival_who_has_beaten_the_guards_takes_the_land_only_after_a_warning()
    {
        HoldHomeWeakly();
        var area = AwaitChallenge();
        var start = DateTime.Parse(area.guard_start_time, CultureInfo.InvariantCulture);
        var end = DateTime.Parse(area.guard_end_time, CultureInfo.InvariantCulture);
        // enough time for a player who plays once a day
        Assert.Equal((accountSid, true), (area.owner_account_sid, end > start.AddDays(1)));
        // The clock starts at noon on 4 March, so the guards hold for at least the first two days.
        Assert.True(start >= new DateTime(2026, 3, 6, 12, 0, 0));

        ComeBackAfter(SystemValues.WarningHours);
        Assert.Equal(area.next_owner_account_sid, Area(home).owner_account_sid);
        // The order matters: the warning comes first, and the mails about the harvest follow when
        // the land is lost.
        Assert.Equal([GuardsBeaten, LastHarvest, LastHarvest],
            LandMails(accountSid).Select(mail => mail.mailbox_type));
        Assert.Empty(Ask(new ReqKingAreaList()).data.kingareaList);
        // The former owner gets the land back in the usual way: the win makes her the next owner,
        // and planting makes her the owner.
        Beat(home);
        Assert.Equal(accountSid, Ask(PlantRequest(home)).data.kingArea.owner_account_sid);
    }

    [Fact]
    public void A_rival_can_plant_in_the_cell_of_the_old_tree_even_if_a_building_is_there()
    {
        LeaveOneWeakGuard();
        var (lat, lon) = home.PointAt(0.5, 0.5);
        Arrange(player =>
        {
            var land = new Land(player, home);
            // Gives home to the player directly, with deck 1 and a tree in the middle of the area.
            land.HandTo(player, 1, lat, lon);
            var free = home.PointAt(0.2, 0.2);
            // The cottage is added at a free point and only then moved onto the tree, which puts
            // both into one cell.
            var cottage = land.AddThing(Thing.Building, player.Sid, free.Lat, free.Lon);
            // as on the hill that lessons of earlier versions gave away
            cottage.Lat = lat;
            cottage.Lon = lon;
            // Checks the setup: if the things were in different cells, the test would prove
            // nothing.
            Assert.Single(land.Things.Select(static thing => AreaTile.CellAt(thing.Lat, thing.Lon)).Distinct());
        });
        long rival = AwaitChallenge().next_owner_account_sid;
        ComeBackAfter(SystemValues.WarningHours);
        Assert.Equal(rival, Area(home).owner_account_sid);
        // Mara's cottage stays and the rival's tree joins it, so the shared cell did not stop the
        // takeover.
        Assert.Equal([accountSid, rival], Info(home).accountAreaZoneObj.Select(static thing => thing.account_sid));
    }

    [Fact]
    public void An_event_that_fails_does_not_block_later_ones()
    {
        HoldHomeWeakly();
        AwaitChallenge();
        // the takeover fails, because the owner's tree is missing
        Arrange(player => new Land(player, home).Edit().Tenure.Seat = 0);
        ComeBackAfter(30);
        // The visit must be settled up to the present although one event in between failed. If it
        // stopped at that event, every later login would meet it again.
        Arrange(player => Assert.Equal(player.Now, player.Read<Visits>().Settled));
    }

    /// <summary>Without limits, rivals would take several of these weakly guarded areas a day.</summary>
    [Fact]
    public void Rivals_spare_new_land_challenge_two_areas_a_day_and_take_only_two_from_an_absent_player()
    {
        const int Many = 60;
        LeaveOneWeakGuard();
        Arrange(static player =>
        {
            var guards = player.Edit<GuardDecks>().List[0];
            // Looks at up to 1000 areas eastwards from home and takes the first 60 that are not
            // public and have nothing on them. ToList completes this search before the first area
            // is handed over, so the query does not run while land is being changed.
            var free = Enumerable.Range(0, 1000)
                .Select(static east => home with { X = home.X + east })
                .Where(tile => new Land(player, tile) is { IsPublic: false, Things.Count: 0 })
                .Take(Many);
            foreach (var tile in free.ToList())
            {
                guards.use_deck = false; // the same deck guards all of them
                new Land(player, tile).HandTo(player, guards.deck_index, tile.PointAt(0.5, 0.5).Lat, tile.PointAt(0.5, 0.5).Lon);
            }
        });
        int CountAreas()
        {
            int count = 0;
            Arrange(player => count = player.Read<Holdings>().Held.Count);
            return count;
        }
        List<AccountMailboxVO> Warnings() =>
            LandMails(accountSid).FindAll(
                static mail => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL);
        // New land is spared for the whole grace period, although 60 weakly guarded areas are on
        // offer.
        ComeBackAfter(24 * SystemValues.LandGraceDays);
        Assert.Empty(LandMails(accountSid));

        for (int day = 0; day < 3; day++) ComeBackAfter(24); // from noon to noon, so four dates
        // Dates in mails look like 2026-04-03 12:00:00, so the first ten characters are the day.
        // Each of the four days must have exactly two warnings.
        Assert.Equal([2, 2, 2, 2],
            Warnings().CountBy(static mail => mail.reg_date[..10]).Select(static day => day.Value));

        int areasBefore = CountAreas();
        // Calculated before the long absence, as the moment three days after the last visit. Times
        // in this format sort by date even as text, which the ordinal comparison below relies on.
        string lastAttack = global::Server.Player.FormatTime(clock.Time.AddDays(3));
        ComeBackAfter(24 * 10);
        // Ten days at two challenges a day could cost up to 20 areas, but only two may be lost.
        Assert.Equal(areasBefore - 2, CountAreas());
        Assert.All(Warnings(), mail => Assert.True(string.CompareOrdinal(mail.reg_date, lastAttack) < 0));

        // rivals do not challenge land that is in danger already
        Arrange(static player => Land.Of(player)
            .ForEach(land => land.MarkBeaten(player.Rivals.All[0], TimeSpan.FromDays(9))));
        // Counted after the areas were marked, so only challenges during the next two days could
        // change the number. The danger of 9 days outlasts that wait.
        int warnings = Warnings().Count;
        ComeBackAfter(24 * 2);
        Assert.Equal(warnings, Warnings().Count);
    }

    [Fact]
    public void Guards_that_are_strengthened_in_time_hold_the_land()
    {
        HoldHomeWeakly();
        Assert.InRange(AwaitChallenge().hold_percent, 1, 50);
        // The deck is changed during the warning, after the guards were beaten, and the chance to
        // hold the land follows at once, from at most 50 to 99.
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
        ComeBackAfter(SystemValues.WarningHours);
        Assert.Equal((accountSid, 1), (Area(home).owner_account_sid, Area(home).guard_count));
        // The end of the warning decides with the guards of that time, so the mail about the
        // beaten guards is followed by one that they held.
        Assert.Equal([GuardsBeaten, GuardsHeld], LandMails(accountSid).Select(mail => mail.mailbox_type));
    }

    /// <summary>Plays the same two months twice, the second time with much stronger monsters off guard.</summary>
    [Fact]
    public void A_player_does_not_lose_more_land_by_getting_stronger()
    {
        const int Guard = 1021214, Giant = 1021216;
        static long[] Four(Player player, int kind) =>
            [.. Enumerable.Range(0, global::Server.Decks.Size).Select(_ => player.AddMonster(kind).sid)];

        Arrange(static player =>
        {
            player.World.Edit<global::Server.Calendar>(0).Seed = 3; // with this seed, rivals attack often
            GuardDecks.SetMembers(player.Edit<GuardDecks>().List[0], Four(player, Guard));
        });
        Ask(PlantRequest(home));
        var began = clock.Time;
        // Copied after planting and before any day passes, together with the time, so that both
        // runs start from the same state.
        string copyAtStart = CopyOfRunningServer();
        var news = NewsOfTwoMonths();
        // Makes sure that rivals did attack; two empty lists would be equal too.
        Assert.Contains(news, static mail => mail.Type == AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS);

        // The first server is closed before the clock goes back, and the second one continues from
        // the copy. It needs a new login.
        server.Dispose();
        clock.Time = began;
        server = Start(copyAtStart);
        Login("id of Mara");
        // The strong monsters only join the collection; the guards stay as they were. Attacks must
        // not depend on what else the player owns.
        Arrange(static player => Four(player, Giant));
        Assert.Equal(news, NewsOfTwoMonths());

        // Reduces the mails to type and time, which compare by value, so that the two runs can be
        // matched entry by entry.
        List<(int Type, string At)> NewsOfTwoMonths()
        {
            for (int day = 0; day < 60; day++) ComeBackAfter(24);
            return LandMails(accountSid).ConvertAll(static mail => (mail.mailbox_type, mail.reg_date));
        }
    }

    [Fact]
    public void Buildings_and_the_type_of_deck_help_the_guards_against_rivals()
    {
        const int Cottage = 1032, LittleOnes = 1006, FullyGrown = 1021216;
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
        Ask(PlantRequest(home));
        int ofDeck = Bonus();
        Assert.InRange(ofDeck, 660, 680); // for 15 % more attack, defence and health
        // The monster just added as a guard becomes another kind, and the bonus must not change:
        // it depends on the deck and the buildings, not on this kind.
        Arrange(player => player.Monsters.List[^1].roraz_key = FullyGrown);
        Assert.Equal(ofDeck, Bonus());
        Ask(new ReqKingObjectPlant { decoopt_key = Cottage, lat = home.PointAt(0.8, 0.8).Lat, lon = home.PointAt(0.8, 0.8).Lon });
        Assert.InRange(Bonus() - ofDeck, 134, 151); // for 3 % more
    }

    [Fact]
    public void Rivals_do_not_challenge_a_hidden_tree()
    {
        HoldHomeWeakly();
        // Enough for 50 Kolva on each of the 40 days.
        Arrange(player => player.Set(GOODS_TYPE_KOLVA, 2000));
        for (int day = 0; day < 40; day++)
        {
            // The tree is hidden anew before each day of waiting, with the tree id read afresh.
            Ask(new ReqKingTreeHide { zoneObjectSid = Area(home).owner_tree_sid });
            ComeBackAfter(24);
        }
        Assert.Empty(LandMails(accountSid));
        // Once the hiding stops, the same guards are beaten, which shows that only the hiding had
        // kept rivals away.
        Assert.Equal(GuardsAreBeaten, AwaitChallenge().owner_status);
    }

    [Fact]
    public void Rivals_join_an_open_family_and_pay_tax_until_they_are_removed()
    {
        Ask(PlantRequest(home));
        Ask(new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y, agree = true });
        ComeBackAfter(24 * 60);
        // The owner's tree and those of four rivals, so the tax is 600 + 4 × 300 = 1800 coins.
        Assert.Equal(5, Info(home).accountAreaZoneObj.Count);
        // the tree of the owner has earned 600 coins, and the others 300 each
        Assert.Equal((1800, 1),
            (Ask(new ReqKingGetTax()).data.getTaxCoin, Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount));
        // Read after the request for the tax, which only reports the sum. The coins arrive when a
        // member is removed.
        long coins = Owned(GOODS_TYPE_COIN);
        Ask(new ReqKingChangeFamilyRelease { king_area_x = home.X, king_area_y = home.Y, family_index = 2 });
        Assert.Equal(coins + 1800, Owned(GOODS_TYPE_COIN));
        // The family index counts from 0, so index 2 empties tree_sid_3.
        Assert.Equal((0, 4), (Area(home).tree_sid_3, Info(home).accountAreaZoneObj.Count));
        // Without agree = true the family is closed, which also removes the remaining rivals.
        Ask(new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y });
        Assert.Single(Info(home).accountAreaZoneObj);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, true)]
    public void A_family_tree_is_returned_when_the_area_is_regenerated(bool isEditedFirst, bool hasOwnerAgain)
    {
        // Looks at the area as it will be in 29 days, after the next regeneration, without moving
        // the clock.
        bool HasOwnerLater(AreaTile tile)
        {
            bool hasOwner = false;
            Arrange(player => hasOwner = new Land(player.At(player.Now.AddDays(29)), tile).Owner != null);
            return hasOwner;
        }
        var tile = OwnedArea(area => area.use_family && HasOwnerLater(TileOf(area)) == hasOwnerAgain);
        JoinFamily(tile);
        ComeBackAfter(8);
        int ripe = Assert.Single(Ask(new ReqKingAreaList()).data.kingareaList).area_kolva_count;
        Assert.True(ripe > 0);
        long kolva = Owned(GOODS_TYPE_KOLVA);
        // Either Lora's visit stores the regenerated area first, or Mara herself is the first to
        // come, one minute after the regeneration. The outcome for Mara must be the same.
        if (isEditedFirst)
        {
            WaitHours(24 * 29); // areas are regenerated every 28 days
            JoinAtHome("Lora");
            Arrange(player => new Land(player, tile).Edit());
        }
        else // before the end of the day
            Arrange(player => clock.Time += new Land(player, tile).RegenerationTime.AddMinutes(1) - player.Now);
        Login("id of Mara");
        Assert.Empty(Ask(new ReqKingAreaList()).data.kingareaList);
        var mail = Assert.Single(LandMails(accountSid));
        // The Kolva that were ripe on the tree are paid out, so the player loses the tree but not
        // its harvest.
        Assert.Equal((TreeDestroyed, kolva + ripe), (mail.mailbox_type, Owned(GOODS_TYPE_KOLVA)));
        // The mail names the new owner, or nobody if the area has none after the regeneration.
        Assert.Equal((hasOwnerAgain, Area(tile).owner_account_name), (mail.account_name != "", mail.account_name));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_area_joined_or_won_on_the_night_of_its_regeneration_is_listed_once(bool isWon)
    {
        // Joining again needs an owner who accepts a family after the regeneration too, so the
        // area is chosen by its state at that very time.
        bool AllowsFamilyLater(AreaTile tile)
        {
            bool allows = false;
            Arrange(player =>
            {
                var regenerated = new Land(player.At(new Land(player, tile).RegenerationTime), tile);
                allows = regenerated.Owner != null && regenerated.Tenure.AllowsFamily;
            });
            return allows;
        }
        var tile = OwnedArea(area => area.use_family && AllowsFamilyLater(TileOf(area)));
        JoinFamily(tile);
        // Mara's last visit is one minute before the regeneration. The 0.1 hours that follow are 6
        // minutes, so Lora comes 5 minutes after it.
        Arrange(player => clock.Time += new Land(player, tile).RegenerationTime.AddMinutes(-1) - player.Now);
        Login("id of Mara");
        WaitHours(0.1);
        JoinAtHome("Lora"); // her visit changes the area first
        Arrange(player => new Land(player, tile).Edit());
        Login("id of Mara");
        if (isWon)
        {
            Beat(tile);
            Ask(PlantRequest(tile));
        }
        else
            JoinFamily(tile);
        // The lost tree and the new one are in the same area, which must appear once, and the loss
        // must still be reported.
        Assert.Single(Ask(new ReqKingAreaList()).data.kingareaList);
        Assert.Equal(TreeDestroyed, Assert.Single(LandMails(accountSid)).mailbox_type);
    }

    void JoinFamily(AreaTile tile)
    {
        MoveTo(tile);
        var (lat, lon) = tile.PointAt(0, 0);
        // The request names the owner's tree, so the area needs an owner, and the player has to be
        // moved there first.
        Ask(new ReqKingNormalTreePlant { lat = lat, lon = lon, king_tree_sid = Area(tile).owner_tree_sid });
    }
}
