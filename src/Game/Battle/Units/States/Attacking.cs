using Engine;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>Walks ahead until an enemy is in range, attacks once and stands idle. The clip triggers the hit.</summary>
public class RorazState_NormalAttack : RorazState
{
    enum Phase { Standing, Walking, Striking }

    Phase phase;
    Roraz? _enemy;

    protected virtual bool CanWalk => true;

    protected override void Begin(object? param)
    {
        if (_enemy == null || !_enemy.IsAlive) _enemy = _me.TargetRoraz.Find(static target => target.IsAlive);
        if (_enemy == null) Stand();
        else if (_me.IsInAttackRange(_enemy)) StartAttack();
        else
        {
            phase = Phase.Walking;
            _animator.KeepPlaying(move);
        }
    }

    protected internal override void Step()
    {
        if (phase == Phase.Walking) Walk();
        else if (phase == Phase.Striking && _animator.HasPlayed(atk) && !_animator.IsNextPlay(atk))
            Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    void Walk()
    {
        bool isWalking = CanWalk && _animator.IsPlayAnimation2() && !_me.IsInAttackRange(_enemy);
        bool atEdge = isWalking && _me.Advance(_me.MoveSpeed * Clock.Delta);
        _enemy = _me.GetTarget();
        if (_enemy == null) Stand();
        else if (_me.IsInAttackRange(_enemy)) StartAttack();
        else if (atEdge) OnFieldEdge(BattleManager.Instance.Terrain);
    }

    /// <summary>Moves a unit that has walked past all enemies back to its own edge of the field.</summary>
    protected virtual void OnFieldEdge(Terrain field)
    {
        if (_me.IsMyTeam ? _me.Position.X >= field.fRight : _me.Position.X <= field.fLeft)
            _me.Position = new(_me.IsMyTeam ? field.fLeft : field.fRight, 0, 0);
    }

    protected void Stand()
    {
        phase = Phase.Standing;
        _animator.KeepPlaying(idle);
    }

    void StartAttack()
    {
        phase = Phase.Striking;
        _animator.KeepPlaying(atk, _me.fAnimatorAttackSpeed);
    }
}

/// <summary>Attacks immediately, but only during a round, and walks only while no skill runs.</summary>
public sealed class RorazState_Immune : RorazState_NormalAttack
{
    protected override bool CanWalk => BattleManager.Instance.bUsableSkill;

    protected override void Begin(object? param)
    {
        if (BattleManager.Instance.IsFighting) base.Begin(param); else Stand();
    }

    protected internal override void Step()
    {
        if (BattleManager.Instance.IsFighting) base.Step();
    }

    protected override void OnFieldEdge(Terrain field) { }
}

/// <summary>Cannot walk. After a moment, strikes once if it can, then stands until the next attack.</summary>
public sealed class RorazState_Hold : RorazState
{
    float untilStrike;

    protected override void Begin(object? param)
    {
        bool canStrike = _me.TargetRoraz is [var enemy, ..] && _me.IsInAttackRange(enemy);
        untilStrike = canStrike ? _animator.GetAnimLength(idle) : 0;
        _animator.KeepPlaying(idle);
    }

    protected internal override void Step()
    {
        bool isWaiting = untilStrike > 0;
        if (isWaiting) untilStrike -= Clock.Delta;
        if (isWaiting && untilStrike <= 0)
            _animator.PlayAnimation(atk, _me.fAnimatorAttackSpeed);
        else if (_animator.HasPlayed(atk)) _animator.KeepPlaying(idle);
    }
}
