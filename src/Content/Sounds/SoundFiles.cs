using System.Collections.Concurrent;
using Game;

namespace Content.Sounds;

/// <summary>Builds every recipe of a folder into a sound file at the same place; leaves alone what is newer than its recipe.</summary>
public static class SoundFiles
{
    const string Instruments = "instruments.txt";

    record struct Job(Recipe Recipe, int Take, string Path);

    /// <summary>Returns the number of sounds written.</summary>
    /// <param name="synthChanged">Sounds from before this time are made again, whatever their recipe's age.</param>
    public static int Build(string source, string target, DateTime synthChanged = default)
    {
        var begun = DateTime.UtcNow;
        string shared = Path.Combine(source, Instruments);
        var instruments = RecipeReader.Read(shared, []);

        HashSet<string> wanted = [];
        List<Job> old = [];
        List<string> mistakes = [];
        foreach (string file in Files(source))
            try
            {
                DateTime changed = new[] { File.GetLastWriteTimeUtc(file), File.GetLastWriteTimeUtc(shared), synthChanged }.Max();
                string folder = Path.GetFullPath(Path.Combine(target, Path.GetRelativePath(source, Path.GetDirectoryName(file)!)));
                foreach (Job job in RecipeReader.Read(file, instruments).SelectMany(recipe => Jobs(recipe, folder)))
                    if (!wanted.Add(job.Path))
                        mistakes.Add($"{file}: {job.Recipe.Name} is in another file too");
                    else if (!File.Exists(job.Path) || File.GetLastWriteTimeUtc(job.Path) < changed)
                        old.Add(job);
            }
            catch (ContentException e)
            {
                mistakes.Add(e.Message);
            }
        if (mistakes.Count > 0)
            throw new ContentException(string.Join('\n', mistakes.Distinct()));

        string root = Directory.CreateDirectory(target).FullName;
        foreach (string gone in Directory.GetFiles(root, "*", SearchOption.AllDirectories).Except(wanted))
            File.Delete(gone);
        // music first and one job at a time: the longest work last would keep one core busy alone
        var jobs = Partitioner.Create(old.OrderByDescending(job => job.Recipe.Score?.Length), EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(jobs, new() { MaxDegreeOfParallelism = Environment.ProcessorCount }, job =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(job.Path)!);
            QoaFile.Write(job.Path, Synth.Render(job.Recipe, job.Take));
            File.SetLastWriteTimeUtc(job.Path, begun); // a recipe that was saved meanwhile is newer
        });
        return old.Count;
    }

    /// <summary>The names of all sounds below a folder.</summary>
    public static HashSet<string> Names(string source) => [.. Files(source).SelectMany(RecipeReader.Names)];

    static IEnumerable<Job> Jobs(Recipe recipe, string folder) =>
        from take in Enumerable.Range(0, recipe.IsBit ? 0 : recipe.HasTakes ? SoundTakes.Most : 1)
        select new Job(recipe, take, Path.Combine(folder, SoundTakes.Name(recipe.Name, take) + ".qoa"));

    static IEnumerable<string> Files(string source) => Directory.Exists(source)
        ? Directory.GetFiles(source, "*.txt", SearchOption.AllDirectories)
            .Where(f => Path.GetFileName(f) != Instruments)
            .Order(StringComparer.Ordinal)
        : [];
}
