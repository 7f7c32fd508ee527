namespace Game;

/// <summary>
/// Its unit gets up once in place of falling. A value is the share of its health that it then has; without one it has
/// all.
/// </summary>
public abstract class Revival(bool oneTime) : DeBuff
{
    public sealed override bool revive_activate()
    {
        owner.IsOneTimeRevive |= oneTime;
        if (owner.Hp > 0) return true;
        OnExit();
        owner.Revive(oneTime, coAttackTime: Battle.IsFighting, health: Rate is > 0 and < 1 ? Rate : 1);
        return true;
    }
}

public sealed class roraz_revival_onechance() : Revival(oneTime: false);
public sealed class roraz_start_revival_onechance() : Revival(oneTime: true);
