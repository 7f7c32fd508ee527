namespace Game;

/// <summary>A passive from a scroll. It works only while the scroll is ready, and each buff costs a use.</summary>
public abstract class ScrollPassive : PassiveSkill
{
    ActiveSkillItem? Scroll => actuator as ActiveSkillItem;

    protected void FireIfReady(Roraz defender)
    {
        if (Scroll is not { bReadySkillCoolTime: true } scroll) return;
        Fire(defender);
        scroll.ResetCoolTime();
    }

    protected sealed override void OnBuffGiven(DeBuff buff) => Scroll!.UseOn(buff.owner);
}

public sealed class normal_attack_start_psv : ScrollPassive
{
    public override void normal_attack_start(Roraz defender) => FireIfReady(defender);
}

public sealed class skill_attack_start_psv : ScrollPassive
{
    public override void skill_attack_start(Roraz defender) => FireIfReady(defender);
}
