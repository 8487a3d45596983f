namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Runs the levels until the time is up. Each level has more cars than the previous one.</summary>
public sealed class DaGameManager : Game
{
    /// <summary>Minimum time per car, in seconds. It extends the time limit of levels with many cars.</summary>
    const float SecondsPerCar = 4;

    /// <summary>Seconds until the next level starts after a win. The text on the card mentions this number.</summary>
    const float WinSeconds = 1.5f;

    /// <summary>Smallest <see cref="Camera.HalfHeight"/>, for levels with few cars.</summary>
    const float MinViewHalfHeight = 1.6f;

    /// <summary>Largest <see cref="Camera.HalfHeight"/>, for levels with many cars.</summary>
    const float MaxViewHalfHeight = 3.4f;

    /// <summary>Space between the outermost cars and the edge of the view, in units.</summary>
    const float ViewMargin = 0.8f;

    /// <summary>Number of cars in the first level.</summary>
    public int minCarsPerLevel = 5;

    /// <summary>Each level has this many more cars than the previous one.</summary>
    public int carsIncreasePerLevel = 3;

    public int maxCarsPerLevel = 80;

    /// <summary>Time limit of a level, in seconds. Levels with many cars have more time.</summary>
    public float levelTimeLimit = 180;

    public DaCarGenerator carGenerator;
    public Camera camera;

    /// <summary>Scenery at the edges of the screen. It is scaled with the camera's view, so that it stays at the edges.</summary>
    public Node surroundings;

    public Node winPanel, failPanel;
    public Label levelText, winText, carsText;
    public RoundClock clock;

    int currentLevel;
    int remainingCars;

    public IEnumerable<DaCarController> Cars => carGenerator.Node.Children.Select(car => car.Get<DaCarController>()!);

    /// <summary>Starts with level 1, whereas <see cref="Game.Play"/> starts the current level.</summary>
    public void StartNewGame()
    {
        currentLevel = 1;
        Play();
    }

    protected override void ResetRound()
    {
        carGenerator.ClearPreviousCars();
        winPanel.Hide();
    }

    protected override void Begin()
    {
        levelText.Text = $"第{currentLevel}关";
        var wantedCars = Math.Min(minCarsPerLevel + carsIncreasePerLevel * (currentLevel - 1), maxCarsPerLevel);
        // If the car park is too small for all of them, there are fewer.
        remainingCars = carGenerator.GenerateCars(wantedCars);
        ShowRemainingCars();
        FitView();
        var timeLimit = MathF.Max(levelTimeLimit, remainingCars * SecondsPerCar);
        clock.Begin(timeLimit, () => Lose(failPanel));
    }

    /// <summary>Shows all cars as large as possible.</summary>
    void FitView()
    {
        var halfHeightOfCars = Cars.Max(HalfHeightFor);
        camera.HalfHeight = Math.Clamp(halfHeightOfCars + ViewMargin, MinViewHalfHeight, MaxViewHalfHeight);
        surroundings.UniformScale = camera.HalfHeight / MaxViewHalfHeight;

        // Treats the view as twice as wide as tall.
        static float HalfHeightFor(DaCarController car)
        {
            var position = car.Node.Position2D;
            return MathF.Max(MathF.Abs(position.Y), MathF.Abs(position.X) / 2);
        }
    }

    void ShowRemainingCars() => carsText.Text = $"{remainingCars}";

    public void OnCarRemoved()
    {
        remainingCars--;
        ShowRemainingCars();
        carsText.PunchScale();
        if (remainingCars == 0) OnLevelComplete();
    }

    void OnLevelComplete()
    {
        if (!IsPlaying) return;
        End(next: Play, after: WinSeconds);
        Sound.Play(Sounds.Win);
        Celebrate();
        winText.Text = $"第{currentLevel}关完成！\n1.5秒后开始下一关...";
        winPanel.Show();
        winPanel.UniformScale = 0;
        winPanel.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        currentLevel++;
    }
}
