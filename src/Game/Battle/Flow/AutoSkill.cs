using Engine;

namespace Game;

/// <summary>
/// Uses a side's skills automatically: always for the opponent, for the player while auto battle is on. A deck's skill
/// order is followed strictly, once or repeatedly. After it, the units in it use their skills as soon as these are
/// ready; without an order, all units do.
/// </summary>
public sealed class AutoSkill : Component
{
    /// <summary>In seconds.</summary>
    const float PauseAfterSkill = 2;

    /// <summary>
    /// The delay before the next attempt, in 1/100 s. It is random so that neither side is always first when both wait
    /// for the same moment.
    /// </summary>
    const int MinRetryDelay = 10, MaxRetryDelay = 30;

    /// <summary>The rest of the current pass through the skill order.</summary>
    readonly Queue<Roraz> queue = [];
    readonly List<Roraz> ready = [];
    Summoner side = null!;
    bool isActive;

    /// <summary>The units in the skill order. If there are any, no other unit uses its skill automatically.</summary>
    public readonly List<Roraz> skillList = [];

    public bool IsAutoBattle
    {
        get;
        set
        {
            field = value;
            Set_ChkSkillCondition(isActive);
        }
    }

    protected override void OnCreate()
    {
        side = Get<Summoner>()!;
        IsAutoBattle = side.PlayerType == ePlayerType._2;
    }

    public void InitSkillList()
    {
        skillList.Clear();
        queue.Clear();
        var slots = side.Team.SkillOrder.Index().Where(static slot => slot.Item > 0).OrderBy(static slot => slot.Item);
        skillList.AddRange(slots.Select(slot => side.GetRoraz(slot.Index)).OfType<Roraz>());
        Refill();
    }

    public void Set_ChkSkillCondition(bool activate)
    {
        isActive = activate;
        StopAllRoutines();
        if (activate && IsAutoBattle) StartRoutine(ChkSkillCondition());
    }

    void Refill()
    {
        foreach (var unit in skillList) queue.Enqueue(unit);
    }

    IEnumerator<Wait> ChkSkillCondition()
    {
        var skillUse = BattleManager.Instance.SkillUse;
        yield return Wait.Frame; // lets the caller finish before the first skill starts
        for (int failures = 0; ;)
        {
            while (queue.TryPeek(out var first) && (!first.IsActiveAndEnabled || first.activeSkill == null))
                queue.Dequeue();
            if (queue.TryPeek(out var next))
            {
                if (skillUse.ProcessAutoSkill_AI(next))
                {
                    queue.Dequeue();
                    yield return Wait.Seconds(PauseAfterSkill);
                    continue;
                }
            }
            else if (side.Team.RepeatsOrder && skillList.Count > 0) Refill();
            else if (FindReadySkillRoraz(ref failures) is { } unit)
            {
                failures++;
                if (skillUse.ProcessAutoSkill_AI(unit))
                {
                    failures = 0;
                    yield return Wait.Seconds(PauseAfterSkill);
                }
            }
            yield return Wait.Seconds(BattleRandom.Roll(MinRetryDelay, MaxRetryDelay + 1) * 0.01f);
        }
    }

    /// <summary>
    /// Returns the front unit whose skill has cooled down. After each failed attempt, returns the next one, starting
    /// with the unit that has been ready longest.
    /// </summary>
    Roraz? FindReadySkillRoraz(ref int failures)
    {
        ready.Clear();
        foreach (var unit in side.Igrases)
            if (unit is { IsActiveAndEnabled: true, IsFriend: false, activeSkill.bReadySkillCoolTime: true } &&
                (skillList.Count == 0 || skillList.Contains(unit))) ready.Add(unit);
        if (ready.Count == 0) return null;
        if (failures > ready.Count) failures = 0;
        if (failures == 0) return ready[0];
        ready.Sort(static (a, b) =>
            a.activeSkill!.tickReadySkillCoolTime.CompareTo(b.activeSkill!.tickReadySkillCoolTime));
        return ready[failures - 1];
    }
}
