using System.Numerics;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>An effect that appears after a delay in game seconds, wherever its anchor is by then.</summary>
public sealed record EffectCue(string Effect, Node Anchor, float Delay)
{
    internal void Schedule(Component host, Node? parent) => host.CallAfter(Delay, () =>
    {
        if (ResourceManager.LoadEffectPrefab(Effect)?.Instantiate(parent) is { } node)
        {
            node.Position = Anchor.Position;
            node.Rotation = Anchor.Rotation;
        }
    });
}

/// <summary>Starts each effect after its delay. Effects on screen outlast this component.</summary>
public sealed class InSwordCtrl : Component
{
    public readonly List<EffectCue> Cues = [];

    protected override void OnStart() => Cues.ForEach(cue => cue.Schedule(this, null));
}

/// <summary>
/// Plays a summoning: the summoner casts and disappears among effects, then the monster appears, grows and lands in
/// the centre.
/// </summary>
public sealed class OpenEffectCtrl : Component
{
    const float EndDelay = 4;

    public readonly List<EffectCue> Cues = [];
    public int _summonerTableKey, _rorazTableKey;
    public float hideSummonerTime = 5, _egrasCreateTime, _egrasMoveTime;
    /// <summary>Where the monster appears; null for the centre of the world.</summary>
    public Node? _egrasPos;
    public Action? eventFinish;

    protected override void OnStart()
    {
        if (TableManager.GetRoraz(_rorazTableKey) is not null && ResourceManager.LoadSummoner(_summonerTableKey, Node) is { } summoner)
        {
            summoner.Position = default;
            summoner.GetOrAdd<SummonerWeapon>().ChangeWeapon(SummonerWeapon.eWeaponType.Summon);
            summoner.GetOrAdd<SummonerAnimator>().PlayAnimation(SummonerAnimationType.Summon);
            CallAfter(hideSummonerTime, () => summoner.SetActive(false));
        }
        Cues.ForEach(cue => cue.Schedule(this, Node));
        CallAfter(_egrasCreateTime, CreateRoraz);
        CallAfter(Cues.Select(static cue => cue.Delay).DefaultIfEmpty().Max() + EndDelay, () =>
        {
            CancelCalls();
            eventFinish?.Invoke();
        });
    }

    void CreateRoraz()
    {
        if (ResourceManager.LoadRoraz(_rorazTableKey, Node) is not { } roraz) return;
        roraz.Position = _egrasPos != null ? _egrasPos.Position : default;
        var start = roraz.LocalPosition;
        Tween.Value(roraz, 0, 1, _egrasMoveTime, progress =>
        {
            // it dips quickly in the first half, and reaches the ground late in the second
            float swing = MathF.Pow(2 * progress - 1, 4);
            float low = start.Y - 0.5f;
            float height = float.Lerp(low, progress < 0.5f ? start.Y : 0, swing);
            roraz.LocalPosition = (start * (1 - progress)) with { Y = height };
            roraz.LocalScale = new Vector3(float.Lerp(0.2f, 1, progress));
            roraz.LocalEuler = new(0, -78 * (1 - progress), 0);
        }).With(Ease.Linear);
    }
}
