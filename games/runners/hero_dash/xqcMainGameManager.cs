namespace Whale.Runners.HeroDash;

/// <summary>Leads through the game and measures how far the hero comes. Once in a run it may go on after a crash.</summary>
public sealed class xqcMainGameManager : Component
{
    const string RecordSetting = "record", SoundSetting = "sound";

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1;

    public xqcHero hero;
    public xqcObstacleGenerator obstacleGenerator;
    public xqcGameOverMenu gameOverMenu;
    public Follower follower;
    public xqcDifficultyConfigAsset[] difficultyConfigAssets = [];
    public Node startGamePanel, gamePanel, pausePanel;
    public Button startGameButton, pauseButton, resumeButton, restartButton;
    public Toggle soundToggle;
    public Label distanceText, highscoreText;

    Node? countdown;

    /// <summary>In units, from where the run began.</summary>
    public float CurrentDistance => hero.Node.Position2D.X;

    protected override void OnStart()
    {
        startGameButton.OnClick(StartGame);
        pauseButton.OnClick(PauseGame);
        resumeButton.OnClick(ResumeGame);
        restartButton.OnClick(RestartGame);
        hero.Died = () => After(Farewell, GameOver);
        soundToggle.IsOn = Settings.GetInt(SoundSetting, 1) == 1;
        Sound.Volume = soundToggle.IsOn ? 1 : 0;
        soundToggle.Changed.Add(SetSound);
        RestartGame();
    }

    public void StartGame()
    {
        gameOverMenu.ResetOffer();
        PrepareGame(from: 0);
    }

    public void Continue() => PrepareGame(from: CurrentDistance);

    void PrepareGame(float from)
    {
        hero.PrepareToRun(from);
        follower.JumpThere();
        obstacleGenerator.ResetGenerator();
        gamePanel.Open(back: PauseGame);
        UpdateDifficulty();
        countdown = Countdown(3, () => hero.IsAlive = true);
    }

    /// <summary>Back to the start panel.</summary>
    public void RestartGame()
    {
        CancelAll();
        Time.Scale = 1;
        if (countdown) countdown.Destroy();
        hero.PrepareToRun(0);
        follower.JumpThere();
        obstacleGenerator.ResetGenerator();
        obstacleGenerator.Obstacles = [];
        highscoreText.Text = $"最远 {Written(Settings.GetFloat(RecordSetting))}";
        startGamePanel.Open();
    }

    void PauseGame()
    {
        Time.Scale = 0;
        pausePanel.Open(back: ResumeGame);
    }

    void ResumeGame()
    {
        Time.Scale = 1;
        gamePanel.Open(back: PauseGame);
    }

    void SetSound(bool isOn)
    {
        Sound.Volume = isOn ? 1 : 0;
        Settings.Set(SoundSetting, isOn ? 1 : 0);
        Settings.Save();
    }

    protected override void OnUpdate()
    {
        distanceText.Text = Written(CurrentDistance);
        if (hero.IsAlive) UpdateDifficulty();
    }

    void UpdateDifficulty()
    {
        var difficulty = difficultyConfigAssets.Last(one => one.distanceToReachToUnlockThisDifficulty <= CurrentDistance);
        (hero.SpeedCoefficient, obstacleGenerator.Obstacles) = (difficulty.speedCoefficient, difficulty.obstacles);
    }

    void GameOver()
    {
        var record = Settings.GetFloat(RecordSetting);
        if (record < CurrentDistance)
        {
            Settings.Set(RecordSetting, MathF.Floor(CurrentDistance));
            Settings.Save();
        }
        gameOverMenu.Init(CurrentDistance, record);
    }

    /// <summary>Whole units, with a blank after the thousands.</summary>
    public static string Written(float distance) => $"{MathF.Floor(distance):N0}".Replace(',', ' ');
}
