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
        (battle.Type, battle.Key, battle.Began, battle.IsHelped) = (type, key, now, helped);
    }

    public bool IsInBattle(EBattleType type, long key) => Read<Battle>() is var battle && (battle.Type, battle.Key) == (type, key);

    /// <summary>Whether the battle can have lasted so many seconds of the game, at its highest speed. A clock set back costs no win.</summary>
    public bool CanHaveFought(int seconds) =>
        (now - Read<Battle>().Began).TotalSeconds is var passed
            && (passed < 0 || passed * Math.Max(100, SystemValues.FastSpeedPercent) >= seconds * 100);

    /// <summary>Closes the battle, if it is the open one and has lasted long enough for the rounds that are said to be won.</summary>
    public void EndBattle(EBattleType type, long key, int roundsWon)
    {
        Refusal.If(!IsInBattle(type, key) || !CanHaveFought(roundsWon * ShortestRound));
        Own<Battle>().Type = null;
        if (Read<Battle>().IsHelped) Did(Deed.HelperBattle);
    }

    /// <summary>Takes the price of a revival, which doubles with each, and tells how many there have been.</summary>
    public int Revive(EBattleType type, long key, int goods, int firstPrice)
    {
        Refusal.If(!IsInBattle(type, key));
        var battle = Own<Battle>();
        Pay(goods, Doubling.Price(firstPrice, battle.Revivals, Doubling.OfRevivals));
        return ++battle.Revivals;
    }

    /// <summary>Books a report unless it is the one that was booked last.</summary>
    public TReply Once<TReply>(ReqBase request, Func<TReply> book) where TReply : ResBase, new()
    {
        string report = request.Path + Json.Write(request);
        if (Read<Battle>().Report == report) return Json.Read<TReply>(Read<Battle>().Answer);
        var reply = book();
        var battle = Own<Battle>();
        (battle.Report, battle.Answer) = (report, Json.Write(reply));
        return reply;
    }
}
