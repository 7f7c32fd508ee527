using Engine;

namespace Game;

/// <summary>Lights the lobby's village as the player's clock says: sky, lanterns and stars.</summary>
public sealed class Village : Component
{
    const float LightsOn = 18.2f, LightsOff = 6.5f, StarsOn = 19.5f, StarsOff = 5.5f;

    [Linked] Node lights = null!, stars = null!;
    double nextLook;

    protected override void OnUpdate()
    {
        if (Clock.RealTime >= nextLook) Show((float)Device.WallClock.GetLocalNow().TimeOfDay.TotalHours);
    }

    /// <summary>Shows an hour of the day; a second later it looks at the clock again.</summary>
    public void Show(float hour)
    {
        nextLook = Clock.RealTime + 1;
        Node.GetInChildren<Daylight>()!.Show(hour);
        lights.SetActive(hour is >= LightsOn or < LightsOff);
        stars.SetActive(hour is >= StarsOn or < StarsOff);
    }
}
