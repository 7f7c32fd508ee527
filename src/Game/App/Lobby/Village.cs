using Engine;

namespace Game;

/// <summary>Adapts the lobby's village to the local time: sky, lanterns and stars, birds and crickets.</summary>
public sealed class Village : Component
{
    // hours of the day
    const float LightsOn = 18.2f, LightsOff = 6.5f, StarsOn = 19.5f, StarsOff = 5.5f;

    /// <summary>Volume of the birds and crickets, 0 to 1, balanced with the lobby's music.</summary>
    const float AmbientVolume = 0.8f;

    [Linked] Node lights = null!, stars = null!;
    readonly SoundLoop birds = new(GameSoundManager.GameSound.ef_bg_3);
    readonly SoundLoop crickets = new(GameSoundManager.GameSound.ef_bg_4);
    double nextUpdate;

    protected override void OnUpdate()
    {
        if (Clock.RealTime >= nextUpdate) Show((float)Device.WallClock.GetLocalNow().TimeOfDay.TotalHours);
        birds.Update();
        crickets.Update();
    }

    protected override void OnDisabled()
    {
        birds.End();
        crickets.End();
    }

    /// <summary>Shows the village at an hour of the day. A second later, the clock takes over again.</summary>
    public void Show(float hour)
    {
        nextUpdate = Clock.RealTime + 1;
        Node.GetInChildren<Daylight>()!.Show(hour);
        lights.SetActive(hour is >= LightsOn or < LightsOff);
        bool isNight = hour is >= StarsOn or < StarsOff;
        stars.SetActive(isNight);
        birds.TargetVolume = isNight ? 0 : AmbientVolume;
        crickets.TargetVolume = isNight ? AmbientVolume : 0;
    }
}
