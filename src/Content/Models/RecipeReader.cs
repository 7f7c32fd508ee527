/*
 * Turns the lines of recipe files into recipes, keyed by model name. A model line opens a recipe,
 * a part line adds a part to it, indented lines add items to the latest part, and other lines
 * change the recipe's settings. A model can start as a copy of another, which must already be in
 * the shared dictionary, so the order of files and lines matters.
 */
using System.Numerics;

namespace Content.Models;

/// <summary>Reads recipe files. content/models/README.md describes the format.</summary>
static class RecipeReader
{
    /// <summary>
    /// False sorts before true, which puts the paths under plans/ first. The ordinal order after
    /// that depends neither on the culture nor on how the disk lists its files, so which models a
    /// file can copy is the same everywhere.
    /// </summary>
    public static Dictionary<string, Recipe> ReadAll(string folder, int age = 0)
    {
        var recipes = new Dictionary<string, Recipe>();
        var files = Directory.EnumerateFiles(folder, "*.txt", SearchOption.AllDirectories)
            .Select(path => Build.Relative(folder, path));
        // plans come first, since other models copy them
        foreach (var file in files
            .OrderBy(file => !file.StartsWith("plans/", StringComparison.Ordinal))
            .ThenBy(file => file, StringComparer.Ordinal))
            Read(TokenReader.Open(Path.Combine(folder, file), $"content/models/{file}", age), recipes);
        return recipes;
    }

    public static void Read(IEnumerable<TokenReader> lines, Dictionary<string, Recipe> recipes)
    {
        Recipe? recipe = null;
        PartRecipe? part = null;
        foreach (var line in lines)
        {
            if (line.Indented)
            {
                if (part is null) throw line.Error("a shape needs a part above it");
                part.Items.Add(ItemReader.Read(line, part.Pivot));
                continue;
            }
            var keyword = line.ReadWord("a word");
            if (keyword == "model")
            {
                recipe = ReadModel(line, recipes);
                // Copied parts are the same objects as in the other model. With no current part,
                // an indented line fails until this model has a part of its own, so no item can
                // slip into the other model's parts.
                part = null;
            }
            else if (recipe is null) throw line.Error("the file must start with a model");
            else if (keyword == "part") recipe.Parts.Add(part = ReadPart(line));
            else ReadSetting(recipe, keyword, line);
        }
    }

    static Recipe ReadModel(TokenReader line, Dictionary<string, Recipe> recipes)
    {
        var recipe = new Recipe(line.ReadWord("the model's name"), line.Source);
        // The dictionary is shared by all files, so a name taken in another file fails too, and
        // the error gives the place of the first.
        if (!recipes.TryAdd(recipe.Name, recipe))
            throw line.Error($"model {recipe.Name} is already at {recipes[recipe.Name].Source}");
        if (line.TryTake("like")) Copy(line, recipes, recipe);
        line.ExpectEnd();
        return recipe;
    }

    static void ReadSetting(Recipe recipe, string keyword, TokenReader line)
    {
        switch (keyword)
        {
            case "colour":
                recipe.Colours.Add(new(line.ReadWord("the colour's name"), line.ReadWord("the colour"),
                    line.Source, line.ReadTags()));
                return;
            case "wear":
                recipe.Attachments.Add(new(line.ReadWord("the recipe's name"), line.ReadOption("on", ""),
                    line.ReadOption("at", Vector3.Zero), line.ReadOption("size", 1), line.Source, line.ReadTags()));
                return;
            case "sky":
                recipe.Sky = (line.ReadWord("the upper colour"), line.ReadWord("the lower colour"));
                // A sky implies matte, and no keyword turns matte off again, not even in a copy.
                recipe.Matte = true;
                break;
            case "matte": recipe.Matte = true; break;
            case "moves": recipe.Clips = line.ReadWord("the name of the clips"); break;
            case "is": recipe.Tags.Add(line.ReadWord("a tag")); break;
            case "lean": recipe.Lean = line.ReadNumber("the angle"); break;
            case "stands": recipe.GroundHeight = line.ReadNumber("the height"); break;
            default:
                throw line.Error($"'{keyword}' is not one of model, moves, is, sky, matte, lean, stands, colour, wear, "
                    + "part");
        }
        line.ExpectEnd();
    }

    /// <summary>
    /// Takes the other model's settings as they are now. Later lines of the new model replace its
    /// single values but add to its lists. The lists are its own, so the other model does not grow
    /// with them.
    /// </summary>
    static void Copy(TokenReader line, Dictionary<string, Recipe> recipes, Recipe recipe)
    {
        var name = line.ReadWord("the other model's name");
        if (!recipes.TryGetValue(name, out var other)) throw line.Error($"model {name} must be written above");
        recipe.Clips = other.Clips;
        recipe.Sky = other.Sky;
        recipe.Matte = other.Matte;
        recipe.Lean = other.Lean;
        recipe.GroundHeight = other.GroundHeight;
        recipe.Tags.AddRange(other.Tags);
        recipe.Parts.AddRange(other.Parts);
        recipe.Colours.AddRange(other.Colours);
        recipe.Attachments.AddRange(other.Attachments);
    }

    static PartRecipe ReadPart(TokenReader line)
    {
        var name = line.ReadWord("the part's name");
        var parent = line.ReadOption("of", "");
        var by = line.ReadOption("by", "none");
        if (!Enum.TryParse(by, true, out Landmark landmark))
            throw line.Error($"'{by}' is not one of eyes, breast, top, fall");
        // A star at the end of the name marks a pair: "arm*" becomes the name "arm" with Pair
        // true.
        return new(name.TrimEnd('*'), name.EndsWith('*'), parent, landmark, line.ReadOption("at", Vector3.Zero),
            line.ReadOption("cell", 0), line.ReadOption("bend", 0), line.ReadOption("size", 1), line.ReadRotation(),
            line.ReadOption("shift", Vector3.Zero), line.Source, line.ReadTags());
    }
}
