using Whale.App;
using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>Tests that settings survive a restart, even after a crash.</summary>
public sealed class SettingsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-settings").FullName;
    readonly Log log = new();
    readonly List<LogEntry> told = [];

    public SettingsTests() => log.Written += told.Add;

    string FilePath => Path.Combine(folder, "settings.jsonl");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    Settings Open() => new(new SettingsFile(FilePath, log));

    [Fact]
    public void A_truncated_file_still_holds_complete_saves()
    {
        var settings = Open();
        for (var i = 1; i <= 5; i++)
        {
            settings.Set("鲸", i);
            settings.Set("coins", i * 10);
            if (i == 4) settings.Delete("old");
            else settings.Set("old", i);
            settings.Save();
        }
        var whole = File.ReadAllBytes(FilePath);

        var latest = 0;
        for (var length = 0; length <= whole.Length; length++)
        {
            File.Delete(FilePath + ".copy"); // The app would otherwise load the backup copy, and hide a loss.
            File.WriteAllBytes(FilePath, whole[..length]);
            var after = Open();
            var save = after.GetInt("鲸");
            Assert.InRange(save, latest, latest + 1);
            Assert.Equal(save * 10, after.GetInt("coins"));
            Assert.Equal(save == 4 ? 0 : save, after.GetInt("old"));
            latest = save;

            after.Set("after", 1);
            after.Save();
            Assert.Equal((save, 1), (Open().GetInt("鲸"), Open().GetInt("after")));
        }
        Assert.Equal(5, latest);
    }

    [Fact]
    public void A_damaged_line_is_restored_from_the_copy_and_affects_no_others()
    {
        var settings = Open();
        foreach (var key in (string[])["first", "coins", "last"]) settings.Set(key, 5);
        settings.Save();
        settings = Open();
        settings.Set("later", 5);
        settings.Save();

        var lines = File.ReadAllLines(FilePath);
        (lines[0], lines[^1]) = ("\0\0\0", lines[^1][..^1]);
        File.WriteAllLines(FilePath, lines);
        settings = Open();
        Assert.Equal([5, 5, 5, 0], ((string[])["first", "coins", "last", "later"]).Select(key => settings.GetInt(key)));
        Assert.Equal(lines, File.ReadAllLines(FilePath + ".damaged"));
        Assert.Contains("2 unreadable lines", Assert.Single(told).Text);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("\0\0\0\0")]
    public void An_emptied_file_is_restored_from_the_copy_made_at_the_last_start(string? left)
    {
        var settings = Open();
        settings.Set("best", 5);
        settings.Set("open game", 1);
        settings.Save();
        settings = Open();
        settings.Delete("open game");
        settings.Save();
        Open();

        File.Delete(FilePath);
        if (left != null) File.WriteAllText(FilePath, left);
        Open();
        settings = Open();
        Assert.Equal((5, false), (settings.GetInt("best"), settings.Has("open game")));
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
        Directory.CreateDirectory(FilePath + ".copy.new"); // prevents an update of the copy
        Open();

        File.AppendAllText(FilePath, "torn");
        Directory.Delete(FilePath + ".copy.new");
        settings = Open();
        Assert.Equal((5, false), (settings.GetInt("coins"), settings.Has("open game")));
    }

    [Fact]
    public void Settings_are_saved_when_the_app_loses_the_focus_pauses_or_quits()
    {
        var settings = Open();
        var world = Play.Scene(_ => { }, settings).World;
        var coins = 0;
        foreach (var turnAway in (Action[])[() => world.Focus(false), () => world.Pause(true), world.ShutDown])
        {
            settings.Set("coins", ++coins);
            turnAway();
            Assert.Equal(coins, Open().GetInt("coins"));
        }
    }

    [Fact]
    public void Settings_are_read_even_if_nothing_can_be_written()
    {
        var settings = Open();
        settings.Set("coins", 5);
        settings.Save();
        Directory.CreateDirectory(FilePath + ".new");
        Assert.Equal(5, Open().GetInt("coins"));
        Assert.Single(told);
    }

    [Fact]
    public void Settings_that_couldnt_be_saved_are_saved_the_next_time()
    {
        var settings = Open();
        Directory.CreateDirectory(FilePath);
        settings.Set("coins", 5);
        settings.Save();
        Assert.Contains("can't be saved", Assert.Single(told).Text);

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
        KeepMuch('x');
        File.Delete(FilePath + ".copy");
        for (var coins = 1; coins <= 5; coins++)
        {
            settings.Set("coins", coins);
            settings.Save();
            Assert.False(File.Exists(FilePath + ".copy"));
        }
        KeepMuch('y');
        Assert.True(File.Exists(FilePath + ".copy"));
        Assert.Equal((5, 'y'), (Open().GetInt("coins"), Open().GetText("records")[0]));

        void KeepMuch(char letter)
        {
            settings.Set("records", new string(letter, 5 << 20));
            settings.Save();
        }
    }

    [Fact]
    public void Settings_belong_to_one_game_and_one_player_unless_they_are_shared()
    {
        var settings = new Settings(new SettingsFile(FilePath, log)) { SharedKeys = new HashSet<string> { "COINS" } };
        var world = new World([new("Bubbles", "Bubbles", () => new Empty()), new("Runner", "Runner", () => new Empty())], settings);
        settings.Set("Server", "of all");
        Assert.Equal((0, 0), Visit("Bubbles", 0));
        Keep(7, 100);
        Assert.Equal((7, 100), Visit("Bubbles", 1));
        Assert.Equal((0, 100), Visit("Runner", 1));
        Keep(2, 150);
        Assert.Equal((0, 0), Visit("Bubbles", 2));
        Assert.Equal((7, 150), Visit("Bubbles", 1));
        Assert.Equal((false, "of all"), (world.Settings.Has("Server"), settings.GetText("Server")));
        world.ShutDown();
        Assert.Equal(7, Open().ForGame(1, "Bubbles").GetInt("Level"));

        (int, int) Visit(string scene, int player)
        {
            world.PlayerId = player;
            world.Load(scene);
            world.Step();
            return (world.Settings.GetInt("Level"), world.Settings.GetInt("COINS"));
        }

        void Keep(int level, int coins)
        {
            world.Settings.Set("Level", level);
            world.Settings.Set("COINS", coins);
        }
    }

    [Fact]
    public void Settings_of_older_versions_go_to_the_last_child_who_played()
    {
        var old = Open();
        old.Set("CurrentLevel", 12);
        old.Set("Whale.Dichoptic.NumbersInOrder.GameMode", 1);
        old.Set("LocalExperience", "900");
        old.Set("SavedUsername", "小明");
        old.Save();
        var settings = GameSettings.Open(new SettingsFile(FilePath, log));
        var world = new World(Scenes.All, settings) { PlayerId = 3 };
        Assert.Equal((12, 1), Bubbles(3));
        Assert.Equal(900, settings.ForGame(3, "Whale.Frame").GetInt("LocalExperience"));
        world.PlayerId = 4;
        Assert.Equal((0, 0), Bubbles(4));
        Assert.Equal((false, "小明"), (settings.Has("CurrentLevel"), settings.GetText("SavedUsername")));

        (int, int) Bubbles(int player)
        {
            var bubbles = settings.ForGame(player, "Whale.Dichoptic.NumbersInOrder");
            return (bubbles.GetInt("CurrentLevel"), bubbles.GetInt("GameMode"));
        }
    }

    sealed class Empty : Scene
    {
        protected override void Build() { }
    }
}
