using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;

namespace Whale.Frame;

/// <summary>The embedded server's database of accounts, training minutes and rewards. Its sessions are sign-ins.</summary>
sealed class TrainingDatabase(string path, Log log) : IDisposable
{
    /// <summary>
    /// Migrations that create and change the tables. Each migration runs only once in a database. To change a table, add a migration at the
    /// end, such as "ALTER TABLE users ADD COLUMN ...". Never change an existing migration.
    /// </summary>
    internal static readonly string[] Migrations =
    [
        // This migration uses IF NOT EXISTS, because old databases have these tables but no migration count.
        """
        CREATE TABLE IF NOT EXISTS users (
            id INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE, password BLOB NOT NULL, created TEXT NOT NULL, experience INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS sessions (token BLOB PRIMARY KEY, user INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS trainings (
            user INTEGER NOT NULL, request TEXT, day TEXT NOT NULL, project TEXT NOT NULL, type TEXT NOT NULL, minutes INTEGER NOT NULL,
            UNIQUE (user, request));
        CREATE TABLE IF NOT EXISTS panel_usage (
            user INTEGER NOT NULL, request TEXT, panel TEXT NOT NULL, day TEXT NOT NULL, minutes INTEGER NOT NULL, UNIQUE (user, request));
        CREATE TABLE IF NOT EXISTS rewards (user INTEGER NOT NULL, type TEXT NOT NULL, day TEXT NOT NULL, PRIMARY KEY (user, type, day));
        """,
    ];

    /// <summary>Smallest id for new users. Older versions counted their users from 1, so smaller ids may be taken.</summary>
    const int FirstRandomId = 1_000_000;

    readonly DatabaseFile file = new(path, Migrations, log);

    public void Dispose() => file.Dispose();

    // ---- Accounts ----

    /// <summary>
    /// Returns the account with this name, or null. <c>Password</c> is the hash of the password. If no name matches exactly, capitals are
    /// ignored, because Caps Lock may be on.
    /// </summary>
    /// <param name="formerId">
    /// Id that the child had before the database was lost, or 0 if the app knows none. If it knows one, an account whose name has other
    /// capitals must have this id. Otherwise, the account belongs to another child.
    /// </param>
    public (int Id, byte[] Password, string Created, int Experience)? FindUser(string name, int formerId = 0)
    {
        var found = ReadRows(
            """
            SELECT id, password, created, experience FROM users
            WHERE name = $1 OR (name = $1 COLLATE NOCASE AND $2 IN (0, id)) ORDER BY name = $1 DESC
            """,
            row => (row.GetInt32(0), row.GetFieldValue<byte[]>(1), row.GetString(2), row.GetInt32(3)),
            name, formerId);
        return found.Count == 0 ? null : found[0];
    }

    public List<UserData> GetUsers() => ReadRows(
        "SELECT id, name, experience FROM users",
        row => new UserData { id = row.GetInt32(0), Username = row.GetString(1), Experience = row.GetInt32(2) });

    /// <summary>
    /// Adds a user with a random id. After the database was lost, counting from 1 again would give new children the data of earlier ones.
    /// Children who had an account before get their former id.
    /// </summary>
    /// <param name="password">Hash of the password.</param>
    /// <param name="formerId">Id that the child had before the database was lost, or 0.</param>
    public (int Id, byte[] Password, string Created, int Experience) AddUser(
        string name, byte[] password, DateTime created, int formerId = 0)
    {
        var getsFormerId = formerId > 0 && Number("SELECT count(*) FROM users WHERE id = $1", formerId) == 0;
        var id = getsFormerId ? formerId : RandomNumberGenerator.GetInt32(FirstRandomId, int.MaxValue);
        var createdText = created.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        Run("INSERT INTO users (id, name, password, created, experience) VALUES ($1, $2, $3, $4, 0)", id, name, password, createdText);
        return FindUser(name)!.Value;
    }

    /// <summary>Creates a session token, which is valid until the user signs in again. Only its hash is stored.</summary>
    public string OpenSession(int user)
    {
        var token = RandomNumberGenerator.GetHexString(32);
        Run("DELETE FROM sessions WHERE user = $1", user);
        Run("INSERT INTO sessions (token, user) VALUES ($1, $2)", HashOf(token), user);
        return token;
    }

    /// <summary>Returns the id of the user to whom a session token belongs, or null if the token isn't valid.</summary>
    public int? FindSession(string token)
    {
        var user = Number("SELECT user FROM sessions WHERE token = $1", HashOf(token));
        return user > 0 ? user : null;
    }

    static byte[] HashOf(string token) => SHA256.HashData(Encoding.UTF8.GetBytes(token));

    // ---- Training time ----

    /// <summary>
    /// Records how long a child has played a game. Uploads with the same request id count only once, and those without an id always count.
    /// </summary>
    public void AddTraining(int user, string? requestId, TrainingRecord record) =>
        Run("INSERT OR IGNORE INTO trainings (user, request, day, project, type, minutes) VALUES ($1, $2, $3, $4, $5, $6)",
            user, requestId, record.TrainingDateStr, record.ProjectName, record.TrainingType, record.Duration);

    /// <summary>Returns the total minutes of each game on each day, with the newest day first.</summary>
    /// <param name="from">First day, such as "2026-06-01".</param>
    /// <param name="to">Last day.</param>
    public List<ServerTrainingRecord> GetTrainings(int user, string from, string to) => ReadRows(
        """
        SELECT day, project, sum(minutes) FROM trainings
        WHERE user = $1 AND day BETWEEN $2 AND $3 GROUP BY day, project ORDER BY day DESC
        """,
        row => new ServerTrainingRecord
        {
            training_date = row.GetString(0),
            project_name = row.GetString(1),
            total_minutes = row.GetInt32(2),
        },
        user, from, to);

    /// <summary>Records how long a child has trained in a category (panel). Uploads with the same request id count only once.</summary>
    public void AddPanelUsage(int user, string? requestId, string panel, string day, int minutes) =>
        Run("INSERT OR IGNORE INTO panel_usage (user, request, panel, day, minutes) VALUES ($1, $2, $3, $4, $5)",
            user, requestId, panel, day, minutes);

    public int GetPanelUsage(int user, string panel, string day) =>
        Number("SELECT sum(minutes) FROM panel_usage WHERE user = $1 AND panel = $2 AND day = $3", user, panel, day);

    // ---- The whale's experience and the rewards ----

    public int GetExperience(int user) => Number("SELECT experience FROM users WHERE id = $1", user);
    public void SetExperience(int user, int experience) => Run("UPDATE users SET experience = $2 WHERE id = $1", user, experience);

    public bool HasReward(int user, string type, string day) =>
        Number("SELECT count(*) FROM rewards WHERE user = $1 AND type = $2 AND day = $3", user, type, day) > 0;

    public void AddReward(int user, string type, string day) =>
        Run("INSERT OR IGNORE INTO rewards (user, type, day) VALUES ($1, $2, $3)", user, type, day);

    // ---- SQL ----

    void Run(string sql, params object?[] values) => file.Execute(command => command.ExecuteNonQuery(), sql, values);

    /// <summary>Returns the number that a query finds, or 0 if it finds none.</summary>
    int Number(string sql, params object?[] values)
    {
        var found = file.Execute(command => command.ExecuteScalar(), sql, values);
        return found is long number ? (int)number : 0;
    }

    List<T> ReadRows<T>(string sql, Func<SqliteDataReader, T> readRow, params object?[] values) =>
        file.Execute(DatabaseFile.CreateRowReader(readRow), sql, values);
}
