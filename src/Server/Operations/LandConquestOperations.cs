using Game;

namespace Server.Operations;

/// <summary>
/// Winning an area: the challenge, and the tree or tower that takes it. The battle against Diri on free land is not
/// booked.
/// </summary>
static class LandConquestOperations
{
    public static ResKingInfo Guards(Player player, ReqKingInfo request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        return new()
        {
            kingArea = land.Area(), kingAreaJoin = land.IsPublic ? land.Square() : new(), zoneArea = land.Zone,
            deck_vo = land.Guards(),
        };
    }

    /// <summary>A challenge costs coins, and only who has a seed to plant afterwards may make it.</summary>
    public static ResKingBattleStart Start(Player player, ReqKingBattleStart request)
    {
        var land = Land.Underfoot(player, new(request.king_area_x, request.king_area_y));
        var holder = land.Holder ?? throw new Refusal(eResult.KingNotZoneTree);
        Refusal.If(land.Tenure.Seat != request.zoneobj_sid, eResult.KingNotEqualTree);
        Refusal.If(land.IsMine || land.IsHidden, eResult.KingNotBattleStatusNormal);
        Refusal.If(land.IsBeaten, eResult.KingBattleGuardTime);
        Refusal.If(!land.IsPublic && player.CountOf(Attack_Item.Seed) == 0, eResult.KingNotinventoryTree);
        // else it would be drawn anew under the fight, at midnight or when somebody new settles near
        land.StayFor(TimeSpan.FromMinutes(SystemValues.GuardMinutes));
        player.BeginBattle(EBattleType.BrakkaGo, land.Tenure.Seat);
        player.Stake(AccountMailboxVO.MAILBOX_ITEM_TYPE_COIN, SystemValues.ChallengeCoins);
        var kings = LandRanking.Of(player, ELandRanking.BrakkaKing, player.Today);
        return new()
        {
            useKingBattleCoin = SystemValues.ChallengeCoins, king_my_ranking = kings.Mine.AsKing(),
            king_ranking = kings.Of(holder).AsKing(),
        };
    }

    /// <summary>
    /// Of two who challenge at the same time the first to win keeps the right to plant, and a tree that its holder has
    /// hidden meanwhile is safe. Who comes too late is shown how the area stands, and a win has cost nothing.
    /// </summary>
    [Report]
    public static ResKingBattleFinish Finish(Player player, ReqKingBattleFinish request)
    {
        var land = new Land(player, request.king_area_x, request.king_area_y);
        Refusal.If(Thing.TileOf(request.zoneobj_sid) != land.Tile, eResult.KingNotEqualTree);
        player.EndBattle(EBattleType.BrakkaGo, request.zoneobj_sid, request.win ? 1 : 0);
        if (land.Tenure.Seat != request.zoneobj_sid || land.IsBeaten || request.win && land.IsHidden)
        {
            int back = request.win ? SystemValues.ChallengeCoins : 0;
            player.Add(AccountGoodsVO.GOODS_TYPE_COIN, back);
            return new() { kingarea = land.Area(), coins_back = back };
        }
        if (request.win) land.Yield(player, TimeSpan.FromMinutes(SystemValues.GuardMinutes));
        else land.Repel(player);
        return new() { kingarea = land.Area() };
    }

    public static ResKingTreePlant Plant(Player player, ReqKingTreePlant request)
    {
        var land = Claim(player, AreaTile.At(request.latitude, request.longitude));
        Refusal.If(land.IsPublic, eResult.NotLocationObjectOrTree);
        land.HandTo(player, request.deck_index, request.latitude, request.longitude);
        return new()
        {
            use_item_list = [Sow(player)], area_name = land.Name, kingArea = land.Area(), tree_sid = land.Tenure.Seat,
            deck_index = request.deck_index,
        };
    }

    public static ResKingRandmarkPlant TakeTower(Player player, ReqKingRandmarkPlant request)
    {
        var land = Claim(player, new(request.area_x, request.area_y));
        var tower = land.Find(request.randmark_sid) is { Kind: Thing.Tower } found ? found : throw new Refusal(eResult.KingNotZoneTree);
        land.HandTo(player, request.deck_index, tower.Lat, tower.Lon);
        return new() { kingAreaJoin = land.Square() };
    }

    /// <summary>The area under the player's feet, if they may take it now.</summary>
    static Land Claim(Player player, AreaTile tile)
    {
        var land = Land.Underfoot(player, tile);
        land.CheckClaim();
        return land;
    }

    /// <summary>A tree in another's area needs neither battle nor guards, so a player has only a few.</summary>
    public static ResKingNormalTreePlant Join(Player player, ReqKingNormalTreePlant request)
    {
        var land = Land.Underfoot(player, AreaTile.At(request.lat, request.lon));
        Refusal.If(land.Holder == null || land.Tenure.Seat != request.king_tree_sid, eResult.KingNotEqualTree);
        Refusal.If(player.Read<Holdings>().Joined.Count >= SystemValues.MostFamilyTrees, eResult.KingAreaAlreadyFamily);
        return new() { tree_sid = land.Admit(player, request.lat, request.lon).Sid, use_item_list = [Sow(player)], area_name = land.Name };
    }

    static AccountInventoryVO Sow(Player player)
    {
        Refusal.If(player.CountOf(Attack_Item.Seed) == 0, eResult.KingNotinventoryTree);
        player.Own<Record>().use_kolva_tree_count++;
        return player.TakeItem(Attack_Item.Seed, 1);
    }
}
