using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>An SQLite database that restores damaged data from a backup.</summary>
/// <param name="migrations">SQL that creates the tables or changes them later, with one text for each version.</param>
sealed class DatabaseFile(string path, IReadOnlyList<string> migrations, Log log) : IDisposable
{
    /// <summary>SQLite's error code for a damaged file.</summary>
    const int Corrupt = 11;

    /// <summary>SQLite's error code for a file in another format.</summary>
    const int NotADatabase = 26;

    readonly string backupPath = BackupOf(path);
    readonly string damagedPath = path + ".damaged";
    readonly string repairedPath = path + ".repaired";

    /// <summary>Null until the first query, and while the file is being repaired.</summary>
    SqliteConnection? connection;

    static string BackupOf(string path) => path + ".copy";

    /// <summary>Returns true if both the database and its backup are missing.</summary>
    public static bool IsNew(string path) => !File.Exists(path) && !File.Exists(BackupOf(path));

    public void Dispose() => connection?.Dispose();

    // ---- SQL ----

    /// <summary>Runs SQL and returns what <paramref name="run"/> reads from the result. Repairs the file first if it is damaged.</summary>
    /// <param name="values">Values for the parameters $1, $2 and so on in the SQL.</param>
    public T Execute<T>(Func<SqliteCommand, T> run, string sql, params object?[] values)
    {
        try
        {
            connection ??= OpenAndBackUp();
            return Execute(connection, run, sql, values);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NotADatabase)
        {
            log.Error($"[DatabaseFile] {path} is damaged. It is replaced by a new file with all rows that can still be read "
                + $"from it or its copy. The damaged file is saved as {damagedPath}. {error.Message}");
            Repair();
            connection = OpenAndMigrate(path); // The next start of the app backs up the repaired file.
            return Execute(connection, run, sql, values);
        }
    }

    /// <summary>Returns a function for <c>Execute</c> that reads all rows of a query's result.</summary>
    public static Func<SqliteCommand, List<T>> CreateRowReader<T>(Func<SqliteDataReader, T> readRow)
    {
        return ReadRows;

        List<T> ReadRows(SqliteCommand command)
        {
            using var reader = command.ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(readRow(reader));
            return rows;
        }
    }

    static T Execute<T>(SqliteConnection database, Func<SqliteCommand, T> run, string sql, params object?[] values)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        for (var i = 0; i < values.Length; i++)
        {
            var name = $"${i + 1}";
            command.Parameters.AddWithValue(name, values[i] ?? DBNull.Value);
        }
        return run(command);
    }

    static void Run(SqliteConnection database, string sql, params object?[] values) =>
        Execute(database, command => command.ExecuteNonQuery(), sql, values);

    static object? ReadValue(SqliteConnection database, string sql) => Execute(database, command => command.ExecuteScalar(), sql);

    static List<string> ReadNames(SqliteConnection database, string sql, params object?[] values) =>
        Execute(database, CreateRowReader(row => row.GetString(0)), sql, values);

    // ---- Opening the file ----

    /// <summary>Opens the database, checks it for damage, and replaces the backup with a new one.</summary>
    SqliteConnection OpenAndBackUp()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        // Restores the backup if the file is missing or empty, because SQLite would create a new database instead.
        var hasContent = new FileInfo(path) is { Exists: true, Length: > 0 };
        if (!hasContent && File.Exists(backupPath)) File.Copy(backupPath, path, overwrite: true);

        var opened = OpenAndMigrate(path);
        try
        {
            // The 1 ends the check at the first fault.
            var checkResult = ReadValue(opened, "PRAGMA quick_check(1)");
            if (checkResult is not "ok") throw new SqliteException($"{checkResult}", Corrupt);
            BackUp(opened);
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    /// <summary>Opens or creates a database file, and brings its tables up to date.</summary>
    SqliteConnection OpenAndMigrate(string file)
    {
        var opened = new SqliteConnection($"Data Source={file};Pooling=False");
        try
        {
            opened.Open();
            Migrate(opened);
            return opened;
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    /// <summary>Runs all pending migrations in one transaction. A file from a newer version of the app stays as it is.</summary>
    void Migrate(SqliteConnection opened)
    {
        // "user_version" is a number that SQLite stores for the app. Here it counts the migrations that have run.
        var finishedMigrations = (int)(long)ReadValue(opened, "PRAGMA user_version")!;
        if (finishedMigrations >= migrations.Count) return;

        using var transaction = opened.BeginTransaction();
        foreach (var migration in migrations.Skip(finishedMigrations)) Run(opened, migration);
        Run(opened, $"PRAGMA user_version = {migrations.Count}");
        transaction.Commit();
    }

    /// <summary>
    /// Makes a backup of the database. If the disk is full, the previous backup is kept. Throws if the database is damaged, so that
    /// <c>Execute</c> repairs it.
    /// </summary>
    void BackUp(SqliteConnection opened)
    {
        var newBackupPath = backupPath + ".new";
        try
        {
            File.Delete(newBackupPath);
            Run(opened, "VACUUM INTO $1", newBackupPath);
            File.Move(newBackupPath, backupPath, overwrite: true);
        }
        catch (Exception error)
            when (error is SqliteException { SqliteErrorCode: not Corrupt } or IOException or UnauthorizedAccessException)
        {
            log.Warning($"[DatabaseFile] {path} can't be backed up: {error.Message}");
        }
    }

    // ---- Repairing a damaged file ----

    /// <summary>Creates a repaired copy of the database, which then replaces the damaged file.</summary>
    void Repair()
    {
        connection?.Dispose();
        connection = null;

        File.Delete(repairedPath);
        AddRowsOf(backupPath);
        // The damaged file comes second, because its rows are newer and replace those of the backup.
        AddRowsOf(path);

        File.Copy(path, damagedPath, overwrite: true);
        // SQLite would apply the damaged file's journal to the repaired file.
        File.Delete(path + "-journal");
        File.Move(repairedPath, path, overwrite: true);
    }

    /// <summary>Adds a file's readable rows to the repaired database. Creates that database if it doesn't exist yet.</summary>
    void AddRowsOf(string source)
    {
        using var repaired = OpenAndMigrate(repairedPath);
        if (!File.Exists(source)) return;
        try
        {
            Run(repaired, "ATTACH $1 AS source", source);
            var tables = ReadNames(repaired, "SELECT name FROM main.sqlite_master WHERE type = 'table'");
            foreach (var table in tables) AddRowsOfTable(repaired, table);
        }
        catch (SqliteException error)
        {
            log.Warning($"[DatabaseFile] {source} can't be read: {error.Message}");
        }
    }

    /// <summary>Copies a table from the attached database "source". Other tables may be readable even if this one isn't.</summary>
    void AddRowsOfTable(SqliteConnection repaired, string table)
    {
        try
        {
            // The backup may come from an older version of the app, with fewer columns.
            var commonColumns = ColumnsIn("source").Intersect(ColumnsIn("main"));
            var columns = string.Join(", ", commonColumns);
            Run(repaired, $"INSERT OR REPLACE INTO main.{table} ({columns}) SELECT {columns} FROM source.{table}");
        }
        catch (SqliteException error)
        {
            log.Warning($"[DatabaseFile] The table {table} can't be restored from the damaged file or its copy: {error.Message}");
        }

        List<string> ColumnsIn(string database) => ReadNames(repaired, "SELECT name FROM pragma_table_info($1, $2)", table, database);
    }
}
