using System.Security.Cryptography;
using System.Text;
using Engine.Models;

namespace Content.Models;

/// <summary>Builds all models into one file, if anything they depend on has changed.</summary>
static class ModelsBuild
{
    /// <summary>Returns false if the file is up to date.</summary>
    public static bool Run(Build build)
    {
        string path = Path.Combine(build.Output, "models.bin");
        string fingerprintPath = path + ".made-from";
        var fingerprint = Fingerprint(build.Content);
        if (File.Exists(path) && File.Exists(fingerprintPath) && File.ReadAllText(fingerprintPath) == fingerprint)
            return false;

        var models = Make(build.Design);
        Directory.CreateDirectory(build.Output);
        File.Delete(fingerprintPath); // in case this build is interrupted
        File.Delete(path); // a running game continues to read the old file
        using (var stream = File.Create(path)) ModelStore.Write(stream, models);
        File.WriteAllText(fingerprintPath, fingerprint);
        return true;
    }

    public static Model[] Make(Design design) => ForEach(design, static (maker, variant) => maker.Make(variant));

    /// <summary>Calls a function for each model to build, in parallel, and throws all mistakes together.</summary>
    public static T[] ForEach<T>(Design design, Func<ModelMaker, ModelVariant, T> work)
    {
        var clips = ClipReader.ReadAll(Path.Combine(design.Folder, "clips"));
        var byAge = Enumerable.Range(0, Cast.Ages)
            .Select(age => RecipeReader.ReadAll(Path.Combine(design.Folder, "models"), age))
            .ToArray();
        var variants = Cast.Read(design, byAge[0]);
        var results = new T[variants.Count];
        var mistakes = new string?[variants.Count];
        Parallel.For(0, variants.Count, i =>
        {
            try { results[i] = work(new(byAge[variants[i].Age], clips), variants[i]); }
            catch (ContentException e) { mistakes[i] = e.Message; }
        });
        var found = mistakes.OfType<string>().Distinct().ToList();
        return found.Count == 0 ? results : throw new ContentException(string.Join('\n', found));
    }

    /// <summary>Returns a hash of all authored files that models depend on and of the code that builds them.</summary>
    static string Fingerprint(string content)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(Build.HashSources("src/Content/Models", "src/Engine/Models")));
        string[] folders = [Path.Combine(content, "models"), Path.Combine(content, "clips")];
        foreach (var path in folders
            .SelectMany(f => Directory.EnumerateFiles(f, "*", SearchOption.AllDirectories))
            .Order(StringComparer.Ordinal)
            .Append(Path.Combine(content, "design/monsters.csv"))
            .Append(Path.Combine(content, "design/summoners.csv"))
            .Append(Path.Combine(content, "design/dialog.csv")))
        {
            hash.AppendData(Encoding.UTF8.GetBytes(path));
            hash.AppendData(File.ReadAllBytes(path));
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}
