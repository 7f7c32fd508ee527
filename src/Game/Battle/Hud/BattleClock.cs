namespace Game;

/// <summary>Counts down the time of a battle.</summary>
public sealed class BattleClock(BattleSetup setup)
{
    const int DefaultLimit = 180;
    const float MinTime = 0.5f;

    readonly int limit = setup.Stage.nLimitTime > 0 ? setup.Stage.nLimitTime / 100 : DefaultLimit;

    public float RemainedTime { get; private set; }
    public bool bTimeOut { get; private set; }
    /// <summary>The seconds used up so far, including those taken off at the start.</summary>
    public float AccumConsumeTime => limit - RemainedTime;
    public string strRemainedTime => $"{(int)RemainedTime / 60 % 60:D2}:{(int)RemainedTime % 60:D2}";

    /// <param name="consumed">Seconds that a resumed run has used so far, including the penalty for resuming.</param>
    public void ResetGameRemainedTime(long consumed = 0)
    {
        // the consumed seconds of a resumed run include the penalty already; in all other battles it is deducted here
        long remaining = limit - consumed - (consumed > 0 ? 0 : SystemValues.CroudContinueSeconds);
        RemainedTime = consumed < 0 || remaining <= 0 ? MinTime : remaining;
        bTimeOut = false;
    }

    public void Step(float seconds)
    {
        RemainedTime = Math.Max(0, RemainedTime - seconds);
        bTimeOut = RemainedTime == 0;
    }
}
