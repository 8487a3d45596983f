namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Runs the levels until the time is up. Each level has more cars than the previous one.</summary>
public sealed class DaGameManager : Game
{
    const int minCarsPerLevel = 5, carsIncreasePerLevel = 3, maxCarsPerLevel = 80;

    /// <summary>Time limit of a level, in seconds. Levels with many cars have more time.</summary>
    const float levelTimeLimit = 180;

    /// <summary>Minimum time per car, in seconds. It extends the time limit of levels with many cars.</summary>
    const float CarSeconds = 4;

    /// <summary>Seconds until the next level starts after a win, and seconds until the result page opens after a loss.</summary>
    const float WinSeconds = 1.5f, LookBack = 1;

    /// <summary>Smallest and largest <see cref="Camera.HalfHeight"/>, and margin around the cars.</summary>
    const float ClosestView = 1.6f, WidestView = 3.4f, Room = 0.8f;

    public DaCarGenerator carGenerator;
    public Camera camera;

    /// <summary>Scenery at the edges of the screen. It is scaled with the camera's view, so that it stays at the edges.</summary>
    public Node surroundings;

    public Node winPanel, failPanel;
    public Label levelText, winText, carsText;
    public RoundTimer clock;

    int currentLevel;
    int remainingCars;

    public IEnumerable<DaCarController> Cars => carGenerator.Node.Children.Select(car => car.Get<DaCarController>()!);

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
        remainingCars = carGenerator.GenerateCars(Math.Min(minCarsPerLevel + carsIncreasePerLevel * (currentLevel - 1), maxCarsPerLevel));
        ShowCars();
        LookCloser();
        clock.Begin(MathF.Max(levelTimeLimit, remainingCars * CarSeconds), () => LoseUnlessRecord(failPanel, after: LookBack));
    }

    void LookCloser()
    {
        var reach = Cars.Max(car => MathF.Max(MathF.Abs(car.Node.Position2D.Y), MathF.Abs(car.Node.Position2D.X) / 2));
        camera.HalfHeight = Math.Clamp(reach + Room, ClosestView, WidestView);
        surroundings.UniformScale = camera.HalfHeight / WidestView;
    }

    void ShowCars() => carsText.Text = $"{remainingCars}";

    public void OnCarRemoved()
    {
        remainingCars--;
        ShowCars();
        carsText.PunchScale();
        if (remainingCars == 0) OnLevelComplete();
    }

    void OnLevelComplete()
    {
        if (!IsPlaying) return;
        End(Play, WinSeconds);
        Sound.Play(Sounds.Win);
        Celebrate();
        winText.Text = $"第{currentLevel}关完成！\n1.5秒后开始下一关...";
        winPanel.Show();
        winPanel.UniformScale = 0;
        winPanel.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        currentLevel++;
    }
}
