using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>
/// An SQLite file that gets over damage. Each start makes a copy of it; if the file is found damaged, a new one takes its place, with what
/// the copy tells and what the file itself still does.
/// </summary>
/// <param name="steps">What makes the tables, one version after the other.</param>
sealed class DatabaseFile(string path, IReadOnlyList<string> steps, Log log) : IDisposable
{
    /// <summary>SQLite's codes for a damaged file, and for one that was never SQLite's.</summary>
    const int Corrupt = 11, NotADatabase = 26;

    readonly string copy = CopyOf(path), damaged = path + ".damaged", repaired = path + ".repaired";

    SqliteConnection? connection;

    static string CopyOf(string path) => path + ".copy";

    /// <summary>Whether neither the file nor its copy is there yet.</summary>
    public static bool IsNew(string path) => !File.Exists(path) && !File.Exists(CopyOf(path));

    public void Dispose() => connection?.Dispose();

    /// <param name="values">They stand as $1, $2 and so on in the text.</param>
    public T Do<T>(Func<SqliteCommand, T> run, string sql, params object?[] values)
    {
        try
        {
            return Do(connection ??= Open(), run, sql, values);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            log.Error($"[DatabaseFile] {path} is damaged. A new file gets all rows that it and its copy still have; the damaged one is saved as {damaged}. {error.Message}");
            Repair();
            return Do(connection ??= Connect(path), run, sql, values);
        }
    }

    /// <summary>What reads all rows of an answer.</summary>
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
        // To SQLite an empty file is a new one.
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

    /// <summary>Runs the steps that the file doesn't have yet, all or none of them. A file of a newer app stays as it is.</summary>
    void Update(SqliteConnection opened)
    {
        var version = (int)(long)Do(opened, command => command.ExecuteScalar(), "PRAGMA user_version")!;
        if (version >= steps.Count) return;
        using var update = opened.BeginTransaction();
        foreach (var step in steps.Skip(version)) Run(opened, step);
        Run(opened, string.Create(null, $"PRAGMA user_version = {steps.Count}"));
        update.Commit();
    }

    /// <summary>On a full disk the old copy has to do.</summary>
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
            log.Warning($"[DatabaseFile] {path} can't be copied: {error.Message}");
        }
    }

    /// <summary>The damaged file stays in its place until the other is whole.</summary>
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
            // The copy may be of an older version, with fewer columns.
            var columns = string.Join(", ", Columns("source").Intersect(Columns("main")));
            Run(target, $"INSERT OR REPLACE INTO main.{table} ({columns}) SELECT {columns} FROM source.{table}");
        }
        catch (SqliteException error)
        {
            log.Warning($"[DatabaseFile] Table {table} can't be read from one of the files: {error.Message}");
        }

        List<string> Columns(string file) => Do(target, Rows(row => row.GetString(0)), "SELECT name FROM pragma_table_info($1, $2)", table, file);
    }
}
