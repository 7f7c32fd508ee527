/*
 * Provides a passive and a buff that tests attach to a unit to observe which hooks the battle
 * calls, and in what order. Each has a static On method that adds it to the unit's node and makes
 * it active; the overridden hooks then pass their own name to a callback.
 */
using Game;

namespace Tests.Battle;

/// <summary>A passive that reports each hook that is called on it.</summary>
sealed class SpyPassive(Action<string> onCall) : PassiveSkill
{
    public static SpyPassive On(Roraz unit, List<PassiveSkill> list, Action<string> onCall)
    {
        // The node makes the spy part of the unit, while the list given by the caller decides
        // among which passives it is found.
        var spy = (SpyPassive)unit.Node.Add(new SpyPassive(onCall));
        list.Add(spy);
        return spy;
    }

    public override void normal_attack_start(Roraz defender) => onCall(nameof(normal_attack_start));
    public override void skill_attack_start(Roraz defender) => onCall(nameof(skill_attack_start));
    public override void be_attacked(Roraz attacker) => onCall(nameof(be_attacked));
    public override void critical_succeed(Roraz? defender) => onCall(nameof(critical_succeed));
    public override void health_half(float fCurrHealth, float fMaxHealth) =>
        onCall($"{nameof(health_half)} {fCurrHealth}");
    public override void attack_succeed(Roraz defender) => onCall(nameof(attack_succeed));
    public override void skill_used() => onCall(nameof(skill_used));
}

/// <summary>A buff that adds 10 defence while it is applied, and reports each hook that is called on it.</summary>
sealed class SpyBuff(bool stacks) : DeBuff
{
    /// <summary>
    /// OnCall and Saves are assigned after On has returned, so the defaults have to cope with hooks
    /// that are called during SetDesc.
    /// </summary>
    public Action<string> OnCall = static _ => { };
    public Func<bool> Saves = static () => false;

    public static SpyBuff On(Roraz unit, Roraz sender, float time = 100, bool stacks = false)
    {
        var spy = (SpyBuff)unit.Node.Add(new SpyBuff(stacks));
        spy.SetDesc(sender, 0, time);
        return spy;
    }

    public override OverlapType overlapType => stacks ? OverlapType.duplicate : OverlapType.none;
    /// <summary>
    /// Apply and Undo must stay symmetric: two stacked spies add 20, and each takes back only its
    /// own 10.
    /// </summary>
    protected override void Apply() => owner.fAddedDefense += 10;
    protected override void Undo() => owner.fAddedDefense -= 10;
    public override void attack_succeed(Roraz defender) => OnCall(nameof(attack_succeed));
    public override void normal_attack_end(Roraz attacker) => OnCall(nameof(normal_attack_end));
    public override void skill_attack_end(Roraz attacker) => OnCall(nameof(skill_attack_end));
    /// <summary>
    /// This hook is not reported to OnCall; the test decides through Saves whether the unit is
    /// revived.
    /// </summary>
    public override bool revive_activate() => Saves();
}
