using System.Numerics;
using static Game.eFSM_Roraz_State;

namespace Game;

/// <summary>The order is a rank: a hit pushes only those whose state is below its own. A push by a skill is a rank alone.</summary>
public enum eFSM_Roraz_State
{
    NonAction, Idle, NormalAttack, NormalSkill, RangeSkill, Victory, Lose,
    Normal_Push, Skill_Push, Charmed, Stun, KnockBack, Tornado, Freeze, Petrificant, Hold, Immune,
}

/// <summary>What a unit does with its body. The fallen do nothing but fall, whatever their state.</summary>
public class RorazState : GameBattle.FSMState<eFSM_Roraz_State>
{
    protected Roraz _me = null!;
    protected RorazAnimator _animator = null!;

    internal static void AddAll(Roraz roraz)
    {
        // In these the unit only stands: whoever puts it there plays its clip.
        foreach (var id in (ReadOnlySpan<eFSM_Roraz_State>)[NonAction, NormalSkill, RangeSkill, Victory, Lose]) Add<RorazState>(id);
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
    /// <summary>Once a frame, while the unit lives.</summary>
    protected internal virtual void Step() { }
    protected virtual void End() { }

    /// <summary>A unit that is thrown about is no longer the star of its close-up.</summary>
    protected void ReleaseCloseUp()
    {
        if (ReferenceEquals(BattleManager.Instance.SkillTarget, _me)) BattleManager.Instance.FocusOnSkillTarget(null);
    }

    protected void ResetModel()
    {
        _animator.Node.LocalPosition = Vector3.Zero;
        _animator.Node.LocalRotation = Quaternion.Identity;
    }
}

/// <summary>Stands until the attack timer or a hit says otherwise.</summary>
public sealed class RorazState_Idle : RorazState
{
    /// <summary>Handed to the change of state: the unit flinches to the end first.</summary>
    public static readonly object AfterFlinch = true;

    bool flinching;

    protected override void Begin(object? param)
    {
        if (!(flinching = param is true)) _animator.PlayAnimation(RorazAnimationType.idle);
    }

    protected internal override void Step()
    {
        if (flinching && _animator.HasPlayed(RorazAnimationType.dam, 0.65f) && !_animator.IsNextPlay(RorazAnimationType.dam)) Begin(null);
    }
}
