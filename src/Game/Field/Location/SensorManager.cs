using Engine;
using EventSystem;
using Game.Country;

namespace Game;

/// <summary>Asks the device for its position, and puts each one on the message bus.</summary>
public sealed class SensorManager : Component
{
    public static readonly float default_lat = (float)Geo.Start.Latitude;
    public static readonly float default_lon = (float)Geo.Start.Longitude;

    /// <summary>The start position given on the command line, if any.</summary>
    public static Coordinates? StartPosition;

    bool isRunning;

    /// <summary>The device's position; null if it is unknown, which the device reports as 0 in either part.</summary>
    public static Coordinates? Fix =>
        Device.Location is (not 0 and var lat, not 0 and var lon)
            && new Coordinates(lat, lon) is { IsOnEarth: true } fix
            ? fix.OnMap
            : null;

    /// <summary>
    /// The player's position in the field. Returns the first of these that exists: the one saved since the game was
    /// started, the one from the command line, the device's, the one saved in an earlier run, the default.
    /// </summary>
    public static Coordinates LastPosition
    {
        get
        {
            var current = BrakkaAttackContainer.Instance._sBrakkaFakiePos;
            var settings = GameManagerContainer.Instance.m_SettingInfo;
            var saved = new Coordinates(settings.LastLatitude, settings.LastLongitude);
            return current ?? StartPosition?.OnMap ?? Fix
                ?? (saved != default && saved.IsOnEarth ? saved.OnMap : new(default_lat, default_lon));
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
            if (fix is { } position)
                Handler.Broadcast(new GPSEvent(eGPSEventType.GPSLocationUpdate,
                    new((float)position.latitude, (float)position.longitude)));
            yield return Wait.Seconds(fix is null ? 0.1f : 1);
        }
    }
}

public sealed record GPSLocationInfo(float latitude, float longitude, float altitude = 0, float heading = 0,
    float accuracy = 0, float speed = 0)
{
    public Coordinates Position => new(latitude, longitude);
}

public enum eGPSEventType
{
    GPSErrorRequiresAuthorization, GPSErrorSuccessAuthorization, GPSErrorFailAuthorization,
    GPSErrorCancelAuthorization, GPSErrorTimeOutAuthorization, GPSErrorUnsupport, GPSErrorNotEnable, GPSErrorEnable,
    GPSLocationUpdate,
}

public sealed class GPSEvent(eGPSEventType eventType, GPSLocationInfo gpsLocationInfo)
    : EventSystem.Msg.Base(eType.GPSEvent)
{
    public eGPSEventType eventType { get; } = eventType;
    public GPSLocationInfo gpsLocationInfo { get; } = gpsLocationInfo;
}
