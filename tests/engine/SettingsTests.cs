using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>What is left of the settings after a restart, whatever ended the app.</summary>
public sealed class SettingsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-settings").FullName;
    readonly Log log = new();

    string FilePath => Path.Combine(folder, "settings.jsonl");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    Settings Open() => new(new SettingsFile(FilePath, log));

    [Fact]
    public void A_file_cut_off_anywhere_still_holds_whole_saves()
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
    public void What_is_set_is_safe_when_the_player_turns_away()
    {
        var settings = Open();
        var world = Play.Scene(_ => { }, settings).World;
        var coins = 0;
        foreach (var turnAway in (Action[])[() => world.Focus(false), () => world.Pause(true), world.Quit])
        {
            settings.Set("coins", ++coins);
            turnAway();
            Assert.Equal(coins, Open().GetInt("coins"));
        }
    }

    [Fact]
    public void The_app_opens_with_its_settings_also_when_nothing_can_be_written()
    {
        var settings = Open();
        settings.Set("coins", 5);
        settings.Save();
        Directory.CreateDirectory(FilePath + ".new");
        Assert.Equal(5, Open().GetInt("coins"));
        Assert.Single(log.Entries);
    }

    [Fact]
    public void What_couldnt_be_saved_is_saved_the_next_time()
    {
        var settings = Open();
        Directory.CreateDirectory(FilePath);
        settings.Set("coins", 5);
        settings.Save();
        Assert.Contains("can't be saved", Assert.Single(log.Entries).Text);

        Directory.Delete(FilePath);
        settings.Save();
        Assert.Equal(5, Open().GetInt("coins"));
    }
}
