namespace Whale.Vision.WhaleClimb;

/// <summary>The whale climbs through gaps in sinking floors. The game ends when the whale touches a floor.</summary>
public sealed class jhcccGameManager : Game
{
    /// <summary>Converts the distances measured in the eye tests from screen points to world units.</summary>
    const float UnitsPerPoint = 0.01f;

    /// <summary>
    /// In the eye tests, two pictures move apart until the child sees double. In the game, the two copies of the whale only move by this
    /// fraction of that distance.
    /// </summary>
    const float MovementFraction = 0.5f;

    /// <summary>Vertical position at which a sinking floor comes into view.</summary>
    const float TopOfViewY = 5;

    public jhcccWhale whale;
    public jhcccObstacleSpawner spawner;
    public jhcccBackgroundScroller background;
    public Button left, right;
    public Node resultPanel;

    /// <summary>The page with the eye tests.</summary>
    public Node selectionPanel;

    public Label resultText;

    /// <summary>Result of the test in which the eyes converge, in millimetres.</summary>
    float gatherValue;

    /// <summary>Result of the test in which the eyes diverge, in millimetres.</summary>
    float separateValue;

    /// <summary>Number of floors that the whale has passed.</summary>
    public int CurrentFloor { get; private set; }

    /// <param name="gather">Result of the convergence test: each picture moved this many millimetres until the child saw double.</param>
    /// <param name="separate">Result of the divergence test: each picture moved this many millimetres until the child saw double.</param>
    public void StartGame(float gather, float separate)
    {
        gatherValue = gather;
        separateValue = separate;
        Play();
    }

    /// <summary>Starts another round, or first the eye tests again if the child couldn't fuse the pictures in them.</summary>
    public void RestartGame()
    {
        var canFusePictures = gatherValue > 0 || separateValue > 0; // A result is 0 if all answers came too early.
        if (canFusePictures) Play();
        else selectionPanel.Open();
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
        var gather = Ruler.FromMillimetres(gatherValue) * UnitsPerPoint * MovementFraction;
        var separate = Ruler.FromMillimetres(separateValue) * UnitsPerPoint * MovementFraction;
        Log.Info($"游戏开始! 集合值: {gather}, 散开值: {separate}");
        Sound.PlayMusic(Tunes.CalmSea);
        whale.Node.Show();
        ShowButtons(areShown: true);
        whale.StartChildMovement(gather, separate); // moves the two copies of the whale, which are its child nodes
        spawner.StartSpawning();
        background.StartScrolling();
    }

    void ShowButtons(bool areShown)
    {
        left.Node.IsActive = areShown;
        right.Node.IsActive = areShown;
    }

    /// <summary>Lets the guide hand point to the next gap.</summary>
    protected override void OnUpdate()
    {
        var floor = spawner.Next;
        if (!floor) return;
        var isInView = floor.Node.Position.Y <= TopOfViewY;
        if (!isInView || whale.IsBelowGap(floor.gapX)) return;
        ShowGuideHand(floor.gapX < whale.Node.Position.X ? left : right);
    }

    public void IncreaseFloor()
    {
        CurrentFloor++;
        Log.Info($"通过第 {CurrentFloor} 层");
        Sound.Play(Sounds.Combo(CurrentFloor));
    }

    public void GameOver()
    {
        if (!IsPlaying) return;
        Lose(resultPanel, closeUpOf: whale, closeUpSize: new(760, 460));
        ShowButtons(areShown: false); // The buttons could hide what the whale has hit.
        Log.Info("游戏失败!");
        spawner.StopSpawning();
        background.StopScrolling();
        resultText.Text = $"游戏结束!\n到达层数: {CurrentFloor}F";
    }
}
