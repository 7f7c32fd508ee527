namespace Game;

/// <summary>The time that is left for a battle.</summary>
public sealed class BattleClock(BattleOrder order)
{
    const int WithoutStage = 180;
    const float Least = 0.5f;

    readonly int limit = order.Stage.nLimitTime > 0 ? order.Stage.nLimitTime / 100 : WithoutStage;

    public float RemainedTime { get; private set; }
    public bool bTimeOut { get; private set; }
    /// <summary>The seconds used up so far, including those taken off at the start.</summary>
    public float AccumConsumeTime => limit - RemainedTime;
    public string strRemainedTime => $"{(int)RemainedTime / 60 % 60:D2}:{(int)RemainedTime % 60:D2}";

    /// <param name="consumed">Seconds that an earlier part of the run has taken.</param>
    public void ResetGameRemainedTime(long consumed = 0)
    {
        // a run through the castle that goes on has its penalty among the seconds consumed
        long left = limit - consumed - (consumed > 0 ? 0 : SystemValues.CroudContinueSeconds);
        RemainedTime = consumed < 0 || left <= 0 ? Least : left;
        bTimeOut = false;
    }

    public void Step(float seconds)
    {
        RemainedTime = Math.Max(0, RemainedTime - seconds);
        bTimeOut = RemainedTime == 0;
    }
}
