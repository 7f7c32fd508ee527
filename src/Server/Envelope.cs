using Game;

namespace Server;

/// <summary>What replies carry about the player besides their payload.</summary>
static class Envelope
{
    public static void Fill(ResData reply, string asked, Player player)
    {
        if (player.Sid == 0) return;
        HashSet<string> codes = [.. asked.Split('|')];
        if (player.HasTraded || codes.Contains("g"))
        {
            reply.accountGoodsList = player.AllGoods();
            codes.UnionWith(["t", "bt", "at", "st"]); // or the client would add again what has grown since it last heard these times
        }
        foreach (var code in codes)
            switch (code)
            {
                case "i": reply.resInvenAllList = player.AllInventory(); break;
                case "d": reply.resInvenDeckList = new() { result = eResult.Success, deck_list = player.Read<Decks>().List }; break;
                case "t": reply.resCurrentTime = Player.Text(player.Now); break;
                case "r": reply.resOneDayRemainTime = (long)player.DayLeft.TotalMilliseconds; break;
                case "s": reply.refreshCountShopItem = (int)player.Count(AccountGoodsVO.GOODS_TYPE_SHOPITEM_REFRESH_TIME); break;
                case "b": reply.refreshCountBanana = (int)player.Count(AccountGoodsVO.GOODS_TYPE_BANANA_REFRESH_TIME); break;
                case "bt": reply.resBananaStartTime = player.GrowsSince(AccountGoodsVO.GOODS_TYPE_BANANA); break;
                case "at": reply.resAltarTicketStartTime = player.GrowsSince(AccountGoodsVO.GOODS_TYPE_ALTAR_TICKET); break;
                case "st": reply.resStaminaStartTime = player.GrowsSince(AccountGoodsVO.GOODS_TYPE_ATTACK_STAMINA); break;
                case "sr": reply.shopRating = 0; break;
            }
        var profile = player.Card;
        reply.refresh_mailbox = profile.NewChanges(ERefreshType.MAIL);
        reply.refresh_friend = profile.NewChanges(ERefreshType.FRIEND);
        reply.refresh_dictionary = profile.NewChanges(ERefreshType.DIC_RORAZ);
    }
}
