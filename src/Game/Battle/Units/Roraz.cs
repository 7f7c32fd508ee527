using System.Numerics;
using Engine;
using EventSystem;
using QZO.TBL;

namespace Game;

/// <summary>The player's side, the opponent's, or none.</summary>
public enum ePlayerType { _1, _2, Max }

/// <summary>A slot of a deck.</summary>
public enum eRorazType { _1, _2, _3, _4, Max }

/// <summary>
/// One monster on the battlefield. The files beside this one tell, each by its name, how it is set up, attacks, takes damage,
/// carries buffs, enters and falls. It walks and strikes by its current state.
/// </summary>
public sealed partial class Roraz : Component, Listener
{
    long steppedIn = -1;
    Vector3 steppedFrom;

    public Roraz()
    {
        hpChanged = new(this);
        attackHited = new(this);
    }

    public CRorazData RorazData { get; private set; } = null!;
    public table_roraz.Data.Values TableInfo { get; private set; } = null!;
    public ePlayerType PlayerType { get; private set; } = ePlayerType.Max;
    /// <summary>None on a friend's helper, which is not seen on the field.</summary>
    public RorazAnimator? Animator { get; private set; }
    public GameBattle.FSMSystem<eFSM_Roraz_State> Fsm { get; } = new();

    public bool IsLeader, IsBoss;
    /// <summary>Never attacks.</summary>
    public bool IsDummy;
    /// <summary>A friend's helper: it has one skill to use, takes no damage and never falls.</summary>
    public bool IsFriend;
    public bool IsUsedFriendSkill;
    public bool IsLoadingComplete { get; private set; }

    public bool IsMyTeam => PlayerType == ePlayerType._1;
    public EAttribute Attribute => TableInfo._attribute < (int)EAttribute.Combine ? (EAttribute)TableInfo._attribute : EAttribute.None;
    public ERorazClass Class =>
        TableInfo._roraz_class <= (int)ERorazClass.Supporter ? (ERorazClass)TableInfo._roraz_class : ERorazClass.None;
    public bool IsRanged => Class >= ERorazClass.LongRange;
    public eFSM_Roraz_State State => Fsm._currentState?.Id ?? eFSM_Roraz_State.NonAction;
    /// <summary>On the field, with health left.</summary>
    public bool IsAlive => IsActiveAndEnabled && Hp > 0;
    /// <summary>Alive, and no helper: someone who can be attacked or healed.</summary>
    public bool IsFighting => IsAlive && !IsFriend;

    public Summoner Side => Battle.GetSummoner(PlayerType);
    /// <summary>The units of its side, itself included.</summary>
    public List<Roraz> Allies => Side.Igrases;
    public List<Roraz> Enemies => Battle.GetSummoner(IsMyTeam ? ePlayerType._2 : ePlayerType._1).Igrases;
    static BattleManager Battle => BattleManager.Instance;

    public Vector3 Position { get => Node.Position; set => Node.Position = value; }
    /// <summary>Its body, which a whirlwind lifts and turns.</summary>
    public Node Root_dummy => Animator != null ? Animator.Node : Node;
    /// <summary>Where its shots begin, whatever its pose.</summary>
    public Vector3 LaunchPoint => Position + new Vector3(0, 0.5f, 0);
    public float BodyRadius => Body.Radius * Node.LocalScale.X;
    /// <summary>Shots and dashes can touch it: not once it has fallen, nor while its own skill carries it.</summary>
    public bool HasBody { get => Body.Enabled; internal set => Body.Enabled = value; }
    public CapsuleShape Body { get; private set; } = null!;

    /// <summary>Where it stood as the frame began. Reach counts from there, or who moves later in a frame could strike earlier.</summary>
    Vector3 SeenAt => steppedIn == Clock.Frame ? steppedFrom : Position;

    public float DistanceTo(Roraz other) => Vector3.Distance(Position, other.Position);

    /// <summary>Moves the way it faces, or backward, and stays on the field.</summary>
    /// <returns>Whether an edge has stopped it.</returns>
    public bool Advance(float distance)
    {
        var wanted = Position + Node.Forward * distance;
        var allowed = Battle.Terrain.Clamp(wanted);
        Position = allowed;
        return allowed != wanted;
    }

    protected override void OnCreate()
    {
        Body = Add<CapsuleShape>();
        Body.Centre = new(0, 0.75f, 0);
        Body.Height = 1.5f;
        Handler.RegListner(OnEvent, eType.RoundStarted);
        Handler.RegListner(OnEvent, eType.AnimStop);
        Handler.RegListner(OnEvent, eType.AnimPlay);
    }

    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    public void OnEvent(EventSystem.Msg.Base msg)
    {
        if (msg.Type == eType.RoundStarted) Start_CoAttackTime();
        // The timing circle owns the animator of a unit that aims, and the fallen go on falling.
        if (Animator == null || State == eFSM_Roraz_State.NonAction) return;
        if (msg.Type == eType.AnimStop && IsAlive) Animator.StopAnimation();
        if (msg.Type == eType.AnimPlay) Animator.PlayAnimation2();
    }

    protected override void OnUpdate()
    {
        if (Animator == null) return;
        steppedIn = Clock.Frame;
        steppedFrom = Position;
        if (IsDying) Sink();
        if (!IsAlive) return;
        CountAttackTime();
        if (IsStartingSkill && Battle.TimeScaler.IsWindingUp) return;
        ((RorazState)Fsm._currentState!).Step();
        KeepDistance();
    }

    protected override void OnDisabled()
    {
        Stop_CoAttackTime();
        IsDying = false;
    }
}
