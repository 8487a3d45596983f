namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Begins a game of the chosen difficulty, and ends it.</summary>
public sealed class HOGDifficultyManager : Component
{
    const string SoundSetting = "SoundVolume", MusicSetting = "MusicVolume";

    public Node mainMenuUI, gamePanel, optionsScreen;
    public Button optionsButton, continueButton, leaveButton, restartButton, menuButton;
    public Toggle soundToggle, musicToggle;
    public Screens screens;

    Difficulty current = Difficulty.All[0];
    HOGGameController? currentGameController;

    protected override void OnStart()
    {
        restartButton.OnClick(() => StartGame(current));
        menuButton.OnClick(ReturnToMainMenu);
        leaveButton.OnClick(ReturnToMainMenu);
        optionsButton.OnClick(ShowOptions);
        continueButton.OnClick(GoOn);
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
        gamePanel.Open(ShowOptions);
        currentGameController = Node.AddChild("GameController").Add(new HOGGameController { difficulty = difficulty, screens = screens });
    }

    /// <summary>The back key holds a round at first, and then leaves it.</summary>
    void ShowOptions()
    {
        if (currentGameController!.PauseTimer()) optionsScreen.Open(ReturnToMainMenu);
        else ReturnToMainMenu();
    }

    void GoOn()
    {
        gamePanel.Open(ShowOptions);
        currentGameController!.StartTimer();
    }

    void ReturnToMainMenu()
    {
        EndGame();
        mainMenuUI.Open();
    }

    void EndGame()
    {
        screens.clock.Stop();
        if (currentGameController) currentGameController.Node.Destroy();
    }
}
