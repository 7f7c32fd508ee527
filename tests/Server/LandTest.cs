using Game;
using Server;

namespace Tests.Server;

/// <summary>A player at home in a world that is the same each time, and the steps by which land is won.</summary>
public abstract class LandTest : ServerTest
{
    protected const int Seed = 7000005, Hammer = 2200023;

    private protected static readonly AreaTile home = new(27938, 12693);

    /// <summary>The 13 × 13 areas around home, as the player found them.</summary>
    protected readonly ResKingMainInfo around;

    protected LandTest()
    {
        Enter("Mara");
        Arrange(player => player.World.Edit<Calendar>(0).Seed = 1);
        Look(0); // the first place that they see becomes their home
        around = Look(6);
    }

    protected void Enter(string name)
    {
        Join(name);
        Ask(new ReqKingDeckList());
        StandIn(home);
    }

    protected ResKingMainInfo Look(int reach)
    {
        var all = new ResKingMainInfo();
        for (int y = home.Y - reach; y <= home.Y + reach; y++)
        {
            var row = Ask(new ReqKingMainInfo { start_x = home.X - reach, start_y = y, end_x = home.X + reach, end_y = y }).data;
            all.kingArea.AddRange(row.kingArea);
            all.zoneArea.AddRange(row.zoneArea);
        }
        return all;
    }

    private protected static AreaTile TileOf(KingAreaVO area) => new(area.area_x, area.area_y);

    private protected AreaTile Held(Predicate<KingAreaVO>? wish = null) =>
        TileOf(around.kingArea.First(area => area.area_condition == 2 && (wish?.Invoke(area) ?? true)));

    private protected ResKingAreaInfo Info(AreaTile tile) => Ask(new ReqKingAreaInfo { king_area_x = tile.X, king_area_y = tile.Y }).data;

    private protected KingAreaVO Area(AreaTile tile) => Info(tile).kingarea!;

    /// <summary>The player has been in that area for a long time.</summary>
    private protected void StandIn(AreaTile tile) => Arrange(player => (player.Edit<Walk>().X, player.Edit<Walk>().Y) = tile);

    private protected ReqKingTreePlant Planting(AreaTile tile, int deck = 1)
    {
        StandIn(tile);
        var (lat, lon) = tile.PointAt(0.1, 0.1);
        return new() { deck_index = deck, latitude = lat, longitude = lon };
    }

    private protected ReqKingBattleStart Challenge(AreaTile tile)
    {
        StandIn(tile);
        return new() { king_area_x = tile.X, king_area_y = tile.Y, zoneobj_sid = Area(tile).owner_tree_sid };
    }

    private protected ReqKingBattleFinish End(AreaTile tile, bool win) =>
        new() { king_area_x = tile.X, king_area_y = tile.Y, zoneobj_sid = Area(tile).owner_tree_sid, win = win };

    private protected KingAreaVO Beat(AreaTile tile)
    {
        Ask(Challenge(tile));
        Fight();
        return Ask(End(tile, true)).data.kingarea;
    }

    protected void Wait(double hours) => clock.Time = clock.Time.AddHours(hours);

    protected List<AccountMailboxVO> LandMails(long reader)
    {
        List<AccountMailboxVO> mails = [];
        server.RunTransaction(reader, player =>
            mails = player.Read<Mailbox>().List.FindAll(mail => mail.mailbox_type is >= 401 and <= 404 or 416));
        return mails;
    }
}
