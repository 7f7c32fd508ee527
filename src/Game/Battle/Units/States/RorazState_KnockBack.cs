using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The reaction to a hit: a flinch, a flight to the edge of the field, a short or long push, or a push that depends on
/// the damage. The last two values are only for <see cref="RorazState_Normal_Push"/>.
/// </summary>
public enum eKnockType { none = 0, knockback = 1, push_0 = 3, push_1 = 4, NormalAttack = 5, SkillA = 6, SkillB = 7 }

/// <summary>Reacts to a hit. Entered through <see cref="Roraz.KnockBack"/>.</summary>
public sealed class RorazState_KnockBack : RorazState
{
    const float Deceleration = 20, FlightSpeed = 11, FlinchTime = 0.5f, LyingTime = 1;

    eKnockType _knockType;
    float _knockPower, fPush_Dist, timeLeft;
    bool isMoving, isBlockingSkill;
    Vector3 vOriPos;

    internal void Prepare(eKnockType type, int? damage)
    {
        _knockType = type is eKnockType.knockback or >= eKnockType.push_0 and <= eKnockType.NormalAttack
            ? type : eKnockType.none;
        _knockPower = damage is not null
            ? 6
            : _me.Class switch { ERorazClass.Defender => 4, ERorazClass.Attacker => 6, _ => 8 };
        fPush_Dist = type switch
        {
            eKnockType.push_0 => 0.5f,
            eKnockType.push_1 => 1,
            _ => (damage / _me.fCurrMaxHealth) switch
            {
                > 0.1f => 2.5f,
                > 0.07f => 2,
                > 0.05f => 1.5f,
                > 0.03f => 1,
                > 0.01f => 0.5f,
                _ => 0,
            },
        };
    }

    protected override void Begin(object? param)
    {
        vOriPos = _me.Position;
        isMoving = _knockType != eKnockType.none;
        timeLeft = FlinchTime;
        ReleaseCloseUp();
        if (_knockType != eKnockType.knockback) _animator.PlayAnimation(RorazAnimationType.dam);
        else if (_me.IsActivateActingControlRate())
        {
            _me.Resist();
            Fsm.ChangeState(eFSM_Roraz_State.Idle);
        }
        else
        {
            _animator.KeepPlaying(RorazAnimationType.dam2);
            Interrupt(true);
        }
    }

    protected internal override void Step()
    {
        if (!isMoving)
        {
            timeLeft -= Clock.Delta;
            if (timeLeft <= 0) Recover();
        }
        else if (_knockType == eKnockType.knockback)
        {
            if (_me.Advance(-FlightSpeed * Clock.Delta))
            {
                isMoving = false;
                timeLeft = LyingTime;
            }
        }
        else
        {
            _me.Advance(-_knockPower * Clock.Delta);
            _knockPower -= Deceleration * Clock.Delta;
            if (_knockPower <= 0 || Vector3.Distance(_me.Position, vOriPos) > fPush_Dist) Recover();
        }
    }

    void Recover() => Fsm.ChangeState(
        eFSM_Roraz_State.Idle, _knockType == eKnockType.knockback ? null : RorazState_Idle.AfterFlinch);

    protected override void End()
    {
        if (isBlockingSkill) Interrupt(false);
    }

    /// <summary>Blocks the unit's skill from the start of its flight until it gets up.</summary>
    void Interrupt(bool on)
    {
        isBlockingSkill = on;
        if (_me.activeSkill is { } skill) skill.bInterrupt = on;
    }
}
