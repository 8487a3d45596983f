namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Begins a game of the chosen difficulty, and ends it.</summary>
public sealed class HOGDifficultyManager : Component
{
    const string SoundSetting = "SoundVolume", MusicSetting = "MusicVolume";

    public Node mainMenuUI, gamePanel;
    public Button restartButton, menuButton;
    public Toggle soundToggle, musicToggle;
    public Screens screens;

    Difficulty current = Difficulty.All[0];
    Node? currentGameController;

    protected override void OnStart()
    {
        restartButton.OnClick(() => StartGame(current));
        menuButton.OnClick(ReturnToMainMenu);
        screens.back = ReturnToMainMenu;
        Remember(soundToggle, SoundSetting, World.Sound.Effects);
        Remember(musicToggle, MusicSetting, World.Sound.Music);
    }

    void Remember(Toggle toggle, string setting, SoundGroup group)
    {
        toggle.IsOn = Settings.GetFloat(setting, 1) > 0;
        group.FadeTo(toggle.IsOn ? 1 : 0);
        toggle.Changed.Add(isOn =>
        {
            group.FadeTo(isOn ? 1 : 0);
            Settings.Set(setting, isOn ? 1f : 0);
            Settings.Save();
        });
    }

    public void StartGame(Difficulty difficulty)
    {
        EndGame();
        current = difficulty;
        screens.scoreBar.Hide();
        gamePanel.Open(ReturnToMainMenu);
        currentGameController = Node.AddChild("GameController");
        currentGameController.Add(new HOGGameController { difficulty = difficulty, screens = screens });
    }

    void ReturnToMainMenu()
    {
        EndGame();
        mainMenuUI.Open();
    }

    void EndGame()
    {
        screens.clock.Stop();
        if (currentGameController) currentGameController.Destroy();
    }
}
