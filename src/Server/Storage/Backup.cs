using Engine;

namespace Server;

/// <summary>The copy of the server's file from the last time that it was found sound.</summary>
static class Backup
{
    public static string Of(string file) => file + ".copy";

    /// <summary>The sentence for a damaged file, with the way back when there is one.</summary>
    public static DamagedException Damaged(string file, string what) => new($"{file} is damaged ({what})." + (File.Exists(Of(file))
        ? $" Start with --restore to go back to its copy of {Player.Text(File.GetLastWriteTime(Of(file)))}."
        : " There is no copy of it; move it away to begin anew."));

    /// <summary>Puts the copy in the file's place. The file is set aside.</summary>
    public static void Restore(string file)
    {
        if (!File.Exists(Of(file))) throw new FileNotFoundException($"there is no copy of {file}.");
        try { new Store(file).Dispose(); }
        catch (IOException fault) when (fault is not InUseException) { }
        var aside = Device.SetAside(file);
        if (File.Exists(file + "-wal")) File.Move(file + "-wal", aside + "-wal");
        File.Copy(Of(file), file);
    }
}

sealed class DamagedException(string sentence) : IOException(sentence);

sealed class InUseException(string file) : IOException($"another server is using {file}.");
