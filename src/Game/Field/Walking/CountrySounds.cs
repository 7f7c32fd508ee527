using Engine;
using Game.Country;
using static Game.GameSoundManager;

namespace Game;

/// <summary>
/// What is heard outdoors: water, fountain, birds by day, crickets by night and the wind of the heights, each a quiet loop
/// as loud as its cause is near, and the walker's own steps.
/// </summary>
public sealed class CountrySounds : Component
{
    const float LookEvery = 0.5f, Swell = 0.6f, Quiet = 0.02f, StepEvery = 0.33f;
    const float Dawn = 5.5f, Dusk = 20;

    sealed class Loop(GameSound sound)
    {
        public readonly GameSound Sound = sound;
        public float Wanted, Heard;
        public Node? Node;
    }

    readonly Loop water = new(GameSound.ef_bg_1), fountain = new(GameSound.ef_bg_2), birds = new(GameSound.ef_bg_3),
        crickets = new(GameSound.ef_bg_4), wind = new(GameSound.ef_bg_5);
    readonly Loop[] all;
    Landscape ground = null!;
    FieldAvatar walker = null!;
    double lookDue;
    float sinceStep;

    public CountrySounds() => all = [water, fountain, birds, crickets, wind];

    protected override void OnStart() => (ground, walker) = (Stage.Find<Landscape>()!, Get<FieldAvatar>()!);

    protected override void OnUpdate()
    {
        if (!LocationManager.IsOriginSet || Device.Audience == Audience.None) return;
        if (Clock.RealTime >= lookDue) Listen();
        foreach (var loop in all) Follow(loop);
        sinceStep = walker.IsOnFoot ? sinceStep + Clock.Delta : StepEvery / 2;
        if (sinceStep < StepEvery) return;
        sinceStep -= StepEvery;
        Instance.PlaySFX(GameSound.ef_step);
    }

    void Listen()
    {
        lookDue = Clock.RealTime + LookEvery;
        var (wet, spring, green, high) = ground.SoundsAt(Node.Position);
        bool isDay = Device.WallClock.GetLocalNow().TimeOfDay.TotalHours is > Dawn and < Dusk;
        (water.Wanted, fountain.Wanted, wind.Wanted) = (wet, spring, high);
        (birds.Wanted, crickets.Wanted) = (isDay ? green : 0, isDay ? 0 : green);
    }

    static void Follow(Loop loop)
    {
        var (_, _, isOn, volume) = Options();
        float most = Swell * Clock.RealDelta;
        loop.Heard += Math.Clamp((isOn ? loop.Wanted : 0) - loop.Heard, -most, most);
        if (loop.Heard < Quiet)
        {
            if (loop.Node != null) Instance.DestroySound(loop.Sound);
            loop.Node = null;
            return;
        }
        if (loop.Node == null) loop.Node = Instance.PlaySFX(loop.Sound, loop: true, isAudioSelfDestory: false);
        if (loop.Node != null) loop.Node!.Get<AudioSource>()!.Volume = loop.Heard * volume * 0.01f;
    }

    protected override void OnDisabled()
    {
        foreach (var loop in all)
        {
            Instance.DestroySound(loop.Sound);
            (loop.Node, loop.Heard) = (null, 0);
        }
    }
}
