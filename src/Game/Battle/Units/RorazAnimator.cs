using Engine;
using Engine.Models;
using static Game.RorazAnimationType;

namespace Game;

/// <summary>Named as their clips.</summary>
public enum RorazAnimationType { idle, move, win, stun, skilla, skillb, skillc, atk, dam, dam2, find, max }

/// <summary>
/// Plays a monster's clips by type. In battle the rules run on clips of their own, which have only lengths and events, and the
/// <see cref="UnitPicture"/> follows them: no model, and no way of drawing it, changes a fight.
/// </summary>
public sealed class RorazAnimator : Component, IClipListener
{
    public const string NormalHit = "EventNormalAttack_1_Hit";
    public const string SkillHit = "EventHit";
    public const string SkillEnd = "EvenSkillEnd";
    const string Throw = "EventThrowProjectile";
    const string Down = "EnterDown_Dam2";

    static readonly string[] names = Enum.GetNames<RorazAnimationType>();

    static readonly ClipSet beats = new("battle",
    [
        Beat(idle, 1, loop: true), Beat(move, 1, loop: true), Beat(win, 1.5f, loop: true), Beat(stun, 1.2f, loop: true), Beat(find, 1.2f),
        Beat(atk, 0.8f, events: new ClipEvent(NormalHit, 1, 0.6f)),
        Beat(dam, 0.5f),
        Beat(dam2, 1, events: new ClipEvent(Down, 0, 0.5f)),
        Beat(skilla, 1.25f, events: [new(SkillHit, 1, 0.6f), new(SkillEnd, 0, 0.98f)]),
        Beat(skillb, 1.1f, events: [new(SkillHit, 1, 0.5f), new(SkillEnd, 0, 0.98f)]),
        Beat(skillc, 1, events: [new(Throw, 0, 0.56f), new(SkillEnd, 0, 0.98f)]),
    ]);

    Animator? _animator;
    Roraz? _roraz;

    /// <summary>The clip that was begun last, and for how many of its seconds it has run.</summary>
    public (RorazAnimationType Clip, float Time) Playing => (TypeOf(_animator!.Latest), _animator.LatestTime);

    /// <summary>The length and the events that the rules give a clip.</summary>
    public static Clip Beat(RorazAnimationType type) => beats.Find(GetAnimName(type))!;

    static Clip Beat(RorazAnimationType type, float length, bool loop = false, params ClipEvent[] events) =>
        new(names[(int)type], length, loop, [], events);

    internal static RorazAnimator ForBattle(Roraz roraz, Node body)
    {
        body.Add<Animator>().OwnClips = beats;
        var driver = body.Add<RorazAnimator>();
        driver._roraz = roraz;
        driver.PlayAtOnce(idle);
        return driver;
    }

    protected override void OnCreate() => _animator = Node.GetOrAdd<Animator>();

    public static string GetAnimName(RorazAnimationType type) => names[(int)type];
    static RorazAnimationType TypeOf(string name) => (RorazAnimationType)Math.Max(0, Array.IndexOf(names, name));

    /// <summary>Fades to the beginning of a clip.</summary>
    public void PlayAnimation(RorazAnimationType type, float speed = 1)
    {
        _animator!.Speed = speed;
        _animator.SetTrigger(GetAnimName(type));
    }

    /// <summary>Plays a clip unless it plays already.</summary>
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
    /// <summary>While one clip fades to another, the old one is current.</summary>
    public bool IsCurrentPlay(RorazAnimationType type) => _animator!.Current == GetAnimName(type);
    public bool IsNextPlay(RorazAnimationType type) => _animator!.Next == GetAnimName(type);
    public RorazAnimationType GetCurrentAnimType() => TypeOf(_animator!.Current);
    /// <summary>How far the current clip has played; 1 is its end.</summary>
    public float GetCurAnimCurrentTime2() => _animator!.NormalizedTime;
    /// <summary>That clip is current and has run at least so far.</summary>
    public bool HasPlayed(RorazAnimationType type, float share = 1) => IsCurrentPlay(type) && GetCurAnimCurrentTime2() >= share;

    public int GetEventCount(RorazAnimationType type, string eventName)
    {
        int count = 0;
        if (GetClip(type) is { } clip)
            foreach (var happening in clip.Events) count += happening.Name == eventName ? 1 : 0;
        return count;
    }

    /// <summary>Moves on by hand, also while frozen.</summary>
    public void UpdateAnimation(float time) => _animator!.Advance(time);

    /// <summary>Runs on while the game is paused or slow.</summary>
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
            case NormalHit: BattleManager.Instance.BlowOrder.Add(roraz, value); break;
            case Throw: BattleManager.Instance.FocusOnSkillTarget(null); break;
            case SkillHit:
                BattleManager.Instance.FocusOnSkillTarget(null);
                roraz.TellHit(value, name);
                break;
            case SkillEnd when roraz.State is eFSM_Roraz_State.NormalSkill or eFSM_Roraz_State.RangeSkill:
                roraz.Fsm.ChangeState(eFSM_Roraz_State.Idle);
                break;
        }
    }
}
