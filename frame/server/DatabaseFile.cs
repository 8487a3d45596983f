using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>An SQLite database that restores damaged data from a backup.</summary>
/// <param name="steps">Migrations: SQL that creates the tables or changes them later, with one step for each version.</param>
sealed class DatabaseFile(string path, IReadOnlyList<string> steps, Log log) : IDisposable
{
    /// <summary>SQLite's error codes for a damaged file, and for a file in another format.</summary>
    const int Corrupt = 11, NotADatabase = 26;

    readonly string copy = CopyOf(path), damaged = path + ".damaged", repaired = path + ".repaired";

    SqliteConnection? connection;

    static string CopyOf(string path) => path + ".copy";

    /// <summary>Returns true if both the database and its backup are missing.</summary>
    public static bool IsNew(string path) => !File.Exists(path) && !File.Exists(CopyOf(path));

    public void Dispose() => connection?.Dispose();

    /// <param name="values">Values for the parameters $1, $2 and so on in the SQL.</param>
    public T Do<T>(Func<SqliteCommand, T> run, string sql, params object?[] values)
    {
        try
        {
            return Do(connection ??= Open(), run, sql, values);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            log.Error($"[DatabaseFile] {path} is damaged. It is replaced by a new file with all rows that can still be read from it or its copy. The damaged file is saved as {damaged}. {error.Message}");
            Repair();
            return Do(connection ??= Connect(path), run, sql, values);
        }
    }

    /// <summary>Returns a function that reads all rows of a query's result.</summary>
    public static Func<SqliteCommand, List<T>> Rows<T>(Func<SqliteDataReader, T> read) => command =>
    {
        using var reader = command.ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(reader));
        return rows;
    };

    static T Do<T>(SqliteConnection database, Func<SqliteCommand, T> run, string sql, params object?[] values)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i] ?? DBNull.Value);
        return run(command);
    }

    static void Run(SqliteConnection database, string sql, params object?[] values) => Do(database, command => command.ExecuteNonQuery(), sql, values);

    SqliteConnection Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        // Restores the backup if the file is missing or empty, because SQLite would create a new database instead.
        if (File.Exists(copy) && new FileInfo(path) is not { Exists: true, Length: > 0 }) File.Copy(copy, path, overwrite: true);
        var opened = Connect(path);
        try
        {
            if (Do(opened, command => command.ExecuteScalar(), "PRAGMA quick_check(1)") is not "ok" and var fault) throw new SqliteException($"{fault}", Corrupt);
            Copy(opened);
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    SqliteConnection Connect(string file)
    {
        var opened = new SqliteConnection($"Data Source={file};Pooling=False");
        try
        {
            opened.Open();
            Update(opened);
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    /// <summary>Runs all pending migrations in one transaction. A file from a newer version of the app stays as it is.</summary>
    void Update(SqliteConnection opened)
    {
        var version = (int)(long)Do(opened, command => command.ExecuteScalar(), "PRAGMA user_version")!;
        if (version >= steps.Count) return;
        using var update = opened.BeginTransaction();
        foreach (var step in steps.Skip(version)) Run(opened, step);
        Run(opened, string.Create(null, $"PRAGMA user_version = {steps.Count}"));
        update.Commit();
    }

    /// <summary>Makes a backup of the database. If the disk is full, the previous backup is kept.</summary>
    void Copy(SqliteConnection opened)
    {
        try
        {
            File.Delete(copy + ".new");
            Run(opened, "VACUUM INTO $1", copy + ".new");
            File.Move(copy + ".new", copy, overwrite: true);
        }
        catch (Exception error) when (error is SqliteException { SqliteErrorCode: not Corrupt } or IOException or UnauthorizedAccessException)
        {
            log.Warning($"[DatabaseFile] {path} can't be backed up: {error.Message}");
        }
    }

    /// <summary>Creates a repaired copy of the database, which then replaces the damaged file.</summary>
    void Repair()
    {
        connection?.Dispose();
        connection = null;
        File.Delete(repaired);
        foreach (var source in (string[])[copy, path]) AddRowsOf(source);
        File.Copy(path, damaged, overwrite: true);
        File.Delete(path + "-journal");
        File.Move(repaired, path, overwrite: true);
    }

    void AddRowsOf(string source)
    {
        using var target = Connect(repaired);
        if (!File.Exists(source)) return;
        try
        {
            Run(target, "ATTACH $1 AS source", source);
            foreach (var table in Do(target, Rows(row => row.GetString(0)), "SELECT name FROM main.sqlite_master WHERE type = 'table'")) Add(target, table);
        }
        catch (SqliteException error)
        {
            log.Warning($"[DatabaseFile] {source} can't be read: {error.Message}");
        }
    }

    void Add(SqliteConnection target, string table)
    {
        try
        {
            // The backup may come from an older version of the app, with fewer columns.
            var columns = string.Join(", ", Columns("source").Intersect(Columns("main")));
            Run(target, $"INSERT OR REPLACE INTO main.{table} ({columns}) SELECT {columns} FROM source.{table}");
        }
        catch (SqliteException error)
        {
            log.Warning($"[DatabaseFile] The table {table} can't be restored from the damaged file or its copy: {error.Message}");
        }

        List<string> Columns(string file) => Do(target, Rows(row => row.GetString(0)), "SELECT name FROM pragma_table_info($1, $2)", table, file);
    }
}
