namespace Whale.Runners.LaneCar;

/// <summary>Lets the car drive until it hits another one, and announces achievements on the way.</summary>
public sealed class GlGameManager : Game
{
    /// <summary>Metres that the distance counter adds per second.</summary>
    const float distancePerSecond = 5;

    /// <summary>Speed of the scrolling road, in units per second.</summary>
    public const float scrollSpeed = 4;

    /// <summary>Seconds for which an achievement is shown.</summary>
    const float achievementShowDuration = 3;

    /// <summary>Strength and speed with which the message pulsates while it is shown.</summary>
    const float achievementPulse = 0.2f, achievementPulseSpeed = 5;

    public GlPlayerController playerController;
    public GlObstacleSpawner obstacleSpawner;
    public GlRoadController roadController;
    public Node gameOverPanel;
    public Label distanceText, coinText, achievementText, endText, resultText;

    readonly List<Achievement> locked = [];
    float distanceTraveled;
    int coinCount;

    protected override void OnCreate()
    {
        obstacleSpawner.Crashed.Add(Crash);
        obstacleSpawner.CoinTaken.Add(CollectCoin);
    }

    protected override void ResetRound()
    {
        (distanceTraveled, coinCount) = (0, 0);
        locked.Clear();
        locked.AddRange(Achievement.All);
        coinText.SetText("0");
        achievementText.StopTweens();
        achievementText.Node.Hide();
        playerController.EnableControl(false);
        obstacleSpawner.ClearAllObjects();
    }

    protected override void Begin() => playerController.EnableControl(true);

    /// <summary>Ends the drive and opens the result page, instead of leaving the game immediately.</summary>
    protected override void GoBack() => Arrive();

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        distanceTraveled += distancePerSecond * Time.Delta;
        distanceText.SetText($"行驶距离: {(int)distanceTraveled}米");
        var distance = scrollSpeed * Time.Delta;
        roadController.Travelled += distance;
        obstacleSpawner.Move(distance);
        CheckAchievements();
    }

    void CollectCoin()
    {
        coinText.SetText($"{++coinCount}");
        coinText.PunchScale();
        Sound.Play(Sounds.Coin);
    }

    /// <summary>Shows one achievement at a time, so that each can be read.</summary>
    void CheckAchievements()
    {
        if (achievementText.Node.IsActive || locked.Find(achievement => achievement.IsReached(distanceTraveled, coinCount)) is not { } reached) return;
        locked.Remove(reached);
        Sound.Play(Sounds.LevelUp);
        achievementText.SetText(reached.message);
        achievementText.Node.Show();
        achievementText.Animate(0, achievementShowDuration, achievementShowDuration, Pulse).Ease(Ease.Linear).Then(achievementText.Node.Hide);
    }

    void Pulse(float seconds) => achievementText.Node.UniformScale = 1 + achievementPulse * MathF.Sin(seconds * achievementPulseSpeed);

    /// <summary>Ends the drive when the window loses focus.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused) Arrive();
    }

    void Crash()
    {
        playerController.Crash();
        Sound.Play(Sounds.Crash);
        ShakeScreen(16);
        TellResult("撞车了！");
        LoseUnlessRecord(gameOverPanel, victim: playerController, viewSize: new(700, 480));
    }

    void Arrive()
    {
        if (!IsPlaying) return;
        End(gameOverPanel, after: 0);
        playerController.EnableControl(false);
        TellResult("到站啦！");
    }

    void TellResult(string title)
    {
        endText.SetText(title);
        resultText.SetText($"行驶距离: {(int)distanceTraveled}米\n金币: {coinCount}");
    }
}
