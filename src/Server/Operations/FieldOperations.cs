using Game;
using static Game.AccountGoodsVO;
using static Game.ReqAttackTodayMissionResult;
using static Game.ResAttackTodayMissionInfo;

namespace Server.Operations;

/// <summary>The field: what there is in a zone, catches, boxes and traps, water, and the daily missions.</summary>
static class FieldOperations
{
    const int Water = Attack_Item.Water;
    const int AllMissions = MISSION_TYPE_CAPTURE_RORAZ + MISSION_TYPE_SELECT_GIFT_BOX + MISSION_TYPE_REMOVE_TREE;

    public static ResAttackGetList List(Player player, ReqAttackGetList request)
    {
        var position = new Coordinates(request.user_latitude, request.user_longitude);
        RefusedException.ThrowIf(!position.IsOnEarth);
        var (x, y) = LocationManager.ZoneOf(position);
        var finds = new Finds(player);
        var deck = FieldTeam(player);
        var reply = new ResAttackGetList
        {
            roraz = deck, power = Power(deck), max_power = Power(deck), todayMissionInfo = DescribeMissions(player),
            stamina = player.Count(GOODS_TYPE_ATTACK_STAMINA), mileage = player.Count(GOODS_TYPE_ATTACK_MILEAGE),
            remain_reset_time = SecondsUntilFreeReset(player),
        };
        Land.Visit(player, AreaTile.Of(x, y)).Describe(reply);
        finds.Enter(x, y, reply.area_condition == (int)EAreaType.Private);
        reply.deployVoList = finds.RareMonsters();
        reply.info_list = finds.Remaining();
        return reply;
    }

    static List<AccountInventoryRorazVO> FieldTeam(Player player) =>
        player.MembersOf(player.Read<Decks>().Of(ERorazDeckType.Attack)[0]);

    static int Power(List<AccountInventoryRorazVO> deck) =>
        deck.Sum(monster => Player.ToRorazData(monster).m_nCombatPoint);

    /// <summary>
    /// Lets the player buy new finds in the zone, instead of leaving and returning. They are free if the last time is
    /// long enough ago. The client places them.
    /// </summary>
    public static ResAttackResetList Reset(Player player, ReqAttackResetList request)
    {
        if (SecondsUntilFreeReset(player) > 0) player.Pay(GOODS_TYPE_KOLVA, SystemValues.FieldResetPrice);
        player.Edit<Walk>().Reset = player.Now;
        return new() { mileage = player.Count(GOODS_TYPE_ATTACK_MILEAGE), roraz = FieldTeam(player) };
    }

    /// <summary>The seconds until new finds are free.</summary>
    static int SecondsUntilFreeReset(Player player)
    {
        var freeFrom = player.Read<Walk>().Reset.AddSeconds(SystemValues.FieldResetSeconds);
        return (int)Math.Ceiling(Math.Max(0, (freeFrom - player.Now).TotalSeconds));
    }

    /// <summary>Returns the monsters that another player has in the field.</summary>
    public static ResAttackGetUserDeck DeckOf(Player player, ReqAttackGetUserDeck request)
    {
        var other = player.FindRequired(request.user_account_sid);
        var deck = other is Player person ? FieldTeam(person) : other.Team();
        return new()
        {
            power = Power(deck), roraz = deck,
            account = new() { sid = other.Sid, account_name = other.Name, account_level = other.Level, avatar_key = other.Avatar },
        };
    }

    /// <summary>Starts a practice battle against another player's field deck: no price and no reward.</summary>
    public static ResAttackBattleStart StartBattle(Player player, ReqAttackBattleStart request)
    {
        RefusedException.ThrowIf(FieldTeam(player).Count == 0);
        player.BeginBattle(EBattleType.BrakkaGo, player.FindRequired(request.user_account_sid).Sid);
        return new() { stamina = player.Count(GOODS_TYPE_ATTACK_STAMINA) };
    }

    [Report]
    public static ResAttackBattleFinish FinishBattle(Player player, ReqAttackBattleFinish request)
    {
        player.EndBattle(EBattleType.BrakkaGo, request.user_account_sid, request.win ? 1 : 0);
        return new();
    }

    public static ResAttackCaptureRoraz Catch(Player player, ReqAttackCaptureRoraz request) =>
        Catch(player, request.data, rating: 0, fromAfar: false);

    public static ResAttackCaptureRoraz CatchAfterFight(Player player, ReqAttackCaptureRoraz2 request) =>
        Catch(player, request.data, Math.Clamp(request.add_rating, 0, CatchOdds.BestRating), request.from_afar);

    /// <summary>Tries to catch a monster, which costs one water. A hidden one is gone after the first try.</summary>
    static ResAttackCaptureRoraz Catch(Player player, DeployVO? claimed, int rating, bool fromAfar)
    {
        var finds = new Finds(player);
        var deck = FieldTeam(player);
        var wild = finds.CheckMarker(claimed, DeployVO.eType.Roraz, DeployVO.eType.Attack);
        RefusedException.ThrowIf(deck.Count == 0);
        RefusedException.ThrowIf(!player.HasRoomForMonster, eResult.AttackNoRoom);
        RefusedException.ThrowIf(player.Count(GOODS_TYPE_ATTACK_STAMINA) < 1, eResult.AttackNoStamina);
        player.Pay(GOODS_TYPE_ATTACK_STAMINA, 1);

        int percent = CatchOdds.Percent(!fromAfar, wideRing: false, Power(deck), wild.roraz_power_max);
        bool caught = ServerRandom.Source.Next(100) < CatchOdds.AfterFight(percent, rating, wild.table_values);
        if (caught || wild.type == DeployVO.eType.Attack) finds.Take(wild);
        if (!caught) return AddTotals(player, new ResAttackCaptureRoraz { result = eResult.AttackFailCaptureRoraz });

        var reply = new ResAttackCaptureRoraz
        {
            add_roraz = player.AddMonster(wild.deploy_key), reward_catch_key = wild.deploy_key,
            reward_catch_point = SystemValues.CatchPoints,
            reward_mileage = wild.roraz_point, reward_heart_point = player.ScaleByLevel(SystemValues.CatchHearts),
        };
        player.EditDaily<FieldDay>().Catches++;
        reply.daily_ranking_add_point = reply.reward_catch_point;
        player.Add(GOODS_TYPE_DAILY_RANKING_POINT, reply.daily_ranking_add_point);
        player.Add(GOODS_TYPE_HART, reply.reward_heart_point);
        player.Add(GOODS_TYPE_ATTACK_MILEAGE, reply.reward_mileage);
        if (player.Count(GOODS_TYPE_ATTACK_MILEAGE) >= SystemValues.MaxMileage)
        {
            player.Add(GOODS_TYPE_ATTACK_MILEAGE, -SystemValues.MaxMileage);
            reply.reward_mileage_key = SystemValues.MileageReward;
            reply.add_item = player.AddItem(SystemValues.MileageReward, 1);
        }
        return AddTotals(player, reply);
    }

    /// <summary>Opens a box or a trap.</summary>
    public static ResAttackCaptureItem Open(Player player, ReqAttackCaptureItem request)
    {
        var finds = new Finds(player);
        var found = finds.CheckMarker(request.data, DeployVO.eType.Trap, DeployVO.eType.ItemHeart,
            DeployVO.eType.ItemRecovery);
        finds.Take(found);
        var reply = new ResAttackCaptureItem { info_list = finds.Remaining() };
        if (found.type != DeployVO.eType.Trap) player.EditDaily<FieldDay>().Boxes++;
        switch (found.type)
        {
            case DeployVO.eType.Trap: reply.resReward = player.GiveReward(SystemValues.TrapReward); break;
            case DeployVO.eType.ItemHeart:
                reply.reward_heart_point = found.deploy_key; // the key of a box of hearts is their number
                player.Add(GOODS_TYPE_HART, reply.reward_heart_point);
                break;
            default: // water; a player who has no room for it gets a bottle
                if (!AddWater(player, 1)) reply.add_item = player.AddItem(Water, 1);
                break;
        }
        return AddTotals(player, reply);
    }

    /// <summary>Always refuses: finds in the field are taken with their full record, never by id alone.</summary>
    public static ResAttackCaptureOutsideItem TakeById(Player player, ReqAttackCaptureOutsideItem request) =>
        throw new RefusedException(eResult.NotExist);

    /// <summary>Has nothing to do: events that are due are processed before every request.</summary>
    public static ResBrakkaScheduler RunScheduler(Player player, ReqBrakkaScheduler request) => new() { success = 1 };

    static T AddTotals<T>(Player player, T reply) where T : ResAttackCaptureItem
    {
        reply.stamina = player.Count(GOODS_TYPE_ATTACK_STAMINA);
        reply.mileage = player.Count(GOODS_TYPE_ATTACK_MILEAGE);
        reply.power = reply.max_power = Power(FieldTeam(player));
        return reply;
    }

    /// <summary>Adds water up to the maximum. Returns false if it was full already.</summary>
    static bool AddWater(Player player, int water)
    {
        long missing = player.MaxOf(GOODS_TYPE_ATTACK_STAMINA) - player.Count(GOODS_TYPE_ATTACK_STAMINA);
        if (missing > 0) player.Add(GOODS_TYPE_ATTACK_STAMINA, Math.Min(missing, water));
        return missing > 0;
    }

    public static ResAttackUseItem Drink(Player player, ReqAttackUseItem request)
    {
        RefusedException.ThrowIf(request.item_key != Water, eResult.NotExistItem);
        long before = player.Count(GOODS_TYPE_ATTACK_STAMINA);
        var stack = player.TakeItem(Water, 1);
        RefusedException.ThrowIf(!AddWater(player, SystemValues.WaterOfBottle), eResult.AttackMaxStamina);
        long stamina = player.Count(GOODS_TYPE_ATTACK_STAMINA);
        long power = Power(FieldTeam(player));
        return new()
        {
            use_item_key = Water, use_item_list = [stack], stamina = stamina, recovery_stamina = stamina - before,
            power = power, max_power = power,
        };
    }

    /// <summary>
    /// Books the report of a daily mission. Catches and boxes are counted when they happen; only wins over Diri, which
    /// the server does not see, are taken on trust.
    /// </summary>
    public static ResAttackTodayMissionResult ReportMission(Player player, ReqAttackTodayMissionResult request)
    {
        if (request.complete_mission_type != MISSION_TYPE_REMOVE_TREE)
            return FinishMissions(player, request.complete_mission_type);
        return player.BookOnce(request, () =>
        {
            player.EditDaily<FieldDay>().Trees++;
            return FinishMissions(player, request.complete_mission_type);
        });
    }

    /// <summary>Replies whether the reported mission was just completed. Mails the reward once all are.</summary>
    static ResAttackTodayMissionResult FinishMissions(Player player, int mission)
    {
        var day = player.EditDaily<FieldDay>();
        int reported = mission & CompletedMissions(day);
        bool isNew = (reported & ~day.Told) != 0;
        day.Told |= reported;
        MailMissionReward(player);
        var reply = DescribeMissions(player);
        reply.result_type = isNew ? RESULT_COMPLETE : reported != 0 ? RESULT_ALREADY_COMPLETE : RESULT_NOT_COMPLETE;
        return reply;
    }

    /// <summary>
    /// Mails the reward if all missions are done. The end of a day calls this too, in case the client has not reported
    /// the last one.
    /// </summary>
    public static void MailMissionReward(Player player)
    {
        if (player.Read<FieldDay>().IsPaid || CompletedMissions(player.Read<FieldDay>()) != AllMissions) return;
        player.SendReward(AccountMailboxVO.MAILBOX_TYPE_KING_REWARD_TODAY_MISSION, SystemValues.DailyFieldReward);
        player.Edit<FieldDay>().IsPaid = true;
    }

    /// <summary>The missions that are done, as flags.</summary>
    static int CompletedMissions(FieldDay day) =>
        (day.Catches >= SystemValues.DailyCaptures ? MISSION_TYPE_CAPTURE_RORAZ : 0)
        + (day.Boxes >= SystemValues.DailyBoxes ? MISSION_TYPE_SELECT_GIFT_BOX : 0)
        + (day.Trees >= SystemValues.DailyTrees ? MISSION_TYPE_REMOVE_TREE : 0);

    public static ResAttackTodayMissionInfo TodayMissions(Player player, ReqAttackTodayMissionInfo request) =>
        DescribeMissions(player);

    static ResAttackTodayMissionResult DescribeMissions(Player player)
    {
        var day = player.EditDaily<FieldDay>();
        return new()
        {
            result = eResult.Success, today_mission_complete = day.IsPaid,
            today_complete_mission_type = CompletedMissions(day),
            result_type = day.IsPaid ? RESULT_ALREADY_COMPLETE : RESULT_NOT_COMPLETE,
            mission_capture_roraz = Math.Min(day.Catches, SystemValues.DailyCaptures),
            mission_find_giftbox = Math.Min(day.Boxes, SystemValues.DailyBoxes),
            mission_remove_tree = Math.Min(day.Trees, SystemValues.DailyTrees),
        };
    }
}
