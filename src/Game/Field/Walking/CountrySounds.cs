using Engine;
using Game.Country;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// What is heard outdoors: water, fountain, birds and the wind of the heights, each a quiet loop as loud as its cause is near, and the
/// walker's own steps. It is always day there.
/// </summary>
public sealed class CountrySounds : Component
{
    const float LookEvery = 0.5f;
    /// <summary>So often a foot of the running summoner comes down.</summary>
    const float StepEvery = 0.25f;

    readonly SoundLoop water = new(GameSound.ef_bg_1);
    readonly SoundLoop fountain = new(GameSound.ef_bg_2);
    readonly SoundLoop birds = new(GameSound.ef_bg_3);
    readonly SoundLoop wind = new(GameSound.ef_bg_5);
    readonly SoundLoop[] all;
    Landscape ground = null!;
    FieldAvatar walker = null!;
    double lookDue;
    float sinceStep;

    public CountrySounds() => all = [water, fountain, birds, wind];

    protected override void OnStart()
    {
        ground = Stage.Find<Landscape>()!;
        walker = Get<FieldAvatar>()!;
    }

    protected override void OnUpdate()
    {
        if (!LocationManager.IsOriginSet || Device.Audience == Audience.None) return;
        if (Clock.RealTime >= lookDue)
        {
            lookDue = Clock.RealTime + LookEvery;
            (water.Wanted, fountain.Wanted, birds.Wanted, wind.Wanted) = ground.SoundsAt(Node.Position);
        }
        foreach (var loop in all) loop.Follow();
        sinceStep = walker.IsOnFoot ? sinceStep + Clock.Delta : 0;
        if (sinceStep < StepEvery) return;
        sinceStep -= StepEvery;
        Instance.PlaySFX(GameSound.ef_step);
    }

    protected override void OnDisabled()
    {
        foreach (var loop in all) loop.End();
    }
}
