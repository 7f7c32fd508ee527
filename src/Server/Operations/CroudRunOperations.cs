using Game;
using QZO.TBL;
using static Game.AccountGoodsVO;

namespace Server.Operations;

/// <summary>A run through the Croud Castle, room by room. The server decides who defends a room.</summary>
static class CroudRunOperations
{
    /// <summary>Types of items that can be used during a run: potions and scrolls.</summary>
    const int FirstBattleItem = 80, LastBattleItem = 82;

    /// <summary>The row of the castle in the table of stages, with its time limit and price of a revival.</summary>
    internal static table_world.Data.Values Arena =>
        table_world.Data._list.Find(stage => stage._type_1 == (int)EWorldType.Croud) ?? throw new RefusedException(eResult.TableError);

    static CastleRun RunOf(Player player) => player.Edit<Castle>().Run ?? throw new RefusedException(eResult.Failed);

    /// <summary>Starts the next room. The reply has no team for bosses: the client knows those.</summary>
    static T StartRoom<T>(Player player, CastleRun run) where T : ResCrowdBattleStart, new()
    {
        player.BeginBattle(EBattleType.CroudCastle, run.Rooms);
        return Castle.Keepers(player.Rivals).ElementAtOrDefault(run.Rooms) is { } keeper
            ? new() { account_sid = keeper.Sid, roraz = Castle.TeamOf(keeper, run.Rooms, player.Read<Castle>().Season) }
            : new();
    }

    public static ResCrowdBattleStart Start(Player player, ReqCrowdBattleStart request)
    {
        RequireLeader(player);
        player.Pay(Player.GoodsKey(CroudRun.EntryGoods), SystemValues.CroudEntryPrice);
        var castle = Castle.Of(player);
        castle.EndRun(player);
        castle.Run = new();
        return StartRoom<ResCrowdBattleStart>(player, castle.Run);
    }

    static void RequireLeader(Player player) => RefusedException.ThrowIf(player.Read<Decks>().Castle[0] == 0);

    [Report]
    public static ResCrowdBattleNextStart Next(Player player, ReqCrowdBattleNextStart request)
    {
        var run = RunOf(player);
        WinRoom(player, run);
        RefusedException.ThrowIf(run.Rooms == Castle.AllRooms);
        run.SecondsUsed = (int)Math.Clamp(request.lost_second, run.SecondsUsed, Arena._game_time / 100);
        var reply = StartRoom<ResCrowdBattleNextStart>(player, run);
        reply.crowd_gamecount = run.Rooms;
        reply.use_item_list = UseUp(player, request.use_item_list);
        return reply;
    }

    static void WinRoom(Player player, CastleRun run)
    {
        RefusedException.ThrowIf(run.IsInterrupted);
        player.EndBattle(EBattleType.CroudCastle, run.Rooms, 1);
        run.Rooms++;
        run.Won = player.Now;
        player.AdvanceMissions(MissionGoal.CroudRoom);
    }

    /// <summary>Removes used potions and scrolls, as far as the player has them. Returns their stacks.</summary>
    static List<AccountInventoryVO> UseUp(Player player, List<AccountInventoryVO> used) =>
    [
        .. from item in used
           where TableManager.GetItem(item.item_key)?._item_type is >= FirstBattleItem and <= LastBattleItem
           let count = Math.Min(item.count, player.CountItem(item.item_key))
           where count > 0
           select player.TakeItem(item.item_key, count),
    ];

    public static ResCrowdBattleRevive Revive(Player player, ReqCrowdBattleRevive request)
    {
        var run = RunOf(player);
        RefusedException.ThrowIf(run.WasRevived || run.IsInterrupted, eResult.CrowdNotContinueCount);
        run.WasRevived = true;
        int revivals = player.Revive(EBattleType.CroudCastle, run.Rooms, AccountMailboxVO.MAILBOX_ITEM_TYPE_CROWD_COIN,
            Arena._revival_cost);
        return new() { account_sid = revivals, crowdcoin_count = player.Count(GOODS_TYPE_CROWD_COIN) };
    }

    /// <summary>Ends a run. The lobby also requests this, for an interrupted run whose time is up.</summary>
    [Report]
    public static ResCrowdBattleFinish Finish(Player player, ReqCrowdBattleFinish request)
    {
        var castle = player.Edit<Castle>();
        var run = RunOf(player);
        if (request.win) WinRoom(player, run);
        return new()
        {
            crowd_gamecount = run.Rooms,
            receive_CrowdCoin = castle.EndRun(player),
            crowd_ranking = castle.RankOf(player),
            use_item_list = UseUp(player, request.use_item_list),
        };
    }

    /// <summary>Ends a run after a draw, like after a defeat.</summary>
    [Report]
    public static ResCrowdBattleDraw Draw(Player player, ReqCrowdBattleDraw request)
    {
        RunOf(player);
        player.Edit<Castle>().EndRun(player);
        return new();
    }

    public static ResCrowdBattleContinue Continue(Player player, ReqCrowdBattleContinue request)
    {
        var run = RunOf(player);
        RefusedException.ThrowIf(player.Read<Castle>().Season != Castle.SeasonOf(player), eResult.CrowdSeasonError);
        RequireLeader(player);
        if (run.IsInterrupted) run.WasRevived = false;
        run.IsInterrupted = false;
        return StartRoom<ResCrowdBattleContinue>(player, run);
    }

    public static ResCrowdContinueCancel GiveUp(Player player, ReqCrowdContinueCancel request)
    {
        int coins = player.Edit<Castle>().EndRun(player);
        return new() { account_sid = player.Sid, receive_CrowdCoin = coins };
    }
}
