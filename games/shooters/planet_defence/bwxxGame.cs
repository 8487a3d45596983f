namespace Whale.Shooters.PlanetDefence;

/// <summary>Runs a round until the planet has no health left. All ships, bullets and pickups are children of this node.</summary>
public sealed class bwxxGame : Game
{
    const string HighscoreSetting = "Highscore";

    /// <summary>Seconds for which a pickup protects the planet.</summary>
    const float ShieldSeconds = 8;

    /// <summary>Size of the screenshot on the result page, in screen points. It shows the planet and the ship that hit it last.</summary>
    static readonly Vector2 HitViewSize = new(600, 250);

    public Node gameOverUI;

    /// <summary>Label with the time since the start of the round.</summary>
    public Label timeElapsed;

    /// <summary>Labels with the time of this round and the best time, on the result page. "go" stands for "game over".</summary>
    public Label goDefendTime, goHighscoreTime;

    public Bar planetHealthBar;
    public bwxxCameraController cameraController;
    public bwxxPlanet planet;
    public bwxxRocket rocket;
    public bwxxEnemySpawner enemySpawner;
    public bwxxPickupSpawner pickupSpawner;

    /// <summary>Objects that appear for a while after the player has hit a pickup.</summary>
    public Node planetShield, turret;

    /// <summary>Seconds for which the player has defended the planet.</summary>
    float gameTime;

    /// <summary>Whether ships attack. They wait until the camera has moved from the menu to the planet.</summary>
    public bool gameActive { get; private set; }

    protected override void ResetRound()
    {
        foreach (var node in Node.Children) node.Destroy();
        gameTime = 0;
        gameActive = false;
        cameraController.SetMenuView();
        planetShield.Hide();
        turret.Hide();
        rocket.Reset();
        planet.Reset();
        ShowHealth();
        ShowTime();
    }

    public void ShowHealth() => planetHealthBar.Fraction = planet.HealthFraction;

    void ShowTime() => timeElapsed.Text = $"TIME ELAPSED\n<size=55>{gameTime.ToClock()}</size>";

    protected override void Begin()
    {
        planet.WakeUp();
        cameraController.TransitionToGameView(StartGame);
    }

    void StartGame()
    {
        gameActive = true;
        rocket.IsEnabled = true;
        enemySpawner.ResetSpawner();
        pickupSpawner.ResetSpawner();
    }

    protected override void OnUpdate()
    {
        if (!gameActive) return;
        gameTime += Time.Delta;
        ShowTime();
        var window = VisibleArea.Window(World);
        var visibleShip = Node.GetAllInChildren<bwxxEnemy>().Find(ship => window.Contains(ship.Node.Position2D));
        if (visibleShip) ShowGuideHand(visibleShip, HandGesture.Hold);
    }

    protected override void SaveResult() => SaveBest(HighscoreSetting, gameTime);

    /// <summary>Ends the round. The result page also shows the best time before this round, or this time if there was none.</summary>
    public void EndGame()
    {
        if (!gameActive) return;
        gameActive = false;
        var previousBest = BestOfEarlierRounds(HighscoreSetting);
        var shownBest = previousBest > 0 ? previousBest : gameTime;
        goDefendTime.Text = $"You defended the planet for...\n<size=50>{gameTime.ToClock()}</size>  minutes";
        goHighscoreTime.Text = $"Your highscore is...\n<size=50>{shownBest.ToClock()}</size>  minutes";
        WinIfRecordElseLose(gameOverUI, closeUpOf: AddScreenshotCenter(), closeUpSize: HitViewSize);
        rocket.IsEnabled = false;
        rocket.Vanish();
        planet.Vanish();
    }

    /// <summary>Adds a node between the planet and the nearest ship. The screenshot on the result page is centred there.</summary>
    Node AddScreenshotCenter()
    {
        var center = Node.AddChild("Screenshot centre");
        var nearestShip = World.FindAll<bwxxEnemy>().MinBy(ship => ship.Node.Position2D.Length());
        if (nearestShip) center.Position2D = nearestShip.Node.Position2D * 0.6f;
        return center;
    }

    /// <summary>
    /// Shows the shield around the planet for a while. By design, a second pickup doesn't make the shield last longer: the call that the
    /// first pickup has scheduled still hides it.
    /// </summary>
    public void SetTempPlanetShield()
    {
        planetShield.Show();
        After(ShieldSeconds, planetShield.Hide);
    }

    /// <summary>Shows the turret, which hides itself after some seconds.</summary>
    public void SetTurret() => turret.Show();
}
