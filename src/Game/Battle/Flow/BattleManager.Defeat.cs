using Engine;

namespace Game;

// Getting up again, and giving up.
public sealed partial class BattleManager
{
    const float RevivalTime = 4;

    int revivalsSoFar;
    bool bReviving;

    /// <summary>What the next revival costs.</summary>
    public int nAddedReviveCost => Doubling.Price(Order.Stage.nReviveCost, revivalsSoFar, Doubling.OfRevivals);
    /// <summary>The whole team has got up. That ends most of the bonuses that are given once for a battle.</summary>
    public bool IsRevived => revivalsSoFar > 0;
    /// <summary>The player has asked for a revival: nothing is decided until it is over.</summary>
    public bool IsWaitingForRevive { get; private set; }
    public bool IsSurrender { get; private set; }

    /// <summary>Everything rests until <see cref="Revive_MyTeam"/>.</summary>
    public void AwaitRevival()
    {
        IsWaitingForRevive = true;
        SetSkillCooltimer(false);
    }

    /// <summary>
    /// The own team gets up, all go back to their places, and the round goes on. While that lasts, another call changes
    /// nothing.
    /// </summary>
    /// <param name="revivals">How many there have been with this one, if the server has counted them.</param>
    public void Revive_MyTeam(int? revivals = null)
    {
        if (bReviving) return;
        revivalsSoFar = revivals ?? revivalsSoFar + 1;
        battleRoundEndChecker.OnRevival();
        Mine.Revive();
        AwaitRevival();
        ProjectileManager.DespawnEffectAll();
        ResetCameraControl();
        Mine.TakePlaces(rounding: false);
        Opponent.TakePlaces(rounding: false);
        StartRoutine(WaitForResetTime());
    }

    IEnumerator<Wait> WaitForResetTime()
    {
        bReviving = true;
        yield return Wait.Seconds(RevivalTime);
        foreach (var unit in Mine.Igrases.Concat(Opponent.Igrases)) unit.Start_CoAttackTime();
        SetSkillCooltimer(true);
        IsWaitingForRevive = bReviving = false;
    }

    /// <summary>The own units fall, no reserve comes, and the battle ends as lost.</summary>
    public void SurrenderBattle()
    {
        IsSurrender = true;
        Mine.Surrender();
    }

    internal void ResetClockAndSP()
    {
        Clock.ResetGameRemainedTime();
        Mine.SP.Init_SP();
    }
}
