using System.Numerics;
using Engine;
using Engine.Models;
using Game;

namespace Tests.Journeys;

/// <summary>
/// Walks from marker to marker and from zone to zone: a few minutes in a normal test run, and hours by
/// <c>./workbench walk</c>.
/// </summary>
public sealed class LongWalk(ITestOutputHelper output) : InTheField
{
    const float FrameSeconds = 0.1f;

    /// <summary>Home, near the date line and the equator, far north, and as far south as the map goes.</summary>
    static readonly Coordinates[] starts =
    [
        new(37.53811, 126.94336), new(-17.782, 179.995), new(0.002, 32.5), new(69.649, 18.952), new(-84.99, 40),
    ];

    readonly Random random = new(3);
    double seconds;
    int zones, markers, uniques;

    [Fact]
    public void Every_marker_can_be_reached_and_memory_does_not_grow()
    {
        double hours = double.Parse(Environment.GetEnvironmentVariable("HOURS") ?? "0");
        var legs = hours > 0 ? starts : starts[..1];
        foreach (var start in legs)
        {
            EnterField(start);
            // pays for the reset that brings the markers back after a measurement
            OnServer(static server => server.Add(AccountGoodsVO.GOODS_TYPE_KOLVA, 100));
            double end = seconds + hours * 3600 / legs.Length;
            CrossZone(maxMarkers: hours > 0 ? int.MaxValue : 2);
            var first = Measure();
            do CrossZone(maxMarkers: hours > 0 ? int.MaxValue : 2); while (seconds < end);
            var last = Measure();
            output.WriteLine($"{seconds / 3600:0.0} h, {zones} zones, {markers} markers, {uniques} of them unique "
                + $"creatures, to {Page.mLocationMgr.Position.toLatLongString()}: {first} to {last}");
            Assert.InRange(last.Nodes, 0, first.Nodes + 50); // zones differ in their trees
            Assert.InRange(last.Meshes, 0, first.Meshes + 20);
            Assert.InRange(last.Megabytes, 0, first.Megabytes + 8);
        }
    }

    sealed record Size(int Nodes, int Meshes, long Megabytes);

    /// <summary>Measures without the markers, which are different in every zone.</summary>
    Size Measure()
    {
        Page.mGPSItemBox.SetMarkerList([]);
        RunFor(12);
        var size = new Size(Stage.TopNodes.Sum(Count), MeshShape.All.Count,
            GC.GetTotalMemory(forceFullCollection: true) >> 20);
        Page.OnEvent(eFieldEventType.Create_New_Field);
        RunFor(2);
        return size;

        static int Count(Node node) => node.Layer is Layers.UI or Layers.TopUI ? 0 : 1 + node.Children.Sum(Count);
    }

    void CrossZone(int maxMarkers)
    {
        var location = Page.mLocationMgr;
        var zone = Page.mLocationMgr.Zone;
        var remaining = Page.mGPSItemBox.Markers.ToList();
        for (int i = 0; i < maxMarkers && remaining.Count > 0; i++, markers++)
        {
            var next = remaining.MinBy(static one => Vector3.Distance(one.objMarker.Position, Here))!;
            remaining.Remove(next);
            if (HasAttacked(next)) continue;
            var position = next.objMarker.Position;
            var coordinates = new Coordinates(next.data.latitude, next.data.longitude).toLatLongString();
            Assert.True(location.IsCheckFieldZone(position), $"the marker of {coordinates} is outside its zone");
            Assert.True(location.Ground.IsFree(position, 0.5f), $"the marker of {coordinates} is not on free ground");
            Walk(() => position, until: () => next.IsTouchOn() || HasAttacked(next), $"the marker of {coordinates}");
            Assert.Equal(zone, location.Zone);
            if (next.data.table_values?._roraz_rarity == (int)ERorazRarity.Unique) uniques++;
        }
        var direction = random.Next(4) > 0 ? Vector3.UnitX : Vector3.UnitZ;
        Walk(() => Here + direction * 100, until: () => location.Zone != zone, "the next zone");
        Page.StopMove();
        RunFor(1.5f);
        Assert.Equal(location.Zone, Field.ZoneArea);
        zones++;
    }

    /// <summary>True for a hidden creature that has attacked on the way to another marker, and is gone.</summary>
    static bool HasAttacked(Attack_Marker marker) =>
        marker.data.type == DeployVO.eType.Attack && marker.scriptMarker == null;

    void Walk(Func<Vector3> target, Func<bool> until, string description)
    {
        for (double end = seconds + 300; !until(); seconds += FrameSeconds)
        {
            Assert.True(seconds < end, $"has not reached {description}");
            if (!Field.TakesTaps) ClosePopups(); // a hidden creature has attacked
            if (!Page.mAvatar.IsUnderWay) Page.mAvatar.WalkTo(target());
            Routine.AwaitWork();
            Player.ServerClock.Now += TimeSpan.FromSeconds(FrameSeconds);
            Stage.Step(FrameSeconds);
        }
    }
}
