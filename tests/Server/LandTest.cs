/*
 * Prepares a world for tests about land and offers the steps that they share. The constructor lets
 * Mara join, fixes the seed, makes home her home and keeps the surrounding map in around, from
 * which OwnedArea and the tests pick targets. To win land, a player sends a ChallengeRequest, lets
 * time pass and sends an EndRequest, as Beat does, and then plants a tree there to become the
 * owner. The helpers act for the player who is logged in, except LandMails, which takes the id of
 * the reader.
 */
using Game;
using Server;

namespace Tests.Server;

/// <summary>A player with a home in a world with a fixed seed, and the steps to win land.</summary>
public abstract class LandTest : ServerTest
{
    protected const int Seed = 7000005, Hammer = 2200023;

    // types of mails about land
    protected const int GuardsHeld = AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_SUCCESS;
    protected const int GuardsBeaten = AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL;
    protected const int RemovedByAreaOwner = AccountMailboxVO.MAILBOX_TYPE_KING_FAMILY_OUT_OWNER;
    protected const int TreeDestroyed = AccountMailboxVO.MAILBOX_TYPE_KING_FAMILY_OUT_DESTROY;
    protected const int LastHarvest = AccountMailboxVO.MAILBOX_TYPE_KING_BATTLE_DEFENSE_FAIL_REWARD;

    // conditions and a status of areas
    protected const int Public = (int)EAreaType.Public, Private = (int)EAreaType.Private;
    protected const int GuardsAreBeaten = (int)EAreaStatus.OwnerChange;

    private protected static readonly AreaTile home = new(27938, 12693);

    /// <summary>The 13 × 13 areas around home, as they were at first.</summary>
    protected readonly ResKingMainInfo around;

    protected LandTest()
    {
        JoinAtHome("Mara");
        // Set before the first map is loaded, so that whatever depends on the seed is the same in
        // each run.
        Arrange(player => player.World.Edit<Calendar>(0).Seed = 1);
        LoadMap(0); // the first area that the player loads becomes their home
        around = LoadMap(6);
    }

    protected void JoinAtHome(string name)
    {
        Join(name);
        Ask(new ReqKingDeckList());
        MoveTo(home);
    }

    /// <summary>
    /// Asks for one row at a time and joins the answers: radius 6 takes 13 requests for 13 areas
    /// each, and radius 0 asks for home alone.
    /// </summary>
    protected ResKingMainInfo LoadMap(int radius)
    {
        var all = new ResKingMainInfo();
        for (int y = home.Y - radius; y <= home.Y + radius; y++)
        {
            var request = new ReqKingMainInfo
            {
                start_x = home.X - radius, start_y = y, end_x = home.X + radius, end_y = y,
            };
            var row = Ask(request).data;
            all.kingArea.AddRange(row.kingArea);
            all.zoneArea.AddRange(row.zoneArea);
        }
        return all;
    }

    private protected static AreaTile TileOf(KingAreaVO area) => new(area.area_x, area.area_y);

    /// <summary>
    /// Searches the map as it was loaded in the constructor, so later changes of owner are not
    /// seen. It throws if no area fits.
    /// </summary>
    private protected AreaTile OwnedArea(Predicate<KingAreaVO>? condition = null) =>
        TileOf(around.kingArea.First(area => area.area_condition == Private && (condition?.Invoke(area) ?? true)));

    private protected ResKingAreaInfo Info(AreaTile tile) =>
        Ask(new ReqKingAreaInfo { king_area_x = tile.X, king_area_y = tile.Y }).data;

    private protected KingAreaVO Area(AreaTile tile) => Info(tile).kingarea!;

    /// <summary>Moves the player to an area, as if they had been there for a long time.</summary>
    private protected void MoveTo(AreaTile tile) =>
        Arrange(player => (player.Edit<Walk>().X, player.Edit<Walk>().Y) = tile);

    private protected ReqKingTreePlant PlantRequest(AreaTile tile, int deck = 1)
    {
        MoveTo(tile);
        var (lat, lon) = tile.PointAt(0.1, 0.1);
        return new() { deck_index = deck, latitude = lat, longitude = lon };
    }

    /// <summary>
    /// Moves the player and reads the id of the tree now, so the request goes out of date when the
    /// tree is replaced.
    /// </summary>
    private protected ReqKingBattleStart ChallengeRequest(AreaTile tile)
    {
        MoveTo(tile);
        return new() { king_area_x = tile.X, king_area_y = tile.Y, zoneobj_sid = Area(tile).owner_tree_sid };
    }

    private protected ReqKingBattleFinish EndRequest(AreaTile tile, bool win) =>
        new() { king_area_x = tile.X, king_area_y = tile.Y, zoneobj_sid = Area(tile).owner_tree_sid, win = win };

    /// <summary>
    /// The win only makes the player the next owner; a PlantRequest has to follow.
    /// </summary>
    private protected KingAreaVO Beat(AreaTile tile)
    {
        Ask(ChallengeRequest(tile));
        PassTime();
        return Ask(EndRequest(tile, true)).data.kingarea;
    }

    protected void WaitHours(double hours) => clock.Time = clock.Time.AddHours(hours);

    protected List<AccountMailboxVO> LandMails(long reader)
    {
        List<AccountMailboxVO> mails = [];
        server.RunTransaction(reader, player =>
            mails = player.Read<Mailbox>().List
                .FindAll(mail => mail.mailbox_type is >= GuardsHeld and <= TreeDestroyed or LastHarvest));
        return mails;
    }
}
