using Engine;

namespace Game;

/// <summary>
/// Pushed without being hit: a short slide that slows down (<see cref="eKnockType.NormalAttack"/>), a second of standing still
/// (<see cref="eKnockType.SkillA"/>), or a slide for as long as it falls (<see cref="eKnockType.SkillB"/>).
/// Entered through <see cref="Roraz.Push"/>.
/// </summary>
public sealed class RorazState_Normal_Push : RorazState
{
    const float Braking = 20, SlideSpeed = 10, HeldTime = 1;

    eKnockType _knockType;
    float _knockPower, timeLeft;

    internal void Expect(eKnockType type, float power)
    {
        _knockType = type;
        _knockPower = power;
    }

    protected override void Begin(object? param)
    {
        ReleaseCloseUp();
        var clip = _knockType == eKnockType.SkillB ? RorazAnimationType.dam2 : RorazAnimationType.dam;
        timeLeft = _knockType == eKnockType.SkillB ? _animator.GetAnimLength(clip) : HeldTime;
        _animator.PlayAnimation(clip);
    }

    protected internal override void Step()
    {
        timeLeft -= Clock.Delta;
        if (_knockType == eKnockType.NormalAttack)
        {
            _me.Advance(-_knockPower * Clock.Delta);
            _knockPower -= Braking * Clock.Delta;
        }
        else if (_knockType == eKnockType.SkillB) _me.Advance(-SlideSpeed * Clock.Delta);
        bool rests = _knockType == eKnockType.NormalAttack ? _knockPower <= 0 : timeLeft <= 0;
        if (rests) Fsm.ChangeState(eFSM_Roraz_State.Idle);
    }
}
