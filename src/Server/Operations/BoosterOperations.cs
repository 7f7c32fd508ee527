using Game;

namespace Server.Operations;

static class BoosterOperations
{
    /// <summary>Uses boosters. Each lasts an hour, and extends one that is still active.</summary>
    public static ResAccountUseBooster Use(Player player, ReqAccountUseBooster request)
    {
        var kind = new CBaseItem(request.use_item_key, 0).eBoostType;
        RefusedException.ThrowIf(kind == EBoostType.MAX || request.use_item_count < 1);
        // the lesson's booster is free, because the player cannot leave the lesson
        bool isLesson = LessonProgress.BookStep(player, EGrowthLesson.Booster);
        var stack = player.TakeItem(request.use_item_key, request.use_item_count - (isLesson ? 1 : 0));
        int boost = AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP + (int)kind;
        int before = player.BoostSeconds(boost);
        player.Boost(boost, TimeSpan.FromHours(request.use_item_count));
        if (kind == EBoostType.Making) MakingOperations.SpeedUp(player, before);
        return new() { use_item_list = [stack] };
    }
}
