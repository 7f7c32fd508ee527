/*
 * Joins code, templates and the text cells of the tables into one long string and looks in it for
 * the names of templates, sprites and sounds. Texts and leader skills are referred to by number,
 * so UnusedTexts and UnusedLeaders collect the used keys and compare them with the rows. The
 * search goes by spelling alone: a name counts as used wherever it appears as a word.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Game;
using QZO.TBL;

namespace Content;

/// <summary>
/// Finds texts, templates, effects, sprites, sounds and leader skills that nothing uses. If a name is composed at run
/// time, all names with the same beginning count as used.
/// </summary>
sealed partial class EverythingIsUsed : ICheck
{
    public IEnumerable<string> Run(Design design)
    {
        var code = Path.GetFullPath(Path.Combine(design.Folder, "../src"));
        if (!Directory.Exists(code)) return [];
        var templates = Directory.GetFiles(design.Folder, "*.xml", SearchOption.AllDirectories);
        // the enums that list all sounds do not count as a use
        var program = new[] { "Engine", "Game", "Desktop", "Server" }
            .SelectMany(project =>
                Directory.EnumerateFiles(Path.Combine(code, project), "*.cs", SearchOption.AllDirectories))
            .Select(file => SoundEnums().Replace(File.ReadAllText(file), ""));
        // Cells of table_string are left out, because a word in a displayed sentence is not a use
        // of a sprite or template.
        var cells = from type in TableFormat.RowTypes
                    from field in TableFormat.Fields(type)
                    where field.FieldType == typeof(string) && type != typeof(table_string.Data.Values)
                    from row in design[TableFormat.TableName(type)].Rows
                    select row[field.Name[1..]];
        // The line breaks keep the end of one piece from merging with the start of the next into a
        // false word.
        var all = string.Join('\n', program.Concat(templates.Select(File.ReadAllText)).Concat(cells));
        var words = Words().Matches(all).Select(word => word.Value).ToHashSet();
        var prefixes = NamePrefixes().Matches(all).Select(name => name.Groups[1].Value).ToHashSet();
        // A name passes if it occurs as a whole word, if it does so without its suffix, or if it
        // starts with a composed beginning. "Shop_banner" passes through "Shop", and "Grade_3"
        // through "Grade_{grade}".
        bool IsNamed(string name) =>
            words.Contains(name)
                || words.Contains(NameSuffixes().Replace(name, ""))
                || prefixes.Any(name.StartsWith);

        // Templates in a Gallery folder are exempt, as they need not be named anywhere.
        return
        [
            .. from file in templates
               where !IsNamed(Path.GetFileNameWithoutExtension(file)) && !file.Contains("/Gallery/")
               select $"content/{Path.GetRelativePath(design.Folder, file)}: nothing uses this template",
            .. from sprite in SpriteList.Load(design.Folder)
               where !IsNamed(sprite.Name)
               select $"{sprite.File}: nothing shows the sprite {sprite.Name}",
            .. from sound in Sounds.SoundFiles.Names(Path.Combine(design.Folder, "sounds")).Order()
               where !IsNamed(sound) && !sound.StartsWith("skill_") // exist for every element
               select $"content/sounds: nothing plays {sound}",
            .. UnusedTexts(design, all),
            .. UnusedLeaders(design),
        ];
    }

    /// <summary>
    /// A leader skill is used if a monster has it, a passive scroll teaches it, or its key is among
    /// those from NamedKeysExist.
    /// </summary>
    static IEnumerable<string> UnusedLeaders(Design design)
    {
        HashSet<int> used =
        [
            .. design["table_roraz"].Rows.Select(monster => monster.Int("leader_buff_key")),
            .. from item in design["table_item"].Rows
               where item.Int("item_type") == ItemTypes.PassiveScroll
               select item.Int("type_key"),
            .. NamedKeysExist.Keys(design, nameof(table_roraz_leader_buff)),
        ];
        return from leader in design["table_roraz_leader_buff"].Rows
               where !used.Contains(leader.Int("key"))
               select leader.Problem("is not used by any monster or scroll");
    }

    /// <summary>
    /// Text keys come from quoted references such as "#123", from NamedKeysExist, from the pages of
    /// guides and from table fields marked with TextAttribute. A new way to refer to texts has to
    /// be added here.
    /// </summary>
    static IEnumerable<string> UnusedTexts(Design design, string all)
    {
        HashSet<int> used =
        [
            .. TextReferences().Matches(all).Select(match => int.Parse(match.Groups[1].Value)),
            .. NamedKeysExist.Keys(design, nameof(table_string)),
            .. GuidesAreComplete.Pages,
            .. from type in TableFormat.RowTypes
               from field in TableFormat.Fields(type)
               where field.IsDefined(typeof(TextAttribute))
               from row in design[TableFormat.TableName(type)].Rows
               select row.Int(field.Name[1..]),
        ];
        // Only texts whose source lies in a texts folder are judged.
        return design["table_string"].Rows
            .Where(text => text.Source.Contains("texts/") && !used.Contains(text.Int("key")))
            .Select(text => text.Problem("is not shown anywhere"));
    }

    [GeneratedRegex(@"enum Game(Sound|Music)\s*\{[^}]*\}")]
    private static partial Regex SoundEnums();

    /// <summary>
    /// Hyphens and underscores belong to a word, so "tile-red" is one word and does not count as a
    /// use of "tile".
    /// </summary>
    [GeneratedRegex(@"[\w-]+")]
    private static partial Regex Words();

    // the beginnings of composed names: "Grade_{grade}", "Grade_" + grade, "tile-$colour"
    [GeneratedRegex("""["/]([A-Za-z][\w-]{4,}|big-)(?:\{|"\s*\+|\$)""")]
    private static partial Regex NamePrefixes();

    /// <summary>
    /// Endings that are removed before a second lookup. ImagesExist composes the same "_banner"
    /// from an offer's image.
    /// </summary>
    [GeneratedRegex("(_En|_banner)$")]
    private static partial Regex NameSuffixes();

    /// <summary>
    /// The quotes are part of the pattern, so a number sign within a longer text does not count.
    /// </summary>
    [GeneratedRegex("\"#(\\d+)\"")]
    private static partial Regex TextReferences();
}
