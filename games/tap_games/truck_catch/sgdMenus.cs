namespace Whale.TapGames.TruckCatch;

/// <summary>The round, from the first ball that falls to the last one that is lost.</summary>
public sealed class sgdMenus : Component
{
    /// <summary>Seconds in which the last ball is seen to go.</summary>
    const float Farewell = 1;

    /// <summary>Seconds until a ball that was caught falls onto the heap again.</summary>
    const float BackAfter = 1;

    public Node mainMenuUI, gameplayUI, pauseMenuUI, gameOverUI;
    public Button startButton, pauseButton, continueButton, replayButton, menuButton, againButton;
    public Label numberOfBalls, totalScore, currentLevel, multiplierText, finalScore;
    public Bar comboSlider;
    public sgdGateControl gate;
    public sgdTruckMovement traffic;
    public sgdBottomBoundaryCollider bottom;
    public Template ball;

    /// <summary>The heap.</summary>
    public Node balls;

    public sgdVars Vars { get; private set; } = new();

    protected override void OnStart()
    {
        startButton.OnClick(StartTheGame);
        againButton.OnClick(StartTheGame);
        replayButton.OnClick(StartTheGame);
        menuButton.OnClick(BackToTheMainMenu);
        pauseButton.OnClick(ShowPauseMenu);
        continueButton.OnClick(ClosePauseMenu);
        bottom.Lost.Add(Lose);
        foreach (var truck in traffic.trucks) truck.Caught.Add(ball => Catch(truck, ball));
        BackToTheMainMenu();
    }

    void StartTheGame()
    {
        CleanUpSceneState();
        gate.IsEnabled = true;
        ClosePauseMenu();
        const int perRow = 13;
        for (var i = 0; i < sgdVars.BallsAtFirst; i++)
            ball.Make(balls, new((i % perRow - perRow / 2) * 0.6f + Random.Range(-0.05f, 0.05f), 4.4f + i / perRow * 0.6f, 0));
    }

    void BackToTheMainMenu()
    {
        CleanUpSceneState();
        mainMenuUI.Open();
    }

    void CleanUpSceneState()
    {
        CancelAll();
        Time.Scale = 1;
        gate.IsEnabled = false;
        foreach (var ball in balls.Children) ball.Destroy();
        Vars = new();
        traffic.LineUp();
        ShowCounts();
    }

    void ShowPauseMenu()
    {
        Time.Scale = 0;
        pauseMenuUI.Open(back: ClosePauseMenu);
    }

    void ClosePauseMenu()
    {
        Time.Scale = 1;
        gameplayUI.Open(back: ShowPauseMenu);
    }

    protected override void OnUpdate() => traffic.Drive(Vars.level);

    void Catch(sgdTruckScoreCalculator truck, Ball ball)
    {
        var (level, multiplier) = (Vars.level, Vars.comboMultiplier);
        truck.Add(Vars.Catch(truck.multiplier));
        ball.WaitAbove();
        After(BackAfter, ball.Node.Show);
        Sound.Play(Sounds.Coin, 0.5f);
        ShowCounts();
        if (Vars.level > level)
        {
            Sound.Play(Sounds.LevelUp);
            currentLevel.Pop();
            Celebrate();
        }
        if (Vars.comboMultiplier == multiplier) return;
        Sound.Play(Sounds.Gift);
        multiplierText.Pop(1.5f);
    }

    void Lose(Ball ball)
    {
        if (Vars.comboMultiplier > 1) Sound.Play(Sounds.Wrong);
        Vars.Lose();
        ball.Node.Destroy();
        ShowCounts();
        if (Vars.numberOfBalls > 0) return;
        Sound.Play(Sounds.Win);
        After(Farewell, ShowGameOverMenu);
    }

    void ShowGameOverMenu()
    {
        gate.IsEnabled = false;
        finalScore.Text = $"{Vars.score}";
        gameOverUI.Open(back: BackToTheMainMenu);
    }

    void ShowCounts()
    {
        numberOfBalls.Text = $"{Vars.numberOfBalls}";
        totalScore.Text = $"{Vars.score}";
        currentLevel.Text = $"等级 {Vars.level}";
        multiplierText.Text = $"{Vars.comboMultiplier}X";
        comboSlider.Share = Vars.ComboShare;
    }
}
