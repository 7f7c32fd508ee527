using System.Numerics;
using Engine;
using Engine.Models;
using Game;

namespace Tests.Journeys;

/// <summary>Walks from marker to marker and from zone to zone: a few minutes in every run, and hours by <c>./workbench walk</c>.</summary>
public sealed class LongWalk(ITestOutputHelper output) : InTheField
{
    const float Frame = 0.1f;

    /// <summary>Home, the date line, the equator, and as far north and south as one gets.</summary>
    static readonly Coordinates[] starts =
    [
        new(37.53811, 126.94336), new(-17.782, 179.995), new(0.002, 32.5), new(69.649, 18.952), new(-84.99, 40),
    ];

    readonly Random random = new(3);
    double seconds;
    int zones, markers, uniques;

    [Fact]
    public void Nothing_breaks_nothing_grows_and_every_marker_can_be_reached()
    {
        double hours = double.Parse(Environment.GetEnvironmentVariable("HOURS") ?? "0");
        var legs = hours > 0 ? starts : starts[..1];
        foreach (var start in legs)
        {
            EnterField(start);
            Arrange(static server => server.Add(AccountGoodsVO.GOODS_TYPE_KOLVA, 100)); // to have the markers back after counting
            double end = seconds + hours * 3600 / legs.Length;
            CrossZone(mostMarkers: hours > 0 ? int.MaxValue : 2);
            var first = Measure();
            do CrossZone(mostMarkers: hours > 0 ? int.MaxValue : 2); while (seconds < end);
            var last = Measure();
            output.WriteLine(
                $"{seconds / 3600:0.0} h, {zones} zones, {markers} markers, {uniques} of them unique creatures, to {Page.mLocationMgr.Position.toLatLongString()}: {first} to {last}");
            Assert.InRange(last.Nodes, 0, first.Nodes + 50); // zones differ in their trees
            Assert.InRange(last.Meshes, 0, first.Meshes + 20);
            Assert.InRange(last.Megabytes, 0, first.Megabytes + 8);
        }
    }

    sealed record Size(int Nodes, int Meshes, long Megabytes);

    /// <summary>Without the markers, of which no two zones have the same.</summary>
    Size Measure()
    {
        Page.mGPSItemBox.SetMarkerList([]);
        RunFor(12);
        var size = new Size(Stage.TopNodes.Sum(Count), MeshShape.All.Count, GC.GetTotalMemory(forceFullCollection: true) >> 20);
        Page.OnEvent(eFieldEventType.Create_New_Field);
        RunFor(2);
        return size;

        static int Count(Node node) => node.Layer is Layers.UI or Layers.TopUI ? 0 : 1 + node.Children.Sum(Count);
    }

    void CrossZone(int mostMarkers)
    {
        var location = Page.mLocationMgr;
        var zone = Page.mLocationMgr.Zone;
        var left = Page.mGPSItemBox.Markers.ToList();
        for (int i = 0; i < mostMarkers
            && left.MinBy(static one => Vector3.Distance(one.objMarker.Position, Here)) is { } next; i++, markers++)
        {
            left.Remove(next);
            if (WasMet(next)) continue;
            var spot = next.objMarker.Position;
            var where = new Coordinates(next.data.latitude, next.data.longitude).toLatLongString();
            Assert.True(location.IsCheckFieldZone(spot), $"the marker of {where} stands outside its zone");
            Assert.True(location.Ground.IsFree(spot, 0.5f) || Math.Abs(next.data.latitude) > 80,
                $"the marker of {where} stands in something");
            Walk(() => spot, until: () => next.IsTouchOn() || WasMet(next), $"the marker of {where}");
            Assert.Equal(zone, location.Zone);
            if (next.data.table_values?._roraz_rarity == (int)ERorazRarity.Unique) uniques++;
        }
        var way = random.Next(4) > 0 ? Vector3.UnitX : Vector3.UnitZ;
        Walk(() => Here + way * 100, until: () => location.Zone != zone, "the next zone");
        Page.StopMove();
        RunFor(1.5f);
        Assert.Equal(location.Zone, Field.ZoneArea);
        zones++;
    }

    /// <summary>A hidden creature that sprang out on the way to another marker is gone.</summary>
    static bool WasMet(Attack_Marker marker) => marker.data.type == DeployVO.eType.Attack && marker.scriptMarker == null;

    void Walk(Func<Vector3> goal, Func<bool> until, string what)
    {
        for (double end = seconds + 300; !until(); seconds += Frame)
        {
            Assert.True(seconds < end, $"never came to {what}");
            if (!Field.TakesTaps) ClosePopups(); // a hidden creature, with its fight
            if (!Page.mAvatar.IsUnderWay) Page.mAvatar.WalkTo(goal());
            Routine.AwaitWork();
            Player.ServerClock.Now += TimeSpan.FromSeconds(Frame);
            Stage.Step(Frame);
        }
    }
}
