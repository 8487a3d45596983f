namespace Whale.TapGames.CattleDisc;

/// <summary>
/// Counts the cows that land. The more cows land in a row, the more points each of them is worth. When the planet is full, the herd moves
/// on to the next one.
/// </summary>
public sealed class NiGameManager : Game
{
    /// <summary>Angle in degrees that a cow needs to land between two others. If no gap is wider, the planet is full.</summary>
    const float LandingGap = 50;

    /// <summary>Increase in the cows' speed on each new planet, in degrees per second.</summary>
    const float SpeedIncrease = 5;

    /// <summary>Highest speed of the cows, in degrees per second. If they were faster, a child could hardly hit a gap.</summary>
    const float MaxWalkingSpeed = 90;

    /// <summary>On each new planet, cows can jump only after this many seconds, so that the child has time to look.</summary>
    const float LookSeconds = 1;

    const int PointsPerCow = 10;

    /// <summary>
    /// Points are multiplied by <c>Multiplier</c> when at least <c>Threshold</c> cows have landed in a row. The highest threshold has to
    /// come first.
    /// </summary>
    public (int Threshold, float Multiplier)[] combos = [(10, 3), (5, 2), (3, 1.5f)];

    /// <summary>
    /// Radius of the circle on which the cows walk. If you change it, the planet's picture and the height of the camera's view also need
    /// another size.
    /// </summary>
    public float radius = 2.5f;

    /// <summary>Speed at which the cows walk around the first planet, in degrees per second, up to <see cref="MaxWalkingSpeed"/>.</summary>
    public float rotationSpeed = 50;

    /// <summary>Strength with which a collision shakes the screen, in screen points. At 0, the screen doesn't shake.</summary>
    public float shakeAmount = 24;

    /// <summary>Seconds between a collision and the result page.</summary>
    public float gameOverDelay = 2;

    public NiSpawnController launcher;
    public Node planet, gameOverPanel;
    public Label scoreText, comboText, finalText;

    int score;

    /// <summary>Number of cows that have landed in a row.</summary>
    int comboCount;

    /// <summary>Number of planets that the herd has left since the round began.</summary>
    int planetIndex;

    /// <summary>The row of <see cref="combos"/> that applies now. Its threshold is 0 while too few cows have landed in a row.</summary>
    (int Threshold, float Multiplier) CurrentCombo =>
        combos.FirstOrDefault(combo => comboCount >= combo.Threshold, defaultValue: (0, 1));

    protected override void ResetRound()
    {
        foreach (var cow in Node.Children) cow.Destroy();
        score = 0;
        comboCount = 0;
        planet.StopTweens(); // The herd may have been on its way to the next planet.
        ArriveAt(0);
        ShowCounts();
    }

    protected override void Begin() => AddFirstCows();

    void ShowCounts()
    {
        scoreText.Text = $"分数: {score}";
        comboText.Text = $"连击: {comboCount}";
        comboText.Node.IsActive = CurrentCombo.Threshold > 0;
    }

    void ArriveAt(int newPlanetIndex)
    {
        planetIndex = newPlanetIndex;
        planet.SetPicture(Props.Planets[planetIndex % Props.Planets.Length]);
        planet.UniformScale = 1;
        var walkingSpeed = MathF.Min(rotationSpeed + planetIndex * SpeedIncrease, MaxWalkingSpeed);
        launcher.rotationSpeed = walkingSpeed; // The launcher passes it on to each new cow.
    }

    /// <summary>Puts two cows on the planet, at least 90 degrees apart, so that the child has to aim from the beginning.</summary>
    void AddFirstCows()
    {
        var angle = Random.Range(0, 360f);
        launcher.MakeCow().StandAt(angle);
        launcher.MakeCow().StandAt(angle + Random.Range(90f, 270));
        launcher.PauseFor(LookSeconds);
    }

    /// <summary>Adds the points for a cow that has landed. If the planet is full now, the herd moves on.</summary>
    public void OnCowLanded(NiCattleController cow)
    {
        AddScore(cow);
        var cowAngles = Node.GetAllInChildren<NiCattleController>().Select(controller => controller.Node.LocalAngle);
        var isPlanetFull = Angles.WidestGap(cowAngles) < LandingGap;
        if (isPlanetFull) Run(MoveToNextPlanet());
    }

    void AddScore(NiCattleController cow)
    {
        comboCount++;
        var (threshold, multiplier) = CurrentCombo;
        var points = (int)MathF.Round(PointsPerCow * multiplier);
        score += points;
        ShowCounts();
        scoreText.PunchScale();

        // The points appear on the planet, because the child is already looking there for the next gap.
        if (multiplier > 1) planet.ShowFloatingText($"+{points}  x{multiplier:F1}", Theme.Amber);
        else planet.ShowFloatingText($"+{points}", Theme.Green);

        var hasNewMultiplier = comboCount == threshold;
        Sound.Play(hasNewMultiplier ? Sounds.LevelUp : Sounds.Combo(comboCount));
        Burst.ShowAt(World.SceneRoot, cow.Node.Position, BurstLook.Puff, Theme.White, width: 1.5f).Order = 2;
    }

    IEnumerator<Wait> MoveToNextPlanet()
    {
        launcher.PauseFor(float.PositiveInfinity); // AddFirstCows ends this pause.
        Sound.Play(Sounds.Win);
        Celebrate();
        planet.ShowFloatingText("下一个星球！");
        foreach (var cow in Node.GetAllInChildren<NiCattleController>()) cow.JumpOff();
        yield return Wait.Seconds(1);
        yield return planet.ScaleTo(0, 0.3f).Ease(Ease.In);
        ArriveAt(planetIndex + 1);
        planet.UniformScale = 0;
        yield return planet.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        AddFirstCows();
    }

    /// <param name="cow">The cow that has jumped against another one.</param>
    public void GameOver(NiCattleController cow)
    {
        if (!IsPlaying) return;
        Lose(gameOverPanel, gameOverDelay, closeUpOf: cow);
        Sound.Play(Sounds.Cow);
        ShakeScreen(shakeAmount);
        finalText.Text = $"得了 {score} 分！";
    }
}
