using Engine;

namespace Game;

/// <summary>A skill that acts repeatedly, starting immediately. No shot or dash can hit its unit meanwhile.</summary>
public abstract class SeriesSkill : ActiveSkill
{
    protected abstract int Times { get; }
    /// <summary>Seconds between two actions.</summary>
    protected abstract float Interval { get; }
    protected abstract void OnExecute();

    protected sealed override void Begin()
    {
        bActivate = true;
        owner.HasBody = false;
        StartRoutine(OnExecuteLoop());
    }

    IEnumerator<Wait> OnExecuteLoop()
    {
        OnExecute();
        for (int done = 1; done < Times; done++)
        {
            yield return Wait.Seconds(Interval);
            OnExecute();
        }
        OnExit();
    }

    /// <summary>Moves the unit back if it has left the field, and ends the series early.</summary>
    protected sealed override void OnUpdate()
    {
        base.OnUpdate();
        if (!bActivate || Battle.Terrain.IsInBounds(owner.Position)) return;
        owner.Position = Battle.Terrain.Clamp(owner.Position);
        bActivate = false;
        StartRoutine(StopRunning());
    }

    IEnumerator<Wait> StopRunning()
    {
        yield return Wait.Seconds(0.25f);
        OnExit();
    }
}

/// <summary>Each action gives all enemies damage over time.</summary>
public sealed class skill_atk_repeat : SeriesSkill
{
    protected override int Times => Math.Min(skillTableInfo._hc_value_1, 5);
    /// <summary>From the skill's row. If that says more than 0.5 s, it is always 0.65 s.</summary>
    protected override float Interval => skillTableInfo._hc_value_2 > 50 ? 0.65f : skillTableInfo._hc_value_2 * 0.01f;

    protected override void OnExecute()
    {
        RaiseEvent(BattleEventKind.SkillPulse);
        foreach (var enemy in owner.Enemies.FindAll(static enemy => enemy.IsFighting))
        {
            RaiseHit(enemy);
            DeBuff.Give(nameof(Roraz.eDebuff.buff_dot), enemy, owner, fAttackDamage, fSkillTime);
        }
    }
}
