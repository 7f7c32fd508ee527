using Engine;
using EventSystem;

namespace Game;

/// <summary>Notes the fixes of the device and passes them on to its scene.</summary>
public abstract class GPSManager : Component
{
    /// <summary>The last fix.</summary>
    public float realCharLat { get; private set; }
    public float realCharLng { get; private set; }

    public void startAttackMgr() => Stage.Find<SensorManager>()?.startUpdate();
    public void stopAttackMgr() => Stage.Find<SensorManager>()?.stopUpdate();

    protected abstract EventSystem.Msg.Base PassedOn(GPSEvent fix);

    protected override void OnCreate() => Handler.RegListner(OnEvent, eType.GPSEvent);
    protected override void OnDestroy() => Handler.RemoveListner(OnEvent);

    void OnEvent(EventSystem.Msg.Base msg)
    {
        if (msg is not GPSEvent { eventType: eGPSEventType.GPSLocationUpdate } fix) return;
        realCharLat = fix.gpsLocationInfo.latitude;
        realCharLng = fix.gpsLocationInfo.longitude;
        Handler.Broadcast(PassedOn(fix));
    }
}

/// <summary>The field's; it lives on the field's container.</summary>
public sealed class BrakkaAttackGPSMgr : GPSManager
{
    protected override EventSystem.Msg.Base PassedOn(GPSEvent fix) => new BrakkaAttackMgrEvent(fix);
}

/// <summary>That of the map of territories; it lives in the map's scene.</summary>
public sealed class BrakkaKingGPSMgr : GPSManager
{
    protected override EventSystem.Msg.Base PassedOn(GPSEvent fix) => new BrakkaKingMgrEvent(fix);
}

public sealed class BrakkaAttackMgrEvent(GPSEvent gpsEvent) : EventSystem.Msg.Base(eType.BrakkaAttackMgrEvent)
{
    public GPSEvent gpsEvent { get; } = gpsEvent;
}

public sealed class BrakkaKingMgrEvent(GPSEvent gpsEvent) : EventSystem.Msg.Base(eType.BrakkaAttackMgrEvent)
{
    public GPSEvent gpsEvent { get; } = gpsEvent;
}
