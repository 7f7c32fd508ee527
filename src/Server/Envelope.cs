/*
 * Adds to a reply what the client asked for in a list of codes separated by "|", reading it from
 * the player. Goods come first because sending them adds further codes; the loop then fills one
 * field per code. The refresh fields at the end do not depend on the codes.
 */
using Game;
using static Game.AccountGoodsVO;

namespace Server;

/// <summary>The fields around a reply's payload: goods, inventory, timers, and which lists have changed.</summary>
static class Envelope
{
    public static void Fill(ResData reply, string fieldCodes, Player player)
    {
        if (player.Sid == 0) return;
        // A set, so a code that is both requested and added below is handled once. An empty string
        // gives one empty code, which matches no case.
        HashSet<string> codes = [.. fieldCodes.Split('|')];
        // Changed goods are sent even if nobody asked. For example, "i" then becomes i, t, bt, at
        // and st.
        if (player.HasChangedGoods || codes.Contains("g"))
        {
            reply.accountGoodsList = player.AllGoods();
            // with the old start times, the client would add regenerated goods a second time
            codes.UnionWith(["t", "bt", "at", "st"]);
        }
        // The set must be complete by now, since adding to it during the loop would throw. Unknown
        // codes are ignored, and so is "g", which is dealt with above.
        foreach (var code in codes)
            switch (code)
            {
                case "i": reply.resInvenAllList = player.AllInventory(); break;
                case "d": reply.resInvenDeckList = new() { result = eResult.Success, deck_list = player.Read<Decks>().List }; break;
                case "t": reply.resCurrentTime = Player.FormatTime(player.Now); break;
                // In milliseconds, cut to a whole number.
                case "r": reply.resOneDayRemainTime = (long)player.DayLeft.TotalMilliseconds; break;
                case "s": reply.refreshCountShopItem = (int)player.Count(GOODS_TYPE_SHOPITEM_REFRESH_TIME); break;
                case "b": reply.refreshCountBanana = (int)player.Count(GOODS_TYPE_BANANA_REFRESH_TIME); break;
                case "bt": reply.resBananaStartTime = player.RegenerationStart(GOODS_TYPE_BANANA); break;
                case "at": reply.resAltarTicketStartTime = player.RegenerationStart(GOODS_TYPE_ALTAR_TICKET); break;
                case "st": reply.resStaminaStartTime = player.RegenerationStart(GOODS_TYPE_ATTACK_STAMINA); break;
                case "sr": reply.shopRating = 0; break;
            }
        var profile = player.ProfileOrBlank;
        reply.refresh_mailbox = profile.NewChanges(ERefreshType.MAIL);
        reply.refresh_friend = profile.NewChanges(ERefreshType.FRIEND);
        reply.refresh_dictionary = profile.NewChanges(ERefreshType.DIC_RORAZ);
    }
}
