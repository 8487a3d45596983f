using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the built-in server recovers its data from a damaged or old database.</summary>
public sealed class DatabaseTests : IDisposable
{
    /// <summary>Id of the child 小红, who trains in these tests.</summary>
    const int Hong = 2;

    readonly string folder = Directory.CreateTempSubdirectory("whale-database-").FullName;

    string FilePath => Path.Combine(folder, "server.db");
    string CopyPath => FilePath + ".copy";

    public void Dispose() => Directory.Delete(folder, recursive: true);

    TrainingDatabase Open() => new(FilePath, new Log());

    // ---- Damaged files ----

    /// <summary>
    /// Lets 小红 train for ten minutes on each of two evenings. The copy contains only the first evening, because it is made when the
    /// database is opened on the second one.
    /// </summary>
    void TrainOnTwoEvenings()
    {
        using (var firstEvening = Open())
        {
            // Without a former id, she would get a random one.
            firstEvening.AddUser("小红", password: [1, 2, 3], DateTime.UnixEpoch, formerId: Hong);
            AddTraining(firstEvening, "2026-06-01");
        }
        using var secondEvening = Open();
        AddTraining(secondEvening, "2026-06-02");

        static void AddTraining(TrainingDatabase database, string day)
        {
            var record = new TrainingRecord { TrainingDateStr = day, ProjectName = "接苹果", Duration = 10 };
            database.AddTraining(Hong, requestId: day, record);
        }
    }

    static int MinutesOfHong(TrainingDatabase database) => database.GetAllTrainings(Hong).Sum(training => training.total_minutes);

    [Theory]
    [InlineData("garbage")]
    [InlineData("cut short")]
    [InlineData("empty")]
    public void A_damaged_database_is_restored_from_the_copy_made_at_the_last_start(string damage)
    {
        TrainOnTwoEvenings();
        var content = File.ReadAllBytes(FilePath);
        if (damage == "garbage") new Random(1).NextBytes(content);
        if (damage == "cut short") content = content[..(content.Length / 3)];
        if (damage == "empty") content = [];
        File.WriteAllBytes(FilePath, content);

        AssertRestored();
        AssertRestored(); // after another start
        // An empty file contains nothing that could be worth keeping.
        var isDamagedFileKept = File.Exists(FilePath + ".damaged");
        Assert.Equal(damage != "empty", isDamagedFileKept);

        void AssertRestored()
        {
            using var database = Open();
            Assert.Equal(Hong, database.FindUser("小红")!.Value.Id);
            Assert.InRange(MinutesOfHong(database), 10, 20); // at least the evening in the copy
        }
    }

    [Fact]
    public void All_trainings_survive_damage_elsewhere_in_the_database()
    {
        TrainOnTwoEvenings();
        DamageTable("sessions");
        using var database = Open();
        Assert.Equal(Hong, database.FindUser("小红")!.Value.Id);
        Assert.Equal(20, MinutesOfHong(database));
    }

    [Fact]
    public void Trainings_survive_even_if_all_accounts_are_lost()
    {
        TrainOnTwoEvenings();
        DamageTable("users");
        File.WriteAllText(CopyPath, "garbage"); // Otherwise, the accounts would be restored from the copy.

        using var database = Open();
        Assert.Empty(database.GetUsers());
        Assert.Equal(20, MinutesOfHong(database));
        // Trainings are stored under a child's id. A new child never gets the id of 小红, but she gets it back.
        var newChild = database.AddUser("小刚", password: [1], DateTime.UnixEpoch);
        Assert.NotEqual(Hong, newChild.Id);
        var returningChild = database.AddUser("小红", password: [1], DateTime.UnixEpoch, formerId: Hong);
        Assert.Equal(Hong, returningChild.Id);
    }

    /// <summary>Overwrites the beginning of a table in the database file.</summary>
    void DamageTable(string table)
    {
        const int pageSize = 4096; // An SQLite file consists of pages of this many bytes.
        var content = File.ReadAllBytes(FilePath);
        var page = content.AsSpan(FirstPageOf(table) * pageSize, pageSize);
        page.Fill(0xEE);
        File.WriteAllBytes(FilePath, content);
    }

    /// <summary>Returns the page on which a table begins, counted from 0.</summary>
    int FirstPageOf(string table)
    {
        using var database = new SqliteConnection($"Data Source={FilePath};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = $"SELECT rootpage - 1 FROM sqlite_master WHERE name = '{table}'";
        return (int)(long)command.ExecuteScalar()!;
    }

    // ---- Old and new versions of the app ----

    /// <summary>The file "server.db" beside this test was saved by an early version of the app.</summary>
    static string OldDatabase => Path.Combine(AppContext.BaseDirectory, "frame/server.db");

    [Fact]
    public void An_old_database_keeps_its_data()
    {
        File.Copy(OldDatabase, FilePath);
        AssertOldData();
    }

    [Fact]
    public void A_newer_version_can_add_a_column_without_harm_to_this_version()
    {
        File.Copy(OldDatabase, FilePath);
        AddColumn();
        AssertOldData();
    }

    [Fact]
    public void A_newer_version_can_add_a_column_even_if_only_the_copy_is_left()
    {
        File.Copy(OldDatabase, CopyPath);
        File.WriteAllText(FilePath, "garbage");
        AddColumn();
        AssertOldData();
    }

    /// <summary>Opens the database as a newer version of the app, which also stores each child's weak eye.</summary>
    void AddColumn()
    {
        string[] migrations = [.. TrainingDatabase.Migrations, "ALTER TABLE users ADD COLUMN eye TEXT NOT NULL DEFAULT 'left'"];
        using var newerVersion = new DatabaseFile(FilePath, migrations, new Log());
        var readText = DatabaseFile.CreateRowReader(row => row.GetString(0));
        var namesAndEyes = newerVersion.Execute(readText, "SELECT name || ' ' || eye FROM users ORDER BY name");
        Assert.Equal(["小明 left", "小红 left"], namesAndEyes);
    }

    void AssertOldData()
    {
        using var database = Open();
        var child = database.FindUser("小明")!.Value;
        Assert.True(Password.Fits("secret", child.Password));
        Assert.Equal(30, child.Experience);
        Assert.True(database.HasReward(child.Id, "training", "2026-06-01"));
        var training = Assert.Single(database.GetAllTrainings(child.Id));
        Assert.Equal("接苹果", training.project_name);
        Assert.Equal(31, training.total_minutes);
    }
}
