namespace Whale.Runners.LaneCar;

/// <summary>Drives until the car touches another one, and praises on the way.</summary>
public sealed class GlGameManager : Component
{
    const float distancePerSecond = 5, Speed = 3.6f, GameOverDelay = 1.1f;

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
        obstacleSpawner.Crashed.Add(() => Run(EndGame()));
        obstacleSpawner.CoinTaken.Add(CollectCoin);
        achievementText.Node.Zoom = 0;
    }

    void StartGame()
    {
        StopRoutines();
        (distanceTraveled, coinCount) = (0, 0);
        locked.Clear();
        locked.AddRange(Achievement.All);
        coinText.SetText("0");
        gamePanel.Open(back: () =>
        {
            playerController.EnableControl(false);
            startPanel.Open();
        });
        playerController.EnableControl(true);
        obstacleSpawner.StartSpawning();
    }

    protected override void OnUpdate()
    {
        if (!playerController.canControl) return;
        distanceTraveled += distancePerSecond * Time.Delta;
        distanceText.SetText($"行驶距离: {(int)distanceTraveled}米");
        roadController.Way += Speed * Time.Delta;
        obstacleSpawner.Move(Speed * Time.Delta);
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

    IEnumerator<Wait> EndGame()
    {
        playerController.Crash();
        Sound.Play(Sounds.Crash);
        ShakeScreen(16);
        yield return Wait.Seconds(GameOverDelay);
        resultText.SetText($"行驶距离: {(int)distanceTraveled}米\n金币: {coinCount}");
        gameOverPanel.Open(back: () => startPanel.Open());
    }
}
