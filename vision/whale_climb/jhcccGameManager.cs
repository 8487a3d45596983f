namespace Whale.Vision.WhaleClimb;

/// <summary>
/// Lets the whale climb until it touches a floor. Its halves move apart according to the range measured for the child's eyes.
/// </summary>
public sealed class jhcccGameManager : Game
{
    /// <summary>World units per screen point, halved, because the game demands only half of what the child can do.</summary>
    const float UnitsPerPoint = 0.5f / 100;

    /// <summary>Height below which a floor is visible.</summary>
    const float InSight = 5;

    public jhcccWhale whale;
    public jhcccObstacleSpawner spawner;
    public jhcccBackgroundScroller background;
    public Button left, right;
    public Node resultPanel;
    public Label resultText;

    float gatherValue, separateValue;

    public int CurrentFloor { get; private set; }

    /// <param name="gather">Largest distance of each half from the middle when the eyes converge, in millimetres.</param>
    /// <param name="separate">Largest distance when the eyes diverge, in millimetres.</param>
    public void StartGame(float gather, float separate)
    {
        (gatherValue, separateValue) = (gather, separate);
        Play();
    }

    /// <summary>Lets a hand tap the button that leads to the next gap, until the whale is below it.</summary>
    protected override void OnUpdate()
    {
        var floor = spawner.Next;
        if (!floor || floor.Node.Position.Y > InSight || whale.IsBelow(floor.gap)) return;
        Guide(floor.gap < whale.Node.Position.X ? left : right);
    }

    public void IncreaseFloor()
    {
        CurrentFloor++;
        Log.Info($"通过第 {CurrentFloor} 层");
        Sound.Play(Sounds.Combo(CurrentFloor));
    }

    public void GameOver()
    {
        if (!LoseUnlessRecord(resultPanel, victim: whale, viewSize: new(760, 460))) return;
        ShowButtons(false); // They could cover the moment that the result shows.
        Log.Info("游戏失败!");
        spawner.StopSpawning();
        background.StopScrolling();
        resultText.SetText($"游戏结束!\n到达层数: {CurrentFloor}F");
    }

    protected override void ResetRound()
    {
        Sound.StopMusic();
        spawner.ClearAllObstacles();
        background.StopScrolling();
        whale.ResetWhale();
        whale.Node.Hide();
        CurrentFloor = 0;
    }

    protected override void Begin()
    {
        var (gather, separate) = (Ruler.Points(gatherValue) * UnitsPerPoint, Ruler.Points(separateValue) * UnitsPerPoint);
        Log.Info($"游戏开始! 集合值: {gather}, 散开值: {separate}");
        Sound.PlayMusic(Tunes.CalmSea);
        whale.Node.Show();
        ShowButtons(true);
        whale.StartChildMovement(gather, separate);
        spawner.StartSpawning();
        background.StartScrolling();
    }

    void ShowButtons(bool areShown) => left.Node.IsActive = right.Node.IsActive = areShown;
}
