using Engine;

namespace Game;

/// <summary>
/// Uses a side's skills automatically: the opponent's always, the player's while auto battle is on. If the deck has
/// a skill order, its units take turns in that order, once or repeatedly. After a single pass, only these units use
/// their skills, each as soon as it is ready. Without an order, all units do so.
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
    readonly Queue<Roraz> nextInOrder = [];
    /// <summary>Reused by <see cref="FindReadySkillRoraz"/>.</summary>
    readonly List<Roraz> readyUnits = [];
    Summoner side = null!;
    bool areSkillsEnabled;

    /// <summary>The units in the skill order. If there are any, no other unit uses its skill automatically.</summary>
    public readonly List<Roraz> skillList = [];

    public bool IsAutoBattle
    {
        get;
        set
        {
            field = value;
            Set_ChkSkillCondition(areSkillsEnabled);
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
        nextInOrder.Clear();
        var slots = side.Team.SkillOrder.Index().Where(static slot => slot.Item > 0).OrderBy(static slot => slot.Item);
        skillList.AddRange(slots.Select(slot => side.GetRoraz(slot.Index)).OfType<Roraz>());
        Refill();
    }

    public void Set_ChkSkillCondition(bool activate)
    {
        areSkillsEnabled = activate;
        StopAllRoutines();
        if (activate && IsAutoBattle) StartRoutine(ChkSkillCondition());
    }

    void Refill()
    {
        foreach (var unit in skillList) nextInOrder.Enqueue(unit);
    }

    IEnumerator<Wait> ChkSkillCondition()
    {
        var skillUse = BattleManager.Instance.SkillUse;
        yield return Wait.Frame; // lets the caller finish before the first skill starts
        for (int failedAttempts = 0; ;)
        {
            // skip units that have left the field or have no skill
            while (nextInOrder.TryPeek(out var unit) && (!unit.IsActiveAndEnabled || unit.activeSkill == null))
                nextInOrder.Dequeue();
            if (nextInOrder.TryPeek(out var next))
            {
                if (skillUse.ProcessAutoSkill_AI(next))
                {
                    nextInOrder.Dequeue();
                    yield return Wait.Seconds(PauseAfterSkill);
                    continue;
                }
            }
            else if (side.Team.RepeatsOrder && skillList.Count > 0) Refill();
            else if (FindReadySkillRoraz(ref failedAttempts) is { } readyUnit)
            {
                if (skillUse.ProcessAutoSkill_AI(readyUnit))
                {
                    failedAttempts = 0;
                    yield return Wait.Seconds(PauseAfterSkill);
                }
                else failedAttempts++;
            }
            yield return Wait.Seconds(BattleRandom.Roll(MinRetryDelay, MaxRetryDelay + 1) * 0.01f);
        }
    }

    /// <summary>
    /// Returns the front unit whose skill has cooled down. After each failed attempt, returns the next one, starting
    /// with the unit that has been ready longest. Helpers are left out: the player decides when they act.
    /// </summary>
    Roraz? FindReadySkillRoraz(ref int failedAttempts)
    {
        readyUnits.Clear();
        foreach (var unit in side.Igrases)
            if (unit is { IsActiveAndEnabled: true, IsFriend: false, activeSkill.bReadySkillCoolTime: true } &&
                (skillList.Count == 0 || skillList.Contains(unit))) readyUnits.Add(unit);
        if (readyUnits.Count == 0) return null;
        if (failedAttempts > readyUnits.Count) failedAttempts = 0;
        if (failedAttempts == 0) return readyUnits[0];
        readyUnits.Sort(static (a, b) =>
            a.activeSkill!.tickReadySkillCoolTime.CompareTo(b.activeSkill!.tickReadySkillCoolTime));
        return readyUnits[failedAttempts - 1];
    }
}
