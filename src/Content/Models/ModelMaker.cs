using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>One model to make: a recipe with the tags and colours that tell it apart.</summary>
sealed record Order(string Name, string Recipe, string Source, string[] Tags, Dictionary<string, Colour> Colours, int Age = 0);

/// <summary>Makes models from recipes. Several threads may use it at once.</summary>
sealed class ModelMaker(Dictionary<string, Recipe> recipes, Dictionary<string, ClipSet> clips)
{
    public Model Make(Order order)
    {
        var recipe = Find(order.Recipe, order.Source);
        var set = ClipSet.None;
        if (recipe.Moves != "" && !clips.TryGetValue(recipe.Moves, out set))
            throw new ContentException($"{recipe.Source}: no clips {recipe.Moves}");

        var cutter = new Cutter(this, order);
        var pieces = cutter.Cut(recipe);
        if (pieces.Count == 0) throw new ContentException($"{recipe.Source}: model {recipe.Name} has no parts");
        Creases.Shade(pieces);
        if (recipe.Stands is { } height) Footing.Stand(pieces, height);
        Footing.Mark(pieces, set.Find("dam2"));

        var lean = Matrix4x4.CreateRotationX(float.DegreesToRadians(recipe.Lean));
        var parts = pieces.Select(piece => new ModelPart(
            piece.Name, pieces.FindIndex(p => ReferenceEquals(p, piece.Parent)),
            Vector3.Transform(piece.Place - (piece.Parent?.Place ?? default), lean),
            piece.Mesh.Count == 0
                ? null
                : piece.Mesh.Build(piece.Stance * Matrix4x4.CreateTranslation(-piece.Place) * lean, recipe.Matte)));
        Sky? sky = recipe.Sky is { } s ? new Sky(cutter.Colour(s.Top, recipe.Source), cutter.Colour(s.Horizon, recipe.Source)) : null;
        return new(order.Name, [.. parts], set, sky);
    }

    /// <summary>File and line of each part that tears where it melts.</summary>
    public List<string> FindTorn(Order order)
    {
        var torn = new List<string>();
        new Cutter(this, order, torn).Cut(Find(order.Recipe, order.Source));
        return torn;
    }

    public Recipe Find(string name, string source) =>
        recipes.TryGetValue(name, out var recipe) ? recipe : throw new ContentException($"{source}: no model {name}");
}
