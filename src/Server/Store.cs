/*
 * Keeps documents as blobs in one SQLite table, with one row for each pair of kind and owner. The
 * constructor locks the file, creates the table if needed and prepares three commands, which later
 * calls reuse by filling in new parameter values. Because those commands and the connection are
 * shared, calls must not overlap.
 */
using Microsoft.Data.Sqlite;

namespace Server;

/// <summary>The server's file: documents, each under its kind and its owner.</summary>
sealed class Store : IDisposable
{
    readonly SqliteConnection file;
    readonly SqliteCommand read, list, write;

    const int Busy = 5;

    /// <exception cref="IOException">Another server uses the file.</exception>
    public Store(string path)
    {
        // Without pooling, disposing the connection really closes the file and releases its lock.
        // The short timeout, in seconds, makes a second server give up soon.
        file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        file.Open();
        try
        {
            // a second server would not see what this one keeps in memory
            Command("PRAGMA locking_mode = EXCLUSIVE").ExecuteNonQuery();
            // Switching the journal has to access the file, so a lock held by another server shows
            // up here as Busy.
            Command("PRAGMA journal_mode = WAL").ExecuteNonQuery();
        }
        catch (SqliteException fault) when (fault.SqliteErrorCode == Busy)
        {
            file.Dispose();
            throw new IOException($"another server is using {path}", fault);
        }
        Command("PRAGMA synchronous = NORMAL").ExecuteNonQuery();
        Command("CREATE TABLE IF NOT EXISTS document (kind TEXT NOT NULL, owner INTEGER NOT NULL, body BLOB NOT NULL, PRIMARY KEY (kind, owner))").ExecuteNonQuery();
        read = Command("SELECT body FROM document WHERE kind = $kind AND owner = $owner", "$kind", "$owner");
        list = Command("SELECT owner, body FROM document WHERE kind = $kind", "$kind");
        write = Command("INSERT INTO document VALUES ($kind, $owner, $body) ON CONFLICT DO UPDATE SET body = excluded.body", "$kind", "$owner", "$body");
    }

    SqliteCommand Command(string text, params string[] parameters)
    {
        var command = file.CreateCommand();
        command.CommandText = text;
        foreach (var name in parameters) command.Parameters.Add(new SqliteParameter { ParameterName = name });
        return command;
    }

    /// <summary>
    /// Values are matched by position, so they must come in the order in which the names were
    /// passed to Command.
    /// </summary>
    static SqliteCommand With(SqliteCommand command, params ReadOnlySpan<object> values)
    {
        for (int i = 0; i < values.Length; i++) command.Parameters[i].Value = values[i];
        return command;
    }

    /// <summary>
    /// Null means that there is no such row, since the body column cannot be null.
    /// </summary>
    public byte[]? Read(string kind, long owner) => (byte[]?)With(read, kind, owner).ExecuteScalar();

    public List<(long Owner, byte[] Body)> ReadAll(string kind)
    {
        var rows = new List<(long, byte[])>();
        using var reader = With(list, kind).ExecuteReader();
        while (reader.Read()) rows.Add((reader.GetInt64(0), reader.GetFieldValue<byte[]>(1)));
        return rows;
    }

    /// <summary>Writes all of them or none.</summary>
    public void Write(IEnumerable<(string Kind, long Owner, byte[] Body)> documents)
    {
        using var transaction = file.BeginTransaction();
        // The library refuses a command whose transaction is not the connection's open one. If
        // anything throws before Commit, disposing the transaction rolls back.
        write.Transaction = transaction;
        foreach (var (kind, owner, body) in documents) With(write, kind, owner, body).ExecuteNonQuery();
        transaction.Commit();
    }

    public void Dispose()
    {
        read.Dispose();
        list.Dispose();
        write.Dispose();
        file.Dispose();
    }
}
