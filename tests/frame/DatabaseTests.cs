using Microsoft.Data.Sqlite;
using Whale.Engine.Storage;
using Whale.Frame;

namespace Whale.Tests.Frame;

/// <summary>Tests that the built-in server recovers its data from a damaged database.</summary>
public sealed class DatabaseTests : IDisposable
{
    const int PageSize = 4096;

    readonly string folder = Directory.CreateTempSubdirectory("whale-database-").FullName;

    string FilePath => Path.Combine(folder, "server.db");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    TrainingDatabase Open() => new(FilePath, new Log());

    /// <summary>Adds two children to the database. The second child trains once on each of two evenings.</summary>
    void Train()
    {
        for (var evening = 1; evening <= 2; evening++)
        {
            using var database = Open();
            if (evening == 1)
                foreach (var (index, name) in ((string[])["小明", "小红"]).Index()) database.AddUser(name, [1, 2, 3], DateTime.UnixEpoch, formerId: index + 1);
            database.AddTraining(2, $"{evening}", new TrainingRecord { TrainingDateStr = $"2026-06-0{evening}", ProjectName = "接苹果", Duration = 10 });
        }
    }

    [Theory]
    [InlineData("garbage", 10)]
    [InlineData("empty", 10)]
    [InlineData("cut short", 10)]
    [InlineData("one bad page", 20)]
    public void A_damaged_database_is_restored_from_the_copy_made_at_the_last_start(string damage, int minutes)
    {
        Train();
        var file = File.ReadAllBytes(FilePath);
        if (damage == "garbage") new Random(1).NextBytes(file);
        if (damage == "one bad page") file.AsSpan(PageOf("sessions") * PageSize, PageSize).Fill(0xEE);
        File.WriteAllBytes(FilePath, damage switch { "empty" => [], "cut short" => file[..(file.Length / 3)], _ => file });

        for (var start = 0; start < 2; start++)
        {
            using var database = Open();
            Assert.Equal((1, 2), (database.FindUser("小明")!.Value.Id, database.FindUser("小红")!.Value.Id));
            Assert.InRange(database.GetTrainings(2, "", "9999").Sum(row => row.total_minutes), minutes, 20);
        }
        Assert.Equal(damage != "empty", File.Exists(FilePath + ".damaged"));
    }

    [Fact]
    public void Readable_trainings_survive_if_both_the_database_and_its_copy_are_damaged()
    {
        Train();
        File.WriteAllText(FilePath + ".copy", "garbage");
        var file = File.ReadAllBytes(FilePath);
        file.AsSpan(PageOf("users") * PageSize, PageSize).Fill(0xEE);
        File.WriteAllBytes(FilePath, file);

        using var database = Open();
        Assert.Empty(database.Users);
        Assert.Equal(20, database.GetTrainings(2, "", "9999").Sum(row => row.total_minutes));
        Assert.NotEqual(2, database.AddUser("小刚", [1], DateTime.UnixEpoch).Id);
        Assert.Equal(2, database.AddUser("小红", [1], DateTime.UnixEpoch, formerId: 2).Id);
    }

    /// <summary>Opens the file "server.db", which was saved by an early version of the app.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_old_database_keeps_its_data_when_a_new_version_adds_a_column(bool isOnlyCopyLeft)
    {
        File.Copy(Path.Combine(AppContext.BaseDirectory, "frame/server.db"), isOnlyCopyLeft ? FilePath + ".copy" : FilePath);
        if (isOnlyCopyLeft) File.WriteAllText(FilePath, "garbage");
        using (var next = new DatabaseFile(FilePath, [.. TrainingDatabase.Steps, "ALTER TABLE users ADD COLUMN eye TEXT NOT NULL DEFAULT 'left'"], new Log()))
            Assert.Equal(["小明 left", "小红 left"], next.Do(DatabaseFile.Rows(row => row.GetString(0)), "SELECT name || ' ' || eye FROM users ORDER BY name"));

        using var database = Open();
        var user = database.FindUser("小明")!.Value;
        Assert.True(Password.Fits("secret", user.Password));
        Assert.Equal(30, user.Experience);
        Assert.True(database.HasReward(user.Id, "training", "2026-06-01"));
        Assert.Equal([("接苹果", 31)], database.GetTrainings(user.Id, "", "9999").Select(row => (row.project_name, row.total_minutes)));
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
