/*
 * Builds small models from recipe texts and checks mistakes, surfaces, shading, proportions and
 * storage. Read turns a text into recipes for one age, and Make passes them to ModelMaker with no
 * clips and a single named colour. The last test reads the authored recipes and clips instead, to
 * make sure that battles find what they wait for.
 */
using System.Numerics;
using Content;
using Content.Models;
using Engine;
using Engine.Models;

namespace Tests;

public class ModelsTests
{
    static readonly string content = Path.Combine(Build.Root, "content");

    static Dictionary<string, Recipe> Read(string text, int age)
    {
        var recipes = new Dictionary<string, Recipe>();
        // Lines are numbered from 1 before the empty ones are dropped, so a message gives the line
        // as written even after a blank one.
        RecipeReader.Read(text.Split('\n').Select((line, i) => new TokenReader($"toys.txt:{i + 1}", line, age))
            .Where(w => !w.IsEmpty), recipes);
        return recipes;
    }

    /// <summary>
    /// "main" is the only named colour, and it is white. Other colours in these texts have to be
    /// written as hex values.
    /// </summary>
    static Model Make(string text, int age = 0) =>
        new ModelMaker(Read(text, age), new() { [""] = ClipSet.None })
            .Make(new("toy", "toy", "", [], new() { ["main"] = Colour.White }));

    [Theory]
    [InlineData("model toy\npart body\n  bal 0 0 0 1 1 1 main", "toys.txt:3: 'bal'")]
    [InlineData("model toy\npart body\n  ball 0 0 0 1 x 1 main", "toys.txt:3: radii is 'x'")]
    [InlineData("model toy\npart body\n\n  ball 0 0 0 1 1 1 mian", "toys.txt:4: no colour 'mian'")]
    [InlineData("model toy\nlean 60 when grown", "toys.txt:2: 'when' is not expected here")]
    [InlineData("model toy\npart body\n  ball 0 0 0 1 1 1 main\n  spot 3 0 .1 .1 main", "toys.txt:4: (3, 0) is outside")]
    [InlineData("model toy\npart arm of body\n  ball 0 0 0 1 1 1 main", "toys.txt:2: part arm hangs on body")]
    [InlineData("model toy\npart body\n  curve 0 0 0 .1  0 0 0 .2 main", "toys.txt:3: two points in a row")]
    public void A_mistake_is_reported_with_its_file_and_line(string text, string message) =>
        Assert.StartsWith(message, Assert.Throws<ContentException>(() => Make(text)).Message);

    [Theory]
    [InlineData("ball 0 .5 0 .4 .5 .4 main")]
    [InlineData("ball 0 .5 0 .4 .5 .4 main\n  ball 0 1 0 .3 .3 .3 FFFFFF\n  paint ball 0 .5 .4 .2 .2 .2 00FF00")]
    [InlineData("rod 0 .2 0 0 .8 0 .2 .1 main\n  paint ball 0 .8 0 .2 .2 .2 00FF00")]
    [InlineData("ring 0 .2 0 .5 .1 main")]
    [InlineData("box 0 .5 0 .4 .5 .3 .05 main turn 0 20 0")]
    [InlineData("drum 0 .5 0 .4 .5 .05 main")]
    [InlineData("dome 0 .5 0 .4 .2 .3 main turn 30 0 0")]
    [InlineData("*curve .3 0 0 .1  .5 .4 0 .2 main  .4 .9 0 .01 00FF00 flat z .5")]
    [InlineData("*vase .5 0 0  .2 0  .4 .5 main  .3 .5  .25 .3 00FF00\n  paint ball .9 .5 0 .2 .2 .2 FF0000")]
    public void Surfaces_are_closed_and_face_outwards(string shapes)
    {
        var mesh = Make($"model toy\npart body\n  {shapes}").Parts[0].Mesh!;
        // Edges are compared by position and not by index, since vertices may be doubled where
        // colours or normals change.
        var edges = new HashSet<(Vector3, Vector3)>();
        float volume = 0;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var corners = mesh.Triangles[i..(i + 3)].Select(t => mesh.Positions[t]).ToArray();
            // The signed volume between the origin and the triangle. Over a closed surface the sum
            // is the enclosed volume, positive if the triangles face outwards. The corners
            // (1,0,0), (0,1,0), (0,0,1) give 1/6.
            volume += Vector3.Dot(corners[0], Vector3.Cross(corners[1], corners[2])) / 6;
            // Edges of zero length are skipped, as they would be their own reverse. An edge that
            // occurs twice in one direction means that a triangle is turned over or that too many
            // meet there.
            for (int c = 0; c < 3; c++)
                if (corners[c] != corners[(c + 1) % 3])
                    Assert.True(edges.Add((corners[c], corners[(c + 1) % 3])),
                        "an edge is used twice in one direction");
        }
        // The neighbour of a triangle runs along the shared edge the other way. A missing reverse
        // is a hole.
        Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
        var box = mesh.Bounds.Size;
        // A surface that is inside out has a negative volume and falls below the lower limit.
        Assert.InRange(volume, 0.05f * box.X * box.Y * box.Z, box.X * box.Y * box.Z);
    }

    /// <summary>
    /// The grid cell is 0.14 wide. A half height of 0.04 makes the box 0.08 thick, less than a
    /// cell, while 0.2 makes it 0.4.
    /// </summary>
    [Theory]
    [InlineData(0.04f, "toys.txt:2")]
    [InlineData(0.2f)]
    public void A_shape_that_is_too_thin_for_its_grid_is_reported(float halfHeight, params string[] tooThinParts)
    {
        var roof = $"*box .3 1 0 .4 {halfHeight} .4 .03 FFFFFF turn 0 0 -32 melt .01";
        var recipes = Read($"model toy\npart roof cell .14\n  {roof}", 0);
        Assert.Equal(tooThinParts, new ModelMaker(recipes, []).FindTooThinParts(new("toy", "toy", "", [], [])));
    }

    [Fact]
    public void A_part_inside_another_leaves_no_dark_spot()
    {
        // The ball of the arm begins at x = 0.5 - 0.6 = -0.1 and so swallows part of the body,
        // which reaches to 0.3. The upper limit below also fails if nothing darkens the white at
        // all.
        var body = Make("""
            model toy
            part body
              ball 0 0 0 .3 .3 .3 main
              ball 0 .3 0 .2 .2 .2 main
            part arm
              ball .5 0 0 .6 .6 .6 main
            """).Parts[0].Mesh!;
        Assert.InRange(body.Colours.Min(c => c.G), 190, 220); // another part darkens half as much: to 199, not 143
    }

    [Theory]
    [InlineData(0, 1.2f)]
    [InlineData(1, 1.7f)]
    [InlineData(2, 2.1f)]
    public void Proportions_follow_the_age_and_the_feet_stay_on_the_ground(int age, float height)
    {
        // Values between slashes belong to ages 0, 1 and 2, and the last one given also serves
        // later ages. At age 0 the leg reaches down to 0 - 0.5 = -0.5, so the model is raised by
        // 0.5 and the head, which ends at 0.7, to 1.2. At age 1 the leg reaches -0.25 - 0.75 = -1,
        // which gives 1.7. At age 2 the head also grows threefold from its joint at 0.5, up to
        // 1.1, which gives 2.1.
        var model = Make("""
            model toy
            stands 0
            part root
            part leg of root
              box 0 0/-.25 0  .1 .5/.75 .1  0 main
            part head of root at 0 .5 0 size 1/1/3
              box 0 .6 0  .1 .1 .1  0 main
            part hat of root by top at 0 .1 0
            """, age);
        Assert.Equal(0, model.Bounds.Low.Y, 0.001f);
        Assert.Equal(height, model.Bounds.High.Y, 0.001f);
        Assert.Equal(Vector3.Zero, model.Parts[0].Rest);
        // "by top" measures from the top of the model, so the hat sits 0.1 above it at each age.
        Assert.Equal(height + 0.1f, model.PartTransforms()[model.IndexOf("hat")].Translation.Y, 0.001f);
    }

    [Fact]
    public void Stored_models_are_read_back_unchanged()
    {
        var clip = new Clip("atk", 0.8f, false, [new("body", [new(0, Vector3.One, true)], [], [])],
            [new("EventHit", 2, 0.5f)]);
        var made = Make("model toy\npart body at 0 .5 0\n  ball 0 .5 0 .4 .5 .4 main\npart hand of body at .4 .5 0");
        using var stream = new MemoryStream();
        ModelStore.Write(stream,
            [made, new("other", made.Parts, new("kind", [clip]), new Sky(Colour.White, Colour.Black))]);

        // Reads from a copy of the bytes, which starts at 0 wherever writing has stopped.
        var store = new ModelStore(new MemoryStream(stream.ToArray()));
        var model = store.Find("other")!;
        Assert.Null(store.Find("nobody"));
        Assert.Equal(new Sky(Colour.White, Colour.Black), model.Sky);
        var hand = model.Parts[1];
        // A recipe places parts in the space of the model, but Rest is relative to the parent:
        // (0.4, 0.5, 0) - (0, 0.5, 0) = (0.4, 0, 0).
        Assert.Equal(("hand", 0, new Vector3(0.4f, 0, 0)), (hand.Name, hand.Parent, hand.Rest));
        Assert.Equal(made.Parts[0].Mesh!.Triangles, model.Parts[0].Mesh!.Triangles);
        // Positions may lose a little precision in the store; triangles, events and tracks must
        // come back exactly.
        Assert.InRange((made.Bounds.High - model.Bounds.High).Length(), 0, 0.001f);
        Assert.Equal(clip.Events, model.Clips.Find("atk")!.Events);
        Assert.Equal(clip.Tracks[0].Offset, model.Clips.Find("atk")!.Tracks[0].Offset);
    }

    /// <summary>Battles wait for these clips and their events.</summary>
    [Fact]
    public void Every_creature_has_the_clips_that_battles_need()
    {
        var clips = ClipReader.ReadAll(Path.Combine(content, "clips"));
        // Goes through all ages, because a recipe may name other clips at another age.
        var kinds = Enumerable.Range(0, Cast.Ages)
            .SelectMany(age => RecipeReader.ReadAll(Path.Combine(content, "models"), age).Values)
            .Where(recipe => recipe.Source.Contains("/cast/"))
            .Select(recipe => recipe.Clips)
            .Distinct()
            .ToList();
        // Without this, a moved cast folder would leave nothing to check and the test would pass.
        Assert.NotEmpty(kinds);
        foreach (var kind in kinds)
        {
            foreach (var name in "idle move win ani_win stun skilla skillb skillc atk dam dam2 find".Split(' '))
                Assert.True(clips[kind].Find(name) is not null, $"{kind} lacks {name}");
            // A looping clip never ends, so a battle that waits for its end would hang.
            Assert.False(clips[kind].Find("atk")!.Loop || clips[kind].Find("dam")!.Loop);
            // The time must be exactly 0.6, not merely close, so moving the event in the clip
            // means changing this too.
            Assert.Contains(clips[kind].Find("atk")!.Events,
                e => e is { Name: "EventNormalAttack_1_Hit", Time: 0.6f });
            Assert.Contains(clips[kind].Find("dam2")!.Events, e => e is { Name: "EnterDown_Dam2", Time: 0.5f });
        }
    }
}
