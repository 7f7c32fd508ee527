using Game;

namespace Server.Operations;

/// <summary>
/// Winning an area: the challenge, and then the tree or tower that takes it. A battle against Diri for free land is
/// not booked.
/// </summary>
static class LandConquestOperations
{
    public static ResKingInfo Guards(Player player, ReqKingInfo request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        return new()
        {
            kingArea = land.AreaRecord(), kingAreaJoin = land.IsPublic ? land.SquareRecord() : new(),
            zoneArea = land.ZoneRecord, deck_vo = land.Guards(),
        };
    }

    /// <summary>Starts a challenge. It costs coins; in a private area the player also needs a seed to plant.</summary>
    public static ResKingBattleStart Start(Player player, ReqKingBattleStart request)
    {
        var land = Land.AtPlayer(player, new(request.king_area_x, request.king_area_y));
        var owner = land.Owner ?? throw new RefusedException(eResult.KingNotZoneTree);
        RefusedException.ThrowIf(land.Tenure.Seat != request.zoneobj_sid, eResult.KingNotEqualTree);
        RefusedException.ThrowIf(land.IsMine || land.IsHidden, eResult.KingNotBattleStatusNormal);
        RefusedException.ThrowIf(land.IsBeaten, eResult.KingBattleGuardTime);
        RefusedException.ThrowIf(!land.IsPublic && player.CountItem(Attack_Item.Seed) == 0,
            eResult.KingNotinventoryTree);
        // otherwise it could be regenerated during the battle, at midnight or when a new player gets a home nearby
        land.DelayRegeneration(TimeSpan.FromMinutes(SystemValues.GuardMinutes));
        player.BeginBattle(EBattleType.BrakkaGo, land.Tenure.Seat);
        player.PayForBattle(AccountMailboxVO.MAILBOX_ITEM_TYPE_COIN, SystemValues.ChallengeCoins);
        var kings = LandRanking.Of(player, ELandRanking.BrakkaKing, player.Today);
        return new()
        {
            useKingBattleCoin = SystemValues.ChallengeCoins, king_my_ranking = kings.Mine.ToRankingRecord(),
            king_ranking = kings.RowOf(owner).ToRankingRecord(),
        };
    }

    /// <summary>
    /// Books a challenge. If two players challenge at the same time, only the first to win can take the area; and a
    /// tree that was hidden during the battle is safe. A player who wins too late gets the coins back.
    /// </summary>
    [Report]
    public static ResKingBattleFinish Finish(Player player, ReqKingBattleFinish request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        RefusedException.ThrowIf(Thing.TileOf(request.zoneobj_sid) != land.Tile, eResult.KingNotEqualTree);
        player.EndBattle(EBattleType.BrakkaGo, request.zoneobj_sid, request.win ? 1 : 0);
        if (land.Tenure.Seat != request.zoneobj_sid || land.IsBeaten || request.win && land.IsHidden)
        {
            int refund = request.win ? SystemValues.ChallengeCoins : 0;
            player.Add(AccountGoodsVO.GOODS_TYPE_COIN, refund);
            return new() { kingarea = land.AreaRecord(), coins_back = refund };
        }
        if (request.win) land.MarkBeaten(player, TimeSpan.FromMinutes(SystemValues.GuardMinutes));
        else land.RecordDefence(player);
        return new() { kingarea = land.AreaRecord() };
    }

    public static ResKingTreePlant Plant(Player player, ReqKingTreePlant request)
    {
        var land = Claim(player, AreaTile.At(request.latitude, request.longitude));
        RefusedException.ThrowIf(land.IsPublic, eResult.NotLocationObjectOrTree);
        land.HandTo(player, request.deck_index, request.latitude, request.longitude);
        return new()
        {
            use_item_list = [TakeSeed(player)], area_name = land.Name, kingArea = land.AreaRecord(),
            tree_sid = land.Tenure.Seat, deck_index = request.deck_index,
        };
    }

    public static ResKingRandmarkPlant TakeTower(Player player, ReqKingRandmarkPlant request)
    {
        var land = Claim(player, new(request.area_x, request.area_y));
        var tower = land.Find(request.randmark_sid) is { Kind: Thing.Tower } found
            ? found
            : throw new RefusedException(eResult.KingNotZoneTree);
        land.HandTo(player, request.deck_index, tower.Lat, tower.Lon);
        return new() { kingAreaJoin = land.SquareRecord() };
    }

    /// <summary>Returns the area where the player is, or refuses if they may not take it now.</summary>
    static Land Claim(Player player, AreaTile tile)
    {
        var land = Land.AtPlayer(player, tile);
        land.CheckClaim();
        return land;
    }

    /// <summary>
    /// Plants a tree in the family of another owner's area. That takes neither battle nor guards, so a player can
    /// only have a few.
    /// </summary>
    public static ResKingNormalTreePlant Join(Player player, ReqKingNormalTreePlant request)
    {
        var land = Land.AtPlayer(player, AreaTile.At(request.lat, request.lon));
        RefusedException.ThrowIf(land.Owner == null || land.Tenure.Seat != request.king_tree_sid,
            eResult.KingNotUseFamily); // the client's message for KingNotEqualTree is about fights
        RefusedException.ThrowIf(player.Read<Holdings>().Joined.Count >= SystemValues.MaxFamilyTrees,
            eResult.KingAreaAlreadyFamily);
        return new()
        {
            tree_sid = land.AddToFamily(player, request.lat, request.lon).Sid, use_item_list = [TakeSeed(player)],
            area_name = land.Name,
        };
    }

    static AccountInventoryVO TakeSeed(Player player)
    {
        RefusedException.ThrowIf(player.CountItem(Attack_Item.Seed) == 0, eResult.KingNotinventoryTree);
        player.Edit<Record>().use_kolva_tree_count++;
        return player.TakeItem(Attack_Item.Seed, 1);
    }
}
