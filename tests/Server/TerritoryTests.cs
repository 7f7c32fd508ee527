/*
 * Plays the land rules through server requests: winning and planting, tax and harvest, shared
 * areas, buildings, guides and the mails that follow. Requests count for whoever joined or logged
 * in last, so tests with a rival bring in Lora with JoinAtHome and switch players with Login.
 * Arrange works directly on the stored player, to set up or inspect what the requests do not
 * offer. PassTime and WaitHours move the clock on which tax, ripening and time limits depend. The
 * steps of a test build on each other, because coins, seeds, decks and land carry over from one
 * request to the next.
 */
using Engine;
using Game;
using Game.Country;
using Server;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Tests.Server;

public sealed class TerritoryTests : LandTest
{
    /// <summary>
    /// Bench is the building that gets built here. FlowerBed is tried on a cell that is already
    /// taken, and TownHall is a key that the server refuses with TableError.
    /// </summary>
    const int FlowerBed = 1001, Bench = 1003, TownHall = 10011;

    [Fact]
    public void Home_has_no_owner_and_guards_get_stronger_with_the_distance_from_it()
    {
        // An owner sid of 0 means that nobody owns the area. Home still has four guards, so free
        // land is not undefended.
        Assert.Equal((0, Private), (Area(home).owner_account_sid, Info(home).zoneArea.area_condition));
        Assert.Equal(4, Info(home).userRoraz.Count);
        Assert.InRange(around.kingArea.Count, 80, 115);
        Assert.InRange(around.zoneArea.Count, 5, 25);
        Assert.DoesNotContain(around.kingArea,
            area => area.owner_avatar_key == (int)EPlayerType.Diri || area.area_name == "");
        // The expected strength is 500 points plus 400 for each tile of distance, give or take
        // 330. An area 3 tiles away should have about 1700 points, so 1370 to 2030 pass.
        Arrange(player => Assert.All(around.kingArea, area =>
            Assert.InRange(new Land(player, TileOf(area)).GuardPoints - 500 - 400 * TileOf(area).DistanceTo(home), -330, 330)));
        // A second load must give the same areas down to the last field, so nothing in them may
        // change at random between requests.
        Assert.Equal(Json.Write(around), Json.Write(LoadMap(6)));

        // the same areas: this request gives the block in tiles of half the size
        var counts = Ask(new ReqKingAreaSummeryInfo
        {
            start_x = home.X * 2 - 6, start_y = home.Y * 2 - 6, end_x = home.X * 2 + 7, end_y = home.Y * 2 + 7,
        });
        Assert.Equal(around.kingArea.Count, counts.data.kingAreaSummeryInfoVo.king_brakka_count);
    }

    [Fact]
    public void The_map_wraps_around_at_the_date_line_and_ends_at_the_poles()
    {
        // The block reaches two tiles past the corner at 0, 0. Columns -2 and -1 wrap around to
        // the highest x values, hence an area beyond 32000, but rows -2 and -1 lie past the pole
        // and give nothing.
        var corner = Ask(new ReqKingMainInfo { start_x = -2, start_y = -2, end_x = 2, end_y = 2 }).data.kingArea;
        Assert.Contains(corner, area => area.area_x > 32000);
        Assert.All(corner, area => Assert.InRange(area.area_y, 0, 2));
        // The width of this block does not fit into an int: a plain subtraction of the two ends
        // would wrap around to -1 and look small. The request still has to be refused.
        Assert.Equal(eResult.Failed, Result(new ReqKingMainInfo { start_x = int.MinValue, end_x = int.MaxValue }));
        // A single area is looked up without wrapping, so x = -1 does not exist, and neither does
        // a latitude beyond 90 degrees.
        Assert.Equal(eResult.NotExist, Result(new ReqKingInfo { king_area_x = -1 }));
        Assert.Equal(eResult.NotExist, Result(new ReqKingAreaInfo { latitude = 91, longitude = 1 }));
    }

    [Fact]
    public void A_player_who_still_had_to_get_the_lesson_hill_gets_a_seed_once()
    {
        Arrange(player => player.Profile.HasPackedHill = true);
        // The second login shows that the seed is handed out once: the mailbox must hold exactly
        // one seed mail afterwards.
        for (int visit = 0; visit < 2; visit++) Login("id of Mara");
        var (lat, lon) = home.PointAt(0.5, 0.5);
        // Reports the player at home before the check, so that a hill handed over on arrival would
        // show up in Held as well.
        Ask(new ReqAttackGetList { user_latitude = lat, user_longitude = lon });
        Arrange(player =>
        {
            Assert.Single(player.Read<Mailbox>().List, static mail => mail.mailbox_item_key == Attack_Item.Seed);
            Assert.Empty(player.Read<Holdings>().Held);
        });
    }

    [Fact]
    public void After_a_win_only_the_winner_can_take_the_land_for_a_limited_time()
    {
        var tile = OwnedArea();
        var mara = accountSid;
        long ownerSid = Area(tile).owner_account_sid;
        // Without a running challenge a reported win fails, and planting is refused because the
        // owner's tree still stands.
        Assert.Equal((eResult.Failed, eResult.KingAlreadyZoneObject),
            (Result(EndRequest(tile, true)), Result(PlantRequest(tile))));
        Ask(ChallengeRequest(tile));
        // A lost battle reserves the land for nobody, so the next owner stays 0.
        Assert.Equal(0, Ask(EndRequest(tile, false)).data.kingarea.next_owner_account_sid);

        var area = Beat(tile);
        // A win does not change the owner yet. It marks the guards as beaten and notes Mara as the
        // next owner. Of the 10000 coins at the start, 8000 are left after the lost battle and the
        // won one.
        Assert.Equal((ownerSid, GuardsAreBeaten, mara, 8000),
            (area.owner_account_sid, area.owner_status, area.next_owner_account_sid, Goods(GOODS_TYPE_COIN)));
        Assert.Equal("2026-03-04 12:10:30", area.guard_end_time); // the winner has ten minutes to plant a tree
        JoinAtHome("Lora");
        Assert.Equal((eResult.KingBattleGuardTime, eResult.KingNotEqualNextAccountsid),
            (Result(ChallengeRequest(tile)), Result(PlantRequest(tile))));
        // These 600 seconds use up the ten minutes. Mara's right to plant has then expired and the
        // former owner still has the land, so she must win again below.
        PassTime(600);
        Login("id of Mara");
        Assert.Equal((eResult.KingExceedTreetime, ownerSid),
            (Result(PlantRequest(tile)), Area(tile).owner_account_sid));

        Beat(tile);
        var planted = Ask(PlantRequest(tile)).data;
        // Planting completes the change of owner. The last value is the number of seeds left after
        // one was used.
        Assert.Equal((mara, 1, 2),
            (planted.kingArea.owner_account_sid, planted.kingArea.owner_status, planted.use_item_list[0].count));
        Assert.Equal(planted.tree_sid,
            Assert.Single(Info(tile).accountAreaZoneObj, thing => thing.deploy_type == 1).sid);
        Assert.True(Ask(new ReqKingDeckList()).data.deck_list[0].use_deck);
        // The deck that now guards the won land cannot guard home as well, and there is no deck 7.
        // Neither attempt may change the owner of home, which stays 0.
        Assert.Equal((eResult.KingInUseDeck, eResult.NotExist, 0),
            (Result(PlantRequest(home)), Result(PlantRequest(home, deck: 7)), Area(home).owner_account_sid));
    }

    [Fact]
    public void A_challenge_needs_the_owners_tree_and_a_seed_but_a_square_only_its_tower()
    {
        Assert.Equal(eResult.KingNotZoneTree, Result(ChallengeRequest(home)));
        MoveTo(OwnedArea());
        // The sid 1 is not that of the tree standing there, so a challenge has to name the right
        // tree and not just the right area.
        Assert.Equal(eResult.KingNotEqualTree,
            Result(new ReqKingBattleStart
            {
                king_area_x = OwnedArea().X, king_area_y = OwnedArea().Y, zoneobj_sid = 1,
            }));
        // Takes away all seeds. The challenge is then refused before anything is paid, which is
        // why the balance is still 10000.
        Arrange(player => player.TakeItem(Seed, player.CountItem(Seed)));
        Assert.Equal((eResult.KingNotinventoryTree, 10000),
            (Result(ChallengeRequest(OwnedArea())), Goods(GOODS_TYPE_COIN)));
        Assert.Equal(eResult.KingNotinventoryTree, Result(PlantRequest(home)));

        var square = TileOf(around.kingArea.First(area => area.area_condition == Public));
        long tower = Assert.Single(Info(square).accountAreaZoneObj).sid;
        var takeRequest =
            new ReqKingRandmarkPlant { deck_index = 1, area_x = square.X, area_y = square.Y, randmark_sid = tower };
        MoveTo(square);
        // The tower can be taken only after its guards are beaten. The same request is refused
        // here and accepted after Beat.
        Assert.Equal(eResult.KingAlreadyZoneObject, Result(takeRequest));
        Beat(square);
        // Winning a square does not allow a tree on it. The winner has to take the tower with
        // takeRequest instead.
        Assert.Equal(eResult.NotLocationObjectOrTree, Result(PlantRequest(square)));
        Ask(takeRequest);
        Assert.Equal(0, Ask(new ReqKingGetTax()).data.getTaxCoin); // the tax that was due went to the previous owner
        WaitHours(SystemValues.TaxHours);
        long former = tower;
        tower = Assert.Single(Ask(new ReqKingAreaList()).data.kingareajoinList).deploy_sid;
        // Taking the square gives its tower a new sid, so the old one must not be used in later
        // requests.
        Assert.NotEqual(former, tower);
        // Renaming, opening to family trees and hiding are refused on a square, even for the
        // player who holds it.
        Assert.Equal((eResult.Failed, eResult.KingNotUseFamily, eResult.KingNotEqualTree),
            (Result(new ReqKingChangeName { king_area_x = square.X, king_area_y = square.Y, name = "Market" }),
                Result(new ReqKingChangeFamilyAgree { king_area_x = square.X, king_area_y = square.Y, agree = true }),
                Result(new ReqKingTreeHide { zoneObjectSid = tower })));
        Ask(new ReqKingRandmarkDestroy { sid = tower });
        // Giving up the square clears the deploy_sid of the holder, but the tower stays in place
        // under the same sid.
        Assert.Equal((0, tower),
            (Info(square).king_area_join!.deploy_sid, Assert.Single(Info(square).accountAreaZoneObj).sid));
        Assert.False(Ask(new ReqKingDeckList()).data.deck_list[0].use_deck);
        // The former holder can take the free tower again without a battle. The coin sum restarts
        // at 0, although TaxHours had passed during the first holding.
        takeRequest.randmark_sid = tower;
        Assert.Equal(0, Ask(takeRequest).data.kingAreaJoin.owner_coin_sum_count);
    }

    [Fact]
    public void Land_can_only_be_won_and_built_on_by_a_player_who_is_there_long_enough()
    {
        // Both requests are built in advance, so they name the same places wherever the player
        // walks later.
        var challenge = ChallengeRequest(OwnedArea());
        var plantRequest = PlantRequest(home);
        void WalkTo(AreaTile tile) =>
            Ask(new ReqAttackGetList
            {
                user_latitude = (float)tile.PointAt(0.5, 0.5).Lat, user_longitude = (float)tile.PointAt(0.5, 0.5).Lon,
            });
        // From 40 tiles away the challenge, the tree and the bench are all refused as NotExist,
        // however long the player has waited there.
        WalkTo(home with { X = home.X + 40 });
        PassTime();
        Assert.Equal((eResult.NotExist, eResult.NotExist), (Result(challenge), Result(plantRequest)));
        Assert.Equal(eResult.NotExist,
            Result(new ReqKingObjectPlant
            {
                decoopt_key = Bench, lat = plantRequest.latitude, lon = plantRequest.longitude,
            }));
        WalkTo(home);
        // Arriving is not enough: right after the first report from home the planting is refused,
        // and it succeeds once PassTime has let the stay last long enough.
        Assert.Equal(eResult.KingNotBattleStatusNormal, Result(plantRequest));
        PassTime();
        WalkTo(home); // back from the battle
        Ask(plantRequest);
    }

    [Fact]
    public void Places_and_rivals_are_named_in_the_language_of_the_request()
    {
        var english = Area(OwnedArea());
        // The same area is asked for again, so its names have to follow the language of the
        // request. Joining the area name and the owner name lets one pattern check both.
        language = "ko-KR";
        var korean = Area(OwnedArea());
        Assert.Matches("^[A-Za-z ]+$", english.area_name + english.owner_account_name);
        Assert.Matches("^[가-힣 ]+$", korean.area_name + korean.owner_account_name);
    }

    [Fact]
    public void A_guard_deck_shows_the_current_name_of_its_land_in_the_players_language()
    {
        Ask(PlantRequest(home));
        (string, string) Names() => (Area(home).area_name, Ask(new ReqKingDeckList()).data.deck_list[0].deck_name);
        // The three cases are no stored name, a stored name that has a translation, and a name
        // that is the same in both languages. The nulls stand for a name that the test does not
        // predict.
        foreach (var (stored, english, korean) in ((string, string?, string?)[])
            [("", null, null), ("바람의 언덕", "Windy Hill", "바람의 언덕"), ("Yard", "Yard", "Yard")])
        {
            Arrange(player =>
            {
                new Land(player, home).Edit().Tenure.Name = stored;
                // Plants an outdated name in the deck. The answer must show the name of the land
                // instead of this stored one.
                player.Edit<GuardDecks>().List[0].deck_name = "Yesterday";
            });
            foreach (var (code, name) in (ReadOnlySpan<(string, string?)>)[("en-US", english), ("ko-KR", korean)])
            {
                language = code;
                var (land, deck) = Names();
                // Where name is null, land is compared with itself, so the check is then just that
                // the deck has the same name as the land.
                Assert.Equal((name ?? land, land), (land, deck));
            }
        }
    }

    [Fact]
    public void Diri_is_weaker_for_a_player_without_land() => Arrange(player =>
    {
        foreach (var kind in QZO.TBL.table_roraz.Data._list.OrderByDescending(static row => row._base_atk).Take(4))
            player.AddMonster(kind._key);
        // Builds the team anew at each call, so the second call takes into account the land added
        // in between.
        int DirisPoints() =>
            Strength.Points(new Land(player, home).DirisTeam().Select(global::Server.Player.ToRorazData));
        int before = DirisPoints();
        player.Edit<Holdings>().Held.Add(OwnedArea());
        // Holding one area makes Diri stronger by FirstLandHandicap, with 50 points of tolerance
        // on either side.
        Assert.InRange(DirisPoints() - before, SystemValues.FirstLandHandicap - 50,
            SystemValues.FirstLandHandicap + 50);
    });

    [Fact]
    public void Diri_is_no_stronger_than_the_monsters_that_are_not_on_guard()
    {
        // Planting puts a deck on guard. Its monsters no longer count towards SparePower, which
        // Diri is measured against below.
        Ask(PlantRequest(home));
        Arrange(player =>
        {
            foreach (var kind in QZO.TBL.table_roraz.Data._list.Where(static kind => kind is { _grade: 1, _roraz_rarity: 1 }).Take(4))
                player.AddMonster(kind._key);
            var free = Land.Block(player, home.X - 5, home.Y - 5, home.X + 5, home.Y + 5)
                .First(static land => land.Owner == null);
            int dirisPoints = Strength.Points(free.DirisTeam().Select(global::Server.Player.ToRorazData));
            // Diri may be weaker than the spare monsters by up to KeeperHandicap, but stronger by
            // no more than 20 points.
            Assert.InRange(dirisPoints - player.SparePower, -SystemValues.KeeperHandicap, 20);
        });
    }

    [Fact]
    public void Tax_and_Kolva_grow_up_to_their_limits_and_are_paid_once()
    {
        // Planting costs a seed but no coins, so the balance is still 10000 when the tax is first
        // looked up.
        Ask(PlantRequest(home));
        long kolva = Goods(GOODS_TYPE_KOLVA);
        WaitHours(7);
        // 50 coins an hour, for at most twelve hours
        Assert.Equal((350, 10000), (Ask(new ReqKingGetTax()).data.getTaxCoin, Owned(GOODS_TYPE_COIN)));
        // After 7 hours nothing is ripe yet. Other tests harvest after 8.
        Assert.Equal(0, Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount);
        WaitHours(20);
        Login("id of Mara");
        // With request_flag = 1 the tax is paid out, while the request without it above only
        // reported 350 and left the balance alone. 27 hours have passed, but the limit of twelve
        // gives 12 * 50 = 600.
        var tax = Ask(new ReqKingGetTax { request_flag = 1 }).data;
        Assert.Equal((600, 600, 600, 10600),
            (tax.getTaxCoin, tax.coin_sum_count, tax.today_coin_count, Owned(GOODS_TYPE_COIN)));
        Assert.Equal(0, Ask(new ReqKingGetTax { request_flag = 1 }).data.getTaxCoin);
        var harvestRequest = new ReqKingTreeHarvest
        {
            user_latitude = PlantRequest(home).latitude, user_longitude = PlantRequest(home).longitude,
        };
        // The tuple is evaluated from left to right: the first harvest takes all 5 Kolva, which is
        // the limit even after 27 hours, and the second finds none.
        Assert.Equal((5, 0), (Ask(harvestRequest).data.harvestKolvaCount, Ask(harvestRequest).data.harvestKolvaCount));
        Assert.Equal(kolva + 5, Owned(GOODS_TYPE_KOLVA));
    }

    [Fact]
    public void Two_players_share_an_area_until_one_takes_it_from_the_other()
    {
        long mara = accountSid;
        // The sid of Mara's tree identifies the family that Lora's tree is to join.
        long seat = Ask(PlantRequest(home)).data.tree_sid;
        var point = home.PointAt(0.3, 0.3);
        var joinRequest = new ReqKingNormalTreePlant { lat = point.Lat, lon = point.Lon, king_tree_sid = seat };
        var allowRequest = new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y, agree = true };
        JoinAtHome("Lora");
        long lora = accountSid;
        // Lora can neither join while the family is closed nor open it herself, because that is up
        // to the owner.
        Assert.Equal((eResult.KingNotUseFamily, eResult.KingNotPermission),
            (Result(joinRequest), Result(allowRequest)));
        Assert.Equal(eResult.KingNotPermission,
            Result(new ReqKingDestroy { king_area_x = home.X, king_area_y = home.Y }));
        Login("id of Mara");
        Ask(allowRequest);
        Login("id of Lora");
        Ask(joinRequest);
        Assert.Equal(eResult.KingAreaAlreadyFamily, Result(joinRequest));
        WaitHours(8);
        // With two trees in the area each bears 4 Kolva, and Lora harvests just her own.
        Assert.Equal(4, Ask(new ReqKingTreeAllHarvest()).data.harvestKolvaCount);
        // The guards still come from Mara's deck, although Lora has a tree here too.
        Assert.Equal(mara,
            Ask(new ReqKingInfo { king_area_x = home.X, king_area_y = home.Y }).data.deck_vo.voRoraz1.account_sid);

        // Having a family tree does not stop Lora from challenging the owner of the same area.
        Beat(home);
        Login("id of Mara");
        var warning = Assert.Single(LandMails(mara));
        // The warning carries the end of the guard time twice, as its text and as its expiry date,
        // and both must match the area.
        Assert.Equal((GuardsBeaten, "Lora", true, Area(home).guard_end_time, Area(home).guard_end_time),
            (warning.mailbox_type, warning.account_name, warning.is_taken_at_once, warning.message, warning.expire_date));
        Assert.Equal(("Lora", 0), (Area(home).next_owner_account_name, Area(home).hold_percent));
        Assert.Equal(eResult.KingBattleGuardTime, Result(new ReqKingTreeHide { zoneObjectSid = seat }));

        Login("id of Lora");
        // she got back the seed of her family tree
        Assert.Equal(2, Ask(PlantRequest(home)).data.use_item_list[0].count);
        Assert.Equal((lora, 0), (Area(home).owner_account_sid, Area(home).tree_sid_1));
        Assert.Single(Ask(new ReqKingAreaList()).data.kingareaList);
        var mails = LandMails(mara);
        // The warning has given way to two harvest mails. Mara's own tree earned 8 * 50 coins and
        // Lora's family tree 8 * 25 for her, 600 together, and her tree bore 4 Kolva. Lora's share
        // had already been harvested.
        Assert.Equal(
            [
                (LastHarvest, "Lora", MAILBOX_ITEM_TYPE_COIN, 600), (LastHarvest, "Lora", MAILBOX_ITEM_TYPE_KOLVA, 4),
            ],
            mails.Select(static mail =>
                (mail.mailbox_type, mail.account_name, mail.mailbox_item_type, (int)mail.mailbox_item_value)));
        Login("id of Mara");
        // The same mails are read in two languages, so the name of the area has to be worked out
        // for the reader and not fixed when the mail is sent.
        foreach (var (reader, name) in new[] { ("ko", Language.Korean), ("en", Language.English) })
        {
            language = reader;
            Assert.Contains(Ask(new ReqMailboxGetMailboxList()).data.mailboxList,
                mail => mail.king_area_name == PlaceName.OfArea(home.X, home.Y).In(name));
        }
        // mails of earlier versions have the number of harvested Kolva as their key
        Arrange(static player => player.SendMail(LastHarvest, MAILBOX_ITEM_TYPE_COIN, itemKey: 3, amount: 50));
        var request = new ReqMailboxAllReceiveMailbox
        {
            mailbox_group = ReqMailboxAllReceiveMailbox.MAILBOX_GROUP_NORMAL,
        };
        var harvest = Ask(request).data;
        // Adds up the two harvest mails and the one in the older form: 600 + 50 coins and 4 + 3
        // Kolva.
        Assert.Equal((650, 7), (harvest.receive_coin, harvest.receive_kolva));
        Assert.Empty(Ask(new ReqKingAreaList()).data.kingareaList);
        Assert.False(Ask(new ReqKingDeckList()).data.deck_list[0].use_deck);
    }

    /// <summary>
    /// After 1 hour nothing is ripe, and after 8 hours a tree in an area with two trees has 4
    /// Kolva. The last two cases expect the same result whether the owner closes the family or
    /// releases it.
    /// </summary>
    [Theory]
    [InlineData(1, 0, true)]
    [InlineData(8, 4, true)]
    [InlineData(8, 4, false)]
    public void A_player_whose_family_tree_is_removed_gets_its_seed_and_the_ripe_Kolva(
        int hours, int kolva, bool isFamilyClosed)
    {
        int Seeds()
        {
            int count = 0;
            Arrange(player => count = player.CountItem(Seed));
            return count;
        }
        long seat = Ask(PlantRequest(home)).data.tree_sid;
        var allowRequest = new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y, agree = true };
        Ask(allowRequest);
        JoinAtHome("Lora");
        int seeds = Seeds();
        Ask(new ReqKingNormalTreePlant { lat = home.PointAt(0.3, 0.3).Lat, lon = home.PointAt(0.3, 0.3).Lon, king_tree_sid = seat });
        Assert.Equal(seeds - 1, Seeds());
        long before = Owned(GOODS_TYPE_KOLVA);
        WaitHours(hours);
        Login("id of Mara");
        // Reuses the request that opened the family, now to close it. In the case without closing
        // it is not sent.
        allowRequest.agree = false;
        if (isFamilyClosed) Ask(allowRequest);
        else Ask(new ReqKingChangeFamilyRelease { king_area_x = home.X, king_area_y = home.Y });
        Login("id of Lora");
        // The Kolva goes straight to Lora's balance, but the seed comes by mail.
        Assert.Equal(before + kolva, Owned(GOODS_TYPE_KOLVA));
        var mail = Assert.Single(LandMails(accountSid));
        // The seed has to be collected from the mail before the next check, since Seeds() counts
        // the inventory and would otherwise still be one short.
        Assert.Single(Ask(new ReqMailboxReceiveMailbox { mailbox_key = mail.sid }).data.update_item_list);
        Assert.Equal((RemovedByAreaOwner, seeds), (mail.mailbox_type, Seeds()));
    }

    [Fact]
    public void All_trees_are_harvested_for_their_owners_when_somebody_joins_or_the_family_is_closed()
    {
        var seat = Ask(PlantRequest(home)).data.tree_sid;
        var allowRequest = new ReqKingChangeFamilyAgree { king_area_x = home.X, king_area_y = home.Y, agree = true };
        Ask(allowRequest);
        List<long> players = [accountSid];
        // Reads the balance of any of the players by index, in a transaction of its own, so nobody
        // has to log in for it.
        long Kolva(int person)
        {
            long count = 0;
            server.RunTransaction(players[person], player => count = player.Count(GOODS_TYPE_KOLVA));
            return count;
        }
        var before = Kolva(0);
        foreach (string name in (string[])["Lora", "Nora"])
        {
            // Each newcomer arrives when the standing trees are ripe, and planting harvests these
            // first. Lora's arrival gives Mara 5, and Nora's gives Mara and Lora 4 each. The
            // newcomer gets nothing.
            WaitHours(8);
            JoinAtHome(name);
            players.Add(accountSid);
            // The list already includes the newcomer, so Lora plants at 0.4 and Nora at 0.6 of the
            // width, each on a free spot.
            var (lat, lon) = home.PointAt(0.2 * players.Count, 0.3);
            Ask(new ReqKingNormalTreePlant { lat = lat, lon = lon, king_tree_sid = seat });
        }
        // a tree alone bears 5 Kolva, and one less for each further tree
        Assert.Equal((before + 5 + 4, before + 4, before), (Kolva(0), Kolva(1), Kolva(2)));
        WaitHours(8);
        Login("id of Mara");
        // Read before the family is closed, because closing pays the tax. Mara's own tree earns 50
        // coins an hour and a family tree 25, so the sum is 12 * 50 + 12 * 25 + 8 * 25 = 1100.
        var coins = Owned(GOODS_TYPE_COIN);
        allowRequest.agree = false;
        Ask(allowRequest);
        Assert.Equal((before + 4 + 3, before + 3), (Kolva(1), Kolva(2)));
        // twelve hours of tax for each of the first two trees, and eight for the last
        Assert.Equal(coins + 600 + 300 + 200, Owned(GOODS_TYPE_COIN));
    }

    [Fact]
    public void A_player_who_gives_up_land_gets_the_harvest_and_keeps_the_buildings()
    {
        Ask(PlantRequest(home));
        long bench = Ask(new ReqKingObjectPlant
        {
            decoopt_key = Bench, lat = home.PointAt(0.8, 0.8).Lat, lon = home.PointAt(0.8, 0.8).Lon,
        }).data.object_sid;
        // Twelve hours are just enough for the full tax of 600, and the tree is ripe by then.
        WaitHours(12);
        var coins = Owned(GOODS_TYPE_COIN);
        var kolva = Owned(GOODS_TYPE_KOLVA);
        Ask(new ReqKingDestroy { king_area_x = home.X, king_area_y = home.Y });
        Assert.Equal((coins + 600, kolva + 5), (Owned(GOODS_TYPE_COIN), Owned(GOODS_TYPE_KOLVA)));
        // The tree goes with the ownership, but the bench remains on the free land under the same
        // sid.
        Assert.Equal(bench, Assert.Single(Info(home).accountAreaZoneObj).sid);
    }

    [Fact]
    public void Names_are_checked_and_only_the_first_is_free()
    {
        ReqKingChangeName RenameRequest(string name) =>
            new() { king_area_x = home.X, king_area_y = home.Y, name = name };
        // Somebody who does not own the area may not name it, whatever the name.
        Assert.Equal(eResult.KingNotPermission, Result(RenameRequest("Yard")));
        Ask(PlantRequest(home));
        Arrange(player => player.Set(GOODS_TYPE_KOLVA, 60));
        // Refused are an empty name, one with a space, one with a colour tag and one of 25
        // letters. None of these attempts uses up the free change.
        Assert.All(["", "My yard", "[ff0000]Red", new string('a', 25)],
            name => Assert.Equal(eResult.UnServiceNameing, Result(RenameRequest(name))));
        // The first change is free, the second is paid from the 60 Kolva, and the third can no
        // longer be paid. This holds for a price from 31 to 60 Kolva.
        Assert.Equal((eResult.Success, eResult.Success, eResult.NotEnoughKolva),
            (Result(RenameRequest("Yard")), Result(RenameRequest("마당")), Result(RenameRequest("Third"))));
        Assert.Equal(("마당", "마당"), (Area(home).area_name, Ask(new ReqKingDeckList()).data.deck_list[0].deck_name));
    }

    [Fact]
    public void A_building_needs_a_free_cell_survives_regeneration_and_can_be_removed_by_the_areas_owner()
    {
        long mara = accountSid;
        // Each building is aimed at the same point, so the second one meets an occupied cell.
        ReqKingObjectPlant Building(int key) =>
            new() { decoopt_key = key, lat = home.PointAt(0.8, 0.8).Lat, lon = home.PointAt(0.8, 0.8).Lon };
        Assert.Equal(eResult.TableError, Result(Building(TownHall)));
        long bench = Ask(Building(Bench)).data.object_sid;
        // The bench cost 4000 of the 10000 coins. The flower bed was refused and must not cost
        // anything.
        Assert.Equal((eResult.NotLocationObjectOrTree, 6000), (Result(Building(FlowerBed)), Goods(GOODS_TYPE_COIN)));
        Ask(new ReqKingObjectUpdate { sid = bench, deploy_angle_y = 90 });
        // The first name is free and leaves 100 Kolva, and the second costs 20.
        foreach (var (name, kolva) in ((string, int)[])[("Bench", 100), ("Rest", 80)])
        {
            Ask(new ReqKingObjectChangeName { zoneObjectSid = bench, objectName = name });
            Assert.Equal(kolva, Owned(GOODS_TYPE_KOLVA));
        }
        WaitHours(24 * 29); // areas are regenerated every 28 days

        JoinAtHome("Lora");
        var standing = Assert.Single(Info(home).accountAreaZoneObj);
        Assert.Equal((90, "Rest", "Mara"), (standing.deploy_angle_y, standing.deploy_name, standing.account_name));
        var removeRequest = new ReqKingObjectDestroy { zoneObjectSid = bench, item_key = Hammer };
        // Lora may not remove the bench as a stranger. After planting she owns the area and may,
        // although the bench is still Mara's.
        Assert.Equal(eResult.KingNotPermission, Result(removeRequest));
        Ask(PlantRequest(home));
        // Owning the land allows her to remove the building of another player, but not to turn it.
        Assert.Equal(eResult.KingNotPermission, Result(new ReqKingObjectUpdate { sid = bench }));
        Assert.Equal(1, Ask(removeRequest).data.use_item_list[0].count);
        var mail = Assert.Single(LandMails(mara));
        Assert.Equal(
            (RemovedByAreaOwner, "Lora", Bench),
            (mail.mailbox_type, mail.account_name, mail.mailbox_item_key));
        Assert.Equal(eResult.NotExist, Result(removeRequest));
        Login("id of Mara");
        // The mail pays Mara the full 4000 coins that the bench had cost.
        Assert.Equal(4000, Ask(new ReqMailboxReceiveMailbox { mailbox_key = mail.sid }).data.receive_coin);
    }

    [Fact]
    public void An_area_full_of_buildings_can_still_be_taken_and_then_only_the_owner_can_build_more()
    {
        // Numbers the cells row by row, starting halfway down the area. The remainder gives the
        // column, and the first division drops it to give the row: the number CellsPerSide + 1 is
        // column 1 of row 1. A cast before that division would shift the points off their rows.
        static (double Lat, double Lon) Cell(int number) =>
            home.PointAt(number % AreaTile.CellsPerSide / (double)AreaTile.CellsPerSide,
                0.5 + number / AreaTile.CellsPerSide / (double)AreaTile.CellsPerSide);
        eResult Build(int cell) =>
            Result(new ReqKingObjectPlant { decoopt_key = Bench, lat = Cell(cell).Lat, lon = Cell(cell).Lon });

        // Puts buildings on the cells from first up to, but not including, next, without a request
        // or its checks. The sids start at 1,000,000 and follow the cell number, so ranges must
        // not overlap.
        void SetUp(int first, int next) => Arrange(player =>
        {
            var land = new Land(player, home);
            for (int i = first; i < next; i++)
                land.AddThing(global::Server.Thing.Building, 1_000_000 + i, Cell(i).Lat, Cell(i).Lon);
        });
        Arrange(static player => player.Set(GOODS_TYPE_COIN, 100_000));
        // strangers can build until there are 128 things, and the owner until there are 256
        SetUp(0, 127);
        // 127 things are standing, so cell 127 takes the 128th and cell 128 is refused.
        Assert.Equal((eResult.Success, eResult.NotLocationObjectOrTree), (Build(127), Build(128)));
        Ask(PlantRequest(home));
        Assert.Equal(eResult.Success, Build(128));
        // The tree was number 129 and the bench on cell 128 number 130. Adding 125 more makes 255,
        // so cell 254 takes the last place and cell 255 is refused.
        SetUp(129, 254);
        Assert.Equal((eResult.Success, eResult.NotLocationObjectOrTree), (Build(254), Build(255)));
    }

    [Fact]
    public void A_player_can_have_a_limited_number_of_buildings_per_area_and_of_family_trees()
    {
        Arrange(static player =>
        {
            player.Set(GOODS_TYPE_COIN, 100_000);
            // Provides enough coins and seeds that the limits under test stop the player, and not
            // a lack of either.
            player.AddItem(Seed, 9);
        });
        eResult Build(int number)
        {
            // Places the buildings a tenth of the width apart. The number has to stay below 10, or
            // the point would reach the edge of the area.
            var (lat, lon) = home.PointAt(0.1 * number, 0.8);
            return Result(new ReqKingObjectPlant { decoopt_key = Bench, lat = lat, lon = lon });
        }
        eResult JoinFamily(AreaTile tile)
        {
            // The player has to be in the area before planting, and the sid of its tree is needed
            // to join the family.
            MoveTo(tile);
            var (lat, lon) = tile.PointAt(0, 0);
            long seat = Area(tile).owner_tree_sid;
            return Result(new ReqKingNormalTreePlant { lat = lat, lon = lon, king_tree_sid = seat });
        }
        IEnumerable<eResult> Allowed(int count) => Enumerable.Repeat(eResult.Success, count);

        int buildings = SystemValues.MaxBuildings, trees = SystemValues.MaxFamilyTrees;
        Assert.Equal([.. Allowed(buildings), eResult.NotLocationObjectOrTree],
            Enumerable.Range(0, buildings + 1).Select(Build));
        // Private areas whose owner already admits family trees. There must be at least one more
        // than MaxFamilyTrees, or the refusal below is never reached.
        var open = around.kingArea
            .FindAll(static area => area is { area_condition: Private, use_family: true })
            .ConvertAll(TileOf);
        Assert.Equal([.. Allowed(trees), eResult.KingAreaAlreadyFamily], open.Take(trees + 1).Select(JoinFamily));

        JoinAtHome("Lora");
        // The limits count per player: Lora can build on the next cell and join the very area that
        // refused Mara.
        Assert.Equal((eResult.Success, eResult.Success), (Build(buildings), JoinFamily(open[trees])));
    }

    [Fact]
    public void A_hidden_tree_is_visible_but_cannot_be_challenged_and_rivals_cannot_hide_theirs()
    {
        long seat = Ask(PlantRequest(home)).data.tree_sid;
        Ask(new ReqKingTreeHide { zoneObjectSid = seat });
        // Hiding the tree costs 20 of the 100 Kolva.
        Assert.Equal(80, Owned(GOODS_TYPE_KOLVA));
        JoinAtHome("Lora");
        Assert.Contains(Info(home).accountAreaZoneObj, thing => thing.sid == seat);
        Assert.Equal(eResult.KingNotBattleStatusNormal, Result(ChallengeRequest(home)));
        // Hiding ends by itself after HiddenHours, and the same area can then be beaten.
        WaitHours(SystemValues.HiddenHours);
        Login("id of Lora");
        Beat(home);

        // Stores a hidden time nine days ahead for the area that already has an owner. It must
        // have no effect there, so the battle is still won.
        Arrange(player => new Land(player, OwnedArea()).Edit().Tenure.HiddenUntil = player.Now.AddDays(9));
        Beat(OwnedArea());
    }

    [Fact]
    public void A_guide_can_be_sent_unless_the_area_cannot_be_challenged()
    {
        const int Clovercat = 1221141;
        long guide = 0;
        ReqKingUseRoraz Guide(AreaTile tile)
        {
            // Keeps the sid of the new monster in guide, where IsGone looks for it. Guide
            // therefore has to run before IsGone, and a new call replaces the monster being
            // watched.
            Arrange(player => guide = player.AddMonster(Clovercat).sid);
            return new() { king_area_x = tile.X, king_area_y = tile.Y, roraz_inven_sid = guide };
        }
        bool IsGone()
        {
            bool isGone = false;
            Arrange(player => isGone = player.Read<Monsters>().List.TrueForAll(monster => monster.sid != guide));
            return isGone;
        }
        foreach (var tile in (AreaTile[])[home, OwnedArea()])
        {
            var request = Guide(tile);
            // Makes the guide the representative, to show that sending it away also resets that
            // choice to 0 and leaves no sid of a missing monster.
            Arrange(player => player.Monsters.Representative = guide);
            Ask(request);
            Assert.True(IsGone());
            Arrange(static player => Assert.Equal(0, player.Monsters.Representative));
        }
        Beat(OwnedArea());
        // The guide is created and refused first, and IsGone then confirms that the refusal did
        // not use it up.
        Assert.Equal((eResult.KingBattleGuardTime, false), (Result(Guide(OwnedArea())), IsGone()));
        JoinAtHome("Lora");
        Ask(new ReqKingTreeHide { zoneObjectSid = Ask(PlantRequest(home)).data.tree_sid });
        Login("id of Mara");
        Assert.Equal((eResult.KingNotBattleStatusNormal, false), (Result(Guide(home)), IsGone()));
    }

    [Fact]
    public void A_guide_cannot_be_sent_if_it_is_locked_or_in_a_deck_or_of_the_wrong_kind()
    {
        const int Clovercat = 1221141, Thistlecat = 1331124;
        // A guide must fit the kind of land: the square refuses a Clovercat but accepts a
        // Thistlecat, and home refuses the Thistlecat.
        var square = TileOf(around.kingArea.First(static area => area.area_condition == Public));
        (AreaTile Land, int Kind, Action<global::Server.Player, AccountInventoryRorazVO>? Prepare)[] refused =
        [
            (home, Thistlecat, null),
            (square, Clovercat, null),
            (home, Clovercat, static (_, guide) => guide.lock_flag = 1),
            (home, Clovercat, static (player, guide) => DecksOf(player).List[1].roraz1_inven_sid = guide.sid),
            (home, Clovercat, static (player, guide) => DecksOf(player).Castle[9] = guide.sid),
            (home, Clovercat,
                static (player, guide) => player.Edit<GuardDecks>().List[0].roraz4_inven_sid = guide.sid),
        ];
        static global::Server.Decks DecksOf(global::Server.Player player) => player.Edit<global::Server.Decks>();
        eResult Send(AreaTile land, int kind, Action<global::Server.Player, AccountInventoryRorazVO>? prepare)
        {
            long sid = 0;
            Arrange(player =>
            {
                // Each case gets a fresh monster of its own, prepared before the request, so that
                // a lock or deck place from one case cannot cause the refusal in the next.
                var guide = player.AddMonster(kind);
                prepare?.Invoke(player, guide);
                sid = guide.sid;
            });
            return Result(new ReqKingUseRoraz { king_area_x = land.X, king_area_y = land.Y, roraz_inven_sid = sid });
        }
        Assert.All(refused, one => Assert.Equal(eResult.Failed, Send(one.Land, one.Kind, one.Prepare)));
        // The same square accepts the other kind, so the refusal above was not due to the place.
        Assert.Equal(eResult.Success, Send(square, Thistlecat, null));
    }

    [Fact]
    public void A_visit_to_a_distant_zone_is_refunded_only_if_the_player_does_not_get_there()
    {
        long before = Owned(GOODS_TYPE_KOLVA);
        // The visit without arrival comes first and is refunded in full, so the second round
        // starts from the same balance.
        foreach (bool arrives in (bool[])[false, true])
        {
            Ask(new ReqKingMapViewMove { latitude = 10, longitude = 10, use_value = 1 });
            if (arrives) Ask(new ReqAttackGetList { user_latitude = 10, user_longitude = 10 });
            Login("id of Mara");
            // Without arrival the first request reports the refund and the second has nothing more
            // to report. After an arrival neither does.
            for (int visit = 0; visit < 2; visit++)
                Assert.Equal(arrives || visit == 1, Ask(new ReqAdventureGetStageList()).data.given_back is null);
            Assert.Equal(before - (arrives ? SystemValues.FarVisitPrice : 0), Owned(GOODS_TYPE_KOLVA));
        }
    }

    [Fact]
    public void Free_land_goes_to_the_first_player_who_plants_there()
    {
        // Completing this mission must not reserve the land: there is no next owner and no guard
        // time, so Lora can plant without a battle.
        Ask(new ReqAttackTodayMissionResult { complete_mission_type = ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE });
        Assert.Equal((0, ""), (Area(home).next_owner_account_sid, Area(home).guard_end_time));
        JoinAtHome("Lora");
        Ask(PlantRequest(home));
        Login("id of Mara");
        // Mara comes second and finds Lora's tree there.
        Assert.Equal(eResult.KingAlreadyZoneObject, Result(PlantRequest(home)));
    }

    [Fact]
    public void A_warning_is_removed_when_the_land_is_given_up_and_the_winner_can_still_take_it()
    {
        long mara = accountSid;
        Ask(PlantRequest(home));
        JoinAtHome("Lora");
        Beat(home);
        Login("id of Mara");
        Assert.Single(LandMails(mara));
        // Giving up the land after the defeat withdraws the warning, since there is nothing left
        // to lose.
        Ask(new ReqKingDestroy { king_area_x = home.X, king_area_y = home.Y });
        Assert.Empty(LandMails(mara));
        // The land has no owner now but is still reserved for Lora, so its former owner cannot
        // simply plant again.
        Assert.Equal(eResult.KingNotEqualNextAccountsid, Result(PlantRequest(home)));
        Login("id of Lora");
        // After the login accountSid is Lora's. The owner is 0 while she is still the next owner,
        // and her planting succeeds.
        Assert.Equal((0, accountSid), (Area(home).owner_account_sid, Area(home).next_owner_account_sid));
        Ask(PlantRequest(home));
    }
}
