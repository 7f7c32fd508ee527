namespace Content.Sounds;

/// <summary>Builds every recipe of a folder into a sound file at the same place; leaves alone what is newer than its recipe.</summary>
public static class SoundFiles
{
    const string Instruments = "instruments.txt";

    /// <summary>Returns the number of sounds written.</summary>
    public static int Build(string source, string target)
    {
        string shared = Path.Combine(source, Instruments);
        var instruments = Read(shared, new Dictionary<string, Recipe>()).ToDictionary(r => r.Name);
        string tools = typeof(SoundFiles).Assembly.Location;

        List<(Recipe Recipe, string Path)> wanted = [], old = [];
        List<string> mistakes = [];
        foreach (string file in Files(source))
            try
            {
                DateTime changed = Newest(file, shared, tools);
                foreach (Recipe recipe in Read(file, instruments))
                {
                    string path = Path.Combine(target, Path.GetRelativePath(source, Path.GetDirectoryName(file)!), recipe.Name + ".wav");
                    if (wanted.Any(w => w.Path == path))
                        mistakes.Add($"{file}: {recipe.Name} is in another file too");
                    wanted.Add((recipe, path));
                    if (!File.Exists(path) || File.GetLastWriteTimeUtc(path) < changed)
                        old.Add((recipe, path));
                }
            }
            catch (ContentException e)
            {
                mistakes.Add(e.Message);
            }
        if (mistakes.Count > 0)
            throw new ContentException(string.Join('\n', mistakes));

        Directory.CreateDirectory(target);
        foreach (string gone in Directory.GetFiles(target, "*.wav", SearchOption.AllDirectories).Except(wanted.Select(w => w.Path)))
            File.Delete(gone);
        // music first: the longest work last would keep one core busy alone
        Parallel.ForEach(old.OrderBy(s => s.Recipe.Score == null), sound =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(sound.Path)!);
            WaveFile.Write(sound.Path, Synth.Render(sound.Recipe), Synth.Rate(sound.Recipe));
        });
        return old.Count;
    }

    /// <summary>The names of all sounds below a folder.</summary>
    public static HashSet<string> Names(string source) => [.. Files(source).SelectMany(File.ReadLines).Where(l => l.StartsWith('[')).Select(l => l.Trim(' ', '[', ']'))];

    static IEnumerable<string> Files(string source) => Directory.Exists(source)
        ? Directory.GetFiles(source, "*.txt", SearchOption.AllDirectories).Where(f => Path.GetFileName(f) != Instruments).Order(StringComparer.Ordinal) : [];

    static List<Recipe> Read(string file, IReadOnlyDictionary<string, Recipe> instruments) =>
        RecipeReader.Read(file, File.ReadAllText(file), instruments);

    static DateTime Newest(params string[] files) => files.Max(File.GetLastWriteTimeUtc);
}
