namespace Whale.Runners.LaneCar;

/// <summary>Lets the car drive until it hits another one, and announces achievements on the way.</summary>
public sealed class GlGameManager : Game
{
    /// <summary>Multiplier for all speeds on the road while the guide hand is visible, so that the child has time to follow.</summary>
    const float GuidedSpeedFactor = 0.5f;

    /// <summary>Metres that the distance counter adds per second.</summary>
    public float distancePerSecond = 5;

    /// <summary>
    /// Speed of the scrolling road and of the other cars, in units per second. On a slower road, the cars are closer together, unless
    /// <see cref="GlObstacleSpawner.spawnRate"/> is lower, too.
    /// </summary>
    public float scrollSpeed = 4;

    /// <summary>Messages that praise the child. If several are due at once, they appear in this order.</summary>
    public IReadOnlyList<Achievement> achievements = Achievement.All;

    /// <summary>Seconds for which an achievement is shown.</summary>
    public float achievementShowDuration = 3;

    /// <summary>Largest scale of an achievement while it pulsates.</summary>
    public float achievementPulseScale = 1.2f;

    /// <summary>Speed with which an achievement pulsates, in radians per second.</summary>
    public float achievementPulseSpeed = 5;

    public GlPlayerController playerController;
    public GlObstacleSpawner obstacleSpawner;
    public GlRoadController roadController;
    public Node gameOverPanel;
    public Label distanceText, coinText, achievementText, endText, resultText;

    /// <summary>Achievements that haven't been shown in this drive.</summary>
    readonly List<Achievement> unshownAchievements = [];

    float distanceTraveled;
    int coinCount;

    protected override void OnCreate()
    {
        obstacleSpawner.Crashed.Add(Crash);
        obstacleSpawner.CoinTaken.Add(CollectCoin);
    }

    protected override void ResetRound()
    {
        distanceTraveled = 0;
        coinCount = 0;
        unshownAchievements.Clear();
        unshownAchievements.AddRange(achievements);
        coinText.Text = "0";
        achievementText.StopTweens();
        achievementText.Node.Hide();
        playerController.EnableControl(false); // until the drive begins
        obstacleSpawner.ClearAllObjects();
    }

    protected override void Begin() => playerController.EnableControl(true);

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        var seconds = IsGuided ? Time.Delta * GuidedSpeedFactor : Time.Delta;
        distanceTraveled += distancePerSecond * seconds;
        distanceText.Text = $"行驶距离: {(int)distanceTraveled}米";

        var scrolledDistance = scrollSpeed * seconds;
        roadController.scrolledDistance += scrolledDistance;
        obstacleSpawner.Move(scrolledDistance, seconds);
        // A child who steers with a finger on the road needs no hand.
        if (!World.Pointer.IsHeldInWorld) ShowFreeLane();
        CheckAchievements();
    }

    /// <summary>If a car is ahead, lets the guide hand press the button that leads to a lane with more free road.</summary>
    void ShowFreeLane()
    {
        var isCarAhead = obstacleSpawner.EndOfFreeRoad(playerController.targetX) < GlObstacleSpawner.SpawnY;
        if (!isCarAhead) return;
        var direction = DirectionToFreeLane();
        if (direction == 0) return;
        var button = direction < 0 ? playerController.leftButton : playerController.rightButton;
        ShowGuideHand(button.Icon()); // The hand counts as followed even if the child touches the road instead of the button.
    }

    /// <summary>
    /// Returns the side on which the next lane is free for longer than the current one: -1 for left, 1 for right. Returns 0 if a car in the
    /// next lane has to pass first.
    /// </summary>
    int DirectionToFreeLane()
    {
        var step = playerController.clickMoveDistance;
        var x = playerController.targetX;
        var toMiddle = x > 0 ? -1 : 1;
        var freeRoad = obstacleSpawner.EndOfFreeRoad(x);
        var freeRoadTowardsMiddle = obstacleSpawner.EndOfFreeRoad(x + toMiddle * step);
        var freeRoadTowardsEdge = obstacleSpawner.EndOfFreeRoad(x - toMiddle * step);

        if (freeRoadTowardsMiddle > freeRoad) return toMiddle;
        if (freeRoadTowardsEdge > freeRoad) return -toMiddle;
        // In both lanes, the road is free up to the same row of cars. By default, a row has at most two cars, so the lane after the next one
        // is free.
        var areCarsSideBySide = freeRoadTowardsMiddle == freeRoad;
        return areCarsSideBySide ? toMiddle : 0;
    }

    void CollectCoin()
    {
        coinCount++;
        coinText.Text = $"{coinCount}";
        coinText.PunchScale();
        Sound.Play(Sounds.Coin);
    }

    /// <summary>Shows one achievement at a time, so that each can be read.</summary>
    void CheckAchievements()
    {
        var isAnotherShown = achievementText.Node.IsActive;
        if (isAnotherShown) return;
        var reached = unshownAchievements.Find(achievement => achievement.IsReached(distanceTraveled, coinCount));
        if (reached == null) return;

        unshownAchievements.Remove(reached);
        Sound.Play(Sounds.LevelUp);
        achievementText.Text = reached.message;
        achievementText.Node.Show();
        achievementText.Animate(from: 0, to: achievementShowDuration, seconds: achievementShowDuration, Pulse)
            .Ease(Ease.Linear)
            .Then(achievementText.Node.Hide);
    }

    /// <param name="seconds">Seconds since the achievement appeared.</param>
    void Pulse(float seconds)
    {
        var largestChange = achievementPulseScale - 1;
        achievementText.Node.UniformScale = 1 + largestChange * MathF.Sin(seconds * achievementPulseSpeed);
    }

    void Crash()
    {
        playerController.Crash();
        Sound.Play(Sounds.Crash);
        ShakeScreen(strength: 16);
        SetResult("撞车了！");
        Lose(gameOverPanel, closeUpOf: playerController, closeUpSize: new(700, 480));
    }

    /// <summary>Handles going back during a drive. Opens the result page, instead of leaving the game immediately.</summary>
    protected override void GoBack() => EndWithoutCrash();

    /// <summary>Ends the drive when the window loses focus.</summary>
    protected override void OnFocus(bool focused)
    {
        if (!focused && IsPlaying) EndWithoutCrash();
    }

    void EndWithoutCrash()
    {
        End(gameOverPanel, after: 0);
        playerController.EnableControl(false);
        SetResult("到站啦！");
    }

    void SetResult(string title)
    {
        endText.Text = title;
        resultText.Text = $"行驶距离: {(int)distanceTraveled}米\n金币: {coinCount}";
    }
}
