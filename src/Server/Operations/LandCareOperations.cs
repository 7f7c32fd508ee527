/*
 * Handles requests about areas that a player holds or has a tree in. Most methods find the area by
 * tile, by coordinates or by the sid of a thing in it, check its state, and leave the change
 * itself to Land. EditAsOwner stands in front of the changes that are made to Tenure here. Where
 * trees of a family are removed, tax is collected first, because they have earned a part of it.
 * PayForName is shared with the renaming of buildings.
 */
using Game;
using static Game.AccountGoodsVO;
using static Game.AccountMailboxVO;

namespace Server.Operations;

/// <summary>What an owner does with an area: tax, harvest, name, family, and giving it up.</summary>
static class LandCareOperations
{
    /// <summary>Returns the tax of all areas. It is only collected if the request's flag is set.</summary>
    public static ResKingGetTax Tax(Player player, ReqKingGetTax request)
    {
        // Sum goes through all areas at once, so with the flag set, collecting is over before the
        // earnings are read below. With flag 0, Tax is only read and stays where it is.
        int coins = Land.Of(player).Sum(land => request.request_flag != 0 ? land.CollectTax() : land.Tax);
        var earned = player.Read<Holdings>().Earned;
        return new() { getTaxCoin = coins, coin_sum_count = earned.Coins, today_coin_count = earned.CoinsOn(player.Today) };
    }

    /// <summary>Collects the tax of one area.</summary>
    public static ResKingGetReward TaxOfOne(Player player, ReqKingGetReward request) =>
        new() { receive_reward = new Land(player, request.king_area_x, request.king_area_y).CollectTax() };

    /// <summary>
    /// Only reads: uncollected tax is not part of the sums, and nothing is collected by asking. The
    /// rank is the player's own row in the ranking of kings.
    /// </summary>
    public static ResKingMainSumInfo Sums(Player player, ReqKingMainSumInfo request)
    {
        var holdings = player.Read<Holdings>();
        return new()
        {
            kingSumInfoVo = new()
            {
                all_sum_coin = holdings.Earned.Coins,
                sum_coin = holdings.Earned.CoinsOn(player.Today),
                zone_count = holdings.Held.Count,
                rank = LandRanking.Of(player, ELandRanking.BrakkaKing, player.Today).Mine.Rank,
            },
        };
    }

    public static ResKingTreeHarvest Harvest(Player player, ReqKingTreeHarvest request)
    {
        // The area follows from the coordinates in the request. A player without a tree there is
        // refused, whoever owns the area.
        var land = new Land(player, AreaTile.At(request.user_latitude, request.user_longitude));
        RefusedException.ThrowIf(land.TreeOf(player.Sid) == null, eResult.NotExist);
        return new() { harvestKolvaCount = land.Harvest() };
    }

    public static ResKingTreeAllHarvest HarvestAll(Player player, ReqKingTreeAllHarvest request)
    {
        var holdings = player.Read<Holdings>();
        // Held are the player's own areas, and Joined those of other owners where the player has
        // planted a family tree. Both count toward the one total in the reply.
        var tiles = holdings.Held.Concat(holdings.Joined);
        return new() { harvestKolvaCount = tiles.Sum(tile => new Land(player, tile).Harvest()) };
    }

    /// <summary>Hides the tree, so that nobody can challenge for the area. Refuses if the guards are beaten.</summary>
    public static ResKingTreeHide Hide(Player player, ReqKingTreeHide request)
    {
        var land = Land.OfThing(player, request.zoneObjectSid).EditAsOwner();
        // The sid may belong to any thing in the area, so it has to be compared with the seat, the
        // tree by which the area is held.
        RefusedException.ThrowIf(land.IsPublic || land.Tenure.Seat != request.zoneObjectSid, eResult.KingNotEqualTree);
        RefusedException.ThrowIf(land.IsBeaten, eResult.KingBattleGuardTime);
        player.Pay(GOODS_TYPE_KOLVA, SystemValues.HideTreePrice);
        // Hiding again extends the time: a tree hidden until 15:00 gets its hours added to 15:00,
        // even if it is only 12:00. If the tree is not hidden, counting starts now, as hours added
        // to a time long past could leave it visible.
        if (!land.IsHidden) land.Tenure.HiddenUntil = player.Now;
        land.Tenure.HiddenUntil = land.Tenure.HiddenUntil.AddHours(SystemValues.HiddenHours);
        return new();
    }

    public static ResKingChangeName Rename(Player player, ReqKingChangeName request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y).EditAsOwner();
        RefusedException.ThrowIf(land.IsPublic);
        PayForName(player, request.name, land.Tenure.Renames, SystemValues.AreaNamePrice);
        // Has to be read before Rename, since the reply gives both names.
        string before = land.Name;
        land.Rename(request.name);
        return new() { before_zone_name = before, after_zone_name = land.Name };
    }

    /// <summary>Checks a new name for an area or a building, and takes its price. The first one is free.</summary>
    internal static void PayForName(Player player, string name, int renames, int price)
    {
        const int MaxNameLength = 24;
        // The check comes before the payment, so a refused name costs nothing.
        RefusedException.ThrowIf(!AccountOperations.IsValidName(name, MaxNameLength), eResult.UnServiceNameing);
        // Counts earlier renames: 0 is free, 1 or more costs the full price. The count is only
        // read here; for buildings, the caller raises it.
        if (renames > 0) player.Pay(GOODS_TYPE_KOLVA, price);
    }

    /// <summary>
    /// Withdrawing the permission also removes the present family. Granting it changes nothing but
    /// the flag.
    /// </summary>
    public static ResKingChangeFamilyAgree AllowFamily(Player player, ReqKingChangeFamilyAgree request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y).EditAsOwner();
        RefusedException.ThrowIf(land.IsPublic, eResult.KingNotUseFamily);
        land.Tenure.AllowsFamily = request.agree;
        if (request.agree) return new();
        land.CollectTax(); // before the trees that have earned a part of it are gone
        land.RemoveFamily(MAILBOX_TYPE_KING_FAMILY_OUT_OWNER, player);
        return new();
    }

    public static ResKingChangeFamilyRelease RemoveFromFamily(Player player, ReqKingChangeFamilyRelease request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y).EditAsOwner();
        // An index outside the list gives 0, just like an empty place, so both are refused here.
        RefusedException.ThrowIf(land.Tenure.Family.ElementAtOrDefault(request.family_index) == 0, eResult.NotExist);
        // As in AllowFamily, the tax is collected while the tree still counts.
        land.CollectTax();
        land.RemoveFromFamily(request.family_index, MAILBOX_TYPE_KING_FAMILY_OUT_OWNER, player);
        return new();
    }

    public static ResKingDestroy GiveUp(Player player, ReqKingDestroy request)
    {
        new Land(player, request.king_area_x, request.king_area_y).GiveUp();
        return new();
    }

    /// <summary>
    /// Finds the area by the sid of a thing in it, where GiveUp takes the tile; both then do the
    /// same.
    /// </summary>
    public static ResKingRandmarkDestroy GiveUpTower(Player player, ReqKingRandmarkDestroy request)
    {
        Land.OfThing(player, request.sid).GiveUp();
        return new();
    }
}
