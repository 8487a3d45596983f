using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the built-in server recovers its data from a damaged database.</summary>
public sealed class DatabaseTests : IDisposable
{
    /// <summary>Size of a page in an SQLite file, in bytes.</summary>
    const int PageSize = 4096;

    // The ids of the two children.
    const int Ming = 1;
    const int Hong = 2;

    readonly string folder = Directory.CreateTempSubdirectory("whale-database-").FullName;

    string FilePath => Path.Combine(folder, "server.db");
    string CopyPath => FilePath + ".copy";

    public void Dispose() => Directory.Delete(folder, recursive: true);

    TrainingDatabase Open() => new(FilePath, new Log());

    /// <summary>
    /// Adds two children to the database. 小红 trains for ten minutes on each of two evenings. The copy contains only the first one, because
    /// it is made when the database is opened on the second evening.
    /// </summary>
    void TrainOnTwoEvenings()
    {
        using (var firstEvening = Open())
        {
            // Without a former id, the children would get random ones.
            firstEvening.AddUser("小明", password: [1, 2, 3], DateTime.UnixEpoch, formerId: Ming);
            firstEvening.AddUser("小红", password: [1, 2, 3], DateTime.UnixEpoch, formerId: Hong);
            AddTraining(firstEvening, "2026-06-01");
        }
        using var secondEvening = Open();
        AddTraining(secondEvening, "2026-06-02");

        static void AddTraining(TrainingDatabase database, string day) => database.AddTraining(
            Hong, requestId: day, new TrainingRecord { TrainingDateStr = day, ProjectName = "接苹果", Duration = 10 });
    }

    static int TotalMinutes(TrainingDatabase database) => database.GetTrainings(Hong, from: "", to: "9999").Sum(row => row.total_minutes);

    [Theory]
    [InlineData("garbage", 10)]
    [InlineData("empty", 10)]
    [InlineData("cut short", 10)]
    [InlineData("one bad page", 20)] // The trainings are on other pages, so both evenings can still be read.
    public void A_damaged_database_is_restored_from_the_copy_made_at_the_last_start(string damage, int minMinutes)
    {
        TrainOnTwoEvenings();
        var content = File.ReadAllBytes(FilePath);
        switch (damage)
        {
            case "garbage":
                new Random(1).NextBytes(content);
                break;
            case "empty":
                content = [];
                break;
            case "cut short":
                content = content[..(content.Length / 3)];
                break;
            case "one bad page":
                DamagePage(content, "sessions");
                break;
        }
        File.WriteAllBytes(FilePath, content);

        // The second start finds the repaired database.
        for (var start = 0; start < 2; start++)
        {
            using var database = Open();
            Assert.Equal(Ming, database.FindUser("小明")!.Value.Id);
            Assert.Equal(Hong, database.FindUser("小红")!.Value.Id);
            Assert.InRange(TotalMinutes(database), minMinutes, 20);
        }
        // An empty file contains nothing that could be worth keeping.
        var isDamagedFileKept = File.Exists(FilePath + ".damaged");
        Assert.Equal(damage != "empty", isDamagedFileKept);
    }

    [Fact]
    public void Readable_trainings_survive_if_both_the_database_and_its_copy_are_damaged()
    {
        TrainOnTwoEvenings();
        File.WriteAllText(CopyPath, "garbage");
        var content = File.ReadAllBytes(FilePath);
        DamagePage(content, "users");
        File.WriteAllBytes(FilePath, content);

        using var database = Open();
        Assert.Empty(database.GetUsers());
        Assert.Equal(20, TotalMinutes(database));

        // 小红 gets her trainings back, and a new child doesn't get them.
        var newChild = database.AddUser("小刚", [1], DateTime.UnixEpoch);
        Assert.NotEqual(Hong, newChild.Id);
        var returningChild = database.AddUser("小红", [1], DateTime.UnixEpoch, formerId: Hong);
        Assert.Equal(Hong, returningChild.Id);
    }

    /// <summary>Opens the file "server.db", which was saved by an early version of the app.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_old_database_keeps_its_data_when_a_new_version_adds_a_column(bool isOnlyCopyLeft)
    {
        var oldDatabase = Path.Combine(AppContext.BaseDirectory, "frame/server.db");
        File.Copy(oldDatabase, isOnlyCopyLeft ? CopyPath : FilePath);
        if (isOnlyCopyLeft) File.WriteAllText(FilePath, "garbage");

        string[] newMigrations = [.. TrainingDatabase.Migrations, "ALTER TABLE users ADD COLUMN eye TEXT NOT NULL DEFAULT 'left'"];
        using (var newVersion = new DatabaseFile(FilePath, newMigrations, new Log()))
        {
            var readTexts = DatabaseFile.CreateRowReader(row => row.GetString(0));
            var namesAndEyes = newVersion.Execute(readTexts, "SELECT name || ' ' || eye FROM users ORDER BY name");
            Assert.Equal(["小明 left", "小红 left"], namesAndEyes);
        }

        // The current version can still use the file after a newer one has changed it.
        using var database = Open();
        var user = database.FindUser("小明")!.Value;
        Assert.True(Password.Fits("secret", user.Password));
        Assert.Equal(30, user.Experience);
        Assert.True(database.HasReward(user.Id, "training", "2026-06-01"));
        var training = Assert.Single(database.GetTrainings(user.Id, from: "", to: "9999"));
        Assert.Equal("接苹果", training.project_name);
        Assert.Equal(31, training.total_minutes);
    }

    /// <summary>Overwrites the first page of a table in the content of the database file.</summary>
    void DamagePage(byte[] content, string table)
    {
        var page = PageOf(table);
        content.AsSpan(page * PageSize, PageSize).Fill(0xEE);
    }

    /// <summary>Returns the page of the SQLite file on which a table begins, counted from 0.</summary>
    int PageOf(string table)
    {
        using var database = new SqliteConnection($"Data Source={FilePath};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = $"SELECT rootpage - 1 FROM sqlite_master WHERE name = '{table}'";
        return (int)(long)command.ExecuteScalar()!;
    }
}
