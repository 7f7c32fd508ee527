namespace Game;

/// <summary>Its unit gets up once, with full health, in place of falling.</summary>
public abstract class Revival(bool bOneTime) : DeBuff
{
    public sealed override bool OutlastsRevival => true;

    public sealed override bool revive_activate()
    {
        owner.IsOneTimeRevive |= bOneTime;
        if (owner.Hp > 0) return true;
        OnExit();
        owner.Revive(bOneTime, bCoAttackTime: Battle.IsFighting);
        return true;
    }
}

public sealed class roraz_revival_onechance() : Revival(bOneTime: false);
public sealed class roraz_start_revival_onechance() : Revival(bOneTime: true);
