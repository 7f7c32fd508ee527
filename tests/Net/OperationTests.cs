/*
 * Compares what each NetManager operation in a table really sends with an expected text. The main
 * test logs in, removes the reply handlers, then makes one call at a time and waits for its
 * request to reach a local ScriptedServer. Shorten reduces the raw HTTP text to path, envelope
 * codes and body, the form used in the table. A second test checks that some calls send nothing.
 * The server address, session and recorder are static state, set up for each test and undone in
 * Dispose.
 */
using System.Numerics;
using Game;
using Tests.Engine;

namespace Tests;

public sealed class OperationTests : StageTest
{
    /// <summary>
    /// As a double it would become 9007199254740992, so the last digit of the sent text shows
    /// whether a sid stayed a long on its way. The calls for a ranking deck and for a deck update
    /// use it.
    /// </summary>
    const long Big = 9007199254740993; // a double would round it

    /// <summary>The client's calls, each with what it sends to the server: path, envelope codes and body.</summary>
    static readonly (Action<NetManager> Call, string Sent)[] operations =
    [
        // system and account
        (n => n.RequestCheckVersion(0, 1), """check_version.do [] {"major":0,"minor":1}"""),
        (n => n.RequestLogin("guest"),
            """account/login.do [g|i|d|t|r|s|b|bt|at|ranking|sr] {"account_id":"guest","onesignal_id":"","token":""}"""),
        (n => n.RequestConnectAccount("me"), """account/connectAccount.do [] {"account_id":"me"}"""),
        (n => n.RequestCreateCharacter(2, "쿠키"), """account/update_character_info.do [] {"nick_name":"쿠키","character_key":2}"""),
        (n => n.RequestLogout(), """account/logout.do [] {"account_id":""}"""),
        (n => n.RequestEventList(), "account/event_list.do [] {}"),
        (n => n.RequestRankingList(10, true, 50), """account/ranking_list.do [] {"ranking_type":10,"list_count":50,"is_today":true}"""),
        (n => n.RequestRankingSlotDeck(20, Big),
            """account/ranking_deck.do [g] {"ranking_type":20,"target_account_sid":9007199254740993}"""),
        (n => n.RequestCraftItemList(), "making/get_making_list.do [] {}"),
        (n => n.RequestMissionAcquire(3), """account/mission_acquire.do [g] {"mission_type":3}"""),
        (n => n.RequestTutorialClear(7, 2), """account/set_tutorial.do [] {"tutorial_type":7,"complete_tutorial":2}"""),

        // field
        (n => n.requestGettAttackList(37.5f, 127.1f),
            """attack/get_attack_list.do [g|t] {"user_latitude":37.5,"user_longitude":127.0999984741211}"""),
        (n => n.requestUseItem("5100001"), """attack/use_item.do [g|t] {"item_key":5100001}"""),
        (n => n.requestCaptureTrap("a", new() { uuid = "a" }),
            """attack/capture_item.do [g] {"king_area_x":0,"king_area_y":0,"data":{"uuid":"a","uuid_name":"","account_attack_sid":0,"deploy_type":0,"deploy_key":0,"base_roraz_key":0,"value_string":"","longitude":0,"latitude":0,"regdate":"","roraz_capture_fail_count":0,"roraz_power_max":0,"roraz_power_current":0,"roraz_point_current":0,"roraz_point_max":0,"roraz_point":0,"deploy_x":0,"deploy_y":0,"deploy_z":0,"isSpecial":false}}"""),
        (n => n.Report(new ReqAttackArBattleFinish { reward_gold = 40, battle = 7 }),
            """attack/attack_ar_battle_finish.do [g] {"account_sid":0,"reward_gold":40,"battle":7}"""),
        (n => n.RequestAttackTodayMissionResult(4), """attack/set_today_mission_complete.do [g|t|st] {"complete_mission_type":4,"battle":0}"""),

        // inventory
        (n => n.RequestInvenDeckClearAll(), "inventory/reset_all_deck.do [] {}"),
        (n => n.RequestInvenDeckUpdate(Big, 7, 2),
            """inventory/update_deck.do [] {"deck_sid":9007199254740993,"roraz_position":2,"roraz_inven_sid":7}"""),
        (n => n.RequestInvenRorazReturn([4, 5]), """inventory/return_roraz.do [g|d] {"inven_roraz_sid_list":[4,5]}"""),
        (n => n.RequestAwakeningReset(3, [0, 2]),
            """inventory/replay_awakening_roraz.do [g] {"inven_roraz_sid":3,"awakening_list":[0,2],"tutorial":true}"""),
        (n => n.RequestUpgradeRoraz(3), """inventory/upgrade_grade_roraz.do [g] {"inven_roraz_sid":3,"tutorial_flag":1}"""),
        (n => n.RequestSkillLevelUp(3, 2),
            """inventory/upgrade_roraz_skill.do [g] {"inven_roraz_sid":3,"skill_gubun":2,"tutorial":true}"""),
        (n => n.RequestSkillOrder(9, [2, 0, 1, 3, 8], false),
            """inventory/update_deck_skill_order.do [] {"deck_sid":9,"skill_order1":2,"skill_order2":0,"skill_order3":1,"skill_order4":3,"repeat":false}"""),
        (n => n.RequestEquipCard(3, 1, 20),
            """inventory/update_roraz_option_card.do [] {"roraz_inven_sid":3,"option_index":1,"option_item_key":20}"""),
        (n => n.RequestUnequipCard(3, 1), """inventory/remove_roraz_option_card.do [] {"inven_roraz_sid":3,"option_index":1}"""),
        (n => n.RequestItemSellList([new() { inven_item_key = 5 }, new() { inven_item_key = 6, count = 3 }]),
            """inventory/sales_item.do [g] {"sales_item_list":[{"inven_item_key":5,"count":1},{"inven_item_key":6,"count":3}]}"""),
        (n => n.RequestItemUse(5, 77), """inventory/use_item.do [g] {"inven_item_key":5}"""),
        (n => n.RequestInvenBuySlot(EItemCategory.Roraz), """inventory/add_box.do [g] {"inven_type":101}"""),
        (n => n.RequestInvenBuySlot(EItemCategory.Egg), """inventory/add_box.do [g] {"inven_type":104}"""),
        (n => n.RequestInvenBuySlot(EItemCategory.Card), """inventory/add_box.do [g] {"inven_type":102}"""),
        (n => n.RequestInvenBuySlot(EItemCategory.Item), """inventory/add_box.do [g] {"inven_type":103}"""),

        // territory in the field
        (n => n.RequestKingTreePlant(37.5f, 127.25f, 3, 8),
            """attack/king_tree_plant.do [g|ranking|t] {"deck_index":3,"latitude":37.5,"longitude":127.25,"family_tree_sid":8}"""),
        (n => n.RequestKingNormalTreePlant(37.5f, 127.25f, 8),
            """attack/king_normal_tree_plant.do [g|ranking|t] {"king_area_x":0,"king_area_y":0,"lat":37.5,"lon":127.25,"king_tree_sid":8}"""),
        (n => n.RequestKingBattleStart(10, 20, 8),
            """attack/king_battle_start.do [g|ranking|t] {"king_area_x":10,"king_area_y":20,"zoneobj_sid":8}"""),
        (n => n.Report(new ReqKingBattleFinish { king_area_x = 10, king_area_y = 20, zoneobj_sid = 8, win = true }),
            """attack/king_battle_finish.do [g|ranking|t] {"king_area_x":10,"king_area_y":20,"zoneobj_sid":8,"win":true}"""),
        (n => n.RequestPlantObject(5, 10, 20, 37.5f, 127.25f, 90),
            """attack/king_object_plant.do [g|ranking|t] {"deco_gubun":0,"king_area_x":10,"king_area_y":20,"decoopt_key":5,"lat":37.5,"lon":127.25,"deploy_angle_x":0,"deploy_angle_y":90,"deploy_angle_z":0,"object_name":""}"""),
        (n => n.RequestKingObjectUpdate(8, 90),
            """attack/king_object_update.do [g|ranking|t] {"sid":8,"deploy_angle_x":0,"deploy_angle_y":90,"deploy_angle_z":0}"""),
        (n => n.RequestKingRandmarkPlant(8, 10, 20, 3),
            """attack/king_randmark_plant.do [g|ranking|t] {"deck_index":3,"area_x":10,"area_y":20,"randmark_sid":8}"""),
        (n => n.RequestKingDeckList(), "attack/king_deck_list.do [g|ranking|t] {}"),

        // territory map
        (n => n.RequestKingAreaInfo(10, 20, 4),
            """king/king_area_info.do [g|ranking|t] {"call_flag":4,"king_area_x":10,"king_area_y":20,"latitude":0,"longitude":0}"""),
        (n => n.RequestKingAreaInfo(37.5, 127.25, 1),
            """king/king_area_info.do [g|ranking|t] {"call_flag":1,"king_area_x":0,"king_area_y":0,"latitude":37.5,"longitude":127.25}"""),
        (n => n.RequestManagementReward(false), """king/king_get_tax.do [g|t] {"request_flag":0}"""),
        (n => n.RequestManagementReward(true), """king/king_get_tax.do [g|t] {"request_flag":1}"""),
        (n => n.RequestKingMainInfo(new Vector2(-0.5f, 12.9f), new Vector2(20, 30)),
            """king/main_info.do [g|ranking|t] {"start_x":0,"start_y":12,"end_x":20,"end_y":30}"""),
        (n => n.RequestKingAreaSummeryInfo(default, new Vector2(1, 2)),
            """king/kingarea_summery_info.do [t|at] {"start_x":0,"start_y":0,"end_x":1,"end_y":2}"""),
        (n => n.RequestKingMapViewMove(126.5, 37.5, 0),
            """king/map_view_move.do [g|ranking|t] {"use_value":0,"latitude":37.5,"longitude":126.5}"""),

        // croud castle
        (n => n.RequestCroudInitialize(), "crowd/get_crowd_info.do [t|] {}"),
        (n => n.RequestCroudDeckUpdate([1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12]),
            """crowd/update_CrowdDeck.do [] {"roraz1_crowd_sid":1,"roraz2_crowd_sid":2,"roraz3_crowd_sid":3,"roraz4_crowd_sid":4,"roraz5_crowd_sid":5,"roraz6_crowd_sid":6,"roraz7_crowd_sid":7,"roraz8_crowd_sid":8,"roraz9_crowd_sid":9,"roraz10_crowd_sid":10}"""),
        (n => n.Report(new ReqCrowdBattleNextStart { target_sid = 8, lost_second = 37 }),
            """crowd/crowd_battle_nextStart.do [g|t|r|] {"target_sid":8,"use_item_list":[],"lost_second":37,"access_point":0}"""),
        (n => n.RequestCroudBattleFinish(8, 90, true),
            """crowd/crowd_battle_finish.do [g|t] {"target_account_sid":8,"win":true,"battle_time":90,"use_item_list":[]}"""),

        // friends
        (n => n.RequestFindFriend("쿠키 \"1\""), """community/findFriend.do [] {"account_name":"쿠키 \"1\""}"""),
        (n => n.RequestUserRorazDetail(8, 9),
            """community/represent_roraz_detail.do [] {"account_sid":8,"represent_roraz_sid":9}"""),

        // adventure, maha clans, collection book
        (n => n.RequestStageStart(10010101, 0), """adventure/stage_start.do [g|t|r|bt] {"stage_key":10010101,"friend_sid":0}"""),
        (n =>
            n.Report(new ReqAdventureStageFinish { win = true, stage_key = 10010101, deck_sid = 6, battle_time = 55 }),
            """adventure/stage_finish.do [g] {"deck_sid":6,"stage_key":10010101,"win":true,"battle_time":55}"""),
        (n => n.RequestStageRevival(), """adventure/stage_revival.do [g|t|r|bt] {"stage_key":0}"""),
        (n => n.RequestMahaClanOpen(2, 9), """maha/open.do [g] {"maha_id":9,"maha_key":2}"""),
        (n => n.RequestMahaClanStart(2, EDifficulty.Easy, 0), """maha/start.do [] {"maha_key":2,"ipjang_key":1,"friend_sid":0}"""),
        (n => n.Report(new ReqMahaFinish { maha_key = 2, ipjang_key = 4, deck_sid = 6, battle_time = 30 }),
            """maha/finish.do [g] {"win":false,"maha_key":2,"ipjang_key":4,"deck_sid":6,"battle_time":30}"""),
        (n => n.RequestArchiveRorazReward(7, 2), """dictionary/receive_dictionary.do [g] {"dic_key":7,"reward_type":2}"""),

        // altar, absolute ranking, pond of moon
        (n => n.RequestAltarInfo(), "altar/get_altar_info.do [t|at] {}"),
        (n => n.RequestAltarFindUser(0), """altar/find_opponent.do [g] {"search_count":1}"""),
        (n => n.Report(new ReqAltarBattleFinish { win = true, battle_time = 40, deck_sid = 6, target_account_sid = 8 }),
            """altar/battle_finish.do [g|ranking|t] {"deck_sid":6,"target_account_sid":8,"win":true,"battle_time":40}"""),
        (n => n.Report(new ReqAbsRankBattleFinish { target_account_sid = 8, deck_sid = 6, win = true }),
            """absrank/battle_finish.do [] {"target_account_sid":8,"win":true,"deck_sid":6}"""),
        (n => n.RequestPondFindMatchList(0, 3), """moonPond/moonPond_matchList.do [g] {"deck_type":34,"battle_searchCount":0}"""),
        (n => n.RequestPondBattleFinish(1, 5),
            """moonPond/moonPond_battle_finish.do [g|t] {"battle_result":1,"recive_item_list":[],"recive_coin":0,"moonpond_chainpoint":5}"""),
        (n => n.RequestPondBattleRetry(0, 5, 227, 1),
            """moonPond/moonPond_battle_revive.do [g|t|r|] {"target_sid":0,"moonpond_chainPoint":5,"mission_level":227,"clear_count":1}"""),

        // crafting, shop, mail
        (n => n.RequestCraftStart(1, 50, 3),
            """making/making_start.do [g|t] {"making_box_index":1,"item_key":50,"item_count":3,"tutorial":true}"""),
        (n => n.RequestShopBuy(2001, 2), """shop/buy.do [g|sr] {"shop_key":2001,"buy_count":2}"""),
        (n => n.RequestShopCharge(EGoodsType.Banana), "shop/buy_banana.do [g] {}"),
        (n => n.RequestShopCharge(EGoodsType.AltarTicket), "shop/buy_altar_ticket.do [g] {}"),
        (n => n.RequestMailList(0, 0, blocksInput: false), """mailbox/get_mailbox_list.do [t] {"page":0,"count":0}"""),
        (n => n.RequestMailRecvAll(2), """mailbox/all_receive_mailbox.do [g] {"mailbox_group":3}"""),
    ];

    /// <summary>
    /// Assigned in the constructor, because it must come after UIManager exists.
    /// </summary>
    readonly NetRecorder recorder;
    /// <summary>
    /// Holds one empty reply for each row of the table, so the script cannot run out during the
    /// main test; with an empty script the server would close the connection without an answer. A
    /// new row in the table adds its reply by itself. xUnit creates a new instance for each test,
    /// so each test also gets its own server and port.
    /// </summary>
    readonly ScriptedServer server = new([.. Enumerable.Repeat(ScriptedServer.Reply("{}"), operations.Length)]);

    public OperationTests()
    {
        // The address is static and the port differs from test to test, so it has to be set before
        // the first request.
        WebAgent.url = server.Address;
        _ = UIManager.Instance; // created first: if a reply created it later, it would replace the recorder
        // With the tutorial on, the expected bodies of the awakening reset, the skill upgrade and
        // the start of crafting hold "tutorial":true, and that of the grade upgrade
        // "tutorial_flag":1. Changing this flag means changing those rows.
        recorder = new() { Tutorial = true };
    }

    public override void Dispose()
    {
        // Ends the login of the main test, so that the next test does not start with a session.
        // The recorder is still current at this point and is released only after the server has
        // stopped.
        Session.End();
        server.Dispose();
        recorder.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Returns the next request. Each test waits for all requests that it sends, so that none arrives during the next
    /// test.
    /// </summary>
    string Received()
    {
        // Filled by the out argument inside the lambda. The wait ends when a request has been
        // dequeued, which is why the null-forgiving return below holds.
        string? request = null;
        // The server adds to Requests from its own tasks, so the test has to poll while the client
        // goes on working. TryDequeue also removes the request, so each call of this method yields
        // a different one.
        WebAgentTests.StepUntil(() => server.Requests.TryDequeue(out request));
        return request!;
    }

    /// <summary>
    /// The table also fixes how arguments are converted. A skill order of five entries sends the
    /// first four, and a croud deck of twelve sends ten. Mail group 2 is sent as 3, and a search
    /// count of 0 as 1. The map corner (-0.5, 12.9) loses its fractions and becomes 0 and 12. The
    /// float 127.1 is sent as 127.0999984741211, whereas 37.5 and 127.25 are exact in binary and
    /// stay short.
    /// </summary>
    [Fact]
    public void Every_operation_sends_its_path_envelope_codes_and_body()
    {
        // Needed for the mail list, which is not sent without a login.
        WebAgentTests.Login("abc");
        // The reply {} has no result and so counts as a refusal. A follow-up request from a
        // handler would be dequeued in place of the next row's and shift all later comparisons, so
        // the handlers must go before the first call.
        NetManager.Instance.RemoveAPI(); // some handlers send another request after a refusal
        // The order of arguments is not always that of the sent fields: RequestKingMapViewMove
        // takes the longitude first, and RequestMahaClanOpen(2, 9) sends 9 as maha_id and 2 as
        // maha_key. Rows that use Report pass a filled record instead, and fields left unset are
        // sent with their initial values, such as "win":false for a maha finish.
        foreach (var (call, sent) in operations)
        {
            call(NetManager.Instance);
            // Waiting here before the next call keeps the requests in table order. The comparison
            // is exact, so the order of the JSON fields and the spelling of the path count too.
            Assert.Equal(sent, Shorten(Received()));
        }
    }

    /// <summary>
    /// Turns a raw request into one line. For a path ending in shop/buy.do with the codes g|sr it
    /// gives "shop/buy.do [g|sr] " followed by the unchanged JSON body.
    /// </summary>
    static string Shorten(string request)
    {
        // Splits at the first blank line only, so a blank line within the body would stay in the
        // body.
        var parts = request.Split("\r\n\r\n", 2);
        var lines = parts[0].Split("\r\n");
        // Without this header the result is null, which is printed as nothing. A row with []
        // therefore matches both a missing header and an empty one. Codes are not normalized: the
        // trailing bar in [t|] must be sent exactly so.
        var envelope = lines.FirstOrDefault(line => line.StartsWith("QUENVO_APV: "))?["QUENVO_APV: ".Length..];
        // The first line has the form "method path version", so element 1 is the path. Its prefix
        // is cut by length without being compared, and must be the one that ScriptedServer puts in
        // its Address.
        return $"{lines[0].Split(' ')[1]["/brakka/api/".Length..]} [{envelope}] {parts[1]}";
    }

    /// <summary>
    /// Makes three calls that should send nothing, then one that does. The last serves as a marker:
    /// waiting for it gives the client time to send the others, and a stray request would either be
    /// dequeued in its place or be left in the queue.
    /// </summary>
    [Fact]
    public void Unnecessary_requests_are_not_sent()
    {
        NetManager.Instance.RequestMailList(0, 0, blocksInput: true); // needs a login
        // Only bananas and altar tickets have a row for charging in the table; coins must be
        // ignored.
        NetManager.Instance.RequestShopCharge(EGoodsType.Coin);
        // MAX is none of the four categories that have an inven_type, so no slot can be bought for
        // it.
        NetManager.Instance.RequestInvenBuySlot(EItemCategory.MAX);
        NetManager.Instance.RequestFriendList();
        // Fails if one of the earlier calls was sent and came first.
        Assert.Contains("friendList", Received());
        // Fails if a stray request came in besides the marker.
        Assert.Empty(server.Requests);
    }
}
