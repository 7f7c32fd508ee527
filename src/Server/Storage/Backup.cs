using Engine;
using Game;

namespace Server;

/// <summary>Two backups of the database, made when it was intact: the latest one and an older one.</summary>
static class Backup
{
    static readonly TimeSpan rotationInterval = TimeSpan.FromDays(1);

    public static string Latest(string file) => file + ".copy";
    static string Older(string file) => file + ".older-copy";

    static IEnumerable<string> All(string file) => new[] { Latest(file), Older(file) }.Where(File.Exists);

    /// <summary>Creates the exception for a damaged database, which tells the user how to restore a backup.</summary>
    public static DamagedException Damaged(string file, string reason)
    {
        string backupTime = All(file).FirstOrDefault() is { } copy
            ? Player.FormatTime(File.GetLastWriteTime(copy))
            : "";
        string advice = backupTime != ""
            ? CommonUtil.ByLanguage($"--restore를 붙여 시작하면 {backupTime}에 만든 백업으로 돌아가요.",
                $"Start with --restore to go back to its backup of {backupTime}.")
            : CommonUtil.ByLanguage("백업은 없어요. 새로 시작하려면 파일을 다른 곳으로 옮기세요.",
                "It has no backup. To start over, move it somewhere else.");
        return new(CommonUtil.ByLanguage($"{file} 파일이 손상됐어요.", $"{file} is damaged ({reason}).") + " " + advice);
    }

    /// <summary>
    /// Makes a new copy the latest backup. The previous one becomes the older one if that is more than a day older,
    /// otherwise it is overwritten.
    /// </summary>
    public static void Rotate(string file, string copy)
    {
        // the absolute difference, because a clock that was ahead may have dated the older one in the future
        var difference = File.GetLastWriteTime(Latest(file)) - File.GetLastWriteTime(Older(file));
        if (File.Exists(Latest(file)) && difference.Duration() > rotationInterval)
            File.Move(Latest(file), Older(file), true);
        File.Move(copy, Latest(file), true);
    }

    /// <summary>
    /// Replaces a database that cannot be used with its latest intact backup, and renames the damaged file. A file
    /// that can be used is kept: the next start repairs single documents. Returns a message for the user.
    /// </summary>
    public static string Restore(string file)
    {
        bool hasCopy = All(file).Any();
        if (hasCopy || File.Exists(file)) // otherwise this would create an empty file
            try
            {
                using var store = new Store(file);
                store.CheckAll();
                return CommonUtil.ByLanguage($"{file} 파일은 쓸 수 있는 상태라 그대로 뒀어요.",
                    $"{file} can be used and was left as it is.");
            }
            catch (DamagedException) { }
        if (!hasCopy)
            throw new FileNotFoundException(CommonUtil.ByLanguage($"{file} 파일의 백업이 없어요.", $"there is no backup of {file}."));
        var quarantined = Files.Quarantine(file);
        if (File.Exists(file + "-wal")) File.Move(file + "-wal", quarantined + "-wal");
        List<string> damaged = [];
        foreach (var copy in All(file))
        {
            File.Copy(copy, file);
            if (TryOpen(file, static store => store.CheckAll()))
            {
                // otherwise the next backup would replace the older, intact copy with a damaged one
                damaged.ForEach(static copy => Files.Quarantine(copy));
                string backupTime = Player.FormatTime(File.GetLastWriteTime(copy));
                return CommonUtil.ByLanguage($"{file} 파일을 {backupTime}에 만든 백업으로 되돌렸어요.",
                    $"{file} was restored from its backup of {backupTime}.");
            }
            File.Delete(file);
            damaged.Add(copy);
        }
        File.Move(quarantined, file);
        throw new IOException(CommonUtil.ByLanguage($"{file} 파일은 그대로 뒀어요. 백업도 손상됐거든요. 새로 시작하려면 모두 다른 곳으로 옮기세요.",
            $"{file} was left as it is, because its backups are damaged too. To start over, move them all somewhere else."));
    }

    /// <summary>Looks for documents in the backups. Returns each from the latest backup that has it intact.</summary>
    public static List<(string Kind, long Owner, byte[] Body)> FindDocuments(
        string file, List<(string Kind, long Owner)> wanted)
    {
        List<(string Kind, long Owner, byte[] Body)> found = [];
        foreach (var copy in All(file))
        {
            var missing = wanted.Except(found.Select(static one => (one.Kind, one.Owner))).ToList();
            if (missing.Count == 0) break;
            var backupTime = File.GetLastWriteTime(copy);
            TryOpen(copy, store => found.AddRange(
                from one in missing
                let saved = store.Read(one.Kind, one.Owner)
                where saved is { IsIntact: true }
                select (one.Kind, one.Owner, saved.Value.Body)));
            File.SetLastWriteTime(copy, backupTime); // opening the file has changed it
        }
        return found;
    }

    /// <summary>Opens a backup and does something with it. Returns false if it cannot be used.</summary>
    static bool TryOpen(string file, Action<Store> work)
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
