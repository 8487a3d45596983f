namespace Whale.Runners.LaneCar;

/// <summary>Drives until the car touches another one, and praises on the way.</summary>
public sealed class GlGameManager : Component
{
    /// <summary>Metres that are told, and units that are seen.</summary>
    const float distancePerSecond = 5, scrollSpeed = 3.6f;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.1f;

    public GlPlayerController playerController;
    public GlObstacleSpawner obstacleSpawner;
    public GlRoadController roadController;
    public Node startPanel, gamePanel, gameOverPanel;
    public Button startButton, restartButton;
    public Label distanceText, coinText, achievementText, resultText;

    readonly List<Achievement> locked = [];
    float distanceTraveled;
    int coinCount;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        obstacleSpawner.Crashed.Add(Crash);
        obstacleSpawner.CoinTaken.Add(CollectCoin);
        achievementText.Node.Zoom = 0;
    }

    void StartGame()
    {
        (distanceTraveled, coinCount) = (0, 0);
        locked.Clear();
        locked.AddRange(Achievement.All);
        coinText.SetText("0");
        achievementText.StopTweens();
        achievementText.Node.Zoom = 0;
        gamePanel.Open(back: EndGame);
        playerController.EnableControl(true);
        obstacleSpawner.StartSpawning();
    }

    protected override void OnUpdate()
    {
        if (!playerController.canControl) return;
        distanceTraveled += distancePerSecond * Time.Delta;
        distanceText.SetText($"行驶距离: {(int)distanceTraveled}米");
        roadController.Way += scrollSpeed * Time.Delta;
        obstacleSpawner.Move(scrollSpeed * Time.Delta);
        CheckAchievements();
    }

    void CollectCoin()
    {
        coinText.SetText($"{++coinCount}");
        coinText.Pop();
        Sound.Play(Sounds.Coin);
    }

    /// <summary>One at a time, so that each can be read.</summary>
    void CheckAchievements()
    {
        if (achievementText.Node.Zoom > 0 || locked.Find(achievement => achievement.IsReached(distanceTraveled, coinCount)) is not { } reached) return;
        locked.Remove(reached);
        Sound.Play(Sounds.LevelUp);
        achievementText.SetText(reached.message);
        achievementText.ScaleTo(1, 0.3f).Ease(Ease.OutBack).Then(achievementText.ScaleTo(0, 0.3f).Delay(2.4f));
    }

    /// <summary>Who looks at another window drives no farther.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused && playerController.canControl) EndGame();
    }

    void Crash()
    {
        playerController.Crash();
        Sound.Play(Sounds.Crash);
        ShakeScreen(16);
        After(Farewell, EndGame);
    }

    void EndGame()
    {
        Cancel(EndGame);
        if (playerController.canControl) playerController.EnableControl(false);
        resultText.SetText($"行驶距离: {(int)distanceTraveled}米\n金币: {coinCount}");
        gameOverPanel.Open(back: () => startPanel.Open());
    }
}
