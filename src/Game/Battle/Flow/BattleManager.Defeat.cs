using Engine;

namespace Game;

// Revival and surrender.
public sealed partial class BattleManager
{
    const float RevivalTime = 4;

    int revivalCount;
    bool isReviving;

    /// <summary>The price of the next revival.</summary>
    public int nAddedReviveCost => Doubling.Price(Setup.Stage.nReviveCost, revivalCount, Doubling.MaxRevivalDoublings);
    /// <summary>True once the team has been revived, which ends most bonuses that are given once per battle.</summary>
    public bool IsRevived => revivalCount > 0;
    /// <summary>
    /// True from the player's request for a revival until the round continues. Nobody can win or lose it meanwhile.
    /// </summary>
    public bool IsWaitingForRevive { get; private set; }
    public bool IsSurrender { get; private set; }

    /// <summary>Stops the clock, SP and skills until the team has been revived.</summary>
    public void AwaitRevival()
    {
        IsWaitingForRevive = true;
        SetSkillCooltimer(false);
    }

    /// <summary>
    /// Revives the player's team, moves all units back to their positions, and continues the round a few seconds
    /// later. Does nothing if a revival is already in progress.
    /// </summary>
    /// <param name="revivals">The number of revivals including this one, if the server has counted them.</param>
    public void Revive_MyTeam(int? revivals = null)
    {
        if (isReviving) return;
        isReviving = true;
        revivalCount = revivals ?? revivalCount + 1;
        battleRoundEndChecker.OnRevival();
        Mine.Revive();
        AwaitRevival();
        ProjectileManager.DespawnEffectAll();
        ResetCameraControl();
        Mine.TakePositions(keepDirection: false);
        Opponent.TakePositions(keepDirection: false);
        StartRoutine(WaitForResetTime());
    }

    IEnumerator<Wait> WaitForResetTime()
    {
        yield return Wait.Seconds(RevivalTime);
        foreach (var unit in Mine.Igrases.Concat(Opponent.Igrases)) unit.Start_CoAttackTime();
        SetSkillCooltimer(true);
        IsWaitingForRevive = isReviving = false;
    }

    /// <summary>Ends the battle as lost: the player's units fall, and no reserves replace them.</summary>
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
