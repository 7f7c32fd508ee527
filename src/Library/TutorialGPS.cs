/*
 * Broadcasts fixed positions as GPSLocationUpdate events. setTutorialMode stops the
 * SensorManager's own updates until tutorialStop starts them again. tutorialGPSPlay remembers the
 * position it sends, and tutorialMoveStop repeats it at speed 0.
 */
using Engine;
using EventSystem;
using Game;

namespace Library;

/// <summary>Simulates a short walk: stops location updates, and sends one of four fixed positions per call.</summary>
public sealed class TutorialGPS : Component
{
    public static readonly GPSLocationInfo[] gArTestLocationInfo =
        [At(10), At(10.000048f), At(10.000074f), At(10.000135f)];

    GPSLocationInfo? lastTutorialLocation;

    static GPSLocationInfo At(float latitude) => new(latitude, 100, altitude: 1, accuracy: 1, speed: 1);

    public void setTutorialMode()
    {
        lastTutorialLocation = null;
        Stage.Find<SensorManager>()?.stopUpdate();
    }

    public void tutorialStop() => Stage.Find<SensorManager>()?.startUpdate();

    /// <summary>
    /// Does not set lastTutorialLocation, so a tutorialMoveStop that follows only this and
    /// setTutorialMode sends nothing.
    /// </summary>
    public void tutorialStart() => Send(gArTestLocationInfo[0]);

    /// <summary>
    /// Sends nothing until the iterator is advanced; an index outside 0 to 3 ends it at once.
    /// </summary>
    public IEnumerator<Wait> tutorialGPSPlay(int index)
    {
        if (index < 0 || index >= gArTestLocationInfo.Length) yield break;
        Send(lastTutorialLocation = gArTestLocationInfo[index]);
        yield return Wait.Frame;
    }

    public void tutorialMoveStop()
    {
        if (lastTutorialLocation is { } last) Send(last with { speed = 0 });
    }

    static void Send(GPSLocationInfo location) =>
        Handler.Broadcast(new GPSEvent(eGPSEventType.GPSLocationUpdate, location));
}
