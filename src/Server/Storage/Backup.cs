using Engine;
using Game;

namespace Server;

/// <summary>Two copies of the server's file from when it was found sound: the latest, and an older one.</summary>
static class Backup
{
    static readonly TimeSpan apart = TimeSpan.FromDays(1);

    public static string Of(string file) => file + ".copy";
    static string Older(string file) => file + ".older-copy";

    static IEnumerable<string> All(string file) => new[] { Of(file), Older(file) }.Where(File.Exists);

    /// <summary>The sentence for a damaged file, with the way back when there is one.</summary>
    public static DamagedException Damaged(string file, string what)
    {
        string copied = All(file).FirstOrDefault() is { } copy ? Player.Text(File.GetLastWriteTime(copy)) : "";
        return new(CommonUtil.ByLanguage($"{file} 파일이 손상됐거나 더 새로운 로라즈가 쓴 것이에요.", $"{file} is damaged ({what}).") + " " + (copied != ""
            ? CommonUtil.ByLanguage($"--restore를 붙여 시작하면 {copied}의 사본으로 돌아가요.", $"Start with --restore to go back to its copy of {copied}.")
            : CommonUtil.ByLanguage("사본은 없어요. 새로 시작하려면 파일을 다른 곳으로 옮기세요.", "There is no copy of it; move it away to begin anew.")));
    }

    /// <summary>Takes a new copy in. Once a day the last one takes the place of the older one.</summary>
    public static void Take(string file, string copy)
    {
        if (File.Exists(Of(file)) && File.GetLastWriteTime(Of(file)) - File.GetLastWriteTime(Older(file)) > apart)
            File.Move(Of(file), Older(file), true);
        File.Move(copy, Of(file), true);
    }

    /// <summary>Puts the latest sound copy in the file's place. The file is set aside.</summary>
    public static void Restore(string file)
    {
        if (!All(file).Any()) throw new FileNotFoundException($"there is no copy of {file}.");
        try { new Store(file).Dispose(); }
        catch (IOException fault) when (fault is not InUseException) { }
        var aside = Files.SetAside(file);
        if (File.Exists(file + "-wal")) File.Move(file + "-wal", aside + "-wal");
        List<string> damaged = [];
        foreach (var copy in All(file))
        {
            File.Copy(copy, file);
            if (Try(file, store => store.CheckAll()))
            {
                damaged.ForEach(static copy => Files.SetAside(copy)); // or one would take the place of the sound one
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

sealed class InUseException(string file) : IOException(CommonUtil.ByLanguage($"다른 서버가 {file} 파일을 쓰고 있어요.",
    $"another server is using {file}."));
