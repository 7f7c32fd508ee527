/*
 * Turns a recipe file into Recipe objects in file order. The static Read groups the lines into
 * blocks, one per head, and runs each block once per variant word through an instance that gathers
 * recipes and mistakes. Echo, level and the like are set here, while other lines go to a
 * ScoreReader and, if that declines, to LayerReader. Both look names up through FindRecipe, and
 * their FormatExceptions become mistakes with a line number, which are thrown together at the end.
 */
using static Content.Sounds.RecipeValues;

namespace Content.Sounds;

/// <summary>
/// Reads recipe files. <c>content/sounds/README.md</c> describes the format.
/// A recipe may use all instruments, and all recipes above it in the same file.
/// </summary>
public sealed class RecipeReader(string path, IEnumerable<Recipe> instruments)
{
    record struct Line(int Number, string Text);

    /// <summary>All recipes that the next one may use, by name.</summary>
    readonly Dictionary<string, Recipe> recipes = instruments.ToDictionary(recipe => recipe.Name);
    readonly List<Recipe> read = [];
    readonly List<string> mistakes = [];

    public static List<Recipe> Read(string path, IEnumerable<Recipe> instruments)
    {
        RecipeReader reader = new(path, instruments);
        // A block headed "[hit_$] low high" is read twice, with "$" replaced in all its lines, and
        // gives hit_low and hit_high.
        foreach (List<Line> block in Blocks(File.ReadLines(path)))
            foreach (string word in Variants(block[0].Text))
                reader.Read([.. block.Select(line => line with { Text = line.Text.Replace("$", word) })]);
        // Variants of one block can repeat the same mistake for the same line, hence Distinct.
        return reader.mistakes.Count == 0
            ? reader.read
            : throw new ContentException(string.Join('\n', reader.mistakes.Distinct()));
    }

    /// <summary>Returns the names of a file's sounds, even if their recipes contain mistakes.</summary>
    public static IEnumerable<string> Names(string path) =>
        from head in File.ReadLines(path)
        where head.StartsWith('[')
        from word in Variants(head)
        select Name(head).Replace("$", word);

    static bool IsHead(string line) => line.StartsWith('[') || line.StartsWith('(');

    static string Name(string head) => Split(head)[0].Trim('[', ']', '(', ')');

    /// <summary>Returns the words after a name. Each stands for a recipe; an empty one if there are none.</summary>
    static string[] Variants(string head) => IsHead(head) && Split(head) is [_, _, ..] words ? words[1..] : [""];

    static List<List<Line>> Blocks(IEnumerable<string> lines)
    {
        List<List<Line>> blocks = [];
        // Lines are numbered before blank and comment lines are dropped, so that messages give the
        // true line.
        foreach (var (index, text) in lines.Index().Where(line => Split(line.Item).Length > 0))
        {
            if (IsHead(text) || blocks.Count == 0)
                blocks.Add([]);
            // a track whose line ends with "|" continues on the next line
            if (blocks[^1] is [.., var last] && Split(last.Text) is [.., "|"] words)
                blocks[^1][^1] = last with { Text = $"{string.Join(' ', words)} {text}" };
            else
                blocks[^1].Add(new(index + 1, text));
        }
        return blocks;
    }

    void Read(List<Line> block)
    {
        Line head = block[0];
        // Only the first block can lack a head, when the file starts with some other line.
        if (!IsHead(head.Text))
        {
            AddMistake(head, "a recipe must start with its name, such as [ef_star]");
            return;
        }
        Recipe recipe = new() { Name = Name(head.Text), IsInternal = head.Text.StartsWith('(') };
        ScoreReader music = new(recipe, FindRecipe);
        int earlierMistakes = mistakes.Count;
        foreach (Line line in block.Skip(1))
            try
            {
                Add(recipe, music, Split(line.Text));
            }
            catch (FormatException e)
            {
                AddMistake(line, e.Message);
            }
        // With a score, the order must name a part; without one, there must be a layer. This is
        // skipped after a mistake in the block, since the rejected line may have been the one that
        // makes the sound.
        if (mistakes.Count == earlierMistakes && (recipe.Score?.Order.Count ?? recipe.Layers.Count) == 0)
            AddMistake(head, $"{recipe.Name} makes no sound");
        // Added only after its lines are read, so a recipe cannot use itself. It is added despite
        // mistakes, so that recipes below do not also report it as unknown.
        if (!recipes.TryAdd(recipe.Name, recipe))
            AddMistake(head, $"{recipe.Name} is defined twice");
        read.Add(recipe);
    }

    void Add(Recipe recipe, ScoreReader music, string[] words)
    {
        switch (words[0])
        {
            case "echo": recipe.Echo = (Number(words, 1), Number(words, 2)); break;
            case "room": recipe.Room = (Number(words, 1), words.Length > 2 ? Positive(words[2]) : 1); break;
            case "level": recipe.Level = Number(words, 1); break;
            case "side": recipe.Side = Number(words, 1); break;
            case "loop": recipe.Loop = Number(words, 1); break;
            case "takes":
                recipe.HasTakes = true;
                recipe.TakeAttenuation = words.Length > 1 ? Number(words, 1) : 0;
                break;
            // The score goes first: once a part has begun it takes every remaining line as a
            // track, so layers must stand above the first "always" or "part".
            default:
                if (!music.Read(words))
                    recipe.Layers.Add(LayerReader.Read(words, FindRecipe));
                break;
        }
    }

    Recipe FindRecipe(string name) =>
        recipes.GetValueOrDefault(name)
            ?? throw new FormatException($"no wave, instrument or recipe above is called {name}");

    void AddMistake(Line line, string message) => mistakes.Add($"{path}:{line.Number}: {message}");
}
