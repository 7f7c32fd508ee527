using Game;

namespace Tests;

public sealed class CoordinatesTests
{
    [Theory]
    [InlineData(0, 0, 0, 1, 111_195)]
    [InlineData(0, 179.5, 0, -179.5, 111_195)]
    [InlineData(37.5, 127, 37.5, 127, 0)]
    [InlineData(10, 20, -10, -160, 20_015_087)]
    public void Distances_follow_the_shortest_path_around_the_globe(
        double lat1, double lon1, double lat2, double lon2, double metres) =>
        Assert.Equal(metres, new Coordinates(lat1, lon1).DistanceTo(new(lat2, lon2)), 1.0);

    [Theory]
    [InlineData(37.53811, 126.94336, 27938, 12692)]
    [InlineData(-0.001, 179.9999999, 0, 16384)] // in single precision this is 180, the same as -180
    [InlineData(-0.001, 179.999, 32767, 16384)]
    // the map ends at latitude 85, so the zones of the poles are not in the first and the last row of tiles
    [InlineData(90, 190, 910, 53)]
    [InlineData(-90, -180, 0, 32714)]
    public void The_zone_of_a_position_is_its_map_tile_even_at_the_date_line_and_the_poles(
        double lat, double lon, int x, int y) =>
        Assert.Equal((x, y), LocationManager.ZoneOf(new(lat, lon)));
}
