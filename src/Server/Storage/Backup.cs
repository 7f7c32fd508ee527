using Engine;

namespace Server;

/// <summary>Two copies of the server's file from when it was found sound: the latest, and an older one.</summary>
static class Backup
{
    static readonly TimeSpan apart = TimeSpan.FromDays(1);

    public static string Of(string file) => file + ".copy";
    static string Older(string file) => file + ".older-copy";

    static IEnumerable<string> All(string file) => new[] { Of(file), Older(file) }.Where(File.Exists);

    /// <summary>The sentence for a damaged file, with the way back when there is one.</summary>
    public static DamagedException Damaged(string file, string what) => new($"{file} is damaged ({what})." + (All(file).FirstOrDefault() is { } copy
        ? $" Start with --restore to go back to its copy of {Player.Text(File.GetLastWriteTime(copy))}."
        : " There is no copy of it; move it away to begin anew."));

    /// <summary>Takes a new copy in. Once a day the last one takes the place of the older one.</summary>
    public static void Take(string file, string copy)
    {
        if (File.Exists(Of(file)) && File.GetLastWriteTime(Of(file)) - File.GetLastWriteTime(Older(file)) > apart) File.Move(Of(file), Older(file), true);
        File.Move(copy, Of(file), true);
    }

    /// <summary>Puts the latest sound copy in the file's place. The file is set aside.</summary>
    public static void Restore(string file)
    {
        if (!All(file).Any()) throw new FileNotFoundException($"there is no copy of {file}.");
        try { new Store(file).Dispose(); }
        catch (IOException fault) when (fault is not InUseException) { }
        var aside = Device.SetAside(file);
        if (File.Exists(file + "-wal")) File.Move(file + "-wal", aside + "-wal");
        List<string> damaged = [];
        foreach (var copy in All(file))
        {
            File.Copy(copy, file);
            if (Try(file, store => store.CheckAll()))
            {
                damaged.ForEach(static copy => Device.SetAside(copy)); // or one would take the place of the sound one
                return;
            }
            File.Delete(file);
            damaged.Add(copy);
        }
        File.Move(aside, file);
        throw new IOException($"{file} stays as it is: its copies are damaged too. Move it and them away to begin anew.");
    }

    /// <summary>A document as the latest copy has it in which it can be read.</summary>
    public static byte[]? Find(string file, string kind, long owner)
    {
        foreach (var copy in All(file))
        {
            Saved? saved = null;
            if (Try(copy, store => saved = store.Read(kind, owner)) && saved is { IsSound: true } sound) return sound.Body;
        }
        return null;
    }

    static bool Try(string file, Action<Store> work)
    {
        try
        {
            using var store = new Store(file);
            work(store);
            return true;
        }
        catch (IOException) { return false; }
    }
}

sealed class DamagedException(string sentence) : IOException(sentence);

sealed class InUseException(string file) : IOException($"another server is using {file}.");
