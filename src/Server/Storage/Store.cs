using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>The server's file: documents, each under its kind and its owner. What goes wrong is an IOException that names it.</summary>
sealed class Store : IDisposable
{
    const int Malformed = 1, Busy = 5, Corrupt = 11, NotADatabase = 26;

    readonly SqliteConnection file;
    SqliteCommand? read, write;

    public string Path { get; }

    public Store(string path)
    {
        Path = path;
        file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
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
        // a second server would not see what this one keeps in memory
        Ask("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
        Check();
        long version = (long)Ask("PRAGMA user_version")!;
        if (version < 0 || version > Versions.Steps.Length) throw Backup.Damaged(Path, "or else written by a newer Roraz");
        // written at each start, so that a file which takes no changes shows at once
        Ask($"BEGIN; {string.Join(';', Versions.Steps[(int)version..])}; PRAGMA user_version = {Versions.Steps.Length}; COMMIT");
        if (IsEmpty && File.Exists(Backup.Of(Path))) throw Backup.Damaged(Path, "it is empty or gone");
    }

    void Check()
    {
        if (Ask("PRAGMA integrity_check(1)") is not "ok") throw Backup.Damaged(Path, "its pages do not fit together");
    }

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
                _ => new IOException($"{Path} cannot be used ({reason})."),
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

    public byte[]? Read(string kind, long owner) => Using(() =>
        (byte[]?)With(read ??= Command("SELECT CAST(body AS BLOB) FROM document WHERE kind = $1 AND owner = $2", 2), kind, owner).ExecuteScalar());

    public void ReadAll(string kind, Action<long, byte[]> take) => Using(() =>
    {
        using var list = Command("SELECT owner, CAST(body AS BLOB) FROM document WHERE kind = $1", 1);
        using var reader = With(list, kind).ExecuteReader();
        while (reader.Read()) take(reader.GetInt64(0), reader.GetFieldValue<byte[]>(1));
    });

    /// <summary>Writes all of them or none.</summary>
    public void Write(IEnumerable<(string Kind, long Owner, byte[] Body)> documents) => Using(() =>
    {
        write ??= Command("INSERT INTO document VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET body = excluded.body", 3);
        using var transaction = file.BeginTransaction();
        write.Transaction = transaction;
        foreach (var (kind, owner, body) in documents) With(write, kind, owner, body).ExecuteNonQuery();
        transaction.Commit();
    });

    /// <summary>Replaces the backup as a whole, or leaves the old one.</summary>
    public void Copy() => Using(() =>
    {
        Check();
        var unfinished = Backup.Of(Path) + ".new";
        File.Delete(unfinished);
        try
        {
            Ask("VACUUM INTO $1", unfinished);
            File.Move(unfinished, Backup.Of(Path), true);
        }
        finally { File.Delete(unfinished); }
    });

    public void Dispose()
    {
        read?.Dispose();
        write?.Dispose();
        file.Dispose();
    }
}
