using System.Numerics;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>The values match <see cref="SummonerAnimationType"/>: each state plays the clip with its number.</summary>
public enum eFSM_Summoner_State { Idle, Move, Cheer, Victory, Lose }

/// <summary>
/// A summoner on the battlefield. In the state Move it runs to its corner, where it starts to cheer. Battles do not
/// show one.
/// </summary>
public sealed class SummonerAvatar : Component
{
    const float Speed = 3;

    SummonerAnimator? _animator;
    ePlayerType _playerType;

    /// <summary>The monster that it faces while it cheers.</summary>
    public Node? _myRoraz;
    public eFSM_Summoner_State State { get; private set; }

    /// <summary>Loads the summoner at its side's start position, facing the other side.</summary>
    public void Init(EPlayerType character, ePlayerType playerType)
    {
        if (ResourceManager.LoadSummoner((int)character, Node, shadow: true) is not { } model) return;
        _animator = model.GetOrAdd<SummonerAnimator>();
        _playerType = playerType;
        Node.Position = Terrain.Instance.GetRorazStartPosition(playerType);
        Face(-Node.Position);
        ChangeState(eFSM_Summoner_State.Idle);
    }

    public void ChangeState(eFSM_Summoner_State state)
    {
        State = state;
        if (_animator != null) _animator.PlayAnimation((SummonerAnimationType)state);
    }

    protected override void OnUpdate()
    {
        if (State == eFSM_Summoner_State.Cheer && _myRoraz != null) Face(_myRoraz.Position);
        if (State != eFSM_Summoner_State.Move) return;
        var corner = Terrain.Instance.GetSummonerPosition(_playerType);
        Face(corner);
        if (Speed * Clock.Delta <= Vector3.Distance(Node.Position, corner))
            Node.Position += Node.Forward * (Speed * Clock.Delta);
        else
        {
            Node.Position = corner;
            ChangeState(eFSM_Summoner_State.Cheer);
        }
    }

    void Face(Vector3 target) => Node.Euler = Terrain.GetDirection(Node.Position, target);
}
