using System.Numerics;
using Engine;

namespace Game;

// Between rounds: the player's units appear and vanish one after another, opponents walk in.
public sealed partial class Roraz
{
    const float EntranceX = 10, HiddenY = -100;

    /// <summary>The position in the formation, from 0 at the front.</summary>
    public int orderByClass;
    /// <summary>True once the unit has reached its position.</summary>
    public bool IsCompleteTeleport;
    /// <summary>Where the unit's entrance ends.</summary>
    public Vector3 Destination { get; private set; }

    /// <summary>Makes the unit idle: ends its skill, timed buffs and movement, and stops the attack timer.</summary>
    public void ResetRoraz()
    {
        ClearRorazDebuff();
        StopRoutine(nameof(EnteranceAction));
        StopRoutine(nameof(EnteranceAction_Teleport));
        StopRoutine(nameof(ExitAction_DisableRoraz));
        Stop_CoAttackTime();
        overlappedEnemy = null;
        if (!IsActiveAndEnabled) return;
        if (Hp > 0) Animator?.PlayAtOnce(RorazAnimationType.idle);
        Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    /// <summary>Starts the unit's entrance.</summary>
    /// <param name="keepDirection">Whether the player's units keep their direction.</param>
    /// <param name="entrancePosition">
    /// Where a unit of the player enters and stays, if not at its position in the formation.
    /// </param>
    public void RepositionRoraz(bool keepDirection, Vector3? entrancePosition = null)
    {
        if (IsFriend)
        {
            Position = new(IsMyTeam ? Battle.Terrain.fLeft : Battle.Terrain.fRight, 0, 0);
            return;
        }
        ResetRoraz();
        Position = IsMyTeam ? entrancePosition ?? new(-EntranceX, 0, 0) : new(EntranceX, 0, 0);
        if (!keepDirection || !IsMyTeam) Node.Euler = new(0, IsMyTeam ? 90 : -90, 0);
        StartRoutine(IsMyTeam ? EnteranceAction_Teleport(entrancePosition) : EnteranceAction());
    }

    IEnumerator<Wait> EnteranceAction()
    {
        IsCompleteTeleport = false;
        yield return Wait.Seconds(0.3f);
        Destination = Battle.Terrain.GetRorazTerrainPos(this);
        if (MoveSpeed <= 0) Position = Destination;
        while (MoveSpeed > 0 && Position.X >= Destination.X)
        {
            Animator!.KeepPlaying(RorazAnimationType.move);
            Position += Node.Forward * (MoveSpeed * Clock.Delta);
            yield return Wait.Frame;
        }
        EndEntrance();
    }

    IEnumerator<Wait> EnteranceAction_Teleport(Vector3? position)
    {
        IsCompleteTeleport = false;
        Destination = position ?? Battle.Terrain.GetRorazTerrainPos(this);
        var delay = Wait.Seconds(orderByClass * 0.24f);
        yield return delay;
        BattleEvents.Raise(new(BattleEventKind.Arrives, this));
        yield return delay;
        Position = Destination;
        EndEntrance();
    }

    void EndEntrance()
    {
        IsCompleteTeleport = true;
        Animator!.PlayAnimation(RorazAnimationType.idle);
    }

    public IEnumerator<Wait> ExitAction_Teleport()
    {
        Stop_CoAttackTime();
        yield return StartRoutine(ExitAction_DisableRoraz());
    }

    /// <summary>Makes the unit disappear, and keeps it out of sight.</summary>
    public IEnumerator<Wait> ExitAction_DisableRoraz()
    {
        var delay = Wait.Seconds(orderByClass * 0.12f);
        if (Hp > 0) Animator?.PlayAnimation(RorazAnimationType.idle);
        yield return delay;
        BattleEvents.Raise(new(BattleEventKind.Leaves, this));
        yield return delay;
        Position = new(Battle.Terrain.fRight, HiddenY, 0);
    }
}
