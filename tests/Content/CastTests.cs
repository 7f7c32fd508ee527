/*
 * Measures the stored models of the last content build, so the content has to be built first and
 * an outdated build gives outdated results. Load pairs each variant of the cast, except those of
 * the recipe "person", with its stored model. The creature tests share that list, while the
 * summoner test searches the store directly.
 */
using System.Numerics;
using Content;
using Content.Models;
using Engine.Models;

namespace Tests;

/// <summary>Tests the models that the last content build has written.</summary>
public class CastTests
{
    sealed record Creature(string Recipe, int Age, Model Model);

    static readonly ModelStore store = ModelStore.Open(Path.Combine(Build.Root, "artifacts/content/models.bin"));
    /// <summary>
    /// Static fields are initialised from top to bottom, and Load reads the store, so this must
    /// stay below it.
    /// </summary>
    static readonly Creature[] cast = Load();

    /// <summary>
    /// Parts without a mesh only carry other parts or mark a place, and count as 0.
    /// </summary>
    static int Vertices(Model model) => model.Parts.Sum(p => p.Mesh?.Positions.Length ?? 0);

    static Creature[] Load()
    {
        var variants = Cast.Read(Design.Load(Path.Combine(Build.Root, "content")), []);
        return
        [
            .. from variant in variants
               where variant.Recipe != "person"
               select new Creature(variant.Recipe, variant.Age, store.Find(variant.Name)!),
        ];
    }

    [Fact]
    public void Creatures_of_different_lines_have_different_outlines()
    {
        var outlines = Array.ConvertAll(cast, c => new Outline(c.Model));
        // With b below a, each pair is compared once and no creature with itself. Likeness is
        // allowed between ages and within a recipe.
        var alike = from a in Enumerable.Range(0, cast.Length)
                    from b in Enumerable.Range(0, a)
                    where cast[a].Age == cast[b].Age
                        && cast[a].Recipe != cast[b].Recipe
                        && outlines[a].IsSimilar(outlines[b], 0.9f)
                    select $"{cast[a].Model.Name} and {cast[b].Model.Name}";
        Assert.Empty(alike);
        Assert.True(outlines[0].IsSimilar(new(cast[0].Model), 0.99f)); // the comparison itself works
    }

    [Fact]
    public void Creatures_stay_within_their_size_and_number_of_vertices()
    {
        Assert.InRange(cast.Average(c => Vertices(c.Model)), 1, 2000);
        Assert.Empty(from c in cast
                     where Vertices(c.Model) > 3100
                     select $"{c.Model.Name} has {Vertices(c.Model)} vertices");
        Assert.Empty(from c in cast
                     let size = c.Model.Bounds.Size
                     where size.X > 2.5f || size.Y > 2.5f
                     select $"{c.Model.Name} measures {size}");
    }

    [Fact]
    public void Summoners_stay_within_their_number_of_vertices_and_have_all_animated_parts()
    {
        // A summoner is recognised by its weapon dummy. The check for ziro makes sure that the
        // search finds something, because Assert.All also passes on an empty list.
        var summoners = store.Names
            .Select(name => store.Find(name)!)
            .Where(model => model.Parts.Any(p => p.Name == "FXDummy_weapon_01"))
            .ToList();
        Assert.Contains(summoners, model => model.Name == "ziro");
        Assert.All(summoners, model =>
        {
            Assert.InRange(Vertices(model), 1, 2400);
            string[] animatedParts = ["head", "hair", "eye_l", "arm_r", "leg_l", "FXDummy_breast"];
            Assert.Empty(animatedParts.Except(model.Parts.Select(p => p.Name)));
        });
    }

    /// <summary>
    /// Poses each creature at 1 in dam2 and looks for its lowest vertex. Min skips the nulls of
    /// parts without a mesh. It may sink in by 0.25 but float by only 0.05.
    /// </summary>
    [Fact]
    public void Defeated_creatures_lie_on_the_ground() => Assert.Empty(
        from c in cast
        let transforms = c.Model.PartTransforms(c.Model.Clips.Find("dam2"), 1)
        let lowest = c.Model.Parts.Index().Min(part =>
            part.Item.Mesh?.Positions.Min(vertex => Vector3.Transform(vertex, transforms[part.Index]).Y))
        where lowest is < -0.25f or > 0.05f
        select $"{c.Model.Name} ends at {lowest}");
}
