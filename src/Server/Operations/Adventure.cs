/*
 * Runs adventure stages from start to finish and keeps each player's progress in a stored Journey.
 * Start checks that the stage is open, takes the price and notes the stage as running; Revive and
 * Finish accept only that stage, through the method Running. Finish ends the run whether won or
 * lost, and a win updates the stage's record and pays the rewards. Those records in turn open the
 * next stage and supply the stars for the present.
 */
using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The stages of the adventure.</summary>
static class AdventureOperations
{
    const int OtherHelpers = 6, LastAdventureWorld = 3, MostDoublings = 4;

    [Stored("adventure")]
    sealed class Journey
    {
        public List<AccountStageVO> Stages = [];
        public bool TookStarReward;

        /// <summary>The stage that the player is fighting in, 0 for none, and the revivals there.</summary>
        public int Running, Revivals;
    }

    public static ResAdventureGetStageList Stages(Player player, ReqAdventureGetStageList request)
    {
        var journey = player.Own<Journey>();
        return new() { stage_list = journey.Stages, is_receive_star_reward = journey.TookStarReward };
    }

    /// <summary>Friends, and other players of about the same level.</summary>
    public static ResAdventureGetHelperList Helpers(Player player, ReqAdventureGetHelperList request)
    {
        // The friends' sids also serve below to keep friends out of the list of other players.
        var friends = player.Own<Friends>().Since.Keys;
        return new()
        {
            friendList = [.. friends.Select(friend => player.Other(friend).AsFriendOf(player))],
            noFriendList = [.. player.World.All<Profile>()
                .Where(other => other.Value.HasName && other.Owner != player.Sid && !friends.Contains(other.Owner))
                .OrderBy(other => Math.Abs(other.Value.Level - player.Profile.Level)).Take(OtherHelpers)
                .Select(other => player.Other(other.Owner).AsFriendOf(player))],
        };
    }

    public static ResAdventureStageStart Start(Player player, ReqAdventureStageStart request)
    {
        var stages = table_world.Data._list.FindAll(stage => stage._type_1 <= LastAdventureWorld);
        int place = stages.FindIndex(stage => stage._key == request.stage_key);
        Refusal.If(place < 0, eResult.NotExist);
        var journey = player.Own<Journey>();
        // The stage before it in the table, among those of the adventure's worlds, must have a
        // record. The first stage has none before it and is open from the beginning.
        Refusal.If(place > 0 && !journey.Stages.Exists(record => record.stage_key == stages[place - 1]._key));

        player.Pay(stages[place]._cost_type == 1 ? GOODS_TYPE_BANANA : GOODS_TYPE_ALTAR_TICKET, stages[place]._cost_value);
        player.TakeHelper(request.friend_sid);
        (journey.Running, journey.Revivals) = (stages[place]._key, 0);
        return new();
    }

    public static ResAdventureStageRevival Revive(Player player, ReqAdventureStageRevival request)
    {
        var journey = player.Own<Journey>();
        var stage = Running(journey, request.stage_key);
        // The price doubles with each revival in this run, up to four times: a base of 10 costs
        // 10, 20, 40, 80, 160 and then stays at 160.
        player.Pay(GOODS_TYPE_KOLVA, stage._revival_cost << Math.Min(journey.Revivals, MostDoublings));
        return new() { revival_count = ++journey.Revivals };
    }

    /// <summary>
    /// Refuses unless the request names the stage that was started and not yet finished, so Revive
    /// and Finish depend on a Start before them.
    /// </summary>
    static table_world.Data.Values Running(Journey journey, long stage)
    {
        Refusal.If(journey.Running == 0 || journey.Running != stage);
        return table_world.Data.GetItem(journey.Running) ?? throw new Refusal(eResult.TableError);
    }

    public static ResAdventureStageFinish Finish(Player player, ReqAdventureStageFinish request)
    {
        var journey = player.Own<Journey>();
        var stage = Running(journey, request.stage_key);
        var team = player.MonstersOf(request.deck_sid);
        // Cleared for a loss as well as a win, so one start allows one finish and a repeated
        // report is refused.
        journey.Running = 0;
        player.Own<Record>().adventure_play_count++;
        // A gain of 0 leaves nothing to earn but still yields the entries that the reply needs for
        // the team.
        if (!request.win) return new() { character_level = player.Profile.Level, upgrade_roraz_list = [.. team.Select(monster => player.GainExp(monster, 0))] };

        // The reported time is the time left, and it is held between 0 and the stage's limit so
        // that the stars and score stay in range.
        int limit = stage._game_time / 100, left = (int)Math.Clamp(request.battle_time, 0, limit);
        var record = journey.Stages.Find(record => record.stage_key == stage._key);
        // Half of the limit left gives 3 stars, a quarter 2, less 1. With a limit of 180, that
        // means 90 or more, 45 to 89, and below 45.
        var reply = new ResAdventureStageFinish
        {
            is_first_clear = record == null,
            receive_star = left * 2 >= limit ? 3 : left * 4 >= limit ? 2 : 1,
            receive_coin = player.Boosted(stage._clear_coin, GOODS_TYPE_BOOSTER_BATTLE),
            receive_exp = player.Boosted(stage._clear_exp, GOODS_TYPE_BOOSTER_EXP),
            receive_kolva = record == null ? SystemValues.FirstClearKolva : 0,
        };
        // The score starts at the full limit, the worst possible, so that the minimum below takes
        // this first time.
        if (record == null) journey.Stages.Add(record = new() { sid = player.World.NewSid(), account_sid = player.Sid, stage_key = stage._key, clear_flag = 1, score = limit });
        record.star = Math.Max(record.star, reply.receive_star);
        // The score is the time used, and lower is better: 100 left of 180 gives 80. Stars and
        // time are kept separately, so they may come from different runs.
        record.score = Math.Min(record.score, limit - left);
        record.update_time = Player.Text(player.Now);

        player.Add(GOODS_TYPE_COIN, reply.receive_coin);
        player.Add(GOODS_TYPE_KOLVA, reply.receive_kolva);
        player.GainExp(reply.receive_exp);
        player.Did(Deed.StageCleared);
        // Read after the player has gained the experience, so that a new level shows in the reply.
        reply.character_level = player.Profile.Level;
        reply.upgrade_roraz_list = [.. team.Select(monster => player.GainExp(monster, reply.receive_exp))];

        var prizes = player.Reward(stage._clear_reward_key);
        reply.receive_reward_list.Add(prizes);
        reply.update_item_list = prizes.item_list;
        reply.update_roraz_list = prizes.roraz_list;
        return reply;
    }

    /// <summary>The present for enough stars comes by mail, once.</summary>
    public static ResAdventureReceiveReward TakeStarReward(Player player, ReqAdventureReceiveReward request)
    {
        var journey = player.Own<Journey>();
        Refusal.If(journey.TookStarReward, eResult.AdventureDuplicateStarReward);
        // Each stage counts with its best stars, so playing one again adds only what it improves.
        Refusal.If(journey.Stages.Sum(record => record.star) < SystemValues.StarsForPresent);
        journey.TookStarReward = true;
        return new() { mailboxVo = player.SendMail(AccountMailboxVO.MAILBOX_TYPE_NORMAL_REWARD_STAGE_STAR, AccountMailboxVO.MAILBOX_ITEM_TYPE_ITEM, SystemValues.StarPresent, 1) };
    }
}
