namespace Whale.Vision.WhaleClimb;

/// <summary>Lets the whale climb with halves that part as far as was measured, until it touches a floor.</summary>
public sealed class jhcccGameManager : Game
{
    /// <summary>A hundred points are a unit of the world, and the game asks for half of what the child can do.</summary>
    const float UnitsPerPoint = 0.5f / 100;

    /// <summary>The height at which a floor comes into sight.</summary>
    const float InSight = 5;

    public jhcccWhale whale;
    public jhcccObstacleSpawner spawner;
    public jhcccBackgroundScroller background;
    public Button left, right;
    public Node resultPanel;
    public Label resultText;

    float gatherValue, separateValue;

    public int CurrentFloor { get; private set; }

    /// <param name="gather">How far the halves may part when the eyes turn inwards, in millimetres each.</param>
    /// <param name="separate">The same when the eyes part.</param>
    public void StartGame(float gather, float separate)
    {
        (gatherValue, separateValue) = (gather, separate);
        Play();
    }

    /// <summary>A hand taps the button that leads to the next gap, until the whale is below it.</summary>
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
        ShowButtons(false); // They may lie over what is to be seen.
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
