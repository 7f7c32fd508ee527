using Game;

namespace Server;

sealed partial class Player
{
    /// <summary>In seconds of the game: a round's opening and its end alone take longer.</summary>
    public const int ShortestRound = 3;

    public void BeginBattle(EBattleType type, long key, bool helped = false)
    {
        Operations.AltarOperations.SettleAbandoned(this);
        var battle = world.Renew<Battle>(Sid);
        battle.Type = type;
        battle.Key = key;
        battle.Began = now;
        battle.IsHelped = helped;
    }

    public bool IsInBattle(EBattleType type, long key) => Read<Battle>() is var battle && (battle.Type, battle.Key) == (type, key);

    /// <summary>
    /// Whether the battle can have lasted so many seconds of the game, at its highest speed. A clock set back costs no
    /// win.
    /// </summary>
    public bool CanHaveFought(int seconds) =>
        (now - Read<Battle>().Began).TotalSeconds is var passed
            && (passed < 0 || passed * Math.Max(100, SystemValues.FastSpeedPercent) >= seconds * 100);

    /// <summary>Closes the battle, if it is the open one and has lasted long enough for the rounds that are said to be won.</summary>
    public void EndBattle(EBattleType type, long key, int roundsWon)
    {
        Refusal.If(!IsInBattle(type, key) || !CanHaveFought(roundsWon * ShortestRound));
        End(Own<Battle>());
    }

    /// <summary>Closes the battle of a run that has been decided: what it had cost is spent.</summary>
    public void CloseBattle(EBattleType type)
    {
        if (Read<Battle>().Type == type) End(Own<Battle>());
    }

    /// <summary>Whatever its result, it has been fought.</summary>
    void End(Battle battle)
    {
        if (battle.Type == EBattleType.Adventure) Own<Record>().adventure_play_count++;
        if (battle.Type == EBattleType.MahaClan) Own<Record>().maha_play_count++;
        if (battle.IsHelped) Did(Deed.HelperBattle);
        battle.Type = null;
        if (battle.Hearts > 0) Add(AccountGoodsVO.GOODS_TYPE_HART, battle.Hearts);
    }

    /// <summary>Pays for the open battle, in goods by the kinds of rewards.</summary>
    public void Stake(int type, int amount)
    {
        Pay(GoodsOf(type), amount);
        Own<Battle>().Stakes.Add(new() { Type = type, Amount = amount });
    }

    /// <summary>Takes the price of a revival, which doubles with each, and tells how many there have been.</summary>
    public int Revive(EBattleType type, long key, int goods, int firstPrice)
    {
        Refusal.If(!IsInBattle(type, key));
        var battle = Own<Battle>();
        Stake(goods, Doubling.Price(firstPrice, battle.Revivals, Doubling.OfRevivals));
        return ++battle.Revivals;
    }

    /// <summary>The player is in the lobby: what they had paid for and have not had comes back.</summary>
    public ResReward? GiveBack()
    {
        var stakes = LeaveBattle();
        if (Read<Walk>().Fare is > 0 and var fare)
        {
            stakes.Add(new() { Type = AccountMailboxVO.MAILBOX_ITEM_TYPE_KOLVA, Amount = fare });
            Own<Walk>().Fare = 0;
        }
        if (stakes.Count == 0) return null;
        var back = new ResReward();
        foreach (var stake in stakes) Give(back, stake.Type, stake.Key, stake.Amount);
        return back;
    }

    /// <summary>
    /// A battle that is still open in the lobby has been left. If the game broke off in the middle of it, it has not taken
    /// place, and what it had cost is returned. Who gave up has had the battle. Runs at the pond and through the castle
    /// report also that, which closes it.
    /// </summary>
    List<Stake> LeaveBattle()
    {
        var battle = Read<Battle>();
        bool isAlone = battle.Type is EBattleType.Adventure or EBattleType.MahaClan or EBattleType.Friendly;
        bool isOfRun = battle.Type is EBattleType.CroudCastle or EBattleType.PondMoon;
        if (isAlone && !battle.IsBrokenOff)
        {
            End(Own<Battle>());
            return [];
        }
        if (!isAlone && !isOfRun && battle is not { Type: EBattleType.BrakkaGo, IsBrokenOff: true }) return [];
        if (battle.Type == EBattleType.MahaClan) Operations.MahaOperations.ForgetVisit(this, battle.Key);
        Own<Battle>().Type = null;
        return [.. battle.Stakes];
    }

    /// <summary>Books a report unless it is the one that was booked last.</summary>
    public TReply Once<TReply>(ReqBase request, Func<TReply> book) where TReply : ResBase, new()
    {
        string report = Digest.Of(request.Path + Json.Write(request));
        if (Read<Battle>().Report == report) return Json.Read<TReply>(Read<Battle>().Answer);
        var reply = book();
        var battle = Own<Battle>();
        battle.Report = report;
        battle.Answer = Json.Write(reply);
        return reply;
    }
}
