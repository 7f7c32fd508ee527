using Engine;
using Game;

namespace Content.Models;

/// <summary>Lists the models to build: monsters, summoners, their moods, and recipes used on their own.</summary>
static class Cast
{
    /// <summary>The number of ages of a creature: grades 1-2, 3-4 and 5-6 have a model each.</summary>
    public const int Ages = 3;

    public static List<ModelVariant> Read(Design design, Dictionary<string, Recipe> recipes)
    {
        var variants = new List<ModelVariant>();
        foreach (var row in design.Sheet("monsters").Rows)
            for (int age = 0; age < Ages; age++)
                variants.Add(new($"{row["id"]}_{age + 1}", row["recipe"], row.Source,
                    [row["id"], .. GrowthTags(age)], Colours(row, "main", "light", "dark", "accent"), age));
        foreach (var row in design.Sheet("summoners").Rows)
            variants.Add(new(row["id"], "person", row.Source, [row["id"], .. row["wears"].Split(' ')],
                Colours(row, "skin", "hair", "coat", "trim", "boots")));

        var usedRecipes = variants.Select(variant => variant.Recipe).ToHashSet();
        // the recipes in plans/ are no models of their own: others copy, wear or include them
        foreach (var recipe in recipes.Values
            .Where(recipe => !usedRecipes.Contains(recipe.Name) && !recipe.Source.Contains("/plans/")))
            variants.Add(new(recipe.Name, recipe.Name, recipe.Source, [.. recipe.Tags], new() { ["ink"] = Ink }));
        foreach (var line in design.Sheet("dialog").Rows) AddFaces(line, variants);
        return variants;
    }

    /// <summary>Adds a model with the right face for each speaker whom a line of dialogue shows in a mood.</summary>
    static void AddFaces(Row line, List<ModelVariant> variants)
    {
        foreach (string side in (string[])["left", "right"])
            // a speaker who looks like the player is shown as somebody else
            foreach (bool standsIn in (bool[])[false, true])
            {
                var (name, normalName, mood) = Speech.ModelOf(Speech.InMood(line.Int(side), line["mood"]), standsIn);
                if (mood == "" || variants.Exists(variant => variant.Name == name)) continue;
                var normalModel = variants.Find(variant => variant.Name == normalName)
                    ?? throw new ContentException($"{line.Source}: '{normalName}' speaks here, but has no model");
                variants.Add(normalModel with { Name = name, Tags = [.. normalModel.Tags, "moody", mood] });
            }
    }

    static string[] GrowthTags(int age) => age switch { 0 => [], 1 => ["grown"], _ => ["grown", "great"] };

    static readonly Colour Ink = new(30, 35, 64);

    static Dictionary<string, Colour> Colours(Row row, params string[] names)
    {
        var colours = names.ToDictionary(name => name, name => Colour.TryHex(row[name], out var colour)
            ? colour
            : throw new ContentException($"{row.Source}: {name} is '{row[name]}', not a colour"));
        colours["ink"] = Ink;
        colours["iris"] = colours.GetValueOrDefault("accent", new(138, 107, 74));
        colours["blush"] = Colour.Lerp(colours[names[0]], new(255, 104, 122), 0.6f);
        return colours;
    }
}
