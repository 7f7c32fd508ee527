using Engine;
using Game;

namespace Content.Models;

/// <summary>Lists the models to build: monsters, summoners, their moods, and recipes used on their own.</summary>
static class Cast
{
    public const int Ages = 3;

    public static List<ModelVariant> Read(Design design, Dictionary<string, Recipe> recipes)
    {
        var variants = new List<ModelVariant>();
        foreach (var row in design.Sheet("monsters").Rows)
        {
            // grades 1-2, 3-4 and 5-6 have a model each
            for (int stage = 1; stage <= Ages; stage++)
                variants.Add(new($"{row["id"]}_{stage}", row["recipe"], row.Source,
                    [row["id"], .. GrowthTags(stage)], Colours(row, "main", "light", "dark", "accent"), stage - 1));
        }
        foreach (var row in design.Sheet("summoners").Rows)
            variants.Add(new(row["id"], "person", row.Source, [row["id"], .. row["wears"].Split(' ')],
                Colours(row, "skin", "hair", "coat", "trim", "boots")));

        var bodies = variants.Select(o => o.Recipe).ToHashSet();
        foreach (var recipe in recipes.Values.Where(r => !bodies.Contains(r.Name) && !r.Source.Contains("/plans/")))
            variants.Add(new(recipe.Name, recipe.Name, recipe.Source, [.. recipe.Tags], new() { ["ink"] = Ink }));
        foreach (var line in design.Sheet("dialog").Rows) AddFaces(line, variants);
        return variants;
    }

    /// <summary>Adds a model with the right face for each speaker whom a line of dialogue shows in a mood.</summary>
    static void AddFaces(Row line, List<ModelVariant> variants)
    {
        foreach (string side in (string[])["left", "right"])
            foreach (bool standsIn in (bool[])[false, true])
            {
                var (name, calm, mood) = Speech.ModelOf(Speech.InMood(line.Int(side), line["mood"]), standsIn);
                if (mood == "" || variants.Exists(variant => variant.Name == name)) continue;
                var calmModel = variants.Find(variant => variant.Name == calm)
                    ?? throw new ContentException($"{line.Source}: '{calm}' speaks here, but has no model");
                variants.Add(calmModel with { Name = name, Tags = [.. calmModel.Tags, "moody", mood] });
            }
    }

    static string[] GrowthTags(int stage) => stage switch { 1 => [], 2 => ["grown"], _ => ["grown", "great"] };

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
