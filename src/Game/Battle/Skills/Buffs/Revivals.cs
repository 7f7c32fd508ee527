namespace Game;

/// <summary>Revives the unit once, with full health, when it is about to fall.</summary>
public abstract class Revival(bool oneTime) : DeBuff
{
    public sealed override bool OutlastsRevival => true;

    public sealed override bool revive_activate()
    {
        owner.IsOneTimeRevive |= oneTime;
        if (owner.Hp > 0) return true;
        OnExit();
        owner.Revive(oneTime, startAttackTimer: Battle.IsFighting);
        return true;
    }
}

public sealed class roraz_revival_onechance() : Revival(oneTime: false);
public sealed class roraz_start_revival_onechance() : Revival(oneTime: true);
