/*
 * Checks small helpers for text, colours, geometry, images, blinking, scrolling and pooled map
 * objects with worked examples. The pure functions are called directly and compared with known
 * values. Flicker and UVScrollHelper are components, so their tests put them on a node and let
 * frames of 1/64 second pass; their results are ranges because changes fall on frame boundaries.
 */
using System.Numerics;
using Engine;
using Game;
using Library;
using QizoUtilities;
using Tests.Engine;

namespace Tests.Library;

public class GameUtilsTests : StageTest
{
    /// <summary>
    /// 12 takes "th" although it ends in 2, while 91 follows its last digit.
    /// </summary>
    [Theory]
    [InlineData(0, "-")] // no rank
    [InlineData(3, "3rd")]
    [InlineData(12, "12th")]
    [InlineData(91, "91st")]
    [InlineData(101, "101th")] // from 100 on, the suffix is always "th"
    public void A_rank_is_written_as_an_ordinal_number(int number, string text) =>
        Assert.Equal(text, GameUtils.GetShortNumberString(number));

    /// <summary>
    /// 90061 is 86400 + 3600 + 60 + 1. Seconds are written even when they are zero, and the digits
    /// show only minutes and seconds, so a full hour gives 00:00.
    /// </summary>
    [Theory]
    [InlineData(90061, "1d 1h 1m 1s", "01:01")]
    [InlineData(3600, "1h 0s", "00:00")]
    [InlineData(0, "0s", "00:00")]
    [InlineData(3725, "1h 2m 5s", "02:05")]
    public void Durations_omit_units_that_are_zero(ulong seconds, string words, string digits) =>
        Assert.Equal((words, digits), (Date.GetString(seconds, "d", "h", "m", "s", true), Date.Date2(seconds)));

    [Fact]
    public void The_sign_of_an_area_depends_on_the_orientation_of_its_outline()
    {
        // Only x and z count: the height of 5 changes nothing. This order of corners gives 1, the
        // reverse -1, and two points enclose nothing.
        Vector3[] square = [new(0, 5, 0), new(1, 0, 0), new(1, 0, 1), new(0, 0, 1)];
        Assert.Equal((1, -1), (GameUtils.GetArea(square), GameUtils.GetArea([.. square.Reverse()])));
        Assert.Equal(0, GameUtils.GetArea([.. square.Take(2)]));
    }

    [Fact]
    public void Heat_colours_range_from_blue_to_almost_red()
    {
        Assert.Equal(new Colour(0, 0, 255), GameUtils.GetBlendedColor(0));
        Assert.Equal(new Colour(255, 5, 0), GameUtils.GetBlendedColor(1));
        Assert.Equal(new Colour(0, 255, 0), GameUtils.GetBlendedColorForGolfGame(0.503f));
    }

    [Fact]
    public void An_image_rotated_by_four_quarter_turns_is_unchanged()
    {
        var picture = new Colour[2, 2] { { new(1, 0, 0), new(2, 0, 0) }, { new(3, 0, 0), new(4, 0, 0) } };
        Assert.Equal(picture, GameUtils.rotateTexture(picture, 0));
        var quarter = GameUtils.rotateTexture(picture, 90);
        // The left column 1, 3, read from the bottom, becomes the first row 3, 1.
        Assert.Equal(new Colour[2, 2] { { new(3, 0, 0), new(1, 0, 0) }, { new(4, 0, 0), new(2, 0, 0) } }, quarter);
        // With the 90 degrees already made, 90 + 180 more complete the full turn.
        Assert.Equal(picture, GameUtils.rotateTexture(GameUtils.rotateTexture(quarter, 90), 180));
    }

    [Fact]
    public void Blinking_starts_hidden_and_ends_visible()
    {
        var node = new Node("lamp");
        var lamp = node.Add<Label>();
        var flicker = node.Add<Flicker>();
        flicker._target = lamp;
        flicker.Active(0.1f, 2);
        Assert.False(lamp.Enabled);
        int changes = 0;
        for (bool last = false; flicker.IsActive; last = lamp.Enabled)
        {
            Frames();
            if (lamp.Enabled != last) changes++;
        }
        // 2 seconds at 0.1 second each make about 20 changes; waiting for the next frame can cost
        // a few.
        Assert.InRange(changes, 17, 21);
        Assert.True(lamp.Enabled);
    }

    [Fact]
    public void A_sphere_is_found_through_four_points_unless_they_are_coplanar()
    {
        var solver = new CircumcenterSolver();
        solver.Calculate([0, 0, 0], [1, 0, 0], [0, 1, 0], [0, 0, 1]);
        Assert.Equal([0.5, 0.5, 0.5], solver.Centre);
        Assert.Equal(Math.Sqrt(0.75), solver.Radius, 12);
        // Four points in the plane z = 0 determine no sphere, and the centre of the first
        // calculation must not linger.
        solver.Calculate([0, 0, 0], [1, 0, 0], [0, 1, 0], [1, 1, 0]);
        Assert.Equal((false, 0), (solver.Valid, solver.Centre.Sum()));
        foreach (int angle in (int[])[0, 17, 33, 120])
        {
            solver.Calculate(0.3, angle, 77 - angle);
            Assert.False(solver.Valid, $"a sphere through a line at {angle} degrees");
        }
    }

    /// <summary>
    /// For 1920 and 1080 the remainders are 840, 240, 120 and 0, so 120 is the answer. In C#,
    /// int.MinValue % -1 throws an OverflowException, so the helper has to get by without that
    /// step.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, 120)]
    [InlineData(int.MinValue, -1, -1)]
    [InlineData(7, 0, 7)]
    public void The_greatest_common_divisor_never_overflows(int one, int other, int divisor) =>
        Assert.Equal(divisor, CommonUtil.GetGreatestCommonDivisor(one, other));

    [Fact]
    public void A_scrolling_texture_wraps_around()
    {
        var picture = new Node("water").Add<Picture>();
        picture.Node.Add<UVScrollHelper>().scrollSpeed = new(-0.5f, 2);
        for (int frame = 0; frame < 320; frame++)
        {
            Frames();
            Assert.InRange(picture.Part.X, -1, 0);
            Assert.InRange(picture.Part.Y, 0, 1);
        }
        // -0.5 × 5 = -2.5, which wraps to -0.5. Y has moved by 10 whole lengths and is back at the
        // seam.
        Assert.InRange(picture.Part.X, -0.6f, -0.4f); // after 5 seconds
    }

    [Fact]
    public void Map_objects_are_taken_from_their_pool_and_returned_to_it()
    {
        var template = Templates.Read("rock", "<node/>", "rock.xml");
        var parent = new Node("map") { Layer = 3 };
        var loose = ResourceManager.LoadMapObject(template, parent)!;
        // No pool named "Map" exists yet, so the node is destroyed. The variable still holds the
        // object; it is the node's own == that reports it as null.
        MapsPool.DeSpawn(loose);
        Assert.True(loose == null);

        Pool.Create("Map", new Node("pool"));
        var rock = ResourceManager.LoadMapObject(template, parent)!;
        Assert.Equal((parent, 3), (rock.Parent, rock.Layer));
        MapsPool.DeSpawn(rock);
        Assert.Same(rock, ResourceManager.LoadMapObject(template, parent));
    }
}
