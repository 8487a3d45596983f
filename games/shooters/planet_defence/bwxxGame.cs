namespace Whale.Shooters.PlanetDefence;

/// <summary>A round: it lasts for as long as the planet has health. All that flies is below its node.</summary>
public sealed class bwxxGame : Component
{
    const string HighscoreSetting = "Highscore";
    const float ShieldSeconds = 8;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.4f;

    public bwxxUI ui;
    public bwxxCameraController cameraController;
    public bwxxPlanet planet;
    public bwxxRocket rocket;

    /// <summary>What a pickup brings for a while.</summary>
    public Node planetShield, turret;

    float gameTime;

    /// <summary>While it is so, things move, come and count.</summary>
    public bool gameActive { get; private set; }

    protected override void OnStart()
    {
        ui.playButton.OnClick(RestartGame);
        ui.restartButton.OnClick(RestartGame);
        ShowMenu();
    }

    void ShowMenu()
    {
        Clear();
        cameraController.SetMenuView();
        ui.menuUI.Open();
    }

    void RestartGame()
    {
        Clear();
        ui.SetGameUI(back: ShowMenu);
        ui.SetTime(0);
        cameraController.TransitionToGameView(StartGame);
    }

    void Clear()
    {
        CancelAll();
        gameActive = false;
        foreach (var thing in Node.Children) thing.Destroy();
        planetShield.Hide();
        turret.Hide();
        rocket.Reset();
        planet.Reset();
        ui.SetPlanetHealthBarValue(planet.health);
    }

    void StartGame()
    {
        (gameTime, gameActive, rocket.IsEnabled) = (0, true, true);
        Node.Get<bwxxEnemySpawner>()!.ResetSpawner();
        Node.Get<bwxxPickupSpawner>()!.ResetSpawner();
    }

    protected override void OnUpdate()
    {
        if (gameActive) ui.SetTime(gameTime += Time.Delta);
    }

    public void EndGame()
    {
        if (!gameActive) return;
        (gameActive, rocket.IsEnabled) = (false, false);
        rocket.Vanish();
        planet.Vanish();
        Sound.Play(Sounds.Lose);
        After(Farewell, ShowResult);
    }

    /// <summary>The best time as it stood before the round, unless there was none.</summary>
    void ShowResult()
    {
        var best = Settings.GetFloat(HighscoreSetting);
        ui.SetGameOverUI(gameTime, best == 0 ? gameTime : best, back: ShowMenu);
        if (gameTime <= best) return;
        Settings.Set(HighscoreSetting, gameTime);
        Settings.Save();
        Celebrate();
    }

    /// <summary>Another one doesn't lengthen the first.</summary>
    public void SetTempPlanetShield()
    {
        planetShield.Show();
        After(ShieldSeconds, planetShield.Hide);
    }

    public void SetTurret() => turret.Show();
}
