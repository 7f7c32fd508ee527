using Engine;

namespace Game;

/// <summary>
/// Uses a side's skills by itself: always the opponent's, the player's while auto battle is on.
/// A deck's skill order is followed strictly; without one, or after it, whatever is ready comes first.
/// </summary>
public sealed class AutoSkill : Component
{
    const float Pause = 2;

    /// <summary>In 1/100 s, drawn anew each time: when both sides wait for the same moment, neither always comes first.</summary>
    const int ShortestRetry = 10, LongestRetry = 30;

    /// <summary>What is left of the order.</summary>
    readonly Queue<Roraz> queue = [];
    readonly List<Roraz> ready = [];
    Summoner side = null!;
    bool bActivated;

    /// <summary>The units that have a turn, in its order.</summary>
    public readonly List<Roraz> skillList = [];

    public bool IsAutoBattle
    {
        get;
        set
        {
            field = value;
            Set_ChkSkillCondition(bActivated);
        }
    }

    protected override void OnCreate() => IsAutoBattle = (side = Get<Summoner>()!).PlayerType == ePlayerType._2;

    public void InitSkillList()
    {
        skillList.Clear();
        queue.Clear();
        var turns = side.Team.SkillOrder.Index().Where(static slot => slot.Item > 0).OrderBy(static slot => slot.Item);
        skillList.AddRange(turns.Select(slot => side.GetRoraz(slot.Index)).OfType<Roraz>());
        Refill();
    }

    public void Set_ChkSkillCondition(bool activate)
    {
        bActivated = activate;
        StopAllRoutines();
        if (activate && IsAutoBattle) StartRoutine(ChkSkillCondition());
    }

    void Refill()
    {
        foreach (var unit in skillList) queue.Enqueue(unit);
    }

    IEnumerator<Wait> ChkSkillCondition()
    {
        var use = BattleManager.Instance.SkillUse;
        yield return Wait.Frame; // so that what has switched it on ends before the first skill begins
        for (int failures = 0; ;)
        {
            while (queue.TryPeek(out var gone) && (!gone.IsActiveAndEnabled || gone.activeSkill == null)) queue.Dequeue();
            if (queue.TryPeek(out var next))
            {
                if (use.ProcessAutoSkill_AI(next))
                {
                    queue.Dequeue();
                    yield return Wait.Seconds(Pause);
                    continue;
                }
            }
            else if (side.Team.RepeatsOrder && skillList.Count > 0) Refill();
            else if (FindReadySkillRoraz(ref failures) is { } unit)
            {
                failures++;
                if (use.ProcessAutoSkill_AI(unit))
                {
                    failures = 0;
                    yield return Wait.Seconds(Pause);
                }
            }
            yield return Wait.Seconds(Luck.Roll(ShortestRetry, LongestRetry + 1) * 0.01f);
        }
    }

    /// <summary>The foremost unit whose skill has cooled down; after each failure the next of those that have waited longest.</summary>
    Roraz? FindReadySkillRoraz(ref int failures)
    {
        ready.Clear();
        foreach (var unit in side.Igrases)
            if (unit is { IsActiveAndEnabled: true, IsFriend: false, activeSkill.bReadySkillCoolTime: true } &&
                (skillList.Count == 0 || skillList.Contains(unit))) ready.Add(unit);
        if (ready.Count == 0) return null;
        if (failures > ready.Count) failures = 0;
        if (failures == 0) return ready[0];
        ready.Sort(static (a, b) => a.activeSkill!.tickReadySkillCoolTime.CompareTo(b.activeSkill!.tickReadySkillCoolTime));
        return ready[failures - 1];
    }
}
