/*
 * Checks that WonHill.Near finds dry spots for the tree and the cottage in the same zone as the
 * given place, or returns null, as it does in the ocean.
 */
using Game;
using Game.Country;

namespace Tests.Territory;

public sealed class WonHillTests
{
    [Theory]
    [InlineData(37.5665, 126.978, true)]
    [InlineData(37.63442, 127.00958, true)] // by a river
    [InlineData(0, -30, false)] // an ocean
    public void The_hill_stands_on_dry_land_of_one_area_or_waits(double latitude, double longitude, bool fits)
    {
        var place = new Coordinates(latitude, longitude);
        Assert.Equal(fits, WonHill.Near(place) is not null);
        if (WonHill.Near(place) is not { } site) return;
        // The spots are relative to the place, so they are converted back for the lookups.
        var world = new WorldOrigin(place);
        Assert.All([site.Tree, site.Cottage], point =>
            Assert.True(Game.Country.Terrain.IsDry(world.ToGeo(point))
                && LocationManager.ZoneOf(world.ToGeo(point)) == LocationManager.ZoneOf(place)));
    }
}
