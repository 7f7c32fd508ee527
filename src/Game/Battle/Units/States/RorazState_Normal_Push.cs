using Engine;

namespace Game;

/// <summary>
/// Pushed without a hit: a short slide that slows down (<see cref="eKnockType.NormalAttack"/>), a second without
/// moving (<see cref="eKnockType.SkillA"/>), or a slide that lasts as long as the fall
/// (<see cref="eKnockType.SkillB"/>). Entered through <see cref="Roraz.Push"/>.
/// </summary>
public sealed class RorazState_Normal_Push : RorazState
{
    const float Deceleration = 20, SlideSpeed = 10, StandingTime = 1;

    eKnockType _knockType;
    float _knockPower, timeLeft;

    internal void Prepare(eKnockType type, float power)
    {
        _knockType = type;
        _knockPower = power;
    }

    protected override void Begin(object? param)
    {
        ReleaseCloseUp();
        var clip = _knockType == eKnockType.SkillB ? RorazAnimationType.dam2 : RorazAnimationType.dam;
        timeLeft = _knockType == eKnockType.SkillB ? _animator.GetAnimLength(clip) : StandingTime;
        _animator.PlayAnimation(clip);
    }

    protected internal override void Step()
    {
        timeLeft -= Clock.Delta;
        if (_knockType == eKnockType.NormalAttack)
        {
            _me.Advance(-_knockPower * Clock.Delta);
            _knockPower -= Deceleration * Clock.Delta;
        }
        else if (_knockType == eKnockType.SkillB) _me.Advance(-SlideSpeed * Clock.Delta);
        bool isOver = _knockType == eKnockType.NormalAttack ? _knockPower <= 0 : timeLeft <= 0;
        if (isOver) Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }
}
