using Game;

namespace Server;

sealed partial class Player
{
    /// <summary>The shortest possible round, in seconds of game time: its start and end alone take longer.</summary>
    public const int MinRoundSeconds = 3;

    public void BeginBattle(EBattleType type, long key, bool helped = false)
    {
        Operations.AltarOperations.SettleAbandoned(this);
        var battle = world.Reset<Battle>(Sid);
        battle.Type = type;
        battle.Key = key;
        battle.Began = now;
        battle.IsHelped = helped;
    }

    public bool IsInBattle(EBattleType type, long key) =>
        Read<Battle>() is var battle && (battle.Type, battle.Key) == (type, key);

    /// <summary>
    /// True if the battle can have lasted this many seconds of game time, at the highest speed. Always true if the
    /// clock was set back: that must not cost a win.
    /// </summary>
    public bool CanHaveFought(int seconds) =>
        (now - Read<Battle>().Began).TotalSeconds is var elapsed
            && (elapsed < 0 || elapsed * Math.Max(100, SystemValues.FastSpeedPercent) >= seconds * 100);

    /// <summary>
    /// Ends the battle. Refuses if it is not the current one, or too short for the rounds that the client says were
    /// won.
    /// </summary>
    public void EndBattle(EBattleType type, long key, int roundsWon)
    {
        RefusedException.ThrowIf(!IsInBattle(type, key) || !CanHaveFought(roundsWon * MinRoundSeconds));
        End(Edit<Battle>());
    }

    /// <summary>Ends the battle of a run that is decided. What the player has paid for it is spent.</summary>
    public void CloseBattle(EBattleType type)
    {
        if (Read<Battle>().Type == type) End(Edit<Battle>());
    }

    /// <summary>Books a battle as fought, won or lost.</summary>
    void End(Battle battle)
    {
        if (battle.Type == EBattleType.Adventure) Edit<Record>().adventure_play_count++;
        if (battle.Type == EBattleType.MahaClan) Edit<Record>().maha_play_count++;
        if (battle.IsHelped) AdvanceMissions(MissionGoal.HelperBattle);
        battle.Type = null;
        if (battle.Hearts > 0) Add(AccountGoodsVO.GOODS_TYPE_HART, battle.Hearts);
    }

    /// <summary>Takes a price for the current battle, which may be refunded.</summary>
    /// <param name="rewardType">The goods, by their type in the reward table.</param>
    public void PayForBattle(int rewardType, int amount)
    {
        Pay(GoodsKeyOfReward(rewardType), amount);
        Edit<Battle>().Stakes.Add(new() { Type = rewardType, Amount = amount });
    }

    /// <summary>
    /// Takes the price of a revival, which doubles with each one up to a limit. Returns how many there were in this
    /// battle.
    /// </summary>
    public int Revive(EBattleType type, long key, int rewardType, int firstPrice)
    {
        RefusedException.ThrowIf(!IsInBattle(type, key));
        var battle = Edit<Battle>();
        PayForBattle(rewardType, Doubling.Price(firstPrice, battle.Revivals, Doubling.MaxRevivalDoublings));
        return ++battle.Revivals;
    }

    /// <summary>Refunds what a player in the lobby has paid for and not used. Null if there is nothing.</summary>
    public ResReward? RefundUnused()
    {
        var stakes = LeaveBattle();
        if (Read<Walk>().Fare is > 0 and var fare)
        {
            stakes.Add(new() { Type = AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, Amount = fare });
            Edit<Walk>().Fare = 0;
        }
        if (stakes.Count == 0) return null;
        var refund = new ResReward();
        foreach (var stake in stakes) AddToReward(refund, stake.Type, stake.Key, stake.Amount);
        return refund;
    }

    /// <summary>
    /// Ends a battle that is still open although the player is in the lobby, and returns what to refund. If the game
    /// was closed in the middle, the battle is cancelled and refunded. If the player gave up, it counts as fought. A
    /// run at the pond or in the castle would have reported that, so its open battle is always refunded. Other battles
    /// stay open, except for one in the field during which the game was closed: that is refunded too.
    /// </summary>
    List<Stake> LeaveBattle()
    {
        var battle = Read<Battle>();
        bool isSingle = battle.Type is EBattleType.Adventure or EBattleType.MahaClan or EBattleType.Friendly;
        bool isOfRun = battle.Type is EBattleType.CroudCastle or EBattleType.PondMoon;
        bool isInField = battle.Type == EBattleType.BrakkaGo;
        if (isOfRun || (isSingle || isInField) && battle.IsBrokenOff)
        {
            if (battle.Type == EBattleType.MahaClan) Operations.MahaOperations.UndoVisit(this, battle.Key);
            Edit<Battle>().Type = null;
            return [.. battle.Stakes];
        }
        if (isSingle) End(Edit<Battle>());
        return [];
    }

    /// <summary>Books a report. If it is the last one again, it only returns the same reply.</summary>
    public TReply BookOnce<TReply>(ReqBase request, Func<TReply> book) where TReply : ResBase, new()
    {
        string report = Digest.Of(request.Path + Json.Write(request));
        if (Read<Battle>().Report == report) return Json.Read<TReply>(Read<Battle>().Answer);
        var reply = book();
        var battle = Edit<Battle>();
        battle.Report = report;
        battle.Answer = Json.Write(reply);
        return reply;
    }
}
