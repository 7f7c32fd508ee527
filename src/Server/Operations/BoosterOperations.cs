using Game;

namespace Server.Operations;

static class BoosterOperations
{
    /// <summary>Each booster lasts an hour, from the end of the one before if that still runs.</summary>
    public static ResAccountUseBooster Use(Player player, ReqAccountUseBooster request)
    {
        var kind = new CBaseItem(request.use_item_key, 0).eBoostType;
        Refusal.If(kind == EBoostType.MAX || request.use_item_count < 1);
        var stack = player.TakeItem(request.use_item_key, request.use_item_count);
        int boost = AccountGoodsVO.GOODS_TYPE_BOOSTER_EXP + (int)kind;
        int before = player.BoostSeconds(boost);
        player.Boost(boost, TimeSpan.FromHours(request.use_item_count));
        if (kind == EBoostType.Making) MakingOperations.SpeedUp(player, before);
        Road.Learn(player, EGrowthLesson.Booster);
        return new() { use_item_list = [stack] };
    }
}
