using Whale.App;
using Whale.Engine.Storage;

namespace Whale.Tests.Engine;

/// <summary>Tests which settings belong to a game, to a player or to the whole app.</summary>
public class GameSettingsTests
{
    static readonly SceneEntry[] Games =
    [
        new("Bubbles", "Bubbles", () => new EmptyScene()),
        new("Runner", "Runner", () => new EmptyScene()),
    ];

    readonly MemorySettings file = new();
    readonly Settings appSettings;
    readonly World world;

    public GameSettingsTests()
    {
        appSettings = new Settings(file) { SharedKeys = new HashSet<string> { "COINS" } };
        world = new World(Games, appSettings);
    }

    /// <summary>Settings of the open game and the current player. They are a part of <see cref="appSettings"/>.</summary>
    Settings Settings => world.Settings;

    [Fact]
    public void Each_game_has_its_own_settings_but_shares_the_coins()
    {
        OpenGame("Bubbles", player: 1);
        Settings.Set("Level", 7);
        Settings.Set("COINS", 100);

        OpenGame("Runner", player: 1);
        Assert.Equal(0, Settings.GetInt("Level"));
        Assert.Equal(100, Settings.GetInt("COINS"));
        Settings.Set("Level", 2);
        Settings.Set("COINS", 150);

        OpenGame("Bubbles", player: 1);
        Assert.Equal(7, Settings.GetInt("Level"));
        Assert.Equal(150, Settings.GetInt("COINS"));
    }

    [Fact]
    public void Each_player_has_their_own_settings()
    {
        OpenGame("Bubbles", player: 1);
        Settings.Set("Level", 7);
        Settings.Set("COINS", 100);

        OpenGame("Bubbles", player: 2);
        Assert.Equal(0, Settings.GetInt("Level"));
        Assert.Equal(0, Settings.GetInt("COINS"));

        OpenGame("Bubbles", player: 1);
        Assert.Equal(7, Settings.GetInt("Level"));
        Assert.Equal(100, Settings.GetInt("COINS"));
    }

    [Fact]
    public void Settings_from_before_the_first_login_go_to_the_first_player()
    {
        const int nobody = 0;
        OpenGame("Bubbles", nobody);
        Settings.Set("Level", 7);
        Settings.Set("COINS", 100);

        OpenGame("Bubbles", player: 1);
        Assert.Equal(7, Settings.GetInt("Level"));
        Assert.Equal(100, Settings.GetInt("COINS"));

        OpenGame("Bubbles", player: 2);
        Assert.Equal(0, Settings.GetInt("Level"));
        Assert.Equal(0, Settings.GetInt("COINS"));
    }

    [Fact]
    public void Settings_of_the_app_belong_to_no_game()
    {
        appSettings.Set("Server", "https://example.org");
        OpenGame("Bubbles", player: 1);
        Assert.False(Settings.Has("Server"));
        Assert.Equal("https://example.org", appSettings.GetText("Server"));
    }

    [Fact]
    public void Settings_of_a_game_survive_a_restart_of_the_app()
    {
        OpenGame("Bubbles", player: 1);
        Settings.Set("Level", 7);
        world.ShutDown();
        var settingsAfterRestart = new Settings(file);
        Assert.Equal(7, settingsAfterRestart.ForGame(1, "Bubbles").GetInt("Level"));
    }

    void OpenGame(string scene, int player)
    {
        world.PlayerId = player;
        world.Load(scene);
        world.Step();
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
        const string growingWhale = "Whale.Frame"; // isn't a game, but has its own settings like one
        var oldSettings = new Settings(file);
        oldSettings.Set("CurrentLevel", 12);
        oldSettings.Set($"{game}.GameMode", 1);
        oldSettings.Set("LocalExperience", "900");
        oldSettings.Set("SavedUsername", "小明");
        oldSettings.Save();

        const int firstChild = 3;
        const int nextChild = 4;
        var settings = GameSettings.Open(file);
        var updatedApp = new World(Scenes.All, settings);
        updatedApp.PlayerId = firstChild;
        Assert.Equal(12, settings.ForGame(firstChild, game).GetInt("CurrentLevel"));
        Assert.Equal(1, settings.ForGame(firstChild, game).GetInt("GameMode"));
        Assert.Equal(900, settings.ForGame(firstChild, growingWhale).GetInt("LocalExperience"));

        updatedApp.PlayerId = nextChild;
        Assert.Equal(0, settings.ForGame(nextChild, game).GetInt("CurrentLevel"));
        Assert.Equal(0, settings.ForGame(nextChild, game).GetInt("GameMode"));

        Assert.False(settings.Has("CurrentLevel"));
        // The name of the last user belongs to no child, so it stays where it was.
        Assert.Equal("小明", settings.GetText("SavedUsername"));
    }
}
