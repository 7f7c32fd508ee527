using Game;
using QZO.TBL;

namespace Server.Operations;

/// <summary>Buildings. Anybody may set them up in a private area, where they strengthen their owner's monsters.</summary>
static class LandBuildingOperations
{
    [KeyOf<table_item>] const int Hammer = 2200023;

    /// <summary>
    /// Where so many things stand only the holder builds on, up to twice as many: strangers together could else leave
    /// no cell free, and everybody who looks at the area is told of each thing.
    /// </summary>
    const int MostThings = 128;

    public static ResKingObjectPlant Build(Player player, ReqKingObjectPlant request)
    {
        var land = Land.Underfoot(player, AreaTile.At(request.lat, request.lon));
        var row = table_decoopt.Data.GetItem(request.decoopt_key) is { _key: < Building.FirstTower } sold
            ? sold
            : throw new Refusal(eResult.TableError);
        Refusal.If(land.Things.Count(thing => thing.Kind == Thing.Building && thing.Owner == player.Sid) >= SystemValues.MostBuildings,
            eResult.NotLocationObjectOrTree);
        Refusal.If(land.Things.Count >= (land.IsMine ? 2 * MostThings : MostThings), eResult.NotLocationObjectOrTree);
        var building = land.SetUp(Thing.Building, player.Sid, request.lat, request.lon);
        building.Key = row._key;
        building.Angle = request.deploy_angle_y % 360;
        player.Pay(Player.Counter(Building.PricedIn(row)), row._price_value);
        player.Own<Record>().set_object_count++;
        return new() { object_sid = building.Sid };
    }

    public static ResKingObjectUpdate Turn(Player player, ReqKingObjectUpdate request)
    {
        var (land, building) = Own(player, request.sid);
        building.Angle = request.deploy_angle_y % 360;
        return new() { updateZoneObj = [land.Record(building)] };
    }

    public static ResKingObjectChangeName Rename(Player player, ReqKingObjectChangeName request)
    {
        var building = Own(player, request.zoneObjectSid).Building;
        LandCareOperations.PayForName(player, request.objectName, building.Renames++, SystemValues.ObjectNamePrice);
        return new() { after_deploy_name = building.Name = request.objectName };
    }

    /// <summary>The area's holder may also take down what others have built.</summary>
    public static ResKingObjectDestroy TakeDown(Player player, ReqKingObjectDestroy request)
    {
        var (land, building) = Own(player, request.zoneObjectSid, orAsHolder: true);
        land.Remove(building);
        if (building.Owner != player.Sid) PayBack(player, land, building);
        return new() { zoneObj = land.Record(building), use_item_list = [player.TakeItem(Hammer, 1)] };
    }

    /// <summary>Whose building had to go is told what it was, and gets its price back.</summary>
    static void PayBack(Player player, Land land, Thing building)
    {
        var news = land.Tell(player.Find(building.Owner), AccountMailboxVO.MAILBOX_TYPE_KING_FAMILY_OUT_OWNER, player);
        if (news is null || table_decoopt.Data.GetItem(building.Key) is not { } sold) return;
        news.mailbox_item_key = sold._key;
        news.mailbox_item_type = sold._price_type;
        news.mailbox_item_value = sold._price_value;
    }

    static (Land Land, Thing Building) Own(Player player, long sid, bool orAsHolder = false)
    {
        var land = Land.Around(player, sid);
        var building = land.Find(sid) is { Kind: Thing.Building } found ? found : throw new Refusal(eResult.NotExist);
        Refusal.If(building.Owner != player.Sid && !(orAsHolder && land.IsMine), eResult.KingNotPermission);
        return (land.Change(), building);
    }
}
