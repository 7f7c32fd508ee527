using Engine;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>Walks straight ahead until an enemy is in reach, plays one attack and stands again. The clip's event lands the hit.</summary>
public class RorazState_NormalAttack : RorazState
{
    enum Phase { Standing, Walking, Striking }

    Phase phase;
    Roraz? _enemy;

    protected virtual bool MayWalk => true;

    protected override void Begin(object? param)
    {
        if (_enemy == null || !_enemy.IsAlive) _enemy = _me.TargetRoraz.Find(static target => target.IsAlive);
        if (_enemy == null) Stand();
        else if (_me.IsInAttackRange(_enemy)) Strike();
        else
        {
            phase = Phase.Walking;
            _animator.KeepPlaying(move);
        }
    }

    protected internal override void Step()
    {
        if (phase == Phase.Walking) Walk();
        else if (phase == Phase.Striking && _animator.HasPlayed(atk) && !_animator.IsNextPlay(atk)) Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }

    void Walk()
    {
        bool walks = MayWalk && _animator.IsPlayAnimation2() && !_me.IsInAttackRange(_enemy);
        bool atEdge = walks && _me.Advance(_me.MoveSpeed * Clock.Delta);
        if ((_enemy = _me.GetTarget()) == null) Stand();
        else if (_me.IsInAttackRange(_enemy)) Strike();
        else if (atEdge) MeetEdge(BattleManager.Instance.Terrain);
    }

    /// <summary>Who has walked past every enemy comes back in at the own edge.</summary>
    protected virtual void MeetEdge(Terrain field)
    {
        if (_me.IsMyTeam ? _me.Position.X >= field.fRight : _me.Position.X <= field.fLeft)
            _me.Position = new(_me.IsMyTeam ? field.fLeft : field.fRight, 0, 0);
    }

    protected void Stand()
    {
        phase = Phase.Standing;
        _animator.KeepPlaying(idle);
    }

    void Strike()
    {
        phase = Phase.Striking;
        _animator.KeepPlaying(atk, _me.fAnimatorAttackSpeed);
    }
}

/// <summary>Attacks at once, but only while a round runs, and walks only while no skill does.</summary>
public sealed class RorazState_Immune : RorazState_NormalAttack
{
    protected override bool MayWalk => BattleManager.Instance.bUsableSkill;

    protected override void Begin(object? param)
    {
        if (BattleManager.Instance.IsFighting) base.Begin(param); else Stand();
    }

    protected internal override void Step()
    {
        if (BattleManager.Instance.IsFighting) base.Step();
    }

    protected override void MeetEdge(Terrain field) { }
}

/// <summary>Cannot walk. After a breath it strikes once, if its target is in reach, and stands until the attack timer calls.</summary>
public sealed class RorazState_Hold : RorazState
{
    float untilStrike;

    protected override void Begin(object? param)
    {
        untilStrike = _me.TargetRoraz is [var enemy, ..] && _me.IsInAttackRange(enemy) ? _animator.GetAnimLength(idle) : 0;
        _animator.KeepPlaying(idle);
    }

    protected internal override void Step()
    {
        if (untilStrike > 0 && (untilStrike -= Clock.Delta) <= 0) _animator.PlayAnimation(atk, _me.fAnimatorAttackSpeed);
        else if (_animator.HasPlayed(atk)) _animator.KeepPlaying(idle);
    }
}
