using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The altar.</summary>
static class AltarOperations
{
    public static ResAltarGetInfo Info(Player player, ReqAltarGetInfo request) => new()
    {
        ranking = Altar.Ranking(player).FindIndex(other => other.Sid == player.Sid) + 1,
        alter_point = player.AltarPoint,
        rankingPvpAltarKey = Altar.Grade(player.AltarPoint),
        mana_bit = player.Count(GOODS_TYPE_MANABIT),
        ticket = player.Count(GOODS_TYPE_ALTAR_TICKET),
        ticket_max = player.Most(GOODS_TYPE_ALTAR_TICKET),
        find_count = (int)player.Count(GOODS_TYPE_ALTAR_FIND_COUNT),
        my_abs_rank = AbsoluteRanking.PlaceOf(player),
    };
}
