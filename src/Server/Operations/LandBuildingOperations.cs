using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Buildings. They strengthen their owner's monsters. Anybody can build in a private area.</summary>
static class LandBuildingOperations
{
    [KeyOf<table_item>] const int Hammer = 2200023;

    /// <summary>
    /// If an area has this many things, only its owner can build more, up to twice as many. Otherwise strangers could
    /// fill all cells, and everybody who loads the area would have to load all of it.
    /// </summary>
    const int MaxThings = 128;

    public static ResKingObjectPlant Build(Player player, ReqKingObjectPlant request)
    {
        var land = Land.AtPlayer(player, AreaTile.At(request.lat, request.lon));
        var row = table_decoopt.Data.GetItem(request.decoopt_key) is { _key: < Building.FirstTower } sold
            ? sold
            : throw new RefusedException(eResult.TableError);
        int owned = land.Things.Count(thing => thing.Kind == Thing.Building && thing.Owner == player.Sid);
        RefusedException.ThrowIf(owned >= SystemValues.MaxBuildings, eResult.NotLocationObjectOrTree);
        RefusedException.ThrowIf(land.Things.Count >= (land.IsMine ? 2 * MaxThings : MaxThings),
            eResult.NotLocationObjectOrTree);
        var building = land.AddThing(Thing.Building, player.Sid, request.lat, request.lon);
        building.Key = row._key;
        building.Angle = request.deploy_angle_y % 360;
        player.Pay(Player.GoodsKey(Building.PriceType(row)), row._price_value);
        player.Edit<Record>().set_object_count++;
        return new() { object_sid = building.Sid };
    }

    public static ResKingObjectUpdate Rotate(Player player, ReqKingObjectUpdate request)
    {
        var (land, building) = EditBuilding(player, request.sid);
        building.Angle = request.deploy_angle_y % 360;
        return new() { updateZoneObj = [land.ThingRecord(building)] };
    }

    public static ResKingObjectChangeName Rename(Player player, ReqKingObjectChangeName request)
    {
        var building = EditBuilding(player, request.zoneObjectSid).Building;
        LandCareOperations.PayForName(player, request.objectName, building.Renames, SystemValues.ObjectNamePrice);
        building.Renames++;
        building.Name = request.objectName;
        return new() { after_deploy_name = building.Name };
    }

    /// <summary>Removes a building. The area's owner can also remove those of others.</summary>
    public static ResKingObjectDestroy TakeDown(Player player, ReqKingObjectDestroy request)
    {
        var (land, building) = EditBuilding(player, request.zoneObjectSid, allowAreaOwner: true);
        land.Remove(building);
        if (building.Owner != player.Sid) Refund(player, land, building);
        return new() { zoneObj = land.ThingRecord(building), use_item_list = [player.TakeItem(Hammer, 1)] };
    }

    /// <summary>Mails the owner of a building that the area's owner has removed, and refunds its price.</summary>
    static void Refund(Player player, Land land, Thing building)
    {
        var mail = land.SendNews(
            player.Find(building.Owner), AccountMailboxVO.MAILBOX_TYPE_KING_FAMILY_OUT_OWNER, player);
        if (mail is null || table_decoopt.Data.GetItem(building.Key) is not { } sold) return;
        mail.mailbox_item_key = sold._key;
        mail.mailbox_item_type = sold._price_type;
        mail.mailbox_item_value = sold._price_value;
    }

    static (Land Land, Thing Building) EditBuilding(Player player, long sid, bool allowAreaOwner = false)
    {
        var land = Land.OfThing(player, sid);
        var building = land.Find(sid) is { Kind: Thing.Building } found
            ? found
            : throw new RefusedException(eResult.NotExist);
        RefusedException.ThrowIf(building.Owner != player.Sid && !(allowAreaOwner && land.IsMine),
            eResult.KingNotPermission);
        return (land.Edit(), building);
    }
}
