using Game;
using static Game.AccountGoodsVO;

namespace Server;

/// <summary>What adventure stages and Maha clans have in common: conditions for a start, stars and rewards.</summary>
static class StageBattles
{
    /// <summary>
    /// Starts a battle. The request does not say with which deck, so at least one must be able to fight. There must
    /// also be space for a monster as a reward.
    /// </summary>
    public static void Start(
        Player player, EBattleType type, long key, long helper, Predicate<AccountInventoryRorazVO>? admits = null)
    {
        RefusedException.ThrowIf(!player.HasRoomForMonster);
        player.RequireDeck(type == EBattleType.Adventure ? ERorazDeckType.Stage : ERorazDeckType.MahaClan, admits);
        player.BeginBattle(type, key, helped: helper != 0);
        if (helper == 0) return;

        var other = player.FindRequired(helper);
        RefusedException.ThrowIf(other.Representative == null, eResult.NotExist);
        if (other is Player owner) RivalFriends.SendHearts(owner, borrower: player);
        player.Edit<Battle>().Hearts = player.HeartsWith(other);
    }

    /// <summary>Returns the seconds and the stars of a win: 3 with half of the time left, 2 with a quarter.</summary>
    /// <remarks>
    /// A revival resets the clock, so the time that is left says nothing: such a battle counts as if it took all its
    /// time.
    /// </remarks>
    /// <param name="limit">The time limit in 1/100 s, as in the tables.</param>
    public static (int Seconds, int Stars) Rate(Player player, int limit, long secondsLeft)
    {
        if (player.Read<Battle>().Revivals > 0) secondsLeft = 0;
        int total = limit / 100;
        int left = (int)Math.Clamp(secondsLeft, 0, Math.Max(0, total - Player.MinRoundSeconds));
        // the client's clock starts lower than the limit by CroudContinueSeconds
        int spent = total - SystemValues.CroudContinueSeconds - left;
        int stars = left * 2 >= total ? 3 : left * 4 >= total ? 2 : 1;
        return (Math.Max(Player.MinRoundSeconds, spent), stars);
    }

    /// <summary>Gives coins, and experience to player and team. Returns both amounts after boosts.</summary>
    public static (int Coins, int Exp, List<ResInvenUpgradeRorazExp> Team) GiveEarnings(Player player,
        List<AccountInventoryRorazVO> team, int coins, int exp)
    {
        coins = player.Boosted(coins, GOODS_TYPE_BOOSTER_BATTLE);
        exp = player.Boosted(exp, GOODS_TYPE_BOOSTER_EXP);
        player.Add(GOODS_TYPE_COIN, coins);
        player.GainExp(exp);
        return (coins, exp, [.. team.Select(monster => player.GainExp(monster.sid, exp))]);
    }
}
