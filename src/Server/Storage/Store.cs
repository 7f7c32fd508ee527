using System.Security.Cryptography;
using System.Text;
using Game;
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>
/// The SQLite database: one JSON document per kind and owner. SQLite errors are thrown as IOExceptions with a message
/// for the user.
/// </summary>
sealed class Store : IDisposable
{
    const int SQLITE_ERROR = 1, SQLITE_BUSY = 5, SQLITE_READONLY = 8, SQLITE_IOERR = 10, SQLITE_CORRUPT = 11,
        SQLITE_NOTADB = 26;

    const long LargeFileSize = 1 << 27;

    /// <summary>The file is compacted when at least one in this many of its pages is free.</summary>
    const int FreePageRatio = 4;

    readonly SqliteConnection file;
    SqliteCommand? read, write;

    public string Path { get; }

    /// <summary>
    /// True if the database is too large to be checked as a whole at each start. Each document is still checked when
    /// it is read, by its checksum.
    /// </summary>
    public bool IsLarge => TranslateErrors(() => (ReadPragma("page_count") - ReadPragma("freelist_count"))
        * ReadPragma("page_size")) > LargeFileSize;

    long ReadPragma(string pragma) => (long)Execute("PRAGMA " + pragma)!;

    /// <summary>True if opening has migrated it from an earlier version, or has just created it.</summary>
    public bool IsMigrated { get; private set; }

    /// <summary>True if nothing has changed since the last backup.</summary>
    public bool IsBackedUp { get; private set; }

    public Store(string path)
    {
        Path = path;
        file = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = path, Pooling = false, DefaultTimeout = 1,
        }.ToString());
        try { TranslateErrors(Open); }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    void Open()
    {
        file.Open();
        // SQL functions: all for the migrations in Versions, and checksum also for CheckAll
        file.CreateFunction("checksum", (string kind, long owner, byte[] body) => Checksum(kind, owner, body),
            isDeterministic: true);
        file.CreateFunction("digest", (string text) => Digest.Of(text), isDeterministic: true);
        file.CreateFunction("signpost", (string text) => AccountIndex.KeyOf(text), isDeterministic: true);
        // exclusive, because a second server would not see what this one caches
        Execute("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
        if (!IsLarge) Check();
        long version = ReadPragma("user_version");
        if (version < 0) throw Backup.Damaged(Path, "its version number is invalid");
        if (version > Versions.Steps.Length)
            throw new IOException(CommonUtil.ByLanguage($"{Path} 파일은 더 새로운 버전에서 저장됐어요. 로라즈를 업데이트해 주세요.",
                $"{Path} was written by a newer version of Roraz. Please update this one."));
        IsMigrated = version < Versions.Steps.Length;
        IsBackedUp = !IsMigrated && Execute("PRAGMA application_id") is 1L && File.Exists(Backup.Latest(Path));
        // writes even if nothing is new, so that a read-only file is noticed at the start
        string migrations = string.Join(';', Versions.Steps[(int)version..]);
        string newVersion = $"PRAGMA user_version = {Versions.Steps.Length}";
        Execute($"BEGIN; {migrations}; {newVersion}; {BackupFlag(IsBackedUp)}; COMMIT");
        if (IsEmpty && File.Exists(Backup.Latest(Path))) throw Backup.Damaged(Path, "it is empty or missing");
    }

    /// <summary>The SQL that notes in the file itself whether the last backup is up to date.</summary>
    static string BackupFlag(bool isBackedUp) => $"PRAGMA application_id = {(isBackedUp ? 1 : 0)}";

    void Check()
    {
        if (Execute("PRAGMA integrity_check(1)") is not "ok")
            throw Backup.Damaged(Path, "it fails the integrity check");
    }

    /// <summary>
    /// Checks the whole file and returns the documents whose checksum is wrong. Those that may start empty are deleted
    /// instead; see <see cref="StoredAttribute.CanDiscard"/>.
    /// </summary>
    public List<(string Kind, long Owner)> CheckAll() => TranslateErrors(() =>
    {
        Check();
        List<(string Kind, long Owner)> damaged = [];
        using (var list = CreateCommand(
            "SELECT kind, owner FROM document WHERE sum <> checksum(kind, owner, CAST(body AS BLOB))", 0))
        using (var reader = list.ExecuteReader())
            while (reader.Read()) damaged.Add((reader.GetString(0), reader.GetInt64(1)));
        var expendable = damaged.FindAll(static one =>
            StoredAttribute.Classes.TryGetValue(one.Kind, out var type) && StoredAttribute.CanDiscard(type));
        foreach (var (kind, owner) in expendable)
            Execute("DELETE FROM document WHERE kind = $1 AND owner = $2", kind, owner);
        return damaged.Except(expendable).ToList();
    });

    /// <summary>Accounts that have other documents, but have lost their profile. Signposts belong to none.</summary>
    public List<long> AccountsWithoutProfile() => Owners("""
        SELECT DISTINCT owner FROM document WHERE owner > 0 AND kind <> 'signpost'
            AND owner NOT IN (SELECT owner FROM document WHERE kind = 'profile')
        """, []);

    public bool IsEmpty => TranslateErrors(() => Execute("SELECT 1 FROM document LIMIT 1")) == null;

    void TranslateErrors(Action work) => TranslateErrors(() => { work(); return 0; });

    T TranslateErrors<T>(Func<T> work)
    {
        try { return work(); }
        catch (SqliteException exception)
        {
            var reason = SQLitePCL.raw.sqlite3_errstr(exception.SqliteErrorCode).utf8_to_string();
            throw exception.SqliteErrorCode switch
            {
                SQLITE_BUSY => new InUseException(Path),
                SQLITE_ERROR or SQLITE_CORRUPT or SQLITE_NOTADB => Backup.Damaged(Path, reason),
                SQLITE_READONLY => new IOException(CommonUtil.ByLanguage($"{Path} 파일이나 폴더에 쓸 수 없어요.",
                    $"{Path} or its folder is read-only.")),
                SQLITE_IOERR when new FileInfo(Path).IsReadOnly =>
                    new IOException(CommonUtil.ByLanguage($"{Path} 파일에 쓸 수 없어요.", $"{Path} is read-only.")),
                _ => new IOException(CommonUtil.ByLanguage($"{Path} 파일을 사용할 수 없어요({reason}).", $"{Path} cannot be used ({reason}).")),
            };
        }
    }

    object? Execute(string text, params ReadOnlySpan<object> values)
    {
        using var command = CreateCommand(text, values.Length);
        return Bind(command, values).ExecuteScalar();
    }

    /// <summary>Creates a command with this many parameters, named $1, $2 and so on.</summary>
    SqliteCommand CreateCommand(string text, int values)
    {
        var command = file.CreateCommand();
        command.CommandText = text;
        for (int i = 1; i <= values; i++) command.Parameters.Add(new SqliteParameter { ParameterName = $"${i}" });
        return command;
    }

    static SqliteCommand Bind(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }

    static long Checksum(string kind, long owner, byte[] body) =>
        BitConverter.ToInt64(SHA256.HashData([.. Encoding.UTF8.GetBytes($"{kind} {owner} "), .. body]));

    public SavedJson? Read(string kind, long owner) => TranslateErrors(() =>
    {
        read ??= CreateCommand("SELECT CAST(body AS BLOB), sum FROM document WHERE kind = $1 AND owner = $2", 2);
        using var reader = Bind(read, kind, owner).ExecuteReader();
        return reader.Read() ? ReadRow(reader, kind, owner) : (SavedJson?)null;
    });

    public void ReadAll(string kind, Action<long, SavedJson> callback) => TranslateErrors(() =>
    {
        using var list = CreateCommand("SELECT CAST(body AS BLOB), sum, owner FROM document WHERE kind = $1", 1);
        using var reader = Bind(list, kind).ExecuteReader();
        while (reader.Read()) callback(reader.GetInt64(2), ReadRow(reader, kind, reader.GetInt64(2)));
    });

    public List<long> Owners(string kind) => Owners("SELECT owner FROM document WHERE kind = $1", [kind]);

    List<long> Owners(string text, object[] values) => TranslateErrors(() =>
    {
        List<long> owners = [];
        using var list = CreateCommand(text, values.Length);
        using var reader = Bind(list, values).ExecuteReader();
        while (reader.Read()) owners.Add(reader.GetInt64(0));
        return owners;
    });

    static SavedJson ReadRow(SqliteDataReader row, string kind, long owner)
    {
        var body = row.GetFieldValue<byte[]>(0);
        return new(body, row.GetInt64(1) == Checksum(kind, owner, body));
    }

    /// <summary>Writes documents in one transaction: all of them or none.</summary>
    public void Write(IEnumerable<(string Kind, long Owner, byte[] Body)> documents) => TranslateErrors(() =>
    {
        write ??= CreateCommand("INSERT INTO document VALUES ($1, $2, $3, $4)"
            + " ON CONFLICT DO UPDATE SET body = excluded.body, sum = excluded.sum", 4);
        using var transaction = file.BeginTransaction();
        write.Transaction = transaction;
        foreach (var (kind, owner, body) in documents)
            Bind(write, kind, owner, body, Checksum(kind, owner, body)).ExecuteNonQuery();
        if (IsBackedUp) Execute(BackupFlag(false));
        transaction.Commit();
        IsBackedUp = false;
    });

    /// <summary>Makes a new backup; if that fails, the last one stays. Then compacts the file if needed.</summary>
    public void MakeBackup() => TranslateErrors(() =>
    {
        var unfinished = Backup.Latest(Path) + ".new";
        File.Delete(unfinished);
        try
        {
            Execute("VACUUM INTO $1", unfinished);
            Backup.Rotate(Path, unfinished);
        }
        finally { File.Delete(unfinished); }
        Execute(BackupFlag(true));
        IsBackedUp = true;
        if (ReadPragma("freelist_count") * FreePageRatio < ReadPragma("page_count")) return;
        Execute("VACUUM");
        Execute("PRAGMA wal_checkpoint(TRUNCATE)");
    });

    public void Dispose()
    {
        read?.Dispose();
        write?.Dispose();
        file.Dispose();
    }
}
