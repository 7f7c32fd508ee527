using Game;
using static Game.AccountGoodsVO;

namespace Server;

/// <summary>What adventure stages and maha clans have in common: who may go, stars, and what a victory brings.</summary>
static class Expedition
{
    /// <summary>
    /// Begins a battle. A start names no deck: one of them must be able to go, and there must be room for what it
    /// brings home.
    /// </summary>
    public static void SetOut(Player player, EBattleType type, long key, long helper, Predicate<AccountInventoryRorazVO>? admits = null)
    {
        Refusal.If(!player.HasRoomForMonster);
        player.NeedDeck(type == EBattleType.Adventure ? ERorazDeckType.Stage : ERorazDeckType.MahaClan, admits);
        player.BeginBattle(type, key, helped: helper != 0);
        if (helper == 0) return;

        var other = player.Known(helper);
        Refusal.If(other.Agent == null, eResult.NotExist);
        if (other is Player owner) Company.Thank(owner, player);
        player.Own<Battle>().Hearts = player.HeartsWith(other);
    }

    /// <summary>The seconds that a won battle took, and its stars: three with half of the time left, two with a quarter.</summary>
    /// <remarks>A revival winds the clock up again, so what is left after one says nothing: that battle has taken all its time.</remarks>
    /// <param name="limit">In 1/100 s, as the tables have it.</param>
    public static (int Seconds, int Stars) Rate(Player player, int limit, long secondsLeft)
    {
        if (player.Read<Battle>().Revivals > 0) secondsLeft = 0;
        int whole = limit / 100;
        int left = (int)Math.Clamp(secondsLeft, 0, Math.Max(0, whole - Player.ShortestRound));
        int spent = whole - SystemValues.CroudContinueSeconds - left; // the clock begins so much lower
        return (Math.Max(Player.ShortestRound, spent), left * 2 >= whole ? 3 : left * 4 >= whole ? 2 : 1);
    }

    /// <summary>Pays coins, and experience to the player and to each of the team. Tells what that came to with the boosts.</summary>
    public static (int Coins, int Exp, List<ResInvenUpgradeRorazExp> Team) Pay(Player player,
        List<AccountInventoryRorazVO> team, int coins, int exp)
    {
        coins = player.Boosted(coins, GOODS_TYPE_BOOSTER_BATTLE);
        exp = player.Boosted(exp, GOODS_TYPE_BOOSTER_EXP);
        player.Add(GOODS_TYPE_COIN, coins);
        player.GainExp(exp);
        return (coins, exp, [.. team.Select(monster => player.GainExp(monster.sid, exp))]);
    }
}
