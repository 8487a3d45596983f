using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>Tests that settings survive a restart, even after a crash.</summary>
public sealed class SettingsTests : IDisposable
{
    /// <summary>The fourth of the five saves in <see cref="SaveFiveTimes"/> deletes the setting "toy". All others set it.</summary>
    const int SaveWithoutToy = 4;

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
    public void A_file_cut_off_anywhere_still_contains_all_complete_saves()
    {
        var completeFile = SaveFiveTimes();
        var previousSave = 0;
        for (var length = 0; length <= completeFile.Length; length++)
        {
            ReplaceFile(completeFile[..length]);
            var settings = Open();
            var save = settings.GetInt("鲸"); // Each save stores its own number, so this is the last complete one.
            Assert.InRange(save, previousSave, previousSave + 1); // One more byte completes at most one more save.
            Assert.Equal(save * 10, settings.GetInt("coins"));
            var expectedToy = save == SaveWithoutToy ? 0 : save;
            Assert.Equal(expectedToy, settings.GetInt("toy"));
            previousSave = save;
        }
        Assert.Equal(5, previousSave);
    }

    [Fact]
    public void A_save_after_an_incomplete_line_loses_neither_old_nor_new_settings()
    {
        var completeFile = SaveFiveTimes();
        for (var length = 0; length <= completeFile.Length; length++)
        {
            ReplaceFile(completeFile[..length]);
            var settings = Open();
            var save = settings.GetInt("鲸");
            settings.Set("new", 1);
            settings.Save();

            settings = Open();
            Assert.Equal(save, settings.GetInt("鲸"));
            Assert.Equal(1, settings.GetInt("new"));
        }
    }

    /// <summary>
    /// Returns a file with five saves. For example, save 3 sets the key "鲸" to 3, "coins" to 30, and "toy" to 3. Only save 4 deletes the
    /// toy.
    /// </summary>
    byte[] SaveFiveTimes()
    {
        var settings = Open();
        for (var save = 1; save <= 5; save++)
        {
            settings.Set("鲸", save); // Some tests cut the file in the middle of this character, which is three bytes long.
            settings.Set("coins", save * 10);
            if (save == SaveWithoutToy) settings.Delete("toy");
            else settings.Set("toy", save);
            settings.Save();
        }
        return File.ReadAllBytes(FilePath);
    }

    /// <summary>Also deletes the backup copy, from which the app would restore what the file has lost.</summary>
    void ReplaceFile(byte[] content)
    {
        File.Delete(BackupPath);
        File.WriteAllBytes(FilePath, content);
    }

    [Fact]
    public void A_damaged_line_is_restored_from_the_copy_and_affects_no_others()
    {
        var settings = Open();
        settings.Set("first", 1);
        settings.Set("second", 2);
        settings.Save();
        settings = Open(); // updates the copy, and writes each value into a line of its own
        settings.Set("later", 3); // is missing in the copy
        settings.Save();

        var lines = File.ReadAllLines(FilePath);
        Assert.Equal(3, lines.Length);
        lines[0] = "\0\0\0";
        lines[2] = lines[2][..^1]; // without its last character
        File.WriteAllLines(FilePath, lines);

        settings = Open();
        Assert.Equal(1, settings.GetInt("first"));
        Assert.Equal(2, settings.GetInt("second"));
        Assert.False(settings.Has("later"));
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
        settings = Open(); // also makes a copy, as each start does
        settings.Delete("open game");
        settings.Save();
        Open(); // updates the copy

        File.Delete(FilePath);
        if (remainingContent != null) File.WriteAllText(FilePath, remainingContent);
        Open(); // restores the file from the copy
        settings = Open(); // reads the restored file
        Assert.Equal(5, settings.GetInt("best"));
        Assert.False(settings.Has("open game"));
    }

    [Fact]
    public void An_old_copy_doesnt_restore_deleted_settings()
    {
        var settings = Open();
        settings.Set("open game", 1);
        settings.Save();
        settings = Open(); // makes a copy that contains the open game
        settings.Delete("open game");
        settings.Set("coins", 5);
        settings.Save();

        // While a folder has the name of the temporary file, the copy can't be updated.
        var obstacle = Directory.CreateDirectory(BackupPath + ".new");
        Open(); // fails to update the copy
        obstacle.Delete();

        File.AppendAllText(FilePath, "incomplete line"); // makes the next start read the copy
        settings = Open();
        Assert.Equal(5, settings.GetInt("coins"));
        Assert.False(settings.Has("open game"));
    }

    [Fact]
    public void Settings_survive_if_another_program_deletes_the_file_while_the_app_runs()
    {
        var settings = Open();
        settings.Set("best", 5);
        settings.Save();
        settings = Open(); // creates the backup, which lacks all later changes
        settings.Set("level", 2);
        settings.Save();
        File.Delete(FilePath);
        settings.Save(); // restores the file, even if nothing has changed since the last save

        settings = Open();
        Assert.Equal(5, settings.GetInt("best"));
        Assert.Equal(2, settings.GetInt("level"));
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
        var obstacle = Directory.CreateDirectory(FilePath); // A folder with the name of the file.
        settings.Set("coins", 5);
        settings.Save();
        Assert.Contains("can't be saved", Assert.Single(logEntries).Text);

        obstacle.Delete();
        settings.Save();
        Assert.Equal(5, Open().GetInt("coins"));
    }

    /// <summary>
    /// A day of training saves the settings thousands of times, and each save adds a line to the file. The game would stutter if the whole
    /// file was rewritten each time.
    /// </summary>
    [Fact]
    public void A_long_file_is_rewritten_only_after_it_has_doubled()
    {
        var settings = Open();
        settings.Set("records", LongText('x'));
        settings.Save();
        // Whenever the app rewrites the file, it also writes the copy. So the copy stays missing until then.
        File.Delete(BackupPath);
        for (var coins = 1; coins <= 5; coins++)
        {
            settings.Set("coins", coins);
            settings.Save();
        }
        Assert.False(File.Exists(BackupPath));

        settings.Set("records", LongText('y'));
        settings.Save();
        Assert.True(File.Exists(BackupPath));
        Assert.Equal(5, Open().GetInt("coins"));
        Assert.StartsWith("y", Open().GetText("records"));

        static string LongText(char letter)
        {
            const int fiveMegabytes = 5 << 20;
            return new string(letter, fiveMegabytes);
        }
    }
}
