using Engine;
using EventSystem;
using Game.Country;

namespace Game;

/// <summary>Asks the device where it is, and puts every fix on the message bus.</summary>
public sealed class SensorManager : Component
{
    public static readonly float default_lat = (float)Geo.Start.Latitude;
    public static readonly float default_lon = (float)Geo.Start.Longitude;

    /// <summary>Where the player has asked to begin this run.</summary>
    public static Coordinates? Beginning;

    bool isRunning;

    /// <summary>Where the device is. A 0 in either part is how it says that it does not know.</summary>
    public static Coordinates? Fix =>
        Device.Location is (not 0 and var lat, not 0 and var lon)
            && new Coordinates(lat, lon) is { IsOnEarth: true } fix
            ? fix.OnMap
            : null;

    /// <summary>
    /// Where the player stands: as left in this run, else where it was to begin, else where the device is, else as left in
    /// an earlier run, else at home.
    /// </summary>
    public static Coordinates LastPlace
    {
        get
        {
            var left = BrakkaAttackContainer.Instance._sBrakkaFakiePos;
            var settings = GameManagerContainer.Instance.m_SettingInfo;
            var kept = new Coordinates(settings.LastLatitude, settings.LastLongitude);
            return left ?? Beginning?.OnMap ?? Fix ?? (kept != default && kept.IsOnEarth ? kept.OnMap : new(default_lat, default_lon));
        }
        set
        {
            var settings = GameManagerContainer.Instance.m_SettingInfo;
            BrakkaAttackContainer.Instance._sBrakkaFakiePos = value;
            (settings.LastLatitude, settings.LastLongitude) = value;
            CommonUtil.SaveSettingFile();
        }
    }

    public void startUpdate() => isRunning = true;
    public void stopUpdate() => isRunning = false;

    protected override void OnEnabled()
    {
        startUpdate();
        StartRoutine(Poll());
    }

    protected override void OnDisabled() => StopAllRoutines();

    IEnumerator<Wait> Poll()
    {
        while (true)
        {
            var fix = isRunning ? Fix : null;
            if (fix is { } place)
                Handler.Broadcast(new GPSEvent(eGPSEventType.GPSLocationUpdate, new((float)place.latitude, (float)place.longitude)));
            yield return Wait.Seconds(fix is null ? 0.1f : 1);
        }
    }
}

public sealed record GPSLocationInfo(float latitude, float longitude, float altitude = 0, float heading = 0,
    float accuracy = 0, float speed = 0)
{
    public Coordinates Place => new(latitude, longitude);
}

public enum eGPSEventType
{
    GPSErrorRequiresAuthorization, GPSErrorSuccessAuthorization, GPSErrorFailAuthorization, GPSErrorCancelAuthorization,
    GPSErrorTimeOutAuthorization, GPSErrorUnsupport, GPSErrorNotEnable, GPSErrorEnable, GPSLocationUpdate,
}

public sealed class GPSEvent(eGPSEventType eventType, GPSLocationInfo gpsLocationInfo) : EventSystem.Msg.Base(eType.GPSEvent)
{
    public eGPSEventType eventType { get; } = eventType;
    public GPSLocationInfo gpsLocationInfo { get; } = gpsLocationInfo;
}
