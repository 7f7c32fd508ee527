using System.Security.Cryptography;
using System.Text;
using Engine.Models;

namespace Content.Models;

/// <summary>Makes all models into one file, unless nothing they are made from has changed.</summary>
static class ModelsBuild
{
    public static bool Run(Build build)
    {
        string store = Path.Combine(build.Output, "models.bin");
        string mark = store + ".made-from";
        var now = Fingerprint(build.Content);
        if (File.Exists(store) && File.Exists(mark) && File.ReadAllText(mark) == now) return false;

        var models = Make(build.Design);
        Directory.CreateDirectory(build.Output);
        File.Delete(store); // a game that runs goes on reading the old one
        using (var stream = File.Create(store)) ModelStore.Write(stream, models);
        File.WriteAllText(mark, now);
        return true;
    }

    public static Model[] Make(Design design) => ForEach(design, static (maker, order) => maker.Make(order));

    /// <summary>Does something with every model to make, on all cores.</summary>
    public static T[] ForEach<T>(Design design, Func<ModelMaker, Order, T> work)
    {
        var clips = ClipReader.ReadAll(Path.Combine(design.Folder, "clips"));
        var byAge = Enumerable.Range(0, Cast.Ages)
            .Select(age => RecipeReader.ReadAll(Path.Combine(design.Folder, "models"), age))
            .ToArray();
        var orders = Cast.Read(design, byAge[0]);
        var results = new T[orders.Count];
        var mistakes = new string?[orders.Count];
        Parallel.For(0, orders.Count, i =>
        {
            try { results[i] = work(new(byAge[orders[i].Age], clips), orders[i]); }
            catch (ContentException e) { mistakes[i] = e.Message; }
        });
        var found = mistakes.OfType<string>().Distinct().ToList();
        return found.Count == 0 ? results : throw new ContentException(string.Join('\n', found));
    }

    /// <summary>Changes with every authored file and with the code that shapes them.</summary>
    static string Fingerprint(string content)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(Build.CodeState("src/Content/Models", "src/Engine/Models")));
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
