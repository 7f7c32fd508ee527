using System.Numerics;
using Engine;

namespace Game;

// These states last until the status effect that has caused them ends, unless something else changes the state first:
// a knock-back, the beginning or end of another effect, or the skill of a charmed unit.

/// <summary>Stunned, frozen or petrified: lies where it stood.</summary>
public sealed class RorazState_Pinned : RorazState
{
    Vector3 position;

    protected override void Begin(object? param)
    {
        position = _me.Position;
        _animator.PlayAnimation(RorazAnimationType.dam2);
        ReleaseCloseUp();
    }

    protected internal override void Step() => _me.Position = BattleManager.Instance.Terrain.Clamp(position);
}

/// <summary>Walks ahead slowly, without attacking.</summary>
public sealed class RorazState_Charmed : RorazState
{
    protected override void Begin(object? param)
    {
        ReleaseCloseUp();
        _animator.PlayAnimation(RorazAnimationType.move);
    }

    protected internal override void Step() => _me.Advance(_me.MoveSpeed * 0.125f * Clock.Delta);
}

/// <summary>Spins backward through the air, where nothing can hit it.</summary>
public sealed class RorazState_Tornado : RorazState
{
    const float Height = 2.5f, Speed = 10, DegreesPerSecond = 720;

    protected override void Begin(object? param)
    {
        ReleaseCloseUp();
        _animator.Node.LocalPosition = new(0, Height, 0);
    }

    protected internal override void Step()
    {
        _me.Advance(-Speed * Clock.Delta);
        _animator.Node.LocalRotation *= Rotations.FromEuler(new(0, DegreesPerSecond * Clock.Delta, 0));
    }

    protected override void End() => ResetModel();
}
