using System.Numerics;
using Engine;
using Game;

namespace QizoUtilities;

/// <summary>An effect that comes after some game seconds, where its anchor is then.</summary>
public readonly record struct EffectCue(string Effect, Node Anchor, float Delay)
{
    internal void Schedule(Component host, Node? parent)
    {
        var effect = Effect;
        var anchor = Anchor;
        host.CallAfter(Delay, () =>
        {
            if (ResourceManager.LoadEffectPrefab(effect)?.Instantiate(parent) is { } shown)
            {
                shown.Position = anchor.Position;
                shown.Rotation = anchor.Rotation;
            }
        });
    }
}

/// <summary>Sets effects off one after another. They stay when it goes.</summary>
public sealed class InSwordCtrl : Component
{
    public readonly List<EffectCue> Cues = [];

    protected override void OnStart() => Cues.ForEach(cue => cue.Schedule(this, null));
}

/// <summary>
/// A summoning: the summoner calls and vanishes among effects, and the monster grows out of a point and lands in the
/// middle.
/// </summary>
public sealed class OpenEffectCtrl : Component
{
    const float Afterglow = 4;

    public readonly List<EffectCue> Cues = [];
    public int _summonerTableKey, _rorazTableKey;
    public float hideSummonerTime = 5, _egrasCreateTime, _egrasMoveTime;
    /// <summary>Where the monster appears.</summary>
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
        CallAfter(Cues.Select(static cue => cue.Delay).DefaultIfEmpty().Max() + Afterglow, () =>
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
        Tween.Value(roraz, 0, 1, _egrasMoveTime, done =>
        {
            // it dips quickly in the first half, and falls late in the second
            float swing = MathF.Pow(2 * done - 1, 4);
            float low = start.Y - 0.5f;
            roraz.LocalPosition = (start * (1 - done)) with { Y = float.Lerp(low, done < 0.5f ? start.Y : 0, swing) };
            roraz.LocalScale = new Vector3(float.Lerp(0.2f, 1, done));
            roraz.LocalEuler = new(0, -78 * (1 - done), 0);
        }).With(Ease.Linear);
    }
}
