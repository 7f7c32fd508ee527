using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server.Operations;

/// <summary>The stages of the adventure.</summary>
static class AdventureOperations
{
    const int DailyPoints = 10, DailyPointsPerStar = 5;

    [Stored("adventure")]
    internal sealed class Journey
    {
        public List<AccountStageVO> Stages = [];
        public bool TookStarReward;

        /// <summary>The difficulties whose last boss has been beaten and its reward paid.</summary>
        public List<int> EndedRoads = [];
    }

    /// <summary>
    /// Returns the player's stages. The lobby requests this, so a battle that is still open was left: it is ended, and
    /// refunded if need be. Battles at the altar and for ranks stay open, and so do those in the field, which request
    /// this too, unless the game was closed meanwhile.
    /// </summary>
    public static ResAdventureGetStageList Stages(Player player, ReqAdventureGetStageList request)
    {
        var journey = player.Read<Journey>();
        return new()
        {
            stage_list = journey.Stages, is_receive_star_reward = journey.TookStarReward,
            given_back = player.RefundUnused(),
        };
    }

    public static ResAdventureGetHelperList Helpers(Player player, ReqAdventureGetHelperList request) => new()
    {
        friendList = StrongestFirst(player, player.AllFriends),
        noFriendList = StrongestFirst(player, RivalFriends.Helpers(player)),
    };

    /// <summary>Sorts helpers by grade. Otherwise the first friends, who are weak, would stay on top.</summary>
    static List<AccountFriendVO> StrongestFirst(Player player, IEnumerable<IPerson> helpers) =>
        [.. helpers
            .Select(helper => helper.AsFriendOf(player))
            .OrderByDescending(static helper => (helper.grade, helper.awakening))];

    static table_world.Data.Values Stage(long key) =>
        table_world.Data._list.Find(stage => stage._key == key && IsAdventure(stage)) ?? throw new RefusedException(eResult.NotExist);

    static bool IsAdventure(table_world.Data.Values stage) => stage._type_1 <= (int)EWorldType.Maniac;

    /// <summary>Starts a stage. It is open once the one before it is cleared.</summary>
    public static ResAdventureStageStart Start(Player player, ReqAdventureStageStart request)
    {
        var stage = Stage(request.stage_key);
        var before = table_world.Data._list.TakeWhile(other => other != stage).LastOrDefault(IsAdventure);
        RefusedException.ThrowIf(before != null
            && !player.Read<Journey>().Stages.Exists(record => record.stage_key == before._key));
        StageBattles.Start(player, EBattleType.Adventure, stage._key, request.friend_sid);
        player.PayForBattle(stage._cost_type == 1 ? MAILBOX_ITEM_TYPE_BANANA : MAILBOX_ITEM_TYPE_ALTAR_TICKET,
            LiveEvents.StagePrice(stage, player.Now));
        return new();
    }

    public static ResAdventureStageRevival Revive(Player player, ReqAdventureStageRevival request)
    {
        int price = Stage(request.stage_key)._revival_cost;
        return new()
        {
            revival_count = player.Revive(EBattleType.Adventure, request.stage_key, MAILBOX_ITEM_TYPE_KOLVA, price),
        };
    }

    [Report]
    public static ResAdventureStageFinish Finish(Player player, ReqAdventureStageFinish request)
    {
        player.EndBattle(EBattleType.Adventure, request.stage_key, request.win ? 1 : 0);
        var stage = Stage(request.stage_key);
        var team = player.MembersOf(player.DeckThatFought(request.deck_sid, ERorazDeckType.Stage));
        var reply = new ResAdventureStageFinish();
        (reply.receive_coin, reply.receive_exp, reply.upgrade_roraz_list) =
            request.win
                ? StageBattles.GiveEarnings(
                    player, team, LiveEvents.StageCoins(stage, player.Read<Battle>().Began), stage._clear_exp)
                : StageBattles.GiveEarnings(player, team, 0, 0);
        reply.character_level = player.Profile.Level;
        if (!request.win) return reply;

        Clear(player, stage, request.battle_time, reply);
        reply.receive_reward_list.Add(player.GiveReward(stage._clear_reward_key));
        if (stage._reward_key_1 != 0) reply.receive_roulette_reward_list.Add(player.GiveReward(stage._reward_key_1));
        foreach (var prizes in reply.receive_reward_list.Concat(reply.receive_roulette_reward_list))
        {
            reply.update_item_list.AddRange(prizes.item_list);
            reply.update_roraz_list.AddRange(prizes.roraz_list);
        }
        return reply;
    }

    /// <summary>Saves the best stars and the shortest time, and gives the reward for the first clear.</summary>
    static void Clear(Player player, table_world.Data.Values stage, long secondsLeft, ResAdventureStageFinish reply)
    {
        (int seconds, reply.receive_star) = StageBattles.Rate(player, stage._game_time, secondsLeft);
        var records = player.Edit<Journey>().Stages;
        if (records.Find(record => record.stage_key == stage._key) is not { } record)
        {
            record = new()
            {
                sid = player.World.NewSid(), account_sid = player.Sid, stage_key = stage._key, clear_flag = 1,
                score = seconds,
            };
            records.Add(record);
            reply.is_first_clear = true;
            reply.receive_kolva = SystemValues.FirstClearKolva;
            player.Add(GOODS_TYPE_KOLVA, reply.receive_kolva);
        }
        GiveLastBossReward(player, stage, reply);
        record.star = Math.Max(record.star, reply.receive_star);
        record.score = Math.Min(record.score, seconds);
        record.update_time = Player.FormatTime(player.Now);
        reply.daily_ranking_add_point = DailyPoints + DailyPointsPerStar * reply.receive_star;
        player.Add(GOODS_TYPE_DAILY_RANKING_POINT, reply.daily_ranking_add_point);
        player.AdvanceMissions(MissionGoal.StageCleared);
    }

    /// <summary>Gives the reward for the last boss of a difficulty, once.</summary>
    static void GiveLastBossReward(Player player, table_world.Data.Values stage, ResAdventureStageFinish reply)
    {
        var ended = player.Edit<Journey>().EndedRoads;
        bool isLastStage = stage == table_world.Data._list.FindLast(other => other._type_1 == stage._type_1);
        if (!isLastStage || ended.Contains(stage._type_1)) return;
        ended.Add(stage._type_1);
        reply.ends_road = true;
        reply.receive_reward_list.Add(player.GiveReward(SystemValues.WorldBossRewards[stage._type_1 - 1]));
    }

    /// <summary>Mails the reward for enough stars, once.</summary>
    public static ResAdventureReceiveReward TakeStarReward(Player player, ReqAdventureReceiveReward request)
    {
        var journey = player.Edit<Journey>();
        RefusedException.ThrowIf(journey.TookStarReward, eResult.AdventureDuplicateStarReward);
        RefusedException.ThrowIf(journey.Stages.Sum(record => record.star) < SystemValues.StarsForReward);
        journey.TookStarReward = true;
        var mail = player.SendMail(MAILBOX_TYPE_NORMAL_REWARD_STAGE_STAR, MAILBOX_ITEM_TYPE_ITEM,
            SystemValues.StarReward, 1);
        return new() { mailboxVo = mail };
    }
}
