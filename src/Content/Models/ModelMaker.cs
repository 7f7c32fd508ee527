/*
 * Turns a variant into a finished model: it looks up the recipe and clip set, has a new
 * ModelAssembler build the pieces, shades and places them, and converts each into a part relative
 * to its parent. The maker holds only the two dictionaries; the state of a build lives in its
 * assembler. Assemblers call back into Find for worn and trim recipes and into Make for placed
 * models.
 */
using System.Numerics;
using Engine;
using Engine.Models;

namespace Content.Models;

/// <summary>A model to build: a recipe with the tags, colours and age of this variant.</summary>
sealed record ModelVariant(
    string Name, string Recipe, string Source, string[] Tags, Dictionary<string, Colour> Colours, int Age = 0);

/// <summary>Builds models from recipes. Thread-safe.</summary>
sealed class ModelMaker(Dictionary<string, Recipe> recipes, Dictionary<string, ClipSet> clips)
{
    public Model Make(ModelVariant variant)
    {
        var recipe = Find(variant.Recipe, variant.Source);
        if (!clips.TryGetValue(recipe.Clips, out var set))
            throw new ContentException($"{recipe.Source}: no clips {recipe.Clips}");

        var assembler = new ModelAssembler(this, variant);
        var pieces = assembler.Assemble(recipe);
        if (pieces.Count == 0) throw new ContentException($"{recipe.Source}: model {recipe.Name} has no parts");
        AmbientOcclusion.Shade(pieces);
        if (recipe.GroundHeight is { } height) LandmarkPlacement.SetGroundHeight(pieces, height);
        LandmarkPlacement.MoveToLandmarks(pieces, fall: set.Find("dam2"));

        var lean = Matrix4x4.CreateRotationX(float.DegreesToRadians(recipe.Lean));
        // Offsets and vertices are relative to pivots: with a parent at height 1 and a child at
        // 1.5, the offset is 0.5 and a vertex at 1.7 becomes 0.2, before the lean turns both. A
        // root gets the index -1. ReferenceEquals is needed because records compare by value.
        var parts = pieces.Select(piece => new ModelPart(
            piece.Name, pieces.FindIndex(p => ReferenceEquals(p, piece.Parent)),
            Vector3.Transform(piece.Position - (piece.Parent?.Position ?? default), lean),
            piece.Mesh.Count == 0
                ? null
                : piece.Mesh.Build(
                    piece.Transform * Matrix4x4.CreateTranslation(-piece.Position) * lean, recipe.Matte)));
        // Comes after Assemble, so that the sky can use colours defined by the recipe.
        Sky? sky = recipe.Sky is { } s
            ? new Sky(assembler.FindColour(s.Top, recipe.Source), assembler.FindColour(s.Horizon, recipe.Source))
            : null;
        return new(variant.Name, [.. parts], set, sky);
    }

    /// <summary>Returns the file and line of each part whose blended shapes are too thin for its grid.</summary>
    public List<string> FindTooThinParts(ModelVariant variant)
    {
        var tooThin = new List<string>();
        new ModelAssembler(this, variant, tooThin).Assemble(Find(variant.Recipe, variant.Source));
        return tooThin;
    }

    public Recipe Find(string name, string source) =>
        recipes.TryGetValue(name, out var recipe) ? recipe : throw new ContentException($"{source}: no model {name}");
}
