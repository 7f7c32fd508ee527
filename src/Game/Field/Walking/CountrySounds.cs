using Engine;
using Game.Country;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// The sounds of the countryside: water, fountains, birds and mountain wind, each a quiet loop that gets louder near
/// its source, and the player's footsteps. There are no night sounds, as it is always day.
/// </summary>
public sealed class CountrySounds : Component
{
    const float UpdateInterval = 0.5f;
    /// <summary>Seconds between two footsteps of the running summoner.</summary>
    const float StepInterval = 0.25f;

    readonly SoundLoop water = new(GameSound.ef_bg_1);
    readonly SoundLoop fountain = new(GameSound.ef_bg_2);
    readonly SoundLoop birds = new(GameSound.ef_bg_3);
    readonly SoundLoop wind = new(GameSound.ef_bg_5);
    readonly SoundLoop[] all;
    Landscape ground = null!;
    FieldAvatar walker = null!;
    double updateDue;
    float sinceStep;

    public CountrySounds() => all = [water, fountain, birds, wind];

    protected override void OnStart()
    {
        ground = Stage.Find<Landscape>()!;
        walker = Get<FieldAvatar>()!;
    }

    protected override void OnUpdate()
    {
        if (!LocationManager.IsOriginSet || Device.RenderMode == RenderMode.None) return;
        if (Clock.RealTime >= updateDue)
        {
            updateDue = Clock.RealTime + UpdateInterval;
            (water.TargetVolume, fountain.TargetVolume, birds.TargetVolume, wind.TargetVolume) =
                ground.AmbientVolumes(Node.Position);
        }
        foreach (var loop in all) loop.Update();
        sinceStep = walker.IsOnFoot ? sinceStep + Clock.Delta : 0;
        if (sinceStep < StepInterval) return;
        sinceStep -= StepInterval;
        Instance.PlaySFX(GameSound.ef_step);
    }

    protected override void OnDisabled()
    {
        foreach (var loop in all) loop.End();
    }
}
