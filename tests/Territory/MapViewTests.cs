/*
 * Tests the geometry and the movement of the map view without drawing it. A view the size of a
 * phone screen is placed on a node; tests set its position, then zoom, fly or drag, and compare
 * screen points, which are measured in pixels from the centre of the view. Flights and gestures
 * advance only through Frames, at 60 steps a second.
 */
using System.Numerics;
using Engine;
using Game;
using Game.Country;
using Tests.Engine;

namespace Tests.Territory;

public sealed class MapViewTests : StageTest
{
    readonly MapView view;

    public MapViewTests() => view = (MapView)new Node("Map").Add(new MapView { Size = new(1080, 1920), Touch = true });

    /// <summary>
    /// Allows half a pixel for rounding.
    /// </summary>
    static void AssertClose(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.5f, $"{actual} is not {expected}");

    [Theory]
    [InlineData(37.5, 127, 15, 1.3)]
    [InlineData(-20, 179.999, 12, -2)]
    [InlineData(10, -179.9, 3, 4)]
    [InlineData(60, 5, 16.5, 3)]
    public void Zooming_keeps_the_ground_under_the_pointer(double lat, double lon, double zoom, double levels)
    {
        var pointer = new Vector2(400, -300);
        view.SetMapPosition(new(lat, lon), zoom);
        // Has to be read before zooming; afterwards the same ground must project to the pointer
        // again, also close to the date line and where MaxZoom cuts the zoom short.
        var ground = view.ToGeo(pointer);
        view.ZoomAt(pointer, levels);
        Assert.Equal(Math.Min(zoom + levels, MapView.MaxZoom), view.Zoom, 6);
        AssertClose(pointer, view.ToScreen(ground));
    }

    [Theory]
    [InlineData(0, 0, 270, true)]
    [InlineData(40, -100, 270, true)]
    [InlineData(200, 0, 540, false)]
    [InlineData(265, 0, 540, true, 400)]
    [InlineData(500, 0, 540, false, 400)]
    public void A_pin_moves_only_if_it_would_cover_the_text_about_an_owner(float x, float y, float side, bool moves,
        float centre = 0)
    {
        var pin = new Vector2(x, y);
        // With a centre of 400, a pin at 265 is 135 to one side and has to move, while one at 500
        // is 100 to the other side and stays. Moved or not, it must remain less than side / 2 from
        // the centre, 270 in these cases.
        var result = UIBrakkaKingInfo.AvoidText(pin, new(centre, 0), side);
        Assert.Equal(moves, result != pin);
        Assert.True(Math.Abs(result.X - centre) < side / 2, "it has left the area");
    }

    [Theory]
    [InlineData(89, 179.99, 0)]
    [InlineData(-89, -180, 3.4)]
    [InlineData(85.05, 180, 15)]
    [InlineData(48, 2, 0, 3413)] // a window of 16:9
    [InlineData(0, 11, 0, 4480)] // a window of 21:9
    public void At_the_edges_of_the_world_existing_cells_still_fill_the_screen(double lat, double lon, double zoom,
        int width = 1080)
    {
        view.Size = new(width, 1920);
        view.SetMapPosition(new(lat, lon), zoom);
        int level = GroundLayer.TileZoom(view);
        var cells = new List<MapCell>();
        view.ListCells(level, 0, cells);

        // The cast turns a negative index into a huge number, so one comparison checks both ends:
        // at level 3 only 0 to 7 pass.
        Assert.All(cells, cell => Assert.True((uint)cell.X < 1 << level && (uint)cell.Y < 1 << level));
        // The corners lie one pixel inside the window, for a width of 1080 at 539 and 959 from the
        // centre.
        foreach (var corner in (Vector2[])[new(1 - width / 2, -959), new(width / 2 - 1, -959), new(1 - width / 2, 959),
            new(width / 2 - 1, 959)])
        {
            // A cell covers a corner if its middle is at most half a side away on both axes.
            Assert.Contains(cells, cell =>
                Vector2.Abs(view.ToScreen(cell) - corner) is var offset
                    && Math.Max(offset.X, offset.Y) <= view.CellSideAt(level) / 2);
        }
    }

    [Theory]
    [InlineData(48.858, 2.294, 16, 6)]
    [InlineData(37.54, -170, 15, 7)] // eastwards over the date line
    [InlineData(37.53811, 126.94336, 9, 15)]
    [InlineData(37.53811, 126.94336, 15, 15)]
    public void A_flight_zooms_out_far_enough_never_jumps_and_arrives_once(double lat, double lon, double zoom,
        double mustZoomOutTo)
    {
        int arrivals = 0;
        view.SetMapPosition(Geo.Start, 15);
        view.FlyTo(new(lat, lon), zoom, () => arrivals++);
        double lowestZoom = view.Zoom;
        // 180 frames are three seconds, by which time the flight must be over. Frames left after
        // the arrival would expose a second call of the callback.
        for (int i = 0; i < 180; i++)
        {
            var previousCentre = view.Centre;
            Frames(1, 1 / 60f);
            // Measures how far the last centre has moved on the screen: at most 200 pixels a
            // frame, or the flight would seem to jump.
            Assert.InRange(view.ToScreen(previousCentre).Length(), 0, 200);
            // Flying east to -170 crosses 180, so the longitude goes up from the start and then
            // continues from -180. Values between -169 and 126 occur only on the way west.
            Assert.False(lon < 0 && view.Centre.Longitude is > -169 and < 126, "it went the long way round");
            lowestZoom = Math.Min(lowestZoom, view.Zoom);
        }
        Assert.Equal((1, zoom), (arrivals, view.Zoom));
        // The upper bound is what makes a long flight zoom out: to reach -170 it must get down to
        // 7 or lower, though it starts and ends at 15.
        Assert.InRange(lowestZoom, MapView.MinZoom, mustZoomOutTo);
        AssertClose(default, view.ToScreen(new Geo(lat, lon)));
    }

    [Fact]
    public void A_drag_is_neither_a_tap_nor_a_long_press_and_a_long_press_is_no_tap()
    {
        var gestures = view.Add<MapGestures>();
        var events = "";
        gestures.Tapped += _ => events += "tap ";
        gestures.LongPressed += _ => events += "hold ";
        view.SetMapPosition(Geo.Start, 15);

        // Three presses: two frames make a tap, a full second makes a long press whose release
        // adds no tap, and the last one moves away and counts as neither.
        MovePointer(default, down: true, frames: 2);
        MovePointer(default, down: false, frames: 1);
        MovePointer(default, down: true, frames: 60);
        MovePointer(default, down: false, frames: 1);
        MovePointer(default, down: true, frames: 1);
        MovePointer(new(200, 50), down: true, frames: 60);
        MovePointer(new(200, 50), down: false, frames: 30);

        Assert.Equal("tap hold ", events);
        // The ground has followed the pointer and hasn't drifted in the 30 frames after the
        // release.
        AssertClose(new(200, 50), view.ToScreen(Geo.Start));

        static void MovePointer(Vector2 position, bool down, int frames)
        {
            Pointer.Report(position, down);
            Frames(frames, 1 / 60f);
        }
    }
}
