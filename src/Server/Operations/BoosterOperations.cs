using Game;

namespace Server.Operations;

static class BoosterOperations
{
    /// <summary>Each booster lasts an hour, from the end of the one before if that still runs.</summary>
    public static ResAccountUseBooster Use(Player player, ReqAccountUseBooster request)
    {
        var kind = new CBaseItem(request.use_item_key, 0).eBoostType;
        Refusal.If(kind == EBoostType.MAX || request.use_item_count < 1);
        bool isLesson = Road.Learn(player, EGrowthLesson.Booster); // which nobody can leave: it takes nothing
        var stack = player.TakeItem(request.use_item_key, request.use_item_count - (isLesson ? 1 : 0));
        int boost = AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP + (int)kind;
        int before = player.BoostSeconds(boost);
        player.Boost(boost, TimeSpan.FromHours(request.use_item_count));
        if (kind == EBoostType.Making) MakingOperations.SpeedUp(player, before);
        return new() { use_item_list = [stack] };
    }
}
