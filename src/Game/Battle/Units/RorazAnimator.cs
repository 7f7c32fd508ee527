using Engine;
using Engine.Models;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>The clips of a monster, with their names.</summary>
public enum RorazAnimationType { idle, move, win, stun, skilla, skillb, skillc, atk, dam, dam2, find, max }

/// <summary>
/// Plays a monster's clips by type. The battle logic uses clips of its own, which have only lengths and events, and
/// the <see cref="UnitView"/> follows them. So the models do not influence a battle.
/// </summary>
public sealed class RorazAnimator : Component, IClipListener
{
    public const string NormalHit = "EventNormalAttack_1_Hit";
    public const string SkillHit = "EventHit";
    public const string SkillEnd = "EvenSkillEnd";
    const string Throw = "EventThrowProjectile";
    const string Down = "EnterDown_Dam2";

    static readonly string[] names = Enum.GetNames<RorazAnimationType>();

    static readonly ClipSet battleClips = new("battle",
    [
        NewClip(idle, 1, loop: true),
        NewClip(move, 1, loop: true),
        NewClip(win, 1.5f, loop: true),
        NewClip(stun, 1.2f, loop: true),
        NewClip(find, 1.2f),
        NewClip(atk, 0.8f, events: new ClipEvent(NormalHit, 1, 0.6f)),
        NewClip(dam, 0.5f),
        NewClip(dam2, 1, events: new ClipEvent(Down, 0, 0.5f)),
        NewClip(skilla, 1.25f, events: [new(SkillHit, 1, 0.6f), new(SkillEnd, 0, 0.98f)]),
        NewClip(skillb, 1.1f, events: [new(SkillHit, 1, 0.5f), new(SkillEnd, 0, 0.98f)]),
        NewClip(skillc, 1, events: [new(Throw, 0, 0.56f), new(SkillEnd, 0, 0.98f)]),
    ]);

    Animator? _animator;
    Roraz? _roraz;

    /// <summary>The clip that was started last, and its time in seconds.</summary>
    public (RorazAnimationType Clip, float Time) Playing => (TypeOf(_animator!.Latest), _animator.LatestTime);

    /// <summary>Returns the battle logic's own version of a clip, with its length and events.</summary>
    public static Clip BattleClip(RorazAnimationType type) => battleClips.Find(GetAnimName(type))!;

    static Clip NewClip(RorazAnimationType type, float length, bool loop = false, params ClipEvent[] events) =>
        new(names[(int)type], length, loop, [], events);

    internal static RorazAnimator ForBattle(Roraz roraz, Node body)
    {
        body.Add<Animator>().OwnClips = battleClips;
        var animator = body.Add<RorazAnimator>();
        animator._roraz = roraz;
        animator.PlayAtOnce(idle);
        return animator;
    }

    protected override void OnCreate() => _animator = Node.GetOrAdd<Animator>();

    public static string GetAnimName(RorazAnimationType type) => names[(int)type];
    static RorazAnimationType TypeOf(string name) => (RorazAnimationType)Math.Max(0, Array.IndexOf(names, name));

    /// <summary>Cross-fades to the start of a clip.</summary>
    public void PlayAnimation(RorazAnimationType type, float speed = 1)
    {
        _animator!.Speed = speed;
        _animator.SetTrigger(GetAnimName(type));
    }

    /// <summary>Plays a clip unless it is already playing.</summary>
    public void KeepPlaying(RorazAnimationType type, float speed = 1)
    {
        if (!_animator!.IsPlaying(GetAnimName(type))) PlayAnimation(type, speed);
    }

    public void PlayAtOnce(RorazAnimationType type)
    {
        PlayAnimation(type);
        _animator!.Play(GetAnimName(type));
    }

    public Clip? GetClip(RorazAnimationType type) => _animator!.Clip(GetAnimName(type));
    public float GetAnimLength(RorazAnimationType type) => GetClip(type)?.Length ?? 0;
    /// <summary>True if the clip is current. During a cross-fade, that is the old one.</summary>
    public bool IsCurrentPlay(RorazAnimationType type) => _animator!.Current == GetAnimName(type);
    public bool IsNextPlay(RorazAnimationType type) => _animator!.Next == GetAnimName(type);
    public RorazAnimationType GetCurrentAnimType() => TypeOf(_animator!.Current);
    /// <summary>The progress of the current clip; 1 is its end.</summary>
    public float GetCurAnimCurrentTime2() => _animator!.NormalizedTime;
    /// <summary>True if the clip is current and has reached the given fraction of its length.</summary>
    public bool HasPlayed(RorazAnimationType type, float fraction = 1) =>
        IsCurrentPlay(type) && GetCurAnimCurrentTime2() >= fraction;

    public int GetEventCount(RorazAnimationType type, string eventName)
    {
        int count = 0;
        if (GetClip(type) is { } clip)
            foreach (var clipEvent in clip.Events) count += clipEvent.Name == eventName ? 1 : 0;
        return count;
    }

    /// <summary>Advances the animation manually, even while it is stopped.</summary>
    public void UpdateAnimation(float time) => _animator!.Advance(time);

    /// <summary>True if the animation ignores pauses and slow motion.</summary>
    public bool RealTime { get => _animator!.RealTime; set => _animator!.RealTime = value; }

    /// <summary>Freezes the pose.</summary>
    public void StopAnimation() => _animator!.Enabled = false;
    public void PlayAnimation2() => _animator!.Enabled = true;
    public bool IsPlayAnimation2() => _animator!.Enabled;

    void IClipListener.OnClipEvent(string name, int value)
    {
        if (_roraz is not { } roraz) return;
        switch (name)
        {
            case NormalHit: BattleManager.Instance.HitOrder.Add(roraz, value); break;
            case Throw: BattleManager.Instance.FocusOnSkillTarget(null); break;
            case SkillHit:
                BattleManager.Instance.FocusOnSkillTarget(null);
                roraz.BroadcastHit(value, name);
                break;
            case SkillEnd when roraz.State is eFSM_Roraz_State.NormalSkill or eFSM_Roraz_State.RangeSkill:
                roraz.Fsm.ChangeState(eFSM_Roraz_State.Idle);
                break;
        }
    }
}
