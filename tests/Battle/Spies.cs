using Game;

namespace Tests.Battle;

/// <summary>Tells every hook that is called on it.</summary>
sealed class SpyPassive(Action<string> heard) : PassiveSkill
{
    public static SpyPassive On(Roraz unit, List<PassiveSkill> list, Action<string> heard)
    {
        var spy = (SpyPassive)unit.Node.Add(new SpyPassive(heard));
        list.Add(spy);
        return spy;
    }

    public override void normal_attack_start(Roraz defender) => heard(nameof(normal_attack_start));
    public override void skill_attack_start(Roraz defender) => heard(nameof(skill_attack_start));
    public override void be_attacked(Roraz attacker) => heard(nameof(be_attacked));
    public override void critical_succeed(Roraz? defender) => heard(nameof(critical_succeed));
    public override void health_half(float fCurrHealth, float fMaxHealth) => heard($"{nameof(health_half)} {fCurrHealth}");
    public override void attack_succeed(Roraz defender) => heard(nameof(attack_succeed));
    public override void skill_used() => heard(nameof(skill_used));
}

/// <summary>Adds 10 defence while it is in force, and tells the hooks that are called on it.</summary>
sealed class SpyBuff(bool stacks) : DeBuff
{
    public Action<string> Heard = static _ => { };
    public Func<bool> Saves = static () => false;

    public static SpyBuff On(Roraz unit, Roraz sender, float time = 100, bool stacks = false)
    {
        var spy = (SpyBuff)unit.Node.Add(new SpyBuff(stacks));
        spy.SetDesc(sender, 0, time);
        return spy;
    }

    public override OverlapType overlapType => stacks ? OverlapType.duplicate : OverlapType.none;
    protected override void Apply() => owner.fAddedDefense += 10;
    protected override void Undo() => owner.fAddedDefense -= 10;
    public override void attack_succeed(Roraz defender) => Heard(nameof(attack_succeed));
    public override void normal_attack_end(Roraz attacker) => Heard(nameof(normal_attack_end));
    public override void skill_attack_end(Roraz attacker) => Heard(nameof(skill_attack_end));
    public override bool revive_activate() => Saves();
}
