/*
 * Checks the generated country as a whole, from the warped grid to terrain, place names and
 * routes. One test pins exact results at four positions; the others check rules at many points,
 * which come from a hash of their number, so that a failure can be repeated. Positions go through
 * the warp in both directions: a site on the grid is what terrain and blocks are made from, while
 * areas are squares of the warped map.
 */
using System.Globalization;
using Engine;
using Game.Country;
using Tests.Engine;

namespace Tests.Country;

public sealed class EarthTests : StageTest
{
    /// <summary>
    /// The second argument of the hash is 0 for X and 1 for Y, so that the two coordinates of a
    /// point differ.
    /// </summary>
    static (double X, double Y) Anywhere(int number) =>
        (HashRandom.Of(number, 0, 1) * WarpedGrid.Circumference,
            HashRandom.Of(number, 1, 1) * WarpedGrid.Circumference);

    /// <summary>If these results change, the country changes around the trees that players have planted.</summary>
    [Theory]
    [InlineData(37.53811, 126.94336, "Featherford 깃털여울 447055.93 203056.56 dry 152 warm 0.57 wet 0.59 Park Lane 45 -1543")]
    [InlineData(48.84933, 2.34825, "Otterwick 수달마을 265763.49 180146.94 dry 825 warm 0.49 wet 0.38 Field None 186 -6583")]
    [InlineData(-17.78, 179.9999, "Featherwick 깃털마을 524241.23 288654.16 dry 739 warm 0.92 wet 0.78 Houses Lane 88 -6060")]
    [InlineData(69.649, 18.952, "Otterhaven 수달항 289605.06 118666.69 dry -15 warm 0.11 wet 0.10 Open None 8 -801")]
    public void The_country_stays_the_same_at_known_positions(double latitude, double longitude, string expected)
    {
        RealTables.Load();
        var position = new Geo(latitude, longitude);
        var site = WarpedGrid.SiteAt(position);
        var area = position.ToTile(PlaceName.AreaZoom);
        var land = new Terrain(site);
        var plan = new BlockPlan(Block.At(site.U, site.V));
        var name = PlaceName.OfArea((int)area.X, (int)area.Y);
        // Sums up all things of the block in one number: adding or removing a thing changes it,
        // and so does a move along X or another number for its kind in the enum.
        float fingerprint = plan.Things.Sum(static thing => thing.Position.X * (int)thing.Prop);
        string actual = string.Create(CultureInfo.InvariantCulture,
            $"{name.In(Language.English)} {name.In(Language.Korean)} {site.U:F2} {site.V:F2} "
            + $"dry {land.WaterDistance:F0} warm {land.Warmth:F2} wet {land.Humidity:F2} "
            + $"{plan.Use} {plan.Shape[Side.West]} {plan.Things.Count} {fingerprint:F0}");
        Assert.Equal(expected, actual);
    }

    [Fact]
    public void The_grid_has_no_folds_and_every_point_can_be_unwarped()
    {
        for (int i = 0; i < 2000; i++)
        {
            var (u, v) = Anywhere(i);
            var warped = WarpedGrid.Warp(new(u, v));
            var east = WarpedGrid.Warp(new(u + 0.1, v));
            var south = WarpedGrid.Warp(new(u, v + 0.1));
            // The cross product of a small step east and one south. Without any warp it is 0.1 *
            // 0.1 - 0 * 0, above zero; where the grid folds over, the two steps change sides and
            // it turns negative.
            Assert.True((east.X - warped.X) * (south.Y - warped.Y) > (south.X - warped.X) * (east.Y - warped.Y),
                $"a fold at {u}, {v}");
            var back = WarpedGrid.Unwarp(warped.X, warped.Y);
            Assert.True(Math.Abs(back.U - u) + Math.Abs(back.V - v) < 0.01,
                $"{u}, {v} came back as {back.U}, {back.V}");
        }
    }

    [Fact]
    public void Every_area_has_some_land_even_at_sea()
    {
        var atSea = Enumerable.Range(0, 150).Select(Anywhere)
            .Where(static point => new Terrain(WarpedGrid.Unwarp(point.X, point.Y)).Sea < 0).ToList();
        // Also makes sure that the check below has enough points to work on.
        Assert.InRange(atSea.Count, 25, 90);
        Assert.All(atSea, static point =>
        {
            var (west, north) = ((int)point.X & ~15, (int)point.Y & ~15); // corner of the area
            // Samples the area of 16 by 16 at odd offsets from 1 to 15: i = 10 gives west + 5 and
            // north + 3.
            var dryPoints = Enumerable.Range(0, 64)
                .Select(i => new Terrain(WarpedGrid.Unwarp(west + i % 8 * 2 + 1, north + i / 8 * 2 + 1)))
                .Where(static terrain => terrain.WaterDistance > 0);
            Assert.Equal(4, dryPoints.Take(4).Count()); // at least 4 of 64
        });
    }

    [Theory]
    [InlineData(SettlementRank.Town, Road.Main)]
    [InlineData(SettlementRank.City, Road.Highway)]
    public void The_routes_on_the_map_are_roads_in_the_field(SettlementRank rank, Road minRoad)
    {
        var segments = Enumerable.Range(0, 40).SelectMany(i =>
        {
            var buffer = new (int, int)[Roads.MaxRouteLength];
            var route = Roads.FindRoute(rank, i - 20, 200, south: i % 2 == 0, buffer).ToArray();
            return route.Zip(route.Skip(1));
        }).ToList();
        Assert.NotEmpty(segments);
        Assert.All(segments, segment =>
        {
            var (from, to) = segment;
            // A road is looked up at its western or northern end, whichever way the route runs: a
            // step from (5, 7) to (5, 6) is the road south from (5, 6). Better roads than the
            // minimum pass too, as the enum is ordered.
            Assert.True(Roads.From(Math.Min(from.U, to.U), Math.Min(from.V, to.V), south: from.U == to.U) >= minRoad);
        });
    }
}
