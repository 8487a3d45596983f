namespace Whale.Vision.WhaleClimb;

/// <summary>The whale climbs through gaps in sinking floors. The game ends when the whale touches a floor.</summary>
public sealed class jhcccGameManager : Game
{
    /// <summary>
    /// Converts the measured distances from screen points to world units. The distances are halved, because the child saw double at the
    /// full ones.
    /// </summary>
    const float UnitsPerPoint = 0.5f / 100;

    /// <summary>Vertical position at which a sinking obstacle comes into view.</summary>
    const float InSight = 5;

    public jhcccWhale whale;
    public jhcccObstacleSpawner spawner;
    public jhcccBackgroundScroller background;
    public Button left, right;
    public Node resultPanel;
    public Label resultText;

    float gatherValue, separateValue;

    public int CurrentFloor { get; private set; }

    /// <param name="gather">Millimetres that each picture could move before the child saw double, with converging eyes.</param>
    /// <param name="separate">Millimetres that each picture could move before the child saw double, with diverging eyes.</param>
    public void StartGame(float gather, float separate)
    {
        (gatherValue, separateValue) = (gather, separate);
        Play();
    }

    /// <summary>Lets the guide hand point to the next gap.</summary>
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
        ShowButtons(false); // The buttons could hide what the whale has hit.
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
        var (gather, separate) = (Ruler.FromMillimetres(gatherValue) * UnitsPerPoint, Ruler.FromMillimetres(separateValue) * UnitsPerPoint);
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
