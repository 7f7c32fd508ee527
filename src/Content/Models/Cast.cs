using Engine;

namespace Content.Models;

/// <summary>Who gets a model: the rows of the monsters and people, and every recipe that stands under its own name.</summary>
static class Cast
{
    public static List<Order> Read(string content, Dictionary<string, Recipe> recipes)
    {
        var orders = new List<Order>();
        foreach (var row in Rows(content, "design/monsters.csv"))
        {
            // a monster changes its looks with every second grade
            int stages = (int.Parse(row["max_grade"], Invariant) + 1) / 2;
            for (int stage = 1; stage <= stages; stage++)
            {
                float size = float.Parse(row["size"], Invariant) / 100 * (0.8f + 0.1f * stage);
                orders.Add(new($"{row["id"]}_{stage}", row["body"], size, [row["id"], row["attribute"], .. Rank(row["rarity"]), .. Growth(stage)], Colours(row, "main", "light", "dark")));
            }
        }
        foreach (var row in Rows(content, "models/people.csv"))
            orders.Add(new(row["id"], "person", 1, [row["id"], .. row["wears"].Split(' ')], Colours(row, "skin", "hair", "coat", "trim", "boots")));

        var bodies = orders.Select(o => o.Recipe).ToHashSet();
        foreach (var recipe in recipes.Values.Where(r => !bodies.Contains(r.Name) && !r.Source.Contains("/plans/")))
            orders.Add(new(recipe.Name, recipe.Name, 1, [], new() { ["ink"] = Ink }));
        return orders;
    }

    static string[] Rank(string rarity) => rarity == "unique" ? ["special", "unique"] : [rarity];
    static string[] Growth(int stage) => stage switch { 1 => [], 2 => ["grown"], _ => ["grown", "great"] };

    static readonly Colour Ink = new(30, 35, 64);
    static readonly System.Globalization.CultureInfo Invariant = System.Globalization.CultureInfo.InvariantCulture;

    static Dictionary<string, Colour> Colours(Dictionary<string, string> row, params string[] names)
    {
        var colours = names.ToDictionary(n => n, n => Colour.TryHex(row[n], out var c) ? c : throw new ContentException($"{row["source"]}: {n} is '{row[n]}', not a colour"));
        colours["ink"] = Ink;
        colours["iris"] = colours.GetValueOrDefault("dark", new(138, 107, 74));
        colours["blush"] = Colour.Lerp(colours[names[0]], new(255, 104, 122), 0.45f);
        return colours;
    }

    /// <summary>Rows of a file whose texts with commas come last or are quoted.</summary>
    static IEnumerable<Dictionary<string, string>> Rows(string content, string file)
    {
        string[]? header = null;
        int line = 0;
        foreach (var text in File.ReadLines(Path.Combine(content, file)))
        {
            line++;
            var cells = text.Split(',');
            if (header is null) { header = cells; continue; }
            if (cells.Length < header.Length) throw new ContentException($"content/{file}:{line}: {cells.Length} cells under {header.Length} columns");
            var row = header.Zip(cells).ToDictionary(c => c.First, c => c.Second);
            row["source"] = $"content/{file}:{line}";
            yield return row;
        }
    }
}
