using System.Numerics;
using static Game.eFSM_Roraz_State;

namespace Game;

/// <summary>
/// The order matters: a hit pushes only units whose state is below that of the hit, see
/// <see cref="ActiveSkill.HitState"/>. Skill_Push exists only for this comparison.
/// </summary>
public enum eFSM_Roraz_State
{
    NonAction, Idle, NormalAttack, NormalSkill, RangeSkill, Victory, Lose,
    Normal_Push, Skill_Push, Charmed, Stun, KnockBack, Tornado, Freeze, Petrificant, Hold, Immune,
}

/// <summary>Moves a unit and plays its clips. Fallen units only play their fall, whatever their state is.</summary>
public class RorazState : GameBattle.FSMState<eFSM_Roraz_State>
{
    protected Roraz _me = null!;
    protected RorazAnimator _animator = null!;

    internal static void AddAll(Roraz roraz)
    {
        // In these states the unit only stands. The code that sets them plays the clip.
        foreach (var id in (ReadOnlySpan<eFSM_Roraz_State>)[NonAction, NormalSkill, RangeSkill, Victory, Lose])
            Add<RorazState>(id);
        Add<RorazState_Idle>(Idle);
        Add<RorazState_NormalAttack>(NormalAttack);
        Add<RorazState_Normal_Push>(Normal_Push);
        Add<RorazState_KnockBack>(KnockBack);
        Add<RorazState_Tornado>(Tornado);
        Add<RorazState_Charmed>(Charmed);
        foreach (var id in (ReadOnlySpan<eFSM_Roraz_State>)[Stun, Freeze, Petrificant]) Add<RorazState_Pinned>(id);
        Add<RorazState_Hold>(Hold);
        Add<RorazState_Immune>(Immune);

        void Add<T>(eFSM_Roraz_State id) where T : RorazState, new()
        {
            var state = roraz.Fsm.AddState<T>(roraz.Node, id)!;
            state._me = roraz;
            state._animator = roraz.Animator!;
        }
    }

    public sealed override void Enter(object? param1, object? param2, object? param3)
    {
        if (_me.Animator == null) return;
        if (_me.Hp > 0) Begin(param1);
        else
        {
            _animator.PlayAnimation2();
            _animator.KeepPlaying(RorazAnimationType.dam2);
        }
    }

    public sealed override void Exit()
    {
        if (_me.Animator != null) End();
    }

    protected virtual void Begin(object? param) { }
    /// <summary>Called once a frame while the unit is alive.</summary>
    protected internal virtual void Step() { }
    protected virtual void End() { }

    /// <summary>Ends the close-up if it shows this unit.</summary>
    protected void ReleaseCloseUp()
    {
        if (ReferenceEquals(BattleManager.Instance.CloseUpUnit, _me)) BattleManager.Instance.FocusOnSkillTarget(null);
    }

    protected void ResetModel()
    {
        _animator.Node.LocalPosition = Vector3.Zero;
        _animator.Node.LocalRotation = Quaternion.Identity;
    }
}

/// <summary>Stands until the attack timer or a hit changes the state.</summary>
public sealed class RorazState_Idle : RorazState
{
    /// <summary>Passed to the change of state, to let the unit finish its flinch first.</summary>
    public static readonly object AfterFlinch = true;

    bool isFlinching;

    protected override void Begin(object? param)
    {
        isFlinching = param is true;
        if (!isFlinching) _animator.PlayAnimation(RorazAnimationType.idle);
    }

    protected internal override void Step()
    {
        if (isFlinching && _animator.HasPlayed(RorazAnimationType.dam, 0.65f)
            && !_animator.IsNextPlay(RorazAnimationType.dam))
        {
            Begin(null);
        }
    }
}
