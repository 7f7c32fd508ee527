using Engine;
using Game;

namespace Content.Models;

/// <summary>Who gets a model: the rows of the monsters and people, and every recipe that stands under its own name.</summary>
static class Cast
{
    public const int Ages = 3;

    public static List<Order> Read(Design design, Dictionary<string, Recipe> recipes)
    {
        var orders = new List<Order>();
        foreach (var row in design.Sheet("monsters").Rows)
        {
            // a monster changes its looks with every second grade
            for (int stage = 1; stage <= Ages; stage++)
                orders.Add(new($"{row["id"]}_{stage}", row["recipe"], row.Source,
                    [row["id"], .. Growth(stage)], Colours(row, "main", "light", "dark", "accent"), stage - 1));
        }
        foreach (var row in design.Sheet("summoners").Rows)
            orders.Add(new(row["id"], "person", row.Source, [row["id"], .. row["wears"].Split(' ')],
                Colours(row, "skin", "hair", "coat", "trim", "boots")));

        var bodies = orders.Select(o => o.Recipe).ToHashSet();
        foreach (var recipe in recipes.Values.Where(r => !bodies.Contains(r.Name) && !r.Source.Contains("/plans/")))
            orders.Add(new(recipe.Name, recipe.Name, recipe.Source, [.. recipe.Tags], new() { ["ink"] = Ink }));
        foreach (var line in design.Sheet("dialog").Rows) AddFaces(line, orders);
        return orders;
    }

    /// <summary>Whoever speaks in a mood gets a model with that face.</summary>
    static void AddFaces(Row line, List<Order> orders)
    {
        foreach (string side in (string[])["left", "right"])
            foreach (bool standsIn in (bool[])[false, true])
            {
                var (name, calm, mood) = Speech.ModelOf(Speech.InMood(line.Int(side), line["mood"]), standsIn);
                if (mood == "" || orders.Exists(order => order.Name == name)) continue;
                var usual = orders.Find(order => order.Name == calm)
                    ?? throw new ContentException($"{line.Source}: '{calm}' speaks here and has no model");
                orders.Add(usual with { Name = name, Tags = [.. usual.Tags, "moody", mood] });
            }
    }

    static string[] Growth(int stage) => stage switch { 1 => [], 2 => ["grown"], _ => ["grown", "great"] };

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
