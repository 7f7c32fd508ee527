using System.Security.Cryptography;
using System.Text;
using Game;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>The server's file: documents, each under its kind and its owner. What goes wrong is an IOException that names it.</summary>
sealed class Store : IDisposable
{
    const int Malformed = 1, Busy = 5, ReadOnly = 8, Unwritable = 10, Corrupt = 11, NotADatabase = 26;

    const long Large = 1 << 27;

    /// <summary>One page in so many may stay free.</summary>
    const int FreeShare = 4;

    readonly SqliteConnection file;
    SqliteCommand? read, write;

    public string Path { get; }

    /// <summary>
    /// It holds so much that nobody would wait for it to be read through at each start. Its documents still have their
    /// checksums.
    /// </summary>
    public bool IsLarge => Using(() => (Number("page_count") - Number("freelist_count")) * Number("page_size")) > Large;

    long Number(string pragma) => (long)Ask("PRAGMA " + pragma)!;

    /// <summary>An earlier version wrote it.</summary>
    public bool IsUpgraded { get; private set; }

    /// <summary>Nothing has changed since the last copy.</summary>
    public bool IsCopied { get; private set; }

    public Store(string path)
    {
        Path = path;
        file = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = path, Pooling = false, DefaultTimeout = 1,
        }.ToString());
        try { Using(Open); }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    void Open()
    {
        file.Open();
        file.CreateFunction("checksum", (string kind, long owner, byte[] body) => Checksum(kind, owner, body), isDeterministic: true);
        file.CreateFunction("digest", (string text) => Digest.Of(text), isDeterministic: true);
        file.CreateFunction("signpost", (string text) => Signpost.Of(text), isDeterministic: true);
        // a second server would not see what this one keeps in memory
        Ask("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
        if (!IsLarge) Check();
        long version = Number("user_version");
        if (version < 0) throw Backup.Damaged(Path, "its version makes no sense");
        if (version > Versions.Steps.Length)
            throw new IOException(CommonUtil.ByLanguage($"{Path} 파일은 더 새로운 로라즈가 쓴 것이에요. 이 로라즈를 업데이트해 주세요.",
                $"{Path} was written by a newer Roraz. Please update this one."));
        IsUpgraded = version < Versions.Steps.Length;
        IsCopied = !IsUpgraded && Ask("PRAGMA application_id") is 1L && File.Exists(Backup.Of(Path));
        // written at each start, so that a file which takes no changes shows at once
        Ask($"BEGIN; {string.Join(';', Versions.Steps[(int)version..])}; PRAGMA user_version = {Versions.Steps.Length}; {Mark(IsCopied)}; COMMIT");
        if (IsEmpty && File.Exists(Backup.Of(Path))) throw Backup.Damaged(Path, "it is empty or gone");
    }

    /// <summary>The file itself knows whether it has been copied since its last change.</summary>
    static string Mark(bool isCopied) => $"PRAGMA application_id = {(isCopied ? 1 : 0)}";

    void Check()
    {
        if (Ask("PRAGMA integrity_check(1)") is not "ok") throw Backup.Damaged(Path, "its pages do not fit together");
    }

    /// <summary>
    /// Reads the whole file, holds each document against its checksum, and names those that are damaged. One that is no
    /// loss is let go.
    /// </summary>
    public List<(string Kind, long Owner)> CheckAll() => Using(() =>
    {
        Check();
        List<(string Kind, long Owner)> damaged = [];
        using (var list = Command("SELECT kind, owner FROM document WHERE sum <> checksum(kind, owner, CAST(body AS BLOB))", 0))
        using (var reader = list.ExecuteReader())
            while (reader.Read()) damaged.Add((reader.GetString(0), reader.GetInt64(1)));
        var noLoss = damaged.FindAll(static one =>
            StoredAttribute.Classes.TryGetValue(one.Kind, out var type) && StoredAttribute.BeginsAnew(type));
        foreach (var (kind, owner) in noLoss) Ask("DELETE FROM document WHERE kind = $1 AND owner = $2", kind, owner);
        return damaged.Except(noLoss).ToList();
    });

    /// <summary>Accounts of which something is there, but not who they are.</summary>
    public List<long> AccountsWithoutProfile() => Owners("""
        SELECT DISTINCT owner FROM document WHERE owner > 0 AND kind <> 'signpost'
            AND owner NOT IN (SELECT owner FROM document WHERE kind = 'profile')
        """, []);

    public bool IsEmpty => Using(() => Ask("SELECT 1 FROM document LIMIT 1")) == null;

    void Using(Action work) => Using(() => { work(); return 0; });

    T Using<T>(Func<T> work)
    {
        try { return work(); }
        catch (SqliteException fault)
        {
            var reason = SQLitePCL.raw.sqlite3_errstr(fault.SqliteErrorCode).utf8_to_string();
            throw fault.SqliteErrorCode switch
            {
                Busy => new InUseException(Path),
                Malformed or Corrupt or NotADatabase => Backup.Damaged(Path, reason),
                ReadOnly => new IOException(CommonUtil.ByLanguage($"{Path} 파일이나 폴더에 쓸 수 없어요.", $"{Path} or its folder is read-only.")),
                Unwritable when new FileInfo(Path).IsReadOnly =>
                    new IOException(CommonUtil.ByLanguage($"{Path} 파일에 쓸 수 없어요.", $"{Path} is read-only.")),
                _ => new IOException(CommonUtil.ByLanguage($"{Path} 파일을 쓰지 못해요({reason}).", $"{Path} cannot be used ({reason}).")),
            };
        }
    }

    object? Ask(string text, params ReadOnlySpan<object> values)
    {
        using var command = Command(text, values.Length);
        return With(command, values).ExecuteScalar();
    }

    /// <summary>A command whose values are called $1, $2 and so on.</summary>
    SqliteCommand Command(string text, int values)
    {
        var command = file.CreateCommand();
        command.CommandText = text;
        for (int i = 1; i <= values; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"${i}" });
        return command;
    }

    static SqliteCommand With(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }

    static long Checksum(string kind, long owner, byte[] body) =>
        BitConverter.ToInt64(SHA256.HashData([.. Encoding.UTF8.GetBytes($"{kind} {owner} "), .. body]));

    public Saved? Read(string kind, long owner) => Using(() =>
    {
        read ??= Command("SELECT CAST(body AS BLOB), sum FROM document WHERE kind = $1 AND owner = $2", 2);
        using var reader = With(read, kind, owner).ExecuteReader();
        return reader.Read() ? Saved(reader, kind, owner) : (Saved?)null;
    });

    public void ReadAll(string kind, Action<long, Saved> take) => Using(() =>
    {
        using var list = Command("SELECT CAST(body AS BLOB), sum, owner FROM document WHERE kind = $1", 1);
        using var reader = With(list, kind).ExecuteReader();
        while (reader.Read()) take(reader.GetInt64(2), Saved(reader, kind, reader.GetInt64(2)));
    });

    public List<long> Owners(string kind) => Owners("SELECT owner FROM document WHERE kind = $1", [kind]);

    List<long> Owners(string text, object[] values) => Using(() =>
    {
        List<long> owners = [];
        using var list = Command(text, values.Length);
        using var reader = With(list, values).ExecuteReader();
        while (reader.Read()) owners.Add(reader.GetInt64(0));
        return owners;
    });

    static Saved Saved(SqliteDataReader row, string kind, long owner) =>
        row.GetFieldValue<byte[]>(0) is var body ? new(body, row.GetInt64(1) == Checksum(kind, owner, body)) : default;

    /// <summary>Writes all of them or none.</summary>
    public void Write(IEnumerable<(string Kind, long Owner, byte[] Body)> documents) => Using(() =>
    {
        write ??= Command("INSERT INTO document VALUES ($1, $2, $3, $4)"
            + " ON CONFLICT DO UPDATE SET body = excluded.body, sum = excluded.sum", 4);
        using var transaction = file.BeginTransaction();
        write.Transaction = transaction;
        foreach (var (kind, owner, body) in documents) With(write, kind, owner, body, Checksum(kind, owner, body)).ExecuteNonQuery();
        if (IsCopied) Ask(Mark(false));
        transaction.Commit();
        IsCopied = false;
    });

    /// <summary>Makes a new backup, or leaves the old one. If much of the file has become free, it shrinks.</summary>
    public void Copy() => Using(() =>
    {
        var unfinished = Backup.Of(Path) + ".new";
        File.Delete(unfinished);
        try
        {
            Ask("VACUUM INTO $1", unfinished);
            Backup.Take(Path, unfinished);
        }
        finally { File.Delete(unfinished); }
        Ask(Mark(true));
        IsCopied = true;
        if (Number("freelist_count") * FreeShare < Number("page_count")) return;
        Ask("VACUUM");
        Ask("PRAGMA wal_checkpoint(TRUNCATE)");
    });

    public void Dispose()
    {
        read?.Dispose();
        write?.Dispose();
        file.Dispose();
    }
}
