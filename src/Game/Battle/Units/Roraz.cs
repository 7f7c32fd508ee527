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
/// A monster in battle. The other files of this class contain its setup, stats, attack, damage, buffs, entrance and
/// fall. A <see cref="RorazState"/> moves it.
/// </summary>
public sealed partial class Roraz : Component, Listener
{
    long lastUpdateFrame = -1;
    Vector3 positionBeforeUpdate;

    public Roraz()
    {
        hpChanged = new(this);
        attackHited = new(this);
    }

    public CRorazData RorazData { get; private set; } = null!;
    public table_roraz.Data.Values TableInfo { get; private set; } = null!;
    public ePlayerType PlayerType { get; private set; } = ePlayerType.Max;
    /// <summary>Null for a helper, which is not visible on the field.</summary>
    public RorazAnimator? Animator { get; private set; }
    public GameBattle.FSMSystem<eFSM_Roraz_State> Fsm { get; } = new();

    public bool IsLeader, IsBoss;
    /// <summary>True if the unit never attacks. Only tests set it at present.</summary>
    public bool IsDummy;
    /// <summary>True for a helper: it can use its skill once, takes no damage and never falls.</summary>
    public bool IsFriend;
    public bool IsUsedFriendSkill;
    public bool IsLoadingComplete { get; private set; }

    public bool IsMyTeam => PlayerType == ePlayerType._1;
    public EAttribute Attribute =>
        TableInfo._attribute < (int)EAttribute.Combine ? (EAttribute)TableInfo._attribute : EAttribute.None;
    public ERorazClass Class =>
        TableInfo._roraz_class <= (int)ERorazClass.Supporter ? (ERorazClass)TableInfo._roraz_class : ERorazClass.None;
    public bool IsRanged => Class >= ERorazClass.LongRange;
    public eFSM_Roraz_State State => Fsm._currentState?.Id ?? eFSM_Roraz_State.NonAction;
    /// <summary>True if the unit is on the field and has health left.</summary>
    public bool IsAlive => IsActiveAndEnabled && Hp > 0;
    /// <summary>True if the unit is alive and no helper, so that it can be attacked and healed.</summary>
    public bool IsFighting => IsAlive && !IsFriend;

    public Summoner Side => Battle.GetSummoner(PlayerType);
    /// <summary>The units of its side, including itself.</summary>
    public List<Roraz> Allies => Side.Igrases;
    public List<Roraz> Enemies => Battle.GetSummoner(IsMyTeam ? ePlayerType._2 : ePlayerType._1).Igrases;
    static BattleManager Battle => BattleManager.Instance;

    public Vector3 Position { get => Node.Position; set => Node.Position = value; }
    /// <summary>The node of its body, which a cyclone lifts and turns.</summary>
    public Node Root_dummy => Animator != null ? Animator.Node : Node;
    /// <summary>Where its shots start, whatever its pose is.</summary>
    public Vector3 LaunchPoint => Position + new Vector3(0, 0.5f, 0);
    public float BodyRadius => Body.Radius * Node.LocalScale.X;
    /// <summary>True if shots and dashes can hit the unit: not once it has fallen, nor during some skills.</summary>
    public bool HasBody { get => Body.Enabled; internal set => Body.Enabled = value; }
    public CapsuleShape Body { get; private set; } = null!;

    /// <summary>
    /// The position at the start of the frame. Range is measured to it, so that the order of updates gives no
    /// advantage.
    /// </summary>
    Vector3 PositionAtFrameStart => lastUpdateFrame == Clock.Frame ? positionBeforeUpdate : Position;

    public float DistanceTo(Roraz other) => Vector3.Distance(Position, other.Position);

    /// <summary>Moves the unit forward, or backward if negative, but not off the field.</summary>
    /// <returns>True if the edge of the field has stopped it.</returns>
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
        // SkillUse controls the animator of a unit that aims. Fallen units continue to fall.
        if (Animator == null || State == eFSM_Roraz_State.NonAction) return;
        if (msg.Type == eType.AnimStop && IsAlive) Animator.StopAnimation();
        if (msg.Type == eType.AnimPlay) Animator.PlayAnimation2();
    }

    protected override void OnUpdate()
    {
        if (Animator == null) return;
        lastUpdateFrame = Clock.Frame;
        positionBeforeUpdate = Position;
        if (IsDying) UpdateDying();
        if (!IsAlive) return;
        CountAttackTime();
        if (IsStartingSkill && Battle.TimeScaler.IsWindingUp) return;
        ((RorazState)Fsm._currentState!).Step();
        BackAway();
    }

    protected override void OnDisabled()
    {
        Stop_CoAttackTime();
        IsDying = false;
    }
}
