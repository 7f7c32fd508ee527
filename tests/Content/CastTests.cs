using System.Numerics;
using Content;
using Content.Models;
using Engine.Models;

namespace Tests;

/// <summary>Looks at the creatures as the last content build left them.</summary>
public class CastTests
{
    sealed record Creature(string Line, int Age, Model Model);

    static readonly ModelStore store = ModelStore.Open(Path.Combine(Build.Root, "artifacts/content/models.bin"));
    static readonly Creature[] cast = Load();

    static int Vertices(Model model) => model.Parts.Sum(p => p.Mesh?.Positions.Length ?? 0);

    static Creature[] Load()
    {
        var orders = Cast.Read(Design.Load(Path.Combine(Build.Root, "content")), []);
        return [.. orders.Where(o => o.Recipe != "person").Select(o => new Creature(o.Recipe, o.Age, store.Find(o.Name)!))];
    }

    [Fact]
    public void NoTwoLinesShareAnOutline()
    {
        var outlines = Array.ConvertAll(cast, c => new Outline(c.Model));
        var alike = from a in Enumerable.Range(0, cast.Length)
                    from b in Enumerable.Range(0, a)
                    where cast[a].Age == cast[b].Age && cast[a].Line != cast[b].Line && outlines[a].IsLike(outlines[b], 0.9f)
                    select $"{cast[a].Model.Name} and {cast[b].Model.Name}";
        Assert.Empty(alike);
        Assert.True(outlines[0].IsLike(new(cast[0].Model), 0.99f));
    }

    [Fact]
    public void CreaturesKeepToTheirBudget()
    {
        Assert.InRange(cast.Average(c => Vertices(c.Model)), 1, 2000);
        Assert.Empty(from c in cast where Vertices(c.Model) > 3100 select $"{c.Model.Name} has {Vertices(c.Model)} vertices");
        Assert.Empty(from c in cast
                     let size = c.Model.Bounds.Size
                     where size.X > 2.5f || size.Y > 2.5f
                     select $"{c.Model.Name} measures {size}");
    }

    [Fact]
    public void PeopleKeepToTheirBudgetAndHaveWhatIsMovedAndHeld()
    {
        var people = store.Names
            .Select(name => store.Find(name)!)
            .Where(model => model.Parts.Any(p => p.Name == "FXDummy_weapon_01"))
            .ToList();
        Assert.Contains(people, model => model.Name == "ziro");
        Assert.All(people, model =>
        {
            Assert.InRange(Vertices(model), 1, 2400);
            Assert.Empty(((string[])["head", "hair", "eye_l", "arm_r", "leg_l", "FXDummy_breast"]).Except(model.Parts.Select(p => p.Name)));
        });
    }

    [Fact]
    public void TheFallenLieOnTheGround() => Assert.Empty(
        from c in cast
        let places = c.Model.PartTransforms(c.Model.Clips.Find("dam2"), 1)
        let lowest = c.Model.Parts.Index().Min(p => p.Item.Mesh?.Positions.Min(v => Vector3.Transform(v, places[p.Index]).Y))
        where lowest is < -0.25f or > 0.05f
        select $"{c.Model.Name} ends at {lowest}");
}
