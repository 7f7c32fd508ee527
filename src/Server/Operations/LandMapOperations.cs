using Game;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>The map of areas.</summary>
static class LandMapOperations
{
    /// <summary>The most tiles in a request. The map lists 5 × 5, and sends 121 × 121 to count 120 × 120.</summary>
    const int MaxListed = 64, MaxCounted = 121 * 121;

    [ForNameless]
    public static ResKingAreaList MyAreas(Player player, ReqKingAreaList request)
    {
        var lands = Land.Of(player);
        return new()
        {
            kingareaList =
            [
                .. lands.Where(land => !land.IsPublic).Select(land => land.AreaRecord()),
                .. player.Read<Holdings>().Joined.Select(tile => new Land(player, tile).AreaRecord()),
            ],
            kingareajoinList = [.. lands.Where(land => land.IsPublic).Select(land => land.SquareRecord())],
        };
    }

    /// <summary>
    /// Returns the areas of a block that have an owner, and its squares. The middle of the first block that a player
    /// loads becomes their home.
    /// </summary>
    [ForNameless]
    public static ResKingMainInfo Block(Player player, ReqKingMainInfo request)
    {
        CheckSize(request.start_x, request.start_y, request.end_x, request.end_y, MaxListed);
        var x = (request.start_x + request.end_x) / 2;
        var y = (request.start_y + request.end_y) / 2;
        if (x is >= 0 and < AreaTile.TilesPerSide && y is >= 0 and < AreaTile.TilesPerSide)
            Land.TrySetHome(player, new(x, y));
        var reply = new ResKingMainInfo();
        foreach (var land in Land.Block(player, request.start_x, request.start_y, request.end_x, request.end_y))
        {
            if (land.Owner != null) reply.kingArea.Add(land.AreaRecord());
            if (land.IsPublic) reply.zoneArea.Add(land.ZoneRecord);
        }
        return reply;
    }

    /// <summary>
    /// Counts the areas around the middle of a block: 30 × 30 for a block of 31 × 31 tiles. The request gives the
    /// block in tiles of half the size.
    /// </summary>
    public static ResKingAreaSummeryInfo Overview(Player player, ReqKingAreaSummeryInfo request)
    {
        CheckSize(request.start_x, request.start_y, request.end_x, request.end_y, MaxCounted);
        var counts = new KingAreaSummeryInfoVO();
        var wide = request.end_x - request.start_x;
        var high = request.end_y - request.start_y;
        var west = (request.start_x + wide / 2 >> 1) - wide / 2;
        var north = (request.start_y + high / 2 >> 1) - high / 2;
        foreach (var land in Land.Block(player, west, north, west + wide - 1, north + high - 1))
        {
            counts.brakka_count++;
            if (land.Owner != null) counts.king_brakka_count++;
            if (land.IsMine) counts.my_brakka_count++;
            if (land.TreeOf(player.Sid) != null) counts.my_kolva_tree_count++;
            counts.kolva_tree_count += land.Things.Count(thing => thing.Kind == Thing.Tree);
        }
        counts.not_king_brakka_count = counts.brakka_count - counts.king_brakka_count;
        return new() { kingAreaSummeryInfoVo = counts };
    }

    /// <summary>Refuses blocks that are too large. Each number is checked alone first, to avoid an overflow.</summary>
    static void CheckSize(long west, long north, long east, long south, int maxTiles)
    {
        const int MaxCoordinate = 4 * AreaTile.TilesPerSide;
        bool IsOutside(long coordinate) => Math.Abs(coordinate) > MaxCoordinate;
        RefusedException.ThrowIf(IsOutside(west) || IsOutside(north) || IsOutside(east) || IsOutside(south));
        RefusedException.ThrowIf(west > east || north > south || (east - west + 1) * (south - north + 1) > maxTiles);
    }

    public static ResKingAreaInfo Area(Player player, ReqKingAreaInfo request)
    {
        var land = (request.latitude, request.longitude) == (0, 0)
            ? new Land(player, request.king_area_x, request.king_area_y)
            : new Land(player, AreaTile.At(request.latitude, request.longitude));
        return new()
        {
            call_flag = request.call_flag, zoneArea = land.ZoneRecord, kingarea = land.AreaRecord(),
            accountAreaZoneObj = land.ThingRecords(),
            king_area_join = land.IsPublic ? land.SquareRecord() : null, king_area_join_detail = land.SquareTiles(),
            userRoraz = land.DirisTeam(),
        };
    }

    /// <summary>
    /// Moves the view to another place. That costs Kolva unless the player is there, which only the client knows, or
    /// owns the area.
    /// </summary>
    public static ResKingMapViewMove Move(Player player, ReqKingMapViewMove request)
    {
        var land = new Land(player, AreaTile.At(request.latitude, request.longitude));
        if (request.use_value != 0 && !land.IsMine)
        {
            player.Pay(GOODS_TYPE_KOLVA, SystemValues.FarVisitPrice);
            player.Edit<Walk>().Fare += SystemValues.FarVisitPrice;
        }
        return new() { latitude = request.latitude, longitude = request.longitude };
    }

    /// <summary>
    /// Sends a guide, a monster that shows the way to the tree or tower and does not come back. The player gets its
    /// option cards back. Refuses if the area cannot be challenged now.
    /// </summary>
    public static ResKingUseRoraz SendGuide(Player player, ReqKingUseRoraz request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        var guide = player.Monster(request.roraz_inven_sid);
        int guideKind = land.IsPublic ? UIPopupBrakkaSpecifiedRoraz.TowerGuide : UIPopupBrakkaSpecifiedRoraz.TreeGuide;
        RefusedException.ThrowIf(TableManager.GetRoraz(guide.roraz_key)?._base_roraz != guideKind);
        RefusedException.ThrowIf(guide.lock_flag != 0 || player.DeckMembers().Contains(guide.sid));
        RefusedException.ThrowIf(land.IsHidden, eResult.KingNotBattleStatusNormal);
        RefusedException.ThrowIf(land.IsBeaten, eResult.KingBattleGuardTime);
        player.Pay(GOODS_TYPE_KOLVA, land.IsPublic ? SystemValues.TowerGuidePrice : SystemValues.TreeGuidePrice);
        return new()
        {
            use_item_list =
                [.. player.ReleaseMonster(guide).SelectMany(card => player.AddItem(card, 1).update_list_item)],
            accountZoneObj = land.ThingRecords(),
        };
    }
}
