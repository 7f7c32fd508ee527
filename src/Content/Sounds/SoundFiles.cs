using System.Collections.Concurrent;
using Game;

namespace Content.Sounds;

/// <summary>
/// Renders the recipes of a folder to sound files in a folder with the same structure. Skips files that are newer than
/// their recipes and deletes those without a recipe.
/// </summary>
public static class SoundFiles
{
    const string Instruments = "instruments.txt";

    record struct Job(Recipe Recipe, int Take, string Path);

    /// <summary>Returns the number of sounds written.</summary>
    /// <param name="synthChanged">Sounds older than this are rendered again, whatever their recipe's age.</param>
    public static int Build(string source, string target, DateTime synthChanged = default)
    {
        var buildStart = DateTime.UtcNow;
        string instrumentsPath = Path.Combine(source, Instruments);
        DateTime instrumentsChanged = File.GetLastWriteTimeUtc(instrumentsPath);
        var instruments = RecipeReader.Read(instrumentsPath, []);

        HashSet<string> expected = [];
        List<Job> outdated = [];
        List<string> mistakes = [];
        foreach (string file in Files(source))
            try
            {
                DateTime changed = new[] { File.GetLastWriteTimeUtc(file), instrumentsChanged, synthChanged }.Max();
                string subfolder = Path.GetRelativePath(source, Path.GetDirectoryName(file)!);
                string folder = Path.GetFullPath(Path.Combine(target, subfolder));
                foreach (Job job in RecipeReader.Read(file, instruments).SelectMany(recipe => Jobs(recipe, folder)))
                    if (!expected.Add(job.Path))
                        mistakes.Add($"{file}: {job.Recipe.Name} is also defined in another file");
                    else if (!File.Exists(job.Path) || File.GetLastWriteTimeUtc(job.Path) < changed)
                        outdated.Add(job);
            }
            catch (ContentException e)
            {
                mistakes.Add(e.Message);
            }
        if (mistakes.Count > 0)
            throw new ContentException(string.Join('\n', mistakes.Distinct()));

        string root = Directory.CreateDirectory(target).FullName;
        foreach (string orphan in Directory.GetFiles(root, "*", SearchOption.AllDirectories).Except(expected))
            File.Delete(orphan);
        // longest music first, one job at a time: started last, it would keep a single core busy while the others idle
        var jobs = Partitioner.Create(outdated.OrderByDescending(job => job.Recipe.Score?.Length),
            EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(jobs, new() { MaxDegreeOfParallelism = Environment.ProcessorCount }, job =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(job.Path)!);
            QoaFile.Write(job.Path, Synth.Render(job.Recipe, job.Take));
            File.SetLastWriteTimeUtc(job.Path, buildStart); // a recipe saved during the build must count as newer
        });
        return outdated.Count;
    }

    /// <summary>Returns the names of all sounds below a folder.</summary>
    public static HashSet<string> Names(string source) => [.. Files(source).SelectMany(RecipeReader.Names)];

    static IEnumerable<Job> Jobs(Recipe recipe, string folder) =>
        from take in Enumerable.Range(0, recipe.IsInternal ? 0 : recipe.HasTakes ? SoundTakes.MaxTakes : 1)
        select new Job(recipe, take, Path.Combine(folder, SoundTakes.Name(recipe.Name, take) + ".qoa"));

    static IEnumerable<string> Files(string source) => Directory.Exists(source)
        ? Directory.GetFiles(source, "*.txt", SearchOption.AllDirectories)
            .Where(f => Path.GetFileName(f) != Instruments)
            .Order(StringComparer.Ordinal)
        : [];
}
