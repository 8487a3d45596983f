using Whale.App;
using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>Tests that settings survive a restart, even after a crash.</summary>
public sealed class SettingsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-settings").FullName;
    readonly Log log = new();
    readonly List<LogEntry> logEntries = [];

    public SettingsTests() => log.Written += logEntries.Add;

    string FilePath => Path.Combine(folder, "settings.jsonl");

    /// <summary>The copy from which lost values are restored.</summary>
    string BackupPath => FilePath + ".copy";

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Opens the settings, as at a start of the app.</summary>
    Settings Open() => new(new SettingsFile(FilePath, log));

    // ---- Damaged files ----

    [Fact]
    public void A_truncated_file_still_holds_complete_saves()
    {
        const string keyOfSeveralBytes = "鲸"; // The file is also cut in the middle of this character.
        const int saveCount = 5;
        const int saveThatDeletes = 4;
        var settings = Open();
        for (var save = 1; save <= saveCount; save++)
        {
            settings.Set(keyOfSeveralBytes, save);
            settings.Set("coins", save * 10);
            if (save == saveThatDeletes) settings.Delete("old");
            else settings.Set("old", save);
            settings.Save();
        }
        var completeFile = File.ReadAllBytes(FilePath);

        var lastSave = 0;
        for (var length = 0; length <= completeFile.Length; length++)
        {
            File.Delete(BackupPath); // The app would otherwise load the backup copy, and hide a loss.
            File.WriteAllBytes(FilePath, completeFile[..length]);
            var restored = Open();
            var save = restored.GetInt(keyOfSeveralBytes);
            Assert.InRange(save, lastSave, lastSave + 1);
            Assert.Equal(save * 10, restored.GetInt("coins"));
            Assert.Equal(save == saveThatDeletes ? 0 : save, restored.GetInt("old"));
            lastSave = save;

            // The next save isn't appended to the incomplete line.
            restored.Set("new", 1);
            restored.Save();
            Assert.Equal(save, Open().GetInt(keyOfSeveralBytes));
            Assert.Equal(1, Open().GetInt("new"));
        }
        Assert.Equal(saveCount, lastSave);
    }

    [Fact]
    public void A_damaged_line_is_restored_from_the_copy_and_affects_no_others()
    {
        var settings = Open();
        settings.Set("first", 5);
        settings.Set("coins", 5);
        settings.Set("last", 5);
        settings.Save();
        settings = Open(); // updates the copy, and writes each value into a line of its own
        settings.Set("later", 5);
        settings.Save();

        var lines = File.ReadAllLines(FilePath);
        lines[0] = "\0\0\0"; // contained the value "first"
        lines[^1] = lines[^1][..^1]; // contains the value "later"
        File.WriteAllLines(FilePath, lines);

        settings = Open();
        Assert.Equal(5, settings.GetInt("first"));
        Assert.Equal(5, settings.GetInt("coins"));
        Assert.Equal(5, settings.GetInt("last"));
        Assert.False(settings.Has("later")); // The copy is older than this value.
        Assert.Equal(lines, File.ReadAllLines(FilePath + ".damaged"));
        Assert.Contains("2 unreadable lines", Assert.Single(logEntries).Text);
    }

    [Theory]
    [InlineData(null)] // The file is missing.
    [InlineData("")]
    [InlineData("\0\0\0\0")]
    public void An_emptied_file_is_restored_from_the_copy_made_at_the_last_start(string? remainingContent)
    {
        var settings = Open();
        settings.Set("best", 5);
        settings.Set("open game", 1);
        settings.Save();
        settings = Open();
        settings.Delete("open game");
        settings.Save();
        Open(); // updates the copy

        File.Delete(FilePath);
        if (remainingContent != null) File.WriteAllText(FilePath, remainingContent);
        Open(); // restores the file
        settings = Open();
        Assert.Equal(5, settings.GetInt("best"));
        Assert.False(settings.Has("open game"));
    }

    [Fact]
    public void An_old_copy_doesnt_restore_deleted_settings()
    {
        var settings = Open();
        settings.Set("open game", 1);
        settings.Save();
        settings = Open();
        settings.Delete("open game");
        settings.Set("coins", 5);
        settings.Save();

        // While a folder has the name of the temporary file, the copy can't be updated.
        var obstacle = Directory.CreateDirectory(BackupPath + ".new");
        Open(); // fails to update the copy
        obstacle.Delete();

        File.AppendAllText(FilePath, "incomplete line"); // so that the app reads the old copy
        settings = Open();
        Assert.Equal(5, settings.GetInt("coins"));
        Assert.False(settings.Has("open game"));
    }

    // ---- Saving ----

    [Fact]
    public void Settings_are_saved_when_the_app_loses_the_focus_pauses_or_quits()
    {
        var settings = Open();
        var world = Play.Scene(_ => { }, settings).World;

        settings.Set("coins", 1);
        world.ReportFocus(false);
        Assert.Equal(1, Open().GetInt("coins"));

        settings.Set("coins", 2);
        world.ReportMinimised(true);
        Assert.Equal(2, Open().GetInt("coins"));

        settings.Set("coins", 3);
        world.ShutDown();
        Assert.Equal(3, Open().GetInt("coins"));
    }

    [Fact]
    public void Settings_are_read_even_if_nothing_can_be_written()
    {
        var settings = Open();
        settings.Set("coins", 5);
        settings.Save();
        // While a folder has the name of the temporary file, nothing can be written.
        Directory.CreateDirectory(FilePath + ".new");
        Assert.Equal(5, Open().GetInt("coins"));
        Assert.Single(logEntries);
    }

    [Fact]
    public void Settings_that_couldnt_be_saved_are_saved_the_next_time()
    {
        var settings = Open();
        Directory.CreateDirectory(FilePath);
        settings.Set("coins", 5);
        settings.Save();
        Assert.Contains("can't be saved", Assert.Single(logEntries).Text);

        Directory.Delete(FilePath);
        settings.Save();
        Assert.Equal(5, Open().GetInt("coins"));
    }

    /// <summary>
    /// A day of training saves the settings thousands of times. The game would stutter if the whole file was rewritten each time.
    /// </summary>
    [Fact]
    public void A_long_file_is_rewritten_only_after_it_has_doubled()
    {
        var settings = Open();
        SaveLongText('x');
        // Each time the file is rewritten, the copy is written too.
        File.Delete(BackupPath);
        for (var coins = 1; coins <= 5; coins++)
        {
            settings.Set("coins", coins);
            settings.Save();
            Assert.False(File.Exists(BackupPath));
        }

        SaveLongText('y');
        Assert.True(File.Exists(BackupPath));
        Assert.Equal(5, Open().GetInt("coins"));
        Assert.StartsWith("y", Open().GetText("records"));

        void SaveLongText(char letter)
        {
            const int fiveMegabytes = 5 << 20;
            settings.Set("records", new string(letter, fiveMegabytes));
            settings.Save();
        }
    }

    // ---- Games and players ----

    [Fact]
    public void Settings_belong_to_one_game_and_one_player_unless_they_are_shared()
    {
        var appSettings = new Settings(new SettingsFile(FilePath, log)) { SharedKeys = new HashSet<string> { "COINS" } };
        SceneEntry[] games = [new("Bubbles", "Bubbles", () => new EmptyScene()), new("Runner", "Runner", () => new EmptyScene())];
        var world = new World(games, appSettings);
        appSettings.Set("Server", "of all");

        // world.Settings is the part of these settings for the open game and the current player.
        OpenGame("Bubbles", player: 0);
        AssertSettings(level: 0, coins: 0);
        world.Settings.Set("Level", 7);
        world.Settings.Set("COINS", 100);

        // The settings from before the first login go to the first player.
        OpenGame("Bubbles", player: 1);
        AssertSettings(level: 7, coins: 100);
        OpenGame("Runner", player: 1);
        AssertSettings(level: 0, coins: 100);
        world.Settings.Set("Level", 2);
        world.Settings.Set("COINS", 150);

        OpenGame("Bubbles", player: 2);
        AssertSettings(level: 0, coins: 0);
        OpenGame("Bubbles", player: 1);
        AssertSettings(level: 7, coins: 150);

        Assert.False(world.Settings.Has("Server"));
        Assert.Equal("of all", appSettings.GetText("Server"));
        world.ShutDown();
        Assert.Equal(7, Open().ForGame(1, "Bubbles").GetInt("Level"));

        void OpenGame(string scene, int player)
        {
            world.PlayerId = player;
            world.Load(scene);
            world.Step();
        }

        void AssertSettings(int level, int coins)
        {
            Assert.Equal(level, world.Settings.GetInt("Level"));
            Assert.Equal(coins, world.Settings.GetInt("COINS"));
        }
    }

    sealed class EmptyScene : Scene
    {
        protected override void Build() { }
    }

    [Fact]
    public void Settings_of_older_versions_go_to_the_first_child_who_signs_in()
    {
        // Older versions stored only some of the keys with the name of the game.
        const string game = "Whale.Dichoptic.NumbersInOrder";
        var oldSettings = Open();
        oldSettings.Set("CurrentLevel", 12);
        oldSettings.Set($"{game}.GameMode", 1);
        oldSettings.Set("LocalExperience", "900");
        oldSettings.Set("SavedUsername", "小明");
        oldSettings.Save();

        var settings = GameSettings.Open(new SettingsFile(FilePath, log));
        var world = new World(Scenes.All, settings);
        world.PlayerId = 3;
        Assert.Equal(12, settings.ForGame(3, game).GetInt("CurrentLevel"));
        Assert.Equal(1, settings.ForGame(3, game).GetInt("GameMode"));
        Assert.Equal(900, settings.ForGame(3, "Whale.Frame").GetInt("LocalExperience"));

        world.PlayerId = 4;
        Assert.Equal(0, settings.ForGame(4, game).GetInt("CurrentLevel"));
        Assert.Equal(0, settings.ForGame(4, game).GetInt("GameMode"));

        Assert.False(settings.Has("CurrentLevel"));
        // The name of the last user belongs to no child, so it stays where it was.
        Assert.Equal("小明", settings.GetText("SavedUsername"));
    }
}
