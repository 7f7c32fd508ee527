using Engine;

namespace Game;

/// <summary>The lobby's village as the player's clock says: sky, lanterns and stars, birds and crickets.</summary>
public sealed class Village : Component
{
    const float LightsOn = 18.2f, LightsOff = 6.5f, StarsOn = 19.5f, StarsOff = 5.5f;

    /// <summary>How loud they are beside the lobby's tune.</summary>
    const float Near = 0.8f;

    [Linked] Node lights = null!, stars = null!;
    readonly SoundLoop birds = new(GameSoundManager.GameSound.ef_bg_3);
    readonly SoundLoop crickets = new(GameSoundManager.GameSound.ef_bg_4);
    double nextLook;

    protected override void OnUpdate()
    {
        if (Clock.RealTime >= nextLook) Show((float)Device.WallClock.GetLocalNow().TimeOfDay.TotalHours);
        birds.Follow();
        crickets.Follow();
    }

    protected override void OnDisabled()
    {
        birds.End();
        crickets.End();
    }

    /// <summary>Shows an hour of the day; a second later it looks at the clock again.</summary>
    public void Show(float hour)
    {
        nextLook = Clock.RealTime + 1;
        Node.GetInChildren<Daylight>()!.Show(hour);
        lights.SetActive(hour is >= LightsOn or < LightsOff);
        bool isNight = hour is >= StarsOn or < StarsOff;
        stars.SetActive(isNight);
        birds.Wanted = isNight ? 0 : Near;
        crickets.Wanted = isNight ? Near : 0;
    }
}
