/*
 * Checks catching monsters, opening boxes, and the daily limits and missions of the field. Each
 * test starts as Mara with a list that the server gave for home. Markers computes the finds from
 * that list and the zone, and Catch or Open sends one of them back for the server to judge. The
 * list is not renewed by itself, so a test that wants the finds of a new day must assign it again.
 * Days pass by moving the clock and logging in once more.
 */
using Game;
using Server;
using static Game.AccountGoodsVO;
using static Game.DeployVO;

namespace Tests.Server;

public sealed class FieldTests : ServerTest
{
    static readonly Coordinates home = new(37.53811, 126.94336);

    ResAttackGetList list;

    public FieldTests()
    {
        Join("Mara");
        list = List(home);
    }

    ResAttackGetList List(Coordinates position) =>
        Ask(new ReqAttackGetList { user_latitude = position.latitude, user_longitude = position.longitude }).data;

    /// <summary>
    /// Generates the finds from the current list, so a test that needs older ones after a renewal
    /// must have kept them.
    /// </summary>
    List<DeployVO> Markers(eType kind) =>
        Scatter.GenerateMarkers(LocationManager.ZoneOf(home), list).FindAll(marker => marker.type == kind);

    /// <summary>
    /// Fixes the server's random roll before sending: 0 succeeds with any chance above 0, and the
    /// tests use 99 for a miss. It uses Send because a refusal is an expected answer here.
    /// </summary>
    ResAttackCaptureRoraz Catch(DeployVO wild, int roll = 0, int rating = 0, bool fromAfar = false)
    {
        ServerRandom.Source = new FixedRandom(roll);
        var request = new ReqAttackCaptureRoraz2
        {
            uuid = wild.uuid, data = wild, add_rating = rating, from_afar = fromAfar,
        };
        return Send(request).data;
    }

    ResAttackCaptureItem Open(DeployVO box) => Send(new ReqAttackCaptureItem { data = box }).data;

    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(30, 30, false)]
    [InlineData(30, 30, true)]
    [InlineData(-50, 0, false)]
    public void A_catch_succeeds_below_its_percentage_and_every_try_costs_water(int rating, int counted, bool fromAfar)
    {
        var wild = Markers(eType.Roraz)[0];
        // Worked out from the true power before that is forged below. The parameter counted is the
        // rating that should take effect: 30 counts in full, but -50 counts as 0.
        int percent = CatchOdds.Percent(!fromAfar, wideRing: false, (int)list.power, wild.roraz_power_max);
        int odds = CatchOdds.AfterFight(percent, counted, wild.table_values);
        wild.roraz_power_max = -1_000_000; // forged, which must not change the odds
        // Tests the edge of the odds: a roll equal to them misses and one lower catches, so with
        // odds of 40 a roll of 40 misses and 39 catches. Water falls from 10 to 9 and then to 8.
        var missed = Catch(wild, odds, rating, fromAfar);
        Assert.Equal((eResult.AttackFailCaptureRoraz, 9), (missed.result, missed.stamina));
        var caught = Catch(wild, odds - 1, rating, fromAfar);
        Assert.Equal((wild.deploy_key, 8, wild.roraz_point),
            (caught.add_roraz!.roraz_key, caught.stamina, caught.mileage));
        Assert.Equal((long)SystemValues.CatchPoints, Owned(GOODS_TYPE_DAILY_RANKING_POINT));
        // The monster is gone once it is caught, and asking for it again costs no water.
        Assert.Equal((eResult.NotExist, 8), (Catch(wild).result, Owned(GOODS_TYPE_ATTACK_STAMINA)));
    }

    [Fact]
    public void Ten_catches_earn_a_seed_and_use_up_the_water_until_the_player_drinks()
    {
        Arrange(static player => player.Profile.Level = 11); // where a catch earns twice the 2 hearts of a beginner
        var wild = Markers(eType.Roraz).Where(static one => one.roraz_point == 10).ToList();
        // ToList sends the ten requests once; a lazy query would send them again for each check
        // below.
        var caught = wild.Take(10).Select(one => Catch(one)).ToList();
        // Only the tenth catch of 10 points brings the reward, and the mileage then starts again
        // at 0.
        Assert.Equal([.. new long[9], SystemValues.MileageReward],
            caught.Select(static reply => reply.reward_mileage_key));
        Assert.Equal(0, caught[^1].mileage);
        // The player began with 100 hearts and got 4 for each of ten catches.
        Assert.Equal((4, 100 + 10 * 4), (caught[^1].reward_heart_point, Owned(GOODS_TYPE_HART)));
        // Ten catches have used up the 10 water, so the eleventh is refused.
        Assert.Equal(eResult.AttackNoStamina, Catch(wild[10]).result);

        var drink = new ReqAttackUseItem { item_key = Attack_Item.Water };
        // Each bottle gives 5, so the water goes from 0 to 5 to 10. The third drink is refused
        // because the player is full, and its bottle must not be used up.
        Assert.Equal([5, 10], new[] { Ask(drink), Ask(drink) }.Select(static reply => reply.data.stamina));
        Assert.Equal(eResult.AttackMaxStamina, Result(drink));
        Arrange(static player => Assert.Equal(8, player.CountItem(Attack_Item.Water)));
    }

    [Fact]
    public void A_player_without_space_or_without_a_team_catches_nothing_and_keeps_the_water()
    {
        var wild = Markers(eType.Roraz)[0];
        Arrange(static player =>
        {
            while (player.HasRoomForMonster) player.AddMonster(player.Read<Monsters>().List[0].roraz_key);
        });
        Assert.Equal(eResult.AttackNoRoom, Catch(wild).result);
        // Makes room for one monster again, so that the next refusal comes from the empty team and
        // not from the lack of space.
        Arrange(static player => player.Monsters.List.RemoveAt(player.Monsters.List.Count - 1));
        Ask(new ReqInvenResetDeck { deck_sid = Deck(AccountDeckVO.DECK_TYPE_ATTACK).sid });
        Assert.Equal((eResult.Failed, eResult.Failed),
            (Catch(wild).result, Result(new ReqAttackBattleStart { user_account_sid = Rival.FirstSid + 1 })));
        Assert.Equal(10, Owned(GOODS_TYPE_ATTACK_STAMINA));
    }

    [Fact]
    public void Forged_markers_in_the_field_are_refused()
    {
        (eType Kind, Action<DeployVO> Forge)[] forgeries =
        [
            (eType.Roraz,
                static marker =>
                    marker.deploy_key = QZO.TBL.table_roraz.Data._list.Find(static row =>
                        row._gps_deploy_key == 0)!._key),
            (eType.Roraz, static marker => marker.latitude += 0.1),
            (eType.Roraz, static marker => marker.longitude = 1e300),
            (eType.Roraz, static marker => marker.uuid = ""),
            (eType.ItemHeart, static marker => marker.deploy_key = 101),
            (eType.ItemHeart, static marker => marker.deploy_key = -5),
        ];
        long hearts = Owned(GOODS_TYPE_HART);
        foreach (var (kind, forge) in forgeries)
        {
            var marker = Markers(kind)[0];
            forge(marker);
            // Catch rolls 0, with which a genuine marker would be caught, so a refusal is due to
            // the forged value.
            Assert.NotEqual(eResult.Success, kind == eType.Roraz ? Catch(marker).result : Open(marker).result);
        }
        // A genuine monster cannot be opened as if it were a box either.
        Assert.Equal(eResult.Failed, Open(Markers(eType.Roraz)[0]).result);
        Assert.Equal((hearts, 10), (Owned(GOODS_TYPE_HART), Owned(GOODS_TYPE_ATTACK_STAMINA)));
    }

    [Fact]
    public void Each_day_has_a_limit_of_traps_and_one_rare_monster_per_zone()
    {
        var spare = Markers(eType.Trap)[0];
        foreach (var trap in Markers(eType.Trap).Take(SystemValues.TrapsADay))
            Assert.NotEmpty(Open(trap).resReward!.item_list[0].update_list_item);
        Assert.Equal(eResult.NotExist, Open(spare).result);
        var guest = Assert.Single(list.deployVoList);
        // Asking again on the same day brings the same guest. The two are compared as JSON because
        // they come from separate replies.
        Assert.Equal(Json.Write(guest), Json.Write(List(home).deployVoList[0]));
        Assert.Equal(eResult.Success, Catch(guest).result);

        list = List(home);
        // With the day's traps used up and the guest caught, a new list offers neither.
        Assert.Empty(Markers(eType.Trap).Concat(list.deployVoList));
        clock.Time = clock.Time.AddDays(7); // a unique monster can only be caught once a week
        Login("id of Mara");
        list = List(home);
        guest = Assert.Single(list.deployVoList);
        var hidden = Markers(eType.Attack)[0];
        (DeployVO Wild, int Roll, eResult Result)[] tries =
        [
            (guest, 99, eResult.AttackFailCaptureRoraz), (guest, 0, eResult.Success), (guest, 0, eResult.NotExist),
            // a hidden monster can only be tried once
            (hidden, 99, eResult.AttackFailCaptureRoraz), (hidden, 0, eResult.NotExist),
        ];
        // Select is lazy, so the tries run one by one during the comparison. The expected results
        // depend on that order: the guest survives a miss but not a catch.
        Assert.Equal(tries.Select(static one => one.Result), tries.Select(one => Catch(one.Wild, one.Roll).result));
        Assert.Equal(eResult.Success, Open(Markers(eType.Trap)[0]).result);
    }

    [Fact]
    public void A_rare_monster_can_be_caught_once_even_after_its_day_has_ended()
    {
        var guest = Assert.Single(list.deployVoList);
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        // This guest is from yesterday's list, which still allows one catch.
        Assert.Equal([eResult.Success, eResult.NotExist], new[] { guest, guest }.Select(one => Catch(one).result));
        Assert.NotEqual(guest.uuid, Assert.Single(List(home).deployVoList).uuid);
    }

    [Fact]
    public void A_unique_monster_can_be_caught_once_a_week_in_any_zone()
    {
        // Each step of 0.011 degrees of longitude leads to another zone. Single fails if the guest
        // there was already caught.
        DeployVO Guest(int zonesEast) =>
            Assert.Single(List(home with { longitude = home.longitude + 0.011 * zonesEast }).deployVoList);
        int Rarity(int zonesEast) => TableManager.GetRoraz(Guest(zonesEast).deploy_key)!._roraz_rarity;

        const int Special = (int)ERorazRarity.Special, Unique = (int)ERorazRarity.Unique;
        Assert.Equal([Unique, Unique, Unique], new[] { 0, 1, 2 }.Select(Rarity));
        Assert.Equal(eResult.AttackFailCaptureRoraz, Catch(Guest(1), 99).result);
        // A miss uses up nothing: all three zones keep their unique guest.
        Assert.Equal([Unique, Unique, Unique], new[] { 0, 1, 2 }.Select(Rarity));
        Assert.Equal(eResult.Success, Catch(Guest(1)).result);
        // Zone 1 is left out because its guest was caught. The other zones now offer a special
        // guest in place of the unique one.
        Assert.Equal([Special, Special], new[] { 0, 2 }.Select(Rarity));
        var another = Guest(0);
        // Catching a special guest changes nothing elsewhere. Zone 0 is empty after it, so zone 3
        // is asked.
        Assert.Equal((eResult.Success, Special), (Catch(another).result, Rarity(3)));
        // The days add up: after 6 the week is not over, and after 6 + 1 = 7 unique guests return.
        foreach (var (days, rarity) in ((int, int)[])[(6, Special), (1, Unique)])
        {
            clock.Time = clock.Time.AddDays(days);
            Login("id of Mara");
            Assert.Equal(rarity, Rarity(0));
        }
    }

    [Fact]
    public void A_box_of_water_refills_the_player_or_gives_a_bottle_and_counts_towards_the_limit()
    {
        int Remaining(List<DeployInfoVO> counts) => Scatter.FindRemaining(counts, eType.ItemRecovery)!.deploy_count;
        var boxes = Markers(eType.ItemRecovery);
        var bottled = Open(boxes[0]);
        // Spends one water, so the second box finds the player at 9 and refills to 10. The first
        // box found the player full and gave a bottle.
        Catch(Markers(eType.Roraz)[0]);
        var drunk = Open(boxes[1]);
        Assert.Equal((true, false, 10), (bottled.add_item is not null, drunk.add_item is not null, drunk.stamina));
        // Both boxes lower the remaining count, whichever way their water was used.
        Assert.Equal([Remaining(list.info_list) - 1, Remaining(list.info_list) - 2],
            [Remaining(bottled.info_list), Remaining(drunk.info_list)]);
    }

    [Fact]
    public void The_daily_missions_of_the_field_count_real_actions_and_pay_once()
    {
        const int Done = ResAttackTodayMissionInfo.RESULT_COMPLETE, Known = ResAttackTodayMissionInfo.RESULT_ALREADY_COMPLETE;
        const int NotYet = ResAttackTodayMissionInfo.RESULT_NOT_COMPLETE;
        const int Catches = ReqAttackTodayMissionResult.MISSION_TYPE_CAPTURE_RORAZ;
        const int Boxes = ReqAttackTodayMissionResult.MISSION_TYPE_SELECT_GIFT_BOX;
        const int FreeLand = ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE;
        (int, bool) Report(int type)
        {
            var reply = Ask(new ReqAttackTodayMissionResult { complete_mission_type = type }).data;
            return (reply.result_type, reply.today_mission_complete);
        }

        // Catches and boxes need actions that the server has counted, so a mere report does not
        // complete them, whereas for free land the report itself counts.
        Assert.Equal([(NotYet, false), (NotYet, false), (Done, false)],
            new[] { Catches, Boxes, FreeLand }.Select(Report));
        foreach (var wild in Markers(eType.Roraz).Take(3)) Catch(wild);
        Assert.Equal([(Done, false), (Known, false)], new[] { Catches, Catches }.Select(Report));
        foreach (var trap in Markers(eType.Trap).Take(2)) Open(trap);
        Assert.Equal((NotYet, false), Report(Boxes)); // traps are no boxes
        foreach (var box in Markers(eType.ItemRecovery).Take(2)) Open(box);
        // The last of the three missions completes the day. Reporting it again is only
        // acknowledged, so the two reward mails below are not doubled.
        Assert.Equal([(Done, true), (Known, true)], new[] { Boxes, Boxes }.Select(Report));
        // the reward is Kolva and water, each in its own mail
        Arrange(static player => Assert.Equal(2,
            player
                .Read<Mailbox>().List
                .Count(static mail => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_KING_REWARD_TODAY_MISSION)));
    }

    [Fact]
    public void Field_missions_done_before_the_end_of_the_day_are_paid_even_if_reported_later()
    {
        // Brings the day's counts to their goals without a report, so the reward is still owed
        // when the day ends.
        Arrange(static player =>
        {
            var day = player.EditDaily<FieldDay>();
            day.Catches = SystemValues.DailyCaptures;
            day.Boxes = SystemValues.DailyBoxes;
            day.Trees = SystemValues.DailyTrees;
        });
        clock.Time = clock.Time.AddDays(1);
        Login("id of Mara");
        var report = new ReqAttackTodayMissionResult
        {
            complete_mission_type = ReqAttackTodayMissionResult.MISSION_TYPE_CAPTURE_RORAZ,
        };
        // The reply speaks of the new day, on which nothing is finished yet, while the reward for
        // yesterday still arrives by mail.
        Assert.False(Ask(report).data.today_mission_complete);
        Arrange(static player => Assert.Contains(player.Read<Mailbox>().List,
            static mail => mail.mailbox_type == AccountMailboxVO.MAILBOX_TYPE_KING_REWARD_TODAY_MISSION));
    }

    [Fact]
    public void A_win_on_free_land_counts_once_even_if_it_is_reported_twice()
    {
        foreach (int battle in (int[])[1, 1, 2, 2])
        {
            var won = Ask(new ReqAttackTodayMissionResult
            {
                complete_mission_type = ReqAttackTodayMissionResult.MISSION_TYPE_REMOVE_TREE, battle = battle,
            });
            // A repeated battle number changes nothing. The reply stops at DailyTrees, while the
            // stored Trees goes on counting.
            Assert.Equal(Math.Min(battle, SystemValues.DailyTrees), won.data.mission_remove_tree);
            Assert.Equal(won.data.mission_remove_tree, Ask(new ReqAttackTodayMissionInfo()).data.mission_remove_tree);
            Arrange(player => Assert.Equal(battle, player.EditDaily<FieldDay>().Trees));
        }
    }

    [Fact]
    public void Every_list_of_the_field_has_new_finds_and_used_ones_stay_used_after_a_restart()
    {
        var traps = Markers(eType.Trap);
        Open(traps[0]);
        // A server started anew on the same folder knows the used finds only from what was saved
        // there.
        server.Dispose();
        server = Start(folder);
        Login("id of Mara");
        list = List(home);
        var others = Markers(eType.Trap).Select(static trap => trap.uuid);
        Assert.Empty(traps.Select(static trap => trap.uuid).Intersect(others));
        // These traps are from the list before the restart: the opened one stays used, and the
        // other can still be opened although a newer list exists.
        Assert.Equal([eResult.NotExist, eResult.Success], traps.Take(2).Select(trap => Open(trap).result));
    }

    [Fact]
    public void New_finds_in_the_field_cost_Kolva_only_until_the_free_reset()
    {
        long kolva = Owned(GOODS_TYPE_KOLVA);
        // Three resets: the first is free, the second comes one second too early and is paid, and
        // the third follows a full wait and is free again.
        foreach (var (seconds, left) in ((int, int)[])[(0, 0), (SystemValues.FieldResetSeconds - 1, 1),
            (SystemValues.FieldResetSeconds, 0)])
        {
            PassTime(seconds);
            Assert.Equal(left, List(home).remain_reset_time);
            Ask(new ReqAttackResetList());
        }
        // The price was taken once for the three resets.
        Assert.Equal(kolva - SystemValues.FieldResetPrice, Owned(GOODS_TYPE_KOLVA));
    }
}
