using Engine;
using EventSystem;

namespace Game;

/// <summary>Stores the device's position, and passes each update on to its scene.</summary>
public abstract class GPSManager : Component
{
    /// <summary>Latitude of the device; 0 before the first update.</summary>
    public float realCharLat { get; private set; }
    /// <summary>Longitude of the device; 0 before the first update.</summary>
    public float realCharLng { get; private set; }

    public void startAttackMgr() => Stage.Find<SensorManager>()?.startUpdate();
    public void stopAttackMgr() => Stage.Find<SensorManager>()?.stopUpdate();

    protected abstract EventSystem.Msg.Base CreateMessage(GPSEvent gpsEvent);

    protected override void OnCreate() => Handler.RegListner(OnEvent, eType.GPSEvent);
    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    void OnEvent(EventSystem.Msg.Base msg)
    {
        if (msg is not GPSEvent { eventType: eGPSEventType.GPSLocationUpdate } gpsEvent) return;
        realCharLat = gpsEvent.gpsLocationInfo.latitude;
        realCharLng = gpsEvent.gpsLocationInfo.longitude;
        Handler.Broadcast(CreateMessage(gpsEvent));
    }
}

/// <summary>Passes the device's position on to the field. Part of <see cref="BrakkaAttackContainer"/>.</summary>
public sealed class BrakkaAttackGPSMgr : GPSManager
{
    protected override EventSystem.Msg.Base CreateMessage(GPSEvent gpsEvent) => new BrakkaAttackMgrEvent(gpsEvent);
}

/// <summary>Passes the device's position on to the territory map, and is in its scene.</summary>
public sealed class BrakkaKingGPSMgr : GPSManager
{
    protected override EventSystem.Msg.Base CreateMessage(GPSEvent gpsEvent) => new BrakkaKingMgrEvent(gpsEvent);
}

public sealed class BrakkaAttackMgrEvent(GPSEvent gpsEvent) : EventSystem.Msg.Base(eType.BrakkaAttackMgrEvent)
{
    public GPSEvent gpsEvent { get; } = gpsEvent;
}

/// <summary>Has the same type as the field's message: listeners tell the two apart by their class.</summary>
public sealed class BrakkaKingMgrEvent(GPSEvent gpsEvent) : EventSystem.Msg.Base(eType.BrakkaAttackMgrEvent)
{
    public GPSEvent gpsEvent { get; } = gpsEvent;
}
